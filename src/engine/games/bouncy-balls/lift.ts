import { rand } from '@/kit/numbers/random';
import { stir } from '../../shared/balls/balls';
import type { Bouncy } from './room';

/** Seconds in which it falls, and brakes. */
const FALLS = 1.15;
const BRAKES = 0.28;
/** Points from one floor to the next. */
export const STOREY = 620;

/** A jerk at the floor, and the rope lets go of it for a moment. */
export function dropLift(world: Bouncy) {
  'worklet';
  if (world.falls > 0 || world.storey === 0 || world.pan > 0) return;
  world.falls = 1e-6;
  world.tossed = false;
  world.silence = -1;
  world.storey--;
  world.events.push({ what: 'drops', storey: world.storey, kept: { storey: world.storey, open: false } });
  // what has lain on the floor keeps some of the jerk: none of them at the same height
  for (const ball of world.heap.balls) ball.vy -= (130 + 330 * rand(world)) * world.box.scale;
}

/** While the room falls, nothing in it does. Then it stops, and all of them come down at once. */
export function fall(world: Bouncy, dt: number) {
  'worklet';
  const { heap, box } = world;
  const own = 1700 * box.scale;
  if (world.falls === 0) return;
  stir(heap);
  world.falls += dt;
  const t = world.falls;
  const whole = FALLS + BRAKES;
  // softly at first, then as fast as it gets, and braked hard
  const share = Math.min(1, t / whole);
  world.fallen = STOREY * (3 - world.storey - 1 + share * share * (3 - 2 * share));
  heap.gravity = t < FALLS ? 0.02 * own : 3.4 * own;
  if (t < FALLS) for (const ball of heap.balls) ball.vy *= Math.exp(-1.4 * dt);
  if (t < whole) return;
  heap.gravity = own;
  world.falls = 0;
  world.fallen = STOREY * (3 - world.storey);
  world.tossed = true;
  world.events.push({ what: 'lands', storey: world.storey });
}
