/** What his stars join into: points from its middle, a height being 1, and the lines between them. */
type Sign = { name: string; points: readonly (readonly [x: number, y: number])[]; ways: readonly (readonly number[])[] };

/** Nothing was to blame on the first day: it was all your hand. */
const HAND: Sign = {
  name: 'a hand',
  points: [
    [-0.22, 0.55],
    [-0.38, 0.3],
    [-0.72, 0.08],
    [-0.3, 0.06],
    [-0.33, -0.42],
    [-0.11, -0.08],
    [-0.03, -0.56],
    [0.08, -0.08],
    [0.27, -0.45],
    [0.25, 0],
    [0.5, -0.24],
    [0.36, 0.24],
    [0.2, 0.55],
  ],
  ways: [[0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 0]],
};

const ALARM: Sign = {
  name: 'an alarm clock',
  points: [
    [0.16, -0.34],
    [0.38, -0.1],
    [0.38, 0.2],
    [0.16, 0.44],
    [-0.16, 0.44],
    [-0.38, 0.2],
    [-0.38, -0.1],
    [-0.16, -0.34],
    [0, 0.05],
    [0, -0.18],
    [0.17, 0.13],
    [0.42, -0.46],
    [-0.42, -0.46],
  ],
  ways: [
    [0, 1, 2, 3, 4, 5, 6, 7, 0],
    [9, 8, 10],
    [0, 11, 1],
    [7, 12, 6],
  ],
};

const MILK: Sign = {
  name: 'a glass of milk',
  points: [
    [-0.36, -0.3],
    [0.36, -0.3],
    [0.25, 0.55],
    [-0.25, 0.55],
    [-0.31, 0.05],
    [0.31, 0.05],
    [0.2, -0.56],
    [0.5, -0.64],
  ],
  ways: [
    [0, 4, 3, 2, 5, 1, 0],
    [4, 5],
    [5, 6, 7],
  ],
};

const KEY: Sign = {
  name: 'a key',
  points: [
    [-0.9, 0],
    [-0.74, -0.27],
    [-0.46, -0.27],
    [-0.3, 0],
    [-0.46, 0.27],
    [-0.74, 0.27],
    [0.42, 0],
    [0.86, 0],
    [0.42, 0.3],
    [0.86, 0.36],
  ],
  ways: [
    [0, 1, 2, 3, 4, 5, 0],
    [3, 6, 7, 9],
    [6, 8],
  ],
};

const CUP: Sign = {
  name: 'a cup of coffee',
  points: [
    [-0.56, -0.08],
    [0.34, -0.08],
    [0.2, 0.55],
    [-0.42, 0.55],
    [0.64, 0],
    [0.58, 0.28],
    [0.27, 0.36],
    [-0.16, -0.24],
    [-0.04, -0.42],
    [-0.18, -0.6],
  ],
  ways: [
    [0, 1, 6, 2, 3, 0],
    [1, 4, 5, 6],
    [7, 8, 9],
  ],
};

export function signOf(round: number) {
  'worklet';
  return round === 0 ? HAND : [ALARM, MILK, KEY, CUP][round % 4];
}
