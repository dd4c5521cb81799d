/*
 * Pairs one touch with the words expected before and after it.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Strike a bar, then another.',
  touch: [[182, 480]],
  after: 'Marimba, 1 stroke',
};
