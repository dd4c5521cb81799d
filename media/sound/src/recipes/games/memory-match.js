/** Cards of fired clay on a tiled wall, what hides behind the blank ones, and a phone that trembles on a table. */
import { filter, sweep } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { flute, knock } from '../../lib/instruments.js';
import { hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const room = { t60: 0.35, dark: 1.2, delay: 0.005, seed: 'tiled corner' };

const clay = (hertz, force) => [
  [hertz, 0.07, 1],
  [2.31 * hertz, 0.04, 0.5 * force],
  [4.1 * hertz, 0.02, 0.25 * force],
  [0.42 * hertz, 0.06, 0.5],
];

/** An edge comes down, and at once the other one. */
const card = (hertz, force) => (random) =>
  reverb(
    Sound.seconds(0.3)
      .add(knock(clay(hertz, force), random), 0, 1)
      .add(knock(clay(1.09 * hertz, force), random), 0.016, 0.45),
    room,
    0.12,
  );

/** Two clay flutes that are not quite in tune, and then are. */
const twins = (random) =>
  reverb(
    Sound.seconds(1.3)
      .add(flute(392, 0.9, random, 0.35), 0, 1)
      .add(flute(396.5, 0.9, random, 0.35), 0.02, 0.8)
      .add(flute(587.3, 0.7, random, 0.3), 0.3, 0.6),
    room,
    0.3,
  );

const tremor = (ticks) => (random) => {
  const out = Sound.seconds(0.1 + 0.085 * ticks);
  for (let n = 0; n < 4 * ticks; n++) {
    out.add(
      knock(
        [
          [168, 0.03, 1],
          [331, 0.02, 0.5],
          [905, 0.008, 0.2],
        ],
        random,
      ),
      0.021 * n,
      n % 2 ? 0.7 : 1,
    );
  }
  return reverb(filter(out, 'lowpass', 1500, 0.6), room, 0.06);
};

/** A hinge sticks and slips, ever quicker, and then the latch falls. */
const door = (random) => {
  const out = Sound.seconds(1.5);
  for (let t = 0.02; t < 0.95; ) {
    const way = t / 0.95;
    out.add(tap(random, { hertz: 620 + 420 * way, q: 7, t60: 0.03 }), t, 0.35 + 0.5 * Math.sin(Math.PI * way));
    t += (0.02 - 0.011 * way) * random.range(0.9, 1.1);
  }
  out.add(
    knock(
      [
        [142, 0.12, 1],
        [310, 0.07, 0.6],
        [790, 0.03, 0.3],
      ],
      random,
    ),
    1.06,
    4.5,
  );
  out.add(
    knock(
      [
        [1250, 0.03, 1],
        [2100, 0.02, 0.5],
      ],
      random,
    ),
    1.1,
    1.1,
  );
  return reverb(out, room, 0.25);
};

const owl = (random) => {
  const out = Sound.seconds(1.7);
  for (const [at, long, level] of [
    [0, 0.34, 0.8],
    [0.52, 0.16, 0.6],
    [0.74, 0.62, 1],
  ])
    out.add(flute(349, long, random, 0.3), at, level);
  return reverb(filter(out, 'lowpass', 900, 0.6), room, 0.4);
};

const clock = (random) => {
  const out = Sound.seconds(1.4);
  for (let n = 0; n < 4; n++) {
    const hertz = n % 2 ? 1480 : 1960;
    out.add(
      knock(
        [
          [hertz, 0.03, 1],
          [2.4 * hertz, 0.015, 0.5],
          [410, 0.05, 0.4],
        ],
        random,
      ),
      0.02 + 0.32 * n,
      1,
    );
  }
  return reverb(out, room, 0.16);
};

/** Wings of clay that clap softly against the air. */
const wings = (random) => {
  const out = shapedNoise(Sound.seconds(0.16), hump(520, 3), random, 1);
  sweep(
    out,
    'bandpass',
    keys(out.length, [
      [0, 380],
      [0.05, 900],
      [0.16, 300],
    ]),
    0.8,
  );
  out.each((signal) => {
    for (let i = 0; i < signal.length; i++) signal[i] *= Math.sin(Math.PI * Math.min(1, i / (0.16 * RATE))) ** 2;
  });
  return out;
};

export const sounds = {
  'memory-open-0': { loudness: -22, mono: true, make: card(1040, 1) },
  'memory-open-1': { loudness: -22, mono: true, make: card(1160, 1) },
  'memory-shut-0': { loudness: -24, mono: true, make: card(610, 0.5) },
  'memory-shut-1': { loudness: -24, mono: true, make: card(545, 0.5) },
  'memory-twins': { loudness: -23, make: twins },
  'memory-wings': { loudness: -28, mono: true, make: wings },
  'memory-short': { loudness: -25, mono: true, make: tremor(1) },
  'memory-long': { loudness: -25, mono: true, make: tremor(4) },
  'memory-door': { loudness: -23, make: door },
  'memory-owl': { loudness: -23, make: owl },
  'memory-clock': { loudness: -23, make: clock },
};

export const heard = {
  'memory-open': 'clay flips, a card of fired clay opens',
  'memory-shut': 'clay flips, a card of fired clay shuts',
  'memory-twins': 'clay lands, two at once',
  'memory-wings': 'animal flaps, small and quick',
  'memory-short': 'machine trembles, a phone on a table, short',
  'memory-long': 'machine trembles, a phone on a table, long',
  'memory-door': 'wood creaks, a door',
  'memory-owl': 'animal calls, an owl',
  'memory-clock': 'machine clicks, a clock',
};
