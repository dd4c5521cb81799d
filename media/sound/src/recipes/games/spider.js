/** A spider at work: thread that is let out, wound around paper, and climbed again with a load. */
import { filter, sweep } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const corner = { t60: 0.35, dark: 1.5, delay: 0.006, seed: 'corner with a web' };

/** Silk that runs through feet: a hiss so narrow that one hears how fast it goes. */
const silk = (out, random, { at = 0, seconds, from, to, level = 1, swell = 1 }) => {
  const thread = new Float32Array(Math.round(seconds * RATE));
  const way = new Float32Array(thread.length);
  for (let i = 0; i < thread.length; i++) {
    const t = i / thread.length;
    thread[i] = random.gauss() * Math.sin(Math.PI * t ** swell) ** 1.5;
    way[i] = from * (to / from) ** t;
  }
  sweep(thread, 'bandpass', way, 5);
  return out.add(thread, at, level);
};

const loop = (hertz) => (random) => {
  const out = silk(Sound.seconds(0.26), random, { seconds: 0.14, from: hertz, to: 2.1 * hertz, swell: 1.5 });
  // The paper gives a little when the thread bites.
  out.add(tap(random, { hertz: 1.3 * hertz, q: 0.8, t60: 0.02, attack: 0.001 }), 0.135, 1.2);
  out.add(tap(random, { hertz: 0.7 * hertz, q: 0.9, t60: 0.03, attack: 0.002 }), 0.14, 0.9);
  return reverb(filter(out, 'lowpass', 4200, 0.6), corner, 0.12);
};

export const sounds = {
  /** She lets herself down, ever faster, and brakes. */
  'silk-down': {
    loudness: -25,
    make: (random) => {
      const out = silk(Sound.seconds(1.2), random, { seconds: 0.8, from: 1700, to: 620, swell: 1.8 });
      out.add(tap(random, { hertz: 480, q: 1.6, t60: 0.07, attack: 0.003 }), 0.76, 1.4);
      return reverb(filter(out, 'lowpass', 3600, 0.6), corner, 0.2);
    },
  },
  /** Thirteen cards are heavy: up by eight pulls, each one shorter. */
  'silk-up': {
    loudness: -25,
    make: (random) => {
      const out = Sound.seconds(1.4);
      for (let pull = 0; pull < 8; pull++) {
        const hertz = 560 * 1.1 ** pull;
        silk(out, random, { at: 0.15 * pull, seconds: 0.13, from: hertz, to: 1.4 * hertz, level: 1 - 0.07 * pull });
        out.add(tap(random, { hertz: 0.8 * hertz, q: 1.4, t60: 0.03, attack: 0.002 }), 0.15 * pull + 0.11, 0.5);
      }
      return reverb(filter(out, 'lowpass', 3600, 0.6), corner, 0.2);
    },
  },
  'silk-loop-0': { loudness: -23, make: loop(820) },
  'silk-loop-1': { loudness: -23, make: loop(940) },
};

export const heard = {
  'silk-down': 'thread runs, let out, and brakes',
  'silk-up': 'thread slides, eight times, heavy',
  'silk-loop': 'thread slips, around paper',
};
