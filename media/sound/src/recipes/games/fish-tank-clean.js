/** A bowl of water: a sponge on its glass, skins of algae that let go, and a pipe in the sand. */
import { filter } from '../../lib/filters.js';
import { bubble, scatter, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { drift, hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const bowl = { t60: 0.28, dark: 1.6, delay: 0.002, seed: 'bowl' };
const loop = { loudness: -27, quality: 1, repeats: true, mono: true };

/** Something soft lets go of glass all along its edge: a wet tear, then the water closes behind it. */
const skin = (hertz, seconds) => (random) => {
  const out = Sound.seconds(seconds + 0.15);
  for (let n = 0; n < 34; n++) {
    const at = seconds * (n / 34) ** 0.8;
    out.add(tap(random, { hertz: random.logRange(hertz, 2.6 * hertz), q: 1.6, t60: 0.018, attack: 0.003 }), at, random.range(0.5, 1.3));
  }
  for (let n = 0; n < 5; n++) out.add(bubble(random.logRange(300, 760), { rise: 0.12 }), seconds * random.range(0.5, 1), 0.3);
  return reverb(filter(out, 'lowpass', 1900, 0.6), bowl, 0.2);
};

/** Hard and thin on glass: more a scrape than a knock. */
const scrape = (hertz) => (random) => {
  const out = Sound.seconds(0.16);
  for (let n = 0; n < 6; n++) out.add(tap(random, { hertz: hertz * random.range(0.85, 1.2), q: 3, t60: 0.014 }), 0.011 * n, 1 - 0.12 * n);
  return reverb(filter(out, 'lowpass', 3400, 0.6), bowl, 0.16);
};

export const sounds = {
  'tank-sponge': {
    ...loop,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1.2), (hertz) => hump(560, 1.5)(hertz) + 0.2 * hump(1700, 0.8)(hertz), random, 1);
      out.scale(drift(out.length, 7, random, 0.4).map((value) => Math.max(0.35, 1 + 0.3 * value)));
      scatter(out, random, 22, (at) => out.add(bubble(random.logRange(380, 1500), { length: 0.8 }), at, 0.6 * random.next() ** 2));
      return out;
    },
  },
  /** Water that is drawn up, and grains that rattle against plastic. */
  'tank-pipe': {
    ...loop,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1.5), (hertz) => hump(360, 1.3)(hertz) + 0.16 * hump(1300, 1.2)(hertz), random, 1);
      out.scale(drift(out.length, 5, random, 0.5).map((value) => Math.max(0.4, 1 + 0.25 * value)));
      scatter(out, random, 90, (at) =>
        out.add(tap(random, { hertz: random.logRange(1500, 3600), q: 4, t60: 0.01 }), at, 0.9 * random.next() ** 3),
      );
      return out;
    },
  },
  'tank-skin-0': { loudness: -27, make: skin(420, 0.34) },
  'tank-skin-1': { loudness: -27, make: skin(500, 0.26) },
  'tank-skin-2': { loudness: -27, make: skin(350, 0.44) },
  'tank-spot-0': { loudness: -29, make: scrape(1700) },
  'tank-spot-1': { loudness: -29, make: scrape(2000) },
  /** It jumps off, and the bowl rings for a moment, dull with water. */
  'tank-spot-off': {
    loudness: -24,
    make: (random) => {
      const glass = [
        [940, 0.16, 1],
        [2140, 0.09, 0.4],
        [3380, 0.05, 0.15],
      ];
      return reverb(Sound.seconds(0.4).add(knock(glass, random, { attack: 0.001 }), 0.004, 0.6), bowl, 0.2);
    },
  },
  /** Something hard goes up a pipe, knocking, and comes down again. */
  'tank-rattle': {
    loudness: -24,
    make: (random) => {
      const out = Sound.seconds(1.2);
      for (let n = 0; n < 15; n++) {
        const t = n / 14;
        const high = Math.sin(Math.PI * t);
        out.add(tap(random, { hertz: 900 + 900 * high, q: 7, t60: 0.05 }), 1.02 * t + 0.02 * random.next(), random.range(0.6, 1.2));
      }
      return reverb(filter(out, 'lowpass', 3600, 0.6), bowl, 0.2);
    },
  },
  /** Somebody comes in from above. */
  'tank-plop': {
    loudness: -22,
    make: (random) => {
      const out = Sound.seconds(0.8)
        .add(tap(random, { hertz: 320, q: 0.9, t60: 0.06, attack: 0.003 }), 0, 2)
        .add(bubble(290, { rise: 0.22, length: 2 }), 0.03, 1.3)
        .add(bubble(460, { rise: 0.2, length: 1.4 }), 0.09, 0.6);
      for (let n = 0; n < 12; n++)
        out.add(bubble(random.logRange(500, 1700), { rise: 0.1 }), 0.12 + 0.4 * random.next(), 0.3 * random.next());
      return reverb(filter(out, 'lowpass', 2800, 0.6), bowl, 0.26);
    },
  },
};

export const heard = {
  'tank-sponge': 'foam rubs, under water',
  'tank-pipe': 'water flows, with grains, through a pipe',
  'tank-skin': 'water peels, a wet skin lets go',
  'tank-spot': 'glass scrapes, a crust under water',
  'tank-spot-off': 'glass clinks, dull with water',
  'tank-rattle': 'plastic rattles, a pebble in a pipe',
  'tank-plop': 'water plops, a fish comes in from above',
};
