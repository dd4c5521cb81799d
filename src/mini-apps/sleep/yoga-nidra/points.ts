/** A light on the body: its middle and its radius, in the figure's units. */
type Light = readonly [x: number, y: number, r: number];
type Lights = Readonly<Record<string, readonly Light[]>>;

/** The figure lies on its back, head up: its right side is on the left of the picture. */
export const FIG_W = 100;
export const FIG_H = 240;

const MIDDLE: Lights = {
  crown: [[50, 5.5, 4]],
  forehead: [[50, 9.5, 4.5]],
  'brow-centre': [[50, 13.5, 3.5]],
  eyes: both([45.5, 16.5, 3]),
  ears: both([39.5, 18, 3.5]),
  cheeks: both([45, 21, 3.5]),
  nose: [[50, 19.5, 3]],
  lips: [[50, 24, 3]],
  chin: [[50, 27.5, 3]],
  throat: [[50, 32, 4]],
  head: [[50, 17, 13]],
  heart: [[46, 56, 7]],
  chest: [[50, 53, 12]],
  navel: [[50, 82, 4]],
  belly: [[50, 89, 10]],
  breath: [[50, 87, 10]],
  spine: [
    [50, 48, 6],
    [50, 70, 6],
    [50, 92, 6],
  ],
  back: [
    [50, 55, 18],
    [50, 88, 18],
  ],
  torso: [
    [50, 52, 18],
    [50, 86, 18],
  ],
};

/** The fingers after the thumb are f2 to f5, the toes t1 to t5. */
const RIGHT: Lights = {
  shoulder: [[31, 41, 6]],
  armpit: [[35, 48, 5]],
  upperarm: [[27, 58, 6]],
  elbow: [[24, 77, 5]],
  forearm: [[22, 92, 6]],
  wrist: [[20, 106, 4.5]],
  hand: [[18.5, 117, 6]],
  thumb: [[12.5, 116, 3]],
  f2: [[14.5, 125, 3]],
  f3: [[18, 127.5, 3]],
  f4: [[21.5, 126, 3]],
  f5: [[24, 122.5, 3]],
  blade: [[40, 50, 7]],
  chest: [[41, 53, 7]],
  cheek: [[45, 21, 3.5]],
  brow: [[45.5, 13, 3]],
  eye: [[45.5, 16.5, 3]],
  ear: [[39.5, 18, 3.5]],
  waist: [[37, 84, 6]],
  hip: [[38, 100, 7]],
  thigh: [[41, 128, 9]],
  knee: [[39.5, 160, 6]],
  calf: [[38.5, 186, 7]],
  ankle: [[37.5, 209, 4.5]],
  heel: [[37.5, 216, 4.5]],
  foot: [[34, 222, 6]],
  t1: [[36.5, 233, 2.6]],
  t2: [[34.2, 234.5, 2.4]],
  t3: [[32, 234, 2.4]],
  t4: [[29.8, 232.5, 2.3]],
  t5: [[27.8, 230, 2.2]],
  toes: [[32, 233, 5]],
  arm: [
    [27, 58, 9],
    [23, 85, 9],
    [19, 112, 9],
  ],
  leg: [
    [41, 125, 12],
    [39, 165, 11],
    [37, 205, 10],
  ],
};

function mirrored([x, y, r]: Light): Light {
  return [FIG_W - x, y, r];
}

function both(...right: Light[]): Light[] {
  return [...right, ...right.map(mirrored)];
}

const sides = Object.entries(RIGHT).flatMap(([name, lights]) => [
  [`r-${name}`, lights] as const,
  [`l-${name}`, lights.map(mirrored)] as const,
]);

/** The lights of each part of the body that the practice names: six at the most. */
export const POINTS: Lights = { ...MIDDLE, arms: both(...RIGHT.arm), legs: both(...RIGHT.leg), ...Object.fromEntries(sides) };

/** The feelings that light the whole body from behind, in their own colours. */
export const MOODS: Readonly<Record<string, string>> = {
  body: '#C99A6A',
  heavy: '#4F5F7A',
  light: '#EDE6D6',
  warm: '#F2A65E',
  cool: '#7FB8D4',
};
