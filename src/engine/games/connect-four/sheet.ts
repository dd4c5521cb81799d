import { Skia, type SkRect } from '@shopify/react-native-skia';
import { FRAME } from './places';
import { COLUMNS, ROWS } from './rules';

/** How the shipped pictures are laid out, in pixels. The maker paints by this, the game cuts by it. */
export const BOARD_PITCH = 132;
/** How far the feet reach below the board, as parts of the pitch. */
export const FEET = 0.62;
export const BOARD = {
  width: Math.ceil((COLUMNS + 2 * FRAME.side) * BOARD_PITCH),
  height: Math.ceil((ROWS + FRAME.above + FRAME.below + FEET) * BOARD_PITCH),
};

/** The side of a disc's or the knob's picture; a disc fills it but for its margin. */
export const DISC = 128;
export const DISC_RADIUS = 61;
export const SHEET = { width: 2 * DISC, height: 3 * DISC };

type Sheet = { faces: [SkRect, SkRect]; sides: [SkRect, SkRect]; knob: SkRect };

export function newSheet(): Sheet {
  const disc = (x: number, y: number) => Skia.XYWHRect(x * DISC, y * DISC, DISC, DISC);
  return { faces: [disc(0, 0), disc(1, 0)], sides: [disc(0, 1), disc(1, 1)], knob: disc(0, 2) };
}
