/*
 * Four touches from side to side should turn settled snow into falling snow.
 */
import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: /1 house, 1 lit window. The snow has settled/,
  touch: [
    [110, 420],
    [330, 400],
    [90, 420],
    [330, 400],
  ],
  after: /Snow is falling/,
};
