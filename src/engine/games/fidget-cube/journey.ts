import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A block with 6 sides: 0 of 6 answered deeper',
  touch: [[91, 498]],
  after: 'A block with 6 sides: 1 of 6 answered deeper',
};
