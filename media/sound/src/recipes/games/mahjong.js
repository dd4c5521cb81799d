/** Bone and bamboo, heavy as a sugar lump of stone: a bright click, and at once a dark one beneath it. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const felt = { t60: 0.25, dark: 1.1, delay: 0.003, seed: 'felt' };
const hall = { t60: 1.5, dark: 0.9, delay: 0.016, seed: 'empty room' };

const rowsOf = (hertz) => [
  [hertz, 0.045, 1],
  [1.83 * hertz, 0.03, 0.7],
  [2.9 * hertz, 0.018, 0.4],
  [0.31 * hertz, 0.05, 0.65],
];
const clack = (hertz) => (random) =>
  reverb(
    Sound.seconds(0.22)
      .add(knock(rowsOf(hertz), random, { wide: 0.05 }), 0, 1)
      .add(knock(rowsOf(1.13 * hertz), random, { wide: 0.05 }), 0.007, 0.35),
    felt,
    0.08,
  );

const slide = (hertz, slips) => (random) => {
  const out = Sound.seconds(0.2);
  for (let n = 0; n < slips; n++) {
    const t = (n + random.next()) / slips;
    out.add(
      tap(random, { hertz: hertz * random.range(0.8, 1.3), q: 1.5, t60: 0.012, attack: 0.001 }),
      0.13 * t,
      Math.sin(Math.PI * t) + 0.1,
    );
  }
  return reverb(filter(out, 'lowpass', 3800, 0.6), felt, 0.08);
};

export const sounds = {
  'bone-clack-0': { loudness: -20, mono: true, make: clack(1180) },
  'bone-clack-1': { loudness: -20, mono: true, make: clack(1290) },
  'bone-clack-2': { loudness: -20, mono: true, make: clack(1090) },
  /** What an emptier room adds to a click: only its walls. */
  'bone-hall': {
    loudness: -28,
    quality: 1,
    make: (random) => reverb(Sound.seconds(1.7).add(knock(rowsOf(1150), random, { wide: 0.05 }), 0, 1), hall, 1, 0),
  },
  'bone-slide-0': { loudness: -27, mono: true, make: slide(1300, 14) },
  'bone-slide-1': { loudness: -27, mono: true, make: slide(1120, 11) },
};

export const heard = {
  'bone-clack': 'bone knocks, heavy tiles',
  'bone-hall': 'air echoes, an empty room',
  'bone-slide': 'bone slides, a tile over felt',
};
