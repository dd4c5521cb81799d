import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'An empty plate for dominoes',
  touch: [
    [100, 300],
    [160, 480],
    [300, 500],
  ],
  after: /^A plate with \d+ dominoes in line$/,
};
