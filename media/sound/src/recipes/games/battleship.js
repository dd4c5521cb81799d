/** Corks, tin toys and their pipes, in a tub full of foam. */
import { filter } from '../../lib/filters.js';
import { knock, touch } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const bath = { t60: 0.7, dark: 1.2, delay: 0.008, seed: 'tiled room' };

/** A hollow hull of thin tin, afloat: water dampens it below, so only its sides ring, out of tune with each other. */
const tonk = (hertz) => (random) => {
  const tin = [
    [hertz, 0.2, 1],
    [1.63 * hertz, 0.17, 0.7],
    [2.41 * hertz, 0.12, 0.5],
    [3.87 * hertz, 0.07, 0.34],
    [6.1 * hertz, 0.03, 0.2],
  ];
  const out = Sound.seconds(0.5)
    .add(knock(tin, random, { attack: 0.0007, wide: 0.06 }))
    .add(touch(random, { hertz: 1500, t60: 0.014, level: 0.3 }));
  return reverb(filter(out, 'lowpass', 7600, 0.6), bath, 0.16);
};

/** A bubble closes behind the cork: its tone climbs as it shrinks. The foam around takes the edge off. */
const plop = (hertz) => (random) => {
  const bubble = (at, pitch, level) => {
    const samples = new Float32Array(Math.round(0.16 * RATE));
    let phase = 0;
    for (let n = 0; n < samples.length; n++) {
      const t = n / RATE;
      phase += (2 * Math.PI * pitch * (1 + 5.5 * t)) / RATE;
      samples[n] = level * Math.sin(phase) * Math.exp(-t / 0.024) * Math.min(1, t / 0.003);
    }
    return [samples, at];
  };
  const out = Sound.seconds(0.42).add(touch(random, { hertz: 700, t60: 0.03, level: 0.5 }));
  for (const [samples, at] of [bubble(0.012, hertz, 1), bubble(0.075 + random.range(0, 0.02), 1.7 * hertz, 0.35)]) out.add(samples, at);
  return reverb(filter(out, 'lowpass', 4200, 0.6), bath, 0.14);
};

/** Two tin pipes a little apart, blown by a toy's bellows: the breath comes first, and the pitch sinks as it runs out. */
const whistle = (hertz) => (random) => {
  const samples = new Float32Array(Math.round(0.62 * RATE));
  const phases = [0, 0];
  let breath = 0;
  for (let n = 0; n < samples.length; n++) {
    const t = n / RATE;
    const blow = Math.min(1, t / 0.05) * Math.min(1, (0.6 - t) / 0.16);
    const pitch = hertz * (0.94 + 0.06 * Math.min(1, t / 0.07) - 0.05 * Math.max(0, t - 0.4) * 4);
    breath += 0.35 * (random.range(-1, 1) - breath);
    let value = 0.16 * breath;
    for (const [pipe, apart] of [1, 1.262].entries()) {
      phases[pipe] += (2 * Math.PI * pitch * apart * (1 + 0.002 * breath)) / RATE;
      value += 0.4 * (Math.sin(phases[pipe]) + 0.16 * Math.sin(2 * phases[pipe]) + 0.1 * Math.sin(3 * phases[pipe]));
    }
    samples[n] = Math.max(0, blow) * value;
  }
  return reverb(filter(Sound.seconds(0.9).add(samples), 'lowpass', 5200, 0.6), bath, 0.2);
};

const all = (name, pitches, make, recipe) =>
  Object.fromEntries(pitches.map((hertz, n) => [`${name}-${n}`, { quality: 2, ...recipe, make: make(hertz) }]));

export const sounds = {
  ...all('tin-tonk', [540, 575, 515], tonk, { loudness: -21 }),
  ...all('cork-plop', [330, 365, 300], plop, { loudness: -22 }),
  ...all('tin-whistle', [790, 812], whistle, { loudness: -23 }),
};

export const heard = {
  'tin-tonk': 'metal knocks, hollow tin',
  'cork-plop': 'wood plops, a cork into water',
  'tin-whistle': 'metal whistles, a toy pipe',
};
