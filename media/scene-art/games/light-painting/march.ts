import { LAND } from '@/engine/games/light-painting/looks';
import { clamp, lerp } from '@/kit/numbers/random';

export type Vec = [number, number, number];
/** How far it is to the nearest thing, and what it is. */
export type Found = { far: number; what: number };
export type Seen = {
  colour: Vec;
  normal: Vec;
  reach: number;
  /** How much of what lies behind shines through. */
  clear?: number;
};

/** A place in steps of about a metre: right, up, and away from us. */
export type Scene = {
  look: (x: number, y: number, z: number) => Found;
  colourOf: (what: number, p: Vec, n: Vec) => Vec;
  /** Whether it has a light of its own, which only a long exposure finds. */
  glows: (what: number, p: Vec, n: Vec) => boolean;
  /** Turns what faces `n` a little: waves, grains. */
  roughen: (what: number, p: Vec, n: Vec) => void;
  /** What mirrors: how much of the sky is seen in it. */
  clear?: (what: number) => number;
  /** What lies too far away to be looked at, below the sky; nothing, for a figure that stands alone. */
  horizon?: Seen;
};

/** One colour, and the more `t` the other. */
export const mix = (a: Vec, b: Vec, t: number) => a.map((part, i) => lerp(part, b[i], t)) as Vec;

export const box = (x: number, y: number, z: number, a: number, b: number, c: number, round: number) => {
  const [p, q, r] = [Math.abs(x) - a + round, Math.abs(y) - b + round, Math.abs(z) - c + round];
  return Math.hypot(Math.max(p, 0), Math.max(q, 0), Math.max(r, 0)) + Math.min(Math.max(p, q, r), 0) - round;
};
export const ball = (x: number, y: number, z: number, a: number, b = a, c = a) => {
  const k = Math.hypot(x / a, y / b, z / c);
  return (k - 1) * Math.min(a, b, c);
};
export const blend = (a: number, b: number, k: number) => {
  const h = clamp(0.5 + (0.5 * (b - a)) / k, 0, 1);
  return lerp(b, a, h) - k * h * (1 - h);
};

export function rod(x: number, y: number, z: number, a: Vec, b: Vec, wide: number) {
  const [bx, by, bz] = [b[0] - a[0], b[1] - a[1], b[2] - a[2]];
  const t = clamp(((x - a[0]) * bx + (y - a[1]) * by + (z - a[2]) * bz) / (bx * bx + by * by + bz * bz), 0, 1);
  return Math.hypot(x - a[0] - bx * t, y - a[1] - by * t, z - a[2] - bz * t) - wide;
}

/** The eye, and how the picture looks out of it. */
const EYE: Vec = [0, 1.5, -1.6];
const DOWN = -0.045;
const ZOOM = 590;
const LEVEL = 462;

/** What is seen at a place of the picture, in points; nothing where there is sky. */
export function seenAt({ look, colourOf, glows, roughen, clear, horizon }: Scene, px: number, py: number): Seen | undefined {
  const way: Vec = [(px - LAND.width / 2) / ZOOM, (LEVEL - py) / ZOOM + DOWN, 1];
  const long = Math.hypot(...way);
  for (let i = 0; i < 3; i++) way[i] /= long;
  const p: Vec = [...EYE];
  let gone = 0;
  let found: Found = { far: 1, what: 0 };
  for (let i = 0; i < 150 && gone < 60; i++) {
    found = look(...p);
    if (found.far < 0.0009 * (1 + gone)) break;
    gone += found.far * 0.9;
    for (let c = 0; c < 3; c++) p[c] = EYE[c] + way[c] * gone;
  }
  if (gone >= 60 || found.far > 0.03 * (1 + gone)) return way[1] < 0 ? horizon : undefined;
  const e = 0.0012 * (1 + gone);
  const slope = [0, 1, 2].map((i) => {
    const [a, b]: [Vec, Vec] = [[...p], [...p]];
    a[i] += e;
    b[i] -= e;
    return look(...a).far - look(...b).far;
  });
  const steep = Math.hypot(...slope) || 1;
  const n = slope.map((part) => part / steep) as Vec;
  let open = 1;
  for (const step of [0.06, 0.18, 0.4]) {
    const [x, y, z] = p.map((part, i) => part + n[i] * step);
    open -= (0.5 * Math.max(0, step - look(x, y, z).far)) / step / 1.5;
  }
  const colour = colourOf(found.what, p, n).map((part) => part * clamp(open, 0.25, 1)) as Vec;
  const reach = glows(found.what, p, n) ? 0 : clamp(1.12 - 0.05 * gone, 0.14, 1);
  roughen(found.what, p, n);
  const flat = Math.hypot(...n);
  return { colour, normal: n.map((part) => part / flat) as Vec, reach, clear: clear?.(found.what) };
}
