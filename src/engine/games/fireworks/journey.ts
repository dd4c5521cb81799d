/*
 * Plain data: an opening text, three touch points and a pattern.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'An evening sky over a village.',
  touch: [
    [120, 300],
    [300, 260],
    [200, 420],
  ],
  after: /1 rocket tonight/,
};
