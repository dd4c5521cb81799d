import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /Misty window in the rain/,
  touch: [
    [200, 300],
    [220, 420],
  ],
  after: /Misty window in the rain/,
};
