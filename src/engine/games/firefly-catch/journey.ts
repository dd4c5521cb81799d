/*
 * Describes the garden before and after one touch at 320, 800.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'An open jar and a cold lantern, fireflies about',
  touch: [[320, 800]],
  after: 'An open jar and a warm lantern, fireflies about',
};
