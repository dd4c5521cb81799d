/** A bathroom mirror: a wet finger on it, a whole hand, and hot water. */
import { filter } from '../../lib/filters.js';
import { bubble, scatter } from '../../lib/grains.js';
import { drift, hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const bathroom = { t60: 0.9, dark: 0.9, delay: 0.008, seed: 'bathroom' };
const loop = { quality: 1, repeats: true, mono: true };

/** Skin sticks and slips on wet glass: a short tone that bends with the pull. */
const squeak = (from, to, seconds) => (random) => {
  const n = Math.round(seconds * RATE);
  const hertz = keys(n, [
    [0, from],
    [0.6 * seconds, to],
    [seconds, 0.94 * to],
  ]);
  const uneven = drift(n, 70, random, 0.3);
  const out = new Float32Array(n);
  let phase = 0;
  for (let i = 0; i < n; i++) {
    phase += (2 * Math.PI * hertz[i] * (1 + 0.014 * uneven[i])) / RATE;
    const t = i / n;
    const level = Math.min(1, t / 0.15) * Math.min(1, (1 - t) / 0.35) * Math.max(0, 0.7 + 0.35 * uneven[i]);
    out[i] = level * (Math.sin(phase) + 0.4 * Math.sin(2 * phase + 0.7) + 0.12 * Math.sin(3 * phase));
  }
  return reverb(filter(Sound.seconds(seconds + 0.05).add(out, 0, 0.5), 'highshelf', 2600, 0.7, -9), bathroom, 0.2);
};

export const sounds = {
  'mirror-finger': {
    ...loop,
    loudness: -31,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1.1), (hertz) => hump(1300, 1.2)(hertz) + 0.4 * hump(420, 1)(hertz), random, 1);
      out.scale(drift(out.length, 16, random, 0.4).map((value) => Math.max(0.25, 1 + 0.4 * value)));
      return out;
    },
  },
  'mirror-hand': {
    ...loop,
    loudness: -28,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1.3), (hertz) => hump(620, 1.6)(hertz) + 0.22 * hump(1900, 1)(hertz), random, 1);
      out.scale(drift(out.length, 9, random, 0.4).map((value) => Math.max(0.3, 1 + 0.35 * value)));
      scatter(out, random, 14, (at) => out.add(bubble(random.logRange(500, 1700), { length: 0.6 }), at, 0.5 * random.next() ** 2));
      return out;
    },
  },
  'mirror-squeak-0': { loudness: -30, make: squeak(760, 980, 0.15) },
  'mirror-squeak-1': { loudness: -30, make: squeak(900, 1130, 0.11) },
  'mirror-squeak-2': { loudness: -30, make: squeak(1010, 820, 0.17) },
  /** A warm breath from near by: more air than voice. */
  'mirror-breath': {
    loudness: -29,
    make: (random) => {
      const out = shapedNoise(Sound.seconds(2.2), (hertz) => hump(700, 1.7)(hertz) + 0.3 * hump(1900, 1.2)(hertz), random, 0.7);
      out.scale(
        keys(out.length, [
          [0, 0.07],
          [0.4, 0.9],
          [1.2, 0.7],
          [2.2, 0],
        ]),
      );
      return reverb(filter(out, 'lowpass', 2600, 0.6), bathroom, 0.12);
    },
  },
  /** The tap is turned on behind you, and off again. */
  'mirror-tap': {
    loudness: -24,
    make: (random) => {
      const out = shapedNoise(Sound.seconds(3), (hertz) => hump(520, 1.8)(hertz) + 0.3 * hump(2300, 1.8)(hertz), random, 0.6);
      scatter(out, random, 90, (at) => out.add(bubble(random.logRange(260, 1500), { rise: 0.08 }), at, 2 * random.next() ** 2));
      out.scale(
        keys(out.length, [
          [0, 0.07],
          [0.25, 0.8],
          [2.1, 1],
          [2.6, 0.1],
          [3, 0],
        ]),
      );
      return reverb(filter(out, 'lowpass', 3600, 0.6), bathroom, 0.3);
    },
  },
  /** Somebody in a tub has been seen, and slides a little lower. */
  'mirror-splash': {
    loudness: -23,
    make: (random) => {
      const out = Sound.seconds(1.2);
      for (let n = 0; n < 46; n++) {
        const at = 0.75 * random.next() ** 1.5;
        out.add(bubble(random.logRange(180, 900), { rise: 0.14, length: 1.2 }), at, random.range(0.2, 0.9) * (1 - at));
      }
      return reverb(filter(out, 'lowpass', 2000, 0.6), bathroom, 0.3);
    },
  },
};

export const heard = {
  'mirror-finger': 'glass rubs, a wet finger',
  'mirror-hand': 'glass rubs, a wet hand',
  'mirror-squeak': 'glass squeaks, a wet finger',
  'mirror-breath': 'air breathes, warm, on glass',
  'mirror-tap': 'water runs, a tap on and off',
  'mirror-splash': 'water splashes, somebody in a tub',
};
