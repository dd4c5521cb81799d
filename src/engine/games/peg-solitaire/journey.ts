import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Row 3, column 3: the rosy marble',
  touch: [
    [162, 450],
    [250, 450],
  ],
  after: 'Row 3, column 5: the rosy marble',
};
