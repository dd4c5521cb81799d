/*
 * Gives the shared puzzle its rules: deals a table from a seed, checks and carries out each pair,
 * puts it into words and looks for hints. A table is never changed in place; each move makes a new
 * one with its own `lying`, so the past can be kept as a plain list of tables. The hints rely on
 * that list, and on the deal being the same in all of it.
 */
import { hashSeed, rng } from '@/kit/numbers/random';
import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';
import {
  type Deal,
  deal,
  findWay,
  freeTiles,
  type Lying,
  pairsOf,
  restOfWay,
  SIZES,
  type Size,
  seasonsGone,
  TWISTS,
  without,
} from './deal';
import { LAYOUTS } from './layouts';
import { isSeason, NAMES, SEASONS } from './names';

/**
 * Two spots by their number in the layout, not two kinds.
 */
export type Pair = readonly [number, number];
export type Table = Deal & { lying: Lying };
export type Lit = { tiles: readonly number[] };

/** How many robins have come to look so far: word gets round. */
export type Own = { birds: number };
export const NO_BIRDS: Own = { birds: 0 };
/**
 * No more than there are places in STANDS, where each robin looks up its own.
 */
export const MOST_BIRDS = 5;

export const countOf = ({ lying }: Pick<Table, 'lying'>) => lying.filter(Boolean).length;
/**
 * A bare table has no pairs either, but it is done, not stuck.
 */
export const isStuck = (table: Table) => countOf(table) > 0 && !pairsOf(table, table.lying).length;

const capital = (text: string) => text[0].toUpperCase() + text.slice(1);

/** What a screen reader says of a tile that can be taken. */
export function describe({ layout, kinds }: Deal, tile: number) {
  // Spots count in half tiles: x 6 and x 7 both read as column 4. The ground goes unnamed, and
  // floor 1 is read as floor 2.
  const [x, y, floor] = LAYOUTS[layout][tile];
  return `${capital(NAMES[kinds[tile]])}, row ${Math.floor(y / 2) + 1}, column ${Math.floor(x / 2) + 1}${floor ? `, floor ${floor + 1}` : ''}`;
}

const TRIES = 80;
/**
 * Fewer than from the present table, since these are spent again on each earlier one.
 */
const TRIES_BACK = 12;

/**
 * The first reason that fits wins, so their order matters. `more` counts tiles that only become
 * free by this pair; `alike` is counted before it is taken, so 2 means that none stay behind.
 */
function whyTake(table: Table, [a, b]: Pair) {
  const { kinds, lying } = table;
  const before = freeTiles(table, lying);
  const after = freeTiles(table, without(lying, [a, b]));
  const more = after.filter((tile) => !before.includes(tile)).length;
  const alike = kinds.filter((kind, tile) => kind === kinds[a] && lying[tile]).length;
  if (isSeason(kinds[a])) return 'With these, the light changes.';
  if (more > 1) return `They hold ${more} others.`;
  if (alike === 2) return 'They are the last two of their kind.';
  return more ? 'One of them holds another.' : 'Of the four, these two are in nobody’s way.';
}

/** Leads to the bare table: from here, or from the last place from which there is a way. */
function* hintFor(past: readonly Table[]): Generator<undefined, readonly Hint<Pair, Lit>[]> {
  const table = past[past.length - 1];
  const rand = rng(past.length);
  // Passes on the rests between tries, and then holds the way, or undefined if no try reached the
  // bare table.
  const way = yield* findWay(table, table.lying, rand, TRIES);
  const free = freeTiles(table, table.lying);
  const pair = way?.find((tiles) => tiles.every((tile) => free.includes(tile)));
  if (pair) {
    const lit = { tiles: pair };
    return [
      { say: `Look for the ${NAMES[table.kinds[pair[0]]]}.`, lit: { tiles: [pair[0]] } },
      { say: whyTake(table, pair), lit, move: pair },
    ];
  }
  // Nearest first, so that as little as possible is put back: with six tables in the past, back 2
  // looks at the fourth. An untouched table still has its dealt way, so the search ends there at
  // the latest.
  for (let back = 1; back < past.length; back++) {
    const { lying } = past[past.length - 1 - back];
    if (!restOfWay(table, lying) && !(yield* findWay(table, lying, rand, TRIES_BACK))) continue;
    const pairs = back === 1 ? 'one pair' : `${back} pairs`;
    return [
      { say: 'From here some tiles would stay.', lit: { tiles: free.slice(0, 4) } },
      { say: `Put ${pairs} back, and there is a way.`, back },
    ];
  }
  return [];
}

export const MAHJONG: PuzzleRules<Size, Deal, Pair, Table, Lit> = {
  kinds: SIZES,
  // The first three tables are small, and each asks for something else.
  kindAfter: (kind, n) => (kind === 'small' && n >= 2 ? 'middle' : kind),
  // The same size and number give the same deal again, as the seed is made of nothing else.
  make(size, n) {
    const at = SIZES.indexOf(size);
    // After the three small tables comes a fourth thing to do.
    const twist = TWISTS[(n + (at ? 3 : 0)) % TWISTS.length];
    // Each size has ten layouts in a row: middle with n 13 takes layout 13. Layouts come round
    // after ten tables and twists after four, but the seed goes on changing.
    return deal(rng(hashSeed(`mahjong:${size}:${n}`)), size, 10 * at + (n % 10), twist);
  },
  // Gives undefined for a start that does not fit its layout, also when there is no layout of that
  // number.
  begin(start) {
    const spots = LAYOUTS[start.layout];
    const sound =
      spots?.length === start.kinds.length &&
      start.way.length === spots.length &&
      TWISTS.includes(start.twist) &&
      Array.isArray(start.frozen) &&
      start.kinds.every((kind) => NAMES[kind] !== undefined);
    return sound ? { ...start, lying: spots.map(() => true) } : undefined;
  },
  // Gives undefined if the pair is not allowed: one tile twice, two kinds, or a tile that is gone,
  // covered, shut in or frozen.
  after(table, [a, b]) {
    const { kinds, lying } = table;
    const free = freeTiles(table, lying);
    if (a === b || kinds[a] !== kinds[b] || !free.includes(a) || !free.includes(b)) return;
    return { ...table, lying: without(lying, [a, b]) };
  },
  isDone: ({ lying }) => !lying.includes(true),
  hints: hintFor,
  tell(_, [a], after) {
    const { kinds, lying } = after;
    const left = countOf(after);
    const pair = `Pair taken: ${NAMES[kinds[a]]}.`;
    if (!left) return `${pair} The table is bare. A robin comes to look.`;
    // Counted with this pair already gone: the first season taken gives 1, which is summer, and
    // the fourth gives snow.
    const season = isSeason(kinds[a]) ? ` It is ${SEASONS[seasonsGone(kinds, lying)]} now.` : '';
    const pairs = pairsOf(after, lying).length;
    return `${pair}${season} ${left} tiles left, ${pairs ? `${pairs} ${pairs === 1 ? 'pair' : 'pairs'} open` : 'and nothing pairs'}.`;
  },
  fresh: 'A new table.',
};
