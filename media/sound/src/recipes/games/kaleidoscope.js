/** Bits of coloured glass in a drum of oil: they meet softly, and hardly ring. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

/** A short tube of card around it. */
const tube = { t60: 0.22, dark: 1.9, delay: 0.0012, seed: 'tube' };

/** Partials of a small thing as [share of the lowest, loudness, how fast it fades]. */
const meets =
  (hertz, partials, { tick = 0.5, low = 4600 } = {}) =>
  (random) => {
    const out = Sound.seconds(0.32);
    const ring = new Float32Array(Math.round(0.28 * RATE));
    for (const [share, level, fade] of partials) {
      const turn = (2 * Math.PI * hertz * share * random.range(0.99, 1.01)) / RATE;
      const phase = 6 * random.next();
      for (let i = 0; i < ring.length; i++) {
        ring[i] += level * Math.sin(turn * i + phase) * Math.exp((-fade * i) / RATE) * Math.min(1, i / (0.0007 * RATE));
      }
    }
    out.add(ring, 0, 0.5).add(tap(random, { hertz: 2900, q: 0.8, t60: 0.007 }), 0, tick);
    return reverb(filter(filter(out, 'lowpass', low, 0.6), 'highpass', 240), tube, 0.14);
  };

/** Flat glass, damped by oil. */
const GLASS = [
  [1, 0.6, 46],
  [1.83, 0.5, 62],
  [2.71, 0.32, 90],
  [4.05, 0.16, 130],
];
const BRASS = [
  [1, 0.4, 15],
  [2.76, 0.5, 20],
  [5.4, 0.3, 30],
];
const HORN = [
  [1, 0.8, 90],
  [2.2, 0.3, 140],
];

const makers = {
  'shard-0': meets(1450, GLASS),
  'shard-1': meets(1620, GLASS),
  'shard-2': meets(1830, GLASS),
  'shard-3': meets(2040, GLASS),
  'shard-4': meets(1290, GLASS),
  'shard-key': meets(1180, BRASS, { low: 5200 }),
  'shard-button': meets(760, HORN, { tick: 0.8, low: 3000 }),
};

export const sounds = Object.fromEntries(Object.entries(makers).map(([name, make]) => [name, { make, mono: true, loudness: -22 }]));

export const heard = {
  shard: 'glass clinks, in oil, very soft',
  'shard-key': 'metal clinks, a key in oil',
  'shard-button': 'plastic clinks, a button in oil',
};
