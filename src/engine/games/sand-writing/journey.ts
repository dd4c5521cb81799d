import type { Journey } from '../../shared/stage/journey';

/** What is written is gone after a reload; a shell that was moved is not. */
export const journey: Journey = {
  first: 'Beach with smooth sand, and a starfish',
  touch: [
    [330, 732],
    [200, 600],
  ],
  after: 'Beach with smooth sand, and a starfish',
};
