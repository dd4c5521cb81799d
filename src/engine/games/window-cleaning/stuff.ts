/** What lies on the glass, as the kinds of its coat. */
export const FOAM = 0;
export const DIRT = 1;
export const WATER = 2;

export const FULL = 255;
/** Foam as the sponge leaves it. */
export const LATHER = 150;

/** Cells across the glass. */
export const COLS = 110;
