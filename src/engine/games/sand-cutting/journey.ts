import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Sand castle 1, in one piece',
  touch: [[206, 640]],
  after: 'Sand castle 1, in 2 pieces',
};
