import { bar, box, cut, disc, type Form, join, ring } from '../../shared/forms/forms';

/** All finds lie in a field of the same size, in points, and are painted with so many pixels for each. */
export const FIELD = { x: -112, y: -112, width: 330, height: 480, detail: 1.5 };

/** What a find does once it is bright. */
export type Deed =
  | 'turns'
  | 'rings'
  | 'blows'
  | 'pulls'
  | 'whistles'
  | 'plays'
  | 'chimes'
  | 'ticks'
  | 'booms'
  | 'opens'
  | 'sings'
  | 'mirrors'
  | 'jingles'
  | 'presses';

export type Find = {
  name: string;
  deed: Deed;
  body: Form;
  /** What stands out from it, or is pressed in, and how far. */
  relief: readonly (readonly [Form, number])[];
  /** How far its edge is round, and how far in its height still grows: flat things are flat after a few points. */
  round: number;
  flat: number;
  /** Where it hangs from; others lean or stand. */
  hook?: readonly [x: number, y: number];
  /** Where it does it: its jaw, poles, spout or mouth. */
  mouth: readonly [x: number, y: number];
};

/** Which way the spanner's handle points, in radians from the right, downwards. */
const POINTS = 1.08;
const along = (far: number, turn = POINTS): [number, number] => [far * Math.cos(turn), far * Math.sin(turn)];

const spanner: Find = {
  name: 'spanner',
  deed: 'turns',
  body: cut(
    join(disc(...along(-2), 88), box(...along(196), 176, 30, 16, POINTS), 58),
    // the jaw stands a little askew, as on every spanner
    box(...along(-74, POINTS - 0.262), 98, 35, 20, POINTS - 0.262),
    9,
  ),
  relief: [[box(...along(214), 104, 14, 14, POINTS), -4.5]],
  round: 27,
  flat: 7,
  mouth: [-29, -31],
};

const bell: Find = {
  name: 'bell',
  deed: 'rings',
  body: join(
    join(ring(54, -58, 22, 8), bar(54, -32, 11, 54, 0, 14), 8),
    join(join(cut(bar(54, 46, 46, 54, 200, 96), box(54, 330, 200, 110, 4), 8), bar(-44, 212, 12, 152, 212, 12), 14), disc(54, 236, 21), 3),
    10,
  ),
  relief: [
    [bar(-10, 74, 3, 118, 74, 3), 5],
    [bar(-22, 178, 3, 130, 178, 3), 5],
  ],
  round: 78,
  flat: 52,
  hook: [54, -82],
  mouth: [54, 236],
};

const FAN = [54, 130] as const;
const BLADES = [0.3, 1.87, 3.44, 5.01].map((turn) =>
  bar(FAN[0], FAN[1], 13, FAN[0] + 84 * Math.cos(turn), FAN[1] + 84 * Math.sin(turn), 43),
);

/** It runs the more freely, the less rust is on it: then one gives it a push, and holds still. */
const fan: Find = {
  name: 'fan',
  deed: 'blows',
  body: join(
    BLADES.reduce((all, blade) => join(all, blade, 3)),
    disc(...FAN, 33),
    4,
  ),
  relief: [
    [disc(...FAN, 28), 9],
    [disc(...FAN, 9), -5],
    ...[0.3, 1.87, 3.44, 5.01].map(
      (turn) =>
        [
          bar(
            FAN[0] + 40 * Math.cos(turn + 0.2),
            FAN[1] + 40 * Math.sin(turn + 0.2),
            2.5,
            FAN[0] + 108 * Math.cos(turn + 0.14),
            FAN[1] + 108 * Math.sin(turn + 0.14),
            2.5,
          ),
          5,
        ] as const,
    ),
  ],
  round: 30,
  flat: 11,
  hook: FAN,
  mouth: [54, 240],
};

const magnet: Find = {
  name: 'magnet',
  deed: 'pulls',
  body: join(
    cut(ring(54, 56, 74, 33), box(54, 170, 200, 114, 1), 1),
    join(bar(-20, 56, 33, -20, 196, 33), bar(128, 56, 33, 128, 196, 33)),
    2,
  ),
  relief: [
    [box(-20, 204, 40, 26, 2), -5],
    [box(128, 204, 40, 26, 2), -5],
  ],
  round: 30,
  flat: 12,
  hook: [54, -40],
  mouth: [54, 226],
};

