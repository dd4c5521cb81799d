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
/** An arm reaches up behind the board: how many pixels to a pitch, and where it holds its disc. */
export const ARM = { pitch: 96, width: 176, height: 720, x: 88, y: 92 };
/** Of an arm's picture, what lies over the disc. */
const TOES = 120;
export const SHEET = { width: 3 * ARM.width + 2 * DISC, height: ARM.height + TOES };

type Sheet = { faces: [SkRect, SkRect]; sides: [SkRect, SkRect]; knob: SkRect; arms: SkRect[]; toes: SkRect[] };

export function newSheet(): Sheet {
  const right = 3 * ARM.width;
  const disc = (x: number, y: number) => Skia.XYWHRect(right + x * DISC, y * DISC, DISC, DISC);
  const guests = [0, 1, 2];
  return {
    faces: [disc(0, 0), disc(1, 0)],
    sides: [disc(0, 1), disc(1, 1)],
    knob: disc(0, 2),
    arms: guests.map((n) => Skia.XYWHRect(n * ARM.width, 0, ARM.width, ARM.height)),
    toes: guests.map((n) => Skia.XYWHRect(n * ARM.width, ARM.height, ARM.width, TOES)),
  };
}
