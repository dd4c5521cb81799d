/*
 * Describes a first stroke, with the isle's spoken label before and after it.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^Row 1, column 2: wants 3, has 0/,
  touch: [
    [166, 280],
    [332, 280],
  ],
  after: /^Row 1, column 2: wants 3, has 1/,
};
