import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Drum a steady beat. Somebody is listening.',
  touch: [[206, 710]],
  after: 'Drum, 1 stroke, 0 friends at the fire',
};
