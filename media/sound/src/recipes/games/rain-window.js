/** Drops on a pane of glass, heard from inside: small, close, and without an echo. */
import { filter } from '../../lib/filters.js';
import { bubble, tap } from '../../lib/grains.js';
import { strike } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const room = { t60: 0.35, dark: 1.3, delay: 0.004, seed: 'window seat' };

/** Two drops become one: a skin closes, and the pane answers a little. */
const plip = (hertz) => (random) => {
  const pane = [1, 1.71, 2.6].map((ratio, n) => ({
    hertz: 610 * ratio * random.range(0.97, 1.03),
    t60: 0.07 / (n + 1),
    level: 0.4 / (n + 1),
  }));
  const out = Sound.seconds(0.22)
    .add(bubble(hertz, { rise: random.range(0.12, 0.2), length: 1.1 }), 0.002, 1)
    .add(strike(pane, 0.1, random, { attack: 0.002, wide: 0.06 }), 0, 0.5);
  return reverb(out, room, 0.1);
};

/** A heavy drop sets out: a thread of water that slides, in jerks. */
const slide = (random) => {
  const out = Sound.seconds(0.55);
  let at = 0;
  while (at < 0.42) {
    const far = at / 0.42;
    out.add(
      bubble(random.logRange(900, 1500) * (1.25 - 0.4 * far), { rise: 0.1, length: 0.6 }),
      at,
      0.7 * Math.sin(Math.PI * (0.1 + 0.85 * far)),
      random.range(-0.2, 0.2),
    );
    at += random.range(0.012, 0.05);
  }
  return reverb(filter(out, 'lowpass', 2400, 0.6), room, 0.12);
};

/** It reaches the sill, which is of clay and wet. */
const pat = (hertz) => (random) => {
  const out = Sound.seconds(0.3)
    .add(tap(random, { hertz: 620, t60: 0.03, q: 0.8, attack: 0.0008 }), 0, 1.6)
    .add(bubble(hertz, { rise: 0.08, length: 0.8 }), 0.01, 0.55);
  for (let n = 0; n < 5; n++)
    out.add(bubble(random.logRange(1200, 2600), { rise: 0.05, length: 0.5 }), 0.02 + 0.09 * random.next(), 0.14, random.range(-0.4, 0.4));
  return reverb(filter(out, 'lowpass', 3600, 0.6), room, 0.14);
};

/** Ice that a warm finger rubs: grains that give way. */
const ice = (random) => {
  const out = Sound.seconds(0.3);
  for (let n = 0; n < 34; n++) {
    const at = 0.22 * random.next();
    out.add(
      tap(random, { hertz: random.logRange(1500, 4200), q: 2, t60: random.range(0.003, 0.012) }),
      at,
      random.range(0.05, 0.4),
      random.range(-0.2, 0.2),
    );
  }
  return reverb(out, room, 0.08);
};

export const sounds = {
  'pane-plip-0': plip(1180),
  'pane-plip-1': plip(1320),
  'pane-plip-2': plip(1070),
  'pane-slide-0': { loudness: -25, make: slide },
  'pane-slide-1': { loudness: -25, make: slide },
  'pane-pat-0': pat(520),
  'pane-pat-1': pat(590),
  'pane-ice-0': { loudness: -25, make: ice },
  'pane-ice-1': { loudness: -25, make: ice },
};

export const heard = {
  'pane-plip': 'water drips, on a pane',
  'pane-slide': 'water runs, down a pane',
  'pane-pat': 'water drips, on a sill',
  'pane-ice': 'ice clicks, grows on a pane',
};
