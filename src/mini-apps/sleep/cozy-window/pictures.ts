import { makeLayout } from './layout';

// How the painted pictures are laid out: for the program that paints them, and for the window that is put together from them.
// In each there is everything twice, by lamp light and below it by night.

/** The room was painted for a window of this size, with a hole for each pane. Below it there is floor for the tallest phone. */
export const PAINTED = makeLayout(390, 780);
export const ROOM = { width: 390, height: 880, detail: 2.2 };

/** `left` and `top` are seen from the point where a thing stands, `x` and `y` from the corner of the picture. */
export type Part = { left: number; top: number; width: number; height: number; x: number; y: number };

export const THINGS = { width: 248, height: 184, detail: 3 };
export const PLANT: Part = { left: -46, top: -80, width: 92, height: 184, x: 0, y: 0 };
export const BOOKS: Part = { left: -42, top: -134, width: 84, height: 144, x: 92, y: 0 };
export const MUG: Part = { left: -36, top: -48, width: 72, height: 58, x: 176, y: 0 };

/** What one sees outside, through clear glass and beside it through mist. */
export const VIEW = { width: 298, height: 380, detail: 1.5 };

/** The cat's own units: 0, 0 is the middle of the line it lies on, and its body is 120 long. */
export const CAT = { width: 222, height: 188, detail: 3 };
export const CAT_PARTS = {
  body: { left: -72, top: -72, width: 144, height: 84, x: 0, y: 0 },
  thigh: { left: -4, top: -46, width: 72, height: 54, x: 0, y: 132 },
  head: { left: -36, top: -30, width: 72, height: 60, x: 146, y: 0 },
  leftEar: { left: -14, top: -24, width: 29, height: 34, x: 146, y: 62 },
  rightEar: { left: -14, top: -24, width: 29, height: 34, x: 177, y: 62 },
  tail: { left: -40, top: -26, width: 110, height: 44, x: 0, y: 86 },
  paws: { left: -62, top: -14, width: 48, height: 26, x: 112, y: 98 },
  tip: { left: -40, top: -14, width: 50, height: 28, x: 162, y: 98 },
} satisfies Record<string, Part>;
