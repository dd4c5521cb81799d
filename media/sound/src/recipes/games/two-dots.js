/** Knitting: wooden needles, thread that slips off glazed balls, and wool round a neck. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const room = { t60: 0.28, dark: 1, delay: 0.004, seed: 'wool' };

/** Two thin sticks of beech: short and dry, the second touch right after the first. */
const click = (hertz) => (random) => {
  const out = Sound.seconds(0.12)
    .add(tap(random, { hertz, q: 7, t60: 0.022, attack: 0.0005 }), 0, 2)
    .add(tap(random, { hertz: 1.9 * hertz, q: 6, t60: 0.012 }), 0.0006, 0.8)
    .add(tap(random, { hertz: 1.12 * hertz, q: 7, t60: 0.016 }), random.range(0.016, 0.024), 0.7);
  return reverb(filter(out, 'lowpass', 4200, 0.6), room, 0.08);
};

/** A glazed ball rolls into a hollow of porcelain. */
const sits = (hertz) => (random) => {
  const out = Sound.seconds(0.22);
  for (const [at, force] of [
    [0, 1],
    [0.05, 0.35],
    [0.078, 0.14],
  ]) {
    out
      .add(tap(random, { hertz, q: 14, t60: 0.05, attack: 0.0007 }), at, 1.6 * force)
      .add(tap(random, { hertz: 0.42 * hertz, q: 2, t60: 0.03, attack: 0.001 }), at, 1.4 * force);
  }
  return reverb(filter(out, 'lowpass', 3400, 0.6), room, 0.1);
};

/** Soft noise with a hump, which swells and goes. */
const hush =
  (seconds, hertz, { octaves, flutter }) =>
  (random) => {
    const out = shapedNoise(Sound.seconds(seconds), hump(hertz, octaves), random, 0.6);
    out.each((signal) => {
      for (let i = 0; i < signal.length; i++) {
        const t = i / RATE / seconds;
        const fibre = 0.75 + 0.25 * Math.sin(2 * Math.PI * flutter * t * seconds * (1 + 0.4 * t));
        signal[i] *= 0.6 * fibre * Math.sin(Math.PI * t ** 0.6) ** 2;
      }
    });
    return filter(out, 'lowpass', 3000, 0.6);
  };

export const sounds = {
  'needle-click-0': { loudness: -25, mono: true, make: click(1450) },
  'needle-click-1': { loudness: -25, mono: true, make: click(1630) },
  'needle-click-2': { loudness: -25, mono: true, make: click(1310) },
  'dot-sits-0': { loudness: -25, mono: true, make: sits(1180) },
  'dot-sits-1': { loudness: -25, mono: true, make: sits(1320) },
  'dot-sits-2': { loudness: -25, mono: true, make: sits(1060) },
  'thread-runs': { loudness: -27, quality: 1, mono: true, make: hush(0.6, 1300, { octaves: 1.6, flutter: 38 }) },
  'scarf-wraps': { loudness: -26, quality: 1, mono: true, make: hush(1.3, 620, { octaves: 1.8, flutter: 5 }) },
};

export const heard = {
  'needle-click': 'wood clicks, knitting needles',
  'dot-sits': 'clay lands, a glazed ball, tiny',
  'thread-runs': 'wool slips, off a glazed ball',
  'scarf-wraps': 'wool slips, round a neck',
};
