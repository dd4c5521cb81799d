import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Air hockey. Feather waits for you to begin',
  touch: [
    [206, 760],
    [206, 480],
  ],
  after: /Air hockey against Feather. You have \d, they have \d/,
};
