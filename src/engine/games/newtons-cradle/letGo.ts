import { clamp } from '@/kit/numbers/random';
import type { Cradles } from './cradle';
import { BALLS, LONG } from './looks';
import { hangStill, swingOn, WIDEST } from './swinging';

/** From so far out on the magnet takes a ball. */
export const TAKES = 0.24;

/** The one nearest to the magnet stays there, the others swing back. */
export function stick(world: Cradles) {
  'worklet';
  const held = ++world.held;
  world.events.push({ what: 'sticks', held, kept: { held, done: world.done || held === BALLS } });
  if (held === BALLS) world.done = true;
}

/** What was drawn up falls, as fast as the hand was. */
export function letGo(world: Cradles, speed: number) {
  'worklet';
  const { events, kind, swings, place } = world;
  let { left, right, lefts, rights } = swings;
  if (Math.max(left, right) < 0.02) return hangStill(world);
  if (kind === 'magnet' && left > TAKES && lefts > 0) {
    stick(world);
    if (--lefts === 0) left = 0;
    if (left === 0 && right === 0) return hangStill(world);
  }
  const out = Math.max(left, right);
  // a push goes into the swing: it begins as if it had come from farther out
  const push = left && right ? 0 : clamp(((left ? -1 : 1) * speed) / (LONG * place.scale) / (2 * Math.PI), -0.5, 0.5);
  const far = Math.min(WIDEST, Math.hypot(out, push)) / out;
  left *= far;
  right *= far;
  swingOn(world, left, right, lefts, rights, -Math.atan2(push, out) / Math.PI);
  world.took = 0;
  world.slips = 0;
  events.push({ what: 'go', balls: lefts + rights, ...(kind !== 'endless' && { kept: { swings: world.swings } }) });
}
