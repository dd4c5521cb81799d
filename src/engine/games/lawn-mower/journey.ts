import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A lawn: the grass is tall',
  touch: [
    [30, 700],
    [30, 560],
    [30, 420],
  ],
  after: 'A lawn: mown in part',
};
