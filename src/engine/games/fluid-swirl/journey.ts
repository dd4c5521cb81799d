import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /Ink in clear syrup: three drops/,
  touch: [
    [120, 300],
    [300, 420],
    [120, 560],
  ],
  after: /Stirred ink in syrup/,
};
