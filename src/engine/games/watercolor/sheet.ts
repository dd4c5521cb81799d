/** The sheet is worked out in so many cells, whatever the window is like: works look the same on every phone. */
export const COLS = 128;
export const ROWS = 160;

/** Steps of the water a second. */
export const PACE = 60;

/** The light that a full brush of each colour swallows: red, green and blue. In the order of the palette. */
const LEFT: readonly (readonly [number, number, number])[] = [
  [0.86, 0.27, 0.58], // Peony
  [0.96, 0.42, 0.31], // Coral
  [0.98, 0.66, 0.32], // Apricot
  [0.98, 0.82, 0.25], // Honey
  [0.66, 0.81, 0.36], // Pistachio
  [0.2, 0.57, 0.4], // Fern
  [0.2, 0.68, 0.74], // Lagoon
  [0.29, 0.54, 0.9], // Cornflower
  [0.2, 0.24, 0.52], // Night
  [0.62, 0.48, 0.87], // Lilac
  [0.55, 0.33, 0.25], // Cocoa
  [0.99, 0.91, 0.77], // Cream
];

export type Ink = readonly [number, number, number];
export const NO_INK: Ink = [0, 0, 0];
export const INKS: readonly Ink[] = LEFT.map(([r, g, b]) => [-Math.log(r), -Math.log(g), -Math.log(b)]);

/** One touch of a brush within a step, in cells: its way, and what it gives and takes. */
export type Dab = {
  way: readonly [x1: number, y1: number, x2: number, y2: number];
  radius: number;
  /** The water below it rises to this, from 0 to 1. */
  water: number;
  /** How much of colour and water it takes away, from 0 to 1. */
  lifts: number;
  salt: number;
  ink: Ink;
};
