import type { Toy } from '@/engine/games/switch-board/toys';
import { at, bat, box, disc, melted, turned, union, without } from './bodies';
import type { Body, Part, Rgb, Skin } from './march';
import { mix, OFF, ON, SLOT, VIOLET } from './switches';

const wood = (colour: Rgb): Skin => ({ colour, shine: 0.34 });
const CREAM = wood(OFF);
const RED = wood(ON);
const BLUE = wood([0.42, 0.55, 0.78]);
const GREEN = wood([0.42, 0.62, 0.42]);
const YELLOW = wood([0.95, 0.74, 0.36]);
const DARK = wood(mix(SLOT, VIOLET, 0.3));
const BRASS: Skin = { colour: [0.86, 0.66, 0.34], shine: 0.8, metal: true };
const STEEL: Skin = { colour: [0.74, 0.74, 0.82], shine: 0.7, metal: true };

const wheel = (x: number, y: number, r: number): Part[] => [
  { body: at(x, y, 0, disc(r, 6, 12, 1.6)), skin: RED },
  { body: at(x, y, 0, disc(r * 0.36, 8, 13.4, 1)), skin: BRASS },
];
const couple = (x: number, y: number): Part => ({ body: bat([x - 4, y, 2], 1.6, [x + 4, y, 2], 1.6), skin: DARK });

const wagon = (skin: Skin, rail: number): Part[] => [
  { body: at(0, rail - 12, 0, box(38, 11, -8, 9, 2.4, 2)), skin },
  { body: at(0, rail - 7, 0, box(40, 3.4, -7, 7, 1.2, 1)), skin: DARK },
  ...wheel(-11, rail - 5, 5),
  ...wheel(11, rail - 5, 5),
  couple(21, rail - 7),
];

const blade =
  (angle: number): Body =>
  (x, y, z) =>
    turned(angle, (u, v, w) => {
      const far = Math.hypot(u / 0.62, v + 15.5) - 13;
      return Math.max(far * 0.6, Math.abs(w - 2 - 0.22 * u) - 1.1);
    })(x, y, z);

const ring =
  (radius: number, thick: number, high: number): Body =>
  (x, y, z) =>
    Math.hypot(Math.hypot(x, y) - radius, z - high) - thick;

const slope = (x: number, y: number, width: number, high: number): Body => {
  const lean = Math.atan2(high, width / 2);
  const [sin, cos] = [Math.sin(lean), Math.cos(lean)];
  return (px, py, pz) => Math.max((Math.abs(px - x) * sin + (y - py) * cos - high * cos) * 1, py - y, Math.abs(pz) - 11);
};

