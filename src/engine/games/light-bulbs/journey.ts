import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Lamp 4, off',
  touch: [
    [217, 262],
    [217, 290],
    [217, 325],
  ],
  after: 'Lamp 4, on',
};
