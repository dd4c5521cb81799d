/** Panes that crack, ring, sing and are cut; pieces that fall on glazed clay; a fly; and glass that runs together again. */
import { filter, sweep, warm } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const hall = { t60: 0.7, dark: 1.5, delay: 0.009, seed: 'bare room' };
const TURN = (2 * Math.PI) / RATE;

/** Glass is no bar and no bell: its tones lie anywhere above the first one. */
const modesOf = (hertz, t60, random, count = 7) =>
  Array.from({ length: count }, (_, n) => [
    hertz * (n ? (1 + 0.62 * n) * random.range(0.93, 1.07) : 1),
    t60 / (1 + 0.45 * n),
    (n ? 0.75 : 1) / (1 + 0.4 * n),
  ]);

/** A piece that lands, jumps once or twice, and lies. */
const falls = (hertz, t60, jumps, seconds) => (random) => {
  const out = Sound.seconds(seconds);
  const modes = modesOf(hertz, t60, random);
  let at = 0;
  let gap = 0.05 + 0.05 * random.next();
  for (let n = 0; n <= jumps; n++) {
    out.add(knock(modes, random, { wide: 0.06, attack: 0.0006 }), at, 0.42 ** n);
    out.add(tap(random, { hertz: 2.2 * hertz, q: 0.7, t60: 0.008 }), at, 0.5 * 0.4 ** n);
    at += gap;
    gap *= 0.55;
  }
  return reverb(filter(out, 'highshelf', 5200, 0.7, -9), hall, 0.14);
};

/** A large one: the plate below it sounds as well, and then it bursts. */
const slab = (hertz) => (random) => {
  const out = Sound.seconds(1);
  const clay = [
    [hertz, 0.16, 1],
    [2.3 * hertz, 0.1, 0.6],
    [4.1 * hertz, 0.06, 0.3],
  ];
  out.add(knock(clay, random, { wide: 0.04, attack: 0.002 }), 0, 1.5);
  out.add(tap(random, { hertz: 900, q: 0.5, t60: 0.05 }), 0.002, 1.6);
  for (let n = 0; n < 13; n++) {
    const late = 0.01 + 0.34 * random.next() ** 1.7;
    out.add(knock(modesOf(random.logRange(1100, 3300), 0.16, random, 5), random, { wide: 0.12 }), late, 0.34 * (1 - 2 * late));
  }
  return reverb(filter(out, 'highshelf', 4600, 0.7, -8), hall, 0.16);
};

/** The hammer's push on the whole pane, the snap, and the cracks that run away from it. */
const crack = (hertz) => (random) => {
  const out = Sound.seconds(0.75);
  const pane = [
    [hertz, 0.13, 1],
    [1.9 * hertz, 0.09, 0.7],
    [3.2 * hertz, 0.07, 0.5],
  ];
  out.add(knock(pane, random, { wide: 0.03, attack: 0.0012 }), 0, 1.3);
  out.add(tap(random, { hertz: 2100, q: 0.4, t60: 0.035, attack: 0.0002 }), 0, 3.4);
  for (let n = 0; n < 60; n++) {
    const late = 0.002 + 0.16 * random.next() ** 2.2;
    const small = tap(random, { hertz: random.logRange(1500, 5200), q: 1.4, t60: 0.006 + 0.012 * random.next() });
    out.add(small, late, 0.75 * (1 - 5 * late) * random.range(0.3, 1), random.range(-0.4, 0.4));
  }
  for (let n = 0; n < 9; n++)
    out.add(knock(modesOf(random.logRange(1500, 3800), 0.2, random, 5), random, { wide: 0.12 }), 0.02 + 0.2 * random.next(), 0.13);
  return reverb(filter(warm(out, 0.6), 'highshelf', 3400, 0.7, -10), hall, 0.18);
};

