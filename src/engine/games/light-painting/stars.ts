import { LAND } from './looks';
import { moonIn } from './moon';

/** The Deck Chair, in shares of its part of the sky, and which of its stars belong together. */
const CHAIR = [
  [0, 0.42],
  [0.2, 1],
  [0.52, 0.72],
  [0.86, 1],
  [1, 0],
] as const;
export const LINKS = [
  [0, 2],
  [2, 4],
  [1, 2],
  [2, 3],
] as const;

/** Its stars over a window so high, in points of the land: x and y. */
export function starsIn(high: number): number[][] {
  const top = Math.max(135, moonIn(high).y + 16);
  return CHAIR.map(([x, y]) => [0.36 * LAND.width + 195 * x, top + (345 - top) * y]);
}

/** A star takes light that passes so near to it. */
const CATCHES = 24;

/** The star that the torch touches now, if it is still dark; otherwise -1. */
export function starAt(stars: readonly (readonly number[])[], linked: readonly boolean[], x: number, y: number) {
  'worklet';
  return stars.findIndex(([left, top], n) => !linked[n] && Math.hypot(left - x, top - y) < CATCHES);
}
