/** A garden at night: turf that is rolled up, blades under a hand, a flag in the earth, and bees who would rather sleep. */
import { filter } from '../../lib/filters.js';
import { crumple, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { drift, hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const garden = { t60: 0.3, dark: 1.7, delay: 0.006, seed: 'garden' };

/** Roots let go one by one, and the roll comes down softly. */
const rolls = (pitch) => (random) => {
  const out = Sound.seconds(0.42)
    .add(
      crumple(0.3, 46, random, {
        low: 420 * pitch,
        high: 2100 * pitch,
        t60: 0.008,
        shape: (x) => Math.sin(Math.PI * x) ** 0.7,
        spread: 0.4,
      }),
      0,
      0.7,
    )
    .add(
      knock(
        [
          [96 * pitch, 0.06, 1],
          [210 * pitch, 0.03, 0.4],
        ],
        random,
        { attack: 0.006 },
      ),
      0.27,
      0.5,
    );
  return reverb(filter(out, 'lowpass', 3400, 0.7), garden, 0.08);
};

/** A hand through short grass. */
const combs = (hertz) => (random) => {
  const out = shapedNoise(Sound.seconds(0.2), hump(hertz, 1.1), random, 0.7);
  for (let i = 0; i < out.length; i++) {
    const x = i / out.length;
    const level = Math.sin(Math.PI * x ** 0.6) ** 1.6;
    out.left[i] *= level;
    out.right[i] *= level;
  }
  return filter(out, 'highshelf', 5000, 0.7, -8);
};

/** Wings: a buzz with soft upper parts; `way` is its pitch over the time, `near` its loudness. */
function buzz(seconds, way, near, random) {
  const out = Sound.seconds(seconds);
  const hertz = keys(out.length, way);
  const level = keys(out.length, near);
  const uneven = drift(out.length, 16, random, 0.3);
  let phase = 0;
  for (let i = 0; i < out.length; i++) {
    phase += (2 * Math.PI * hertz[i] * (1 + 0.03 * uneven[i])) / RATE;
    let tone = 0;
    for (let part = 1; part <= 7; part++) tone += Math.sin(part * phase + 0.4 * part) / part ** 1.25;
    const wings = 0.8 + 0.2 * Math.sin(phase / 2);
    out.left[i] = tone * wings * level[i] * 0.4;
    out.right[i] = tone * wings * level[i] * 0.4;
  }
  return filter(out, 'lowpass', 1500, 0.7);
}

export const sounds = {
  'sod-rolls-0': rolls(1),
  'sod-rolls-1': rolls(1.1),
  'sod-rolls-2': rolls(0.92),
  'grass-combs-0': combs(2300),
  'grass-combs-1': combs(1900),
  /** Many sods, one after the other, away from the hand. */
  'meadow-rolls': (random) => {
    const out = Sound.seconds(1.3);
    for (let n = 0; n < 9; n++) out.add(rolls(random.range(0.85, 1.25))(random), 0.09 * n + random.range(0, 0.05), 0.8 - 0.07 * n);
    return out;
  },
  /** A thin stick goes into soft earth, and trembles. */
  'flag-plants': (random) => {
    const out = Sound.seconds(0.32)
      .add(tap(random, { hertz: 700, q: 0.6, t60: 0.03 }), 0, 0.8)
      .add(
        knock(
          [
            [150, 0.05, 1],
            [430, 0.05, 0.5],
            [1150, 0.03, 0.16],
          ],
          random,
          { attack: 0.002 },
        ),
        0.012,
        0.9,
      );
    return reverb(out, garden, 0.08);
  },
  /** She gets up, flies a round, hangs in the air to look at you, and comes down again. */
  'bee-round': (random) =>
    reverb(
      buzz(
        3.7,
        [
          [0, 150],
          [0.35, 205],
          [1.1, 228],
          [2, 190],
          [2.4, 214],
          [3, 208],
          [3.6, 130],
        ],
        [
          [0, 0],
          [0.15, 0.6],
          [0.7, 0.35],
          [1.3, 0.9],
          [2.2, 0.6],
          [3, 0.7],
          [3.55, 0],
          [3.7, 0],
        ],
        random,
      ),
      garden,
      0.1,
    ),
  /** One of many, on her way through a small door. */
  'bee-home': (random) =>
    reverb(
      buzz(
        0.6,
        [
          [0, 215],
          [0.35, 236],
          [0.6, 190],
        ],
        [
          [0, 0],
          [0.2, 0.8],
          [0.42, 0.5],
          [0.55, 0],
          [0.6, 0],
        ],
        random,
      ),
      garden,
      0.1,
    ),
  /** A very small sigh. */
  'bee-sighs': (random) => {
    const out = buzz(
      0.5,
      [
        [0, 330],
        [0.5, 205],
      ],
      [
        [0, 0],
        [0.1, 0.5],
        [0.45, 0],
        [0.5, 0],
      ],
      random,
    );
    const air = shapedNoise(Sound.seconds(0.5), hump(900, 0.8), random, 0.5);
    for (let i = 0; i < out.length; i++) {
      const level = 0.2 * Math.sin((Math.PI * i) / out.length) ** 2;
      out.left[i] += level * air.left[i];
      out.right[i] += level * air.right[i];
    }
    return reverb(out, garden, 0.12);
  },
};

export const heard = {
  'sod-rolls': 'earth rolls, a piece of turf',
  'grass-combs': 'grass brushes, blades under a hand',
  'meadow-rolls': 'earth rolls, many pieces of turf',
  'flag-plants': 'earth sticks, a thin stick goes in and trembles',
  'bee-round': 'animal hums, a bee flies a round',
  'bee-home': 'animal hums, a bee comes home',
  'bee-sighs': 'animal sighs, a bee',
};
