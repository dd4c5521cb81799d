// How the painted pictures are laid out: for the program that paints them, and for the sky that is put together from them.

/** Clouds of width 1 around their middles, side by side: each reaches so far to both sides, up and down. */
export const CLOUD = { side: 0.72, up: 0.56, down: 0.3, columns: 3, rows: 4 };
export const KINDS = CLOUD.columns * CLOUD.rows;

/** The hills from `top` to the ground, in points and shares of the whole height. They are stretched to the size of the sky. */
export const HILLS = { width: 420, height: 640, top: 0.66, detail: 2.2 };
