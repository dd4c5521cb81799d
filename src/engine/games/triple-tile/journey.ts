import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'sun, row 5, column 4',
  touch: [[180, 445]],
  after: 'On the shelf: sun. Put it back',
};
