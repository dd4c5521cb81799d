import type { MatchNow } from '../../shared/rival/match';
import { MINDS, NAMES, type Seat } from '../../shared/rival/rivals';
import { type MatchRules, type Played, type Side, sideOpposite } from '../../shared/rival/rules';
import type { useMatch } from '../../shared/rival/useMatch';
import { weigh } from '../../shared/rival/weigh';
import { boardFor, COLUMNS, cellAt, emptyBoard, fourIn, heightOf, ROWS, SWEET, sweetsOf } from './rules';
import { findSlip } from './slip';

/** Whose disc lies in each cell, and all that stand in a row of four. */
export type Four = { cells: readonly number[]; four: readonly number[]; next: Side };
/** Whether somebody has pulled the bar, and met the paw that is held up. */
export type Own = { pulled: boolean; clapped?: boolean };
export type Now = MatchNow<number, Four, Own>;
export type FourMatch = ReturnType<typeof useMatch<number, Four, Own>>;

export const FOUR: MatchRules<number, Four> = {
  begin: (first, on) => ({ cells: emptyBoard(on), four: [], next: first }),
  after({ cells, next }, column) {
    const row = heightOf(cells, column);
    if (!(column >= 0 && column < COLUMNS) || row === ROWS) return;
    const after = cells.map((side, cell) => (cell === cellAt(column, row) ? next : side));
    return { cells: after, four: fourIn(after), next: sideOpposite(next) };
  },
  turnOf: ({ cells, four, next }) => (four.length || !cells.includes(-1) ? undefined : next),
  winnerOf: ({ cells, four }) => four.map((cell) => cells[cell]).find((side): side is Side => side !== SWEET),
  mind: (who, { moves, first, on }, random) => weigh(boardFor(who, moves, first, on), MINDS[who], random),
  tipped: ({ moves, first, on }) => findSlip(moves, first, on),
  tell(who, column, { cells, four }) {
    const end = four.length ? ' Four in a row!' : cells.includes(-1) ? '' : ' The board is full.';
    return `${who}: column ${column + 1}, row ${heightOf(cells, column)}.${end}`;
  },
  sides: ['Star', 'Ring'],
  fresh: 'The board is empty.',
};

/** Where the nth disc of a game lies. */
export function cellOf({ moves, on }: Pick<Played<number>, 'moves' | 'on'>, n: number) {
  const column = moves[n];
  const below = sweetsOf(on).filter((cell) => Math.floor(cell / ROWS) === column).length;
  return cellAt(column, below + moves.slice(0, n).filter((other) => other === column).length);
}

/** The cell of the disc with which you have lost, if one of the three has won. */
export const slipOf = (now: Now) => (now.tipped === undefined ? undefined : cellOf(now, now.tipped));

const whose = (side: number, { guest }: Seat) =>
  side ? (guest === 'friend' ? 'ring' : NAMES[guest].toLowerCase()) : guest === 'friend' ? 'star' : 'you';

/** What a screen reader says of a column. */
export function describe(cells: readonly number[], column: number, seat: Seat) {
  const discs: string[] = [];
  for (let row = 0; row < ROWS; row++) {
    const side = cells[cellAt(column, row)];
    if (side >= 0) discs.push(side === SWEET ? 'chocolate' : whose(side, seat));
  }
  const full = discs.length === ROWS ? 'full, ' : '';
  return `Column ${column + 1} of ${COLUMNS}: ${discs.length ? `${full}from below ${discs.join(', ')}` : 'empty'}`;
}
