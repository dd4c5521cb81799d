import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Twinkle, Twinkle, 0 of 42 notes played',
  touch: [[206, 800]],
  after: 'Twinkle, Twinkle, 1 of 42 notes played',
};