/** Thick glass that holds: a short deep knock, and its surface. */
const tock = (hertz) => (random) => {
  const out = Sound.seconds(0.5);
  out.add(
    knock(
      [
        [hertz, 0.2, 1],
        [2.41 * hertz, 0.14, 0.6],
        [4.3 * hertz, 0.1, 0.4],
        [7.1 * hertz, 0.05, 0.24],
      ],
      random,
      { wide: 0.05 },
    ),
    0,
    1,
  );
  out.add(tap(random, { hertz: 2600, q: 0.7, t60: 0.008 }), 0, 0.9);
  return reverb(filter(out, 'highshelf', 4500, 0.7, -6), hall, 0.12);
};

/** A diamond on glass: dry and quick, and then it parts with a snap. */
const cut = (seconds) => (random) => {
  const out = Sound.seconds(seconds + 0.4);
  const hiss = new Float32Array(Math.round(seconds * RATE));
  const high = new Float32Array(hiss.length);
  for (let i = 0; i < hiss.length; i++) {
    const t = i / hiss.length;
    hiss[i] = random.gauss() * Math.sin(Math.PI * Math.min(1, 1.1 * t)) ** 0.6 * (0.7 + 0.3 * Math.sin(TURN * 190 * i));
    high[i] = 1900 + 1500 * t;
  }
  sweep(hiss, 'bandpass', high, 1.6);
  out.add(hiss, 0, 0.5);
  out.add(tap(random, { hertz: 1700, q: 0.5, t60: 0.03 }), seconds, 4);
  out.add(knock(modesOf(620, 0.22, random), random, { wide: 0.06 }), seconds, 0.7);
  return reverb(filter(out, 'highshelf', 4800, 0.7, -8), hall, 0.14);
};

const buzz = (hertz, seconds) => () => {
  const out = Sound.seconds(seconds);
  const hum = new Float32Array(out.length);
  let phase = 0;
  for (let i = 0; i < hum.length; i++) {
    const t = i / RATE;
    phase += TURN * hertz * (1 + 0.09 * Math.sin(17 * t) + 0.06 * Math.sin(29 * t + 1));
    const near = Math.min(1, t / 0.003) * (0.2 + 0.8 * Math.sin((Math.PI * t) / seconds) ** 2) * (0.65 + 0.35 * Math.sin(11 * t + 1));
    for (let part = 1; part <= 8; part++) hum[i] += (near * Math.sin(part * phase + 0.5 * part * part)) / part;
  }
  for (let i = 1; i <= 2400; i++) hum[hum.length - i] *= i / 2400;
  return filter(out.add(hum, 0, 0.2), 'lowpass', 1500, 0.6);
};

const numbered = (name, makers) => Object.fromEntries(makers.map((make, n) => [`${name}-${n}`, make]));

