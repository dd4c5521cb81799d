/** Everything is hushed: a blade on stone under snow, a load that lands in more of it, and a crust. */
import { filter } from '../../lib/filters.js';
import { crumple, scatter, tap } from '../../lib/grains.js';
import { drift, hump, keys, shapedNoise } from '../../lib/noise.js';
import { Sound } from '../../lib/sound.js';

const thump = (low) => (random) => {
  const out = crumple(0.3, 60, random, { low: 260, high: 1900, t60: 0.012, shape: (x) => (1 - x) ** 2, spread: 0.3 });
  out.add(tap(random, { hertz: low, q: 0.8, t60: 0.13, attack: 0.004 }), 0.004, 7);
  return filter(out, 'lowpass', 1700, 0.6);
};
const crack = (hertz) => (random) => {
  const out = crumple(0.34, 46, random, { low: hertz, high: 4 * hertz, t60: 0.008, shape: (x) => (1 - x) ** 1.6, spread: 0.4 });
  out.add(tap(random, { hertz: 0.7 * hertz, q: 1.6, t60: 0.05 }), 0, 4);
  return filter(out, 'lowpass', 4200, 0.6);
};

export const sounds = {
  /** Steel over stones, with snow between. */
  'shovel-scrape': {
    loudness: -27,
    quality: 1,
    repeats: true,
    mono: true,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1.5), (hertz) => hump(900, 1.5)(hertz) + 0.4 * hump(2900, 1.6)(hertz), random, 0.8);
      out.scale(drift(out.length, 7, random, 0.4).map((value) => Math.max(0.3, 1 + 0.45 * value)));
      scatter(out, random, 26, (at) =>
        out.add(tap(random, { hertz: random.logRange(1500, 3800), q: 3, t60: 0.02 }), at, 0.9 * random.next()),
      );
      return filter(out, 'lowpass', 4200, 0.6);
    },
  },
  'snow-thump-0': { loudness: -26, make: thump(96) },
  'snow-thump-1': { loudness: -26, make: thump(112) },
  'snow-thump-2': { loudness: -26, make: thump(84) },
  'crust-cracks-0': { loudness: -26, make: crack(950) },
  'crust-cracks-1': { loudness: -26, make: crack(1150) },
  /** From one side to the other: a motor behind snow, and what its blade pushes. */
  'plough-passes': {
    loudness: -26,
    make: (random) => {
      const out = shapedNoise(Sound.seconds(3.8), (hertz) => hump(110, 1.3)(hertz) + 0.35 * hump(700, 1.7)(hertz), random, 0.7);
      out.scale(
        keys(out.length, [
          [0, 0],
          [1.7, 1],
          [2.3, 0.9],
          [3.8, 0],
        ]),
      );
      return filter(out, 'lowpass', 1500, 0.6);
    },
  },
};

export const heard = {
  'shovel-scrape': 'metal scrapes, a shovel on snowy stones',
  'snow-thump': 'snow lands, a load of it in more',
  'crust-cracks': 'snow cracks, a frozen crust',
  'plough-passes': 'machine passes, a snow plough',
};
