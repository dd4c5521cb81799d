/** Balls of steel on strings, in a frame of steel on a foot of wood. */
import { filter } from '../../lib/filters.js';
import { knock, touch } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const room = { t60: 0.4, dark: 1.3, delay: 0.005, seed: 'study' };

/** Two balls touch for a tenth of a millisecond: a bright click. The frame gives it a note, softly, and the wood a body. */
const clack = (hard) => (random) => {
  const note = 784;
  const out = Sound.seconds(0.5)
    .add(touch(random, { hertz: 4300, q: 0.7, t60: 0.007, level: 0.5 * hard, attack: 0.0003 }))
    .add(
      knock(
        [
          [5230, 0.03, 0.42 * hard],
          [3170, 0.045, 0.36],
          [2.76 * note, 0.16, 0.2],
          [note, 0.36, 0.3],
          [214, 0.06, 0.34],
        ],
        random,
        { attack: 0.0004, wide: 0.1 },
      ),
    );
  return reverb(filter(out, 'highshelf', 7200, 0.7, -5), room, 0.09);
};

export const sounds = Object.fromEntries(
  [1, 0.9, 1.12, 0.8].map((hard, n) => [`cradle-clack-${n}`, { loudness: -23, quality: 2, make: clack(hard) }]),
);

export const heard = { 'cradle-clack': 'metal knocks, balls of steel on strings, G5' };