const kettle: Find = {
  name: 'kettle',
  deed: 'whistles',
  body: join(
    join(join(box(44, 216, 104, 84, 72), box(44, 292, 84, 12, 6), 10), bar(128, 210, 26, 184, 130, 11), 26),
    join(join(bar(44, 130, 46, 44, 134, 46), disc(44, 74, 14), 12), cut(ring(44, 120, 96, 9), box(44, 230, 160, 90, 2), 2), 3),
    6,
  ),
  relief: [
    [bar(-40, 146, 2.5, 128, 146, 2.5), 5],
    [bar(-42, 282, 2.5, 130, 282, 2.5), 4],
  ],
  round: 76,
  flat: 56,
  mouth: [190, 120],
};

const bugle: Find = {
  name: 'bugle',
  deed: 'plays',
  body: join(
    join(bar(-84, 70, 10, 120, 70, 11), cut(bar(98, 70, 11, 196, 70, 72), box(290, 70, 84, 140, 2), 5), 26),
    join(cut(box(30, 122, 92, 52, 50), box(30, 122, 72, 32, 31), 3), join(box(-98, 70, 8, 17, 6), bar(-92, 70, 12, -70, 70, 9), 6), 2),
    5,
  ),
  relief: [
    [bar(-30, 58, 2.5, -30, 82, 2.5), 4],
    [bar(66, 56, 2.5, 66, 84, 2.5), 4],
  ],
  round: 22,
  flat: 18,
  hook: [30, 60],
  mouth: [208, 70],
};

/** Where its tubes hang, and how far down they reach: the longest sounds lowest. */
export const TUBES = [
  [-46, 226],
  [4, 200],
  [54, 176],
  [104, 154],
  [154, 134],
] as const;

const chime: Find = {
  name: 'wind chime',
  deed: 'chimes',
  body: TUBES.map(([x, low]) => join(bar(x, -10, 3, x, 24, 3), bar(x, 34, 14, x, low, 14), 3)).reduce(
    (all, tube) => join(all, tube),
    join(
      join(ring(54, -70, 12, 5), join(bar(54, -58, 3, -44, -14, 3), bar(54, -58, 3, 152, -14, 3)), 4),
      bar(-56, -12, 12, 164, -12, 12),
      4,
    ),
  ),
  relief: [[bar(-50, 52, 2, 158, 52, 2), -3]],
  round: 15,
  flat: 14,
  hook: [54, -82],
  mouth: [54, 200],
};

const pendulum: Find = {
  name: 'pendulum',
  deed: 'ticks',
  body: join(
    join(join(ring(54, -66, 15, 7), bar(54, -48, 8, 54, 150, 8), 6), box(54, 30, 26, 34, 12), 10),
    join(disc(54, 196, 76), bar(54, 268, 9, 54, 296, 5), 8),
    8,
  ),
  relief: [
    [ring(54, 196, 54, 3), 5],
    [disc(54, 196, 20), 6],
  ],
  round: 40,
  flat: 20,
  hook: [54, -82],
  mouth: [54, 250],
};

/** Struck, it shakes its rust off. */
const gong: Find = {
  name: 'gong',
  deed: 'booms',
  body: join(disc(54, 142, 124), join(bar(54, -76, 5, -16, 46, 5), bar(54, -76, 5, 124, 46, 5), 3), 4),
  relief: [
    [ring(54, 142, 100, 4), 6],
    [ring(54, 142, 66, 1.5), -3],
    [disc(54, 142, 36), 13],
  ],
  round: 34,
  flat: 13,
  hook: [54, -82],
  mouth: [54, 250],
};

/** From where its shackle goes into it, down. */
export const SHUT = 105;

/** Oil creeps under its rust, if one lets it. */
const padlock: Find = {
  name: 'padlock',
  deed: 'opens',
  body: join(
    join(box(54, 212, 102, 98, 34), box(54, 212, 88, 106, 22), 6),
    join(cut(ring(54, 58, 60, 17), box(54, 172, 200, 100, 1), 1), join(bar(-6, 56, 17, -6, 128, 17), bar(114, 56, 17, 114, 128, 17)), 1),
    1,
  ),
  relief: [
    [box(54, 212, 84, 80, 20), -3.5],
    [disc(54, 196, 31), 6],
    [join(disc(54, 188, 11), bar(54, 194, 4, 54, 216, 8), 2), -16],
  ],
  round: 44,
  flat: 24,
  mouth: [54, 304],
};

