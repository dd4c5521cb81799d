/** A point of a figure, in hundredths of its half width, y up. */
type Dot = readonly [x: number, y: number];

/** Stars that stand as if somebody had left them to be joined: in the order in which one would. */
export const PATTERNS: readonly { name: string; dots: readonly Dot[]; closed: boolean }[] = [
  {
    name: 'a house',
    closed: true,
    dots: [
      [-60, -60],
      [-60, 15],
      [0, 75],
      [60, 15],
      [60, -60],
    ],
  },
  {
    name: 'a fish',
    closed: true,
    dots: [
      [90, 0],
      [20, 48],
      [-45, 5],
      [-92, 45],
      [-92, -45],
      [-45, -5],
      [20, -48],
    ],
  },
  {
    name: 'a cup',
    closed: false,
    dots: [
      [-70, 50],
      [-50, -50],
      [30, -50],
      [50, 50],
      [88, 25],
      [45, -15],
    ],
  },
  {
    name: 'a boat',
    closed: true,
    dots: [
      [-85, -15],
      [-45, -60],
      [45, -60],
      [85, -15],
      [5, -15],
      [5, 80],
      [-62, -5],
    ],
  },
  {
    name: 'a crown',
    closed: true,
    dots: [
      [-75, -45],
      [-85, 45],
      [-38, 0],
      [0, 65],
      [38, 0],
      [85, 45],
      [75, -45],
    ],
  },
  {
    name: 'a cat',
    closed: true,
    dots: [
      [-55, -50],
      [-65, 70],
      [-25, 35],
      [25, 35],
      [65, 70],
      [55, -50],
    ],
  },
];

/** Where they stand: across from the middle of the sky, and as a part of its height. */
const PLACES = [
  [-84, 0.6],
  [88, 0.72],
  [-78, 0.84],
  [84, 0.5],
  [-92, 0.42],
  [78, 0.9],
] as const;
/** Half as wide as a pattern is, in points. */
const HALF = 66;
/** Whoever passes a star so nearly has joined it, and one of them may be missed. */
const NEAR = 27;

export type Pattern = { x: number; y: number }[];

/** All patterns in the points of a show, whose sky has its middle at `middle`. */
export const patternsIn = (high: number, middle: number): Pattern[] =>
  PATTERNS.map(({ dots }, n) => {
    const [aside, up] = PLACES[n];
    return dots.map(([x, y]) => ({ x: middle + aside + (HALF * x) / 100, y: up * high + (HALF * y) / 100 }));
  });

/** Whether a drawing, with its middle at `x`, `y`, runs through a pattern. */
export function joins(pattern: Pattern, x: number, y: number, xs: readonly number[], ys: readonly number[]) {
  'worklet';
  let missed = 0;
  for (const dot of pattern) {
    let least = 1e9;
    for (let i = 0; i < xs.length; i++) least = Math.min(least, (x + xs[i] - dot.x) ** 2 + (y + ys[i] - dot.y) ** 2);
    if (least > NEAR ** 2) missed++;
  }
  return missed < 2;
}
