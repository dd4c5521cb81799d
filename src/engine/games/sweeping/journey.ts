import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Kitchen floor: 300 bits on the floor',
  touch: [
    [160, 330],
    [160, 500],
    [160, 700],
  ],
  after: /Kitchen floor: \d+ bits on the floor/,
};
