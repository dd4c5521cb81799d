// How the painted pictures are laid out: for the program that paints them, and for the scene that is put together from them.

/** `detail` is in pixels a unit. */
export type Part = { left: number; top: number; width: number; height: number; detail: number };

/** The lit wall around the middle of the glow. Its unit is the height of the flame. */
export const WALL: Part = { left: -3.2, top: -3.4, width: 6.4, height: 6, detail: 180 };

/** The table with its dish, below its far edge. Its unit is the width of the candle. */
export const TABLE: Part = { left: -3.4, top: 0, width: 6.8, height: 2.3, detail: 230 };
/** Where the candle's foot stands on it. */
export const FOOT = 0.18;

/** One candle, from the middle of its top, in widths of it. There is one of each wax, and then the light that shines through them. */
export const CANDLE: Part = { left: -0.54, top: -0.2, width: 1.08, height: 2.4, detail: 290 };
/** From its top to its foot, as it was painted. */
export const TALL = 2;
/** So much below its top keeps its shape when the candle is drawn taller or shorter. */
export const HEAD = 0.24;
