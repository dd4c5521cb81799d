/** The kinds of small switches. The big one is a kind of its own. */
export const SMALL = ['lever', 'rocker', 'slide', 'button', 'knob'] as const;
export type Kind = (typeof SMALL)[number] | 'knife';

/** A plate and its gap are so many units wide. All art is measured in them. */
export const CELL = 88;
export const PLATE = 80;
/** The plate of the knife switch covers three by three cells. */
export const KNIFE_PLATE = 2 * CELL + PLATE;

/** Pixels for each unit in the picture. */
export const DETAIL = 2.4;
/** The big plate is drawn coarser, or it would be half of the picture. */
const COARSE = 2;

/**
 * What the picture holds: how wide and high each look is, and how many there are, from off to on. What a look shows stands around
 * its middle.
 */
const LOOKS = {
  lever: { width: 30, height: 78, count: 17 },
  rocker: { width: 42, height: 66, count: 11 },
  slide: { width: 30, height: 38, count: 1 },
  button: { width: 44, height: 44, count: 7 },
  knob: { width: 54, height: 54, count: 19 },
  plates: { width: PLATE + 2, height: PLATE + 2, count: 5 },
  knifePlate: { width: KNIFE_PLATE + 2, height: KNIFE_PLATE + 2, count: 1, detail: COARSE },
  /** Joins the blades; the grip stands out from it, and swings up from pointing at the hand. */
  bar: { width: 124, height: 20, count: 1 },
  grip: { width: 30, height: 118, count: 15 },
  blade: { width: 12, height: 94, count: 1 },
  fuse: { width: 24, height: 76, count: 1 },
} as const;

/** The plate of the big one has two openings: above a window on what the wall switches, below it the switch itself. */
export const WINDOW = { y: -68, width: 212, height: 94, corner: 13 };
export const SLATE = { y: 47, width: 216, height: 122, corner: 16 };
/** The big switch, from the middle of its plate: its two blades, their hinges and length, and the fuse beside them. */
export const KNIFE = { left: -68, right: 16, hinge: 62, long: 60, fuse: 74, fuseY: 44 };
/** How far it leans out when off, and on: lying in its jaws. In radians, from pointing straight at whoever looks. */
export const KNIFE_TURN = [-0.38, Math.PI / 2] as const;

export type Look = keyof typeof LOOKS;
export type Place = {
  x: number;
  y: number;
  width: number;
  height: number;
  /** Pixels for each unit. */
  detail: number;
};

const SHEET_WIDTH = 2000;
/** Between two looks, so that none bleeds into the next when it is drawn smaller. */
const MARGIN = 4;

/** Where each look stands in the picture, in pixels. */
export function newSheet() {
  let [x, y, row] = [0, 0, 0];
  const places = {} as Record<Look, Place[]>;
  for (const [name, look] of Object.entries(LOOKS)) {
    const detail = 'detail' in look ? look.detail : DETAIL;
    const [width, height] = [Math.ceil(look.width * detail), Math.ceil(look.height * detail)];
    places[name as Look] = Array.from({ length: look.count }, () => {
      if (x + width > SHEET_WIDTH) [x, y, row] = [0, y + row + MARGIN, 0];
      const place = { x, y, width, height, detail };
      x += width + MARGIN;
      row = Math.max(row, height);
      return place;
    });
  }
  return { places, width: SHEET_WIDTH, height: y + row };
}
