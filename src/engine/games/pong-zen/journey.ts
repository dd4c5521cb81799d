import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Table tennis with a bear, who waits for you',
  touch: [[206, 800]],
  after: /Table tennis with a bear/,
};