const TEETH = Array.from({ length: 17 }, (_, n) => box(4 - 0.05 * n, 58 + 17 * n, 7, 7, 0.6, Math.PI / 4));

/** Its blade wants long strokes. */
const saw: Find = {
  name: 'saw',
  deed: 'sings',
  body: join(
    cut(
      TEETH.reduce(
        (all, tooth) => cut(all, tooth, 0.5),
        cut(cut(box(54, 190, 50, 164, 5), box(166, 240, 60, 260, 2, -0.13), 1), box(54, 20, 90, 14, 1), 1),
      ),
      disc(76, 330, 4),
    ),
    cut(join(box(54, -22, 62, 46, 24), bar(2, 20, 14, 92, 20, 14), 8), box(54, -24, 34, 19, 17), 5),
    2,
  ),
  relief: [
    [cut(join(box(54, -22, 62, 46, 24), bar(2, 20, 14, 92, 20, 14), 8), box(54, -24, 34, 19, 17), 5), 9],
    [disc(20, 20, 5), -5],
    [disc(76, 20, 5), -5],
  ],
  round: 12,
  flat: 5,
  hook: [54, -44],
  mouth: [54, 300],
};

/** Breathed on, it takes a shine at once. */
const spoon: Find = {
  name: 'spoon',
  deed: 'mirrors',
  body: join(
    join(cut(disc(54, -58, 20), disc(54, -64, 7), 3), bar(54, -40, 10, 54, 160, 6.5), 16),
    join(box(54, 244, 74, 92, 73), disc(54, 268, 76), 30),
    34,
  ),
  relief: [
    [bar(54, -34, 2.5, 54, 60, 1.5), -3],
    [join(box(54, 246, 63, 81, 62), disc(54, 268, 65), 30), -4],
  ],
  round: 74,
  flat: 50,
  hook: [54, -74],
  mouth: [54, 330],
};

const BELLS = [
  [54, 4, 45],
  [54, 108, 55],
  [54, 232, 66],
] as const;

/** Swung, they shake their rust off. */
const bells: Find = {
  name: 'string of bells',
  deed: 'jingles',
  body: BELLS.map(([x, y, r]) => disc(x, y, r)).reduce(
    (all, one) => join(all, one, 7),
    join(ring(54, -68, 13, 5), bar(54, -52, 7, 54, 170, 9), 6),
  ),
  relief: BELLS.flatMap(([x, y, r]) => [
    [bar(x - 1.2 * r, y - 2, 2, x + 1.2 * r, y - 2, 2), 5] as const,
    [join(bar(x, y + 0.34 * r, 2.5, x, y + 1.1 * r, 3.5), disc(x, y + 0.32 * r, 0.13 * r), 2), -15] as const,
  ]),
  round: 58,
  flat: 46,
  hook: [54, -82],
  mouth: [54, 296],
};

/** Rubbed quickly it gets hot, and what is on it cracks off. */
const iron: Find = {
  name: 'flat iron',
  deed: 'presses',
  body: join(
    join(cut(join(box(88, 250, 100, 50, 16), bar(-74, 296, 12, 34, 252, 48), 20), box(54, 340, 220, 34, 1), 3), box(52, 300, 138, 9, 8), 3),
    join(join(bar(30, 206, 12, 22, 136, 10), bar(146, 206, 12, 150, 136, 10), 2), bar(0, 124, 20, 168, 124, 20), 9),
    8,
  ),
  relief: [
    [box(52, 286, 150, 3, 2), -5],
    [bar(6, 124, 14, 162, 124, 14), 6],
    [disc(104, 246, 20), 4],
  ],
  round: 44,
  flat: 26,
  mouth: [-30, 262],
};

export const FINDS: readonly Find[] = [spanner, bell, fan, magnet, kettle, gong, bugle, padlock, chime, saw, bells, pendulum, iron, spoon];
export const findAt = (round: number) => FINDS[round % FINDS.length];
