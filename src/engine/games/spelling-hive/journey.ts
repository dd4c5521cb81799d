import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Jar, empty',
  // One letter, tapped, waits for the next.
  touch: [[206, 660]],
  after: 'Delete',
};
