import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /Nothing thrown yet/,
  touch: [
    [190, 600],
    [230, 480],
    [300, 560],
    [200, 520],
  ],
  after: /Thrown: \d, \d/,
};
