/*
 * Holds an opening text, a three-point touch and a pattern for afterwards.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Darkness, a moon, and a torch',
  touch: [
    [110, 680],
    [200, 700],
    [300, 690],
  ],
  after: /1 sweep of light/,
};
