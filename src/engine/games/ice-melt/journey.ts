import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'A block of ice. Something is in it.',
  touch: [
    [180, 420],
    [230, 440],
  ],
  after: 'A block of ice, melting. Something is in it.',
};
