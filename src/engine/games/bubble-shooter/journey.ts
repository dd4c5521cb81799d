import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /A chandelier of \d+ bubbles/,
  touch: [
    [206, 660],
    [150, 420],
  ],
  after: /A chandelier of \d+ bubbles/,
};
