import { rand } from '@/kit/numbers/random';

export const SIDE = 4;
/** What lies in each cell, row by row: n stands for the number 2ⁿ, and 0 is empty. */
export type Cells = readonly number[];
export type Way = 'left' | 'right' | 'up' | 'down';

/** A board with its own chance, so that a move taken back and made again brings the same new block. */
export type Board = {
  cells: Cells;
  seed: number;
  /** How often somebody breathed. */
  breaths: number;
  /** The largest block that ever stood here. */
  tallest: number;
};

type Slide = {
  cells: Cells;
  /** Where the block of each cell goes; -1 where there was none. */
  to: readonly number[];
  moved: boolean;
};

/** The nth cell of a line, counted from the wall that the blocks slide to. */
function cellOf(way: Way, line: number, n: number) {
  'worklet';
  if (way === 'left') return SIDE * line + n;
  if (way === 'right') return SIDE * line + SIDE - 1 - n;
  if (way === 'up') return SIDE * n + line;
  return SIDE * (SIDE - 1 - n) + line;
}

/** All blocks slide to one side. Two alike that meet become one, which waits for the next slide to meet another. */
export function slide(cells: Cells, way: Way): Slide {
  'worklet';
  const after = cells.map(() => 0);
  const to = cells.map(() => -1);
  let moved = false;
  for (let line = 0; line < SIDE; line++) {
    let free = 0;
    let open = false; // whether the last block may still take one in
    for (let n = 0; n < SIDE; n++) {
      const from = cellOf(way, line, n);
      const block = cells[from];
      if (!block) continue;
      const last = free > 0 ? cellOf(way, line, free - 1) : -1;
      const joins: boolean = open && after[last] === block;
      const goal = joins ? last : cellOf(way, line, free++);
      after[goal] = joins ? block + 1 : block;
      open = !joins;
      to[from] = goal;
      if (goal !== from) moved = true;
    }
  }
  return { cells: after, to, moved };
}

const WAYS: readonly Way[] = ['left', 'right', 'up', 'down'];
export function isStuck(cells: Cells) {
  'worklet';
  for (const way of WAYS) if (slide(cells, way).moved) return false;
  return true;
}

/** The smallest blocks: a breath takes them away. */
export function smallest(cells: Cells) {
  'worklet';
  let least = 99;
  for (const block of cells) if (block > 0 && block < least) least = block;
  return least;
}

function withNew(board: Board): Board {
  const chance = { seed: board.seed };
  const free = board.cells.flatMap((block, cell) => (block ? [] : [cell]));
  const cell = free[Math.floor(rand(chance) * free.length)];
  const block = rand(chance) < 0.9 ? 1 : 2;
  const cells = board.cells.map((other, at) => (at === cell ? block : other));
  return { ...board, seed: chance.seed, cells, tallest: Math.max(board.tallest, block) };
}

export const newBoard = (seed: number) => withNew(withNew({ cells: Array(SIDE * SIDE).fill(0), seed, breaths: 0, tallest: 0 }));

/** Nothing if no block can move that way. */
export function swiped(board: Board, way: Way): Board | undefined {
  const { cells, moved } = slide(board.cells, way);
  return moved ? withNew({ ...board, cells, tallest: Math.max(board.tallest, ...cells) }) : undefined;
}

/** The smallest blocks are blown away. A breath that goes on takes the next ones too, and still counts once. */
export function blown(board: Board, goesOn: boolean): Board {
  const least = smallest(board.cells);
  const cells = board.cells.map((block) => (block === least ? 0 : block));
  const after = { ...board, cells, breaths: board.breaths + (goesOn ? 0 : 1) };
  return cells.some(Boolean) ? after : withNew(withNew(after)); // a bare board would be the end
}
