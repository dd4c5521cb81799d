/** Maize in a pot of glass: hard kernels that rattle, and each one's own small burst. */
import { filter, warm } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const pot = { t60: 0.16, dark: 1.5, delay: 0.002, seed: 'pot of glass' };
const TURN = (2 * Math.PI) / RATE;

/** Steam leaves the hull at once: a round small blow, and a dry tick on top. */
const pop = (hertz) => (random) => {
  const out = Sound.seconds(0.2);
  const body = new Float32Array(Math.round(0.06 * RATE));
  let phase = 0;
  for (let i = 0; i < body.length; i++) {
    const t = i / RATE;
    phase += TURN * hertz * (1 + 0.9 * Math.exp(-t / 0.004));
    body[i] = Math.sin(phase) * Math.min(1, t / 0.0009) * Math.exp(-95 * t);
  }
  out.add(body, 0, 1);
  out.add(tap(random, { hertz: 2.7 * hertz, q: 0.8, t60: 0.018, attack: 0.0006 }), 0, 3);
  out.add(tap(random, { hertz: 3100, q: 1.6, t60: 0.006 }), 0.012, 0.4);
  return reverb(filter(out, 'lowpass', 4200, 0.6), pot, 0.2);
};

export const sounds = {
  'corn-pop-0': { loudness: -22, quality: 2, make: pop(330) },
  'corn-pop-1': { loudness: -22, quality: 2, make: pop(384) },
  'corn-pop-2': { loudness: -22, quality: 2, make: pop(292) },
  'corn-pop-3': { loudness: -22, quality: 2, make: pop(430) },
  /** One as large as a fist. The pot jumps. */
  'corn-boom': {
    loudness: -18,
    quality: 2,
    make: (random) => {
      const out = Sound.seconds(0.9);
      const body = new Float32Array(Math.round(0.4 * RATE));
      let phase = 0;
      for (let i = 0; i < body.length; i++) {
        const t = i / RATE;
        phase += TURN * 88 * (1 + 1.5 * Math.exp(-t / 0.014));
        body[i] = (Math.sin(phase) + 0.25 * Math.sin(2 * phase)) * Math.min(1, t / 0.002) * Math.exp(-13 * t);
      }
      out.add(body, 0, 1);
      out.add(tap(random, { hertz: 620, q: 0.5, t60: 0.09, attack: 0.001 }), 0, 6);
      for (let n = 0; n < 5; n++)
        out.add(tap(random, { hertz: random.logRange(1500, 2800), q: 5, t60: 0.05 }), 0.03 + 0.07 * n, 0.9 - 0.14 * n);
      return reverb(filter(warm(out, 0.5), 'lowpass', 3600, 0.6), { ...pot, t60: 0.4 }, 0.2);
    },
  },
  'corn-rattle': {
    loudness: -25,
    quality: 1,
    repeats: true,
    make: (random) => {
      const out = Sound.ring(1.3);
      for (let n = 0; n < 190; n++)
        out.add(tap(random, { hertz: random.logRange(1300, 3900), q: 3.2, t60: 0.012 }), 1.3 * random.next(), random.range(0.15, 1) ** 2);
      return filter(out, 'lowpass', 4200, 0.6);
    },
  },
};

export const heard = {
  'corn-pop': 'food pops, a kernel of maize',
  'corn-boom': 'food bursts, a kernel as large as a fist',
  'corn-rattle': 'food rattles, hard kernels in a pot',
};
