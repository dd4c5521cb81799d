/** A dome, in the distance of two neighbours. `size` is for those that are not like the others. */
export type Spot = {
  x: number;
  y: number;
  size?: number;
  /** Where it is not that of its bar. */
  colour?: number;
};

export type Shape = {
  name: string;
  spots: Spot[];
  /** Which silicone lies at a place: a board is cast in bars of several colours. */
  colourAt: (x: number, y: number) => number;
};

const PINK = 0;
const AMBER = 1;
const GREEN = 2;
const BLUE = 3;
const VIOLET = 4;
const CREAM = 5;
const INK = 6;

const count = (n: number) => Array.from({ length: n }, (_, i) => i);

/** Domes on a circle, or on a part of it, from one angle to another. Angles are in turns, clockwise from the right. */
function around(radius: number, n: number, from = 0, to = 1): Spot[] {
  const steps = to - from < 1 ? n - 1 : n;
  return count(n).map((i) => {
    const angle = 2 * Math.PI * (from + ((to - from) * i) / steps);
    return { x: radius * Math.cos(angle), y: radius * Math.sin(angle) };
  });
}

const turnAt = (x: number, y: number) => (Math.atan2(y, x) / (2 * Math.PI) + 1) % 1;

/** Columns of a fish, from its mouth to its tail. */
const FISH = [1, 2, 3, 4, 3, 2, 1, 2, 3];
const FISH_STEP = 0.87;

/** The seams of the ring run between the domes of both its circles, which do not stand side by side. In turns from its lowest point. */
const RING_SEAMS = [2.5, 5.5, 8.5].map((dome, n) => ({ outside: dome / 21, inside: [1.5, 3.5, 5.5][n] / 15 }));

export const BOARDS: readonly Shape[] = [
  {
    name: 'square',
    spots: count(16).map((n) => ({ x: (n % 4) - 1.5, y: Math.floor(n / 4) - 1.5 })),
    colourAt: (_, y) => [PINK, AMBER, GREEN, BLUE][Math.max(0, Math.min(3, Math.floor(y + 2)))],
  },
  {
    name: 'fish',
    spots: FISH.flatMap((n, column) =>
      count(n).map((i) => ({ x: FISH_STEP * column, y: i - (n - 1) / 2, colour: column === 1 && i === 0 ? INK : undefined })),
    ),
    colourAt: (x) => [AMBER, CREAM, AMBER, PINK][x < 1.5 * FISH_STEP ? 0 : x < 2.5 * FISH_STEP ? 1 : x < 5.5 * FISH_STEP ? 2 : 3],
  },
  {
    name: 'cloud',
    spots: [
      { x: -0.75, y: -1.02, size: 1.5 },
      { x: 0.72, y: -0.78, size: 1.15 },
      ...[-1.95, -0.98, 0, 0.98, 1.95].map((x) => ({ x, y: 0.14 })),
      ...[-2.5, -1.5, -0.5, 0.5, 1.5, 2.5].map((x) => ({ x, y: 1 })),
    ],
    colourAt: (_, y) => (y > 0.5 ? BLUE : CREAM),
  },
  {
    name: 'rainbow',
    spots: [...around(3.6, 12, 0.5, 1), ...around(2.6, 9, 0.5, 1), ...around(1.6, 6, 0.5, 1)],
    colourAt: (x, y) => [GREEN, AMBER, PINK][Math.max(0, Math.min(2, Math.floor(Math.hypot(x, Math.min(0, y)) - 1.1)))],
  },
  {
    name: 'flower',
    spots: [
      { x: 0, y: 0, size: 1.6 },
      ...around(1.4, 6, 0.25, 1.25),
      ...[-1, 1].flatMap((side) => around(2.42, 6, 0.25 + 0.036 * side, 1.25 + 0.036 * side)),
    ],
    colourAt: (x, y) => (Math.hypot(x, y) < 0.82 ? AMBER : Math.floor(6 * turnAt(x, y)) % 2 ? VIOLET : PINK),
  },
  {
    name: 'ring',
    spots: [...around(3.36, 21, 0.25, 1.25), ...around(2.38, 15, 0.25, 1.25)],
    // From below up on both sides, so that its back looks the same.
    colourAt: (x, y) => {
      const up = Math.abs(turnAt(x, y) - 0.25);
      const away = Math.min(up, 1 - up);
      const inwards = (3.36 - Math.hypot(x, y)) / 0.98;
      return [AMBER, PINK, VIOLET, BLUE][RING_SEAMS.filter(({ outside, inside }) => away > outside + (inside - outside) * inwards).length];
    },
  },
];
