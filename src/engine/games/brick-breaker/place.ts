import type { Busy, Room } from '../../shared/stage/room';

/** All is measured in units: the bent tube round the wall is as wide as most phones. */
export const WIDTH = 412;
export const SIDES = { left: 14, right: 398 };
/** The tube is bent so wide at its corners. */
export const BEND = 44;
export const BRICK = { half: 25.6, tall: 14, across: 54.8, down: 30 };

export type Place = Room & {
  scale: number;
  /** Where the units begin in the window, in points. */
  x: number;
  /** In units. */
  roof: number;
  bat: number;
  net: number;
  floor: number;
};

/** Points below the ground: for words, and for a thumb. */
const FOOT = 84;

export const busyOn = ({ top, bottom }: Place): Busy => ({ top, bottom: bottom - FOOT });

export function placeOf(room: Room): Place {
  const scale = Math.min(room.width / WIDTH, room.height / 700);
  const floor = (room.bottom - FOOT) / scale;
  return {
    ...room,
    scale,
    x: (room.width - WIDTH * scale) / 2,
    roof: room.top / scale + 14,
    bat: floor - 112,
    net: floor - 70,
    floor,
  };
}
