/** The wood of a small felted piano: its keys, its lid, and the strip of felt that is pulled aside. */
import { filter } from '../../lib/filters.js';
import { knock, touch } from '../../lib/instruments.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const case_ = { t60: 0.45, dark: 1.4, delay: 0.003, seed: 'piano case' };

/** A key comes down on its bed of felt: wood, heard through cloth. */
const key = (pitch) => (random) => {
  const out = knock(
    [
      [92 * pitch, 0.1, 1],
      [171 * pitch, 0.07, 0.8],
      [318 * pitch, 0.045, 0.5],
      [560 * pitch, 0.03, 0.22],
      [940 * pitch, 0.018, 0.1],
    ],
    random,
    { attack: 0.003, wide: 0.04 },
  );
  out.add(touch(random, { hertz: 620, t60: 0.022, level: 0.24, attack: 0.003 }), 0);
  return reverb(out, case_, 0.1);
};

/** The leaf lies down, then the board over the keys; all strings hear it. */
const lid = (random) => {
  const out = Sound.seconds(1.5);
  const board = [
    [64, 0.3, 1],
    [118, 0.22, 0.9],
    [207, 0.14, 0.6],
    [389, 0.08, 0.3],
    [702, 0.05, 0.12],
  ];
  out.add(knock(board, random, { attack: 0.004, wide: 0.05 }), 0, 1);
  for (const [hertz, level] of [
    [131, 0.05],
    [196, 0.045],
    [262, 0.03],
    [392, 0.02],
  ])
    out.add(knock([[hertz, 1, level]], random, { attack: 0.09 }), 0.01);
  return reverb(out, case_, 0.16);
};

/** Wool over polished keys. */
const pull = (seconds) => (random) => {
  const out = shapedNoise(Sound.seconds(seconds), hump(900, 1.7), random, 0.8);
  const grain = 9 + 3 * random.next();
  out.each((signal) => {
    for (let i = 0; i < signal.length; i++) {
      const t = i / signal.length;
      signal[i] *= Math.sin(Math.PI * t ** 0.7) ** 2 * (0.75 + 0.25 * Math.sin(2 * Math.PI * grain * t));
    }
  });
  return filter(out, 'lowpass', 2600, 0.6);
};

export const sounds = {
  'piano-key-0': { loudness: -30, quality: 1, make: key(1) },
  'piano-key-1': { loudness: -30, quality: 1, make: key(1.09) },
  'piano-key-2': { loudness: -30, quality: 1, make: key(0.93) },
  'piano-lid': { loudness: -24, quality: 1, make: lid },
  'piano-felt-0': { loudness: -30, quality: 0, make: pull(0.32) },
  'piano-felt-1': { loudness: -30, quality: 0, make: pull(0.24) },
};

export const heard = {
  'piano-key': "wood clicks, a piano's key",
  'piano-lid': "wood lands, a piano's lid",
  'piano-felt': 'cloth slips, a strip of felt',
};
