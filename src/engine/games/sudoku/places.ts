import { clamp } from '@/kit/numbers/random';
import { type Board, cellAt, FRONT, layOut, middleOf, TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';

type Place = { x: number; y: number; board: Board };
/** Where board and rack lie in the window, and how much room the buttons below them have. */
export type Places = { width: number; height: number; table: Place; rack: Place; toolsTop: number };

export const GRID = { columns: 9, rows: 9, group: 3, wall: 0.075 };
export const RACK = { columns: 5, rows: 2, wall: 0.09 };
/** The keys on the rack: nine digits, then the pencil. */
export const PENCIL = 9;

/** As large as there is room, with the board first: a small window gets a smaller rack. */
export function placesIn({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Places {
  const from = top + 8;
  const room = bottom - TOOLS - from;
  const gap = clamp(0.03 * height, 12, 26);
  const heightOf = (grid: typeof RACK, wide: number) => layOut(grid, wide).height + FRONT;
  let side = Math.min(width - 16, 560);
  let share = 0.86;
  while (heightOf(GRID, side) + gap + heightOf(RACK, share * side) > room && side > 200) {
    if (share > 0.72) share -= 0.02;
    else side -= 4;
  }
  const board = layOut(GRID, side);
  const rack = layOut(RACK, share * side);
  const left = room - board.height - rack.height - 2 * FRONT - gap;
  const y = from + clamp(0.42 * left, 0, 90);
  const rackY = y + board.height + FRONT + gap + clamp(0.16 * left, 0, 24);
  return {
    width,
    height,
    table: { x: (width - side) / 2, y, board },
    rack: { x: (width - rack.width) / 2, y: rackY, board: rack },
    toolsTop: rackY + rack.height + FRONT + clamp(0.2 * left, 0, 30),
  };
}

/** Which cell of a board lies there; a finger just beside it means the cell at the edge. */
export function cellUnder({ x, y, board }: Place, atX: number, atY: number, beyond = 6): number | undefined {
  const [right, down] = [atX - x, atY - y];
  if (right < -beyond || down < -beyond || right > board.width + beyond || down > board.height + beyond) return;
  return cellAt(board, down, board.rows) * board.columns + cellAt(board, right, board.columns);
}

/** The middle of a cell in the window. */
export const middle = ({ x, y, board }: Place, cell: number) => ({
  x: x + middleOf(board, cell % board.columns),
  y: y + middleOf(board, Math.floor(cell / board.columns)),
});
