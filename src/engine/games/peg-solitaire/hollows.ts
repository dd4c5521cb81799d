import { DISC } from './looks';

/** The old cross: three by seven and seven by three. */
export const HOLLOWS = Array.from({ length: 49 }, (_, n) => ({ x: (n % 7) - 3, y: Math.floor(n / 7) - 3 })).filter(
  ({ x, y }) => Math.abs(x) < 2 || Math.abs(y) < 2,
);

export function hollowAt(x: number, y: number) {
  'worklet';
  for (let n = 0; n < HOLLOWS.length; n++) if (HOLLOWS[n].x === x && HOLLOWS[n].y === y) return n;
  return -1;
}

/** Where the gate leads to, and from where a marble can be flicked into the cup. */
export const TOP = hollowAt(0, -3);
export const NEAR_CUP = hollowAt(1, -3);
export const MIDDLE = hollowAt(0, 0);

/** Where each hollow is after a quarter turn of the middle to the right: the outermost twelve do not turn along. */
export const TURNED = HOLLOWS.map(({ x, y }, n) => (Math.hypot(x, y) < DISC.radius ? hollowAt(-y, x) : n));

export type Hop = { from: number; over: number; to: number };

/** All hops that there are on the board. */
export const HOPS: readonly Hop[] = HOLLOWS.flatMap(({ x, y }, from) =>
  [
    [1, 0],
    [0, 1],
    [-1, 0],
    [0, -1],
  ].flatMap(([dx, dy]) => {
    const to = hollowAt(x + 2 * dx, y + 2 * dy);
    return to < 0 ? [] : [{ from, over: hollowAt(x + dx, y + dy), to }];
  }),
);
