/** Long shears on a hedge: steel that sings a little, and a tuft that falls. */
import { filter } from '../../lib/filters.js';
import { crumple, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const garden = { t60: 0.3, dark: 1.2, delay: 0.01, seed: 'clipped hedge' };

/** Two blades pass each other, meet, and ring. */
const snip = (hertz) => (random) => {
  const out = Sound.seconds(0.34);
  for (let n = 0; n < 16; n++) out.add(tap(random, { hertz: hertz * (1.1 + 0.05 * n), q: 2.2, t60: 0.006 }), 0.0045 * n, 0.12 + 0.02 * n);
  const body = [
    [hertz, 0.16, 1],
    [1.63 * hertz, 0.11, 0.55],
    [2.41 * hertz, 0.07, 0.3],
  ];
  out.add(knock(body, random, { attack: 0.0008 }), 0.075, 0.75).add(tap(random, { hertz: 900, q: 1, t60: 0.02 }), 0.075, 0.8);
  return reverb(filter(out, 'lowpass', 6200, 0.6), garden, 0.1);
};

const tuft = (low) => (random) =>
  reverb(
    filter(crumple(0.24, 34, random, { low, high: 5 * low, t60: 0.009, shape: (x) => (1 - x) ** 1.3, spread: 0.4 }), 'lowpass', 5000, 0.6),
    garden,
    0.1,
  );

export const sounds = {
  'shears-snip-0': { loudness: -27, make: snip(2350) },
  'shears-snip-1': { loudness: -27, make: snip(2540) },
  'shears-snip-2': { loudness: -27, make: snip(2210) },
  'hedge-tuft-0': { loudness: -28, make: tuft(900) },
  'hedge-tuft-1': { loudness: -28, make: tuft(700) },
  'hedge-tuft-2': { loudness: -28, make: tuft(1100) },
};

export const heard = {
  'shears-snip': 'metal snips, long shears',
  'hedge-tuft': 'leaf falls, a tuft of a hedge',
};
