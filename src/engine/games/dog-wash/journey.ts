/*
 * Holds two touch points, with the same words before and after.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'The brown dog, muddy.',
  touch: [
    [160, 420],
    [250, 430],
  ],
  after: 'The brown dog, muddy.',
};
