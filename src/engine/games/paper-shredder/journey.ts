import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /A blank sheet stands in a shredder with an empty box/,
  touch: [
    [206, 260],
    [206, 640],
  ],
  after: /1 sheet in its box/,
};
