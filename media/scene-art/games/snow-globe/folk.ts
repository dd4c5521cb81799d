import type { SkCanvas } from '@shopify/react-native-skia';
import { FOLK, type Folk, LEAN, SHAPES_OF_FOLK } from '@/engine/games/snow-globe/looks';
import { clamp } from '@/kit/numbers/random';
import { cone, type Distance, type Look, marchImage } from '../../shared/solids/cast';
import { box, shaded, type Three } from './house';
import { ball, type Part, pole, post } from './things';

/** Both sides of a body at once. */
const twice =
  (one: Distance): Distance =>
  (x, y, z) =>
    one(Math.abs(x), y, z);

const white: Three = [0.9, 0.915, 0.95];
const wood: Three = [0.55, 0.36, 0.27];
const dark: Three = [0.25, 0.24, 0.34];
const red: Three = [0.84, 0.33, 0.32];
const carrot: Three = [0.96, 0.52, 0.2];
const brown: Three = [0.66, 0.51, 0.43];
const rust: Three = [0.93, 0.49, 0.24];
const cream: Three = [0.97, 0.92, 0.86];

const snowman: Part[] = [
  { at: (x, y, z) => Math.min(ball(0, 11, 0, 13.5)(x, y, z), ball(0, 29, 0, 10)(x, y, z), ball(0, 44, 0, 7.6)(x, y, z)), ink: white },
  { at: twice(ball(2.8, 46.6, -6.6, 1.1)), ink: dark },
  { at: (x, y, z) => Math.min(ball(0, 33, -9.6, 1.2)(x, y, z), ball(0, 27.5, -10.1, 1.2)(x, y, z)), ink: dark },
  { at: (x, y, z) => Math.min(pole(9, 31, 0, 20, 39, -2, 0.9)(x, y, z), pole(-9, 31, 0, -20, 35, -2, 0.9)(x, y, z)), ink: wood },
  { at: (x, y, z) => Math.hypot(Math.hypot(x, z) - 7, (y - 37.5) * 0.9) - 2.3, ink: red },
  { at: pole(5, 36, -6, 7, 26, -9.5, 2), ink: red },
  { at: (x, y, z) => Math.min(post(50, 51.6, 8.4, 0.7)(x, y, z), post(50, 60, 5.4)(x, y, z)), ink: dark },
];

const hareHead = (y: number, z: number): Part[] => [
  { at: ball(0, y, z, 4.3), ink: brown },
  { at: twice(ball(2.9, y + 1.2, z - 2.6, 0.95)), ink: dark },
  { at: ball(0, y - 1.6, z - 3.1, 2), ink: cream },
];

const hare: Part[] = [
  { at: (x, y, z) => Math.hypot(x, (y - 6.5) * 0.95, (z - 2.5) * 0.8) - 6.3, ink: brown },
  { at: twice(ball(4.2, 4, 4, 4.2)), ink: brown },
  { at: twice(pole(2.2, 6, -3.4, 2.2, 1.2, -5.4, 1.5)), ink: cream },
  { at: ball(0, 5, 10.5, 2.7), ink: white },
  ...hareHead(13.5, -4),
  { at: twice(pole(1.7, 17, -3, 2.7, 26, -1, 1.5)), ink: brown },
];

