import { clamp } from '@/kit/numbers/random';
import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { COLUMNS, ROWS } from './rules';

/** Around the holes of the board, as parts of the way from one hole to the next. The bar runs below them. */
export const FRAME = { side: 0.16, above: 0.15, below: 0.62 };
export const HOLE = 0.405;
const DISC = 0.445;
/** How much of the table's depth one sees. */
export const SLOPE = 0.42;

/** Where things lie in the window. */
export type Places = {
  width: number;
  height: number;
  /** From one hole to the next. */
  pitch: number;
  /** Of a disc. */
  radius: number;
  thick: number;
  board: { x: number; y: number; width: number; height: number };
  /** Where the table lies right below the board. */
  ground: number;
  table: { x: number; y: number; rx: number; ry: number };
  toolsTop: number;
};

export function placesIn({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Places {
  const from = top + 2;
  const toolsTop = bottom - TOOLS;
  const room = toolsTop - from;
  const wide = COLUMNS + 2 * FRAME.side;
  const high = ROWS + FRAME.above + FRAME.below;
  const pitch = Math.max(1, Math.min((width - 14) / wide, (0.7 * room) / high, 76));
  const board = { width: wide * pitch, height: high * pitch, x: (width - wide * pitch) / 2, y: 0 };
  const spare = room - board.height - 0.95 * pitch;
  board.y = from + 0.95 * pitch + clamp(0.28 * (spare - 2.6 * pitch), 0, 2.2 * pitch);
  const ground = board.y + board.height + 0.42 * pitch;
  const back = ground - 0.92 * pitch;
  const front = toolsTop - 5;
  return {
    width,
    height,
    pitch,
    radius: DISC * pitch,
    thick: 0.13 * pitch,
    board,
    ground,
    table: { x: width / 2, y: (back + front) / 2, rx: Math.max(0.6 * width, 4.4 * pitch), ry: (front - back) / 2 },
    toolsTop,
  };
}

/** The middle of a column. */
export function columnX({ board, pitch }: Places, column: number) {
  'worklet';
  return board.x + (FRAME.side + column + 0.5) * pitch;
}

/** The middle of a hole in the window; the row above the highest is where discs wait. */
export function rowY({ board, pitch }: Places, row: number) {
  'worklet';
  return board.y + (FRAME.above + ROWS - row - 0.5) * pitch + (row === ROWS ? 0.08 * pitch : 0);
}

export function columnAt({ board, pitch }: Places, x: number) {
  'worklet';
  return clamp(Math.floor((x - board.x) / pitch - FRAME.side), 0, COLUMNS - 1);
}

/** Where the knob of the bar is when it has been pulled so far, from 0 to 1. */
export function knobAt({ board, pitch }: Places, pulled: number) {
  'worklet';
  return { x: board.x + pitch * (0.55 + pulled * (COLUMNS + 2 * FRAME.side - 1.1)), y: board.y + board.height - 0.33 * pitch };
}
