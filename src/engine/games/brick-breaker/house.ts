import { WIDTH } from './place';

/** The house stands so far behind the heap, and so higher up: its door and the last words do not meet. */
export const DOORSTEP = -46;

/** A brick of the house: its middle, seen from the middle of the heap, and its colour. */
type Part = { x: number; y: number; hue: number };

const ROWS: readonly [hue: number, columns: readonly number[]][] = [
  [3, [-2.5, -1.5, 1.5, 2.5]],
  [3, [-2.5, -1.5, 1.5, 2.5]],
  [2, [-2.5, -1.5, -0.5, 0.5, 1.5, 2.5]],
  [2, [-2, -1, 1, 2]],
  [1, [-1.5, -0.5, 0.5, 1.5]],
  [1, [-1, 0, 1]],
  [0, [-0.5, 0.5]],
  [0, [0]],
];

/** From the ground to the top, as one builds. */
export const HOUSE: readonly Part[] = ROWS.flatMap(([hue, columns], row) =>
  columns.map((x) => ({ x: 52.4 * x, y: DOORSTEP - 4 - 28.4 * row, hue })),
);

const BEGINS = 0.7;
const EACH = 0.1;
export const FLIES = 0.62;
/** The rooms behind the door and the window: middle and half of their sizes. */
export const ROOMS = [
  { x: 0, y: DOORSTEP - 18, half: 50, tall: 30 },
  { x: 0, y: DOORSTEP - 89, half: 27, tall: 15 },
] as const;
/** When all bricks are in their places, the ball has come home, and its light is full. */
export const BUILT = BEGINS + EACH * (HOUSE.length - 1) + FLIES;
export const LIT = BUILT + 2;
export const HOME = { x: WIDTH / 2, y: DOORSTEP - 24 };

/** How far a brick of the house is on its way, from below 0, while it waits, to 1. */
export function wayOf(n: number, since: number) {
  'worklet';
  return (since - BEGINS - EACH * n) / FLIES;
}
