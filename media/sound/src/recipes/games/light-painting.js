/** An old camera: the blades of its shutter, and the spring behind them. And who is awake because of its light. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { strike } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';
import { voice } from '../../lib/voice.js';

const night = { t60: 0.5, dark: 1.1, delay: 0.006, seed: 'night air' };

/** Six thin blades arrive one after another, then the brass ring stops. */
const blades = (random, at, force, out) => {
  for (let n = 0; n < 6; n++) {
    const when = at + 0.0035 * n + 0.001 * random.next();
    out.add(tap(random, { hertz: random.logRange(2600, 4800), q: 1.4, t60: 0.012 }), when, 0.4 * force);
  }
  const ring = [
    [980, 0.05, 0.5],
    [2310, 0.035, 0.4],
    [310, 0.04, 1],
  ].map(([hertz, t60, level]) => ({ hertz: hertz * random.range(0.97, 1.03), t60, level }));
  out.add(strike(ring, 0.14, random, { attack: 0.0008 }), at + 0.022, force);
};

const shutter = (opens) => (random) => {
  const out = Sound.seconds(0.6);
  blades(random, 0.004, opens ? 0.7 : 1, out);
  // the spring runs out
  for (let n = 0; n < 5; n++) out.add(tap(random, { hertz: 1900 - 120 * n, q: 2.2, t60: 0.02 }), 0.06 + 0.021 * n, 0.16 * 0.7 ** n);
  return reverb(filter(out, 'highshelf', 5200, 0.7, -7), night, 0.16);
};

/** Four calls, the third as long as the breath lasts. */
const cock = (random) => {
  const call = voice(random, 1.9, {
    pitch: [
      [0, 420],
      [0.12, 560],
      [0.3, 520],
      [0.36, 600],
      [0.52, 640],
      [0.6, 690],
      [0.8, 860],
      [1.3, 820],
      [1.9, 430],
    ],
    loud: [
      [0, 0],
      [0.03, 0.7],
      [0.2, 0.6],
      [0.26, 0],
      [0.32, 0.7],
      [0.46, 0.6],
      [0.5, 0.04],
      [0.58, 0.8],
      [0.85, 1],
      [1.4, 0.8],
      [1.9, 0],
    ],
    first: [
      [0, 700],
      [0.3, 900],
      [0.85, 1250],
      [1.9, 620],
    ],
    second: [
      [0, 1900],
      [0.85, 2600],
      [1.9, 1500],
    ],
    breath: 0.22,
  });
  return reverb(filter(call, 'lowpass', 3200, 0.6), night, 0.3);
};

/** Two whistles that slide up, and a little laughter. */
const dolphin = (random) => {
  const call = voice(random, 0.95, {
    pitch: [
      [0, 1150],
      [0.2, 1900],
      [0.26, 1250],
      [0.46, 2050],
      [0.55, 1500],
      [0.65, 1750],
      [0.7, 1450],
      [0.8, 1700],
      [0.95, 1350],
    ],
    loud: [
      [0, 0],
      [0.05, 0.6],
      [0.2, 0.5],
      [0.24, 0],
      [0.3, 0.6],
      [0.46, 0.5],
      [0.5, 0],
      [0.56, 0.4],
      [0.62, 0],
      [0.68, 0.4],
      [0.74, 0],
      [0.8, 0.3],
      [0.95, 0],
    ],
    first: [
      [0, 1300],
      [0.95, 1700],
    ],
    second: [
      [0, 2400],
      [0.95, 2900],
    ],
    breath: 0.04,
  });
  return reverb(filter(call, 'lowpass', 3000, 0.6), night, 0.35);
};

export const sounds = {
  'shutter-opens': { mono: true, make: shutter(true) },
  'shutter-closes': { mono: true, make: shutter(false) },
  'cock-crows': { mono: true, loudness: -25, quality: 2, make: cock },
  'dolphin-calls': { mono: true, loudness: -27, quality: 2, make: dolphin },
};

export const heard = {
  'shutter-opens': 'metal clicks, a camera opens',
  'shutter-closes': 'metal clicks, a camera closes',
  'cock-crows': 'animal calls, a cock',
  'dolphin-calls': 'animal calls, a dolphin',
};
