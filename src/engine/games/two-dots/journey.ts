import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^Row 1, column 1: red/,
  // the red ones at the upper left
  touch: [
    [52, 97],
    [52, 155],
    [112, 155],
  ],
  after: /Row 1 of 30|^Row 1, column 1: (?!red)/,
};
