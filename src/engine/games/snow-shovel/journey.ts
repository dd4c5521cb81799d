import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A snowy path to a door: untouched',
  touch: [
    [206, 800],
    [206, 700],
  ],
  after: 'A snowy path to a door: begun',
};
