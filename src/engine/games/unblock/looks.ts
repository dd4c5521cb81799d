/** All in cells, unless it says pixels. The hollow of a box goes from 0 to 6 both ways. */
export const CELLS = 6;
export const WALL = { thick: 0.3, high: 0.46, foot: 0.14 };
export const BLOCK = { high: 0.66, gap: 0.03, round: 0.115 };
/** The row that leads out. */
export const WAY_OUT = 2;
/** From one box to the next. */
export const PITCH = 7.5;

/** Where the first cell of a box lies in the window, and how wide a cell is. */
export type Place = { x: number; y: number; cell: number };
/** One sees the top of a block, so much further up than its foot, on the whole. */
export const LEAN = 0.14;

/** The pictures of the box: a part of the table around it. */
export const BOX = { x: -0.4, y: -0.6, width: 6.8, height: 7.1, detail: 124 };

/** One row of blocks in their picture; each has so much room around its foot. */
export const SHEET = { detail: 120, side: 0.08, up: 0.38, down: 0.1 };
export const KINDS = [
  { long: 2, upright: false, red: true },
  { long: 2, upright: false, red: false },
  { long: 3, upright: false, red: false },
  { long: 2, upright: true, red: false },
  { long: 3, upright: true, red: false },
] as const;
/** Blocks of each kind that were cut from different wood. */
export const LOOKS = 2;

/** The red block lying on another side: so many turns make half a round. */
export const TURNS = 12;
export const TURNED = { detail: 84, side: 2.3 };

/** The drawer's picture, from the left edge of the last box. */
export const DRAWER_BOX = { x: 7.9, y: -3.45, width: 6.2, height: 11.2, detail: 66 };
