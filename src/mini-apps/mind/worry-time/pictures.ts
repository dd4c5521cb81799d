// How the painted box is laid out: for the program that paints it, and for the view that is put together from it.

/** The box is measured in a space of this size. */
export const BOX = { width: 220, height: 170 };

/** A part of the box, in its units. */
export type Part = { left: number; top: number; width: number; height: number };

/** The board that stands up behind the slips; it leans back from its lower edge. */
export const LID: Part = { left: 20, top: 21, width: 180, height: 46 };
export const BACK: Part = { left: 0, top: 58, width: 220, height: 112 };
export const FRONT: Part = { left: 20, top: 68, width: 180, height: 99 };

/** Slips of paper, and the scraps that remain of them. */
export const PAPER_TINTS = ['#F7EBD0', '#F4DE9E', '#F1CDB9', '#D5E2C4', '#CFE0E6'];

/** The left edge of each slip, its tilt in degrees, and how far it stands up. */
export const SLIP_LAYOUT = [
  { x: 52, r: -14, h: 58 },
  { x: 120, r: 10, h: 62 },
  { x: 84, r: -4, h: 70 },
  { x: 146, r: 18, h: 52 },
  { x: 66, r: 8, h: 50 },
  { x: 104, r: -18, h: 56 },
  { x: 132, r: -6, h: 66 },
];
export const SLIP_WIDTH = 30;
/** A slip stands on this line, and is turned there. */
export const SLIP_FOOT = 96;
/** Room for its shadow. */
const AROUND = 6;

/** Where a slip stands before it is tilted. */
export const slipPart = ({ x, h }: (typeof SLIP_LAYOUT)[number]): Part => ({
  left: x - AROUND,
  top: SLIP_FOOT - h - AROUND,
  width: SLIP_WIDTH + 2 * AROUND,
  height: h + 10 + AROUND,
});
