/** A singing bowl under its mallet: wood that rubs on the rim, the tone that it feeds, and the chatter of a hand that is too quick. */
import { knock, touch } from '../../lib/instruments.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { RATE, Sound } from '../../lib/sound.js';

/** Four partials, each a pair a hair apart: it breathes. All of them close with the ring. */
const PARTIALS = [
  { ratio: 1, level: 1, apart: 2 },
  { ratio: 2, level: 0.07, apart: 3 },
  { ratio: 2.71, level: 0.13, apart: 4 },
  { ratio: 5.12, level: 0.03, apart: 6 },
];

const song = (hertz) => ({
  loudness: -19,
  quality: 0,
  mono: true,
  repeats: true,
  make: () => {
    const out = Sound.ring(4);
    const tone = new Float32Array(out.length);
    for (const { ratio, level, apart } of PARTIALS) {
      const rounds = Math.round((hertz * ratio * out.length) / RATE);
      for (const [times, share] of [
        [rounds, 1],
        [rounds + apart, 0.3],
      ]) {
        const turn = (2 * Math.PI * times) / out.length;
        for (let i = 0; i < tone.length; i++) tone[i] += level * share * Math.sin(turn * i + ratio);
      }
    }
    return out.add(tone, 0, 0.3);
  },
});

const chatter = (pitch) => (random) => {
  const out = knock(
    [
      [587 * pitch, 0.09, 0.6],
      [1180 * pitch, 0.07, 0.7],
      [2290 * pitch, 0.05, 0.5],
      [3480 * pitch, 0.03, 0.3],
    ],
    random,
  );
  return out
    .add(touch(random, { hertz: 900, t60: 0.018, level: 0.5 }), 0)
    .add(touch(random, { hertz: 2600, t60: 0.008, level: 0.1 }), 0.024);
};

const rattle = (pitch) => ({ loudness: -24, make: chatter(pitch) });

export const sounds = {
  'bowl-song-0': song(220),
  'bowl-song-1': song(293.665),
  'bowl-song-2': song(391.995),
  'bowl-rub': {
    loudness: -26,
    quality: 1,
    repeats: true,
    mono: true,
    make: (random) => shapedNoise(Sound.ring(1.4), (hertz) => hump(1250, 0.7)(hertz) + 0.35 * hump(420, 0.8)(hertz), random, 0.6),
  },
  'bowl-rattle-0': rattle(1),
  'bowl-rattle-1': rattle(1.12),
  'bowl-rattle-2': rattle(0.92),
};

export const heard = {
  'bowl-song': 'metal hums, a singing bowl, three of them',
  'bowl-rub': 'wood rubs, a mallet on a rim',
  'bowl-rattle': 'metal rattles, a mallet that is too quick',
};
