import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /An open jar, full of slime/,
  touch: [
    [110, 410],
    [110, 300],
  ],
  after: /slime on a plate/,
};
