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
