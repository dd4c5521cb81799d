import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  id: 'word-search',
  first: /^In a coat pocket: thimble/,
  // Round "marble", in the seventh row.
  touch: [
    [89, 537],
    [323, 537],
  ],
  after: /^In a coat pocket: thimble, comb, button/,
};
