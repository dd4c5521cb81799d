import type { Thing } from './looks';

/** What is in a block, and how slowly it melts: 1 is a minute for one hand. A brood is three small ones, each in a place of its own. */
export type Block = { thing: Thing; hard: number; brood?: boolean };

/** What is kept names them by their places here. */
export const BLOCKS: readonly Block[] = [
  // warm hands free these: each wants them in another way
  { thing: 'duck', hard: 0.62 },
  { thing: 'frog', hard: 2 },
  { thing: 'duck', hard: 1.4, brood: true },
  { thing: 'lantern', hard: 1.7 },
  { thing: 'bottle', hard: 1.7 },
  { thing: 'lily', hard: 1.6 },
  { thing: 'whale', hard: 1.9 },
  { thing: 'buoy', hard: 2.3 },
  { thing: 'seal', hard: 1.7 },
  { thing: 'snowman', hard: 1.5 },
  { thing: 'fish', hard: 2 },
  // and for these a hand does something else: see `ways`
  { thing: 'penguin', hard: 3 },
  { thing: 'butterfly', hard: 3 },
  { thing: 'snail', hard: 3.4 },
  { thing: 'star', hard: 1.5 },
  { thing: 'dinosaur', hard: 3.4 },
  { thing: 'chameleon', hard: 1.2 },
  { thing: 'swan', hard: 1 },
  { thing: 'robin', hard: 3 },
  { thing: 'elephant', hard: 1.1 },
];

/** After each that wants to be warmed comes one that wants something else. */
const ORDER = [0, 11, 12, 1, 13, 14, 2, 19, 4, 15, 6, 17, 8, 16, 7, 18, 5, 9, 10, 3];
/** There were so many at first, and they came as they stand. */
const FIRST_ONES = 11;

type Gone = { round: number; freed?: readonly number[] };

/** Which blocks are free, in their order. */
export const freedOf = ({ round, freed }: Gone) =>
  Array.isArray(freed) ? freed.filter((n: unknown) => BLOCKS[n as number]) : BLOCKS.slice(0, Math.min(round, FIRST_ONES)).map((_, n) => n);

/** Whichever has not been there; when all have, they come again. */
export function numberOf(gone: Gone) {
  if (!gone.freed && gone.round) return gone.round % FIRST_ONES;
  const freed = freedOf(gone);
  return ORDER.find((n) => !freed.includes(n)) ?? ORDER[gone.round % ORDER.length];
}
export const blockOf = (gone: Gone) => BLOCKS[numberOf(gone)];
