/** A pressure washer on stone, wood and metal; moss that tears off; brown water in a drain. Its loops follow the hand. */
import { filter } from '../../lib/filters.js';
import { bubble, scatter, tap } from '../../lib/grains.js';
import { hump, shapedNoise, slope } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const loop = { loudness: -25, quality: 1, repeats: true };
const yard = { t60: 0.35, dark: 1.2, delay: 0.007, seed: 'yard' };

/** A hard jet is nearly white; what it hits adds its own body to it. */
const jet = (body) => ({
  ...loop,
  make: (random) => shapedNoise(Sound.ring(1), (hertz) => 0.5 * slope(-3, 700, 7500)(hertz) + body(hertz), random, 0.8),
});

/** The grate over a drain rings a little, and below it there is a pipe. */
const gurgle = (low) => (random) => {
  const out = Sound.seconds(0.7);
  for (let n = 0; n < 15; n++) {
    const at = 0.5 * random.next() ** 1.2;
    out.add(
      bubble(random.logRange(low, 3.4 * low), { rise: random.range(0.03, 0.16), length: 1.2 }),
      at,
      random.range(0.15, 0.8),
      random.range(-0.3, 0.3),
    );
  }
  return reverb(filter(out, 'lowpass', 1700, 0.7), { t60: 0.5, dark: 1.5, delay: 0.004, seed: 'pipe' }, 0.3);
};

export const sounds = {
  'jet-stone': jet((hertz) => 0.7 * hump(2600, 1.8)(hertz)),
  /** Planks lie hollow. */
  'jet-wood': jet((hertz) => 1.3 * hump(330, 0.7)(hertz) + 0.7 * hump(880, 0.9)(hertz)),
  /** Plates ring, each part of them in its own tone. */
  'jet-metal': jet((hertz) => [410, 1090, 1730, 2890, 4210].reduce((sum, tone, n) => sum + (4.2 - 0.5 * n) * hump(tone, 0.035)(hertz), 0)),
  /** Wet tufts that lose their hold: many small soft tears. */
  'moss-tears': {
    ...loop,
    make: (random) => {
      const out = Sound.ring(1);
      scatter(out, random, 190, (at) => {
        const tuft = tap(random, { hertz: random.logRange(500, 3200), q: 1.1, t60: random.range(0.005, 0.03) });
        out.add(tuft, at, Math.min(3, random.wait(1)), random.range(-0.3, 0.3));
      });
      return reverb(out, yard, 0.1);
    },
  },
  'drain-gurgle-0': { loudness: -25, make: gurgle(190) },
  'drain-gurgle-1': { loudness: -25, make: gurgle(240) },
  'drain-gurgle-2': { loudness: -25, make: gurgle(160) },
};

export const heard = {
  'jet-stone': 'water jets, on stone',
  'jet-wood': 'water jets, on hollow planks',
  'jet-metal': 'water jets, on plates that ring',
  'moss-tears': 'earth tears, wet moss',
  'drain-gurgle': 'water gurgles, in a drain',
};
