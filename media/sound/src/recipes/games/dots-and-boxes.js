/** A crayon on card, lines of rubbery wax that twang, and those who live in the boxes. */
import { filter } from '../../lib/filters.js';
import { crumple, tap } from '../../lib/grains.js';
import { touch } from '../../lib/instruments.js';
import { ring, stringModes } from '../../lib/modal.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';
import { voice } from '../../lib/voice.js';

const table = { t60: 0.28, dark: 1.7, delay: 0.004, seed: 'table' };

/** A short piece of a stroke: many grains of card under a waxy tip. */
const scratch = (low) => (random) => {
  const grains = crumple(0.11, 90, random, { low, high: 3.2 * low, t60: 0.004, shape: (x) => Math.sin(Math.PI * x) ** 0.7, spread: 0.1 });
  return reverb(filter(grains, 'lowpass', 5200, 0.6), table, 0.08);
};

/** A line pulls itself straight: a thick string that the card dampens at once. */
const twang = (hertz) => (random) => {
  const string = ring(stringModes({ hertz, t60: 0.42, pluck: 0.32, width: 0.0011, damping: 0.55 }), 0.5, { attack: 0.0016 });
  const out = Sound.seconds(0.5)
    .add(string)
    .add(touch(random, { hertz: 900, t60: 0.014, level: 0.2 }));
  return reverb(filter(out, 'lowpass', 3600, 0.6), table, 0.12);
};

const yap = (tone) => (random) => {
  const short = voice(random, 0.17, {
    pitch: [
      [0, 0.72 * tone],
      [0.04, tone],
      [0.17, 0.58 * tone],
    ],
    loud: [
      [0, 0],
      [0.012, 1],
      [0.07, 0.7],
      [0.17, 0],
    ],
    first: [
      [0, 480],
      [0.05, 820],
      [0.17, 460],
    ],
    second: [
      [0, 1300],
      [0.05, 1700],
      [0.17, 1150],
    ],
    breath: 0.3,
  });
  return reverb(short, table, 0.14);
};

const mew = (random) => {
  const call = voice(random, 0.46, {
    pitch: [
      [0, 520],
      [0.14, 690],
      [0.46, 480],
    ],
    loud: [
      [0, 0],
      [0.07, 0.8],
      [0.25, 1],
      [0.46, 0],
    ],
    first: [
      [0, 380],
      [0.2, 880],
      [0.46, 460],
    ],
    second: [
      [0, 2200],
      [0.2, 1500],
      [0.46, 1000],
    ],
  });
  return reverb(call, table, 0.14);
};

/** Claws on card. */
const step = (hertz) => (random) => {
  const out = Sound.seconds(0.07)
    .add(tap(random, { hertz, t60: 0.007 }), 0, 0.7)
    .add(tap(random, { hertz: 0.24 * hertz, t60: 0.022 }), 0.002, 1);
  return reverb(out, table, 0.1);
};

const each = (name, pitches, make, recipe = {}) =>
  Object.fromEntries(pitches.map((hertz, n) => [`${name}-${n}`, { loudness: -24, quality: 2, ...recipe, make: make(hertz) }]));

export const sounds = {
  ...each('wax-scratch', [1250, 1400, 1150, 1320], scratch, { loudness: -29 }),
  ...each('line-twang', [196, 195, 197.2], twang),
  ...each('dachshund-yap', [430, 405, 452], yap),
  ...each('claw-step', [2700, 2400, 2950], step, { loudness: -30 }),
  'small-mew': { loudness: -26, quality: 2, make: mew },
};

export const heard = {
  'wax-scratch': 'wax scrapes, a crayon on card',
  'line-twang': 'rubber rings, a stretched line',
  'dachshund-yap': 'animal yaps, a small dog',
  'claw-step': 'animal steps, small claws',
  'small-mew': 'animal mews, a kitten',
};
