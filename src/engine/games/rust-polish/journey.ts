import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A rusty spanner.',
  touch: [
    [150, 420],
    [230, 430],
  ],
  after: 'A spanner, partly polished.',
};
