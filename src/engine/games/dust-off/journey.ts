/*
 * Pairs two points with patterns for the tray's wording, untouched and half brushed.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /A tray of sand\. Something lies in it\./,
  touch: [
    [120, 330],
    [300, 350],
  ],
  after: /A tray of sand, half brushed aside\./,
};
