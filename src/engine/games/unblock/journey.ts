/*
 * One push by touch, between two labels worded as `nameOf` does.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^The red block, row 3, columns 1 to 2/,
  touch: [
    [357, 430],
    [357, 330],
  ],
  after: /^Short block, column 6, rows [12] to/,
};
