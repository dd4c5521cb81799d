/*
 * Two touch points, with the pool's label expected before and after.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A pool with 10 leaves',
  touch: [
    [200, 300],
    [210, 330],
  ],
  after: /A pool with \d+ (leaf|leaves)/,
};
