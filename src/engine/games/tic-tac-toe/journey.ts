/*
 * Holds a touch and field labels, as `describe` writes them, around it.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'The very middle: empty',
  touch: [[206, 400]],
  after: /: your stick$/,
};
