/** Syrup: a low tone that lasts as long as a hand stirs, soft notes, and the same notes backwards. */
import { filter } from '../../lib/filters.js';
import { strike } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const dish = { t60: 1.1, dark: 1.2, delay: 0.01, seed: 'dish' };

/** C4: round, with an edge that goes at once, as if it were played under honey. */
const note = (random) => {
  const modes = [1, 2, 3.01, 4.2].map((ratio, n) => ({
    hertz: 261.6 * ratio,
    t60: 1.5 / (1 + 0.8 * n),
    level: [1, 0.32, 0.12, 0.05][n],
    beat: 0.5 + 0.4 * n,
    balance: 0.4,
  }));
  return reverb(filter(strike(modes, 1.5, random, { attack: 0.012, wide: 0.12 }), 'lowpass', 1500, 0.6), dish, 0.2);
};

/** So long, in seconds: a note that swells out of nothing and ends where it began. */
const BACK = 0.85;

export const sounds = {
  'syrup-note-0': { loudness: -23, make: note },
  'syrup-back-0': {
    loudness: -23,
    make: (random) => {
      const whole = note(random);
      const out = Sound.seconds(BACK + 0.05);
      const end = Math.round(BACK * RATE);
      for (let i = 0; i < end; i++) {
        const ends = Math.min(1, (end - i) / (0.012 * RATE)) * Math.min(1, i / (0.05 * RATE));
        out.left[i] = whole.left[end - 1 - i] * ends;
        out.right[i] = whole.right[end - 1 - i] * ends;
      }
      return out;
    },
  },
  /** G2 and its fifth, which turn against each other once in two seconds. */
  'syrup-turn': {
    loudness: -25,
    quality: 1,
    repeats: true,
    make: () => {
      const out = Sound.ring(2);
      const turn = (2 * Math.PI) / RATE;
      const tone = new Float32Array(out.length);
      for (let i = 0; i < tone.length; i++) {
        const sway = Math.sin(0.5 * turn * i);
        const slow = Math.cos(turn * i);
        tone[i] =
          (0.8 + 0.2 * sway) * Math.sin(98 * turn * i + 0.5 * slow) +
          0.4 * (0.6 - 0.4 * sway) * Math.sin(147 * turn * i + 0.7 * slow) +
          0.22 * (0.7 + 0.3 * slow) * Math.sin(196 * turn * i + 1.2 * sway) +
          0.08 * Math.sin(294.5 * turn * i);
      }
      return filter(out.add(tone, 0, 0.3), 'lowpass', 520, 0.6);
    },
  },
};

export const heard = {
  'syrup-note': 'tone rings, very soft',
  'syrup-back': 'tone rings, the same backwards',
  'syrup-turn': 'tone hums, a low fifth that beats',
};
