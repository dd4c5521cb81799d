import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Hourglass for 1 minute. All the sand has run',
  touch: [
    [90, 250],
    [300, 200],
    [350, 420],
    [330, 600],
  ],
  after: /^Hourglass for 1 minute. .* left$/,
};
