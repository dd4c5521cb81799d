import { channels } from '@/kit/canvas/brush';
import type { Colour } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';

/** Half as long and half as deep as it stands, and as high as its wall. */
type Shape = {
  long: number;
  high: number;
  deep: number;
  /** Where it stands, half its width, and its height; 0 for none. */
  tower: readonly [x: number, half: number, high: number];
  /** Where it goes through the wall, half its width, and its height; 0 for none. */
  gate: readonly [x: number, half: number, high: number];
  battlements: number;
};

export type Castle = Shape & {
  /** What lies inside it: its middle along the castle and its height, how large it is, and 0 for a heart, 1 for a star, 2 for a moon. */
  hides: readonly [x: number, y: number, size: number, kind: number];
  /** How high two layers of wet sand lie, which hold the blade up; below the ground for none. */
  wet: readonly [number, number];
  /** 0 lies in layers, 1 in rings, 2 in folds. */
  pattern: number;
  /** The outside first, then the four kinds of sand that it hides. */
  rgb: readonly Colour[];
};

const BLOCK: Shape = { long: 104, high: 178, deep: 58, tower: [0, 0, 0], gate: [0, 0, 0], battlements: 3 };

export const SHAPES = {
  keep: BLOCK,
  tower: { ...BLOCK, high: 128, tower: [34, 38, 196], battlements: 4 },
  wall: { ...BLOCK, long: 110, high: 118, deep: 34, battlements: 6 },
  gate: { ...BLOCK, long: 108, high: 138, deep: 50, gate: [0, 30, 88], battlements: 5 },
  palace: { ...BLOCK, high: 140, tower: [0, 34, 196], battlements: 4 },
  gatehouse: { ...BLOCK, high: 112, deep: 54, tower: [-46, 34, 190], gate: [42, 26, 72], battlements: 4 },
} as const satisfies Record<string, Shape>;

export type ShapeName = keyof typeof SHAPES;

const SAND = '#EBC57C';
const SANDS = [
  ['#E9B45F', '#F5E7C8', '#DD765A', '#5BA7B4'],
  ['#F3D9A0', '#D98A4E', '#F6EBD6', '#8E7CB8'],
  ['#5B9E8D', '#F4E6BE', '#E7A24F', '#C95F5B'],
  ['#F2C3A7', '#A9566B', '#F7EBDD', '#D98C5F'],
  ['#7FB3C9', '#F3EBD2', '#39647E', '#E5B765'],
  ['#C9CF8B', '#F5EDCF', '#6E8F5A', '#D97F4A'],
].map((inks) => [SAND, ...inks].map(channels));

/** What stands in this order; after the last one chance decides. */
const ORDER: readonly (readonly [shape: ShapeName, pattern: number, sands: number])[] = [
  ['keep', 0, 0],
  ['tower', 1, 1],
  ['wall', 2, 2],
  ['gate', 0, 3],
  ['palace', 1, 4],
  ['wall', 0, 5],
  ['gatehouse', 2, 0],
  ['keep', 1, 2],
  ['gate', 2, 4],
  ['tower', 0, 3],
  ['wall', 1, 1],
  ['palace', 2, 5],
];
const NAMES = Object.keys(SHAPES) as ShapeName[];

function planOf(n: number) {
  'worklet';
  const { length } = SANDS;
  const chance = [
    NAMES[Math.floor(NAMES.length * hash01(n))],
    Math.floor(3 * hash01(n + 0.3)),
    Math.floor(length * hash01(n + 0.6)),
  ] as const;
  return ORDER[n] ?? chance;
}

export const shapeOf = (n: number) => planOf(n)[0];

/** The nearer a cut comes to its middle, the larger it is seen; so far from there it ends. */
export const ROUND = 84;

/** Somewhere along the castle, but not where a gate goes through; what is to its right must stand when it is seen. */
function hidden(n: number, { long, high, deep, gate }: Shape): Castle['hides'] {
  'worklet';
  const [x, half] = gate;
  const along = half > 0 ? x - half - 38 : 0.76 * long * (hash01(n + 0.8) - 0.5);
  return [along, 0.47 * high, Math.min(0.66 * deep, 0.27 * high), n % 3];
}

/** The first castle is soft; then there is one wet layer, then two, and again none. */
const WET = [
  [-1, -1],
  [0.56, -1],
  [0.68, 0.34],
] as const;
/** So far it goes up and down from its middle. */
const THICK = 9;

export function isWet({ wet }: Castle, y: number) {
  'worklet';
  return Math.abs(y - wet[0]) < THICK || Math.abs(y - wet[1]) < THICK;
}

export function castleOf(n: number): Castle {
  'worklet';
  const [name, pattern, sands] = planOf(n);
  const shape: Shape = SHAPES[name];
  const [upper, lower] = WET[n % WET.length];
  return { ...shape, wet: [upper * shape.high, lower * shape.high], pattern, rgb: SANDS[sands], hides: hidden(n, shape) };
}

/** Which sand lies at a place inside: the same as its shader paints. */
export function toneAt({ pattern, high }: Castle, x: number, y: number, z: number) {
  'worklet';
  const wave = 7 * Math.sin(x * 0.034 + 0.6) + 5 * Math.sin(z * 0.058 + x * 0.021) + 2 * Math.sin(z * 0.13 + x * 0.05);
  let v = y + wave;
  if (pattern === 1) v = 0.9 * Math.hypot(z * 1.25, y - 0.45 * high + 0.35 * wave) + 0.12 * x;
  if (pattern === 2) v = Math.abs(z) * 0.8 + y * 0.72 + 0.5 * wave;
  return 1 + (Math.floor(v / 25 + 8) % 4);
}

/** How high the castle is above a place along it. */
export function topAt({ long, high, tower }: Castle, x: number) {
  'worklet';
  if (Math.abs(x) > long) return 0;
  return tower[2] > 0 && Math.abs(x - tower[0]) < 0.86 * tower[1] ? tower[2] : high;
}

export function crestOf({ high, tower }: Castle) {
  'worklet';
  return Math.max(high, tower[2]);
}
