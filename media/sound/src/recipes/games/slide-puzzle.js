/** Painted wood in a wooden tray: it rubs with a grain, sticks, gives way, and knocks against the frame. And a very small train. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const table = { t60: 0.28, dark: 1.1, delay: 0.003, seed: 'tray' };

/** A short rub: many small slips, which the floor of the tray answers. */
const rub = (hertz, slips) => (random) => {
  const out = Sound.seconds(0.17);
  for (let n = 0; n < slips; n++) {
    const t = (n + 0.5 * random.next()) / slips;
    out.add(
      tap(random, { hertz: hertz * random.range(0.8, 1.3), q: 1.4, t60: 0.014, attack: 0.001 }),
      0.1 * t,
      Math.sin(Math.PI * (0.12 + 0.8 * t)),
    );
    out.add(tap(random, { hertz: 0.36 * hertz, q: 2, t60: 0.03, attack: 0.002 }), 0.1 * t, 0.35 * random.next());
  }
  return reverb(filter(out, 'lowpass', 3200, 0.6), table, 0.08);
};

const tock = (hertz) => (random) => {
  const rows = [
    [hertz, 0.06, 1],
    [2.4 * hertz, 0.035, 0.55],
    [4.1 * hertz, 0.016, 0.25],
    [0.48 * hertz, 0.05, 0.6],
  ];
  return reverb(Sound.seconds(0.24).add(knock(rows, random, { wide: 0.05 }), 0, 1), table, 0.12);
};

/** Steam from a chimney as wide as a finger. */
const chuff = (hertz) => (random) => {
  const out = shapedNoise(Sound.seconds(0.2), hump(hertz, 1.3), random, 1);
  out.each((signal) => {
    for (let i = 0; i < signal.length; i++) {
      const t = i / RATE;
      signal[i] *= Math.min(1, t / 0.012) * Math.exp(-22 * t) * Math.min(1, (0.2 - t) / 0.02);
    }
  });
  return filter(out, 'lowpass', 4200, 0.6);
};

export const sounds = {
  'tile-rub-0': { loudness: -26, mono: true, make: rub(900, 11) },
  'tile-rub-1': { loudness: -26, mono: true, make: rub(1040, 14) },
  'tile-rub-2': { loudness: -26, mono: true, make: rub(800, 9) },
  'tile-tock-0': { loudness: -21, mono: true, make: tock(430) },
  'tile-tock-1': { loudness: -21, mono: true, make: tock(474) },
  'tile-tock-2': { loudness: -21, mono: true, make: tock(398) },
  'rail-chuff-0': { loudness: -28, mono: true, make: chuff(1100) },
  'rail-chuff-1': { loudness: -28, mono: true, make: chuff(900) },
  /** A hook falls into its ring, and the buffers touch. */
  'rail-couple': {
    loudness: -23,
    mono: true,
    make: (random) => {
      const hook = [
        [1850, 0.05, 0.8],
        [3120, 0.03, 0.45],
        [760, 0.04, 0.7],
      ];
      const buffers = [
        [310, 0.07, 1],
        [820, 0.03, 0.5],
      ];
      const out = Sound.seconds(0.36)
        .add(knock(hook, random, { wide: 0.05 }), 0, 0.6)
        .add(knock(buffers, random, { wide: 0.05 }), 0.09, 1);
      return reverb(out, table, 0.12);
    },
  },
};

export const heard = {
  'tile-rub': 'wood rubs, a tile in a tray',
  'tile-tock': 'wood knocks, a tile against its frame',
  'rail-chuff': 'machine puffs, a very small train',
  'rail-couple': 'metal clinks, a hook in a ring',
};
