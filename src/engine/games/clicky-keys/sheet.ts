import { BACK, CAPS, COLUMNS, DEPTH, DOWN, DRESSES, RIM } from './keys';

/** Where the parts lie in the game's pictures, which the maker paints: lengths in widths of a key. */
export type Part = { x: number; y: number; width: number; height: number /** Its own 0, 0 */; midX: number; midY: number };

export const SHARPNESS = 150;
const MARGIN = 0.06;
/** What a key needs above and below the middle of its foot. */
const ABOVE = 0.3;
const BELOW = 0.06;

const rowOf = (dress: number) => {
  let x = 0;
  return CAPS.map(({ wide, deep }): Part => {
    const width = wide + 2 * MARGIN;
    const part = { x, y: dress * 1.25, width, height: deep * DOWN + ABOVE + BELOW, midX: width / 2, midY: (deep * DOWN) / 2 + ABOVE };
    x += width;
    return part;
  });
};
/** By their dress, and by their cap. */
export const CAP_PARTS = Array.from({ length: DRESSES }, (_, dress) => rowOf(dress));

const below = DRESSES * 1.25;
/** What stands under a pulled cap, the ball that types, and the bell. */
export const SMALL_PARTS = {
  stem: { x: 0, y: below, width: 1, height: 0.9, midX: 0.5, midY: 0.5 },
  ball: { x: 1, y: below, width: 0.9, height: 0.9, midX: 0.45, midY: 0.45 },
  bell: { x: 2, y: below, width: 0.9, height: 0.9, midX: 0.45, midY: 0.2 },
} satisfies Record<string, Part>;
export const KEY_SHEET = { width: CAP_PARTS[0].reduce((sum, { width }) => sum + width, 0), height: below + 0.9 };

/** The case with the roller behind it, around the back left corner of its keys. */
export const CASE_SHARPNESS = 130;
export const CASE = {
  x: -RIM - 0.1,
  y: -BACK * DOWN - 0.78,
  width: COLUMNS + 2 * RIM + 0.2,
  height: (DEPTH + BACK) * DOWN + 0.78 + RIM + 0.35,
};
/** Where the paper comes out, and the middle of the roller. */
export const SLOT = -BACK * DOWN - 0.55;
export const ROLLER = -BACK * DOWN - 0.33;

/** Lines of paper above the first line of a letter and below its last one. */
export const HEAD = 1.9;
export const FOOT = 1.5;
