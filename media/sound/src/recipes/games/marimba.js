/** A marimba: the dry ends of its bars, balls of turned wood on the floor, and the small noise of what lives there. */
import { filter } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { knock, touch } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const room = { t60: 0.6, dark: 1.1, seed: 'wooden room' };

const dry = (pitch) => (random) => {
  const out = knock(
    [
      [410 * pitch, 0.07, 0.8],
      [815 * pitch, 0.06, 1],
      [1530 * pitch, 0.04, 0.5],
      [2440 * pitch, 0.025, 0.25],
    ],
    random,
  );
  out.add(touch(random, { hertz: 1100, t60: 0.012, level: 0.25 }), 0);
  return reverb(out, room, 0.1);
};

/** The floor answers lower than the ball. */
const floor = (pitch) => (random) => {
  const out = knock(
    [
      [128 * pitch, 0.14, 0.9],
      [243 * pitch, 0.1, 0.7],
      [1090 * pitch, 0.035, 0.5],
      [1720 * pitch, 0.025, 0.3],
    ],
    random,
  );
  out.add(tap(random, { hertz: 900, t60: 0.01 }), 0, 0.4);
  return reverb(out, room, 0.14);
};

/** Hard wings that beat some ninety times a second, and clap shut at the end. */
const wings = (random) => {
  const seconds = 0.42;
  const out = new Float32Array(Math.round(seconds * RATE));
  let phase = 0;
  for (let i = 0; i < out.length; i++) {
    const t = i / RATE;
    phase += (92 + 26 * Math.sin((Math.PI * t) / seconds)) / RATE;
    const beat = 0.5 + 0.5 * Math.sin(2 * Math.PI * phase);
    const here = Math.min(1, t / 0.04) * Math.min(1, (seconds - t) / 0.09);
    out[i] = here * (0.55 * beat ** 3 - 0.17 + 0.16 * random.gauss() * beat ** 2);
  }
  return Sound.seconds(0.5)
    .add(filter(out, 'lowpass', 1900, 0.6), 0, 1)
    .add(tap(random, { hertz: 3200, t60: 0.006 }), seconds - 0.01, 0.3);
};

export const sounds = {
  'bar-dry-0': { make: dry(1), loudness: -23 },
  'bar-dry-1': { make: dry(1.12), loudness: -23 },
  'ball-floor-0': floor(1),
  'ball-floor-1': floor(1.13),
  'beetle-flies': wings,
};

export const heard = {
  'bar-dry': 'wood knocks, the dry end of a bar',
  'ball-floor': 'wood falls, a ball on the floor',
  'beetle-flies': 'animal flaps, a beetle flies off',
};
