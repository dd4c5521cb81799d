import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /Oval basin 1, full of water/,
  touch: [[206, 500]],
  after: /The far bell is silent/,
};
