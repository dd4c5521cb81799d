import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A maple leaf on a twig, high up',
  touch: [
    [120, 330],
    [210, 330],
    [330, 330],
  ],
  after: 'A maple leaf on the way down',
};
