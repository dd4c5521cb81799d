/*
 * Gives one touch point and the texts before and after it.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A thin window.',
  touch: [[206, 420]],
  after: 'A thin window, cracked.',
};
