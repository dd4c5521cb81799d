import { clamp } from '@/kit/numbers/random';
import type { Busy, Room } from '../../shared/stage/room';

/** The left upper corner of the plate and its width. All other measures are in such widths. */
export type Place = { x: number; y: number; width: number };

/** One looks down on it from a little below: what lies is so flat, and heights so short. */
export const FLAT = 0.91;
export const UPRIGHT = Math.sqrt(1 - FLAT * FLAT);

export const SIDE = 8;
export const PLATE = { height: 1.335, corner: 0.055 };
/** Its left upper corner, and from square to square. */
export const GRID = { x: 0.022, y: 0.342, pitch: 0.1195 };
export const KNOBS = { x: 0.108, y: 0.148, apart: 0.172, r: 0.066, height: 0.075 };
export const SCREEN = { x: 0.558, y: 0.05, width: 0.41, height: 0.242 };

/** The ring of light lies in the rim between the squares and the edge of the plate. */
const RIM = 0.011;
export const RING = {
  left: GRID.x - RIM,
  top: GRID.y - RIM,
  width: SIDE * GRID.pitch + 2 * RIM,
  height: SIDE * GRID.pitch + 2 * RIM,
  corner: 0.03,
};

/** The picture of the plate reaches a little beyond it. */
export const PICTURE = { left: -0.01, top: -0.01, width: 1.02, height: 1.385 };
/** Pixels a width of the plate. */
export const SCALE = 1100;

/** Points below the plate that are kept for a line of words. */
const WORDS = 52;

export function placePlate({ width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>): Place {
  const room = bottom - top - WORDS;
  const wide = Math.max(1, Math.min(width - 6, 560, (room - 8) / PICTURE.height));
  const free = room - PICTURE.height * wide;
  return { x: (width - wide) / 2, y: top + 0.56 * free, width: wide };
}

export const busyOn = ({ y, width }: Place): Busy => ({ top: y, bottom: y + PLATE.height * width });

/** Of a knob, by its place in the row. */
export const knobX = (knob: number) => {
  'worklet';
  return KNOBS.x + knob * KNOBS.apart;
};

/** The square under a point, in widths; none beside them. Squares count from the upper left, row by row. */
export function squareAt(x: number, y: number) {
  'worklet';
  const column = Math.floor((x - GRID.x) / GRID.pitch);
  const row = Math.floor((y - GRID.y) / GRID.pitch);
  // A thumb at the edge of the glass means the outermost square.
  if (column < -1 || column > SIDE || row < 0 || row >= SIDE) return -1;
  return row * SIDE + clamp(column, 0, SIDE - 1);
}
