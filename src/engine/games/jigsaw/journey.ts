import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Picture with 0 of 12 pieces',
  // The upper left corner goes to its place.
  touch: [
    [135, 640],
    [83, 177],
  ],
  after: 'Picture with 1 of 12 pieces',
};
