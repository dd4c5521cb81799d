/** Hard biscuits on a board, their crumbs, and a cup of tea. */
import { filter } from '../../lib/filters.js';
import { bubble, crumple } from '../../lib/grains.js';
import { knock, touch } from '../../lib/instruments.js';
import { air } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const table = { t60: 0.3, dark: 1.6, delay: 0.004, seed: 'table' };

/** Dry and full of holes: it clicks, and hardly rings; the board below answers deeper. */
const biscuit = (hertz) => (random) => {
  const dough = [
    [0.31 * hertz, 0.05, 0.55],
    [hertz, 0.035, 1],
    [1.74 * hertz, 0.022, 0.6],
    [2.9 * hertz, 0.012, 0.3],
  ];
  const out = Sound.seconds(0.24)
    .add(knock(dough, random, { attack: 0.0009, wide: 0.06 }))
    .add(touch(random, { hertz: 3600, t60: 0.009, level: 0.3 }));
  return reverb(filter(out, 'highshelf', 5200, 0.7, -4), table, 0.13);
};

const crumbs = (count) => (random) =>
  reverb(crumple(0.3, count, random, { low: 2600, high: 7200, t60: 0.004, shape: (x) => (1 - x) ** 1.5, spread: 0.3 }), table, 0.1);

/** Small, dense and crystalline: it clicks high, and a few grains come off. */
const sugar = (hertz) => (random) => {
  const lump = [
    [hertz, 0.018, 1],
    [1.58 * hertz, 0.014, 0.7],
    [2.3 * hertz, 0.009, 0.4],
  ];
  const out = Sound.seconds(0.2)
    .add(knock(lump, random, { attack: 0.0006, wide: 0.05 }))
    .add(crumple(0.12, 7, random, { low: 4200, high: 9000, t60: 0.003, shape: (x) => (1 - x) ** 2, spread: 0.2 }), 0.008, 0.3);
  return reverb(out, table, 0.1);
};

/** Air and tea over a lip: it bubbles, climbs, and stops. */
const sip = (random) => {
  const draught = air(
    0.62,
    [
      [0, 900],
      [0.3, 1500],
      [0.62, 2300],
    ],
    [
      [0, 0],
      [0.06, 0.5],
      [0.5, 0.8],
      [0.62, 0],
    ],
    random,
    { q: 1.6 },
  );
  for (let at = 0.05; at < 0.56; at += random.range(0.014, 0.034)) {
    draught.add(bubble(random.logRange(520, 1100) * (1 + at), { length: 0.35 }), at, random.range(0.05, 0.16));
  }
  return reverb(filter(draught, 'lowpass', 4600, 0.6), table, 0.1);
};

const each = (name, values, make, recipe = {}) =>
  Object.fromEntries(values.map((value, n) => [`${name}-${n}`, { loudness: -23, quality: 2, ...recipe, make: make(value) }]));

export const sounds = {
  ...each('biscuit-set', [1180, 1110, 1250], biscuit),
  ...each('biscuit-crumbs', [16, 24], crumbs, { loudness: -31 }),
  ...each('sugar-set', [2350, 2620, 2140], sugar, { loudness: -26 }),
  'tea-sip': { loudness: -27, quality: 2, make: sip },
};

export const heard = {
  'biscuit-set': 'food lands, a hard biscuit',
  'biscuit-crumbs': 'food falls, crumbs',
  'sugar-set': 'sugar lands, a lump',
  'tea-sip': 'water gulps, hot tea',
};
