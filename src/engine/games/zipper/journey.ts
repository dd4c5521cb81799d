/*
 * Describes one straight downward drag, with the label before and after it.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A jacket: 0 of 8 zips open',
  touch: [
    [206, 188],
    [206, 420],
    [206, 640],
    [206, 914],
  ],
  after: 'A jacket: 1 of 8 zips open',
};
