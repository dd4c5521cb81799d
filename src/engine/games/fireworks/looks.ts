/** The land below the sky, in points of a screen that is 412 wide. */
export const LAND = { width: 412, height: 232, detail: 2.5, apart: 4 };
/** Where the rocket stands on it. */
export const RACK = { x: 222, y: 176 };

/** In hundreds of points from the middle of the land's upper edge: where a house stands, how it is turned, and its size. */
export type House = { x: number; z: number; turn: number; size: number; chimney?: true };
export const HOUSES: readonly House[] = [
  { x: -1.42, z: 1.45, turn: 0.5, size: 1, chimney: true },
  { x: -0.72, z: 1.15, turn: 0.36, size: 0.92 },
  { x: 1.08, z: 1.62, turn: -0.42, size: 1.06, chimney: true },
  { x: 1.74, z: 1.95, turn: -0.5, size: 0.8 },
  { x: -0.2, z: 4.4, turn: 0.3, size: 0.42 },
  { x: 0.12, z: 4.1, turn: -0.3, size: 0.46 },
  { x: 0.42, z: 4.6, turn: 0.5, size: 0.4 },
];

/** From where to where each window's light reaches, from left to right, and in which order they are lit. */
export const LAMPS = { edges: [0, 97, 166, 202, 232, 262, 352, 412], order: [5, 1, 3, 0, 6, 2, 4] };
/** Where cats sit on the roofs: one in the first evening, another one in each of the next. */
export const PERCHES = [
  { x: 307, y: 21 },
  { x: 141, y: 57 },
  { x: 371, y: 17 },
];
