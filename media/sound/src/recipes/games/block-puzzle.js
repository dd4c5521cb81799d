/** Blocks of wax on wood: dull, for wax swallows what is high. Molten, it drips into the candle. */
import { filter } from '../../lib/filters.js';
import { bubble, tap } from '../../lib/grains.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const room = { t60: 0.3, dark: 1.1, delay: 0.004, seed: 'candle' };

/** The block itself hardly rings; the board under it does, a little. */
const knock = (hertz) => (random) => {
  const out = Sound.seconds(0.26)
    .add(tap(random, { hertz, q: 3.2, t60: 0.075, attack: 0.0016 }), 0, 2.6)
    .add(tap(random, { hertz: 2.3 * hertz, q: 2.2, t60: 0.03, attack: 0.001 }), 0.001, 0.9)
    .add(tap(random, { hertz: 0.52 * hertz, q: 1.5, t60: 0.06, attack: 0.002 }), 0, 1.6);
  return reverb(filter(out, 'lowpass', 1900, 0.6), room, 0.1);
};

const drip = (hertz) => (random) => {
  const out = Sound.seconds(0.2)
    .add(bubble(hertz * random.range(0.98, 1.02), { rise: 0.1, length: 0.5 }), 0.004, 0.8)
    .add(tap(random, { hertz: 420, q: 1, t60: 0.02, attack: 0.002 }), 0, 0.7);
  return reverb(filter(out, 'lowpass', 1500, 0.6), room, 0.12);
};

export const sounds = {
  'wax-knock-0': { loudness: -22, mono: true, make: knock(300) },
  'wax-knock-1': { loudness: -22, mono: true, make: knock(336) },
  'wax-knock-2': { loudness: -22, mono: true, make: knock(272) },
  'wax-drip-0': { loudness: -26, mono: true, make: drip(520) },
  'wax-drip-1': { loudness: -26, mono: true, make: drip(610) },
  'wax-drip-2': { loudness: -26, mono: true, make: drip(455) },
  /** A row gives way: a breath of warmth, and air that slips out of the wax. */
  'wax-softens': {
    loudness: -27,
    quality: 1,
    make: (random) => {
      const out = shapedNoise(Sound.seconds(1.5), hump(420, 1.6), random, 1);
      out.each((signal) => {
        for (let i = 0; i < signal.length; i++) {
          const t = i / RATE;
          signal[i] *= 0.5 * Math.min(1, t / 0.4) ** 2 * Math.exp(-2.6 * Math.max(0, t - 0.4)) * Math.min(1, (1.5 - t) / 0.2);
        }
      });
      for (let n = 0; n < 9; n++)
        out.add(bubble(random.logRange(240, 620), { rise: 0.16, length: 0.7 }), 0.3 + 0.9 * random.next(), 0.16 * random.next());
      return filter(out, 'lowpass', 1200, 0.6);
    },
  },
};

export const heard = {
  'wax-knock': 'wax knocks, dull',
  'wax-drip': 'wax drips, into a candle',
  'wax-softens': 'wax melts, a breath of warmth',
};
