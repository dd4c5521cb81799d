/*
 * Gives the words before, three touches, and a pattern for the words after.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Balloons before a white wall',
  touch: [
    [120, 420],
    [360, 400],
    [330, 230],
  ],
  after: /Balloons before a wall, /,
};
