import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';

export type Places = Pick<Room, 'width' | 'height'> & {
  side: number;
  cell: number;
  /** The corner of the first cell, and the rim around all. */
  x: number;
  y: number;
  frame: number;
  toolsTop: number;
};

/** A rim, and the balances of rows with their whole beams: each point that is left makes the cells wider. */
const BESIDE = 1.34;

/** To the right of each row and below each column there is room for its balance. */
export function layBoard({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>, side: number): Places {
  const room = bottom - TOOLS - top - 16;
  const cell = Math.min((Math.min(width, 600) - 6) / (side + BESIDE), room / (side + 1.5));
  const [wide, high] = [(side + BESIDE) * cell, (side + 1.4) * cell];
  const spare = room - high;
  const y = top + 12 + 0.42 * spare;
  return {
    width,
    height,
    side,
    cell,
    frame: 0.11 * cell,
    x: (width - wide) / 2 + 0.11 * cell,
    y,
    toolsTop: Math.min(bottom - TOOLS, y + high + 0.3 * spare),
  };
}

export const middleOf = ({ x, y, cell, side }: Places, at: number) => ({
  x: x + ((at % side) + 0.5) * cell,
  y: y + (Math.floor(at / side) + 0.5) * cell,
});

/** Where a balance stands: of a row to its right, of a column below it. */
export function balanceOf({ x, y, cell, side, frame }: Places, line: number) {
  'worklet';
  if (line < side) return { x: x + (side + 0.62) * cell + frame, y: y + (line + 0.56) * cell };
  return { x: x + (line - side + 0.5) * cell, y: y + (side + 0.66) * cell + frame };
}
