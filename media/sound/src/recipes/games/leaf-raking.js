/** Dry leaves: a few before a rake, a hundred of them, and a dog who leaps into all at once. */
import { filter } from '../../lib/filters.js';
import { crumple, scatter, tap } from '../../lib/grains.js';
import { drift, hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const loop = { loudness: -26, quality: 1, repeats: true, mono: true };
const garden = { t60: 0.3, dark: 1.3, delay: 0.012, seed: 'leaf lawn' };

/** Stiff blades that rub and click; the more there are, the lower and closer together. */
const dry = (seconds, hertz, clicks, hush) => (random) => {
  const out = shapedNoise(Sound.ring(seconds), hump(hertz, 1.8), random, hush);
  out.scale(drift(out.length, 8, random, 0.4).map((value) => Math.max(0.25, 1 + 0.55 * value)));
  scatter(out, random, clicks, (at) =>
    out.add(
      tap(random, { hertz: random.logRange(0.5 * hertz, 2.1 * hertz), q: random.range(0.8, 2.2), t60: random.logRange(0.003, 0.016) }),
      at,
      1.5 * random.next() ** 2,
    ),
  );
  return filter(out, 'lowpass', 6500, 0.6);
};

export const sounds = {
  'leaf-whisper': { ...loop, loudness: -29, make: dry(1.7, 3100, 70, 0.25) },
  'leaf-rush': { ...loop, make: dry(2.1, 1700, 330, 0.75) },
  /** A thud in something soft, and then it comes down everywhere. */
  'leaf-leap': {
    loudness: -23,
    make: (random) => {
      const out = crumple(2.9, 620, random, { low: 700, high: 5200, t60: 0.011, shape: (x) => (1 - x) ** 2.2 + 0.06, spread: 0.9 });
      const rush = shapedNoise(Sound.seconds(1.1), hump(1300, 1.9), random, 0.8);
      rush.scale(
        keys(rush.length, [
          [0, 0],
          [0.05, 1],
          [0.3, 0.45],
          [1.1, 0],
        ]),
      );
      out.add(rush, 0, 1.3).add(tap(random, { hertz: 120, q: 0.8, t60: 0.16, attack: 0.003 }), 0, 7);
      return reverb(filter(out, 'lowpass', 6000, 0.6), garden, 0.14);
    },
  },
};

export const heard = {
  'leaf-whisper': 'leaf rustles, a few dry ones under a rake',
  'leaf-rush': 'leaf rushes, a hundred dry ones under a rake',
  'leaf-leap': 'leaf bursts, somebody leaps into a heap',
};
