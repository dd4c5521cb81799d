import type { Busy, Room } from '../../shared/stage/room';

/** Where the middle of the record lies, and how wide the box under it is, with a little air. All other measures are in such widths. */
export type Place = { x: number; y: number; width: number };

/** One looks down on it: circles that lie are so flat, and heights so short. */
export const FLAT = 0.66;
export const UPRIGHT = Math.sqrt(1 - FLAT * FLAT);

export const RECORD = { r: 0.425, /** The grooves lie between these. */ inner: 0.15, outer: 0.412 };

/** The arm lies across the grooves from the post in the far right corner to the label. Radians, clockwise from the right. */
export const NEEDLE = -Math.PI / 4;

export const FLOWER = { x: -0.06, y: -0.68, reach: 0.4, mouth: 0.142 };

/** The foot of the arm, beside the record. */
export const POST = { x: 0.365, y: -0.265, reach: 0.075 };

/** What never moves, and the arm that lies over the grooves: two pictures, in widths around the middle of the record. */
export const GRAMOPHONE = { left: -0.5, top: -0.75, width: 1, height: 1.24 };
export const ARM = { left: 0.07, top: -0.33, width: 0.37, height: 0.27 };

/**
 * Petals lie side by side in one picture, each as the light falls on it there. In widths, and pixels a width. Below them are the shades that
 * they throw, so much smaller: the whole flower is one thing to draw.
 */
export const PETALS = { count: 8, width: 0.2, length: 0.26, scale: 1000, shade: 0.4 };

const ABOVE = 1.1;
const BELOW = 0.49;
/** Points below that are kept for a line of words. */
const WORDS = 52;

export function placeRecord({ width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>): Place {
  const room = bottom - top - WORDS;
  const wide = Math.max(1, Math.min(width * 1.01, 560, room / (ABOVE + BELOW)));
  const free = room - (ABOVE + BELOW) * wide;
  return { x: width / 2, y: top + 0.55 * free + ABOVE * wide, width: wide };
}

export const busyOn = ({ y, width }: Place): Busy => ({ top: y - ABOVE * width, bottom: y + BELOW * width });
