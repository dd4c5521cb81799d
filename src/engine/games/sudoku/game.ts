import { hashSeed, rng } from '@/kit/numbers/random';
import type { PuzzleRules } from '../../shared/puzzle/rules';
import { hintsFor, type Lit } from './hint';
import { type Cells, GRADES, type Grade, HOUSES, housesOf, makePuzzle, nameOf, PEERS, type Puzzle, wholeHouses } from './puzzle';

export type Board = Puzzle & {
  /** What lies in each cell now; 0 is empty. */
  cells: Cells;
  /** The digits noted in each cell, as bits. */
  notes: readonly number[];
};

/** Lays or notes a digit in a cell, or carries what lies there to another; -1 is off the board. */
export type Move = readonly ['lay' | 'note' | 'carry', cell: number, digitOrCell: number];

/** The days of a month on which tea was served, such as "2027-01" and [3, 4, 9]. */
export type Tea = { month: string; days: readonly number[] };
export const NO_TEA: Tea = { month: '', days: [] };

export const startOf = (puzzle: Puzzle): Board => ({ ...puzzle, cells: puzzle.given, notes: Array<number>(81).fill(0) });

export const noted = (bits: number) => [1, 2, 3, 4, 5, 6, 7, 8, 9].filter((digit) => bits & (1 << digit));

export const isFull = ({ cells, solution }: Board) => cells.every((digit, cell) => digit === solution[cell]);

const withCell = (list: readonly number[], cell: number, value: number) => list.map((other, at) => (at === cell ? value : other));

/** Lays a digit into a cell, or 0 to empty it. Its notes go, and so does the same digit noted where it can't be any more. */
export function lay(board: Board, cell: number, digit: number): Board {
  if (board.given[cell] || board.cells[cell] === digit) return board;
  const crossed = digit ? PEERS[cell] : [];
  const notes = board.notes.map((bits, at) => (at === cell ? 0 : crossed.includes(at) ? bits & ~(1 << digit) : bits));
  return { ...board, cells: withCell(board.cells, cell, digit), notes };
}

/** Notes a digit in an empty cell, or rubs it out. */
const note = (board: Board, cell: number, digit: number): Board =>
  board.cells[cell] ? board : { ...board, notes: withCell(board.notes, cell, board.notes[cell] ^ (1 << digit)) };

/** Carries one's own tile to another cell, or off the board. */
function carry(board: Board, from: number, to: number): Board {
  if (board.given[from] || !board.cells[from] || from === to || board.given[to]) return board;
  const lifted = lay(board, from, 0);
  return to < 0 ? lifted : lay(lifted, to, board.cells[from]);
}

/**
 * Tiles of a row, column or box that holds all nine lie flush with the wood.
 * Once no cell is empty, those with a mistake in them stand up: else two tiles that changed places would leave a smooth board without tea.
 */
export function sunken({ cells }: Pick<Board, 'cells'>) {
  const whole = wholeHouses(cells);
  const laid = !cells.includes(0);
  return cells.map((_, cell) => {
    const houses = housesOf(cell).map((house) => whole[house]);
    return laid ? !houses.includes(false) : houses.includes(true);
  });
}

/** One's own tiles that see their like in their row, column or box: they don't sit straight. */
export const crooked = ({ cells, given }: Pick<Board, 'cells' | 'given'>) =>
  cells.map((digit, cell) => digit > 0 && !given[cell] && PEERS[cell].some((peer) => cells[peer] === digit));

/** The houses that a move has made whole. */
export function newlyWhole(before: Board, after: Board) {
  const was = wholeHouses(before.cells);
  return wholeHouses(after.cells).flatMap((whole, house) => (whole && !was[house] ? [house] : []));
}

/** What a screen reader says of a cell. */
export function describe(board: Board, cell: number, bent = crooked(board)[cell]) {
  const { given, cells, notes } = board;
  const place = `Row ${Math.floor(cell / 9) + 1}, column ${(cell % 9) + 1}`;
  if (given[cell]) return `${place}: ${given[cell]}, given`;
  if (cells[cell]) return `${place}: ${cells[cell]}${bent ? `, does not fit: there is another ${cells[cell]}` : ''}`;
  const digits = noted(notes[cell]);
  return digits.length ? `${place}: empty, noted ${digits.join(', ')}` : `${place}: empty`;
}

/** What a screen reader announces of a move. */
function tell(before: Board, [how, , what]: Move, after: Board) {
  const whole = newlyWhole(before, after).map(nameOf);
  const done = whole.length ? ` ${whole.join(' and ')} done.` : '';
  const moved = what < 0 ? 'Taken out.' : 'Moved.';
  const says = how === 'note' ? `Note ${what}.` : how === 'carry' ? moved : what ? `${what} put in.` : 'Taken out.';
  if (isFull(after)) return `${says} The board is full and smooth. Tea is served.`;
  return says + (after.cells.includes(0) ? done : ' The board is full, but not smooth: a tile belongs elsewhere.');
}

/** Tea for today: one cup for each day of this month on which a board was finished. */
export function serveTea(tea: Tea, day: string): Tea {
  const month = day.slice(0, 7);
  const date = Number(day.slice(8));
  const days = tea.month === month ? tea.days : [];
  return { month, days: days.includes(date) ? days : [...days, date] };
}

const isCells = (cells: unknown): cells is Cells =>
  Array.isArray(cells) && cells.length === 81 && cells.every((digit) => Number.isInteger(digit) && digit >= 0 && digit <= 9);

export const SUDOKU: PuzzleRules<Grade, Puzzle, Move, Board, Lit> = {
  kinds: GRADES,
  daily: true,
  make: (grade, n, day) => makePuzzle(rng(hashSeed(`${day}:${grade}:${n}`)), grade),
  begin(puzzle) {
    const { given, solution } = puzzle;
    const sound = isCells(given) && isCells(solution) && HOUSES.every((house) => new Set(house.map((cell) => solution[cell])).size === 9);
    if (sound) return startOf(puzzle);
  },
  after: (board, [how, cell, what]) => ({ lay, note, carry })[how](board, cell, what),
  isDone: isFull,
  hints: (past) => hintsFor(past[past.length - 1]),
  tell,
  fresh: 'A new board.',
};
