/** Balls of rubber on clay and wood: full ones that thud, and small hard ones that ping. */
import { filter } from '../../lib/filters.js';
import { knock, touch } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const box = { t60: 0.22, dark: 1.4, delay: 0.003, seed: 'deep box' };

/** Rubber stays on the ground for some milliseconds: a round blow without an edge. The air in a large one rings along, and its pitch falls. */
const thud = (hertz) => (random) => {
  const skin = [
    [hertz, 0.13, 1],
    [1.72 * hertz, 0.08, 0.5],
    [2.9 * hertz, 0.04, 0.22],
  ];
  const out = Sound.seconds(0.3)
    .add(knock(skin, random, { attack: 0.003, wide: 0.05 }))
    .add(touch(random, { hertz: 900, t60: 0.014, level: 0.3, attack: 0.0015 }));
  return reverb(filter(out, 'lowpass', 3600, 0.6), box, 0.12);
};

/** A small hard one leaves at once, and its skin sings for a moment. */
const ping = (hertz) => (random) => {
  const skin = [
    [hertz, 0.09, 0.9],
    [2.28 * hertz, 0.07, 0.45],
    [3.9 * hertz, 0.025, 0.22],
    [290, 0.05, 0.35],
  ];
  const out = Sound.seconds(0.22)
    .add(knock(skin, random, { attack: 0.0012, wide: 0.08 }))
    .add(touch(random, { hertz: 2600, t60: 0.006, level: 0.22 }));
  return reverb(filter(out, 'highshelf', 5200, 0.7, -5), box, 0.14);
};

export const sounds = {
  ...Object.fromEntries([152, 163, 144].map((hertz, n) => [`rubber-thud-${n}`, { loudness: -21, quality: 2, make: thud(hertz) }])),
  ...Object.fromEntries([905, 955, 868].map((hertz, n) => [`rubber-ping-${n}`, { loudness: -24, quality: 2, make: ping(hertz) }])),
};

export const heard = {
  'rubber-thud': 'rubber bounces, a large ball on clay',
  'rubber-ping': 'rubber bounces, a small hard ball',
};
