import { filter } from '../../lib/filters.js';
import { knock } from '../../lib/instruments.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const loop = { loudness: -25, quality: 1, repeats: true };
const shelf = { t60: 0.4, dark: 1.1, delay: 0.004, seed: 'shelf' };

export const sounds = {
  /** A small fan: four blades that pass five times a second, and a motor beneath. */
  'toy-fan': {
    ...loop,
    make: (random) => {
      const air = shapedNoise(Sound.ring(1), (hertz) => hump(420, 1.6)(hertz) + 0.35 * hump(1400, 1.2)(hertz), random, 1);
      const turn = (2 * Math.PI) / RATE;
      for (let i = 0; i < air.length; i++) {
        const blades = 0.62 + 0.28 * Math.sin(20 * turn * i) + 0.1 * Math.sin(5 * turn * i);
        const motor = 0.3 * Math.sin(110 * turn * i) + 0.12 * Math.sin(220 * turn * i + 1);
        air.left[i] = air.left[i] * blades + motor;
        air.right[i] = air.right[i] * blades + motor;
      }
      return air;
    },
  },
  /** Wooden wheels over the joints of their rails, two and two. */
  'toy-train': {
    ...loop,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1), hump(190, 1.2), random, 1);
      for (let i = 0; i < out.length; i++) {
        out.left[i] *= 0.09;
        out.right[i] *= 0.09;
      }
      const joint = [
        [420, 0.03, 0.7],
        [980, 0.024, 1],
        [2100, 0.012, 0.4],
      ];
      for (const [at, force] of [
        [0.04, 1],
        [0.15, 0.8],
        [0.54, 0.95],
        [0.65, 0.75],
      ]) {
        out.add(knock(joint, random, { wide: 0.06 }), at + random.range(0, 0.006), force);
      }
      return out;
    },
  },
  /** Two pipes of wood, a third apart, blown by a very small stoker. */
  'toy-whistle': (random) => {
    const out = Sound.seconds(0.55);
    const breath = shapedNoise(Sound.seconds(0.55), hump(1500, 0.8), random, 1);
    const turn = (2 * Math.PI) / RATE;
    const tone = new Float32Array(out.length);
    for (let i = 0; i < out.length; i++) {
      const t = i / RATE;
      const blows = Math.min(1, t / 0.03) * Math.min(1, Math.max(0, (0.42 - t) / 0.12));
      const falls = 1 - 0.03 * Math.max(0, t - 0.3) * 4;
      for (const hertz of [659, 784]) {
        for (const [part, level] of [
          [1, 1],
          [2, 0.16],
          [3, 0.08],
        ]) {
          tone[i] += level * Math.sin(part * hertz * falls * turn * i);
        }
      }
      tone[i] = blows * (0.4 * tone[i] + 0.1 * breath.left[i]);
    }
    return reverb(filter(out.add(tone, 0, 0.4), 'lowpass', 3800, 0.7), shelf, 0.22);
  },
};

export const heard = {
  'toy-fan': 'machine hums, a small fan',
  'toy-train': 'machine rolls, a wooden train on its rails',
  'toy-whistle': 'wood whistles, two pipes',
};
