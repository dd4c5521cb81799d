/** A dog in a tub: wet fur under a hand, water on it, a towel, and what he has to say about all that. */
import { filter } from '../../lib/filters.js';
import { bubble, scatter, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { drift, hump, keys, shapedNoise, slope } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';
import { voice } from '../../lib/voice.js';

const room = { t60: 0.35, dark: 1.3, delay: 0.005, seed: 'bathroom' };
const loop = { loudness: -26, quality: 1, repeats: true, mono: true };

/** Noise whose loudness is never quite even: a hand goes to and fro. */
const rubbed = (random, shape, uneven) => {
  const out = shapedNoise(Sound.ring(1.4), shape, random, 1);
  const level = drift(out.length, 9, random, 0.4).map((value) => Math.max(0.25, 1 + uneven * value));
  return out.scale(level);
};

/** Wet ears against a wet head, a dozen times a second, and water that flies off. */
const shake = (pace) => (random) => {
  const seconds = 1.45;
  const out = Sound.seconds(seconds + 0.3);
  const wild = (t) => Math.min(1, t / 0.25) * Math.min(1, (seconds - t) / 0.5);
  for (let t = 0.03; t < seconds; t += random.range(0.9, 1.1) / pace) {
    const force = wild(t);
    out.add(tap(random, { hertz: random.range(380, 620), q: 0.7, t60: 0.05, attack: 0.002 }), t, 2.6 * force, random.range(-0.5, 0.5));
    out.add(tap(random, { hertz: random.range(1300, 2200), q: 0.6, t60: 0.028, attack: 0.001 }), t + 0.004, 1.3 * force);
  }
  const spray = shapedNoise(Sound.seconds(seconds), hump(2600, 2.4), random, 0.5);
  spray.scale(
    keys(spray.length, [
      [0, 0],
      [0.35, 0.14],
      [0.9, 0.12],
      [seconds, 0],
    ]),
  );
  return reverb(filter(out.add(spray, 0, 1), 'highshelf', 5000, 0.7, -6), room, 0.16);
};

const sigh = (tone) => (random) => {
  const hum = voice(random, 0.9, {
    pitch: [
      [0, 1.1 * tone],
      [0.25, tone],
      [0.9, 0.7 * tone],
    ],
    loud: [
      [0, 0],
      [0.12, 1],
      [0.5, 0.5],
      [0.9, 0],
    ],
    first: [
      [0, 420],
      [0.9, 330],
    ],
    second: [
      [0, 1100],
      [0.9, 900],
    ],
    breath: 0.9,
  });
  return reverb(filter(Sound.seconds(1).add(hum, 0, 1), 'lowpass', 1500, 0.6), room, 0.14);
};

/** He sings along. It rises, stands, and falls away through the nose. */
const howl = (tone) => (random) => {
  const song = voice(random, 1.3, {
    pitch: [
      [0, 0.62 * tone],
      [0.22, 0.98 * tone],
      [0.5, tone],
      [0.95, 0.99 * tone],
      [1.3, 0.74 * tone],
    ],
    loud: [
      [0, 0],
      [0.14, 0.7],
      [0.5, 1],
      [0.95, 0.7],
      [1.3, 0],
    ],
    first: [
      [0, 380],
      [0.3, 640],
      [0.9, 560],
      [1.3, 360],
    ],
    second: [
      [0, 900],
      [0.4, 1050],
      [1.3, 820],
    ],
    breath: 0.08,
  });
  return reverb(filter(Sound.seconds(1.7).add(song, 0, 1), 'lowpass', 2400, 0.6), { ...room, t60: 0.7 }, 0.3);
};

/** A hind foot on the inside of an enamelled tub full of water. */
const knockOn = (hertz) => (random) => {
  const body = [
    [hertz, 0.09, 1],
    [2.35 * hertz, 0.04, 0.35],
    [4.1 * hertz, 0.02, 0.12],
  ];
  const out = Sound.seconds(0.25)
    .add(knock(body, random, { attack: 0.002 }), 0, 1)
    .add(tap(random, { hertz: 420, q: 0.6, t60: 0.03, attack: 0.002 }), 0, 0.8)
    .add(bubble(random.range(500, 800), { rise: 0.1, length: 0.6 }), 0.02, 0.25);
  return reverb(filter(out, 'lowpass', 1500, 0.6), room, 0.12);
};

export const sounds = {
  /** Shampoo in fur: a dull rubbing, and thousands of small bubbles that crackle in it. */
  'dog-lather': {
    ...loop,
    make: (random) => {
      const out = rubbed(random, (hertz) => hump(620, 2)(hertz) + 0.2 * hump(2600, 1.6)(hertz), 0.45);
      scatter(out, random, 260, (at) => {
        out.add(tap(random, { hertz: random.logRange(2400, 6200), q: 1.6, t60: 0.004 }), at, 1.1 * random.next() ** 2);
      });
      scatter(out, random, 14, (at) => out.add(bubble(random.logRange(500, 1500), { length: 0.7 }), at, 0.5 * random.next()));
      return out;
    },
  },
  /** Fur swallows the hiss of a shower; what runs down from it patters into the tub. */
  'dog-shower': {
    ...loop,
    make: (random) => {
      const out = rubbed(random, (hertz) => slope(-5, 240, 4200)(hertz), 0.12);
      scatter(out, random, 90, (at) => {
        out.add(bubble(random.logRange(650, 2600), { rise: 0.06, length: 0.8 }), at, 0.9 * random.next() ** 1.5);
      });
      return out;
    },
  },
  'dog-towel': { ...loop, make: (random) => rubbed(random, (hertz) => hump(780, 1.7)(hertz) + 0.12 * hump(3200, 2)(hertz), 0.6) },
  'dog-shake-0': { mono: true, make: shake(11.5) },
  'dog-shake-1': { mono: true, make: shake(10.4) },
  'dog-sigh-0': { loudness: -25, make: sigh(196) },
  'dog-sigh-1': { loudness: -25, make: sigh(175) },
  // G, A and C: whoever holds the shower plays him
  'dog-howl-0': { loudness: -23, make: howl(392) },
  'dog-howl-1': { loudness: -23, make: howl(440) },
  'dog-howl-2': { loudness: -23, make: howl(523.25) },
  'dog-kick-0': { loudness: -26, make: knockOn(158) },
  'dog-kick-1': { loudness: -26, make: knockOn(171) },
  /** Two short breaths in, and all of it out through a wet nose. */
  'dog-sneeze': (random) => {
    const out = Sound.seconds(0.95);
    const puff = (seconds, hertz, level) =>
      shapedNoise(Sound.seconds(seconds), hump(hertz, 1.8), random, 0.8).scale(
        keys(Math.round(seconds * RATE), [
          [0, 0],
          [0.18 * seconds, level],
          [seconds, 0],
        ]),
      );
    const yelp = voice(random, 0.16, {
      pitch: [
        [0, 420],
        [0.05, 520],
        [0.16, 260],
      ],
      loud: [
        [0, 0],
        [0.015, 1],
        [0.16, 0],
      ],
      first: [
        [0, 600],
        [0.16, 420],
      ],
      second: [
        [0, 1700],
        [0.16, 1200],
      ],
      breath: 0.7,
    });
    out
      .add(puff(0.12, 1500, 0.1), 0, 1)
      .add(puff(0.14, 1700, 0.15), 0.2, 1)
      .add(puff(0.32, 2300, 0.6), 0.44, 1)
      .add(yelp, 0.43, 0.8);
    return reverb(filter(out, 'highshelf', 4500, 0.7, -6), room, 0.14);
  },
  /** He has the towel, and means it. */
  'dog-growl': {
    loudness: -25,
    make: (random) => {
      const growl = voice(random, 0.8, {
        pitch: [
          [0, 138],
          [0.3, 176],
          [0.6, 152],
          [0.8, 184],
        ],
        loud: [
          [0, 0],
          [0.1, 0.8],
          [0.4, 1],
          [0.7, 0.7],
          [0.8, 0],
        ],
        first: [
          [0, 360],
          [0.4, 480],
          [0.8, 400],
        ],
        second: [
          [0, 1000],
          [0.8, 1200],
        ],
        breath: 1.1,
      });
      const out = Sound.seconds(0.9).add(growl, 0, 1);
      out.each((signal) => {
        for (let i = 0; i < signal.length; i++) signal[i] *= 0.7 + 0.3 * Math.sin((2 * Math.PI * 27 * i) / RATE);
      });
      return reverb(filter(filter(out, 'lowpass', 2000, 0.6), 'highpass', 240, 0.6), room, 0.1);
    },
  },
  /** A long wet tongue on glass. */
  'dog-lick-0': {
    loudness: -26,
    make: (random) => {
      const out = shapedNoise(Sound.seconds(0.26), hump(900, 1.8), random, 1).scale(
        keys(Math.round(0.26 * RATE), [
          [0, 0],
          [0.06, 0.2],
          [0.2, 0.14],
          [0.26, 0],
        ]),
      );
      for (let n = 0; n < 9; n++)
        out.add(bubble(random.logRange(420, 1300), { rise: 0.14, length: 0.5 }), 0.2 * random.next(), 0.4 * random.next());
      return reverb(out, room, 0.08);
    },
  },
};

export const heard = {
  'dog-lather': 'hair rubs, shampoo in fur',
  'dog-shower': 'water rains, on fur',
  'dog-towel': 'cloth rubs, a towel in fur',
  'dog-shake': 'animal shakes, a wet dog',
  'dog-sigh': 'animal sighs, a dog',
  'dog-howl': 'animal howls, a dog, three pitches',
  'dog-kick': 'metal knocks, a paw against a tub',
  'dog-sneeze': 'animal sneezes, a dog',
  'dog-growl': 'animal growls, a dog, in play',
  'dog-lick': 'animal licks, glass',
};
