import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { FRIEZE } from './sheet';

export type Places = Room & {
  /** The board of clay with its clues, and one square. */
  board: { x: number; y: number; side: number };
  cell: number;
  x: number;
  y: number;
  /** The long picture: its top, and how large it is shown. */
  frieze: { y: number; scale: number };
  /** Tools lie on the water. */
  toolsTop: number;
};

/** Numbers stand so close, as a part of a square. */
export const CLUE = 0.72;

/** `deep` is how many numbers the longest clue has. */
export function layBoard(room: Room, side: number, deep: number): Places {
  const { width, top, bottom, height } = room;
  const clues = CLUE * deep + 0.25;
  const toolsTop = bottom - TOOLS;
  const high = toolsTop + 4 - top;
  const wide = Math.min(width - 12, 0.72 * high);
  const cell = wide / (side + clues + 0.35);
  // The picture takes what is left, down to the tools on its water.
  const picture = Math.min(high - wide - 26, 0.66 * width);
  const spare = high - wide - picture - 14;
  const board = { x: (width - wide) / 2, y: top + 0.4 * spare, side: wide };
  return {
    ...room,
    height,
    board,
    cell,
    x: board.x + clues * cell,
    y: board.y + clues * cell,
    frieze: { y: toolsTop + 4 - picture, scale: picture / FRIEZE.height },
    toolsTop,
  };
}

/** How much of the long picture is seen at once, in its own measure. */
export const reachOf = ({ width, frieze }: Places) => {
  'worklet';
  return width / frieze.scale;
};
