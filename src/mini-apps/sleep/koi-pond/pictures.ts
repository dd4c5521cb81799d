// How the painted pictures are laid out: for the program that paints them, and for the pond that takes them.

/**
 * Koi lie stretched out, each on a sheet of its own. There a body length is 1, the head is at (0, 0) and the tail begins at x = 1; a
 * breast fin lies below. The sheets stand in rows by roster, then that of the shadow. `unit` is pixels to a body length: water softens
 * koi, so they need less than the screen has.
 */
export const SHEET = { left: -0.2, top: -0.28, width: 1.6, height: 0.86, unit: 250, columns: 3 };
export const CELL = { width: SHEET.width * SHEET.unit, height: SHEET.height * SHEET.unit };
export const SHADOW_CELL = 12;
export const FIN_ROOT = { x: -0.06, y: 0.43 };

/** How wide a koi is from its head at 0 to its tail at 1: 1 where it is widest. */
export function bodyWidth(t: number) {
  'worklet';
  return t < 0.3 ? 0.62 + 0.38 * Math.sin((t / 0.3) * (Math.PI / 2)) : 1 - 0.86 * ((t - 0.3) / 0.7) ** 1.25;
}

/** What floats, each in a square from -1 to 1: two leaves, a lily's outer and inner petals; a ring of waves, a petal, food, the moon. */
export const THINGS = { size: 192, columns: 4 };
/** A leaf of radius 1 leaves a little room around it. */
export const LEAF_ROOM = 1.06;

/** The light that waves throw on the ground: a tile that repeats. */
export const NET = 224;

/** Pebbles on the ground, a tile that repeats, in points of a pond 390 wide. */
export const PEBBLES = { width: 304, height: 320, detail: 1 };
/** The ground without them, twice: as it is, and only as much of it as deep water shows. It is soft and is stretched over any pond. */
export const GROUND = { width: 128, height: 256 };

/** Stones of the edge, all of one radius: a row for each way to the water, from the right clockwise. */
export const STONES = { size: 62, radius: 24, ways: 8, kinds: 5, detail: 2.2 };

/** What grows on the bank. `left` and `top` are seen from where it is rooted, `x` and `y` from the corner of the picture. */
export const GARDEN = { width: 284, height: 302, detail: 2.4 };
export const MAPLE = { left: -192, top: -12, width: 192, height: 178, x: 0, y: 0 };
export const IRIS = { left: -76, top: -66, width: 152, height: 120, x: 0, y: 180 };
/** Grass that repeats, and tufts of it that stand side by side below one another. */
export const GRASS = { left: 0, top: 0, width: 88, height: 88, x: 194, y: 0 };
export const TUFT = { left: -22, top: -20, width: 44, height: 26, x: 194, y: 92 };
export const TUFTS = 8;
