import { type Board, blown, type Cells, newBoard, SIDE, swiped, type Way } from './rules';

/** A letter for each step: a slide, a breath, and a breath that went on. */
const SLIDES: Readonly<Record<string, Way>> = { l: 'left', r: 'right', u: 'up', d: 'down' };
export type Step = Way | 'breath' | 'longer';
const letterOf = (step: Step) => (step === 'longer' ? 'c' : step[0]);

/** A board as it was, and all steps since. */
export type Record2048 = { from: Board; steps: string };

/** What is kept. */
export type Saved = {
  game?: Record2048;
  /** The game that was last given up for a new one, until that has begun. */
  left?: Record2048;
  /** The largest block that was celebrated in this game: taking back and doing again does not count twice. */
  told: number;
  /** Whether somebody knows what a breath does. */
  breathed: boolean;
};
export const NOTHING: Saved = { told: 0, breathed: false };

/** Which way the last step slid; nothing if it was a breath. */
export const lastSlide = ({ steps }: Record2048): Way | undefined => SLIDES[steps[steps.length - 1]];

/** The board after a step; nothing if it can't be done. */
export const after = (board: Board, step: Step) =>
  step === 'breath' || step === 'longer' ? blown(board, step === 'longer') : swiped(board, step);

/** All boards from the first to the one that stands now. Nothing if what was kept can't be played. */
export function boardsOf(game: Record2048 | undefined): readonly Board[] | undefined {
  if (!game || !isBoard(game.from) || typeof game.steps !== 'string') return;
  const boards = [game.from];
  for (const letter of game.steps) {
    const step = letter === 'b' ? 'breath' : letter === 'c' ? 'longer' : SLIDES[letter];
    const next = step && after(boards[boards.length - 1], step);
    if (!next) return;
    boards.push(next);
  }
  return boards;
}

const isBoard = (board: Partial<Board> | undefined): board is Board =>
  Array.isArray(board?.cells) &&
  board.cells.length === SIDE * SIDE &&
  board.cells.every((block) => Number.isInteger(block) && block >= 0 && block <= 17) &&
  board.cells.some(Boolean) &&
  [board.seed, board.breaths, board.tallest].every(Number.isInteger);

export const newGame = (seed: number): Record2048 => ({ from: newBoard(seed), steps: '' });

/** A game has no end, so its oldest steps are let go. */
const LONGEST = 6000;

/** One more step, and the boards with it. */
export function withStep(game: Record2048, boards: readonly Board[], step: Step, board: Board) {
  const spare = game.steps.length >= LONGEST ? LONGEST / 2 : 0;
  return {
    game: { from: boards[spare], steps: game.steps.slice(spare) + letterOf(step) },
    boards: [...boards.slice(spare), board],
  };
}

export const numberOf = (block: number) => 2 ** block;

/** What a screen reader says of a row. */
export const describe = (cells: Cells, row: number) =>
  `Row ${row + 1}: ${cells
    .slice(SIDE * row, SIDE * (row + 1))
    .map((block) => (block ? numberOf(block) : 'empty'))
    .join(', ')}`;

/** What a screen reader announces of a slide: what was made, and what is new. */
export function tell(before: Cells, slid: Cells, now: Cells) {
  const count = (cells: Cells, block: number) => cells.filter((other) => other === block).length;
  const made = [...new Set(slid)].filter((block) => block > 1 && count(slid, block) > count(before, block)).map(numberOf);
  const cell = now.findIndex((block, at) => block !== slid[at]);
  const born = `A new ${numberOf(now[cell])} in row ${Math.floor(cell / SIDE) + 1}, column ${(cell % SIDE) + 1}.`;
  return made.length ? `Made ${made.join(' and ')}. ${born}` : born;
}
