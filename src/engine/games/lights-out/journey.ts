/*
 * Gives one touch and the window labels expected before and after it.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^Floor 3, window 1: /,
  touch: [[206, 560]],
  after: /^Floor 2, window 2: dark/,
};
