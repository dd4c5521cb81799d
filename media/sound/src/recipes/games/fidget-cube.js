/** The one place on each side of a block that answers a shade deeper. */
import { filter } from '../../lib/filters.js';
import { knock } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const inside = { t60: 0.35, dark: 1.7, delay: 0.004, seed: 'inside a block' };

const deep = (by) => (random) => {
  const hollow = [
    [122 * by, 0.2, 1],
    [196 * by, 0.16, 0.8],
    [388 * by, 0.09, 0.45],
    [905 * by, 0.02, 0.3],
  ];
  return reverb(
    filter(Sound.seconds(0.4).add(knock(hollow, random, { attack: 0.002, wide: 0.05 }), 0, 1), 'lowpass', 2400, 0.6),
    inside,
    0.16,
  );
};

export const sounds = { 'block-deep-0': { quality: 2, make: deep(1) }, 'block-deep-1': { quality: 2, make: deep(1.06) } };

export const heard = { 'block-deep': 'clay knocks, deep inside a block' };
