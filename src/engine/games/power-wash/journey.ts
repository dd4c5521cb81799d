/*
 * Gives the opening label, two touch points and the label expected afterwards.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Power wash, the patio. 0 of 8 parts clean.',
  touch: [
    [60, 260],
    [340, 262],
  ],
  after: /Power wash, the patio/,
};
