import { CELL, PLAIN } from './houses';
import { LEANS } from './wings';

type Rect = { x: number; y: number; width: number; height: number };

const rect = (x: number, y: number, width: number, height: number): Rect => ({ x, y, width, height });

/** Pixels for each metre of the far houses. */
const SMALL = 19;
const [wide, high] = [CELL.width * SMALL, CELL.height * SMALL];
/** A plane on its own, in metres around its middle, and pixels for each of them. */
export const PLANE = { ...rect(-1.3, -0.95, 2.6, 1.9), detail: 90 };
const [long, tall] = [PLANE.width * PLANE.detail, PLANE.height * PLANE.detail];
const ROW = 4;

/**
 * The shipped picture of what has other colours at night: the far side of the town, pale and nearly of one colour, and below it the two
 * planes, as they lean.
 */
export const THINGS = {
  width: ROW * long,
  height: high + 4 + Math.ceil((2 * LEANS) / ROW) * tall,
  far: Array.from({ length: PLAIN }, (_, i) => rect(i * wide, 0, wide, high)),
  planes: [0, LEANS].map((first) =>
    Array.from({ length: LEANS }, (_, i) => rect(((first + i) % ROW) * long, high + 4 + Math.floor((first + i) / ROW) * tall, long, tall)),
  ),
};
