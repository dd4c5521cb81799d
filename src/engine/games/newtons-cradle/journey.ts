import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Newton’s cradle, five balls, at rest',
  touch: [
    [126, 520],
    [60, 500],
  ],
  after: 'Newton’s cradle, five balls, swinging',
};
