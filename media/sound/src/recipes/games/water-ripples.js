/** A china basin full of water: single drops, what a finger stirs up, glazed bells, and glaze that cools. */
import { filter } from '../../lib/filters.js';
import { bubble, tap } from '../../lib/grains.js';
import { strike } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const basin = { t60: 0.7, dark: 0.8, delay: 0.006, seed: 'basin' };

/** The pat of the drop, then the air that it took down; now and then a second, smaller bubble. */
const drop = (hertz, after) => (random) => {
  const out = Sound.seconds(0.55)
    .add(tap(random, { hertz: 2400 * random.range(0.9, 1.1), t60: 0.005, q: 0.8 }), 0, 0.3)
    .add(bubble(hertz, { rise: random.range(0.07, 0.12), length: 1.9 }), 0.012, 1);
  if (after) out.add(bubble(hertz * random.range(1.6, 1.9), { rise: 0.1, length: 1.2 }), after, 0.16, 0.2);
  return reverb(out, basin, 0.2);
};

/** Water that is pushed aside: a handful of low bubbles, soft and uneven. */
const lap = (random) => {
  const out = Sound.seconds(0.5);
  for (let n = 0; n < 16; n++) {
    const at = 0.3 * random.next() ** 1.4;
    out.add(
      bubble(random.logRange(260, 820), { rise: random.range(0.02, 0.14), length: 0.8 }),
      at,
      random.range(0.1, 0.6),
      random.range(-0.3, 0.3),
    );
  }
  return reverb(filter(out, 'lowpass', 1900, 0.6), basin, 0.16);
};

/** Glazed clay: its partials lie closer than those of metal, and the clay soon swallows the high ones. */
const china = (hertz, t60, hard) => (random) => {
  const modes = [
    [1, 1, 1],
    [1.52, 0.5, 0.16],
    [2.74, 0.42, 0.42 * hard],
    [4.31, 0.24, 0.22 * hard],
    [6.2, 0.13, 0.12 * hard],
  ].map(([ratio, time, level], n) => ({
    hertz: hertz * ratio,
    t60: t60 * time,
    level,
    beat: (1 + n) * random.range(0.7, 1.2),
    balance: 0.3,
  }));
  const out = strike(modes, 1.05 * t60, random, { attack: 0.0012, wide: 0.12 });
  out.add(tap(random, { hertz: 3400, t60: 0.006, q: 0.8 }), 0, 0.12 * hard);
  return reverb(out, basin, 0.16);
};

/** A hair crack runs through cooling glaze: hardly more than a tick, and glass that answers. */
const ping = (hertz) => (random) => {
  const modes = [1, 1.83, 2.61].map((ratio, n) => ({
    hertz: hertz * ratio * random.range(0.98, 1.02),
    t60: 0.3 / (n + 1),
    level: 0.7 ** n,
  }));
  return reverb(strike(modes, 0.4, random, { attack: 0.0005, wide: 0.2 }), { ...basin, t60: 1.2 }, 0.24);
};

export const sounds = {
  'basin-drop-0': drop(660, 0.07),
  'basin-drop-1': drop(705, 0),
  'basin-drop-2': drop(630, 0.11),
  'basin-lap-0': { loudness: -25, make: lap },
  'basin-lap-1': { loudness: -25, make: lap },
  'basin-lap-2': { loudness: -25, make: lap },
  /** C6, G5 and E6. */
  'china-bell-0': china(1046.5, 2.2, 1),
  'china-bell-1': china(784, 2.5, 1),
  'china-bell-2': china(1318.5, 1.5, 0.8),
  /** C5: the other bowls are the same at another speed. */
  'china-bowl-0': china(523.25, 2.6, 0.5),
  'glaze-ping-0': { loudness: -27, make: ping(2850) },
  'glaze-ping-1': { loudness: -27, make: ping(3420) },
  'glaze-ping-2': { loudness: -27, make: ping(2310) },
};

export const heard = {
  'basin-drop': 'water drips, into a full basin',
  'basin-lap': 'water laps, in a basin',
  'china-bell': 'china rings, glazed bells, three pitches',
  'china-bowl': 'china rings, a bowl',
  'glaze-ping': 'china clinks, glaze that cools',
};
