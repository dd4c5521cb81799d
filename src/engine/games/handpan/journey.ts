import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Tap where the light steps.',
  touch: [[206, 480]],
  after: 'Handpan, 1 note this evening',
};
