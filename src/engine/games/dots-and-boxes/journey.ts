/*
 * Data for one first move: a spot's name, a touch point and the ending its label should then have.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'a1 to b1',
  touch: [[206, 470]],
  after: /: drawn$/,
};
