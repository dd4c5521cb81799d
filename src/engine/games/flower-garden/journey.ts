/*
 * One upward stroke, with the meadow's label before and after.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Meadow without flowers',
  touch: [
    [200, 720],
    [210, 600],
    [190, 480],
  ],
  after: /Meadow, 1 flower/,
};
