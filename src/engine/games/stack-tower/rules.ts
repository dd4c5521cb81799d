import { clamp } from '@/kit/numbers/random';

/** A slab or a piece of one, seen from above: its middle and its size. */
export type Slab = { u: number; v: number; wide: number; deep: number };

export const FULL = 100;
/** So little beside its place, a slab counts as exact, and snaps to it: a little less the higher one is, or a steady hand would never end. */
function exactAt(number: number) {
  'worklet';
  return Math.max(1.6, 3.5 - 0.012 * number);
}
/** From so many exact ones in a row on, each lets the slab grow. */
export const GROWS_AT = 4;
const GROWTH = 8;
/** No slab gets narrower: a finger still has to be able to hit it. */
const LEAST = 9;

/** What the tower stands on. */
export const FOOT: Slab = { u: 0, v: 0, wide: FULL, deep: FULL };

export type Landing =
  | { how: 'exact'; slab: Slab; grown: boolean }
  | {
      how: 'cut';
      slab: Slab;
      piece: Slab;
      /** To which side the piece breaks off. */
      side: number;
    }
  | { how: 'miss'; piece: Slab; side: number };

/** Slabs come from the right and from the left in turn: the first along `u`, the second along `v`. */
export function comesAlongU(number: number) {
  'worklet';
  return number % 2 === 1;
}

function along(slab: Slab, number: number, middle: number, size: number): Slab {
  'worklet';
  return comesAlongU(number) ? { ...slab, u: middle, wide: size } : { ...slab, v: middle, deep: size };
}

/** The slab with this number falls `off` beside the middle of the one below. `streak` is how many were exact before it. */
export function land(below: Slab, number: number, off: number, streak: number): Landing {
  'worklet';
  const [middle, size] = comesAlongU(number) ? [below.u, below.wide] : [below.v, below.deep];
  const side = off < 0 ? -1 : 1;
  const beside = Math.abs(off);
  if (beside <= exactAt(number)) {
    const grown = streak + 1 >= GROWS_AT && size < FULL;
    return { how: 'exact', slab: along(below, number, middle, grown ? Math.min(FULL, size + GROWTH) : size), grown };
  }
  if (beside >= size) return { how: 'miss', piece: along(below, number, middle + off, size), side };
  const left = Math.max(size - beside, Math.min(size, LEAST));
  return {
    how: 'cut',
    slab: along(below, number, middle + (side * (size - left)) / 2, left),
    piece: along(below, number, middle + (side * (size + beside)) / 2, beside),
    side,
  };
}

/** A tower is kept as where each of its slabs fell, in tenths. */
export type Drops = readonly number[];

export function dropOf(off: number) {
  'worklet';
  return Math.round(10 * clamp(off, -400, 400));
}

export type Broken = { piece: Slab; side: number; number: number };
export type Tower = { slabs: Slab[]; streak: number; broken: Broken[] };

/** Builds a tower again, drop by drop, with what broke off it. The last drop may have missed. */
export function build(drops: Drops): Tower {
  const tower: Tower = { slabs: [FOOT], streak: 0, broken: [] };
  for (const drop of drops) {
    const number = tower.slabs.length;
    const landing = land(tower.slabs[number - 1], number, drop / 10, tower.streak);
    tower.streak = landing.how === 'exact' ? tower.streak + 1 : 0;
    if (landing.how !== 'exact') tower.broken.push({ piece: landing.piece, side: landing.side, number });
    if (landing.how !== 'miss') tower.slabs.push(landing.slab);
  }
  return tower;
}
