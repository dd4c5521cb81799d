import type { Colour } from '@/kit/numbers/colour';

/** Each side is there in three kinds: eighteen in all. */
export const KINDS = 3;

/** What a life asks of the hand; then the first again, in another order. */
const TWISTS = ['plain', 'plain', 'plain', 'through', 'wound', 'folds'] as const;
export type Twist = (typeof TWISTS)[number];
export const twistOf = (life: number): Twist => {
  'worklet';
  return TWISTS[life % TWISTS.length];
};

/** The block's lives have three colours each, from 0 to 1: its body, what one presses, and plates. */
export const LIVES: readonly (readonly [Colour, Colour, Colour])[] = [
  [
    [0.69, 0.85, 0.79],
    [0.93, 0.54, 0.52],
    [0.07, 0.48, 0.46],
  ],
  [
    [0.9, 0.55, 0.51],
    [0.98, 0.9, 0.74],
    [0.11, 0.42, 0.47],
  ],
  [
    [0.2, 0.56, 0.56],
    [0.98, 0.76, 0.4],
    [0.84, 0.9, 0.85],
  ],
  [
    [0.95, 0.82, 0.58],
    [0.25, 0.58, 0.6],
    [0.86, 0.47, 0.38],
  ],
  [
    [0.56, 0.6, 0.82],
    [0.98, 0.84, 0.62],
    [0.26, 0.28, 0.5],
  ],
  [
    [0.66, 0.4, 0.5],
    [0.98, 0.8, 0.52],
    [0.95, 0.9, 0.86],
  ],
];
