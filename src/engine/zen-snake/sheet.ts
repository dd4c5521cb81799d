import { BUSHES } from './garden';

/** Pixels for each unit of the shipped picture. */
export const FINE = 2.5;
/** Round a bush there is room for its shadow. */
export const AROUND = 22;
/** So far the rings in the sand round a bush reach. */
export const RINGS = 37;

/** One below the other, from a place on. */
function stack(x: number, sizes: number[]) {
  let below = 0;
  return sizes.map((size) => {
    const box = { x, y: below, width: size, height: size };
    below += size;
    return box;
  });
}

const bushes = stack(
  0,
  BUSHES.map((radius) => 2 * (radius + AROUND)),
);
const widest = Math.max(...bushes.map(({ width }) => width));
/** The leaves of the hedge repeat after so many units. */
export const LEAVES = 104;
const rings = stack(
  widest + LEAVES,
  BUSHES.map((radius) => 2 * (radius + RINGS)),
);
const depth = rings.reduce((sum, { height }) => sum + height, 0);

/** Where things stand in the picture, in units. Hedge and sand are pieces that can be laid beside themselves. */
export const SHEET = {
  bushes,
  leaves: { x: widest, y: 0, width: LEAVES, height: LEAVES },
  rings,
  sand: { x: 0, y: depth, width: 400, height: 64 },
  width: 400,
  height: depth + 64,
};
export type Box = (typeof SHEET)['sand'];
