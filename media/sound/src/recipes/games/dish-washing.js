/** Washing up: a sponge on greasy and on clean china, a burnt pan, and a sink that runs out. */
import { filter, sweep } from '../../lib/filters.js';
import { bubble, crumple, scatter, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { drift, hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const kitchen = { t60: 0.3, dark: 1, delay: 0.005, seed: 'kitchen' };
const loop = { loudness: -26, quality: 1, repeats: true, mono: true };

/** Clean and wet: the sponge sticks and slips, hundreds of times a second, and the plate sings along. */
const squeak = (low, high, seconds) => (random) => {
  const n = Math.round(seconds * RATE);
  const hertz = keys(n, [
    [0, low],
    [0.35 * seconds, 0.5 * (low + high)],
    [seconds, high],
  ]);
  const uneven = drift(n, 60, random, 0.3);
  const out = new Float32Array(n);
  let phase = 0;
  for (let i = 0; i < n; i++) {
    phase += (2 * Math.PI * hertz[i] * (1 + 0.012 * uneven[i])) / RATE;
    const t = i / n;
    const level = Math.min(1, t / 0.12) * Math.min(1, (1 - t) / 0.3) * Math.max(0, 0.75 + 0.3 * uneven[i]);
    out[i] = level * (Math.sin(phase) + 0.34 * Math.sin(2 * phase + 0.5) + 0.14 * Math.sin(3 * phase));
  }
  return reverb(filter(Sound.seconds(seconds + 0.05).add(out, 0, 0.5), 'highshelf', 3000, 0.7, -8), kitchen, 0.16);
};

/** Charred sugar lets go of steel: dull ticks that run together. */
const crust = (count) => (random) => {
  const out = crumple(0.3, count, random, { low: 700, high: 3000, t60: 0.009, shape: (x) => (1 - x) ** 1.4, spread: 0.3 });
  const pan = [
    [610, 0.12, 0.5],
    [1480, 0.07, 0.25],
  ];
  return reverb(out.add(knock(pan, random, { attack: 0.002 }), 0.004, 0.3), kitchen, 0.1);
};

export const sounds = {
  /** A soft wet hiss on a hollow disc, with a bubble here and there. */
  'dish-sponge': {
    ...loop,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1.3), (hertz) => hump(900, 1.7)(hertz) + 0.3 * hump(2300, 0.7)(hertz), random, 1);
      out.scale(drift(out.length, 8, random, 0.4).map((value) => Math.max(0.3, 1 + 0.35 * value)));
      scatter(out, random, 34, (at) => out.add(bubble(random.logRange(600, 2400), { length: 0.6 }), at, 0.7 * random.next() ** 2));
      return out;
    },
  },
  'dish-squeak-0': { loudness: -27, make: squeak(880, 1120, 0.16) },
  'dish-squeak-1': { loudness: -27, make: squeak(960, 1270, 0.12) },
  'dish-squeak-2': { loudness: -27, make: squeak(1050, 860, 0.18) },
  'dish-crust-0': { loudness: -25, make: crust(46) },
  'dish-crust-1': { loudness: -25, make: crust(64) },
  /** All of it, in one piece, and the pan rings free. */
  'dish-crust-off': (random) => {
    const out = Sound.seconds(1);
    const pan = [
      [412, 0.8, 1],
      [1090, 0.5, 0.5],
      [1930, 0.3, 0.25],
    ];
    out
      .add(crumple(0.34, 120, random, { low: 500, high: 2600, t60: 0.012, shape: (x) => x * (1 - x) * 4, spread: 0.4 }), 0, 1)
      .add(knock(pan, random, { attack: 0.003 }), 0.24, 0.5);
    return reverb(filter(out, 'lowpass', 4200, 0.6), kitchen, 0.16);
  },
  /** Rubber leaves a hole that it has sat in for a while. */
  'dish-plug': (random) => {
    const out = Sound.seconds(0.7).add(tap(random, { hertz: 260, q: 1.2, t60: 0.09, attack: 0.003 }), 0.02, 3);
    for (let n = 0; n < 16; n++) {
      out.add(bubble(random.logRange(180, 900), { rise: 0.16, length: 1.2 }), 0.05 + 0.45 * random.next() ** 1.4, random.range(0.2, 0.9));
    }
    return reverb(filter(out, 'lowpass', 2200, 0.6), kitchen, 0.16);
  },
  /** Water that turns above a drain. */
  'dish-whirl': {
    ...loop,
    make: (random) => {
      const out = shapedNoise(Sound.ring(2), (hertz) => hump(420, 1.6)(hertz) + 0.25 * hump(1500, 1.5)(hertz), random, 0.6);
      out.scale(drift(out.length, 4, random, 0.5).map((value) => Math.max(0.4, 1 + 0.25 * value)));
      scatter(out, random, 46, (at) =>
        out.add(bubble(random.logRange(260, 1400), { rise: 0.1, length: 1 }), at, 1.1 * random.next() ** 1.5),
      );
      return out;
    },
  },
  /** The last of it goes with air: gulps that come faster, and a long slurp. */
  'dish-slurp': (random) => {
    const out = Sound.seconds(2);
    for (let t = 0.02, gap = 0.24; t < 1.15; t += gap, gap *= 0.84) {
      const hertz = random.range(270, 390) * (1 + 0.5 * t);
      out.add(bubble(hertz, { rise: 0.2, length: 1.8 }), t, 0.9).add(bubble(2.3 * hertz, { rise: 0.2, length: 1 }), t + 0.02, 0.35);
    }
    const air = shapedNoise(Sound.seconds(0.9), hump(700, 3), random, 0.7);
    sweep(
      air,
      'bandpass',
      keys(air.length, [
        [0, 380],
        [0.5, 900],
        [0.9, 1500],
      ]),
      2.2,
    );
    air.scale(
      keys(air.length, [
        [0, 0],
        [0.2, 0.5],
        [0.6, 0.4],
        [0.9, 0],
      ]),
    );
    return reverb(filter(out.add(air, 0.95, 4), 'lowpass', 2600, 0.6), { t60: 0.5, dark: 1.5, delay: 0.004, seed: 'pipe' }, 0.28);
  },
};

export const heard = {
  'dish-sponge': 'foam rubs, a wet sponge on a plate',
  'dish-squeak': 'china squeaks, clean, under a finger',
  'dish-crust': 'metal scrapes, a burnt pan',
  'dish-crust-off': 'metal cracks, the crust comes off and the pan rings',
  'dish-plug': 'rubber plops, a plug is pulled',
  'dish-whirl': 'water flows, turns above a drain',
  'dish-slurp': 'water gurgles, the last of it goes down',
};
