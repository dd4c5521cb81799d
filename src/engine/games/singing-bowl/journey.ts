import type { Journey } from '../../shared/stage/journey';

/** Once round the rim, and a little further. */
const round = Array.from({ length: 15 }, (_, n) => [206 + 146 * Math.cos(n / 2), 500 + 93 * Math.sin(n / 2)] as const);

export const journey: Journey = {
  first: /Singing bowl, empty, 0 rounds circled/,
  touch: round,
  after: /Singing bowl, empty, (one round|\d+ rounds) circled/,
};
