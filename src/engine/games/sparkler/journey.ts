import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A jetty by a lake. A candle, and sparklers in a pot',
  touch: [[206, 400]],
  after: 'A jetty by a lake. A candle, and sparklers in a pot',
};
