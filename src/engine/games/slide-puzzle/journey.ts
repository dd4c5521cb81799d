import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Row 3, column 3: the gap',
  // A whole column moves down.
  touch: [[324, 240]],
  after: 'Row 1, column 3: the gap',
};
