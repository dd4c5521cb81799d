import { hash01 } from '@/kit/numbers/random';
import { SIDE } from './layout';

/** How a square stands: dark, or lit and heard in each of so many rounds. */
export const EVERY = [0, 1, 2, 3, 5] as const;

export const PACE = 0;
export const TONE = 1;
export const ECHO = 2;
/** Knobs have stops from 0 to this. */
export const STOPS = 10;

/** Loops, with a digit for each square as it stands, and which of them lies on the squares. */
export type Pages = { loops: string[]; at: number };
/** What is kept. */
export type Kept = Pages & { knobs: number[]; touches: number };

export const MOST_LOOPS = 24;

/** A loop that nobody has touched: three squares in three columns, each higher than the one before. */
export function freshLoop(number: number) {
  'worklet';
  const chance = (n: number) => {
    'worklet';
    return hash01(31 * number + n);
  };
  const squares = Array.from({ length: SIDE * SIDE }, () => 0);
  [0, 2, 5].forEach((column, n) => {
    const low = Math.floor(2.5 * n + 2 * chance(n));
    squares[(SIDE - 1 - low) * SIDE + column + Math.floor(2 * chance(9))] = 1;
  });
  return squares.join('');
}

export const NEW_KEPT: Kept = { loops: [freshLoop(1)], at: 0, knobs: [5, 6, 4], touches: 0 };

/** The next loop, or the one before. After the last comes a new one; a loop that was put out is not kept. */
export function turnPage({ loops, at }: Pages, way: 1 | -1): Pages {
  'worklet';
  const out = !/[1-4]/.test(loops[at]);
  const kept = loops.filter((_, n) => n !== at || !out);
  const next = out && way > 0 ? at : at + way;
  const untouched = kept.at(-1) === freshLoop(kept.length);
  if (kept.length === 0 || (next === kept.length && kept.length < MOST_LOOPS && !untouched)) {
    return { loops: [...kept, freshLoop(kept.length + 1)], at: kept.length };
  }
  return { loops: kept, at: (next + kept.length) % kept.length };
}

/** Seconds of a round: two in the middle, four and one at the ends. */
export const roundSeconds = (pace: number) => {
  'worklet';
  return 4 * 2 ** ((-2 * pace) / STOPS);
};
