/** The switch in the neck of a lamp, pulled by a cord, and thin glass on thin glass. */
import { filter } from '../../lib/filters.js';
import { knock } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const room = { t60: 0.5, dark: 1.5, delay: 0.006, seed: 'evening room' };

/** A spring of brass lets go, and the lamp hums with it for a moment. */
const click = (by, late) => (random) => {
  const spring = [
    [880 * by, 0.03, 0.7],
    [2050 * by, 0.035, 1],
    [3300 * by, 0.02, 0.4],
  ];
  const neck = [
    [430 * by, 0.06, 1],
    [1240 * by, 0.1, 0.35],
  ];
  const out = Sound.seconds(0.26)
    .add(knock(spring, random, { wide: 0.05 }), 0, 0.6)
    .add(knock(neck, random, { attack: 0.0014, wide: 0.05 }), late, 1)
    .add(knock(spring, random, { wide: 0.05 }), late + 0.002, 0.5);
  return reverb(filter(out, 'highshelf', 4200, 0.7, -6), room, 0.12);
};

const clink = (by) => (random) => {
  const glass = [
    [1480 * by, 0.28, 0.8],
    [2390 * by, 0.2, 0.6],
    [3870 * by, 0.09, 0.25],
    [620 * by, 0.03, 0.5],
  ];
  return reverb(Sound.seconds(0.5).add(knock(glass, random, { attack: 0.0009, wide: 0.1 }), 0, 1), room, 0.14);
};

export const sounds = {
  'cord-click-0': { quality: 2, make: click(1, 0.022) },
  'cord-click-1': { quality: 2, make: click(0.9, 0.028) },
  'bulb-clink-0': { quality: 2, loudness: -24, make: clink(1) },
  'bulb-clink-1': { quality: 2, loudness: -24, make: clink(1.09) },
};

export const heard = {
  'cord-click': 'metal clicks, a lamp with a cord, on and off',
  'bulb-clink': 'glass clinks, light bulbs',
};
