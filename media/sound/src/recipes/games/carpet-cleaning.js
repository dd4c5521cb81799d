/** A wet rug on a stone slab: a sponge in wool, a rubber lip that drives water, a gutter, and a comb in the fringe. */
import { filter } from '../../lib/filters.js';
import { bubble, crumple, scatter, tap } from '../../lib/grains.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const loop = { loudness: -25, quality: 1, repeats: true };
const yard = { t60: 0.3, dark: 1.4, delay: 0.006, seed: 'rug yard' };

/** Wool swallows what is high; soap whispers in it. */
const scrub = (middle) => (random) => {
  const shape = (x) => Math.sin(Math.PI * x) ** 0.7;
  const out = crumple(0.2, 190, random, { low: 0.5 * middle, high: 3 * middle, t60: 0.012, shape, spread: 0.25 });
  for (let n = 0; n < 12; n++) out.add(bubble(random.logRange(900, 2600), { rise: 0.08, length: 0.5 }), 0.17 * random.next(), 0.6);
  return reverb(filter(out, 'lowpass', 3000, 0.6), yard, 0.08);
};

/** Threads spring off the teeth, one after the other. */
const comb = (hertz) => (random) => {
  const out = Sound.seconds(0.24);
  for (let n = 0; n < 13; n++)
    out.add(
      tap(random, { hertz: hertz * random.range(0.8, 1.25), q: 2.4, t60: 0.01 }),
      0.014 * n + 0.005 * random.next(),
      random.range(0.3, 1),
    );
  return reverb(out, yard, 0.1);
};

/** In and out: some 26 small knocks a second, through fur. */
const purr = (random) => {
  const out = Sound.seconds(1.7);
  for (let at = 0.02; at < 1.55; at += 1 / random.range(24.5, 27)) {
    const breath = at < 0.85 ? Math.sin((Math.PI * at) / 0.85) : 0.75 * Math.sin((Math.PI * (at - 0.85)) / 0.75);
    out.add(tap(random, { hertz: at < 0.85 ? 190 : 150, q: 1.1, t60: 0.03, attack: 0.003 }), at, 0.2 + breath);
  }
  return filter(out, 'lowpass', 900, 0.6);
};

export const sounds = {
  'cat-purrs': { loudness: -26, make: purr },
  'rug-scrub-0': { loudness: -25, make: scrub(620) },
  'rug-scrub-1': { loudness: -25, make: scrub(700) },
  'rug-scrub-2': { loudness: -25, make: scrub(560) },
  'fringe-comb-0': { loudness: -27, make: comb(1900) },
  'fringe-comb-1': { loudness: -27, make: comb(2200) },
  /** Low and full: rubber on wool, with a roll of water before it. */
  'lip-pulls': {
    ...loop,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1), (hertz) => hump(340, 1.3)(hertz) + 0.22 * hump(1500, 1.4)(hertz), random, 0.9);
      for (const channel of [out.left, out.right]) for (let i = 0; i < channel.length; i++) channel[i] *= 0.2;
      scatter(out, random, 70, (at) => {
        out.add(bubble(random.logRange(240, 1300), { rise: 0.09, length: 0.9 }), at, random.range(0.1, 0.8), random.range(-0.3, 0.3));
      });
      return out;
    },
  },
  /** Over the edge into a stone gutter. */
  'rug-pours': {
    ...loop,
    make: (random) => {
      const out = Sound.ring(1);
      scatter(out, random, 420, (at) => {
        out.add(bubble(random.logRange(420, 3600), { rise: 0.1, length: 0.7 }), at, Math.min(2, random.wait(0.5)), random.range(-0.5, 0.5));
      });
      return reverb(out, yard, 0.2);
    },
  },
};

export const heard = {
  'cat-purrs': 'animal purrs, a cat',
  'rug-scrub': 'hair brushes, bristles in wet wool',
  'fringe-comb': 'hair brushes, a fringe',
  'lip-pulls': 'rubber wipes, water out of wool',
  'rug-pours': 'water pours, into a stone gutter',
};
