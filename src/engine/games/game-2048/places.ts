import { clamp } from '@/kit/numbers/random';
import { type Board, layOut, TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { SIDE } from './rules';

export type Point = { x: number; y: number };

/** Where things lie in the window. */
export type Places = {
  width: number;
  height: number;
  /** The board's corner. */
  x: number;
  y: number;
  board: Board;
  /** The side of a block in the pyramid, and the middle of each one's face. The first is the 4, the last the 2048. */
  cube: number;
  homes: readonly Point[];
  toolsTop: number;
  /** Where words stand on the wall. */
  wordsTop: number;
};

const GRID = { columns: SIDE, rows: SIDE, wall: 0.07 };
/** Ten blocks, from 4 to 2048: just enough for a pyramid. */
const STOREYS = [4, 3, 2, 1];
/** From one storey to the next, and what the top of a block shows, as parts of its side. */
const STOREY = 1.05;
export const DEPTH = 0.17;

/** The board lies near the thumb, and behind it there is room for the pyramid. */
export function placesIn({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Places {
  const from = top + 6;
  const toolsTop = bottom - TOOLS;
  const side = Math.min(width - 20, 0.72 * (toolsTop - from), 520);
  const board = layOut(GRID, side);
  const spare = toolsTop - from - board.height;
  const gap = clamp(0.09 * spare, 8, 34);
  const y = toolsTop - gap - board.height;
  const cube = clamp((y - from - 0.06 * spare) / (STOREYS.length * STOREY + DEPTH + 0.35), 12, 0.17 * side);
  const ground = y - clamp(0.16 * (y - from - 4.4 * cube), 5, 30);
  const homes = STOREYS.flatMap((count, storey) =>
    Array.from({ length: count }, (_, n) => ({
      x: width / 2 + 1.07 * cube * (n - (count - 1) / 2),
      y: ground - cube * (0.5 + STOREY * storey),
    })),
  );
  return {
    width,
    height,
    x: (width - side) / 2,
    y,
    board,
    cube,
    homes,
    toolsTop,
    wordsTop: from + clamp(0.5 * (homes[homes.length - 1].y - 0.7 * cube - from) - 14, 4, 60),
  };
}

/** The middle of a place on the board, counted in cells, in the window. */
export function middle({ x, y, board }: Places, column: number, row: number): Point {
  'worklet';
  return { x: x + board.frame + (column + 0.5) * board.pitch, y: y + board.frame + (row + 0.5) * board.pitch };
}
