import { clamp } from '@/kit/numbers/random';
import { lies } from './gardens';
import { cellAt } from './heap';
import type { World } from './world';

/** A tap gives it this much, in points a second; nobody throws harder than `MOST`. */
const NUDGE = 260;
const MOST = 950;
/** From here on it only rolls out, and the dog sets off. */
const SLOW = 210;
/** How far around it leaves are taken along. */
const WAKE = 15;

/** It leaves the finger as fast as that went. */
export function throwBall({ ball, events }: World) {
  'worklet';
  const speed = Math.hypot(ball.vx, ball.vy);
  if (speed < 40) {
    ball.vx = 0.4 * NUDGE;
    ball.vy = -NUDGE;
  } else if (speed > MOST) {
    ball.vx *= MOST / speed;
    ball.vy *= MOST / speed;
  }
  events.push({ what: 'thrown', speed: Math.min(1, speed / MOST) });
}

export function rollBall(world: World, dt: number) {
  'worklet';
  const { ball, hand, dog, heights, x, y, vx, vy, rises, count, phase } = world;
  if (hand.holds === 'ball') {
    const soon = 1 - Math.exp(-dt / 0.03);
    const [dx, dy] = [(clamp(hand.fingerX, -156, 156) - ball.x) * soon, (clamp(hand.fingerY, -250, 250) - ball.y) * soon];
    ball.x += dx;
    ball.y += dy;
    ball.vx += (dx / dt - ball.vx) * 0.3;
    ball.vy += (dy / dt - ball.vy) * 0.3;
    return;
  }
  const speed = Math.hypot(ball.vx, ball.vy);
  if (speed === 0 || phase !== 'raking') return;
  // a heap catches it
  const slows = Math.exp(-(1.7 + 0.5 * Math.min(16, heights[cellAt(ball.x, ball.y)])) * dt);
  ball.vx *= slows;
  ball.vy *= slows;
  ball.turn += 0.09 * speed * dt;
  const [nextX, nextY] = [ball.x + ball.vx * dt, ball.y + ball.vy * dt];
  const [overX, overY] = [!lies(false, nextX, ball.y), !lies(false, ball.x, nextY)];
  if (overX) ball.vx *= -0.6;
  if (overY) ball.vy *= -0.6;
  if ((overX || overY) && speed > 120) world.events.push({ what: 'bounced' });
  ball.x += ball.vx * dt;
  ball.y += ball.vy * dt;
  if (!lies(false, ball.x, ball.y)) {
    ball.x *= 0.985;
    ball.y *= 0.985;
  }
  for (let i = 0; i < count; i++) {
    const [dx, dy] = [x[i] - ball.x, y[i] - ball.y];
    if (Math.abs(dx) > WAKE || Math.abs(dy) > WAKE) continue;
    vx[i] = 0.7 * ball.vx + 5 * dx;
    vy[i] = 0.7 * ball.vy + 5 * dy;
    if (speed > 400) rises[i] = 90;
  }
  world.stirred = Math.max(world.stirred, 0.4);
  if (speed < SLOW && dog.does === 'sits') dog.errand = 'ball';
  if (speed >= 12) return;
  ball.vx = 0;
  ball.vy = 0;
}
