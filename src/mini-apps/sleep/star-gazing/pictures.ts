// How the painted pictures are laid out: for the program that paints them, and for the sky that takes them.

/**
 * The Milky Way, in pixels. Across: the way along the band, with the heart of the galaxy in the middle. Up: how far above the band, from
 * pole to pole; a height with the sine s lies at s (1.9 - 0.9 |s|), so that the band itself has the most rows.
 */
export const MAP = { width: 4096, height: 768 };

/** The edge of the wood. Where its horizon lies, from its top, and its highest tree ends; it is only ground from the horizon on. */
export const WOOD = { width: 640, height: 280, horizon: 150, treetop: 58, detail: 2.6 };
