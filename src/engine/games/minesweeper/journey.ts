import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Row 5, column 4: grass',
  touch: [
    [182, 490],
    [230, 490],
  ],
  after: 'Row 5, column 4: 0',
};
