/** Jelly: it slaps down, and hums as it wobbles. */
import { filter } from '../lib/filters.js';
import { bubble, tap } from '../lib/grains.js';
import { reverb } from '../lib/reverb.js';
import { RATE, Sound } from '../lib/sound.js';

const plate = { t60: 0.25, dark: 1.4, delay: 0.003, seed: 'plate' };

/** A soft body that swings: its tone bends and swells with each wobble, ever less. */
const wobble = (seconds, hertz, { sway, pace, bend, fade }) => {
  const out = new Float32Array(Math.round(seconds * RATE));
  let phase = 0;
  for (let i = 0; i < out.length; i++) {
    const t = i / RATE;
    const swing = Math.exp(-sway * t) * Math.cos(2 * Math.PI * pace * t);
    phase += (2 * Math.PI * hertz * (1 + bend * swing)) / RATE;
    const tone = Math.sin(phase) + 0.42 * Math.sin(2 * phase + 0.6) * (0.6 + 0.4 * swing) + 0.16 * Math.sin(3 * phase + 1.1);
    out[i] = tone * Math.exp(-fade * t) * (0.72 + 0.28 * swing) * Math.min(1, t / 0.006) * Math.min(1, (seconds - t) / 0.04);
  }
  return out;
};

const slap = (hertz) => (random) => {
  const out = Sound.seconds(0.62)
    .add(wobble(0.6, hertz, { sway: 5, pace: 11, bend: 0.16, fade: 11 }), 0, 0.8)
    .add(tap(random, { hertz: 620, q: 0.7, t60: 0.05, attack: 0.001 }), 0, 3.2)
    .add(tap(random, { hertz: 1500, q: 0.8, t60: 0.016 }), 0.003, 1);
  for (let n = 0; n < 7; n++) {
    out.add(bubble(random.logRange(320, 900), { rise: 0.12, length: 0.6 }), 0.012 + 0.12 * random.next(), 0.35 * random.next());
  }
  return reverb(filter(out, 'lowpass', 2600, 0.6), plate, 0.12);
};

const jellies = {
  'jelly-slap-0': slap(168),
  'jelly-slap-1': slap(183),
  /** Let go after a deep press. */
  'jelly-boing': (random) => {
    const out = Sound.seconds(1.05).add(wobble(1, 147, { sway: 2.6, pace: 7.5, bend: 0.2, fade: 4.6 }), 0, 0.8);
    out.add(tap(random, { hertz: 500, q: 0.8, t60: 0.04, attack: 0.002 }), 0, 1.4);
    return reverb(filter(out, 'lowpass', 1500, 0.6), plate, 0.14);
  },
};

export const jelly = Object.entries(jellies).map(([name, make]) => ({ name, folder: 'sfx', loudness: -21, quality: 3, make }));

export const heard = {
  'jelly-slap': 'jelly lands, a slap',
  'jelly-boing': 'jelly wobbles, let go after a press',
};
