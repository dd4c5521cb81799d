/** Blocks of beech in a box of pine: they drag, and knock against each other and the walls. */
import { filter } from '../../lib/filters.js';
import { scatter, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { drift, hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const box = { t60: 0.22, dark: 1.3, delay: 0.002, seed: 'pine box' };

/** Two small solid bodies, and the hollow box under them, which answers a little later and lower. */
const knocks = (pitch) => (random) => {
  const block = [
    [640 * pitch, 0.055, 1],
    [1180 * pitch, 0.04, 0.6],
    [2260 * pitch, 0.018, 0.28],
  ];
  const hollow = [
    [168, 0.16, 0.9],
    [296 * pitch, 0.11, 0.7],
    [455, 0.07, 0.4],
  ];
  const out = Sound.seconds(0.42)
    .add(knock(block, random, { attack: 0.0009 }), 0, 0.9)
    .add(knock(hollow, random, { attack: 0.003 }), 0.002, 0.9)
    .add(tap(random, { hertz: 1500 * pitch, q: 0.7, t60: 0.007 }), 0, 0.5);
  return reverb(filter(out, 'lowpass', 4200, 0.7), box, 0.14);
};

export const sounds = {
  'beech-knock-0': knocks(1),
  'beech-knock-1': knocks(1.09),
  'beech-knock-2': knocks(0.92),
  /** Dry wood slides on wood: it catches and gives way, many times a second. */
  'beech-rub': {
    loudness: -26,
    quality: 1,
    mono: true,
    repeats: true,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1.5), hump(620, 2.1), random, 0.9);
      out.scale(drift(out.length, 24, random, 0.2).map((value) => Math.max(0.2, 0.9 + 0.55 * value)));
      scatter(out, random, 70, (at) =>
        out.add(tap(random, { hertz: random.logRange(420, 1900), q: 2.4, t60: 0.009 }), at, 0.7 * random.next()),
      );
      return out;
    },
  },
};

export const heard = {
  'beech-knock': 'wood knocks, blocks of beech',
  'beech-rub': 'wood rubs, a block in a box',
};
