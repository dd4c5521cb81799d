import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { BOARD, LEAN, PEG, SPACE, UPRIGHT } from './looks';

export type Place = Room & {
  /** Points to a point of the looks. */
  size: number;
  /** Of the middle peg's foot. */
  x: number;
  y: number;
  toolsTop: number;
  /** Where small towers stand on the wall, if there is room: the middle of their board, and how small they are. */
  shelf?: { x: number; y: number; size: number };
};

/** Above the tips there is air for a ring. */
const AIR = 54;
/** How high a shelf with a tower on it is, in its own points. */
const SHELF_HIGH = PEG.high + 70;

/** The board stands low, and above the pegs there is air for a ring. */
export function placeHanoi(room: Room): Place {
  const { width, top, bottom } = room;
  const toolsTop = bottom - TOOLS;
  const below = BOARD.deep * LEAN + BOARD.thick;
  const high = PEG.high * UPRIGHT + AIR + below;
  const size = Math.min(width / 412, (toolsTop - top) / high, 1.5);
  const spare = Math.max(0, toolsTop - top - high * size);
  const y = toolsTop - below * size - Math.min(0.32 * spare, 84);
  const tips = y - (PEG.high * UPRIGHT + 20) * size;
  const free = tips - top;
  const small = Math.min((0.72 * free) / SHELF_HIGH, 0.34 * size);
  const shelf = small > 0.2 ? { x: width / 2, y: top + 0.5 * free + 0.42 * SHELF_HIGH * small, size: small } : undefined;
  return { ...room, size, x: width / 2, y, toolsTop, shelf };
}

export const pegX = (peg: number) => {
  'worklet';
  return (peg - 1) * SPACE;
};
