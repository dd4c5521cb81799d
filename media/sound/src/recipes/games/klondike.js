/** Playing cards that rise like starlings: stiff paper that beats the air, and fifty-two of them in one turn. */
import { filter, sweep } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const table = { t60: 0.22, dark: 1.4, delay: 0.004, seed: 'table of cards' };

/** One beat: air is pushed away, and the paper's edge snaps at its end. */
const beat = (out, random, at, { hertz, seconds, level }) => {
  const puff = new Float32Array(Math.round(seconds * RATE));
  const way = new Float32Array(puff.length);
  for (let i = 0; i < puff.length; i++) {
    const t = i / puff.length;
    puff[i] = random.gauss() * Math.sin(Math.PI * t) ** 2;
    way[i] = hertz * (0.7 + 0.8 * t);
  }
  sweep(puff, 'bandpass', way, 0.8);
  out.add(puff, at, 0.5 * level);
  out.add(tap(random, { hertz: 3.1 * hertz, q: 0.8, t60: 0.012, attack: 0.001 }), at + 0.8 * seconds, 0.7 * level);
};

/** A card gets off the cloth: its first beat is the widest, then they get quicker and fainter. */
const flap = (hertz, beats) => (random) => {
  const out = Sound.seconds(0.34);
  let at = 0.002;
  for (let n = 0; n < beats; n++) {
    const seconds = 0.055 * 0.88 ** n;
    beat(out, random, at, { hertz: hertz * random.range(0.92, 1.1) * 1.06 ** n, seconds, level: 0.72 ** n });
    at += seconds * 1.05;
  }
  return reverb(filter(out, 'lowpass', 4200, 0.6), table, 0.14);
};

export const sounds = {
  'wing-flap-0': { loudness: -23, make: flap(620, 3) },
  'wing-flap-1': { loudness: -23, make: flap(760, 4) },
  'wing-flap-2': { loudness: -23, make: flap(540, 3) },
  /** All of them pass by: many beats that no ear can count, nearer and then further away. */
  'flock-turns': {
    loudness: -25,
    quality: 1,
    make: (random) => {
      const out = Sound.seconds(3);
      for (let n = 0; n < 230; n++) {
        const t = random.next();
        const near = Math.sin(Math.PI * t) ** 1.4;
        const hertz = random.logRange(380, 820) * (0.85 + 0.3 * near);
        beat(out, random, 2.7 * t, { hertz, seconds: random.range(0.04, 0.08), level: near * random.range(0.3, 1) });
      }
      return reverb(filter(out, 'lowpass', 3000, 0.6), table, 0.2);
    },
  },
};

export const heard = {
  'wing-flap': 'paper flaps, one card like a wing',
  'flock-turns': 'paper flaps, fifty at once',
};
