import { approach } from '@/kit/numbers/motion';
import { bladeRests, leaveSand, moveBlade, moveSand, touchSand, wishCut } from './blade';
import { castleOf } from './castles';
import { crabRests, stepCrab } from './crab';
import { fallApart, leanOver, THIN } from './fall';
import { keepHeap, settle } from './heap';
import { keptOf, type Sand, sandOf, wallOf } from './world';

const STEP = 1 / 60;
/** The mould comes down over the heap, is patted, and goes up again. */
const DOWN = 0.8;
const PATS = 1.1;
const UP = 0.8;

/** Sand draws together under a mould while a finger rests on the heap; then the next castle stands there, and wears its colours. */
function pack(sand: Sand, dt: number) {
  'worklet';
  const { events } = sand;
  const before = sand.mould;
  if (before < 1) {
    sand.mould = Math.max(0, before + (sand.packing ? DOWN : -1.5) * dt);
    if (before === 0) events.push({ what: 'mould' });
    if (sand.mould >= 1) events.push({ what: 'pat' });
    return;
  }
  sand.mould += dt * (before < 2 ? PATS : UP);
  if (before < 1.5 && sand.mould >= 1.5) {
    const n = sand.n + 1;
    const kept = { castle: n, pieces: [wallOf(castleOf(n))], heap: '', made: keepHeap(sand.heap), crab: -52 };
    const { mould, ids, due } = sand;
    const next = sandOf(kept, sand.place, sand.still, sand.seed);
    next.pieces[0].id = ids + 1;
    next.over = 1;
    Object.assign(sand, { ...next, mould, due, events, ids: ids + 1, crab: { ...next.crab, under: 1 } });
    events.push({ what: 'pat' });
  }
  if (before < 2 && sand.mould >= 2) events.push({ what: 'lifts' });
  if (sand.mould < 3) return;
  sand.mould = 0;
  events.push({ what: 'stands', kept: keptOf(sand) });
}

function once(sand: Sand) {
  'worklet';
  // a finger may rest there before the last sand has come down
  if ((sand.packing && !sand.lumps.length) || sand.mould > 0) pack(sand, STEP);
  else if (sand.pieces.length) moveBlade(sand, STEP);
  leanOver(sand, STEP);
  fallApart(sand, STEP);
  if (sand.heap.to >= 0) settle(sand.heap);
  stepCrab(sand, STEP);
  if (sand.mould === 0) sand.over = approach(sand.over, sand.pieces.length || sand.lumps.length ? 0 : 1, STEP, 0.16);
  // what still falls would be lost: until it lies, the slice stands where it was
  sand.slipped ||= sand.heap.to >= 0;
  const lies = sand.slipped && sand.heap.to < 0;
  if (!(sand.fresh || lies) || sand.lumps.length || sand.mould > 0) return;
  sand.fresh = false;
  if (lies) sand.slipped = false;
  sand.events.push({ what: 'rests', kept: keptOf(sand) });
}

export function stepSand(sand: Sand, dt: number) {
  'worklet';
  sand.due = Math.min(0.1, sand.due + dt);
  for (; sand.due >= STEP; sand.due -= STEP) once(sand);
}

const mayFall = (sand: Sand) => {
  'worklet';
  // at the ends nothing holds them; those that were kept have not yet looked for a way
  return sand.pieces.some(({ way, from, to }, k, { length }) => (way !== 0 || k === 0 || k === length - 1) && to - from < THIN);
};

export function resting(sand: Sand) {
  'worklet';
  const { lumps, grains, heap, mould, packing, pieces, over } = sand;
  const lies = !lumps.length && !grains.length && heap.to < 0 && mould === 0 && !packing && over === (pieces.length ? 0 : 1);
  return lies && !mayFall(sand) && crabRests(sand) && (!pieces.length || bladeRests(sand));
}

export const HANDS = { down: touchSand, move: moveSand, up: leaveSand, resting };

/** For people who can't see it: the blade goes down by itself, at a share of the longest piece. */
export function cutAt(sand: Sand, share: number) {
  'worklet';
  const { pieces, mould } = sand;
  if (!pieces.length || mould > 0) return;
  let longest = pieces[0];
  for (const piece of pieces) if (piece.to - piece.from > longest.to - longest.from) longest = piece;
  wishCut(sand, longest.from + longest.aside + share * (longest.to - longest.from));
}

/** From the middle to both ends, so that no slice goes before the last cut. */
export function cutAll(sand: Sand) {
  'worklet';
  const { pieces, mould, castle } = sand;
  if (!pieces.length || mould > 0) return;
  for (let n = 0; n < 7; n++) wishCut(sand, (n % 2 ? -1 : 1) * Math.ceil(n / 2) * 0.25 * castle.long);
}

/** And the mould comes without a finger that rests. */
export function callMould(sand: Sand) {
  'worklet';
  if (!sand.pieces.length && !sand.lumps.length && sand.mould === 0) sand.mould = 1;
}
