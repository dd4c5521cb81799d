import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A basket with 0 stars',
  touch: [[222, 800]],
  after: /A basket with [1-9]\d* stars?/,
};
