/** What the machine is for: bread that jumps out of a toaster, and is eaten. */
import { filter } from '../../lib/filters.js';
import { crumple, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const kitchen = { t60: 0.35, dark: 1.2, delay: 0.004, seed: 'tiled kitchen' };

/** The crust breaks first, then the crumb, which is soft and damps it. */
const bites = (pitch) => (random) => {
  const out = Sound.seconds(0.42)
    .add(tap(random, { hertz: 1400 * pitch, q: 0.7, t60: 0.02 }), 0, 0.8)
    .add(
      crumple(0.26, 70, random, { low: 900 * pitch, high: 3800 * pitch, t60: 0.007, shape: (x) => (1 - x) ** 1.6, spread: 0.2 }),
      0.004,
      0.8,
    )
    .add(tap(random, { hertz: 320 * pitch, q: 0.8, t60: 0.05, attack: 0.004 }), 0.03, 0.8);
  return reverb(filter(out, 'highshelf', 4800, 0.7, -6), kitchen, 0.06);
};

export const sounds = {
  'toast-bite-0': bites(1),
  'toast-bite-1': bites(0.88),
  /** A spring lets go, the lever hits its stop, and the tin sings for a moment. */
  'toaster-jumps': (random) => {
    const stop = [
      [260, 0.09, 1],
      [615, 0.12, 0.8],
      [1290, 0.1, 0.4],
    ];
    const spring = [
      [1760, 0.4, 0.3],
      [2480, 0.3, 0.2],
      [3390, 0.2, 0.12],
    ];
    const out = Sound.seconds(0.8)
      .add(knock(stop, random, { attack: 0.001 }), 0, 1)
      .add(knock(stop, random, { attack: 0.001 }), 0.06, 0.35)
      .add(knock(spring, random, { attack: 0.002 }), 0.004, 0.7);
    return reverb(filter(out, 'highshelf', 4500, 0.7, -5), kitchen, 0.16);
  },
};

export const heard = {
  'toast-bite': 'food crunches, toast',
  'toaster-jumps': 'metal springs, a toaster',
};
