import type { Lying } from './pieces';
import { SHAPES } from './shapes';

/** A figure is one way to lay the seven, in their order; any other way that fills it is as good. */
export type Figure = {
  name: string;
  lying: readonly Lying[];
  /** How it goes off. */
  gait: 'waddles' | 'sails' | 'pours' | 'leaps';
  /** All others are carried over the water. */
  swims?: boolean;
};

const R = Math.SQRT2;

export const SWAN: Figure = {
  name: 'swan',
  swims: true,
  gait: 'waddles',
  lying: [
    [2, 4 / 3, 0],
    [4, 2 / 3, 4],
    [2 / 3, 2 / 3, 7],
    [-1, -7 / 3, 0],
    [6 - R / 3, -R / 3, 3],
    [0, -3, 1],
    [0.5, -1.5, 0],
  ],
};

const BOAT: Figure = {
  name: 'boat',
  swims: true,
  gait: 'sails',
  lying: [
    [2 * R + (2 * R) / 3, (-2 * R) / 3, 5],
    [2 * R - (2 * R) / 3, (-2 * R) / 3, 3],
    [2 * R + 2 / 3, -2 * R - 2 / 3, 5],
    [R - R / 3, R / 3, 1],
    [2 * R + R / 3, R / 3, 7],
    [1.5 * R, R / 2, 0],
    [3 * R, R / 2, 1],
  ],
};

const TEAPOT: Figure = {
  name: 'teapot',
  gait: 'pours',
  lying: [
    [(2 * R) / 3, (2 * R) / 3, 7],
    [(4 * R) / 3, (4 * R) / 3, 3],
    [R, -R / 3, 0],
    [R, -R - 2 / 3, 4],
    [2 * R + R / 3, R + R / 3, 7],
    [2.5 * R, R / 2, 0],
    [-0.5, 0.9, 0, true],
  ],
};

const SWIM = ['fish', 'goose', 'whale', 'seal', 'steamer', 'bottle', 'buoy', 'tortoise', 'parrot'];

/** In the order in which they come. */
export const FIGURES: readonly Figure[] = [
  SWAN,
  BOAT,
  TEAPOT,
  ...Object.entries(SHAPES).map(
    ([name, lying]): Figure => ({ name, lying, gait: name === 'fish' ? 'leaps' : 'waddles', swims: SWIM.includes(name) }),
  ),
];
