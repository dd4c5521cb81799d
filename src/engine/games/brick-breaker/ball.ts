import { clamp } from '@/kit/numbers/random';
import { netAt } from './net';
import { BEND, BRICK, SIDES } from './place';
import { BALL, type Brick, type Flip, hasBat, type World } from './world';

/** Seconds of a step. */
export const STEP = 1 / 240;
/** Units a second, of the ball. From the bat to the wall and back takes it a good second. */
export const SPEED = 430;
export const BAT = { half: 39, round: 11.2 };
/** A bat on a hinge: how long it is, and its way from hanging to up. */
export const FLIP = { long: 122, rests: 0.2, rises: 0.72 };

function bounce(ball: World['ball'], nx: number, ny: number) {
  'worklet';
  const into = ball.vx * nx + ball.vy * ny;
  if (into >= 0) return 0;
  ball.vx -= 2 * into * nx;
  ball.vy -= 2 * into * ny;
  ball.way = Math.atan2(ny, nx);
  ball.flat.speed += 0.011 * -into;
  return clamp(-into / SPEED, 0, 1);
}

/** The tube has round corners, which turn a flat to and fro into something else. */
function meetTube({ ball, place, events }: World) {
  'worklet';
  const left = SIDES.left + BALL;
  const right = SIDES.right - BALL;
  const top = place.roof + BALL;
  const bend = BEND - BALL;
  let hard = 0;
  const cx = clamp(ball.x, left + bend, right - bend);
  const cy = Math.max(ball.y, top + bend);
  const [dx, dy] = [ball.x - cx, ball.y - cy];
  const far = Math.sqrt(dx * dx + dy * dy);
  if (far > bend) {
    ball.x = cx + (dx / far) * bend;
    ball.y = cy + (dy / far) * bend;
    hard = bounce(ball, -dx / far, -dy / far);
  }
  if (hard > 0.05) {
    events.push({ what: 'side', hard });
    const least = 0.3 * SPEED;
    if (Math.abs(ball.vy) < least) ball.vy = ball.vy < 0 ? -least : least;
  }
}

/** With its last blow the keystone is out, and nothing holds any more. */
function bringDown(world: World, key: Brick) {
  'worklet';
  world.events.push({ what: 'falls' });
  for (const other of world.bricks) {
    if (other === key || other.struck !== undefined) continue;
    const far = Math.abs(other.home.x - key.home.x) + 1.4 * Math.abs(other.home.y - key.home.y);
    other.struck = -0.12 - 0.0042 * far;
  }
}

function strike(world: World, brick: Brick) {
  'worklet';
  brick.ring = 1;
  if (brick.holds > 1) {
    brick.holds--;
    brick.y -= 5;
    world.events.push({ what: 'key' });
    return;
  }
  brick.struck = 0;
  world.run++;
  world.events.push({ what: 'strikes', row: brick.row, run: world.run });
  if (brick.holds) return bringDown(world, brick);
  for (const other of world.bricks) {
    const near = Math.abs(other.home.x - brick.home.x) + 1.6 * Math.abs(other.home.y - brick.home.y);
    if (other !== brick && near < 62) other.ring = Math.max(other.ring, 0.45);
  }
  const cord = world.cords[brick.cord];
  if (!cord) return;
  cord.speed += 0.0016 * world.ball.vx;
  cord.long = brick.home.y - world.place.roof - BRICK.down;
  // Whatever hung below it has lost its hold.
  for (const other of world.bricks) {
    if (other.cord === brick.cord && other.row > brick.row && other.struck === undefined) {
      other.struck = -0.05 * (other.row - brick.row);
    }
  }
}

/** The nearest brick is the one that is struck. */
function meetBricks(world: World) {
  'worklet';
  const { ball, bricks } = world;
  let nearest = BALL;
  let met: Brick | undefined;
  let nx = 0;
  let ny = 0;
  for (const brick of bricks) {
    if (brick.struck !== undefined) continue;
    const dx = ball.x - clamp(ball.x, brick.x - BRICK.half, brick.x + BRICK.half);
    const dy = ball.y - clamp(ball.y, brick.y - BRICK.tall, brick.y + BRICK.tall);
    const far = Math.sqrt(dx * dx + dy * dy);
    if (far >= nearest) continue;
    nearest = far;
    met = brick;
    nx = far > 0 ? dx / far : 0;
    ny = far > 0 ? dy / far : 1;
  }
  if (!met) return;
  ball.x += nx * (BALL - nearest);
  ball.y += ny * (BALL - nearest);
  if (bounce(ball, nx, ny) > 0) strike(world, met);
}

/** A touch of the bat or the net ends what came of the one before it. */
export function endRun(world: World) {
  'worklet';
  if (world.run) world.events.push({ what: 'run', run: world.run });
  world.run = 0;
}

