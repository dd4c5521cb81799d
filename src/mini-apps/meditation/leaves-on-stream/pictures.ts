// How the painted pictures are laid out: for the program that paints them, and for the stream that is put together from them.
// Sizes are in points and `detail` in pixels a point, if nothing else is said.

/** Stones on the ground of the water. They go on without a seam to all sides. */
export const BED = { size: 480, detail: 1.6 };

/**
 * Both banks as if the stream were straight, side by side with the water between them: so much of each is `wet`. They go on without
 * a seam from below to above.
 */
export const BANKS = { wide: 176, wet: 26, long: 840, detail: 1.8 };

/** Each of the four rocks, around its middle. */
export const ROCKS = { left: -46, top: -34, width: 92, height: 76, detail: 3 };

/** Grass beside the water, seen from its foot: every tuft is another one. */
export const TUFTS = { left: -24, top: -29, width: 48, height: 32, columns: 10, detail: 2.5 };

/** A leaf lies along x from -1 to 1. There is one of each colour, and below it the same with faint veins, to be written on. */
export const LEAF = { left: -1.2, top: -0.52, width: 2.24, height: 1.04, detail: 270 };

/** How the surface leans, and the net of light below it. It goes on without a seam. In pixels. */
export const RIPPLES = 256;

/**
 * What the water needs to know of a place. Red: foam. Green: where the trees let the sun through. Blue: how calm it is.
 * `PLACES` is the whole stream, stretched to any size; a `WAKE` lies around each rock, in halves of the rock's size.
 */
export const PLACES = { width: 104, height: 196 };
export const WAKE = { left: -2.4, top: -2, width: 4.8, height: 12, detail: 14 };
