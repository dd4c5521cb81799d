import type { Busy, Room } from '../../shared/stage/room';
import { type Board, layBoard } from './boards';
import { BOARDS } from './shapes';

export type Places = {
  /** The middle of the board in hand. */
  x: number;
  y: number;
  /** Every board, as seen from its front and from its back. */
  boards: [Board, Board][];
  /** Where the others wait, smaller, in a row below. */
  row: { y: number; height: number; scale: number; xs: number[] };
};

const ROW_HEIGHT = 72;
const EDGE = 14;
/** A waiting board is at most so wide. */
const WAITING = 54;

export function layOut({ width, top: ceiling, bottom }: Room): Places {
  const floor = bottom - 10;
  const room = { width: Math.min(width - 2 * EDGE, 560), height: Math.max(120, floor - ROW_HEIGHT - ceiling - 2 * EDGE) };
  const widest = Math.min(width, 460) / BOARDS.length;
  return {
    x: width / 2,
    y: (ceiling + floor - ROW_HEIGHT) / 2,
    boards: BOARDS.map((_, n) => [layBoard(n, room), layBoard(n, room, true)]),
    row: {
      y: floor - ROW_HEIGHT / 2,
      height: ROW_HEIGHT,
      scale: Math.min(WAITING, 0.8 * widest) / room.width,
      xs: BOARDS.map((_, n) => width / 2 + (n - (BOARDS.length - 1) / 2) * widest),
    },
  };
}

/** The board in hand, at its largest, and those that wait. */
export function busyIn({ y, boards, row }: Places): Busy {
  const highest = Math.max(...boards.map(([{ height }]) => height));
  return { top: y - highest / 2, bottom: row.y + row.height / 2 };
}
