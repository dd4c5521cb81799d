/** Two keyboards: one of clay on soft posts, and a typewriter with levers behind its keys. Down and up are two sounds. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const desk = { t60: 0.22, dark: 1.5, delay: 0.003, seed: 'desk' };

/** Modes as [hertz, t60, level], all a little higher or lower. */
const tuned = (by, rows) => rows.map(([hertz, t60, level]) => [hertz * by, t60, level]);

/** A cap of clay meets its plate: round, and over at once. */
const thock = (by) => (random) => {
  const body = tuned(by, [
    [232, 0.05, 0.8],
    [415, 0.045, 1],
    [870, 0.022, 0.5],
    [1720, 0.009, 0.28],
  ]);
  const out = Sound.seconds(0.15)
    .add(tap(random, { hertz: 1500 * by, q: 0.9, t60: 0.006 }), 0, 0.35)
    .add(knock(body, random, { attack: 0.0012, wide: 0.05 }), 0.007, 1);
  return reverb(filter(out, 'highshelf', 3600, 0.7, -7), desk, 0.1);
};

/** The spring brings it back, and it strikes the top of its housing: lighter and higher than going down. */
const clack = (by) => (random) => {
  const body = tuned(by, [
    [560, 0.026, 0.7],
    [1180, 0.02, 1],
    [2350, 0.008, 0.35],
  ]);
  return reverb(filter(Sound.seconds(0.11).add(knock(body, random, { wide: 0.05 }), 0, 1), 'highshelf', 4200, 0.7, -6), desk, 0.08);
};

/** A small door: the leaf, and a moment later its latch. */
const door = (by, late) => (random) => {
  const leaf = tuned(by, [
    [148, 0.09, 1],
    [262, 0.075, 0.9],
    [470, 0.04, 0.5],
  ]);
  const latch = tuned(by, [
    [820, 0.03, 0.7],
    [1540, 0.016, 0.6],
  ]);
  const out = Sound.seconds(0.24)
    .add(knock(leaf, random, { attack: 0.002, wide: 0.05 }), 0, 1)
    .add(knock(latch, random, { wide: 0.06 }), late, 0.5);
  return reverb(filter(out, 'highshelf', 3400, 0.7, -6), desk, 0.12);
};

/** The key sets a lever going, and the type meets paper on a roller of rubber. */
const hammer = (by) => (random) => {
  const lever = tuned(by, [
    [960, 0.02, 0.5],
    [2120, 0.03, 0.5],
  ]);
  const roller = tuned(by, [
    [205, 0.05, 0.9],
    [530, 0.04, 0.9],
    [1340, 0.02, 0.8],
    [2900, 0.016, 0.35],
  ]);
  const out = Sound.seconds(0.17)
    .add(knock(lever, random, { wide: 0.06 }), 0, 0.35)
    .add(knock(roller, random, { attack: 0.0006, wide: 0.04 }), 0.016, 1)
    .add(tap(random, { hertz: 3100, q: 0.7, t60: 0.012 }), 0.016, 0.4);
  return reverb(filter(out, 'highshelf', 5200, 0.7, -5), desk, 0.12);
};

/** The lever falls back among the others. */
const falls = (by) => (random) => {
  const lever = tuned(by, [
    [740, 0.03, 0.6],
    [1630, 0.05, 0.8],
    [2740, 0.035, 0.4],
  ]);
  const out = Sound.seconds(0.14)
    .add(knock(lever, random, { wide: 0.06 }), 0, 1)
    .add(knock(lever, random, { wide: 0.06 }), 0.021, 0.3);
  return reverb(filter(out, 'highshelf', 4600, 0.7, -6), desk, 0.1);
};

const each = (name, make, tunings) => Object.fromEntries(tunings.map((by, n) => [`${name}-${n}`, { quality: 2, make: make(by) }]));

export const sounds = {
  ...each('key-down', thock, [1, 1.07, 0.94, 1.13]),
  ...each('key-up', clack, [1, 1.09, 0.93]),
  'key-door-0': { quality: 2, make: door(1, 0.034) },
  'key-door-1': { quality: 2, loudness: -24, make: door(1.34, 0.02) },
  ...each('type-down', hammer, [1, 1.06, 0.95, 1.11]),
  ...each('type-up', falls, [1, 1.08]),
};

export const heard = {
  'key-down': 'clay clicks, a key goes down',
  'key-up': 'clay clicks, a key comes up',
  'key-door': 'clay knocks, the longest key, down and up',
  'type-down': 'metal strikes, a type on paper',
  'type-up': 'metal clicks, a lever falls back',
};
