import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /A ball of foam with a face, red and tight/,
  touch: [[206, 500]],
  after: /A ball of foam with a face/,
};
