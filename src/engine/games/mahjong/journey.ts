import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^7 characters, row 1/,
  // Taken up, it is named.
  touch: [[299, 237]],
  after: /^7 characters, row 1/,
};
