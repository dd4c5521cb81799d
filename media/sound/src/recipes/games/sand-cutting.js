/** Damp sand: it gives way to a blade in many small jerks, cracks like a dull biscuit, and ends as a trickle. */
import { filter } from '../../lib/filters.js';
import { crumple, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { drift, shapedNoise, slope } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const plate = { t60: 0.22, dark: 1.5, delay: 0.003, seed: 'sand plate' };
const bucket = { t60: 0.14, dark: 0.9, delay: 0.002, seed: 'toy bucket' };

/** Grains that run down a heap, fewer and fewer, each a dull little knock. */
const trickle = (seconds, count, random, low = 1300, high = 4200) => {
  const fewer = (x) => (1 - x) ** 1.6;
  return crumple(seconds, count, random, { low, high, t60: 0.0035, shape: fewer, spread: 0.35 });
};

/** A lump that lands: something heavy and soft, which has no tone of its own. */
const thud = (hertz) => (random) => {
  const out = Sound.seconds(0.7);
  const body = new Float32Array(Math.round(0.16 * RATE));
  let phase = 0;
  for (let i = 0; i < body.length; i++) {
    const t = i / RATE;
    phase += (2 * Math.PI * hertz * (1 + 0.9 * Math.exp(-t / 0.018))) / RATE;
    body[i] = Math.sin(phase) * Math.exp(-t / 0.032) * Math.min(1, t / 0.002);
  }
  out
    .add(body, 0, 0.9)
    .add(tap(random, { hertz: 330, q: 0.5, t60: 0.09, attack: 0.002 }), 0, 2.6)
    .add(tap(random, { hertz: 1100, q: 0.6, t60: 0.05, attack: 0.002 }), 0.002, 1.1)
    .add(trickle(0.5, 90, random), 0.03, 0.13);
  return reverb(filter(out, 'highshelf', 4200, 0.7, -6), plate, 0.08);
};

/** A slice breaks: a few dull cracks that run into each other. */
const crack = (pitch) => (random) => {
  const out = Sound.seconds(0.4);
  for (const [at, force] of [
    [0, 1],
    [0.028 * random.range(0.8, 1.3), 0.7],
    [0.075 * random.range(0.8, 1.3), 0.5],
  ]) {
    const body = [
      [210 * pitch * random.range(0.9, 1.15), 0.03, 0.9],
      [560 * pitch * random.range(0.9, 1.15), 0.018, 0.7],
    ];
    out.add(knock(body, random, { attack: 0.0008, wide: 0.1 }), at, force);
    out.add(tap(random, { hertz: 1500 * pitch, q: 0.6, t60: 0.014 }), at, 0.9 * force);
  }
  out.add(trickle(0.26, 46, random), 0.02, 0.2);
  return reverb(filter(out, 'highshelf', 4600, 0.7, -5), plate, 0.08);
};

/** A flat hand on a bucket full of sand. */
const pat = (hertz) => (random) => {
  const body = [
    [hertz, 0.06, 1],
    [2.1 * hertz, 0.035, 0.5],
    [3.7 * hertz, 0.02, 0.25],
  ];
  const out = Sound.seconds(0.3)
    .add(knock(body, random, { attack: 0.0015, wide: 0.08 }), 0, 1)
    .add(tap(random, { hertz: 700, q: 0.5, t60: 0.05, attack: 0.0015 }), 0, 1.2)
    .add(trickle(0.12, 26, random, 900, 2800), 0.004, 0.16);
  return reverb(filter(out, 'lowpass', 3600, 0.6), bucket, 0.2);
};

const numbered = (name, makers) => Object.fromEntries(makers.map((make, n) => [`${name}-${n}`, { mono: true, make }]));

export const sounds = {
  /** For as long as the blade sinks. Sand holds and slips, some twenty times a second and never evenly. */
  'sand-press': {
    mono: true,
    repeats: true,
    make: (random) => {
      const out = Sound.ring(1.7);
      const slips = drift(out.length, 26, random, 0.1).map((value) => Math.max(0.12, 0.75 + 0.62 * value));
      out.add(
        shapedNoise(out, slope(-3, 420, 4200), random, 1)
          .level(-28)
          .scale(slips),
      );
      const even = () => 0.6;
      out.add(crumple(1.62, 520, random, { low: 800, high: 3800, t60: 0.0045, shape: even, spread: 0 }), 0, 0.13);
      out.add(crumple(1.62, 60, random, { low: 240, high: 700, t60: 0.012, shape: even, spread: 0 }), 0, 0.16);
      // the steel hums along a little
      out.add(shapedNoise(out, (hertz) => Math.exp(-(((hertz - 2350) / 60) ** 2)), random, 1).level(-46));
      return filter(out, 'highshelf', 4600, 0.7, -6);
    },
  },
  ...numbered('sand-crack', [1, 1.12, 0.91].map(crack)),
  ...numbered('sand-thud', [96, 84, 108].map(thud)),
  ...numbered('mould-pat', [236, 214].map(pat)),
  /** The mould comes off: air slips in below it. */
  'mould-lift': {
    mono: true,
    make: (random) => {
      const out = Sound.seconds(0.5);
      const sucked = shapedNoise(out, slope(-3, 180, 1900), random, 0.6).level(-22);
      const rise = (t) => Math.min(1, t / 0.11) ** 2 * Math.exp(-Math.max(0, t - 0.11) / 0.05);
      out.add(sucked.scale(Float32Array.from({ length: out.length }, (_, i) => rise(i / RATE))));
      out.add(knock([[305, 0.05, 1]], random, { attack: 0.002 }), 0.12, 0.4);
      out.add(trickle(0.3, 40, random), 0.13, 0.12);
      return reverb(out, bucket, 0.25);
    },
  },
};

export const heard = {
  'sand-press': 'sand crunches, damp, under a blade',
  'sand-crack': 'sand cracks, damp',
  'sand-thud': 'sand falls, a damp piece',
  'mould-pat': 'sand taps, a mould is patted',
  'mould-lift': 'sand slips, a mould comes off',
};
