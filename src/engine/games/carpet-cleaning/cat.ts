import { clamp, lerp, smoothstep } from '@/kit/numbers/random';

/**
 * The grey cat sleeps on every other rug. A sponge strokes it: there it purrs, and lets nothing be washed. Stroked enough, or met by the
 * scraper, it moves over by a third, asleep.
 */
export type Cat = { third: number; from: number; moves: number; stroked: number; purr: number; time: number };

const ENOUGH = 420;
const SIZE = { x: 62, y: 36 };
/** Seconds in which it moves over. */
const MOVES = 0.9;
/** A third of the rug, in points. */
const THIRD = 112;
const LIES = 46;

export const catOn = (rugs: number): Cat | undefined =>
  rugs % 2 === 0 ? { third: 1, from: 1, moves: 1, stroked: 0, purr: 0, time: 0 } : undefined;

/** Its middle, and how high it is lifted. */
export function catAt({ third, from, moves }: Cat) {
  'worklet';
  const way = smoothstep(0, 1, moves);
  return { x: THIRD * (lerp(from, third, way) - 1), y: LIES, high: 16 * Math.sin(Math.PI * way) };
}

export function isCat(cat: Cat, x: number, y: number) {
  'worklet';
  const at = catAt(cat);
  return ((x - at.x) / SIZE.x) ** 2 + ((y - at.y + 26) / SIZE.y) ** 2 < 1;
}

function moveOver(cat: Cat, x: number) {
  'worklet';
  cat.from = cat.third;
  cat.third = cat.third === 1 ? (x < 0 ? 2 : 0) : 1;
  cat.moves = 0;
  cat.stroked = 0;
}

/** Says whether it has had enough. */
export function strokeCat(cat: Cat, x: number, far: number) {
  'worklet';
  cat.purr = 1.6;
  cat.stroked += far;
  if (cat.stroked < ENOUGH || cat.moves < 1) return false;
  moveOver(cat, x);
  return true;
}

/** The lip, so wide, comes nearer from above. */
export function pushCat(cat: Cat, x: number, y: number, half: number) {
  'worklet';
  const at = catAt(cat);
  if (cat.moves < 1 || Math.abs(x - at.x) > half + 44 || y < at.y - 100 || y > at.y) return false;
  moveOver(cat, x);
  return true;
}

export function stepCat(cat: Cat, dt: number, still: boolean) {
  'worklet';
  cat.time += dt;
  cat.moves = clamp(cat.moves + (still ? 1 : dt / MOVES), 0, 1);
  cat.purr = Math.max(0, cat.purr - dt);
}
