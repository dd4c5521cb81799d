import { clamp } from '@/kit/numbers/random';
import { SILL, WIDE } from './place';
import { cut } from './snow';
import { type Ball, BLADE, type Yard } from './yard';

/** Turns a ball as it rolls. */
function roll(ball: Ball, dx: number, dy: number) {
  'worklet';
  const { turn, r } = ball;
  const way = Math.hypot(dx, dy);
  if (way < 1e-4) return;
  // It rolls about a line that lies across its way.
  const [ax, ay] = [-dy / way, dx / way];
  const [c, s] = [Math.cos(way / r), Math.sin(way / r)];
  for (let n = 0; n < 9; n += 3) {
    const [x, y, z] = [turn[n], turn[n + 1], turn[n + 2]];
    const along = (ax * x + ay * y) * (1 - c);
    turn[n] = x * c + ay * z * s + ax * along;
    turn[n + 1] = y * c - ax * z * s + ay * along;
    turn[n + 2] = z * c + (ax * y - ay * x) * s;
  }
}

/** The ball that a finger takes, also by those that it carries. */
export function ballAt({ balls }: Yard, x: number, y: number) {
  'worklet';
  return balls.findIndex((ball, n) => {
    'worklet';
    const high = balls.some(({ on }) => on === n) ? 1.4 * ball.r : 0;
    return ball.on < 0 && Math.abs(x - ball.x) < ball.r + 8 && y < ball.y + ball.r + 8 && y > ball.y - ball.r - 8 - high;
  });
}

const HEAVIEST = 34;
/** Points a second, by hand. */
const BRISK = 420;
/** A shovel has so much room between a ball and the fence. */
const ROOM = 56;

export function stepBalls(yard: Yard, dt: number) {
  'worklet';
  const { balls, shovel, events, finger } = yard;
  for (const [n, ball] of balls.entries()) {
    if (ball.on >= 0) {
      if (ball.hop < 1) yard.unseen = true;
      ball.hop = Math.min(1, ball.hop + dt / 0.45);
      continue;
    }
    // The blade pushes, and a ball that is not before its middle slips off to the side.
    const [c, s] = [Math.cos(shovel.angle), Math.sin(shovel.angle)];
    const [dx, dy] = [ball.x - shovel.x, ball.y - shovel.y];
    const [across, ahead] = [dx * c + dy * s, dx * s - dy * c];
    if (shovel.held && Math.abs(across) < BLADE + 4 && ahead < ball.r && ahead > -0.6 * ball.r) {
      const out = ball.r - ahead;
      ball.x += s * out * 0.5;
      ball.y -= c * out * 0.5;
      const push = Math.max(0, shovel.speed) * 1.04;
      ball.vx = s * push + c * across * 1.4;
      ball.vy = -c * push + s * across * 1.4;
    }
    const slow = Math.exp(-dt / 0.16);
    ball.vx *= slow;
    ball.vy *= slow;
    // both sides rise: it rolls back to where a shovel gets behind it
    const off = Math.max(0, ROOM + ball.r - ball.x) - Math.max(0, ball.x + ball.r + ROOM - WIDE);
    if (finger?.ball === n) {
      const [toX, toY] = [finger.x - ball.x, finger.y - ball.y];
      const pace = Math.min(9, BRISK / Math.max(1, Math.hypot(toX, toY)));
      ball.vx = toX * pace;
      ball.vy = toY * pace;
    } else if (!shovel.held && Math.abs(off) > 1) ball.vx += (clamp(2.4 * off, -110, 110) - ball.vx) * Math.min(1, 9 * dt);
    const [mx, my] = [ball.vx * dt, ball.vy * dt];
    const way = Math.hypot(mx, my);
    if (way < 0.002) {
      ball.vx = 0;
      ball.vy = 0;
      continue;
    }
    const before = [ball.x, ball.y];
    ball.x = clamp(ball.x + mx, ball.r, WIDE - ball.r);
    ball.y = clamp(ball.y + my, SILL + ball.r + 14, yard.gate);
    roll(ball, ball.x - before[0], ball.y - before[1]);
    const taken = cut(yard, ball.x, ball.y, Math.atan2(mx, -my), Math.max(9, ball.r * 0.86), ball.r, ball.r > 14 ? 0 : 3);
    ball.r = Math.min(HEAVIEST, Math.cbrt(ball.r ** 3 + 5.6 * taken));
    // One that meets another hops on top of whatever stands there, up to three.
    const meets = balls.findIndex(
      (other) => other !== ball && other.on < 0 && Math.hypot(ball.x - other.x, ball.y - other.y) < ball.r + other.r - 2,
    );
    // a small one was rolled where no snow lies: after a while it gets some from the others
    ball.hop = Math.min(0.99, ball.hop + dt);
    if (meets < 0 || (ball.r < 11 && ball.hop < 0.9)) continue;
    // one that carries another already stays below
    const carries = balls.some(({ on }) => on === n);
    const [rider, base] = carries ? [meets, n] : [n, meets];
    if (balls.some(({ on }) => on === rider)) continue;
    const second = balls.findIndex(({ on }) => on === base);
    const below = second < 0 ? base : second;
    if (balls.some(({ on }) => on === below)) continue;
    const top = balls[rider];
    top.on = below;
    top.hop = 0;
    top.r = clamp(top.r, 0.6 * balls[below].r, 0.8 * balls[below].r);
    events.push({ what: second < 0 ? 'hop' : 'snowman' });
  }
}
