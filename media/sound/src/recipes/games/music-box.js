/** A strip of card that is punched, and the little machine that reads it. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const box = { t60: 0.16, dark: 1.2, delay: 0.002, seed: 'small box' };

/** Card resists, gives way along the edge of the punch in a burst of fibres, and the steel meets its plate. */
const crunch = (hertz) => (random) => {
  const out = Sound.seconds(0.2);
  const card = [
    [hertz, 0.05, 1],
    [1.9 * hertz, 0.035, 0.6],
    [3.4 * hertz, 0.02, 0.35],
  ];
  for (let n = 0; n < 26; n++) {
    const t = random.next();
    out.add(tap(random, { hertz: random.logRange(900, 3600), t60: 0.003 + 0.004 * random.next() }), 0.004 + 0.03 * t, 0.3 * (0.3 + t));
  }
  out.add(knock(card, random, { attack: 0.0012, wide: 0.03 }), 0.034, 0.9);
  return reverb(filter(out, 'highshelf', 5200, 0.7, -6), box, 0.1);
};

/** A disc of paper comes to lie on the table. */
const lands = (hertz) => (random) => {
  const out = Sound.seconds(0.09);
  out.add(tap(random, { hertz, t60: 0.009 }), 0, 1);
  out.add(tap(random, { hertz: 0.7 * hertz, t60: 0.006 }), 0.024 + 0.01 * random.next(), 0.35);
  return filter(out, 'lowpass', 3200, 0.6);
};

/** One tooth of the brass wheel behind the handle. */
const wheel = (hertz) => (random) => {
  const brass = [
    [hertz, 0.018, 1],
    [1.7 * hertz, 0.012, 0.6],
    [0.24 * hertz, 0.03, 0.5],
  ];
  return reverb(knock(brass, random, { attack: 0.0005, wide: 0.02 }), box, 0.1);
};

export const sounds = {
  'strip-punch-0': { loudness: -22, quality: 1, make: crunch(360) },
  'strip-punch-1': { loudness: -22, quality: 1, make: crunch(410) },
  'strip-punch-2': { loudness: -22, quality: 1, make: crunch(325) },
  'strip-dot-0': { loudness: -36, quality: 0, make: lands(1700) },
  'strip-dot-1': { loudness: -36, quality: 0, make: lands(2100) },
  'strip-wheel-0': { loudness: -34, quality: 0, make: wheel(1900) },
  'strip-wheel-1': { loudness: -34, quality: 0, make: wheel(2120) },
};

export const heard = {
  'strip-punch': 'paper punches, a hole in card',
  'strip-dot': 'paper lands, a dot of card',
  'strip-wheel': 'metal clicks, a small brass wheel',
};
