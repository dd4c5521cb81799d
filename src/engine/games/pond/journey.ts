import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  id: 'newtons-cradle', // one that is not made yet
  first: 'Pond with 0 flowers',
  touch: [[206, 400]],
  after: 'Pond with 1 flower',
};
