/** Wax in a closed glass: all of it is heard through a wall, and nothing is in a hurry. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const glass = { t60: 0.5, dark: 1.6, delay: 0.002, seed: 'lamp glass' };

/** A neck of wax closes: a hollow that grows deeper, under a liquid. */
const glup = (hertz) => (random) => {
  const seconds = 0.62;
  const out = Sound.seconds(seconds);
  const tone = new Float32Array(out.length);
  let phase = 0;
  for (let i = 0; i < tone.length; i++) {
    const t = i / RATE;
    const opens = Math.min(1, t / 0.09);
    phase += (2 * Math.PI * hertz * (0.72 + 0.42 * opens - 0.1 * t)) / RATE;
    const swell = opens ** 1.5 * Math.exp(-7 * Math.max(0, t - 0.09)) * Math.min(1, (seconds - t) / 0.06);
    tone[i] = swell * (Math.sin(phase) + 0.3 * Math.sin(2 * phase + 0.8) + 0.1 * Math.sin(3 * phase));
  }
  out.add(tone, 0, 1).add(tap(random, { hertz: 2.4 * hertz, q: 1.4, t60: 0.09, attack: 0.012 }), 0.05, 0.8);
  return reverb(filter(out, 'lowpass', 760, 0.7), glass, 0.4);
};

/** Thin metal that grows by a hair as it warms. */
const tick = (hertz) => (random) => {
  const modes = [
    [0.31, 0.05, 0.5],
    [1, 0.045, 1],
    [1.63, 0.03, 0.6],
    [2.4, 0.016, 0.3],
  ].map(([ratio, t60, level]) => [ratio * hertz, t60, level]);
  return reverb(filter(Sound.seconds(0.16).add(knock(modes, random, { wide: 0.1 }), 0, 1), 'lowpass', 5200, 0.6), glass, 0.08);
};

const soft = { loudness: -25, quality: 2 };

export const sounds = {
  ...Object.fromEntries([168, 192, 150].map((hertz, n) => [`wax-glup-${n}`, { ...soft, loudness: -23, make: glup(hertz) }])),
  ...Object.fromEntries([2350, 2720, 2080].map((hertz, n) => [`metal-tick-${n}`, { ...soft, make: tick(hertz) }])),
  /** A fingertip on a thick warm glass. */
  'glass-touch': {
    ...soft,
    make: (random) => {
      const out = Sound.seconds(0.4).add(tap(random, { hertz: 210, q: 1.1, t60: 0.07, attack: 0.004 }), 0, 2.4);
      const modes = [
        [1180, 0.26, 0.22],
        [1910, 0.18, 0.12],
      ];
      return reverb(out.add(knock(modes, random, { attack: 0.004, wide: 0.1 }), 0, 0.5), glass, 0.2);
    },
  },
  /** Something very small looks for its way. */
  'small-sonar': {
    ...soft,
    make: () => {
      const out = Sound.seconds(1.5);
      for (const [at, force] of [
        [0, 1],
        [0.42, 0.3],
        [0.84, 0.1],
      ]) {
        const ping = new Float32Array(Math.round(0.6 * RATE));
        for (let i = 0; i < ping.length; i++) {
          const t = i / RATE;
          const phase = 2 * Math.PI * (1046.5 * t - 30 * t * t);
          ping[i] =
            (Math.sin(phase) + 0.12 * Math.sin(2 * phase)) * Math.min(1, t / 0.006) * Math.exp(-9 * t) * Math.min(1, (0.6 - t) / 0.1);
        }
        out.add(ping, at, force);
      }
      return reverb(filter(out, 'lowpass', 1900, 0.7), glass, 0.35);
    },
  },
};

export const heard = {
  'wax-glup': 'wax gulps, behind glass',
  'metal-tick': 'metal clicks, warms up',
  'glass-touch': 'glass taps, a fingertip',
  'small-sonar': 'tone rings, a tiny sonar',
};
