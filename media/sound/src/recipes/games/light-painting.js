/** An old camera: the blades of its shutter, and the spring behind them. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { strike } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const night = { t60: 0.5, dark: 1.1, delay: 0.006, seed: 'night air' };

/** Six thin blades arrive one after another, then the brass ring stops. */
const blades = (random, at, force, out) => {
  for (let n = 0; n < 6; n++) {
    const when = at + 0.0035 * n + 0.001 * random.next();
    out.add(tap(random, { hertz: random.logRange(2600, 4800), q: 1.4, t60: 0.012 }), when, 0.4 * force);
  }
  const ring = [
    [980, 0.05, 0.5],
    [2310, 0.035, 0.4],
    [310, 0.04, 1],
  ].map(([hertz, t60, level]) => ({ hertz: hertz * random.range(0.97, 1.03), t60, level }));
  out.add(strike(ring, 0.14, random, { attack: 0.0008 }), at + 0.022, force);
};

const shutter = (opens) => (random) => {
  const out = Sound.seconds(0.6);
  blades(random, 0.004, opens ? 0.7 : 1, out);
  // the spring runs out
  for (let n = 0; n < 5; n++) out.add(tap(random, { hertz: 1900 - 120 * n, q: 2.2, t60: 0.02 }), 0.06 + 0.021 * n, 0.16 * 0.7 ** n);
  return reverb(filter(out, 'highshelf', 5200, 0.7, -7), night, 0.16);
};

export const sounds = {
  'shutter-opens': { mono: true, make: shutter(true) },
  'shutter-closes': { mono: true, make: shutter(false) },
};
