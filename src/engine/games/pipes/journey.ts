/*
 * Expects one touch to turn a level pipe upright, judged by its label.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /^Row 2, column 3: opens right, left/,
  touch: [[250, 330]],
  after: /^Row 2, column 3: opens up, down/,
};
