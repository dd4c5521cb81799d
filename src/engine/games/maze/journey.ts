import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^Up: \d steps to a fork/,
  // Let go in a hurry, the hat walks on to the next fork.
  touch: [
    [218, 645],
    [218, 590],
  ],
  after: /^Left: \d steps to the gate/,
};
