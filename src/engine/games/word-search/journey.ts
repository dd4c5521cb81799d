import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  id: 'word-search',
  first: /^In a coat pocket: pencil/,
  // Round "button", in the eighth row.
  touch: [
    [136, 584],
    [370, 584],
  ],
  after: /^In a coat pocket: pencil, string, comb, pebble/,
};
