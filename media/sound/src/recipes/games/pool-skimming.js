/** A pool in autumn: a net in the water, wet leaves, a frog, and somebody who swims. */
import { filter } from '../../lib/filters.js';
import { bubble, crumple, scatter, tap } from '../../lib/grains.js';
import { drift, hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const outdoors = { t60: 0.35, dark: 1.2, delay: 0.012, seed: 'pool' };

/** A net full of leaves comes out: the water runs off through its mesh, ever thinner. */
const lift = (seconds) => (random) => {
  const out = shapedNoise(Sound.seconds(seconds), (hertz) => hump(900, 2)(hertz) + 0.35 * hump(2600, 1.6)(hertz), random, 0.6);
  out.scale(
    keys(out.length, [
      [0, 0],
      [0.07, 1],
      [0.3, 0.42],
      [seconds, 0],
    ]),
  );
  scatter(out, random, 46, (at) =>
    out.add(bubble(random.logRange(700, 2600), { rise: 0.08 }), at, 2.4 * random.next() * (1 - at / seconds) ** 1.5),
  );
  return reverb(filter(out, 'lowpass', 4200, 0.6), outdoors, 0.14);
};

/** A handful of wet leaves lands on more of them. */
const heap = (low) => (random) => {
  const out = crumple(0.2, 34, random, { low: 500, high: 2400, t60: 0.012, shape: (x) => (1 - x) ** 1.5, spread: 0.3 });
  out.add(tap(random, { hertz: low, q: 0.8, t60: 0.05, attack: 0.002 }), 0, 2.6);
  return reverb(filter(out, 'lowpass', 2800, 0.6), outdoors, 0.12);
};

/** A small frog: a short, rough purr that bends upwards. */
const croak = (hertz, seconds) => (random) => {
  const out = new Float32Array(Math.round(seconds * RATE));
  let phase = 0;
  for (let i = 0; i < out.length; i++) {
    const t = i / out.length;
    phase += (2 * Math.PI * hertz * (1 + 0.25 * t)) / RATE;
    const purr = Math.max(0, Math.sin(2 * Math.PI * 34 * (i / RATE))) ** 2;
    const tone = Math.sin(phase) + 0.6 * Math.sin(2 * phase + 0.4) + 0.35 * Math.sin(3 * phase + 1) + 0.12 * random.gauss();
    out[i] = tone * (0.15 + purr) * Math.sin(Math.PI * t) ** 0.6;
  }
  return reverb(filter(Sound.seconds(seconds + 0.2).add(out, 0, 0.5), 'bandpass', 2.2 * hertz, 0.6), outdoors, 0.24);
};

/** An arm draws through the water, and lets go of it. */
const stroke = (low) => (random) => {
  const out = shapedNoise(Sound.seconds(0.8), hump(low, 1.8), random, 0.7);
  out.scale(
    keys(out.length, [
      [0, 0.07],
      [0.22, 0.8],
      [0.5, 0.25],
      [0.8, 0],
    ]),
  );
  for (let n = 0; n < 12; n++)
    out.add(bubble(random.logRange(280, 900), { rise: 0.1, length: 0.8 }), 0.12 + 0.4 * random.next(), random.range(0.4, 1.6));
  return reverb(filter(out, 'lowpass', 2200, 0.6), outdoors, 0.16);
};

export const sounds = {
  /** A ring that is led through water: it gurgles, and rushes when it is quick. */
  'pool-rush': {
    loudness: -26,
    quality: 1,
    repeats: true,
    mono: true,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1.8), (hertz) => hump(480, 1.7)(hertz) + 0.3 * hump(1500, 1.6)(hertz), random, 1);
      out.scale(drift(out.length, 5, random, 0.5).map((value) => Math.max(0.35, 1 + 0.3 * value)));
      scatter(out, random, 40, (at) =>
        out.add(bubble(random.logRange(240, 1300), { rise: 0.06, length: 0.9 }), at, 1.1 * random.next() ** 2),
      );
      return out;
    },
  },
  'pool-lift-0': { loudness: -24, make: lift(1) },
  'pool-lift-1': { loudness: -24, make: lift(0.8) },
  'pool-heap-0': { loudness: -25, make: heap(260) },
  'pool-heap-1': { loudness: -25, make: heap(310) },
  'pool-croak-0': { loudness: -25, make: croak(470, 0.26) },
  'pool-croak-1': { loudness: -25, make: croak(520, 0.2) },
  'pool-stroke-0': { loudness: -27, make: stroke(520) },
  'pool-stroke-1': { loudness: -27, make: stroke(640) },
  /** A ball full of air, and a ring of plastic. */
  'pool-bump': {
    loudness: -25,
    make: (random) => {
      const out = Sound.seconds(0.4)
        .add(tap(random, { hertz: 210, q: 4, t60: 0.16, attack: 0.002 }), 0, 2.4)
        .add(tap(random, { hertz: 540, q: 5, t60: 0.09, attack: 0.001 }), 0, 0.9);
      return reverb(filter(out, 'lowpass', 1800, 0.6), outdoors, 0.14);
    },
  },
};

export const heard = {
  'pool-rush': 'water flows, a net is led through it',
  'pool-lift': 'water drips, a net is lifted',
  'pool-heap': 'leaf lands, wet, on a heap',
  'pool-croak': 'animal croaks, a frog in a pool',
  'pool-stroke': 'water splashes, somebody swims',
  'pool-bump': 'plastic knocks, a ball full of air',
};
