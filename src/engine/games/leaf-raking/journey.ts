/*
 * Two touch points on the lawn, with captions before and after.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A lawn, full of leaves',
  touch: [
    [120, 400],
    [200, 560],
  ],
  after: 'A lawn, raked in part',
};
