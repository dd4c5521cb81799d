import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A greasy plate. 0 of 7 plates in the rack.',
  touch: [
    [150, 520],
    [270, 480],
  ],
  after: 'A greasy plate. 0 of 7 plates in the rack.',
};
