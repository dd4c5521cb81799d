import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'The first tube, steel, Low A',
  touch: [[206, 190]],
  after: 'The first tube, glass, Low A',
};
