import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^In a coat pocket: string, comb/,
  // Round "string", in the second row.
  touch: [
    [89, 303],
    [323, 303],
  ],
  after: /^In a coat pocket: comb, button, marble/,
};
