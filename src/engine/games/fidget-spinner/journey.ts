import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /1 spinner on the axle, at rest/,
  touch: [
    [206, 300],
    [330, 380],
  ],
  after: /1 spinner on the axle, 1 turning/,
};
