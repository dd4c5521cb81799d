import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A plate with sauce. 0 of 7 pieces in the rack.',
  touch: [
    [150, 520],
    [270, 480],
  ],
  after: 'A plate with sauce. 0 of 7 pieces in the rack.',
};
