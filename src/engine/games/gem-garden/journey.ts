import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A bed with 56 bare places',
  // A triangle joins two others.
  touch: [
    [154, 351],
    [206, 351],
  ],
  after: 'A bed with 53 bare places',
};
