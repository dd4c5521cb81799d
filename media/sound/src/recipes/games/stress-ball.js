/** A ball of foam: air that is pressed out of it and drawn in again, and the small voice of somebody with no neck. */
import { filter, sweep } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';
import { voice } from '../../lib/voice.js';

const room = { t60: 0.28, dark: 1.4, delay: 0.004, seed: 'soft room' };

/** Air through many small pores: how loud and how bright it is, along points in time. */
const air = (random, seconds, loud, bright, q = 0.8) => {
  const out = shapedNoise(Sound.seconds(seconds), hump(900, 4), random, 1);
  const level = keys(out.length, loud);
  sweep(out, 'bandpass', keys(out.length, bright), q);
  out.each((signal) => {
    for (let i = 0; i < signal.length; i++) signal[i] *= level[i];
  });
  return out;
};

const squash = (bright) => (random) => {
  const out = air(
    random,
    0.62,
    [
      [0, 0],
      [0.05, 1],
      [0.22, 0.5],
      [0.6, 0],
    ],
    [
      [0, 0.7 * bright],
      [0.12, bright],
      [0.6, 0.45 * bright],
    ],
  );
  // its skin creaks a little
  for (let n = 0; n < 6; n++)
    out.add(tap(random, { hertz: random.logRange(380, 900), q: 2, t60: 0.02, attack: 0.002 }), 0.03 + 0.3 * random.next(), 0.9);
  return reverb(filter(filter(out, 'lowpass', 1500, 0.6), 'lowpass', 2600, 0.6), room, 0.08);
};

const sigh = (tone) => (random) => {
  const out = air(
    random,
    1.5,
    [
      [0, 0],
      [0.25, 0.8],
      [0.7, 0.5],
      [1.5, 0],
    ],
    [
      [0, 420],
      [0.5, 820],
      [1.5, 1150],
    ],
    0.9,
  );
  const hum = voice(random, 0.95, {
    pitch: [
      [0, 1.16 * tone],
      [0.3, tone],
      [0.95, 0.72 * tone],
    ],
    loud: [
      [0, 0],
      [0.12, 1],
      [0.45, 0.5],
      [0.95, 0],
    ],
    first: [
      [0, 560],
      [0.4, 900],
      [0.95, 600],
    ],
    second: [
      [0, 1500],
      [0.95, 1300],
    ],
    breath: 0.5,
  });
  return reverb(filter(filter(out.add(hum, 0.12, 1.1), 'lowpass', 2200, 0.6), 'lowpass', 3200, 0.6), room, 0.12);
};

const hic = (tone) => (random) => {
  const out = Sound.seconds(0.3);
  const yelp = voice(random, 0.13, {
    pitch: [
      [0, 0.8 * tone],
      [0.06, 1.5 * tone],
      [0.13, 1.9 * tone],
    ],
    loud: [
      [0, 0],
      [0.012, 1],
      [0.085, 0.9],
      [0.1, 0],
    ],
    first: [
      [0, 500],
      [0.1, 820],
    ],
    second: [
      [0, 2100],
      [0.1, 2500],
    ],
  });
  out.add(yelp, 0, 1).add(tap(random, { hertz: 480, q: 1.2, t60: 0.03, attack: 0.001 }), 0.1, 2.2);
  return reverb(out, room, 0.12);
};

export const sounds = {
  'foam-squash-0': { loudness: -24, quality: 2, make: squash(820) },
  'foam-squash-1': { loudness: -24, quality: 2, make: squash(700) },
  'foam-squash-2': { loudness: -24, quality: 2, make: squash(950) },
  'ball-sigh-0': { loudness: -22, quality: 2, make: sigh(248) },
  'ball-sigh-1': { loudness: -22, quality: 2, make: sigh(226) },
  'ball-hic-0': hic(292),
  'ball-hic-1': hic(318),
  'ball-hic-2': hic(274),
  /** Two seconds with the mouth wide open, and a smack of the lips. */
  'ball-yawn': (random) => {
    const out = Sound.seconds(2.5);
    const yawn = voice(random, 2.1, {
      pitch: [
        [0, 210],
        [0.6, 330],
        [1, 318],
        [2.1, 168],
      ],
      loud: [
        [0, 0],
        [0.35, 0.5],
        [0.9, 1],
        [1.5, 0.6],
        [2.1, 0],
      ],
      first: [
        [0, 420],
        [0.7, 1050],
        [1.3, 980],
        [2.1, 430],
      ],
      second: [
        [0, 1200],
        [0.8, 1700],
        [2.1, 1250],
      ],
      breath: 0.4,
    });
    out.add(yawn, 0, 1);
    for (const at of [2.16, 2.3]) out.add(tap(random, { hertz: 620, q: 1, t60: 0.022, attack: 0.001 }), at, 1.4);
    return reverb(out, room, 0.14);
  },
  /** Not awake, and not willing. */
  'ball-mumble': (random) => {
    const mumble = voice(random, 0.62, {
      pitch: [
        [0, 176],
        [0.2, 205],
        [0.32, 172],
        [0.62, 150],
      ],
      loud: [
        [0, 0],
        [0.08, 0.9],
        [0.2, 0.4],
        [0.32, 0.8],
        [0.62, 0],
      ],
      first: [
        [0, 330],
        [0.25, 420],
        [0.62, 300],
      ],
      second: [
        [0, 1050],
        [0.62, 900],
      ],
    });
    return reverb(filter(Sound.seconds(0.7).add(mumble, 0, 1), 'lowpass', 1100, 0.7), room, 0.14);
  },
  /** Something hard gives way under a thumb. */
  'ball-knot': (random) => {
    const out = Sound.seconds(0.3);
    out
      .add(tap(random, { hertz: 230, q: 2.5, t60: 0.09, attack: 0.002 }), 0, 2.4)
      .add(tap(random, { hertz: 640, q: 1.4, t60: 0.03 }), 0, 1.2);
    return reverb(filter(out, 'lowpass', 1300, 0.6), room, 0.1);
  },
  'moth-wings': {
    loudness: -27,
    quality: 1,
    make: (random) => {
      const out = shapedNoise(Sound.seconds(0.9), hump(1100, 2), random, 1);
      out.each((signal) => {
        for (let i = 0; i < signal.length; i++) {
          const t = i / RATE;
          const beat = Math.max(0, Math.sin(2 * Math.PI * (26 * t + 0.4 * Math.sin(9 * t)))) ** 3;
          signal[i] *= beat * Math.min(1, t / 0.15) * Math.min(1, (0.9 - t) / 0.4);
        }
      });
      return filter(filter(out, 'lowpass', 1500, 0.6), 'lowpass', 2400, 0.6);
    },
  },
};

export const heard = {
  'foam-squash': 'foam breathes, a ball is pressed',
  'ball-sigh': 'animal sighs, a small round somebody',
  'ball-hic': 'animal hiccups, a small round somebody',
  'ball-yawn': 'animal yawns, a small round somebody',
  'ball-mumble': 'animal mumbles, half asleep',
  'ball-knot': 'rubber snaps, a knot gives way',
  'moth-wings': 'animal flaps, a moth',
};
