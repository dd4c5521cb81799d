import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^Row 1, column 1: /,
  // round the corner, from violet to violet
  touch: [
    [353, 434],
    [353, 508],
    [279, 508],
  ],
  after: /^Row 5, column 5: violet tube/,
};
