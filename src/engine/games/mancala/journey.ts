/*
 * Expects hollow 2, named 3, to end in the store: 2 + 4 = 6.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Your hollow 3: 4 seeds, ends in your store',
  touch: [[141, 381]],
  after: 'Your hollow 3: empty',
};
