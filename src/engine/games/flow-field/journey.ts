/*
 * Describes a touch across bare clay that should leave one stroke.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Sheet of bare clay',
  touch: [
    [60, 400],
    [200, 340],
    [340, 420],
  ],
  after: /combed with 1 stroke/,
};
