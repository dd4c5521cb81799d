import { approach, towards } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { topAt } from './castles';
import { heapAt, peakOf } from './heap';
import type { Piece, Sand } from './world';

/** It lives on the castle, moves house from slice to slice, and at the end holds up what it has found in the heap. */
export type Crab = {
  x: number;
  y: number;
  z: number;
  vy: number;
  /** How far it has run: its legs go by it. */
  ran: number;
  /** From 0, seen, to 1, under the sand. */
  under: number;
  /** From 0 to 1: its claws are up. */
  up: number;
  /** Where the heap is highest, once all has fallen. */
  peak?: { x: number; z: number };
  /** Seconds since nothing has frightened it. */
  calm: number;
};

/** Points a second. */
const RUNS = 170;
/** The blade comes no nearer; to its right it would also hide the crab. */
const SHY = { left: 26, right: 50 };

export const newCrab = (x: number): Crab => {
  'worklet';
  return { x, y: -1, z: 0, vy: 0, ran: 0, under: 0, up: 0, peak: undefined, calm: 9 };
};

const holds = ({ way, lean, alone }: Piece) => {
  'worklet';
  return way === 0 || (lean === 0 && alone < 0.1);
};

/** Where it wants to be: away from the blade, and on something that stands. */
function homeOf({ pieces, blade }: Sand, { x }: Crab) {
  'worklet';
  let best = x;
  let least = 1e4;
  const shyOf = (place: number) => {
    'worklet';
    return place > blade.x - SHY.left + 0.5 && place < blade.x + SHY.right - 0.5;
  };
  for (const piece of pieces) {
    const [from, to] = [piece.from + piece.aside, piece.to + piece.aside];
    const edge = Math.min(11, (to - from) / 2);
    for (const place of [clamp(x, from + edge, to - edge), blade.x - SHY.left, blade.x + SHY.right]) {
      if (place < from + edge - 0.1 || place > to - edge + 0.1) continue;
      const cost = Math.abs(place - x) + (holds(piece) ? 0 : 500) + (shyOf(place) ? 300 : 0);
      if (cost < least) [best, least] = [place, cost];
    }
  }
  return best;
}

export function stepCrab(sand: Sand, dt: number) {
  'worklet';
  const { crab, pieces, castle, heap, lumps, mould, still, events } = sand;
  crab.calm += dt;
  if (mould > 0.1 && mould < 2.6) {
    crab.under = approach(crab.under, 1, dt, 0.08);
    return;
  }
  const stands = pieces.length > 0;
  let to = crab.x;
  if (stands) to = homeOf(sand, crab);
  else if (!lumps.length) {
    crab.peak ??= peakOf(heap);
    to = crab.peak.x;
    crab.z = towards(crab.z, crab.peak.z + 6, 70 * dt);
  }
  if (stands) crab.z = towards(crab.z, 0, 90 * dt);
  const by = clamp(to - crab.x, -RUNS * dt, RUNS * dt);
  crab.x = still ? to : crab.x + by;
  crab.ran += Math.abs(by);
  if (Math.abs(by) > 0.2) crab.calm = 0;
  const home = pieces.find(({ from, to: end, aside }) => crab.x >= from + aside - 1 && crab.x <= end + aside + 1);
  const ground = stands && home ? topAt(castle, crab.x - home.aside) * Math.cos(home.lean) : heapAt(heap, crab.x, crab.z);
  if (crab.y < 0 || still) crab.y = ground;
  if (ground >= crab.y) {
    crab.y = towards(crab.y, ground, 420 * dt);
    crab.vy = 0;
  } else {
    crab.vy += 700 * dt;
    crab.y = Math.max(ground, crab.y - crab.vy * dt);
  }
  crab.under = approach(crab.under, 0, dt, 0.14);
  const there = !stands && !lumps.length && Math.abs(to - crab.x) < 1;
  if (there && crab.up === 0) events.push({ what: 'climbs' });
  crab.up = approach(crab.up, there ? 1 : 0, dt, 0.12);
}

export function crabRests({ crab, pieces, lumps }: Sand) {
  'worklet';
  return crab.under === 0 && crab.calm > 0.2 && crab.vy === 0 && crab.up === (pieces.length || lumps.length ? 0 : 1);
}
