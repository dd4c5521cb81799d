/** Lacquered discs on a board, and a crown of thin brass. */
import { filter } from '../../lib/filters.js';
import { knock, touch } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const table = { t60: 0.3, dark: 1.6, delay: 0.004, seed: 'table' };

/** A flat disc of lacquered wood: it has one clear tone of its own, so that a row of hops climbs. */
const discs = (hertz) => (random) => {
  const wood = [
    [0.5 * hertz, 0.05, 0.5],
    [hertz, 0.11, 1],
    [2.42 * hertz, 0.045, 0.36],
    [4.1 * hertz, 0.018, 0.2],
  ];
  const out = Sound.seconds(0.34)
    .add(knock(wood, random, { attack: 0.0012, wide: 0.05 }))
    .add(touch(random, { hertz: 1900, t60: 0.012, level: 0.28 }));
  return reverb(filter(out, 'highshelf', 4200, 0.7, -5), table, 0.14);
};

/** One tooth of the crown on the board. Brass this thin rings, but its maker has dampened it with lacquer. */
const teeth = (hertz) => (random) => {
  const brass = [
    [0.54 * hertz, 0.06, 0.3],
    [hertz, 0.16, 1],
    [1.52 * hertz, 0.12, 0.6],
    [2.33 * hertz, 0.06, 0.3],
  ];
  return reverb(filter(Sound.seconds(0.24).add(knock(brass, random, { attack: 0.0008 })), 'lowpass', 6800, 0.6), table, 0.12);
};

const each = (name, pitches, make, recipe = {}) =>
  Object.fromEntries(pitches.map((hertz, n) => [`${name}-${n}`, { loudness: -22, quality: 2, ...recipe, make: make(hertz) }]));

export const sounds = {
  ...each('lacquer-set', [392, 389, 395], discs),
  ...each('crown-tooth', [2480, 2610, 2390], teeth, { loudness: -25 }),
};

export const heard = {
  'lacquer-set': 'wood lands, a lacquered disc on a board',
  'crown-tooth': 'metal clinks, thin brass',
};
