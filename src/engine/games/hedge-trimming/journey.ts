import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A bush in a pot, on its way to two balls: untouched',
  touch: [
    [110, 640],
    [210, 620],
    [310, 640],
  ],
  after: 'A bush in a pot, on its way to two balls: begun',
};
