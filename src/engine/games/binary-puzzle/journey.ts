import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^Row 1, column 1: /,
  // Along a whole row: that makes more than two alike side by side.
  touch: [
    [40, 400],
    [340, 400],
  ],
  after: /: (nought|one), does not fit/,
};
