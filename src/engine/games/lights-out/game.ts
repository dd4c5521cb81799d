/*
 * Holds the rules of the puzzle as functions that leave the table they are given as it was. `make`
 * builds a house, `begin` checks it and adds the state of the blind and the count of taps, and
 * `after` then turns one table into the next, or returns undefined where a move is not possible.
 * What is said aloud is worked out from the table as well, and the street of finished houses is
 * kept apart from it.
 */
import { hashSeed, rng } from '@/kit/numbers/random';
import type { PuzzleRules } from '../../shared/puzzle/rules';
import { hintsFor, type Lit, type Move, type Table } from './hint';
import { around, type House, KINDS, type Kind, wantsLight } from './house';
import { wakeHouse, wayFor } from './maker';

export type { Table } from './hint';

/** `street` are the houses that were put to bed, the newest last; `exact` how many without a tap too many. */
export type Own = { street: readonly Kind[]; exact: number };
export const EMPTY_STREET: Own = { street: [], exact: 0 };
/** So many of them can be seen. */
const STREET = 4;

/**
 * Whether the blind is down does not matter here, just the light behind it.
 */
export const isDone = ({ kind, lit }: Pick<House, 'kind' | 'lit'>) => lit.every((on) => on === wantsLight(kind));

/** The street after a house sleeps. */
export const after = ({ street, exact }: Own, { kind, taps, fewest }: Table): Own => ({
  street: [...street, kind].slice(-STREET),
  exact: exact + (taps <= fewest ? 1 : 0),
});

/**
 * Windows count from the roof down but floors from the ground up: with 3 columns and 4 rows,
 * window 4 is on floor 3, window 2.
 */
const placeOf = ({ columns, rows }: House, window: number) =>
  `floor ${rows - Math.floor(window / columns)}, window ${(window % columns) + 1}`;

/** What a screen reader says of a window. */
export function describe(table: Table, window: number) {
  const { kind, lit, blind, down } = table;
  const place = placeOf(table, window);
  const light = lit[window] ? (kind === 'candles' ? 'a candle burns' : 'lit') : 'dark';
  const pulled = window === blind ? `, with a blind that is ${down ? 'down' : 'up'}` : '';
  return `${place[0].toUpperCase()}${place.slice(1)}: ${light}${pulled}`;
}

/** How many are still as they should not be. */
function leftOf({ kind, lit }: House) {
  const left = lit.filter((on) => on !== wantsLight(kind)).length;
  return `${left} still ${wantsLight(kind) ? 'dark' : 'lit'}.`;
}

export const HOUSES: PuzzleRules<Kind, House, Move, Table, Lit> = {
  kinds: KINDS,
  kindAfter: (kind) => KINDS[(KINDS.indexOf(kind) + 1) % KINDS.length],
  // The seed comes from kind and number, so the same two give the same house again.
  make: (kind, n) => wakeHouse(rng(hashSeed(`house:${kind}:${n}`)), kind, n),
  begin(house) {
    const { kind, columns, rows, lit, blind } = house;
    // Asked this way round, a size that is missing or NaN is refused too. 6 by 5 makes 30 windows,
    // which still fit into the bits of one number in `wayFor`.
    if (!KINDS.includes(kind) || !(columns >= 3 && columns <= 6 && rows >= 3 && rows <= 5) || lit.length !== columns * rows) return;
    if ((blind !== undefined && !(blind >= 0 && blind < lit.length)) || !wayFor(house)) return;
    return { ...house, down: false, taps: 0 };
  },
  after(table, [how, window]) {
    const { lit, blind, down, taps } = table;
    if (!(window >= 0 && window < lit.length)) return;
    // Pulling the blind costs no tap.
    if (how === 'blind') return window === blind ? { ...table, down: !down } : undefined;
    // A blind that is down spares its window the change by a neighbour, but not a tap on the
    // window itself.
    const changed = around(table, window).filter((near) => near === window || !down || near !== blind);
    return { ...table, lit: lit.map((on, n) => on !== changed.includes(n)), taps: taps + 1 };
  },
  isDone,
  hints: (past) => hintsFor(past[past.length - 1]),
  tell(_, [how, window], now) {
    if (how === 'blind') return now.down ? 'The blind is down: this window stays as it is.' : 'The blind is up.';
    if (!isDone(now)) return `${now.lit[window] ? 'Lit' : 'Dark'}, and its neighbours changed. ${leftOf(now)}`;
    if (wantsLight(now.kind)) return 'All are up. The sun rises.';
    return 'The house is asleep. Then one light goes on again: somebody wants to finish the chapter.';
  },
  fresh: 'A new house.',
};
