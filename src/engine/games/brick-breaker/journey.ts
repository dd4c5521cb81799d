import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /A wall of \d+ bricks/,
  touch: [
    [206, 780],
    [240, 780],
  ],
  after: /A wall of \d+ bricks/,
};
