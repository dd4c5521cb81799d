/** Pressed cardboard: dry, a little hollow, and it never rings. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const table = { t60: 0.22, dark: 1.2, delay: 0.003, seed: 'cardboard' };

/** The knob slips past the neck, and the faces meet: two taps, one right behind the other. */
const snap = (hertz) => (random) => {
  const out = Sound.seconds(0.16)
    .add(tap(random, { hertz: 2.7 * hertz, q: 1.2, t60: 0.011, attack: 0.0005 }), 0, 0.75)
    .add(tap(random, { hertz, q: 2.2, t60: 0.03, attack: 0.001 }), 0.012, 1.5)
    .add(tap(random, { hertz: 0.4 * hertz, q: 1.6, t60: 0.04, attack: 0.002 }), 0.013, 0.9);
  return reverb(filter(out, 'lowpass', 5200, 0.6), table, 0.07);
};

/** Pieces over pieces, as when a hand goes through the box. */
const stir = (count, seconds) => (random) => {
  const out = Sound.seconds(seconds + 0.12);
  for (let n = 0; n < count; n++) {
    const at = seconds * random.next();
    const loud = random.next() ** 2 * Math.sin(Math.PI * (0.1 + (0.85 * at) / seconds));
    out.add(tap(random, { hertz: random.logRange(650, 2600), q: 1.6, t60: random.range(0.008, 0.024), attack: 0.0008 }), at, loud);
  }
  return reverb(filter(out, 'lowpass', 4600, 0.6), table, 0.1);
};

export const sounds = {
  'jig-snap-0': { loudness: -21, mono: true, make: snap(760) },
  'jig-snap-1': { loudness: -21, mono: true, make: snap(840) },
  'jig-snap-2': { loudness: -21, mono: true, make: snap(700) },
  'jig-stir-0': { loudness: -26, mono: true, make: stir(12, 0.14) },
  'jig-stir-1': { loudness: -26, mono: true, make: stir(9, 0.11) },
  'jig-shake': { loudness: -23, mono: true, make: stir(120, 0.75) },
};

export const heard = {
  'jig-snap': 'paper snaps, cardboard into cardboard',
  'jig-stir': 'paper rattles, cardboard pieces',
  'jig-shake': 'paper rattles, a box of cardboard pieces',
};
