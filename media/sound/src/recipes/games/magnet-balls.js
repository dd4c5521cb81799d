/** Steel beads of five millimetres, which pull each other. */
import { filter } from '../../lib/filters.js';
import { knock, touch } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const tray = { t60: 0.2, dark: 1.5, delay: 0.003, seed: 'clay tray' };

/** They meet quickly, and stay together: a bright tick that is damped at once, and a small tone by which one hears the chain grow. */
const tick = (random) => {
  const note = 1318.5;
  const out = Sound.seconds(0.16)
    .add(touch(random, { hertz: 6100, q: 0.9, t60: 0.004, level: 0.5, attack: 0.0003 }))
    .add(
      knock(
        [
          [note, 0.085, 0.5],
          [2.74 * note, 0.03, 0.36],
          [5.1 * note, 0.012, 0.3],
          [420, 0.03, 0.26],
        ],
        random,
        { attack: 0.0004, wide: 0.08 },
      ),
    );
  return reverb(filter(out, 'highshelf', 7600, 0.7, -5), tray, 0.1);
};

export const sounds = Object.fromEntries([0, 1, 2, 3].map((n) => [`bead-tick-${n}`, { loudness: -25, quality: 2, make: tick }]));

export const heard = { 'bead-tick': 'metal clicks, a small magnet leaps on, E6' };
