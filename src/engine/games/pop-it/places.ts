import type { PlayArea } from '@/kit/frame/area';
import type { OpenGame } from '../../open';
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

export function layOut({ top, bottom }: Pick<OpenGame, 'top' | 'bottom'>, { width, height }: PlayArea): Places {
  const floor = height * (1 - bottom) - 10;
  const ceiling = height * top;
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
