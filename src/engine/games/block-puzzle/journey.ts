/*
 * Holds touch points, with label patterns for the start and the result.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^Piece 1: red pair/,
  touch: [
    [80, 508],
    [140, 480],
    [196, 450],
  ],
  after: /The candle has 1 of 12|Row 8, column 1: free/,
};
