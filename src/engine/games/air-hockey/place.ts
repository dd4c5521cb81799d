import type { Busy, Room } from '../../shared/stage/room';
import { ENDS, SHORT, TABLE } from './sheet';

/**
 * The table is measured in units, from the middle of its far end: `x` goes to the right, `y` towards us. It is seen from above, so that
 * it looks shorter than it is.
 */
export type Place = Room & {
  scale: number;
  /** Where the middle of the far end is in the window, in units. */
  x: number;
  y: number;
  /** From one end to the other. */
  long: number;
};

export const PUCK = 21;
export const MALLET = 33;
/** Points below the table: for words, and for a thumb that would hide the mallet. */
const FOOT = 78;

export function placeOf(room: Room): Place {
  const scale = Math.min(room.width / ENDS.width, room.height / 690);
  const y = room.top / scale + ENDS.farFrom + 4;
  const near = (room.bottom - FOOT) / scale - (ENDS.near - ENDS.nearFrom);
  return { ...room, scale, x: room.width / 2 / scale, y, long: (near - y) / SHORT };
}

export const busyOn = ({ top, bottom }: Place): Busy => ({ top, bottom: bottom - FOOT });

/** How far outside of the field a place is; less than nothing inside. Its corners are round, so nothing stays in them. */
export function outside(long: number, x: number, y: number) {
  'worklet';
  const a = Math.abs(x) - TABLE.half + TABLE.bend;
  const b = Math.abs(y - long / 2) - long / 2 + TABLE.bend;
  return Math.min(Math.max(a, b), 0) + Math.sqrt(Math.max(a, 0) ** 2 + Math.max(b, 0) ** 2) - TABLE.bend;
}
