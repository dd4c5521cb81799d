/** Flat stones of slate on a thick board, and against each other. */
import { filter } from '../../lib/filters.js';
import { knock, touch } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const table = { t60: 0.28, dark: 1.7, delay: 0.004, seed: 'table' };

/** The board stands on feet, so it answers as a drum would: a deep tone, and the dry click of the stone above it. */
const sets = (hertz) => (random) => {
  const wood = [
    [hertz, 0.1, 1],
    [2.31 * hertz, 0.055, 0.55],
    [3.9 * hertz, 0.03, 0.3],
  ];
  const slate = [
    [2950 + 1.1 * hertz, 0.02, 0.32],
    [4700, 0.012, 0.14],
  ];
  const out = Sound.seconds(0.34)
    .add(knock(wood, random, { attack: 0.0012, wide: 0.05 }))
    .add(knock(slate, random, { attack: 0.0005, wide: 0.08 }))
    .add(touch(random, { hertz: 2300, t60: 0.008, level: 0.25 }));
  return reverb(filter(out, 'highshelf', 5200, 0.7, -5), table, 0.13);
};

/** Two stones touch: small, hard, and dry. */
const chinks = (hertz) => (random) => {
  const slate = [
    [hertz, 0.055, 1],
    [1.63 * hertz, 0.035, 0.5],
    [2.4 * hertz, 0.018, 0.22],
  ];
  const out = Sound.seconds(0.18)
    .add(knock(slate, random, { attack: 0.0006, wide: 0.08 }))
    .add(touch(random, { hertz: 0.5 * hertz, t60: 0.008, level: 0.2 }));
  return reverb(filter(out, 'lowpass', 6600, 0.6), table, 0.1);
};

const each = (name, pitches, make, recipe = {}) =>
  Object.fromEntries(pitches.map((hertz, n) => [`${name}-${n}`, { loudness: -22, quality: 2, ...recipe, make: make(hertz) }]));

export const sounds = {
  ...each('slate-set', [246, 238, 254], sets),
  ...each('slate-chink', [2093, 2140, 2040], chinks, { loudness: -25 }),
  /** The whole board trembles: low, soft, without a beginning. */
  'board-hum': {
    loudness: -26,
    quality: 2,
    make: (random) =>
      filter(
        Sound.seconds(0.5).add(
          knock(
            [
              [196, 0.4, 1],
              [198.5, 0.4, 0.8],
              [392, 0.3, 0.35],
              [588, 0.2, 0.14],
            ],
            random,
            { attack: 0.03, wide: 0.05 },
          ),
        ),
        'lowpass',
        1400,
        0.6,
      ),
  },
};

export const heard = {
  'slate-set': 'stone lands, slate on a thick board',
  'slate-chink': 'stone clinks, slate on slate',
  'board-hum': 'wood hums, a whole board trembles',
};
