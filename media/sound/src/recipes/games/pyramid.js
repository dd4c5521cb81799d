/** Slabs of sandstone: they stick, jump on, fall on sand; and a chamber that was shut for long. */
import { filter } from '../../lib/filters.js';
import { crumple, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { air, hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const desert = { t60: 0.4, dark: 2, delay: 0.012, seed: 'open sand' };
const chamber = { t60: 1.9, dark: 2.4, delay: 0.02, seed: 'chamber' };

/** One jerk: much low rubbing, and grains that are ground. */
const grate = (pitch) => (random) => {
  const out = shapedNoise(
    Sound.seconds(0.3),
    (hertz) => hump(230 * pitch, 1.4)(hertz) + 0.25 * hump(1100 * pitch, 1.3)(hertz),
    random,
    0.8,
  );
  out.scale(
    keys(out.length, [
      [0, 0],
      [0.012, 1],
      [0.12, 0.55],
      [0.3, 0],
    ]),
  );
  out.add(crumple(0.24, 70, random, { low: 700, high: 3200, t60: 0.006, spread: 0.2 }), 0.005, 0.5);
  return reverb(filter(out, 'lowpass', 3800, 0.6), desert, 0.12);
};

/** A heavy slab lands on sand: no ring, a deep push, and grains that jump. */
const thud = (pitch) => (random) => {
  const slab = [
    [74 * pitch, 0.16, 1],
    [131 * pitch, 0.1, 0.7],
    [290 * pitch, 0.04, 0.25],
  ];
  const out = Sound.seconds(0.42).add(knock(slab, random, { attack: 0.004, wide: 0.1 }));
  out.add(crumple(0.2, 50, random, { low: 900, high: 3600, t60: 0.005, spread: 0.4 }), 0.02, 0.14);
  return reverb(filter(out, 'lowpass', 2600, 0.6), desert, 0.14);
};

const each = (name, pitches, make, recipe) =>
  Object.fromEntries(pitches.map((pitch, n) => [`${name}-${n}`, { quality: 1, mono: true, ...recipe, make: make(pitch) }]));

export const sounds = {
  ...each('slab-grates', [1, 1.12, 0.9], grate, { loudness: -24 }),
  ...each('slab-thud', [1, 1.08, 0.93], thud, { loudness: -23 }),
  /** Sand runs out of a joint, and less and less of it. */
  'slab-sand': {
    loudness: -27,
    quality: 1,
    mono: true,
    make: (random) =>
      reverb(crumple(0.7, 260, random, { low: 2200, high: 7000, t60: 0.003, shape: (x) => (1 - x) ** 2, spread: 0.2 }), desert, 0.08),
  },
  /** A slab as thin as a finger is turned over on cloth. */
  'slab-turns': {
    loudness: -25,
    quality: 1,
    mono: true,
    make: (random) => {
      const stone = [
        [410, 0.05, 1],
        [1120, 0.03, 0.5],
        [2450, 0.012, 0.2],
      ];
      const out = Sound.seconds(0.26).add(tap(random, { hertz: 1500, q: 0.8, t60: 0.05, attack: 0.01 }), 0, 0.25);
      return reverb(filter(out.add(knock(stone, random, { attack: 0.0016 }), 0.06, 1), 'lowpass', 3600, 0.6), desert, 0.1);
    },
  },
  /** Air that has stood still for four thousand years goes out, and the room answers deep. */
  'chamber-opens': {
    loudness: -25,
    quality: 1,
    mono: true,
    make: (random) => {
      const breath = [
        [0, 260],
        [0.6, 520],
        [2.3, 300],
      ];
      const level = [
        [0, 0],
        [0.5, 1],
        [1.3, 0.5],
        [2.3, 0],
      ];
      const out = Sound.seconds(2.6).add(air(2.3, breath, level, random, { q: 0.8 }));
      out.add(
        knock(
          [
            [98, 1.1, 1],
            [147, 0.8, 0.5],
            [196, 0.6, 0.35],
          ],
          random,
          { attack: 0.08, wide: 0.1 },
        ),
        0.25,
        0.9,
      );
      return reverb(filter(out, 'lowpass', 1800, 0.6), chamber, 0.3);
    },
  },
};

export const heard = {
  'slab-grates': 'stone scrapes, sandstone sticks and jumps on',
  'slab-thud': 'stone falls, a slab on sand',
  'slab-sand': 'sand pours, out of a joint',
  'slab-turns': 'stone flips, a thin slab on cloth',
  'chamber-opens': 'air rushes, out of a deep room',
};
