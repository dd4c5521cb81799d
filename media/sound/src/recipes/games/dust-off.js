/** A dig: soft bristles in dry sand and on a hollow jar, lime that flakes off, and painted feet. */
import { filter } from '../../lib/filters.js';
import { crumple, scatter, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { drift, hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const tent = { t60: 0.22, dark: 1.5, delay: 0.003, seed: 'tent' };
const loop = { loudness: -27, quality: 1, repeats: true, mono: true };

/** Hairs of a goat, and grains that roll before them. */
const strokes =
  (shape, grains, [low, high]) =>
  (random) => {
    const out = shapedNoise(Sound.ring(1.4), shape, random, 0.9);
    out.scale(drift(out.length, 8, random, 0.3).map((value) => Math.max(0.3, 1 + 0.4 * value)));
    scatter(out, random, grains, (at) =>
      out.add(tap(random, { hertz: random.logRange(low, high), q: 2, t60: 0.003 }), at, 0.7 * random.next()),
    );
    return out;
  };

/** Lime breaks dry and high, and the clay below it answers: it is hollow. */
const flake = (pitch) => (random) => {
  const clay = [
    [430 * pitch, 0.05, 0.6],
    [1120 * pitch, 0.03, 0.5],
    [2300 * pitch, 0.012, 0.4],
  ];
  const out = Sound.seconds(0.24)
    .add(tap(random, { hertz: 2900 * pitch, q: 0.7, t60: 0.006 }), 0, 1)
    .add(knock(clay, random, { attack: 0.0006 }), 0.001, 0.8)
    .add(crumple(0.14, 12, random, { low: 1900, high: 4800, t60: 0.003, shape: (x) => (1 - x) ** 2, spread: 0.3 }), 0.012, 0.3);
  return reverb(filter(out, 'highshelf', 5000, 0.7, -5), tent, 0.08);
};

/** A bare foot on a dusty track, far away. */
const foot = (pitch) => (random) => {
  const ground = [
    [170 * pitch, 0.045, 1],
    [390 * pitch, 0.02, 0.4],
  ];
  const dust = crumple(0.06, 9, random, { low: 900, high: 2600, t60: 0.004, shape: (x) => 1 - x, spread: 0.2 });
  return reverb(
    Sound.seconds(0.16)
      .add(knock(ground, random, { attack: 0.002 }), 0, 1)
      .add(dust, 0.004, 0.25),
    tent,
    0.1,
  );
};

/** Broad feathers push air down. */
const wing = (hertz) => (random) => {
  const out = shapedNoise(Sound.seconds(0.24), hump(hertz, 1.7), random, 0.7);
  out.scale(
    keys(out.length, [
      [0, 0],
      [0.07, 1],
      [0.13, 0.35],
      [0.24, 0],
    ]),
  );
  return reverb(out, tent, 0.1);
};

/** What a thick-walled jar of fired clay sounds like when it is struck. */
const jar = (pitch, t60) => [
  [205 * pitch, t60, 1],
  [490 * pitch, 0.7 * t60, 0.6],
  [910 * pitch, 0.45 * t60, 0.35],
  [1620 * pitch, 0.2 * t60, 0.2],
];

export const sounds = {
  'dust-sand': { ...loop, make: strokes((hertz) => hump(3000, 1.9)(hertz) + 0.3 * hump(900, 1.4)(hertz), 230, [2200, 5600]) },
  'dust-clay': { ...loop, make: strokes((hertz) => 1.1 * hump(430, 0.6)(hertz) + 0.5 * hump(1150, 0.9)(hertz), 90, [700, 2400]) },
  /** A foot of clay turns on a glazed dish. */
  'dust-whirl': { ...loop, make: strokes((hertz) => hump(210, 0.9)(hertz) + 0.35 * hump(760, 0.7)(hertz), 36, [500, 1500]) },
  'dust-flake-0': { loudness: -26, make: flake(1) },
  'dust-flake-1': { loudness: -26, make: flake(1.16) },
  'dust-flake-2': { loudness: -26, make: flake(0.87) },
  'dust-flake-3': { loudness: -26, make: flake(1.31) },
  'dust-foot-0': { loudness: -27, make: foot(1) },
  'dust-foot-1': { loudness: -27, make: foot(1.14) },
  'dust-foot-2': { loudness: -27, make: foot(0.9) },
  'dust-wing-0': { loudness: -28, make: wing(620) },
  'dust-wing-1': { loudness: -28, make: wing(760) },
  /** Clay finds clay: a grating, then it sits. */
  'dust-joins': (random) => {
    const out = Sound.seconds(0.5).add(crumple(0.12, 22, random, { low: 700, high: 2200, t60: 0.006, spread: 0.2 }), 0, 0.5);
    return reverb(out.add(knock(jar(1.5, 0.16), random, { attack: 0.001 }), 0.12, 1), tent, 0.12);
  },
  /** A heavy foot on a glazed dish, and once more. */
  'dust-stands': (random) => {
    const out = Sound.seconds(0.9).add(knock(jar(1, 0.34), random, { attack: 0.0015 }), 0, 1);
    return reverb(out.add(knock(jar(1.03, 0.2), random, { attack: 0.0015 }), 0.13, 0.35), tent, 0.14);
  },
};

export const heard = {
  'dust-sand': 'hair brushes, in dry sand',
  'dust-clay': 'hair brushes, on a hollow jar',
  'dust-whirl': 'clay turns, a foot on a glazed dish',
  'dust-flake': 'stone cracks, lime comes off',
  'dust-foot': 'sand steps, bare feet on dry ground',
  'dust-wing': 'animal flaps, broad feathers',
  'dust-joins': 'clay scrapes, two pieces fit',
  'dust-stands': 'clay lands, a heavy jar',
};
