/** A plank that turns on a wooden wedge: it sticks and slips, quicker and then slower, and the plank rings with each slip. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const wall = { t60: 0.3, dark: 1.2, delay: 0.004, seed: 'nursery' };

const creak =
  (hertz, { slips, seconds }) =>
  (random) => {
    const out = Sound.seconds(seconds + 0.15);
    for (let t = 0.004; t < seconds; ) {
      const way = t / seconds;
      const force = Math.sin(Math.PI * way) ** 0.7;
      const tone = hertz * (1 + 0.22 * Math.sin(Math.PI * way));
      out.add(tap(random, { hertz: tone, q: 9, t60: 0.022, attack: 0.0006 }), t, force * random.range(0.8, 1.2));
      out.add(tap(random, { hertz: 2.7 * tone, q: 6, t60: 0.01 }), t, 0.4 * force * random.range(0.6, 1.2));
      t += random.range(0.9, 1.12) / (slips * (0.7 + 0.6 * Math.sin(Math.PI * way)));
    }
    return reverb(filter(out, 'lowpass', 3200, 0.6), wall, 0.14);
  };

export const sounds = {
  'beam-creak-0': { loudness: -27, mono: true, make: creak(520, { slips: 95, seconds: 0.26 }) },
  'beam-creak-1': { loudness: -27, mono: true, make: creak(610, { slips: 120, seconds: 0.2 }) },
  'beam-creak-2': { loudness: -27, mono: true, make: creak(455, { slips: 80, seconds: 0.32 }) },
};

export const heard = {
  'beam-creak': 'wood creaks, a plank turns',
};
