/** Thin rubber full of air: it bursts, it blubbers away, or it sighs. */
import { filter, sweep, warm } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const room = { t60: 0.35, dark: 1.5, delay: 0.006, seed: 'birthday room' };
const TURN = (2 * Math.PI) / RATE;

/** Air that was held leaves at once: a soft blow that one feels, and above it a skin that tears. No louder than a clap. */
const burst = (hertz) => (random) => {
  const out = Sound.seconds(0.34);
  const body = new Float32Array(Math.round(0.12 * RATE));
  let phase = 0;
  for (let i = 0; i < body.length; i++) {
    const t = i / RATE;
    phase += TURN * hertz * (1 + 1.6 * Math.exp(-t / 0.008));
    body[i] = Math.sin(phase) * Math.min(1, t / 0.0012) * Math.exp(-46 * t);
  }
  out.add(body, 0, 1);
  out.add(tap(random, { hertz: 4.1 * hertz, q: 0.5, t60: 0.05, attack: 0.0008 }), 0, 6);
  out.add(tap(random, { hertz: 2100, q: 0.7, t60: 0.018, attack: 0.0006 }), 0.001, 2.4);
  out.add(tap(random, { hertz: 1500, q: 1.1, t60: 0.03, attack: 0.002 }), 0.022, 0.7);
  return reverb(filter(warm(out, 0.4), 'lowpass', 3800, 0.6), room, 0.16);
};

/** Its open mouth beats against itself, quickly at first and then slowly, until there is no air left. */
const blubber = (quick, seconds) => (random) => {
  const out = Sound.seconds(seconds + 0.1);
  const lips = new Float32Array(Math.round(seconds * RATE));
  let phase = 0;
  for (let i = 0; i < lips.length; i++) {
    const t = i / lips.length;
    const flutter = 1 + 0.16 * Math.sin(TURN * 7 * i) + 0.08 * Math.sin(TURN * 17.3 * i);
    phase += (quick * (1 - 0.55 * t) * flutter) / RATE;
    const beat = phase % 1;
    const slap = Math.exp(-7 * beat) * (beat < 0.04 ? beat / 0.04 : 1);
    lips[i] = slap * (0.8 * Math.sin(TURN * 210 * (1 - 0.3 * t) * i) + 0.5 * random.gauss()) * Math.min(1, 30 * t) * (1 - t) ** 0.6;
  }
  sweep(
    lips,
    'bandpass',
    keys(lips.length, [
      [0, 620],
      [0.5 * seconds, 760],
      [seconds, 380],
    ]),
    0.7,
  );
  out.add(lips, 0, 1);
  return reverb(filter(out, 'lowpass', 2600, 0.6), room, 0.1);
};

/** The knot is opened: a long breath, with a small thin tone that sinks. */
const sigh = (random) => {
  const air = shapedNoise(Sound.seconds(1.6), hump(1300, 2.4), random, 1);
  const level = keys(air.length, [
    [0, 0],
    [0.06, 1],
    [0.7, 0.6],
    [1.6, 0],
  ]);
  let phase = 0;
  air.each((signal) => {
    phase = 0;
    for (let i = 0; i < signal.length; i++) {
      const t = i / RATE;
      phase += TURN * (760 - 260 * t + 22 * Math.sin(31 * t));
      signal[i] = (signal[i] + 0.5 * Math.sin(phase)) * level[i];
    }
  });
  return reverb(filter(air, 'lowpass', 2400, 0.6), room, 0.1);
};

export const sounds = {
  'balloon-burst-0': { loudness: -21, quality: 2, make: burst(190) },
  'balloon-burst-1': { loudness: -21, quality: 2, make: burst(212) },
  'balloon-burst-2': { loudness: -21, quality: 2, make: burst(172) },
  'balloon-blubber-0': { loudness: -22, quality: 2, make: blubber(74, 1.3) },
  'balloon-blubber-1': { loudness: -22, quality: 2, make: blubber(62, 1.6) },
  'balloon-sigh': { loudness: -25, quality: 2, make: sigh },
};

export const heard = {
  'balloon-burst': 'rubber bursts, a balloon',
  'balloon-blubber': 'rubber blubbers, an open balloon flies off',
  'balloon-sigh': 'rubber sighs, air out of a balloon',
};
