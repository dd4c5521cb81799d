import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^Kaleidoscope: .* 0 stars of 3 in the window/,
  touch: [[206, 500]],
  after: /^Kaleidoscope: .* 1 star of 3 in the window/,
};
