import type { SkCanvas } from '@shopify/react-native-skia';
import { LEAN, THING, THINGS, type Thing } from '@/engine/games/snow-globe/looks';
import { clamp } from '@/kit/numbers/random';
import { cone, type Distance, type Look, marchImage } from '../../shared/solids/cast';
import { shaded, type Three } from './house';

export type Part = { at: Distance; ink: Three; snow?: true };

export const ball =
  (x: number, y: number, z: number, r: number): Distance =>
  (a, b, c) =>
    Math.hypot(a - x, b - y, c - z) - r;
export const post =
  (low: number, high: number, r: number, soft = 1): Distance =>
  (x, y, z) =>
    cone(Math.hypot(x, z), y, low, high, r, r, soft);
export const pole = (ax: number, ay: number, az: number, bx: number, by: number, bz: number, r: number): Distance => {
  const [dx, dy, dz] = [bx - ax, by - ay, bz - az];
  const long = dx * dx + dy * dy + dz * dz;
  return (x, y, z) => {
    const t = clamp(((x - ax) * dx + (y - ay) * dy + (z - az) * dz) / long, 0, 1);
    return Math.hypot(x - ax - dx * t, y - ay - dy * t, z - az - dz * t) - r;
  };
};

/** Three skirts of branches over each other; snow lies on each and hangs over its tips. */
function fir(size: number): Part[] {
  const tiers = [
    [8, 52, 35, 9],
    [36, 80, 28, 6],
    [64, 112, 20.5, 1],
  ].map((tier) => tier.map((n) => n * size));
  const skirt =
    (up: number, out: number, from: number): Distance =>
    (x, y, z) => {
      const turn = Math.atan2(z, x);
      const r = Math.hypot(x, z);
      let near = 1000;
      tiers.forEach(([low, high, a, b], i) => {
        const tips = 1 + 0.07 * Math.cos(9 * turn + 2 * i) + 0.03 * Math.cos(17 * turn);
        const drop = 0.11 * r * Math.cos(9 * turn + 2 * i);
        const edge = from * (high - low);
        near = Math.min(near, cone(r / tips, y - up - drop * 0.5, low + edge, high, (a + (b - a) * from) * (1 + out), b, 2.6 * size));
      });
      return near * 0.72;
    };
  return [
    { at: post(-4, 14 * size, 5 * size), ink: [0.5, 0.33, 0.26] },
    { at: skirt(0, 0, 0), ink: [0.2, 0.47, 0.39] },
    { at: skirt(2.8 * size, 0.05, 0.24), ink: [0.9, 0.915, 0.95], snow: true },
  ];
}

const white: Three = [0.9, 0.915, 0.95];
const wood: Three = [0.55, 0.36, 0.27];
const dark: Three = [0.25, 0.24, 0.34];

const SHAPES: Record<Thing, Part[]> = {
  fir: fir(1),
  'small fir': fir(0.62),
  lantern: [
    { at: post(0, 44, 1.7), ink: dark },
    { at: post(0, 4, 4), ink: dark },
    { at: (x, y, z) => cone(Math.hypot(x, z), y, 45, 59, 4.6, 6.6, 1), ink: [0.98, 0.86, 0.6] },
    { at: (x, y, z) => cone(Math.hypot(x, z), y, 59, 66, 8.6, 2, 0.8), ink: dark },
    { at: (x, y, z) => Math.hypot(x, (y - 63) * 1.2, z) - 7.4, ink: white, snow: true },
  ],
  post: [
    { at: post(-2, 17, 3), ink: wood },
    { at: (x, y, z) => Math.hypot(x, (y - 17) * 1.3, z) - 4.4, ink: white, snow: true },
  ],
  bird: [
    { at: (x, y, z) => Math.hypot(x, (y - 6) * 1.05, z) - 5.4, ink: [0.5, 0.42, 0.42] },
    { at: ball(-1.7, 5.6, -2, 4.3), ink: [0.93, 0.46, 0.28] },
    { at: ball(-2.4, 11, -0.6, 3.5), ink: [0.5, 0.42, 0.42] },
    { at: ball(-4, 10.3, -1.6, 2.4), ink: [0.93, 0.46, 0.28] },
    { at: pole(-5.4, 11, -2, -8, 10.5, -2.6, 0.6), ink: [0.85, 0.6, 0.3] },
    { at: ball(-4, 12, -3, 0.8), ink: [0.12, 0.1, 0.14] },
    { at: pole(4, 6, 0, 10, 3.4, 0.4, 1.4), ink: [0.4, 0.33, 0.35] },
    { at: pole(0, 0, 0, 0, 2, 0, 0.5), ink: dark },
  ],
  well: [
    { at: (x, y, z) => Math.max(post(-3, 17, 15, 2)(x, y, z), 10.5 - Math.hypot(x, z), -1000), ink: [0.62, 0.6, 0.68] },
    { at: pole(-13, 14, 0, -13, 42, 0, 1.6), ink: wood },
    { at: pole(13, 14, 0, 13, 42, 0, 1.6), ink: wood },
    { at: pole(-13, 31, 0, 13, 31, 0, 2), ink: wood },
    { at: (x, y, z) => cone(Math.hypot(x, z), y, 40, 56, 21, 2, 1.2), ink: [0.5, 0.36, 0.42] },
    { at: (x, y, z) => cone(Math.hypot(x, z), y, 43.5, 60, 19.5 + 0.8 * Math.sin(5 * Math.atan2(z, x)), 3, 3), ink: white, snow: true },
  ],
};

function thingImage(name: Thing, snowy: boolean) {
  const parts = SHAPES[name].filter(({ snow }) => snowy || !snow);
  const solid: Distance = (x, y, z) => {
    let near = 1000;
    for (const { at } of parts) near = Math.min(near, at(x, y, z));
    return near;
  };
  const look: Look = (x, y, z, nx, ny, nz) => {
    let found = parts[0];
    let least = 1000;
    for (const part of parts) {
      const near = part.at(x, y, z);
      if (near < least) [least, found] = [near, part];
    }
    if (snowy && !found.snow) return [0, 0, 0, 0];
    const open = clamp(0.4 + solid(x + 7 * nx - 3, y + 7 * ny + 4, z + 7 * nz - 2) / 11, 0.36, 1);
    return [...shaded(found.ink, nx, ny, nz, found.snow ? Math.max(0.72, open) : open), 1];
  };
  return marchImage(THING, LEAN, solid, look, 2);
}

const { width, height, detail } = THING;

/** The first row bare, the second what the snow puts on them. */
export const things = {
  width: THINGS.length * width * detail,
  height: 2 * height * detail,
  quality: 82,
  draw(canvas: SkCanvas) {
    THINGS.forEach((name, i) => {
      canvas.drawImage(thingImage(name, false), i * width * detail, 0);
      if (SHAPES[name].some(({ snow }) => snow)) canvas.drawImage(thingImage(name, true), i * width * detail, height * detail);
    });
  },
};
