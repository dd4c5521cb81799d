import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^Row 1, column 1: free/,
  touch: [[206, 330]],
  after: /: full$/,
};