/** All of them look at the viewer, and stand on their feet. */
const SHAPES: Record<Folk, Part[]> = {
  snowman: [...snowman, { at: pole(0, 44, -7, 2.5, 43, -14.5, 1.35), ink: carrot }],
  robbed: snowman,
  sledge: [
    { at: twice(pole(7, 2, 16, 7, 2, -13, 1.2)), ink: dark },
    { at: twice(pole(7, 2, -13, 7, 8, -18, 1.2)), ink: dark },
    { at: (x, y, z) => Math.min(...[-6.5, 0, 6.5].map((at) => box(x - at, y - 8, z - 1, 2.5, 1.2, 16, 0.8))), ink: [0.83, 0.55, 0.34] },
    { at: (x, y, z) => Math.min(box(x, y - 5, z - 10, 7.4, 3, 1.4, 0.6), box(x, y - 5, z + 9, 7.4, 3, 1.4, 0.6)), ink: wood },
  ],
  hare,
  thief: [...hare, { at: pole(-6.5, 11.6, -7.6, 5, 11.2, -8.2, 1.5), ink: carrot }],
  leaping: [
    { at: pole(0, 8, 6, 0, 11, -5, 5), ink: brown },
    { at: twice(pole(3.4, 7, 7, 3.2, 2, 14, 1.9)), ink: brown },
    { at: twice(pole(2, 8, -7, 2, 4.4, -13, 1.4)), ink: cream },
    { at: ball(0, 11, 11.5, 2.6), ink: white },
    ...hareHead(14.5, -10),
    { at: twice(pole(1.7, 17.5, -8, 2.4, 20.5, 0, 1.5)), ink: brown },
  ],
  fox: [
    { at: pole(0, 11.5, 7, 0, 12, -6, 4.6), ink: rust },
    { at: ball(0, 11, -7, 4.3), ink: cream },
    { at: ball(0, 17, -10, 4.5), ink: rust },
    { at: pole(0, 15.6, -12.5, 0, 14.6, -17, 1.8), ink: cream },
    { at: ball(0, 15, -18.4, 1.1), ink: dark },
    { at: twice(ball(2.6, 17.8, -13.4, 0.85)), ink: dark },
    { at: twice((x, y, z) => cone(Math.hypot(x - 3, (z + 9) * 1.6), y, 19.5, 25.5, 2.5, 0.3, 0.3)), ink: rust },
    { at: twice(pole(2.8, 9, -6, 2.8, 1.4, -8.5, 1.5)), ink: dark },
    { at: twice(pole(2.8, 9, 7, 2.8, 1.4, 5, 1.5)), ink: dark },
    { at: pole(0, 12, 11, 0, 8.5, 20, 3.6), ink: rust },
    { at: pole(0, 8.2, 21, 0, 7.4, 24.5, 2.5), ink: cream },
  ],
  curled: [
    { at: (x, y, z) => Math.hypot(Math.hypot(x, z) - 7.6, (y - 4.4) * 1.05) - 5, ink: rust },
    { at: (x, y, z) => Math.hypot(x, (y - 3) * 1.5, z) - 8.6, ink: rust },
    { at: ball(-5, 7.4, -8, 4.1), ink: rust },
    { at: pole(-2, 6.6, -10.6, 2.6, 5.2, -11.6, 1.7), ink: cream },
    { at: (x, y, z) => cone(Math.hypot(x + 7.4, (z + 7) * 1.4), y, 9.6, 14.6, 2.2, 0.3, 0.3), ink: rust },
    { at: (x, y, z) => cone(Math.hypot(x + 3.2, (z + 6.4) * 1.4), y, 10, 15, 2.2, 0.3, 0.3), ink: rust },
    { at: pole(4.4, 4.2, -10.2, 8.6, 4.4, -7.4, 3.5), ink: cream },
  ],
  walker: [
    { at: (x, y, z) => cone(Math.hypot(x, z), y, 4, 24, 7.6, 3.6, 1.6), ink: [0.24, 0.53, 0.58] },
    { at: twice(pole(2.8, 4, 0, 2.8, 1.6, -1.6, 2)), ink: dark },
    { at: ball(0, 28, 0, 4.5), ink: [0.96, 0.78, 0.66] },
    { at: (x, y, z) => Math.max(ball(0, 28.6, 0.4, 5.1)(x, y, z), 29.4 - y + 0.25 * z), ink: red },
    { at: ball(0, 35, 0.6, 1.9), ink: cream },
    { at: (x, y, z) => Math.hypot(Math.hypot(x, z) - 3.6, y - 23.6) - 1.7, ink: cream },
    { at: pole(5, 20, 0, 9.4, 14.6, -4.4, 1.7), ink: [0.24, 0.53, 0.58] },
    { at: pole(-5, 20, 0, -8, 12.6, 1, 1.7), ink: [0.24, 0.53, 0.58] },
    { at: (x, y, z) => cone(Math.hypot(x - 10, z + 5.6), y, 7.4, 12.6, 2.1, 1.7, 0.5), ink: [1, 0.86, 0.5] },
  ],
};

function folkImage(name: Folk, turn: number) {
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  const parts = SHAPES[name];
  const own =
    (f: Distance): Distance =>
    (x, y, z) =>
      f(x * cos + z * sin, y, z * cos - x * sin);
  const solid = own((x, y, z) => Math.min(...parts.map(({ at }) => at(x, y, z))));
  const look: Look = (x, y, z, nx, ny, nz) => {
    const near = parts.map(({ at }) => own(at)(x, y, z));
    const { ink } = parts[near.indexOf(Math.min(...near))];
    const open = clamp(0.45 + solid(x + 5 * nx - 2, y + 5 * ny + 3, z + 5 * nz - 1.5) / 8, 0.42, 1);
    return [...shaded(ink, nx, ny, nz, open), 1];
  };
  return marchImage(FOLK, LEAN, solid, look, 3);
}

const { width, height, detail, turns } = FOLK;

/** Whoever has a front is shown from all sides: a row for each. */
export const folk = {
  width: turns * width * detail,
  height: SHAPES_OF_FOLK.length * height * detail,
  quality: 55,
  draw(canvas: SkCanvas) {
    SHAPES_OF_FOLK.forEach((name, row) => {
      for (let n = 0; n < turns; n++)
        canvas.drawImage(folkImage(name, (2 * Math.PI * n) / turns), n * width * detail, row * height * detail);
    });
  },
};
