/** Iron that burns at the end of a wire. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const lake = { t60: 1.1, dark: 1.7, delay: 0.03, seed: 'evening by a lake' };

export const sounds = {
  /** Hundreds of small sparks a second: a fizz with a grain, soft enough for half a minute. */
  'sparkler-burns': {
    loudness: -27,
    quality: 1,
    repeats: true,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1.9), hump(2300, 2), random, 1).scale(0.05);
      for (let n = 0; n < 330; n++)
        out.add(
          tap(random, { hertz: random.logRange(1100, 4200), q: 1.3, t60: 0.005 + 0.008 * random.next() }),
          1.9 * random.next(),
          random.range(0.12, 1) ** 2,
        );
      return filter(out, 'lowpass', 4600, 0.6);
    },
  },
  /** The flame gets hold of it. */
  'sparkler-catches': {
    loudness: -23,
    quality: 2,
    make: (random) => {
      const out = Sound.seconds(1.3);
      const rush = shapedNoise(Sound.seconds(0.9), hump(1500, 2), random, 1);
      const level = keys(rush.length, [
        [0, 0],
        [0.05, 1],
        [0.25, 0.45],
        [0.9, 0],
      ]);
      rush.each((signal) => {
        for (let i = 0; i < signal.length; i++) signal[i] *= level[i];
      });
      out.add(rush.left, 0, 0.16);
      for (let n = 0; n < 70; n++)
        out.add(tap(random, { hertz: random.logRange(900, 3600), q: 1.2, t60: 0.012 }), 0.9 * random.next() ** 1.6, random.range(0.2, 1));
      return reverb(filter(out, 'lowpass', 4200, 0.6), lake, 0.12);
    },
  },
};

export const heard = {
  'sparkler-burns': 'fire fizzes, a sparkler',
  'sparkler-catches': 'fire catches, a sparkler',
};
