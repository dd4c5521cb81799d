import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'The other tub: hide all, and begin',
  touch: [[135, 660]],
  after: /^Your tub: 0 corks/,
};
