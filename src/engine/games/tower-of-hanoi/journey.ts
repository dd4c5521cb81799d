import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Left peg: ring 1, 2, 3',
  // Pulled straight across, the peg is a bow.
  touch: [
    [78, 660],
    [334, 660],
  ],
  after: 'Left peg: ring 2, 3',
};
