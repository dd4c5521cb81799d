import type { SkCanvas } from '@shopify/react-native-skia';
import { HOUSE, POST, TREE } from '@/engine/games/lawn-mower/looks';
import { hash01 } from '@/kit/numbers/random';
import { block } from '../../shared/block';
import { disc, march, type Solid, type Vec } from '../../shared/solids/glazed';
import { LOOK } from './mower';

type Frame = { x: number; y: number; width: number; height: number; detail: number };
const still = ({ x, y, width, height, detail }: Frame, quality: number, solid: Solid, glaze: (p: Vec, light: number) => Vec) => ({
  width: width * detail,
  height: height * detail,
  quality,
  draw: (canvas: SkCanvas) => march(width * detail, height * detail, [-x * detail, -y * detail], detail, solid, glaze, LOOK)(canvas),
});

/** A round crown of many small lumps, like the bushes of the same garden. */
const LUMPS = Array.from({ length: 64 }, (_, i): Vec => {
  const high = 1 - (2 * (i + 0.5)) / 64;
  const turn = i * 2.39996;
  const wide = Math.sqrt(1 - high * high);
  return [0.3 * wide * Math.cos(turn), 0.5 + 0.27 * high, 0.3 * wide * Math.sin(turn)];
});
function crown(x: number, y: number, z: number) {
  const far = Math.hypot(x, y - 0.5, z);
  if (far > 0.6) return far - 0.4;
  let near = far - 0.29;
  for (const [a, b, c] of LUMPS) near = Math.min(near, Math.hypot(x - a, y - b, z - c) - 0.085);
  return near;
}
const trunk: Solid = (x, y, z) => Math.max(Math.hypot(x, z) - 0.06, Math.abs(y - 0.15) - 0.15);
const tree = still(
  TREE,
  80,
  (x, y, z) => 0.85 * Math.min(crown(x, y, z), trunk(x, y, z)),
  ([x, y, z], light) => (crown(x, y, z) < trunk(x, y, z) ? [0.27 + 0.1 * light, 0.6 + 0.06 * light, 0.32] : [0.62, 0.4, 0.26]),
);

/** Walls, a roof with rows of tiles, and a chimney. */
function roof(x: number, y: number, z: number) {
  const slope = (y - 0.86 + 0.62 * Math.abs(z)) * 0.85;
  const row = (Math.abs(z) * 11) % 1;
  return Math.max(Math.max(slope - 0.02 * row, -slope - 0.07), Math.abs(x) - 0.86, Math.abs(z) - 0.62) - 0.015;
}
const walls: Solid = (x, y, z) => block(x, y - 0.22, z, 0.76, 0.26, 0.5, 0.03);
const chimney: Solid = (x, y, z) => block(x - 0.42, y - 0.86, z - 0.14, 0.09, 0.2, 0.09, 0.03);
const house = still(
  HOUSE,
  80,
  (x, y, z) => 0.8 * Math.min(roof(x, y, z), walls(x, y, z), chimney(x, y, z)),
  ([x, y, z]) => {
    const all = [roof(x, y, z), walls(x, y, z), chimney(x, y, z)];
    const one = all.indexOf(Math.min(...all));
    if (one === 2) return y > 1.0 ? [0.3, 0.22, 0.2] : [0.9, 0.62, 0.48];
    if (one === 1) return [1, 0.95, 0.84];
    const column = Math.floor(x * 13 + 0.5 * (Math.floor(Math.abs(z) * 11) % 2));
    const k = 0.94 + 0.1 * hash01(column + 31 * Math.floor(z * 11));
    return [0.93 * k, 0.47 * k, 0.34 * k];
  },
);

/** A post of light wood, with the end of a rope around it. */
const pole: Solid = (x, y, z) => disc(Math.hypot(x, z), y - 0.25, 0.06, 0.26, 0.03);
const coil: Solid = (x, y, z) => Math.hypot(Math.hypot(x, z) - 0.062, (((y * 16) % 1) - 0.5) / 16) - 0.026;
const post = still(
  POST,
  84,
  (x, y, z) => 0.7 * Math.min(pole(x, y, z), y > 0.2 && y < 0.385 ? coil(x, y, z) : 9),
  ([x, y, z]) =>
    y > 0.19 && y < 0.39 && Math.hypot(x, z) > 0.064 ? [1, 0.93, 0.76] : [0.86 - 0.08 * hash01(Math.floor(90 * x)), 0.6, 0.38],
);

export const around = {
  'lawn-house': house,
  'lawn-tree': tree,
  'lawn-post': post,
};
