/** A small mower with one cylinder, cut grass, and who lives in it. */
import { filter } from '../../lib/filters.js';
import { crumple, scatter, tap } from '../../lib/grains.js';
import { drift, hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const garden = { t60: 0.3, dark: 1.2, delay: 0.012, seed: 'mown garden' };

/** A throat: a tone with many harmonics that glides from `from` to `to`, through one vowel. */
const voice =
  (seconds, { from, to, vowel, rough = 0, shape = (t) => Math.sin(Math.PI * t) ** 0.5 }) =>
  (random) => {
    const out = new Float32Array(Math.round(seconds * RATE));
    let phase = 0;
    for (let i = 0; i < out.length; i++) {
      const t = i / out.length;
      phase += (from + (to - from) * t) / RATE;
      const trembles = 1 - rough * (0.5 + 0.5 * Math.sin(2 * Math.PI * 9 * (i / RATE)));
      let tone = 0;
      for (let n = 1; n <= 7; n++) tone += Math.sin(2 * Math.PI * n * phase) / n;
      out[i] = (tone + 0.12 * random.gauss()) * trembles * shape(t);
    }
    return reverb(filter(Sound.seconds(seconds + 0.2).add(out, 0, 0.4), 'bandpass', vowel, 0.9), garden, 0.18);
  };

const munch = (low) => (random) => {
  const out = crumple(0.12, 16, random, { low, high: 3.2 * low, t60: 0.012, shape: (x) => Math.sin(Math.PI * x), spread: 0.2 });
  out.add(tap(random, { hertz: 0.4 * low, q: 1.1, t60: 0.04, attack: 0.003 }), 0.05, 1.6);
  return filter(out, 'lowpass', 3000, 0.6);
};

export const sounds = {
  /** Eleven strokes in half a second, each a soft thud, behind felt. */
  'mower-motor': {
    loudness: -25,
    quality: 1,
    repeats: true,
    mono: true,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1), (hertz) => hump(240, 1.4)(hertz) + 0.12 * hump(1300, 1.6)(hertz), random, 0.35);
      for (let n = 0; n < 22; n++) {
        out.add(tap(random, { hertz: 92 + 5 * random.next(), q: 1.6, t60: 0.05, attack: 0.004 }), n / 22, 2.6 + 0.5 * random.next());
        out.add(tap(random, { hertz: 380, q: 1.2, t60: 0.014, attack: 0.001 }), n / 22 + 0.004, 0.7);
      }
      return filter(out, 'lowpass', 1500, 0.6);
    },
  },
  /** Grass that flies against the deck. */
  'mower-cuts': {
    loudness: -28,
    quality: 1,
    repeats: true,
    mono: true,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1.3), hump(2300, 1.9), random, 0.5);
      out.scale(drift(out.length, 12, random, 0.4).map((value) => Math.max(0.3, 1 + 0.5 * value)));
      scatter(out, random, 190, (at) =>
        out.add(
          tap(random, { hertz: random.logRange(700, 3600), q: 1.1, t60: random.logRange(0.003, 0.012) }),
          at,
          1.3 * random.next() ** 2,
        ),
      );
      return filter(out, 'lowpass', 4600, 0.6);
    },
  },
  'sheep-munch-0': { loudness: -27, make: munch(620) },
  'sheep-munch-1': { loudness: -27, make: munch(740) },
  'sheep-munch-2': { loudness: -27, make: munch(540) },
  'sheep-baa': { loudness: -26, make: voice(0.85, { from: 330, to: 285, vowel: 1150, rough: 0.75 }) },
  'hen-cluck-0': { loudness: -27, make: voice(0.1, { from: 470, to: 390, vowel: 1250, rough: 0.2 }) },
  'hen-cluck-1': {
    loudness: -27,
    make: voice(0.34, { from: 430, to: 640, vowel: 1400, rough: 0.35, shape: (t) => t * Math.sin(Math.PI * t) }),
  },
  'chick-peep-0': { loudness: -29, make: voice(0.12, { from: 3100, to: 2500, vowel: 2900 }) },
  'chick-peep-1': { loudness: -29, make: voice(0.15, { from: 2700, to: 3200, vowel: 3000 }) },
};

export const heard = {
  'mower-motor': 'machine putters, a small lawn mower',
  'mower-cuts': 'grass flies, under a mower',
  'sheep-munch': 'animal munches, a sheep',
  'sheep-baa': 'animal bleats, a sheep',
  'hen-cluck': 'animal clucks, a hen',
  'chick-peep': 'animal peeps, a chick',
};
