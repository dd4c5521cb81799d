/** A marble set: cold and heavy, with felt underneath, on a board that is stone on wood; and the woollen thread beside it. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { knock, touch } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const table = { t60: 0.28, dark: 1.7, delay: 0.004, seed: 'table' };

/** Felt takes the edge off: first the board answers, low and wide, then very little stone. */
const sets = (hertz) => (random) => {
  const board = [
    [hertz, 0.09, 1],
    [1.72 * hertz, 0.07, 0.7],
    [2.9 * hertz, 0.045, 0.4],
  ];
  const stone = [
    [1240, 0.02, 0.5],
    [2110, 0.014, 0.3],
  ];
  const out = Sound.seconds(0.3)
    .add(knock(board, random, { attack: 0.0035, wide: 0.05 }), 0, 1)
    .add(knock(stone, random, { attack: 0.002, wide: 0.06 }), 0.001, 0.4)
    .add(touch(random, { hertz: 640, q: 0.6, t60: 0.035, level: 0.5, attack: 0.004 }));
  return reverb(filter(out, 'highshelf', 3200, 0.7, -8), table, 0.14);
};

/** The hard rim under the felt touches the marble, when somebody rocks; or two of them touch. */
const knocks = (hertz) => (random) => {
  const stone = [
    [0.46 * hertz, 0.024, 0.5],
    [hertz, 0.034, 1],
    [1.67 * hertz, 0.022, 0.6],
    [2.61 * hertz, 0.012, 0.26],
  ];
  return reverb(filter(Sound.seconds(0.14).add(knock(stone, random, { attack: 0.0007 })), 'lowpass', 6200, 0.6), table, 0.1);
};

/** One twist of wool slips through a ring. */
const slips = (hertz) => (random) => {
  const out = Sound.seconds(0.09);
  for (let n = 0; n < 9; n++) {
    out.add(tap(random, { hertz: hertz * random.range(0.7, 1.5), q: 0.8, t60: 0.009, attack: 0.002 }), 0.004 * n, random.range(0.3, 1));
  }
  return filter(out, 'lowpass', 2600, 0.6);
};

const each = (name, pitches, make, recipe = {}) =>
  Object.fromEntries(pitches.map((hertz, n) => [`${name}-${n}`, { loudness: -22, quality: 2, ...recipe, make: make(hertz) }]));

export const sounds = {
  ...each('marble-set', [148, 166, 136], sets),
  ...each('marble-knock', [1850, 2130, 1690], knocks, { loudness: -24 }),
  ...each('wool-slips', [900, 1080], slips, { loudness: -27 }),
  /** A king falls over: his crown first, then he rolls a little to and fro, and lies. */
  'marble-falls': {
    loudness: -20,
    quality: 2,
    make: (random) => {
      const out = Sound.seconds(1.3).add(sets(128)(random), 0, 1.1).add(knocks(1520)(random), 0.004, 1);
      let at = 0.11;
      for (let n = 0, gap = 0.15; n < 9; n++, gap *= 0.86) {
        out.add(knocks(1500 + 110 * (n % 2) + 14 * n)(random), at, 0.55 * 0.74 ** n);
        at += gap;
      }
      return out;
    },
  },
};

export const heard = {
  'marble-set': 'stone lands, marble on felt',
  'marble-knock': 'stone knocks, marble on marble',
  'wool-slips': 'wool slips, a thread',
  'marble-falls': 'stone falls, rolls to and fro and lies',
};
