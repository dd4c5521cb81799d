/*
 * Plain data: opening words, one touch point, and a pattern tied to the start of the text.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'The ships are hidden: begin',
  touch: [[135, 660]],
  after: /^Your tub: 0 misses/,
};
