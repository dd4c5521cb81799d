import type { PuzzleRules } from '../../shared/puzzle/rules';
import { type Board, blown, type Cells, isStuck, newBoard, SIDE, slide, smallest, swiped, type Way } from './rules';

/** A slide, a breath, or a breath that went on. */
export type Step = Way | 'breath' | 'longer';

/** What is kept besides. */
export type Own = {
  /** The largest block that was celebrated in this game: taking back and doing again does not count twice. */
  told: number;
  /** Whether somebody knows what a breath does. */
  breathed: boolean;
};

const isWay = (step: Step): step is Way => step !== 'breath' && step !== 'longer';

const isBoard = (board: Partial<Board> | undefined): board is Board =>
  Array.isArray(board?.cells) &&
  board.cells.length === SIDE * SIDE &&
  board.cells.every((block) => Number.isInteger(block) && block >= 0 && block <= 17) &&
  board.cells.some(Boolean) &&
  [board.seed, board.breaths, board.tallest].every(Number.isInteger);

export const numberOf = (block: number) => 2 ** block;

/** What a screen reader says of a row. */
export const describe = (cells: Cells, row: number) =>
  `Row ${row + 1}: ${cells
    .slice(SIDE * row, SIDE * (row + 1))
    .map((block) => (block ? numberOf(block) : 'empty'))
    .join(', ')}`;

/** What a screen reader announces of a slide: what was made, and what is new. */
function tellSlide(before: Cells, slid: Cells, now: Cells) {
  const count = (cells: Cells, block: number) => cells.filter((other) => other === block).length;
  const made = [...new Set(slid)].filter((block) => block > 1 && count(slid, block) > count(before, block)).map(numberOf);
  const cell = now.findIndex((block, at) => block !== slid[at]);
  const born = `A new ${numberOf(now[cell])} in row ${Math.floor(cell / SIDE) + 1}, column ${(cell % SIDE) + 1}.`;
  return made.length ? `Made ${made.join(' and ')}. ${born}` : born;
}

/** A game has no end: a full board only asks for a breath. */
export const GAME_2048: PuzzleRules<'clay', Board, Step, Board> = {
  kinds: ['clay'],
  make: () => newBoard(Date.now()),
  begin: (board) => (isBoard(board) ? board : undefined),
  after: (board, step) => (isWay(step) ? swiped(board, step) : blown(board, step === 'longer')),
  isDone: () => false,
  startAt: (board) => board,
  tell(before, step, after) {
    if (!isWay(step)) return `All ${numberOf(smallest(before.cells))}s are blown away.`;
    const stuck = isStuck(after.cells) ? ' Nothing slides any more. Breathe out, and the smallest blocks go.' : '';
    return tellSlide(before.cells, slide(before.cells, step).cells, after.cells) + stuck;
  },
  fresh: 'A new game.',
};
