import { counted } from '@/kit/numbers/counted';
import { hashSeed, randInt, rng } from '@/kit/numbers/random';
import type { PuzzleRules } from '../../shared/puzzle/rules';
import { areTogether, type Grip, gripped, nextGrip, type Pegs } from './grips';
import { FEWEST, MOST } from './world';

const KINDS = ['tower', 'scattered', 'finger'] as const;
export type Kind = (typeof KINDS)[number];

/** How the rings lie, how many of the smallest know the way, and whether the middle peg is missing. */
export type Table = { pegs: Pegs; knows: number; gap: boolean };

/** What is kept besides: the last towers, and the brass rings, of which each day has one. */
export type Own = { towers: readonly number[]; ringlets: number; day?: string };
export const NOTHING_YET: Own = { towers: [], ringlets: 0 };
/** A week, without its weekend. */
export const MOST_RINGLETS = 5;

/** Rings of the nth tower, and how many of them have learned the way. */
const TOWERS = [
  [3, 1],
  [4, 3],
  [6, 4],
  [10, 9],
  [5, 2],
  [7, 5],
  [8, 5],
  [9, 7],
  [10, 7],
] as const;
const FINGERS = [
  [5, 4],
  [6, 4],
  [7, 5],
] as const;
/** Scattered rings: how many, how many know the way, and how many grips it takes at least and at most. */
const SCATTERED = [
  [5, 4, 5, 7],
  [5, 2, 8, 12],
  [6, 2, 12, 18],
] as const;

const whole = (rings: number): Pegs => [Array.from({ length: rings }, (_, n) => rings - 1 - n), [], []];

/** The shortest way, in grips. */
export function gripsFor({ pegs, knows }: Pick<Table, 'pegs' | 'knows'>) {
  let [count, now] = [0, pegs];
  for (let next = nextGrip(now, knows); next; next = nextGrip(now, knows)) {
    now = gripped(now, next, knows) as Pegs;
    count++;
  }
  return count;
}

function scatter(n: number): Table {
  const [rings, knows, least, most] = SCATTERED[Math.min(n, SCATTERED.length - 1)];
  const rand = rng(hashSeed(`hanoi:${n}`));
  for (;;) {
    const pegs: number[][] = [[], [], []];
    for (let ring = rings - 1; ring >= 0; ring--) pegs[randInt(rand, 0, 2)].push(ring);
    const table = { pegs, knows, gap: false };
    const grips = gripsFor(table);
    if (grips >= least && grips <= most && pegs.every((on) => on.length)) return table;
  }
}

const PEGS = ['Left peg', 'Middle peg', 'Right peg, with the brass knob'];

/** What a screen reader says of a peg. Rings are counted from the smallest. */
export function describe({ pegs, gap }: Table, peg: number) {
  const name = gap && peg === 1 ? 'Your finger, in place of the middle peg' : PEGS[peg];
  const on = pegs[peg].map((ring) => ring + 1).reverse();
  return `${name}: ${on.length ? `ring ${on.join(', ')}` : 'empty'}`;
}

/** How many on a peg would go over together, if one takes hold of them. */
export function togetherOn({ pegs, knows }: Table, peg: number) {
  for (let rings = knows; rings > 1; rings--) if (areTogether(pegs, peg, rings)) return rings;
  return 0;
}

export const countOf = ({ pegs }: Pick<Table, 'pegs'>) => pegs[0].length + pegs[1].length + pegs[2].length;
const isDone = (table: Table) => table.pegs[2].length === countOf(table);

/** Small upon large, over to the last peg. Two whole towers, scattered rings, a missing peg, and again. */
export const HANOI: PuzzleRules<Kind, Table, Grip, Table> = {
  kinds: KINDS,
  kindAfter: (kind, n) => (kind === 'finger' ? 'tower' : kind === 'scattered' ? 'finger' : n % 2 ? 'scattered' : 'tower'),
  make(kind, n) {
    if (kind === 'scattered') return scatter(n);
    const all = kind === 'tower' ? TOWERS : FINGERS;
    const [rings, knows] = all[n] ?? all[all.length - 1 - (n % 3)];
    return { pegs: whole(rings), knows, gap: kind === 'finger' };
  },
  begin({ pegs, knows, gap }) {
    const all = pegs.flat().sort((a, b) => a - b);
    const whole = all.length >= FEWEST && all.length <= MOST && all.every((ring, n) => ring === n);
    const falls = pegs.every((on) => on.every((ring, n) => !n || ring < on[n - 1]));
    return pegs.length === 3 && whole && falls && knows >= 1 ? { pegs, knows, gap: gap === true } : undefined;
  },
  after(table, grip) {
    const pegs = gripped(table.pegs, grip, table.knows);
    return pegs && { ...table, pegs };
  },
  isDone,
  tell({ pegs }, [from, to, rings], after) {
    const ring = pegs[from][pegs[from].length - 1] + 1;
    const what = rings > 1 ? `${rings} rings walk` : `Ring ${ring} goes`;
    const where = ['left', 'middle', 'right'][to];
    return `${what} to the ${where}.${isDone(after) ? ` The tower of ${counted(countOf(after), 'ring')} has arrived, and bows.` : ''}`;
  },
  fresh: 'A new tower.',
};
