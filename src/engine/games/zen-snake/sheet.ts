import { APPLES } from './colours';
import { BUSHES, CORNER } from './garden';

/** Pixels for each unit of the shipped picture: leaves are fine, sand is soft. */
const FINE = 2.5;
const SOFT = 1.25;
/** Round a bush there is room for its shadow. */
export const AROUND = 22;
/** So far the rings in the sand round a bush reach. */
export const RINGS = 37;
/** The leaves of the hedge repeat after so many units, the sand across as well. */
export const LEAVES = 104;
export const SAND = { width: 400, height: 64 };

/** Where something stands in the picture, in pixels. */
export type Box = { x: number; y: number; width: number; height: number; fine: number };

const box = (x: number, y: number, width: number, height: number, fine: number): Box => ({
  x,
  y,
  width: width * fine,
  height: height * fine,
  fine,
});

/** One below the other, from a place on. */
function stack(x: number, y: number, sizes: number[], fine: number) {
  let below = y;
  return sizes.map((size) => {
    const one = box(x, below, size, size, fine);
    below += one.height;
    return one;
  });
}

const bushes = stack(
  0,
  0,
  BUSHES.map((radius) => 2 * (radius + AROUND)),
  FINE,
);
const widest = Math.max(...bushes.map(({ width }) => width));
const depth = bushes.reduce((sum, { height }) => sum + height, 0);
const leaves = box(widest, 0, LEAVES, LEAVES, FINE);
const rings = stack(
  widest,
  leaves.height,
  BUSHES.map((radius) => 2 * (radius + RINGS)),
  SOFT,
);

/** An apple of radius 1, with its leaf. */
const APPLE = { size: 2.6, pixels: 90 };
/** The light and the shadow along the hedge: so far outwards and inwards, and a little to be stretched in the middle. */
export const EDGE = { out: 24, in: CORNER + 36, between: 8 };
const edge = 2 * (EDGE.out + EDGE.in) + EDGE.between;
const below = depth + SAND.height * SOFT;

/** Hedge and sand are pieces that can be laid beside themselves. */
export const SHEET = {
  bushes,
  leaves,
  rings,
  sand: box(0, depth, SAND.width, SAND.height, SOFT),
  apples: APPLES.map((_, n) => box(n * APPLE.pixels, below, APPLE.size, APPLE.size, APPLE.pixels / APPLE.size)),
  edge: box(APPLES.length * APPLE.pixels, below, edge, edge, 0.5),
  width: widest + leaves.width,
  height: below + edge / 2,
};
