/*
 * One touch, with the label expected before and after it.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A round bottle without sand',
  touch: [[206, 740]],
  after: /A round bottle with \w+/,
};
