import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Pond with 0 flowers',
  touch: [[206, 400]],
  after: 'Pond with 1 flower',
};
