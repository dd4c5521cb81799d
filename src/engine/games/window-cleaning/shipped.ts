/** The measures of the pictures that the game ships, in points. Their makers read them too. */

/** The frame around its glass, with its shadow on the wall. Its corners keep their shape, its sides are stretched. */
export const FRAME = { detail: 2, width: 440, height: 660, margin: 20, bar: 23, corner: 74 };

/** The sill, with its shadow below. Its front edge is `lip` high. */
export const SILL = { detail: 2, width: 440, height: 96, deep: 62, lip: 16 };

/** The blade of the squeegee in its picture, and how far below it the finger holds the handle. */
export const BLADE = { width: 166, reach: 88 };

/** The wall's clay, which repeats without a seam, and the dirt of a whole pane. */
export const WALL = { pixels: 256, points: 230 };
export const GRIME = { width: 300, height: 480 };
