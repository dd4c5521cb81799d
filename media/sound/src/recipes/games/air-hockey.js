/** A puck of hard clay on its air: cracks against a mallet, knocks against the rim, and soft posts that throw it back. */
import { filter } from '../../lib/filters.js';
import { knock, touch } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const hall = { t60: 0.4, dark: 1.2, delay: 0.006, seed: 'hall with a table' };

/** Two hard things part at once. The hollow table below rings along, deeply. */
const crack = (hertz) => (random) => {
  const body = [
    [hertz, 0.05, 1],
    [1.53 * hertz, 0.035, 0.6],
    [2.71 * hertz, 0.02, 0.4],
    [0.17 * hertz, 0.12, 0.5],
  ];
  const out = Sound.seconds(0.3)
    .add(knock(body, random, { attack: 0.0006, wide: 0.06 }))
    .add(touch(random, { hertz: 3400, t60: 0.008, level: 0.4 }));
  return reverb(filter(out, 'highshelf', 6000, 0.7, -6), hall, 0.12);
};

/** The rim is long and thick: duller, with more of the table. */
const rim = (hertz) => (random) => {
  const body = [
    [hertz, 0.07, 1],
    [2.2 * hertz, 0.04, 0.5],
    [0.31 * hertz, 0.14, 0.7],
  ];
  const out = Sound.seconds(0.34)
    .add(knock(body, random, { attack: 0.0012, wide: 0.1 }))
    .add(touch(random, { hertz: 1700, t60: 0.01, level: 0.3 }));
  return reverb(filter(out, 'lowpass', 5200, 0.6), hall, 0.14);
};

export const sounds = {
  ...Object.fromEntries([1240, 1330, 1180].map((hertz, n) => [`puck-crack-${n}`, { loudness: -22, quality: 2, make: crack(hertz) }])),
  ...Object.fromEntries([520, 560, 492].map((hertz, n) => [`puck-rim-${n}`, { loudness: -22, quality: 2, make: rim(hertz) }])),
};

export const heard = {
  'puck-crack': 'clay cracks, a puck against a mallet',
  'puck-rim': 'clay knocks, a puck against a thick rim',
};
