/** Smooth seeds, as hard as nuts, in hollows of wood. */
import { filter } from '../../lib/filters.js';
import { knock, touch } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const table = { t60: 0.25, dark: 1.7, delay: 0.004, seed: 'table' };

/** A seed of two grams in a thick board: the hollow has a short, dull tone, the shell a bright one that is gone at once. */
const seed = (hertz, random) => {
  const wood = [
    [hertz, 0.06, 1],
    [1.83 * hertz, 0.035, 0.5],
    [4.4 * hertz, 0.012, 0.35],
  ];
  return Sound.seconds(0.2)
    .add(knock(wood, random, { attack: 0.0006, wide: 0.08 }))
    .add(touch(random, { hertz: 3400, t60: 0.006, level: 0.2 }));
};

const drop = (hertz) => (random) => reverb(filter(seed(hertz, random), 'highshelf', 5200, 0.7, -5), table, 0.12);

/** A hand closes round some of them: they click against each other and scrape the wood. */
const scoop = (count) => (random) => {
  const out = Sound.seconds(0.42);
  for (let n = 0; n < count; n++) {
    out.add(seed(random.range(900, 1600), random), 0.015 + 0.21 * (n / count) ** 0.8 + random.range(0, 0.02), random.range(0.3, 0.9));
  }
  return reverb(filter(out, 'lowpass', 6200, 0.6), table, 0.1);
};

export const sounds = {
  ...Object.fromEntries([610, 655, 575].map((hertz, n) => [`seed-wood-${n}`, { loudness: -24, quality: 2, make: drop(hertz) }])),
  ...Object.fromEntries([7, 9].map((count, n) => [`seeds-scoop-${n}`, { loudness: -24, quality: 2, make: scoop(count) }])),
};

export const heard = {
  'seed-wood': 'wood lands, a smooth seed in a hollow',
  'seeds-scoop': 'wood rattles, a handful of seeds',
};
