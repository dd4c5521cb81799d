/** Three small bells on posts in the open, the highest hill with the largest. */
import { bell } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';

const valley = { t60: 2.2, dark: 2, delay: 0.09, seed: 'three hills' };

export const sounds = Object.fromEntries(
  [1174.7, 987.8, 784].map((hertz, n) => [
    `hill-bell-${n}`,
    { loudness: -23, quality: 1, mono: true, pitch: hertz, make: (random) => reverb(bell(hertz, random, 0.45, 1.9), valley, 0.16) },
  ]),
);

export const heard = {
  'hill-bell': 'metal rings, small bells in the open, three pitches',
};