export const sounds = {
  ...numbered(
    'glass-crack',
    [165, 190, 148].map((hertz) => ({ loudness: -17, make: crack(hertz) })),
  ),
  ...numbered('glass-shard', [falls(1850, 0.24, 2, 0.6), falls(2300, 0.2, 1, 0.5), falls(1560, 0.28, 2, 0.7), falls(2700, 0.17, 2, 0.5)]),
  ...numbered(
    'glass-slab',
    [118, 136, 104].map((hertz) => ({ loudness: -18, make: slab(hertz) })),
  ),
  ...numbered('pane-tock', [310, 350, 286].map(tock)),
  ...numbered('glass-cut', [cut(0.16), cut(0.2)]),
  ...numbered('fly-buzz', [buzz(196, 0.9), buzz(214, 0.6)]),
  /** First it only crazes, then it pours: gravel of glass, on and on, ever less. */
  'glass-dice': {
    loudness: -17,
    quality: 1,
    make: (random) => {
      const out = Sound.seconds(2.3);
      out.add(crack(150)(random), 0, 0.9);
      for (let n = 0; n < 150; n++)
        out.add(tap(random, { hertz: random.logRange(1800, 4600), q: 1.5, t60: 0.008 }), 0.34 * random.next(), 0.5);
      const grains = Array.from({ length: 14 }, () => knock(modesOf(random.logRange(1300, 3600), 0.11, random, 5), random, { wide: 0.1 }));
      for (let n = 0; n < 330; n++) {
        const late = 0.42 + 1.5 * random.next() ** 1.5;
        out.add(random.pick(grains), late, 0.3 * Math.min(1, 6 * (late - 0.4)) * (1 - 0.45 * late), random.range(-0.5, 0.5));
      }
      return reverb(filter(out, 'highshelf', 3600, 0.7, -9), hall, 0.14);
    },
  },
  /** Thin and hung free: one long tone, and its own shadow beside it. */
  'glass-sings': (random) => {
    const rows = [
      [523, 2.4, 1],
      [525.6, 2.3, 0.7],
      [1231, 1.3, 0.34],
      [2192, 0.7, 0.2],
      [3390, 0.35, 0.1],
    ];
    const out = Sound.seconds(2.4).add(knock(rows, random, { wide: 0.1, attack: 0.0016 }), 0, 1);
    return reverb(out.add(tap(random, { hertz: 2300, q: 0.8, t60: 0.006 }), 0, 0.3), hall, 0.2);
  },
  /** A wet finger that goes on and on. In a ring of two seconds each tone closes of itself. */
  'glass-hum': {
    loudness: -24,
    quality: 1,
    repeats: true,
    make: (random) => {
      const out = Sound.ring(2);
      const turn = (2 * Math.PI) / out.length;
      const tone = new Float32Array(out.length);
      const cycles = Math.round((523 * out.length) / RATE);
      for (let i = 0; i < tone.length; i++) {
        const swell = 0.8 + 0.2 * Math.sin(5 * turn * i);
        tone[i] =
          swell * (Math.sin(cycles * turn * i) + 0.6 * Math.sin((cycles + 4) * turn * i) + 0.16 * Math.sin(2 * cycles * turn * i + 1));
      }
      const skin = shapedNoise(Sound.ring(2), hump(1050, 0.7), random, 1);
      return out.add(tone, 0, 0.3).add(skin, 0, 0.035);
    },
  },
  /** A small furnace: a low breath of fire, and thick drops that join. */
  'glass-melts': (random) => {
    const out = Sound.seconds(2.6);
    const fire = shapedNoise(Sound.seconds(2.6), hump(170, 1.5), random, 1);
    for (let i = 0; i < out.length; i++) {
      const t = i / out.length;
      const much = Math.sin(Math.PI * t) ** 0.8 * (0.8 + 0.2 * Math.sin(31 * t));
      fire.left[i] *= much;
      fire.right[i] *= much;
    }
    out.add(fire, 0, 0.5);
    const tone = new Float32Array(out.length);
    let phase = 0;
    for (let i = 0; i < tone.length; i++) {
      const t = i / tone.length;
      phase += TURN * 131 * 2 ** t;
      tone[i] = Math.sin(Math.PI * t) ** 2 * (Math.sin(phase) + 0.3 * Math.sin(2 * phase + 0.4));
    }
    return reverb(filter(out.add(tone, 0, 0.22), 'lowpass', 1400, 0.7), hall, 0.25);
  },
};

export const heard = {
  'glass-crack': 'glass cracks, a pane, loud',
  'glass-shard': 'glass clinks, a small piece on clay',
  'glass-slab': 'glass breaks, a large piece on clay',
  'pane-tock': 'glass knocks, a pane holds',
  'glass-cut': 'glass scrapes, a cutting wheel',
  'fly-buzz': 'animal hums, a fly',
  'glass-dice': 'glass breaks, a whole pane to gravel',
  'glass-sings': 'glass rings, one long thin tone',
  'glass-hum': 'glass hums, a wet finger on a rim',
  'glass-melts': 'glass melts, in a small furnace',
};
