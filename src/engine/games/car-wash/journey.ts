import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Car wash, the small red car. 0 of 4 sides shine.',
  touch: [
    [130, 500],
    [290, 520],
  ],
  after: /Car wash, the small red car/,
};
