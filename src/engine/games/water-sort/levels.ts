import { hashSeed, rng, shuffle } from '@/kit/numbers/random';
import { wayToSort } from '../../shared/stacks/solve';
import { isWhole, type Stack } from '../../shared/stacks/stacks';
import { ROOM, WATERS } from './waters';

export const SIZES = ['few', 'some', 'many'] as const;
export type Size = (typeof SIZES)[number];

const EMPTY_GLASSES = 2;

/** How many colours the first shelves of a size have; the later ones go to and fro between the last two numbers. */
const COLOURS: Record<Size, readonly number[]> = {
  few: [4, 4, 5, 5, 6, 6],
  some: [7, 7, 8, 8, 9, 9],
  many: [10, 10, 11, 11, 12, 12],
};
/** After so many shelves of a size the next one is larger. */
const GROWS_AFTER = COLOURS.few.length;

/** Which size comes after the nth shelf of one: after a while a larger one. */
export const sizeAfter = (size: Size, n: number) => (n + 1 === GROWS_AFTER && SIZES[SIZES.indexOf(size) + 1]) || size;

export const coloursOf = (size: Size, n: number) => COLOURS[size][n < GROWS_AFTER ? n : GROWS_AFTER - 1 - 2 * (n % 2)];

/** So many shelves are mixed for each one; the first of a size is the one with the fewest pours, later ones have more. */
const MIXED = 3;
/** What takes a longer search than this is too much for a quiet evening, and for a slow phone. */
const MOST = 1500;

/** The glasses of a shelf, which have been sorted once before anybody sees them. The same for everybody. To be run in slices. */
export function* makeShelf(size: Size, n: number): Generator<undefined, readonly Stack[]> {
  const graded: { glasses: readonly Stack[]; pours: number }[] = [];
  for (let at = 0; at < MIXED; at++) {
    const glasses = mix(coloursOf(size, n), `${size}:${n}:${at}`);
    const way = yield* wayToSort(glasses, ROOM, MOST);
    if (way) graded.push({ glasses, pours: way.length });
  }
  graded.sort((a, b) => a.pours - b.pours);
  return graded[Math.min(n, graded.length - 1)]?.glasses ?? (yield* makeShelf(size, n + 1));
}

function mix(colours: number, seed: string): Stack[] {
  const rand = rng(hashSeed(`water-sort:${seed}`));
  // The first ones in the list are those that differ most.
  const kinds = shuffle(
    rand,
    WATERS.slice(0, colours + 2).map((_, kind) => kind),
  ).slice(0, colours);
  const portions = shuffle(
    rand,
    kinds.flatMap((kind) => Array<number>(ROOM).fill(kind)),
  );
  const full = kinds.map((_, glass) => portions.slice(ROOM * glass, ROOM * (glass + 1)));
  // A glass that is whole from the start has nothing to give.
  return full.some((glass) => isWhole(glass, ROOM)) ? mix(colours, `${seed}+`) : [...full, ...Array<Stack>(EMPTY_GLASSES).fill([])];
}
