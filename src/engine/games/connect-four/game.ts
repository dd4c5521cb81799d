import { FIRST_SEAT, isSeat, NAMES, type Seat } from '../../shared/rival/rivals';
import { COLUMNS, cellAt, cellsOf, ROWS, type Side } from './rules';

/** A game as it was played: a digit for the column of each disc. */
export type FourGame = { moves: string; first: Side };
/** What is kept. */
export type Saved = {
  game: FourGame;
  seat: Seat;
  /** The game before, until this one has begun, and who sat there. */
  left?: { game: FourGame; seat: Seat };
  /** Whether somebody has pulled the bar. */
  pulled: boolean;
};
export const NOTHING: Saved = { game: { moves: '', first: 0 }, seat: FIRST_SEAT, pulled: false };

export const movesOf = ({ moves }: FourGame) => [...moves].map(Number);
export const turnOf = ({ moves, first }: FourGame) => ((first + moves.length) % 2) as Side;

/** Nothing if it was never a game. */
const readGame = (game: Partial<FourGame> | undefined): FourGame | undefined =>
  typeof game?.moves === 'string' && (game.first === 0 || game.first === 1) && cellsOf(movesOf(game as FourGame), game.first)
    ? (game as FourGame)
    : undefined;

export function readSaved({ game, seat, left, pulled }: Saved): Saved {
  const before = readGame(left?.game);
  return {
    game: readGame(game) ?? NOTHING.game,
    seat: isSeat(seat) ? seat : FIRST_SEAT,
    left: before && isSeat(left?.seat) ? { game: before, seat: left.seat } : undefined,
    pulled: pulled === true,
  };
}

export const whose = (side: number, { guest }: Seat) =>
  side ? (guest === 'friend' ? 'ring' : NAMES[guest].toLowerCase()) : guest === 'friend' ? 'star' : 'you';

/** What a screen reader says of a column. */
export function describe(cells: readonly number[], column: number, seat: Seat) {
  const discs: string[] = [];
  for (let row = 0; row < ROWS; row++) {
    const side = cells[cellAt(column, row)];
    if (side >= 0) discs.push(whose(side, seat));
  }
  const full = discs.length === ROWS ? 'full, ' : '';
  return `Column ${column + 1} of ${COLUMNS}: ${discs.length ? `${full}from below ${discs.join(', ')}` : 'empty'}`;
}
