import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Rug 1, 0 of 3 thirds clean.',
  touch: [
    [90, 300],
    [150, 360],
    [90, 420],
  ],
  after: /Rug 1, 0 of 3/,
};
