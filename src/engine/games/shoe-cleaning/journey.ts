import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Left sneaker, under forest mud and leaves.',
  touch: [
    [200, 520],
    [300, 540],
  ],
  after: 'Left sneaker, under forest mud and leaves.',
};
