import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^Row 1, column 1: /,
  // A tap beside another: whatever is given there, one of both is an empty plot.
  touch: [[60, 300]],
  after: /: one floor/,
};
