/** A small car on a turning disc: foam from a gun, water on thin steel, and its thanks. */
import { filter } from '../../lib/filters.js';
import { bubble, scatter } from '../../lib/grains.js';
import { hump, shapedNoise, slope } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const loop = { loudness: -25, quality: 1, repeats: true };
const hall = { t60: 0.6, dark: 1.2, delay: 0.009, seed: 'wash hall' };

/** A reed horn: a pulse through a little funnel. */
const reed = (out, hertz, from, seconds, level) => {
  const n = Math.round(seconds * RATE);
  for (let i = 0; i < n; i++) {
    const t = i / RATE;
    const swell = Math.min(1, t / 0.012) * Math.min(1, (seconds - t) / 0.05);
    let wave = 0;
    for (let k = 1; k < 9; k++)
      wave += Math.sin(2 * Math.PI * hertz * k * (1 + 0.004 * Math.exp(-t / 0.03)) * t) * (k % 2 ? 1 : 0.45) * 0.72 ** k;
    const at = Math.round(from * RATE) + i;
    out.left[at] += level * swell * wave;
    out.right[at] += level * swell * wave;
  }
};

export const sounds = {
  /** Air and soap: soft, with bubbles that burst in it. */
  'foam-hiss': {
    ...loop,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1), (hertz) => hump(3400, 1.5)(hertz) + 0.3 * hump(700, 1)(hertz), random, 0.8);
      for (const channel of [out.left, out.right]) for (let i = 0; i < channel.length; i++) channel[i] *= 0.12;
      scatter(out, random, 130, (at) => {
        out.add(bubble(random.logRange(1500, 5200), { rise: 0.1, length: 0.5 }), at, random.range(0.05, 0.4), random.range(-0.4, 0.4));
      });
      return out;
    },
  },
  /** A door is a drum with a cloth in it. */
  'jet-car': {
    ...loop,
    make: (random) => {
      const body = (hertz) => 1.5 * hump(240, 0.5)(hertz) + 0.9 * hump(610, 0.4)(hertz) + 0.5 * hump(1480, 0.4)(hertz);
      return shapedNoise(Sound.ring(1), (hertz) => 0.42 * slope(-3, 600, 7000)(hertz) + body(hertz), random, 0.8);
    },
  },
  /** A heavy disc on rollers. */
  'disc-turns': {
    ...loop,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1), (hertz) => hump(150, 1.1)(hertz) + 0.25 * hump(900, 1.4)(hertz), random, 1);
      for (let i = 0; i < out.length; i++) {
        const roll = 0.7 + 0.3 * Math.sin((2 * Math.PI * 9 * i) / out.length);
        out.left[i] *= roll;
        out.right[i] *= roll;
      }
      return out;
    },
  },
  'car-horn': (random) => {
    const out = Sound.seconds(0.75);
    for (const [from, seconds] of [
      [0, 0.13],
      [0.24, 0.24],
    ]) {
      reed(out, 392, from, seconds, 0.5);
      reed(out, 494, from, seconds, 0.42);
    }
    return reverb(filter(out, 'lowpass', 2600, 0.7, random), hall, 0.22);
  },
  /** A small motor that is let off the lead, through two gears. */
  'car-drives': {
    loudness: -24,
    make: (random) => {
      const out = Sound.seconds(2.1);
      const air = shapedNoise(out, hump(300, 1.6), random, 1);
      let phase = 0;
      for (let i = 0; i < out.length; i++) {
        const t = i / RATE;
        const gear = t < 0.9 ? t / 0.9 : 0.35 + 0.65 * ((t - 0.9) / 1.2);
        phase += (2 * Math.PI * (46 + 62 * gear)) / RATE;
        const puffs = Math.sin(phase) + 0.6 * Math.sin(2 * phase + 0.6) + 0.4 * Math.sin(3 * phase) + 0.22 * Math.sin(5 * phase + 1);
        const far = Math.min(1, t / 0.12) * Math.max(0, 1 - t / 2.05) ** 1.4;
        out.left[i] = far * (0.5 * puffs + 0.1 * air.left[i]);
        out.right[i] = far * (0.5 * puffs * Math.min(1, 0.6 + t) + 0.1 * air.right[i]);
      }
      return reverb(filter(out, 'lowpass', 1500, 0.6), hall, 0.2);
    },
  },
};

export const heard = {
  'foam-hiss': 'foam hisses, bubbles burst in it',
  'jet-car': "water jets, on a car's thin steel",
  'disc-turns': 'machine rolls, a heavy disc on rollers',
  'car-horn': "machine calls, a small car's horn",
  'car-drives': 'machine drives, a small car drives off',
};
