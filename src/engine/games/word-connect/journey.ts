/*
 * Five touch points in order, between texts counting eight, then seven words.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^8 words to find/,
  // The word “bread”.
  touch: [
    [147, 770],
    [110, 657],
    [206, 587],
    [265, 770],
    [302, 657],
  ],
  after: /^7 words to find/,
};