/** Where it meets the bat sets the angle; a bat that moves gives it a curve; from its very end it slips. */
export function meetBat(world: World) {
  'worklet';
  const { ball, bat, place, phase, guided } = world;
  const y = place.bat + bat.dip.at;
  const dx = ball.x - clamp(ball.x, bat.x - BAT.half, bat.x + BAT.half);
  const dy = ball.y - y;
  if (ball.vy <= 0 || dy > 6 || dx * dx + dy * dy > (BALL + BAT.round) ** 2) return;
  const off = clamp((ball.x - bat.x) / (BAT.half + BALL), -1.2, 1.2);
  const slips = Math.abs(off) > 0.88;
  const hard = clamp(Math.abs(bat.vx) / 900, 0, 1);
  endRun(world);
  ball.way = -Math.PI / 2;
  ball.flat.speed += 5;
  bat.dip.speed += 150;
  bat.tilt.speed += off * (slips ? 5.5 : 2.2);
  world.events.push({ what: slips ? 'slips' : 'bat', hard });
  if (guided || (phase === 'tossed' && bat.finger === undefined)) {
    world.phase = 'waits';
    world.since = 0;
    if (guided) world.events.push({ what: 'yours' });
    return;
  }
  const angle = slips ? Math.sign(off) * 1.22 : off * 1.08;
  const speed = SPEED * (slips ? 0.72 : 1 + 0.22 * hard);
  ball.vx = speed * Math.sin(angle);
  ball.vy = -speed * Math.cos(angle);
  ball.curve = slips ? 0 : clamp(-bat.vx / 700, -1, 1) * 1.1;
  world.phase = 'plays';
}

/** How steep it is, from its hinge: more than 0 hangs. */
export const slopeOf = ({ up }: Flip) => {
  'worklet';
  return FLIP.rests - FLIP.rises * up;
};

/** A bat that flips up slings the ball; one that only hangs there sends it on. */
function meetFlip(world: World, flip: Flip) {
  'worklet';
  const { ball, place } = world;
  const slope = slopeOf(flip);
  const [ux, uy] = [-flip.side * Math.cos(slope), Math.sin(slope)];
  const along = clamp((ball.x - flip.x) * ux + (ball.y - place.bat) * uy, 0, FLIP.long);
  const [dx, dy] = [ball.x - flip.x - along * ux, ball.y - place.bat - along * uy];
  const far = Math.sqrt(dx * dx + dy * dy) || 0.01;
  const over = BALL + BAT.round - far;
  if (over <= 0) return;
  const [nx, ny] = [dx / far, dy / far];
  ball.x += nx * over;
  ball.y += ny * over;
  // How fast the bat comes to meet it there.
  const turns = -FLIP.rises * flip.speed * along;
  const comes = turns * (flip.side * Math.sin(slope) * nx + Math.cos(slope) * ny);
  const into = ball.vx * nx + ball.vy * ny - comes;
  if (into >= 0) return;
  endRun(world);
  ball.vx -= 2 * into * nx;
  ball.vy -= 2 * into * ny;
  const speed = Math.sqrt(ball.vx ** 2 + ball.vy ** 2) || 1;
  const share = clamp(speed, 0.9 * SPEED, 1.4 * SPEED) / speed;
  ball.vx *= share;
  ball.vy *= share;
  ball.way = Math.atan2(ny, nx);
  ball.flat.speed += 5;
  world.events.push({ what: 'bat', hard: clamp(comes < 0 ? -comes / 900 : comes / 900, 0, 1) });
}

/** Its speed comes back to what it is; a curve wears off; towards the last bricks it bends a little. */
function steer({ ball, bricks }: World) {
  'worklet';
  let turn = ball.curve;
  let left = 0;
  let last: Brick | undefined;
  for (const brick of bricks) {
    if (brick.struck !== undefined) continue;
    left++;
    last = brick;
  }
  if (last && left < 4 && ball.vy < 0) {
    const cross = ball.vx * (last.y - ball.y) - ball.vy * (last.x - ball.x);
    turn += 0.5 * Math.sign(cross);
  }
  const speed = Math.sqrt(ball.vx * ball.vx + ball.vy * ball.vy) || 1;
  const share = 1 + (SPEED / speed - 1) * STEP * 1.4;
  const [cos, sin] = [share * Math.cos(turn * STEP), share * Math.sin(turn * STEP)];
  const { vx, vy } = ball;
  ball.vx = cos * vx - sin * vy;
  ball.vy = sin * vx + cos * vy;
  ball.curve *= 1 - 1.3 * STEP;
}

/** What spins leaves chalk in the air. */
function leaveTrail({ ball, seconds }: World) {
  'worklet';
  if (Math.floor(seconds * 34) === Math.floor((seconds - STEP) * 34)) return;
  const { trail, x, y, curve } = ball;
  if (Math.abs(curve) > 0.22) trail.unshift({ x, y });
  else trail.pop();
  if (trail.length > 7) trail.pop();
}

export function fly(world: World) {
  'worklet';
  const { ball, place, kind, flips } = world;
  steer(world);
  leaveTrail(world);
  ball.x += ball.vx * STEP;
  ball.y += ball.vy * STEP;
  meetTube(world);
  meetBricks(world);
  if (hasBat(kind)) meetBat(world);
  for (const flip of flips) meetFlip(world, flip);
  if (ball.y + BALL > netAt(world.net, ball.x) && ball.vy > 0) {
    endRun(world);
    world.phase = 'netted';
    world.since = 0;
    world.events.push({ what: 'net' });
  }
  if (ball.y > place.floor) ball.y = place.floor;
}