/** Each around the middle of its place. Rails lie at the foot of what runs on them. */
export const TOYS: Record<Toy, () => Part[]> = {
  engine: () => [
    { body: bat([-2, -3, 0], 9, [18, -3, 0], 9), skin: BLUE },
    { body: union(...[3, 12].map((x) => at(x, -3, 0, (u, v, w) => Math.max(Math.abs(u) - 1.1, Math.hypot(v, w) - 9.7)))), skin: BRASS },
    { body: at(-15, -4, 0, without(box(18, 26, -9, 9, 2.4, 2), at(0, -4, 0, box(10, 9, 4, 12, 2, 0.6)))), skin: RED },
    { body: at(-15, -8, 0, box(12, 12, -4, 5, 1, 1)), skin: YELLOW },
    { body: at(-15, -18, 0, box(24, 4, -11, 11, 1.8, 1.6)), skin: DARK },
    {
      body: union(
        bat([16, -10, 0], 2.6, [16, -15, 0], 3.2),
        at(16, -17, 0, (x, y, z) => Math.max(Math.hypot(x, z) - 4.8, Math.abs(y) - 1.8)),
      ),
      skin: DARK,
    },
    { body: bat([6, -11, 0], 2.6, [6, -13, 0], 2.4), skin: BRASS },
    { body: at(2, 9, 0, box(50, 4.6, -8, 8, 1.4, 1)), skin: DARK },
    ...wheel(-15, 13, 7),
    ...wheel(3, 14, 6),
    ...wheel(18, 14, 6),
  ],
  apples: () => [
    ...[-12, -3, 6, 13].map(
      (x, n): Part => ({ body: at(x, -5 - (n % 2), 2 - n, (u, v, w) => Math.hypot(u, v, w) - 6.6), skin: n % 3 === 1 ? GREEN : RED }),
    ),
    ...wagon(YELLOW, 17),
  ],
  fir: () => [
    { body: bat([0, 4, 0], 2, [0, 10, 0], 2), skin: DARK },
    {
      body: union(...[0, 1, 2].map((n) => bat([0, 3 - 9 * n, 0], 11 - 2.6 * n, [0, -7 - 8 * n, 0], 1.4))),
      skin: GREEN,
    },
    ...wagon(CREAM, 22),
  ],
  snail: () => [
    { body: melted(4, bat([-9, 3, 0], 3.4, [11, 3, 0], 3.8), bat([11, 3, 0], 3.6, [14, -5, 0], 3.2)), skin: YELLOW },
    { body: union(bat([13, -7, 2], 0.9, [11.5, -13, 2], 0.9), bat([15, -7, -1], 0.9, [17, -13, -1], 0.9)), skin: YELLOW },
    {
      body: at(-2, -3, 0, (x, y, z) => Math.hypot(x, y, 1.2 * z) - 9.6 + 0.9 * Math.cos(Math.atan2(y, x) - 0.95 * Math.hypot(x, y))),
      skin: RED,
    },
    ...wagon(BLUE, 19),
  ],
  house: () => [
    {
      body: at(0, 9, 0, without(box(27, 26, -9, 9, 1.6, 1.2), ...[-6, 6].map((x) => at(x, -2, 0, box(7, 8, 5, 12, 1, 0.4))))),
      skin: CREAM,
    },
    { body: at(0, 9, 0, box(22, 20, -8, 5.4, 1, 0.6)), skin: DARK },
    { body: at(9, -13, -2, box(5, 13, -3, 3, 1, 0.8)), skin: CREAM },
    { body: slope(0, -3, 36, 17), skin: RED },
  ],
  stand: () => [
    { body: bat([0, -18, 0], 3.4, [0, 9, 0], 4.2), skin: BRASS },
    { body: at(0, 13, 0, (x, y, z) => (Math.hypot(x / 16, y / 5.5, z / 14) - 1) * 5), skin: DARK },
  ],
  rotor: () => [{ body: union(...[0, 1, 2, 3].map((n) => blade((n * Math.PI) / 2))), skin: CREAM }],
  cage: () => [
    { body: union(ring(33, 1.8, 4), ring(22, 0.8, 8), ring(12, 0.8, 10)), skin: BRASS },
    {
      body: union(
        ...Array.from({ length: 12 }, (_, n) => {
          const [x, y] = [Math.cos((n * Math.PI) / 6 + 0.26), Math.sin((n * Math.PI) / 6 + 0.26)];
          return bat([7 * x, 7 * y, 10], 0.7, [33 * x, 33 * y, 4], 0.7);
        }),
      ),
      skin: STEEL,
    },
    { body: disc(7, 8, 13, 2.6), skin: RED },
  ],
  stone: () => [{ body: (x, y, z) => (Math.hypot(x / 11, (y - 0.06 * x) / 7, z / 9) - 1) * 7, skin: wood([0.6, 0.6, 0.66]) }],
  shade: () => [
    {
      body: (x, y, z) => {
        const far = Math.hypot(x, z);
        return Math.max((far - 10 - 0.72 * (y + 15)) * 0.8, y - 14, -15 - y);
      },
      skin: RED,
    },
    { body: bat([0, -14, 0], 4, [0, -18, 0], 2.4), skin: BRASS },
  ],
};
