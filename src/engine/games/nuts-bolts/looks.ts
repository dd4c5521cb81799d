/** A nut is 1 wide from corner to corner; one looks down on it a little. */
export const STEEP = 0.44;
export const LOW = Math.sin(STEEP);
export const TALL = Math.cos(STEEP);
export const NUT = { radius: 0.5, high: 0.3, hole: 0.19 } as const;
/** A sixth of a turn, in so many pictures. */
export const PHASES = 8;
/** A nut's picture, and where the middle of its foot is. */
export const NUT_PICTURE = { width: 160, height: 120, x: 80, y: 84, detail: 150 } as const;

/** A bolt has room for so many nuts. */
export const ROOM = 5;
export const FLANGE = 0.13;
/** From the flange to the tip. */
export const SHAFT = ROOM * NUT.high + 0.34;
export const BOLT_PICTURE = { width: 190, height: 380, x: 95, y: 330, detail: 150 } as const;

/** Coral, teal, honey, cream, plum: with one to five notches on each side. */
export const GLAZES = [
  [0.89, 0.4, 0.35],
  [0.27, 0.66, 0.58],
  [0.94, 0.73, 0.32],
  [0.95, 0.9, 0.8],
  [0.58, 0.42, 0.66],
] as const;

/** In points: a nut's width, where the bolts begin, the machine above them, and the tools below. */
export type Place = {
  unit: number;
  x: number;
  y: number;
  width: number;
  machine: { x: number; y: number; scale: number };
  toolsTop: number;
};

/** Wheels of the machine: a sixth of a turn in so many pictures. */
export const WHEEL = { size: 176, radius: 80, phases: 8 } as const;
/** Bread, toasted and buttered; the bell; the toaster: sides of their pictures. */
export const TOAST = 200;
export const BELL = { width: 120, height: 110 } as const;
export const TOASTER = { width: 300, height: 230 } as const;

/** What the later machines play with, side by side in one picture: where each begins there, its size, and which of its pixels stands where it is drawn. */
export const THINGS = {
  candle: { left: 0, width: 196, height: 230, x: 75, y: 212 },
  horn: { left: 196, width: 216, height: 110, x: 108, y: 55 },
  can: { left: 412, width: 260, height: 190, x: 104, y: 118 },
  daisy: { left: 672, width: 180, height: 230, x: 90, y: 214 },
  umbrella: { left: 852, width: 310, height: 170, x: 155, y: 140 },
  box: { left: 1162, width: 300, height: 190, x: 150, y: 172 },
  hand: { left: 1462, width: 120, height: 150, x: 62, y: 136 },
  lamp: { left: 1582, width: 100, height: 150, x: 50, y: 14 },
} as const;
export const THING_SHEET = { width: 1682, height: 230, detail: 110 } as const;
/** Points of the machine for each pixel of them. */
export const THING_SCALE = 50 / THING_SHEET.detail;

/** From one row of bolts to the next, in widths of a nut. */
export const ROW = 2.36;
/** The machine is drawn in its own points; there stands its shelf, and there the toast. */
export const MACHINE = { width: 412, height: 322 } as const;
export const SHELF = 300;
export const BREAD = { x: 322, y: SHELF - 50, side: 122 } as const;
/** What one taps once the machine runs. */
export const TOYS = {
  toaster: BREAD,
  marbles: { x: 230, y: 160, side: 250 },
  balloon: { x: 322, y: 178, side: 136 },
  candle: { x: 320, y: 228, side: 144 },
  umbrella: { x: 306, y: 200, side: 172 },
  box: { x: 306, y: 222, side: 150 },
} as const;
