import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /on a floor that tips. Nobody has touched them yet/,
  touch: [
    [206, 715],
    [206, 400],
  ],
  after: /on a floor that tips. (They are bouncing|The way on is open)/,
};
