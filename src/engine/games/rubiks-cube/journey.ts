import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^Front: all green/,
  // The upper row is pushed to the right.
  touch: [
    [110, 350],
    [240, 385],
  ],
  after: /^Front: all orange/,
};
