import { hashSeed, rng } from '@/kit/numbers/random';
import { type Cells, type Grade, HOUSES, housesOf, makePuzzle, PEERS, type Puzzle, wholeHouses } from './puzzle';

/** What a cell was before a move. */
type Before = readonly [cell: number, digit: number, notes: number];

export type Board = Puzzle & {
  grade: Grade;
  /** What lies in each cell now; 0 is empty. */
  cells: Cells;
  /** The digits noted in each cell, as bits. */
  notes: readonly number[];
  /** All moves, to be taken back one by one. */
  past: readonly (readonly Before[])[];
};

/** What is kept. Each grade has a board of its own, so that one may look at another and come back. */
export type Saved = {
  grade: Grade;
  boards: Partial<Record<Grade, Board>>;
  /** The last board that was made of each grade: its day and its number on that day. */
  made: Partial<Record<Grade, readonly [day: string, n: number]>>;
  /** The board that was last given up for another, until it is taken back. */
  left?: Board;
  /** The days of a month on which tea was served, such as "2027-01" and [3, 4, 9]. */
  month: string;
  days: readonly number[];
};

export const NOTHING: Saved = { grade: 'box', boards: {}, made: {}, month: '', days: [] };

/** The next board of a grade. The day's first one is the same for everybody. */
export function nextOf({ made }: Pick<Saved, 'made'>, grade: Grade, day: string): readonly [string, number] {
  const last = made[grade];
  return [day, last?.[0] === day ? last[1] + 1 : 0];
}

export function newBoard([day, n]: readonly [string, number], grade: Grade): Board {
  const puzzle = makePuzzle(rng(hashSeed(`${day}:${grade}:${n}`)), grade);
  return { ...puzzle, grade, cells: puzzle.given, notes: Array<number>(81).fill(0), past: [] };
}

export const noted = (bits: number) => [1, 2, 3, 4, 5, 6, 7, 8, 9].filter((digit) => bits & (1 << digit));

export const isFull = ({ cells, solution }: Board) => cells.every((digit, cell) => digit === solution[cell]);

function change(board: Board, changes: readonly Before[]): Board {
  const cells = [...board.cells];
  const notes = [...board.notes];
  for (const [cell, digit, bits] of changes) {
    cells[cell] = digit;
    notes[cell] = bits;
  }
  const before = changes.map(([cell]): Before => [cell, board.cells[cell], board.notes[cell]]);
  return { ...board, cells, notes, past: [...board.past, before] };
}

/** Lays a digit into a cell, or 0 to empty it. Its notes go, and so does the same digit noted where it can't be any more. */
export function lay(board: Board, cell: number, digit: number): Board {
  if (board.given[cell] || board.cells[cell] === digit || isFull(board)) return board;
  const crossed = digit ? PEERS[cell].filter((peer) => board.notes[peer] & (1 << digit)) : [];
  return change(board, [[cell, digit, 0], ...crossed.map((peer): Before => [peer, board.cells[peer], board.notes[peer] & ~(1 << digit)])]);
}

/** Notes a digit in an empty cell, or rubs it out. */
export function note(board: Board, cell: number, digit: number): Board {
  return board.cells[cell] ? board : change(board, [[cell, 0, board.notes[cell] ^ (1 << digit)]]);
}

export function undo(board: Board): Board {
  const last = board.past.at(-1);
  if (!last || isFull(board)) return board;
  return { ...change(board, last), past: board.past.slice(0, -1) };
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

const WAYS = ['Row', 'Column', 'Box'];
export const nameOf = (house: number) => `${WAYS[Math.floor(house / 9)]} ${(house % 9) + 1}`;

/** What a screen reader says of a cell. */
export function describe(board: Board, cell: number, bent = crooked(board)[cell]) {
  const { given, cells, notes } = board;
  const place = `Row ${Math.floor(cell / 9) + 1}, column ${(cell % 9) + 1}`;
  if (given[cell]) return `${place}: ${given[cell]}, given`;
  if (cells[cell]) return `${place}: ${cells[cell]}${bent ? `, crooked beside another ${cells[cell]}` : ''}`;
  const digits = noted(notes[cell]);
  return digits.length ? `${place}: empty, noted ${digits.join(', ')}` : `${place}: empty`;
}

/** Tea for today: one cup for each day of this month on which a board was finished. */
export function serveTea(saved: Saved, day: string): Saved {
  const month = day.slice(0, 7);
  const date = Number(day.slice(8));
  const days = saved.month === month ? saved.days : [];
  return { ...saved, month, days: days.includes(date) ? days : [...days, date] };
}

const isCells = (cells: unknown, most: number): cells is number[] =>
  Array.isArray(cells) && cells.length === 81 && cells.every((digit) => Number.isInteger(digit) && digit >= 0 && digit <= most);

/** A board that was kept, if it can still be played. */
export function readBoard(board: Board | undefined): Board | undefined {
  if (!board || !Array.isArray(board.past)) return;
  const { given, solution, cells, notes } = board;
  if (!isCells(given, 9) || !isCells(solution, 9) || !isCells(cells, 9) || !isCells(notes, 1022)) return;
  if (!HOUSES.every((house) => new Set(house.map((cell) => solution[cell])).size === 9)) return;
  return board;
}

/** Carries one's own tile to another cell, or off the board. */
export function carry(board: Board, from: number, to: number | undefined): Board {
  const digit = board.cells[from];
  if (board.given[from] || from === to || isFull(board)) return board;
  if (to === undefined) return lay(board, from, 0);
  if (board.given[to]) return board;
  const after = lay({ ...lay(board, from, 0), past: board.past }, to, digit);
  const last = after.past.at(-1) ?? [];
  return { ...after, past: [...board.past, [[from, digit, 0], ...last]] };
}
