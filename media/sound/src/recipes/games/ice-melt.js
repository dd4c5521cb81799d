/** A block of ice under warm hands: it crackles, ticks and breaks; then a rubber duck and a frog. */
import { filter } from '../../lib/filters.js';
import { crumple, scatter, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { drift, hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const kitchen = { t60: 0.36, dark: 1, delay: 0.005, seed: 'kitchen' };

/** Ice rings short and high, and all of the block answers below. */
const tick = (pitch) => (random) => {
  const block = [
    [720 * pitch, 0.035, 0.5],
    [1980 * pitch, 0.05, 0.8],
    [3350 * pitch, 0.03, 0.6],
    [5200 * pitch, 0.012, 0.25],
  ];
  return reverb(Sound.seconds(0.2).add(knock(block, random, { attack: 0.0004 }), 0, 1), kitchen, 0.14);
};

/** A knuckle on a heavy block. */
const knuckle = (pitch) => (random) => {
  const block = [
    [310 * pitch, 0.05, 1],
    [870 * pitch, 0.03, 0.6],
    [2100 * pitch, 0.014, 0.3],
  ];
  return reverb(Sound.seconds(0.2).add(knock(block, random, { attack: 0.0012 }), 0, 1), kitchen, 0.1);
};

/** A piece cracks off, and crumbs fall after it. */
const breaks = (pitch) => (random) => {
  const out = Sound.seconds(0.6)
    .add(tap(random, { hertz: 2400 * pitch, q: 0.5, t60: 0.02 }), 0, 1.2)
    .add(tick(0.8 * pitch)(random), 0.002, 0.9)
    .add(crumple(0.4, 34, random, { low: 1700, high: 5200, t60: 0.014, shape: (x) => (1 - x) ** 1.6, spread: 0.5 }), 0.02, 0.5);
  return reverb(filter(out, 'highshelf', 5200, 0.7, -4), kitchen, 0.12);
};

/** Air through a small reed, out of a belly of rubber. */
const quack = (from, to, seconds) => (random) => {
  const n = Math.round(seconds * RATE);
  const hertz = keys(n, [
    [0, from],
    [0.35 * seconds, to],
    [seconds, 0.8 * from],
  ]);
  const uneven = drift(n, 60, random, 0.3);
  const out = new Float32Array(n);
  let phase = 0;
  for (let i = 0; i < n; i++) {
    phase += (hertz[i] * (1 + 0.02 * uneven[i])) / RATE;
    const t = i / n;
    let reed = 0;
    for (let k = 1; k < 7; k++) reed += Math.sin(2 * Math.PI * k * phase) / k ** 0.8;
    out[i] = 0.3 * reed * Math.min(1, t / 0.08) * Math.min(1, (1 - t) / 0.3);
  }
  const voiced = filter(filter(Sound.seconds(seconds + 0.03).add(out, 0, 1), 'bell', 1250, 1.2, 8), 'lowpass', 3300, 0.7);
  return reverb(voiced, kitchen, 0.12);
};

/** Pulses of air in a full throat. */
const croak = (hertz, pulses) => (random) => {
  const out = Sound.seconds(0.06 + 0.034 * pulses + 0.1);
  for (let n = 0; n < pulses; n++) {
    const loud = Math.sin((Math.PI * (n + 0.7)) / (pulses + 0.6));
    const throat = [
      [hertz * (1 + 0.012 * n), 0.05, 1],
      [2.9 * hertz, 0.03, 0.55],
      [5.1 * hertz, 0.016, 0.2],
    ];
    out.add(knock(throat, random, { attack: 0.002 }), 0.02 + 0.034 * n * random.range(0.97, 1.03), loud);
  }
  return reverb(filter(out, 'lowpass', 2600, 0.7), kitchen, 0.12);
};

export const sounds = {
  /** Small tensions let go everywhere, in a film of water. */
  'ice-thaw': {
    loudness: -29,
    quality: 1,
    repeats: true,
    mono: true,
    make: (random) => {
      const out = shapedNoise(Sound.ring(2.2), (hertz) => 0.35 * hump(1300, 2)(hertz), random, 0.9);
      out.scale(drift(out.length, 3, random, 0.3).map((value) => Math.max(0.1, 0.5 + 0.4 * value)));
      scatter(out, random, 34, (at) =>
        out.add(tap(random, { hertz: random.logRange(1800, 6200), q: 3, t60: random.range(0.004, 0.016) }), at, random.next() ** 2 * 3),
      );
      return out;
    },
  },
  'ice-tick-0': { loudness: -26, make: tick(1) },
  'ice-tick-1': { loudness: -26, make: tick(1.13) },
  'ice-tick-2': { loudness: -26, make: tick(0.88) },
  'ice-tick-3': { loudness: -26, make: tick(1.29) },
  'ice-knock-0': { loudness: -26, make: knuckle(1) },
  'ice-knock-1': { loudness: -26, make: knuckle(1.1) },
  'ice-knock-2': { loudness: -26, make: knuckle(0.92) },
  'ice-break-0': { loudness: -24, make: breaks(1) },
  'ice-break-1': { loudness: -24, make: breaks(1.15) },
  'ice-break-2': { loudness: -24, make: breaks(0.86) },
  'ice-quack-0': { loudness: -24, mono: true, make: quack(420, 640, 0.17) },
  'ice-quack-1': { loudness: -24, mono: true, make: quack(450, 700, 0.13) },
  'ice-quack-2': { loudness: -24, mono: true, make: quack(400, 590, 0.22) },
  'ice-croak-0': { loudness: -23, mono: true, make: croak(240, 9) },
  'ice-croak-1': { loudness: -23, mono: true, make: croak(262, 6) },
  'ice-croak-2': { loudness: -23, mono: true, make: croak(228, 12) },
  /** The last shell slides over a wet dish, and goes under. */
  'ice-slab': (random) => {
    const slides = shapedNoise(Sound.seconds(0.7), hump(1900, 1.7), random, 0.7);
    slides.scale(
      keys(slides.length, [
        [0, 0],
        [0.15, 0.35],
        [0.5, 0.8],
        [0.7, 0],
      ]),
    );
    const out = Sound.seconds(1.1).add(slides, 0, 0.8).add(knuckle(0.8)(random), 0.62, 0.8);
    return reverb(out.add(crumple(0.3, 12, random, { low: 1500, high: 4200, t60: 0.012, spread: 0.4 }), 0.6, 0.4), kitchen, 0.14);
  },
};

export const heard = {
  'ice-thaw': 'ice crackles, in a film of water',
  'ice-tick': 'ice clicks, tiny tensions',
  'ice-knock': 'ice knocks, a knuckle on a block',
  'ice-break': 'ice breaks, a shell',
  'ice-quack': 'rubber squeaks, a duck quacks',
  'ice-croak': 'animal croaks, a frog',
  'ice-slab': 'ice slips, over a wet dish',
};
