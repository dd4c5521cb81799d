/** A muddy shoe: bristles, plates of dry mud that crack off and patter, rubber that squeaks, and a box for the pair. */
import { filter } from '../../lib/filters.js';
import { crumple, scatter, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { drift, hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const table = { t60: 0.24, dark: 1.3, delay: 0.003, seed: 'shoe table' };
const loop = { loudness: -26, quality: 1, repeats: true, mono: true };

/** Bristles scrape in strokes, each of them many small ones. */
const bristles = (hertz, wide, strokes) => (random) => {
  const out = shapedNoise(Sound.ring(1.3), hump(hertz, wide), random, 0.9);
  out.scale(drift(out.length, strokes, random, 0.3).map((value) => Math.max(0.25, 1 + 0.5 * value)));
  scatter(out, random, 180, (at) =>
    out.add(tap(random, { hertz: random.logRange(0.8 * hertz, 2.4 * hertz), q: 1.5, t60: 0.004 }), at, random.next()),
  );
  return out;
};

/** A dry plate breaks: one clear crack, and a few crumbs. */
const crack = (pitch) => (random) => {
  const body = [
    [380 * pitch, 0.03, 1],
    [960 * pitch, 0.018, 0.7],
    [2050 * pitch, 0.01, 0.3],
  ];
  const out = Sound.seconds(0.22)
    .add(knock(body, random, { attack: 0.0006 }), 0, 1)
    .add(tap(random, { hertz: 1800 * pitch, q: 0.6, t60: 0.009 }), 0, 0.9)
    .add(crumple(0.16, 18, random, { low: 1400, high: 4200, t60: 0.004, shape: (x) => (1 - x) ** 2, spread: 0.4 }), 0.01, 0.3);
  return reverb(filter(out, 'highshelf', 4500, 0.7, -5), table, 0.08);
};

/** It lands on painted wood, and hops once more. */
const patter = (pitch) => (random) => {
  const hit = () =>
    knock(
      [
        [520 * pitch, 0.04, 1],
        [1240 * pitch, 0.02, 0.4],
      ],
      random,
      { attack: 0.0008 },
    );
  const out = Sound.seconds(0.3).add(hit(), 0, 0.8).add(hit(), random.range(0.07, 0.1), 0.3);
  out.add(tap(random, { hertz: 2300 * pitch, q: 0.8, t60: 0.006 }), 0, 0.5);
  return reverb(out, table, 0.1);
};

/** A wet thumb on clean rubber. */
const squeak = (from, to, seconds) => (random) => {
  const n = Math.round(seconds * RATE);
  const hertz = keys(n, [
    [0, from],
    [seconds, to],
  ]);
  const uneven = drift(n, 70, random, 0.3);
  const out = new Float32Array(n);
  let phase = 0;
  for (let i = 0; i < n; i++) {
    phase += (hertz[i] * (1 + 0.03 * uneven[i])) / RATE;
    const t = i / n;
    // it sticks, then slips at once: a saw with round teeth
    const saw = Math.sin(2 * Math.PI * phase) + 0.5 * Math.sin(4 * Math.PI * phase) + 0.26 * Math.sin(6 * Math.PI * phase);
    out[i] = 0.4 * saw * Math.min(1, t / 0.1) * Math.min(1, (1 - t) / 0.35) * Math.max(0, 0.8 + 0.3 * uneven[i]);
  }
  return reverb(filter(Sound.seconds(seconds + 0.04).add(out, 0, 1), 'lowpass', 2400, 0.7), table, 0.1);
};

export const sounds = {
  'shoe-brush': { ...loop, make: bristles(1500, 2, 11) },
  'shoe-toothbrush': { ...loop, make: bristles(2700, 1.3, 16) },
  'shoe-cloth': { ...loop, make: bristles(680, 1.6, 7) },
  'mud-crack-0': { loudness: -25, make: crack(1) },
  'mud-crack-1': { loudness: -25, make: crack(1.17) },
  'mud-crack-2': { loudness: -25, make: crack(0.86) },
  'mud-crack-3': { loudness: -25, make: crack(1.34) },
  'mud-patter-0': { loudness: -27, make: patter(1) },
  'mud-patter-1': { loudness: -27, make: patter(1.25) },
  'mud-patter-2': { loudness: -27, make: patter(0.82) },
  'shoe-squeak-0': { loudness: -27, make: squeak(520, 700, 0.13) },
  'shoe-squeak-1': { loudness: -27, make: squeak(610, 470, 0.11) },
  'shoe-squeak-2': { loudness: -27, make: squeak(560, 840, 0.16) },
  /** Cord through a metal eye, all the way, and a tug. */
  'shoe-lace': {
    loudness: -25,
    make: (random) => {
      const out = shapedNoise(Sound.seconds(0.36), hump(2100, 1.4), random, 0.8);
      out.scale(
        keys(out.length, [
          [0, 0],
          [0.05, 0.2],
          [0.24, 0.3],
          [0.3, 0],
        ]),
      );
      for (let t = 0.02; t < 0.29; t += 0.011) out.add(tap(random, { hertz: random.range(2400, 3600), q: 2, t60: 0.004 }), t, 0.35);
      return reverb(out.add(tap(random, { hertz: 480, q: 0.9, t60: 0.04 }), 0.3, 1.4), table, 0.1);
    },
  },
  /** A lid of strong card comes down on a column of air. */
  'shoe-lid': {
    mono: true,
    make: (random) => {
      const out = Sound.seconds(0.6);
      const air = shapedNoise(Sound.seconds(0.24), hump(480, 2), random, 0.8);
      air.scale(
        keys(air.length, [
          [0, 0],
          [0.16, 0.5],
          [0.24, 0],
        ]),
      );
      const card = [
        [128, 0.12, 1],
        [290, 0.07, 0.6],
        [640, 0.03, 0.3],
      ];
      out
        .add(air, 0, 1)
        .add(knock(card, random, { attack: 0.002 }), 0.2, 1.2)
        .add(tap(random, { hertz: 900, q: 0.5, t60: 0.03 }), 0.2, 1);
      return reverb(filter(out, 'lowpass', 3000, 0.6), table, 0.14);
    },
  },
};

export const heard = {
  'shoe-brush': 'hair brushes, a coarse brush',
  'shoe-toothbrush': 'hair brushes, a small hard brush',
  'shoe-cloth': 'cloth rubs, polishes',
  'mud-crack': 'earth cracks, dry mud',
  'mud-patter': 'earth falls, crumbs of dry mud',
  'shoe-squeak': 'rubber squeaks, a clean sole',
  'shoe-lace': 'cloth slips, a cord through an eye',
  'shoe-lid': 'paper lands, the lid of a box',
};
