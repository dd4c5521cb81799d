/** A skin of soap has hardly a sound: a tick in the air, and then the drops. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const garden = { t60: 0.3, dark: 1.6, delay: 0.008, seed: 'garden behind a house' };

const bursts = (hertz) => (random) => {
  const out = Sound.seconds(0.3);
  out.add(tap(random, { hertz, q: 0.9, t60: 0.03, attack: 0.0012 }), 0, 2.4);
  out.add(tap(random, { hertz: 0.42 * hertz, q: 0.7, t60: 0.05, attack: 0.003 }), 0.001, 1.6);
  for (let n = 0; n < 16; n++)
    out.add(
      tap(random, { hertz: random.logRange(1700, 3900), q: 3, t60: 0.006 }),
      0.012 + 0.2 * random.next() ** 1.5,
      random.range(0.06, 0.34),
    );
  return reverb(filter(out, 'lowpass', 4200, 0.6), garden, 0.12);
};

export const sounds = Object.fromEntries(
  [960, 1120, 820].map((hertz, n) => [`soap-bursts-${n}`, { loudness: -25, quality: 2, make: bursts(hertz) }]),
);

export const heard = { 'soap-bursts': 'foam bursts, a soap bubble' };
