import { clamp, hash01, lerp } from '@/kit/numbers/random';
import { countOf, kindOf, LEAVES, seedOf, spotIn } from './gardens';
import { liesFlat } from './heap';
import type { World } from './world';

/** Out of every window. */
const GONE = 760;

/** Finds a place for each leaf of a garden. */
export function strew({ toX, toY }: Pick<World, 'toX' | 'toY'>, round: number) {
  'worklet';
  const kind = kindOf(round);
  const chance = { seed: seedOf(round) };
  for (let i = 0; i < LEAVES; i++) {
    const spot = spotIn(chance, kind, 0);
    toX[i] = spot.x;
    toY[i] = spot.y;
  }
}

/** All leaves fly up, and sail to where they lie in the next garden; those that it has no room for leave with the wind. */
export function burst(world: World) {
  'worklet';
  const { x, y, toX, toY, fromX, fromY, count, round } = world;
  const next = kindOf(round + 1);
  const stay = next === 'shadow' ? 0 : countOf(next);
  strew(world, round + 1);
  for (let i = 0; i < count; i++) {
    fromX[i] = x[i];
    fromY[i] = y[i];
    if (i < stay) continue;
    const way = 6.283 * hash01(i + 0.6);
    toX[i] = x[i] + GONE * Math.cos(way);
    toY[i] = y[i] + GONE * Math.sin(way);
  }
}

/** How far a leaf is on its flight, from 0 to 1. */
export function flightOf(since: number, i: number) {
  'worklet';
  const [wait, long] = [0.16 * hash01(i), 2.2 + 1.9 * hash01(i + 0.5)];
  return clamp((since - wait) / long, 0, 1);
}

export function sail(world: World) {
  'worklet';
  const { since, x, y, z, up: air, tumble, turn, toX, toY, fromX, fromY, layer, count, place, time } = world;
  for (let i = 0; i < count; i++) {
    const k = flightOf(since, i);
    if (k >= 1 && air[i] === 0) continue;
    const ease = 1 - (1 - k) ** 2.4;
    const sways = place.still ? 0 : 20 * Math.sin(3 * time + i) * k * (1 - k) * 4;
    x[i] = lerp(fromX[i], toX[i], ease) + sways;
    y[i] = lerp(fromY[i], toY[i], ease);
    // quickly up, slowly down
    air[i] = place.still ? 0 : (160 + 250 * hash01(i + 0.25)) * Math.sin(Math.PI * Math.min(1, k ** 0.55)) ** 1.1;
    z[i] *= 0.9;
    tumble[i] = k < 1 ? 9 * k * (1 + hash01(i)) : liesFlat(i);
    turn[i] += 0.03 * (hash01(i) - 0.5) * (1 - k);
    if (k < 1) continue;
    air[i] = 0;
    layer[i] = hash01(i + 0.7);
  }
}
