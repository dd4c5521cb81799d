import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A flower with no words yet',
  // The word “boom”.
  touch: [
    [206, 297],
    [246, 418],
    [166, 418],
    [142, 343],
  ],
  after: 'A flower with 1 petal: boom',
};
