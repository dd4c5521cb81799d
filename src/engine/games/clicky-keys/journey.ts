/*
 * One touch turns the empty sheet into one that reads D.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Keyboard with an empty sheet',
  touch: [[206, 640]],
  after: 'On the sheet: D',
};
