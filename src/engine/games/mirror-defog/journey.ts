import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A steamed mirror',
  touch: [
    [140, 300],
    [260, 330],
  ],
  after: 'A steamed mirror with a drawing',
};
