import type { SkCanvas } from '@shopify/react-native-skia';
import { LEAN, THING } from '@/engine/games/slime/looks';
import { smoothstep } from '@/kit/numbers/random';
import { disc, type Glaze, type Look, march, type Solid, type Vec } from '../../shared/solids/glazed';

const LOOK: Look = {
  lean: LEAN,
  room: [
    [0.44, 0.56, 0.38],
    [0.9, 0.97, 0.84],
  ],
  dusk: [0.52, 0.56, 0.5],
  least: 0.45,
};

const turned = (x: number, z: number, angle: number) => [
  x * Math.cos(angle) + z * Math.sin(angle),
  z * Math.cos(angle) - x * Math.sin(angle),
];
const torus = (x: number, y: number, z: number, radius: number, thick: number) => Math.hypot(Math.hypot(x, z) - radius, y) - thick;
const box = (x: number, y: number, z: number, [wide, high, deep]: Vec, round: number) => {
  const [a, b, c] = [Math.abs(x) - wide + round, Math.abs(y) - high + round, Math.abs(z) - deep + round];
  return Math.hypot(Math.max(a, 0), Math.max(b, 0), Math.max(c, 0)) + Math.min(Math.max(a, b, c), 0) - round;
};
const plain =
  (colour: Vec): Glaze =>
  () =>
    colour;

const button: Solid = (x, y, z) => {
  const r = Math.hypot(x, z);
  const holes = Math.hypot(Math.abs(x) - 0.036, Math.abs(z) - 0.036) - 0.017;
  return Math.max(disc(r, y - 0.03, 0.132, 0.03, 0.028) + 0.016 * smoothstep(0.1, 0.082, r) * smoothstep(0, 0.04, y), -holes);
};

const marble: Solid = (x, y, z) => Math.hypot(x, y - 0.1, z) - 0.1;
const swirled: Glaze = ([x, y, z]) => {
  const [a, b] = turned(x, z, 9 * (y - 0.1));
  const band = smoothstep(0.045, 0.02, Math.abs(a + 0.3 * b));
  const base: Vec = [0.25 + 0.25 * smoothstep(0.02, 0.18, y), 0.5 + 0.15 * smoothstep(0, 0.2, y), 0.78];
  return [base[0] + (0.98 - base[0]) * band, base[1] + (0.72 - base[1]) * band, base[2] + (0.34 - base[2]) * band];
};

const key: Solid = (px, y, pz) => {
  const [x, z] = turned(px, pz, -0.6);
  const bow = torus(x + 0.095, y - 0.02, z, 0.05, 0.017);
  const shaft = Math.hypot(Math.max(Math.abs(x - 0.05) - 0.095, 0), y - 0.02, z) - 0.015;
  const teeth = Math.min(
    box(x - 0.132, y - 0.02, z - 0.03, [0.012, 0.012, 0.034], 0.005),
    box(x - 0.094, y - 0.02, z - 0.024, [0.011, 0.012, 0.027], 0.005),
  );
  return Math.min(bow, shaft, teeth);
};

const ring: Solid = (x, y, z) => Math.min(torus(x, y - 0.018, z, 0.088, 0.017), Math.hypot(x - 0.03, 1.1 * (y - 0.042), z - 0.088) - 0.034);
const jewelled: Glaze = ([x, y, z]) => (Math.hypot(x - 0.03, y - 0.042, z - 0.088) < 0.042 ? [0.9, 0.2, 0.32] : [0.93, 0.74, 0.34]);

const TURN = 0.42;
const HALF = 0.078;
const die: Solid = (px, y, pz) => {
  const [x, z] = turned(px, pz, TURN);
  return box(x, y - HALF, z, [HALF, HALF, HALF], 0.018);
};
const pips: Glaze = ([px, py, pz]) => {
  const [x, z] = turned(px, pz, TURN);
  const y = py - HALF;
  const dots = (u: number, v: number, at: number[][]) => at.some(([a, b]) => Math.hypot(u - 0.04 * a, v - 0.04 * b) < 0.0145);
  const inked =
    (y > HALF - 0.006 &&
      dots(x, z, [
        [-1, -1],
        [1, 1],
        [1, -1],
        [-1, 1],
        [0, 0],
      ])) ||
    (z < 0.006 - HALF &&
      dots(x, y, [
        [-1, 1],
        [1, -1],
      ])) ||
    (x > HALF - 0.006 &&
      dots(z, y, [
        [-1, -1],
        [0, 0],
        [1, 1],
      ])) ||
    (x < 0.006 - HALF && dots(z, y, [[0, 0]]));
  return inked ? [0.25, 0.2, 0.24] : [0.97, 0.93, 0.84];
};

const thimble: Solid = (x, y, z) => {
  const r = Math.hypot(x, z);
  const wide = 0.092 - 0.2 * y;
  const rim = torus(x, y - 0.012, z, 0.09, 0.012);
  const body = disc(r, y - 0.075, wide, 0.075, 0.022) * 0.9;
  const dimples =
    0.0035 * Math.max(0, Math.sin(16 * Math.atan2(x, z) + (Math.floor(y / 0.022) % 2) * Math.PI) * Math.sin((Math.PI * y) / 0.022));
  return Math.min(body + dimples, rim);
};

/** What was lost in the slime, in the order in which it is found. */
const THINGS: [Solid, Glaze][] = [
  [button, plain([0.35, 0.55, 0.86])],
  [marble, swirled],
  [key, plain([0.88, 0.68, 0.3])],
  [die, pips],
  [ring, jewelled],
  [thimble, plain([0.78, 0.8, 0.84])],
];

const side = THING.size * THING.detail;

export const things = {
  width: side * THINGS.length,
  height: side,
  quality: 90,
  draw(canvas: SkCanvas) {
    THINGS.forEach(([solid, glaze], n) => {
      march(side, side, [side / 2, 0.64 * side], THING.detail, solid, glaze, LOOK)(canvas, n * side);
    });
  },
};
