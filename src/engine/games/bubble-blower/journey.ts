import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A garden with soap bubbles. Far off there is a wall, and a street',
  touch: [[206, 400]],
  after: 'A garden with soap bubbles. Far off there is a wall, and a street',
};
