import { hash01, smoothstep } from '@/kit/numbers/random';
import { type Solid, unit, type Vec } from '../../shared/solids/glazed';
import { rod } from './rod';

/** Two shapes that grow together. */
function melt(a: number, b: number, round: number) {
  const h = Math.max(0, round - Math.abs(a - b)) / round;
  return Math.min(a, b) - h * h * round * 0.25;
}

const TOES = [-0.085, -0.03, 0.03, 0.085];
const pawParts = (x: number, y: number, z: number) => {
  const p: Vec = [x, y, z];
  const arm = melt(rod(p, [1.6, 0.14, 0.05], [0.3, 0.115, 0], 0.105, 0.085), rod(p, [0.2, 0.095, 0], [0.14, 0.09, 0], 0.12, 0.11), 0.08);
  let toes = 9;
  for (const at of TOES)
    toes = Math.min(toes, rod(p, [0.12, 0.075, 1.05 * at], [0.03 + 1.6 * Math.abs(at) ** 1.3, 0.055, 1.3 * at], 0.05, 0.044));
  return [arm, toes] as const;
};
/** It reaches in from the right. */
export const pawAt: Solid = (x, y, z) => {
  const [arm, toes] = pawParts(x, y, z);
  return 0.8 * melt(arm, toes, 0.035);
};
export const pawGlaze = ([x, y, z]: Vec): Vec => {
  const hair = 0.92 + 0.1 * hash01(Math.floor(x * 130) + 57 * Math.floor(z * 90 + 40 * y));
  const stripe = smoothstep(0.35, 0.8, Math.sin(17 * x + 4 * z + 1.4)) * smoothstep(0.24, 0.4, x);
  const [arm, toes] = pawParts(x, y, z);
  const sock = smoothstep(0.34, 0.26, x + 0.1 * z);
  const grey = (0.8 - 0.24 * stripe + 0.14 * sock + (toes < arm ? 0.02 : 0)) * hair;
  return [grey, grey * 0.985, grey * 1.03];
};

const sockLeg: readonly [Vec, Vec] = [
  [-0.3, 0.07, 0.16],
  [0.02, 0.07, 0.04],
];
export const sockAt: Solid = (x, y, z) => {
  // it lies flat, and is a little rumpled
  const p: Vec = [x, 0.07 + (y - 0.07) * 1.7, z];
  const leg = rod(p, ...sockLeg, 0.125, 0.12);
  const foot = rod(p, [0.04, 0.07, 0.02], [0.2, 0.07, -0.2], 0.125, 0.115);
  const folds = 0.006 * Math.sin(26 * (x * 0.94 - z * 0.35)) * smoothstep(0.1, -0.1, x);
  return 0.5 * (melt(leg, foot, 0.08) + folds);
};
export const sockGlaze = ([x, , z]: Vec): Vec => {
  const along = x * 0.94 - z * 0.35;
  const toe = Math.hypot(x - 0.22, z + 0.24) < 0.13;
  const heel = Math.hypot(x - 0.1, z - 0.1) < 0.12;
  const knit = 0.97 + 0.05 * Math.sin(120 * along) * Math.sin(110 * (z + 0.4 * x));
  const red = toe || heel || (along < 0.0 && Math.sin(44 * along + 0.8) > 0.25);
  return (red ? [0.86, 0.33, 0.44] : [1, 0.95, 0.96]).map((one) => one * knit) as Vec;
};

const RADIUS = 0.23;
export const ballAt: Solid = (x, y, z) => Math.hypot(x, y - RADIUS, z) - RADIUS + 0.006;
/** Thread is wound in bundles, each in a plane of its own. */
const WOUND = Array.from({ length: 18 }, (_, i) => unit([hash01(i + 2) - 0.5, hash01(i + 12) - 0.5, hash01(i + 22) - 0.5]));
export const ballGlaze =
  (roll: number) =>
  ([x, y, z]: Vec): Vec => {
    const [sin, cos] = [Math.sin(roll), Math.cos(roll)];
    // it rolls to the right and away
    const [u, w] = [0.8 * x + 0.6 * z, 0.8 * z - 0.6 * x];
    const [a, b, c] = unit([u * cos - (y - RADIUS) * sin, (y - RADIUS) * cos + u * sin, w]);
    let [top, tone] = [0, 0.7 + 0.2 * Math.cos(62 * b)];
    WOUND.forEach(([n, m, k], i) => {
      const off = a * n + b * m + c * k;
      if (Math.abs(off) > 0.34 || i < top) return;
      top = i;
      tone = 0.8 + 0.22 * Math.cos(off * 62) + 0.05 * (i % 3) - 0.28 * smoothstep(0.26, 0.34, Math.abs(off));
    });
    return [1.0 * tone, 0.44 * tone, 0.55 * tone];
  };
