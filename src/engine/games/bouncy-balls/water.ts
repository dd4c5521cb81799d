import { approach } from '@/kit/numbers/motion';
import { clamp, hash01 } from '@/kit/numbers/random';
import type { Bouncer, Bouncy } from './room';

/** How much of each kind is under water when it swims. */
const SWIMS = [0.36, 0.33, 0.31, 0.28, 0.25];
/** How much of the room is full, and what is slowed down in it within a second. */
const FULL = 0.5;
const THICK = 1.7;
/** Points a second that nobody sees in water. */
const BOBS = 14;
/** Seconds until the tub is empty, and until the last ball has left. */
const EMPTY = 6.2;

/** The surface of the water. */
export function waterAt({ box, level }: Pick<Bouncy, 'box' | 'level'>) {
  'worklet';
  return box.floor - FULL * level * (box.floor - box.top);
}

/** Water carries, and slows down. What comes out of it or falls into it makes waves. */
export function swim(world: Bouncy, dt: number) {
  'worklet';
  const { heap, events } = world;
  const surface = waterAt(world);
  let fastest = 0;
  for (const ball of heap.balls) {
    fastest = Math.max(fastest, Math.abs(ball.vx), Math.abs(ball.vy), ball.waits > 0 ? 99 : 0);
    const { y, radius, kind, under, waits } = ball;
    if (waits > 0) continue;
    const now = clamp((y + radius - surface) / (2 * radius), 0, 1);
    ball.under = now;
    if (now > 0) {
      // from the deep it comes with a rush
      ball.vy -= (heap.gravity * dt * now * (now === 1 ? 1.45 : 1)) / SWIMS[kind];
      const slow = Math.exp(-THICK * now * dt);
      ball.vx *= slow;
      ball.vy *= slow;
      ball.spin *= slow;
    }
    if (Math.abs(ball.vy) < 90 || under > 0.4 === now > 0.4) continue;
    const hard = Math.min(1, Math.abs(ball.vy) / 900);
    world.rough = Math.min(1, world.rough + 0.5 * hard * (radius / 30));
    events.push({ what: now > under ? 'splash' : 'surface', hard, kind });
  }
  // what swims never lies as still as on the ground
  world.bobs = fastest < BOBS && !world.hand ? world.bobs + dt : 0;
  if (world.bobs > 0.6) heap.calm = 1;
}

/** They go round the drain, nearer and faster, and leave one after the other. */
function whirl(world: Bouncy, ball: Bouncer, dt: number) {
  'worklet';
  const { box, drains, events, heap } = world;
  const middle = box.width / 2;
  if (ball.whirl === 0) {
    // the small ones first, and none at the same time
    ball.whirl = 2.2 + 0.8 * (SWIMS.length - 1 - ball.kind) + 0.8 * hash01(ball.x + 3 * ball.kind);
    ball.turn = 6.283 * hash01(7 * ball.x + ball.kind);
  }
  const left = clamp(1 - drains / ball.whirl, 0, 1);
  const far = (box.right - middle - ball.radius) * Math.sqrt(left);
  ball.turn += ((3 + 90 / (far / box.scale + 14)) * dt) / 1.2;
  const x = middle + far * Math.sin(ball.turn);
  const soft = 1 - Math.exp(-dt / 0.12);
  // the nearer to the middle, the deeper
  const y = waterAt(world) - 0.1 * ball.radius + 0.17 * far * Math.cos(ball.turn) + 84 * box.scale * Math.exp(-far / (46 * box.scale));
  ball.x += soft * (x - ball.x);
  ball.y += soft * (Math.min(y, box.floor + 30 * box.scale) - ball.y);
  if (left > 0) return;
  heap.balls.splice(heap.balls.indexOf(ball), 1);
  events.push({ what: 'through', left: heap.balls.length, kind: ball.kind });
}

export function pullPlug(world: Bouncy) {
  'worklet';
  if (world.drains > 0) return;
  world.drains = 1e-6;
  world.hand = undefined;
  world.events.push({ what: 'plug' });
}

export function runOut(world: Bouncy, dt: number) {
  'worklet';
  world.rough = approach(world.rough, world.drains > 0 ? 0.5 : 0, dt, 1.1);
  if (world.drains === 0) return;
  world.drains += dt;
  world.level = Math.max(0, 1 - world.drains / EMPTY) ** 0.8;
  for (const ball of [...world.heap.balls]) whirl(world, ball, dt);
}
