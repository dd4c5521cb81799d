import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';

export type Spot = { x: number; y: number };
export type Places = Room & {
  disc: Spot & { radius: number };
  /** From the disc's middle to a button's, and a button's own radius. */
  ring: number;
  button: number;
  /** Where the crossword is seen: its middle, and half of what there is room for. */
  view: Spot & { wide: number; high: number };
  /** Below the disc there is a row of words and tools. */
  toolsTop: number;
  /** Where the word is written that is being drawn. */
  word: Spot & { size: number };
};

/** The disc lies where the thumb is; the crossword has the rest. */
export function placeConnect(room: Room, letters = 5): Places {
  'worklet';
  const { width, top } = room;
  const bottom = room.bottom - TOOLS;
  const high = bottom - top;
  const radius = Math.min(0.395 * width, 0.25 * high);
  const disc = { x: width / 2, y: bottom - radius - 4, radius };
  const size = 0.2 * radius;
  const end = disc.y - radius - 2 * size;
  return {
    ...room,
    disc,
    toolsTop: bottom,
    ring: (letters > 5 ? 0.68 : 0.62) * radius,
    button: (letters > 6 ? 0.23 : letters > 5 ? 0.255 : 0.28) * radius,
    view: { x: width / 2, y: (top + end) / 2, wide: width / 2 - 10, high: (end - top) / 2 - 4 },
    word: { x: width / 2, y: disc.y - radius - 0.66 * size, size },
  };
}

/** The table is so many cells wide and high; beyond it the crossword goes on over the floor. */
export const TABLE = { left: -16, top: -11, width: 24, height: 24 };
