/*
 * Turns a pool into a playable table and decides what each move does to it. `begin` works out the
 * ways and checks that the pool can be solved, `after` answers a move with a new table, and
 * `isDone`, `hints` and `tell` read that table. A refused pool or move gives undefined. No table
 * is changed in place, so the earlier ones in `past` stay as they were.
 */
import { hashSeed, rng } from '@/kit/numbers/random';
import type { PuzzleRules } from '../../shared/puzzle/rules';
import { isNought, KINDS, type Kind, type Pool, waysOf } from './board';
import { hintsFor, isFull, type Lit, type Move, planksAt, type Table } from './hint';
import { makePool, solve } from './maker';

export type { Move, Table } from './hint';

/** A letter that stays sealed until morning. Its stamp shows the pool as it was joined. */
export type Mail = {
  day: string;
  /**
   * Counts the letters written before this one, so the first has 0.
   */
  n: number;
  isles: readonly (readonly [number, number])[];
  /**
   * The first two numbers are places in `isles` above, the third is how many planks lie between
   * them.
   */
  bridges: readonly (readonly [number, number, number])[];
};
/** What is kept besides moves. `written` is how many letters have come so far. */
export type Own = { written: number; mail?: Mail };
export const NO_MAIL: Own = { written: 0 };

/** All that want bridges can be reached from each other. */
export function isJoined({ isles, ways, planks }: Pick<Table, 'isles' | 'ways' | 'planks'>) {
  const group = [isles.findIndex((isle) => !isNought(isle))];
  // The group grows while it is walked: `for...of` also reaches isles pushed on the way, so one
  // pass spreads over everything connected to the first isle.
  for (const isle of group) {
    ways.forEach(({ a, b }, n) => {
      const other = a === isle ? b : b === isle ? a : -1;
      if (planks[n] && other >= 0 && !group.includes(other)) group.push(other);
    });
  }
  return group.length === isles.filter((isle) => !isNought(isle)).length;
}

export const isDone = (table: Table) => table.moored && isFull(table) && isJoined(table);

/** How many planks lie there after one more stroke: a storm's are taken away. */
export function nextPlanks(kind: Kind, planks: number) {
  'worklet';
  // Strokes go round in a ring: 0, 1, 2, 0 as a rule, but 2, 1, 0, 2 in a storm, where adding 2
  // modulo 3 is the same as taking one away.
  return (planks + (kind === 'storm' ? 2 : 1)) % 3;
}

const placeOf = ([x, y]: readonly number[]) => `row ${y + 1}, column ${x + 1}`;

/** What a screen reader says of an isle. */
export function describe(table: Table, isle: number) {
  const { isles, ways, planks, loose, moored } = table;
  const [x, y, wants] = isles[isle];
  if (!wants) return `Row ${y + 1}, column ${x + 1}: wants 0, no bridge at all`;
  if (loose?.[0] === isle && !moored) return `Row ${y + 1}, column ${x + 1}: wants ${wants}, has broken loose`;
  const near = ways.flatMap(({ a, b }, n) => {
    if (a !== isle && b !== isle) return [];
    const [ox, oy, others] = isles[a === isle ? b : a];
    // A way runs along one row or column, so if the columns are equal the rows must differ.
    const side = ox > x ? 'right' : ox < x ? 'left' : oy > y ? 'below' : 'above';
    return [`${side} a ${others}${planks[n] ? `, ${planks[n] === 1 ? 'one plank' : 'two planks'}` : ''}`];
  });
  return `Row ${y + 1}, column ${x + 1}: wants ${wants}, has ${planksAt(table, isle)}; ${near.join('; ')}`;
}

export const BRIDGES: PuzzleRules<Kind, Pool, Move, Table, Lit> = {
  kinds: KINDS,
  // After the last kind comes the first again; an unknown kind has index -1 and so also leads to
  // the first.
  kindAfter: (kind) => KINDS[(KINDS.indexOf(kind) + 1) % KINDS.length],
  slow: true,
  make: (kind, n) => makePool(rng(hashSeed(`pool:${kind}:${n}`)), kind, n),
  begin(pool) {
    const { columns, rows, isles, loose, found } = pool;
    if (!KINDS.includes(pool.kind) || isles.some(([x, y]) => !(x >= 0 && x < columns && y >= 0 && y < rows))) return;
    const ways = waysOf(isles);
    // `found` is matched to the ways by position alone, so its length must be theirs.
    if (!solve(isles, ways) || (found && found.length !== ways.length)) return;
    return { ...pool, ways, planks: found ?? ways.map(() => 0), moored: !loose };
  },
  after(table, move) {
    const { ways, planks, moored, loose, kind } = table;
    if (move[0] === 'moor') return moored ? undefined : { ...table, moored: true };
    const [, from, to] = move;
    const way = ways.findIndex(({ a, b }) => (a === from && b === to) || (a === to && b === from));
    if (way < 0 || (!moored && (from === loose?.[0] || to === loose?.[0]))) return;
    // Crossings matter only when a bare way gets its first planks. A way that has some can be
    // stroked on until it is bare.
    if (!planks[way] && ways[way].crosses.some((other) => planks[other])) return;
    return { ...table, planks: planks.map((laid, n) => (n === way ? nextPlanks(kind, laid) : laid)) };
  },
  isDone,
  hints: (past) => hintsFor(past[past.length - 1]),
  tell(_, move, now) {
    // Asked first, since the last stroke should be told as the end of the pool and not as one more
    // plank.
    if (isDone(now)) return 'All isles are joined. The postwoman comes.';
    if (move[0] === 'moor') return 'The isle is moored.';
    const [, from, to] = move;
    const way = now.ways.findIndex(({ a, b }) => (a === from && b === to) || (a === to && b === from));
    const laid = ['No planks', 'One plank', 'Two planks'][now.planks[way]];
    const [, , wants] = now.isles[to];
    const all = isFull(now) ? ' All have what they want, but some are cut off.' : '';
    return `${laid} to the isle in ${placeOf(now.isles[to])}, which has ${planksAt(now, to)} of ${wants}.${all}`;
  },
  fresh: 'A new pool.',
};
