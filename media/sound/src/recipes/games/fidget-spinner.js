/** A fidget spinner: a good bearing, air under three arms, and a finger that they rattle along. */
import { filter, sweep } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { RATE, Sound } from '../../lib/sound.js';

/** Arms that pass in a second of the recording. */
const PASSES = 12;

/** Air that one arm pushes along: it comes, is widest over the ear, and goes. */
const swish = (seconds, high) => (random) => {
  const air = new Float32Array(Math.round(seconds * RATE));
  const tone = new Float32Array(air.length);
  for (let i = 0; i < air.length; i++) {
    const near = Math.sin((Math.PI * i) / air.length);
    air[i] = random.gauss() * near ** 2.2;
    tone[i] = 260 + high * near ** 2;
  }
  sweep(air, 'lowpass', tone, 0.9);
  return filter(filter(Sound.seconds(seconds + 0.02).add(air, 0, 0.5), 'highpass', 140), 'lowpass', 2600, 0.6);
};

const makers = {
  /** Balls that run in a ring: one warm tone that trembles as the arms pass, with a breath of air. Whole turns close the ring. */
  'spinner-hum': {
    loudness: -24,
    repeats: true,
    make: (random) => {
      const out = Sound.ring(2);
      const hum = new Float32Array(out.length);
      const turn = (2 * Math.PI) / hum.length;
      const round = Math.round((261.63 * hum.length) / RATE);
      const air = shapedNoise(out, (f) => hump(900, 1.6)(f) + 0.3 * hump(2100, 1)(f), random, 1).left;
      for (let i = 0; i < hum.length; i++) {
        const pass = 0.5 + 0.5 * Math.cos(2 * PASSES * turn * i);
        const wanders = 0.9 * Math.sin(3 * turn * i) + 0.5 * Math.sin(7 * turn * i + 1);
        let tone = 0;
        for (const [part, level] of [0, 1, 0.34, 0.2, 0.06, 0.05].entries()) {
          if (level) tone += level * Math.sin(part * (round * turn * i + 0.4 * wanders) + 1.3 * part);
        }
        // a second row of balls, a little slower
        tone += 0.3 * Math.sin((round - 3) * turn * i) + 0.12 * Math.sin((2 * round - 3) * turn * i);
        hum[i] = tone * (0.82 + 0.18 * pass) + 0.16 * air[i] * (0.35 + 0.65 * pass);
      }
      return filter(out.add(hum, 0, 0.2), 'lowpass', 2400, 0.6);
    },
  },
  /** A finger held against the ring: arm after arm rattles past it. */
  'spinner-rub': {
    loudness: -23,
    repeats: true,
    make: (random) => {
      const out = Sound.ring(1);
      for (let arm = 0; arm < 30; arm++) {
        const at = (arm + 0.12 * random.next()) / 30;
        const force = 0.8 + 0.3 * random.next();
        out.add(tap(random, { hertz: 520, q: 1.1, t60: 0.02, attack: 0.001 }), at, force);
        out.add(tap(random, { hertz: 1700, q: 1.2, t60: 0.008 }), at + 0.001, 0.35 * force);
      }
      return filter(out, 'lowpass', 2600, 0.6);
    },
  },
  'spinner-swish-0': swish(0.3, 900),
  'spinner-swish-1': swish(0.27, 1050),
  'spinner-swish-2': swish(0.33, 820),
};

export const sounds = Object.fromEntries(
  Object.entries(makers).map(([name, recipe]) => [name, { mono: true, ...(typeof recipe === 'function' ? { make: recipe } : recipe) }]),
);

export const heard = {
  'spinner-hum': 'metal hums, a ball bearing',
  'spinner-rub': 'plastic rattles, arms against a finger',
  'spinner-swish': 'air rushes, past three arms',
};
