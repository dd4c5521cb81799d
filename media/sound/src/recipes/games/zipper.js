/** A zip: single teeth under a slow hand, and many under a quick one. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const cloth = { t60: 0.18, dark: 1.8, delay: 0.003, seed: 'jacket' };

/** Brass in the mouth of a slider: a small blow, and a smaller one as it leaves. */
const tooth = (random, by, soft = 1) => {
  const rows = [
    [620 * by, 0.018, 0.5],
    [1750 * by, 0.016, 1],
    [3050 * by, 0.012, 0.5 * soft],
    [4600 * by, 0.006, 0.2 * soft],
  ];
  return knock(rows, random, { attack: 0.0007, wide: 0.05 });
};

const single = (by) => (random) =>
  reverb(
    Sound.seconds(0.08)
      .add(tooth(random, by), 0, 1)
      .add(tooth(random, 1.2 * by), 0.012, 0.3),
    cloth,
    0.07,
  );

/** Teeth in the recording, and its seconds. */
const TEETH = 24;
const LASTS = 0.6;

export const sounds = {
  'zip-tooth-0': { quality: 2, loudness: -24, make: single(1) },
  'zip-tooth-1': { quality: 2, loudness: -24, make: single(1.07) },
  'zip-tooth-2': { quality: 2, loudness: -24, make: single(0.94) },
  /** Forty teeth a second, none like the last, and the cloth that rubs along. */
  'zip-run': {
    loudness: -23,
    quality: 2,
    repeats: true,
    make: (random) => {
      const out = shapedNoise(Sound.ring(LASTS), hump(2100, 2.2), random, 0.05);
      for (let n = 0; n < TEETH; n++)
        out
          .add(tooth(random, random.range(0.95, 1.06), 0.7), (LASTS * n) / TEETH + random.range(0, 0.003), random.range(0.75, 1.1))
          .add(tap(random, { hertz: 900, q: 1.2, t60: 0.012 }), (LASTS * n) / TEETH + 0.006, 0.16);
      return filter(out, 'highshelf', 4200, 0.7, -6);
    },
  },
};

export const heard = {
  'zip-tooth': 'metal clicks, one tooth of a zip',
  'zip-run': 'metal runs, a zip, 40 teeth a second',
};
