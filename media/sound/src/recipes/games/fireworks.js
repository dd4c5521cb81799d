/** Rockets over a valley in snow: what is near hisses, what is high thunders late, and the hills say it again. */
import { filter, sweep, warm } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const valley = { t60: 2.6, dark: 1.9, delay: 0.05, swell: 0.09, seed: 'valley in snow' };
const TURN = (2 * Math.PI) / RATE;

/** Powder burns behind it, and the sound is left below. */
const climb = (low, seconds) => (random) => {
  const out = Sound.seconds(seconds + 0.4);
  const fire = new Float32Array(Math.round(seconds * RATE));
  const high = new Float32Array(fire.length);
  for (let i = 0; i < fire.length; i++) {
    const t = i / fire.length;
    fire[i] = random.gauss() * Math.min(1, 26 * t) * (1 - t) ** 1.3 * (0.8 + 0.2 * Math.sin(TURN * 31 * i));
    high[i] = low * (1 + 1.9 * Math.sqrt(t));
  }
  sweep(fire, 'bandpass', high, 0.8);
  out.add(fire, 0, 0.8);
  out.add(tap(random, { hertz: 240, q: 0.6, t60: 0.12, attack: 0.004 }), 0, 3);
  return reverb(filter(out, 'lowpass', 3600, 0.6), valley, 0.14);
};

/** A thump that one feels, and the tearing of the air above it. */
const thunder = (hertz) => (random) => {
  const out = Sound.seconds(2.2);
  const body = new Float32Array(Math.round(0.9 * RATE));
  let phase = 0;
  for (let i = 0; i < body.length; i++) {
    const t = i / RATE;
    phase += TURN * hertz * (1 + 1.5 * Math.exp(-t / 0.035));
    body[i] = (Math.sin(phase) + 0.3 * Math.sin(2 * phase + 0.6)) * Math.min(1, t / 0.004) * Math.exp(-6.5 * t);
  }
  out.add(body, 0, 1);
  out.add(tap(random, { hertz: 210, q: 0.4, t60: 0.4, attack: 0.003 }), 0, 9);
  out.add(tap(random, { hertz: 800, q: 0.4, t60: 0.09, attack: 0.002 }), 0.002, 2.6);
  return reverb(filter(warm(out, 0.7), 'lowpass', 1900, 0.6), valley, 0.3);
};

/** Only what comes back from the hills. */
const echo = (hertz) => (random) => {
  const out = Sound.seconds(2.4);
  for (const [late, much] of [
    [0, 1],
    [0.19, 0.6],
    [0.46, 0.34],
  ]) {
    out.add(tap(random, { hertz, q: 0.5, t60: 0.5, attack: 0.05 }), late, 4 * much);
  }
  return reverb(filter(out, 'lowpass', 420, 0.6), valley, 0.7);
};

/** Stars that go out one by one, each with a small snap. */
const crackle = (count) => (random) => {
  const out = Sound.seconds(1.9);
  for (let n = 0; n < count; n++) {
    const late = 1.5 * random.next() ** 1.3;
    out.add(
      tap(random, { hertz: random.logRange(900, 2900), q: 1.1, t60: 0.012 + 0.012 * random.next() }),
      late,
      random.range(0.2, 1) * (1 - 0.5 * late),
    );
  }
  return reverb(filter(out, 'highshelf', 3200, 0.7, -8), valley, 0.2);
};

/** Far and wide: what is left of it at the end is the valley's. */
const far = { quality: 1, floor: -44, fade: 0.25 };

export const sounds = {
  'rocket-climb-0': { ...far, loudness: -21, make: climb(520, 1.2) },
  'rocket-climb-1': { ...far, loudness: -21, make: climb(600, 1.05) },
  'rocket-climb-2': { ...far, loudness: -21, make: climb(470, 1.3) },
  'sky-thunder-0': { ...far, loudness: -17, make: thunder(58) },
  'sky-thunder-1': { ...far, loudness: -17, make: thunder(66) },
  'sky-thunder-2': { ...far, loudness: -17, make: thunder(51) },
  'sky-echo-0': { ...far, loudness: -25, make: echo(170) },
  'sky-echo-1': { ...far, loudness: -25, make: echo(205) },
  'sky-crackle-0': { ...far, quality: 2, loudness: -23, make: crackle(70) },
  'sky-crackle-1': { ...far, quality: 2, loudness: -23, make: crackle(95) },
  /** Light that is drawn on the sky: it burns softly, as long as the finger moves. */
  'light-hiss': {
    loudness: -26,
    quality: 1,
    repeats: true,
    make: (random) => {
      const out = shapedNoise(Sound.ring(1.4), hump(1900, 1.3), random, 1).scale(0.1);
      for (let n = 0; n < 60; n++)
        out.add(
          tap(random, { hertz: random.logRange(1400, 3600), q: 1.4, t60: 0.006 }),
          1.4 * random.next(),
          random.range(0.2, 1),
          random.range(-0.3, 0.3),
        );
      return out;
    },
  },
};

export const heard = {
  'rocket-climb': 'fire hisses, a rocket climbs',
  'sky-thunder': 'fire cracks, far up, like thunder',
  'sky-echo': 'fire echoes, from the hills',
  'sky-crackle': 'fire crackles, high up',
  'light-hiss': 'fire hisses, light drawn on the sky',
};
