import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^Row 1, column 1: empty/,
  // A slide on the first cell rolls its numbers.
  touch: [
    [60, 300],
    [60, 262],
  ],
  after: /^Row \d, column 1: 1/,
};
