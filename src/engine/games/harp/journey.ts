import type { Journey } from '../../shared/stage/journey';

export const journey: Journey = {
  first: 'Sweep over the strings.',
  touch: [
    [60, 420],
    [330, 380],
  ],
  after: "Harp, Pachelbel's Canon, 1 of 17 chords",
};
