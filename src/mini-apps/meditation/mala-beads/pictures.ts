// How the painted pictures are laid out: for the program that paints them, and for the scene that is put together from them.

/** A ball's skin: front and back side by side, each a square of so many pixels. Wood lies above stone. */
export const SKIN = 256;

/** One piece of the cloth, in points: it repeats. */
export const CLOTH = 460;

/** A tassel to the right of the guru bead, whose middle is at 0, in radii of that bead. One of each stone lies below another. */
export const TASSEL = { left: 0.85, width: 5.2, height: 3.6, detail: 96 };
/** Where its cap is tied on. */
export const KNOT = 1.05;
