/** Domes of soft silicone that are pushed through: a pat of skin, the thump of the board, and a breath of air that escapes below. */
import { filter } from '../lib/filters.js';
import { tap } from '../lib/grains.js';
import { strike } from '../lib/instruments.js';
import { reverb } from '../lib/reverb.js';
import { RATE, Sound } from '../lib/sound.js';

const hand = { t60: 0.25, dark: 1.5, delay: 0.003, seed: 'hand' };

/** The hollow below the dome grows smaller: its note rises, and is cut off when the dome has snapped through. */
const snapping = (hertz, seconds) => {
  const out = new Float32Array(Math.round(2.4 * seconds * RATE));
  let phase = 0;
  for (let i = 0; i < out.length; i++) {
    const t = i / RATE;
    const through = Math.min(1, t / seconds);
    phase += (2 * Math.PI * hertz * (1 + 0.75 * through ** 2)) / RATE;
    out[i] = (Math.sin(phase) + 0.16 * Math.sin(2 * phase + 0.6)) * Math.min(1, t / 0.002) * Math.exp(-3.4 * (t / seconds) ** 1.5);
  }
  return out;
};

const plop = (hertz) => (random) => {
  const body = [
    [0.62 * hertz, 0.07, 0.8],
    [1.55 * hertz, 0.035, 0.4],
    [3.3 * hertz, 0.014, 0.2],
  ];
  const modes = body.map(([at, t60, level]) => ({ hertz: at * random.range(0.97, 1.03), t60, level }));
  const out = Sound.seconds(0.2)
    .add(snapping(hertz * random.range(0.98, 1.02), 0.042), 0.003, 1)
    .add(strike(modes, 0.1, random, { attack: 0.001, wide: 0.05 }), 0, 0.7)
    .add(tap(random, { hertz: 1150 * random.range(0.9, 1.1), q: 0.6, t60: 0.012, attack: 0.0008 }), 0, 0.34);
  return reverb(filter(out, 'highshelf', 3000, 0.7, -8), hand, 0.1);
};

export const silicones = [262, 294, 247, 278].map((hertz, n) => ({
  name: `dome-plop-${n}`,
  folder: 'sfx',
  loudness: -21,
  quality: 2,
  make: plop(hertz),
}));

export const heard = {
  'dome-plop': 'rubber pops, a dome pushed through',
};
