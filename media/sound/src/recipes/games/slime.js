/** Thick, wet and slow: it parts with a smack, falls with a plop, and hums in its jar. */
import { filter } from '../../lib/filters.js';
import { bubble, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const plate = { t60: 0.22, dark: 1.5, delay: 0.003, seed: 'china plate' };
const jar = { t60: 0.16, dark: 1.2, delay: 0.002, seed: 'china jar' };

/** A tone whose pitch goes from one to another, as a hollow in slime opens or closes. */
const gliding = (from, to, seconds, { attack = 0.002, fade = 4 } = {}) => {
  const out = new Float32Array(Math.round(seconds * RATE));
  let phase = 0;
  for (let i = 0; i < out.length; i++) {
    const t = i / out.length;
    phase += (2 * Math.PI * from * (to / from) ** Math.sqrt(t)) / RATE;
    out[i] =
      (Math.sin(phase) + 0.2 * Math.sin(2 * phase + 0.7)) *
      Math.min(1, i / (attack * RATE)) *
      Math.exp(-fade * t) *
      Math.min(1, 8 * (1 - t));
  }
  return out;
};

/** Many small hollows that open one after the other. */
const wet = (out, random, { from, to, low, high, count, level }) => {
  for (let n = 0; n < count; n++) {
    out.add(bubble(random.logRange(low, high), { rise: 0.15, length: 0.5 }), random.range(from, to), level * random.range(0.3, 1));
  }
  return out;
};

/** The thread breaks: a click of skin, and the hollow behind it opens. */
const smack = (hertz) => (random) => {
  const out = Sound.seconds(0.2)
    .add(tap(random, { hertz: 2300, q: 0.8, t60: 0.009 }), 0.004, 1.1)
    .add(gliding(hertz, 2.3 * hertz, 0.055, { fade: 3 }), 0.004, 0.55)
    .add(tap(random, { hertz: 900, q: 0.7, t60: 0.03, attack: 0.001 }), 0.006, 0.9);
  wet(out, random, { from: 0.02, to: 0.09, low: 900, high: 2100, count: 4, level: 0.16 });
  return reverb(filter(out, 'lowpass', 5200, 0.6), plate, 0.1);
};

/** A soft heavy lump comes down on glaze. */
const plop = (hertz) => (random) => {
  const out = Sound.seconds(0.34)
    .add(gliding(1.5 * hertz, hertz, 0.16, { attack: 0.003, fade: 5 }), 0, 1)
    .add(tap(random, { hertz: 700, q: 0.6, t60: 0.045, attack: 0.0015 }), 0, 1.6);
  wet(out, random, { from: 0.01, to: 0.11, low: 420, high: 1100, count: 6, level: 0.3 });
  return reverb(filter(out, 'lowpass', 2400, 0.6), plate, 0.12);
};

/** Slime that draws a foot after it, or is drawn to a string. */
const squelch = (low, high, seconds) => (random) => {
  const out = Sound.seconds(seconds + 0.08);
  wet(out, random, { from: 0, to: seconds, low, high, count: 11, level: 0.5 });
  for (let n = 0; n < 5; n++)
    out.add(tap(random, { hertz: random.logRange(low, 2 * high), q: 1.2, t60: 0.012, attack: 0.001 }), seconds * random.next(), 0.22);
  return filter(out, 'lowpass', 3600, 0.6);
};

/** Air goes into the jar where slime comes out. */
const glug = (hertz) => (random) => {
  const out = Sound.seconds(0.3)
    .add(gliding(hertz, 1.75 * hertz, 0.13, { attack: 0.012, fade: 2.4 }), 0, 1)
    .add(gliding(2.6 * hertz, 3.4 * hertz, 0.07, { attack: 0.008, fade: 3 }), 0.03, 0.25);
  wet(out, random, { from: 0.03, to: 0.14, low: 500, high: 900, count: 3, level: 0.2 });
  return reverb(filter(out, 'lowpass', 1500, 0.7), jar, 0.3);
};

/** Glazed clay on glazed clay: the heavier, the deeper. */
const CHINA = [
  [1, 0.16, 1],
  [1.72, 0.11, 0.7],
  [2.66, 0.08, 0.5],
  [4.1, 0.045, 0.3],
];
const china = (hertz, times) => (random) => {
  const out = Sound.seconds(0.45);
  for (const [at, force] of times) {
    out.add(
      knock(
        CHINA.map(([ratio, t60, level]) => [ratio * hertz, t60, level]),
        random,
        { wide: 0.05 },
      ),
      at,
      force,
    );
  }
  return reverb(filter(out, 'highshelf', 5000, 0.7, -6), jar, 0.2);
};

/** Somebody hums with a mouth full of slime, behind a wall of china: a soft tone on A, and its own hollow around it. */
const hum = (random) => {
  const out = Sound.seconds(0.5);
  const tone = new Float32Array(Math.round(0.4 * RATE));
  let phase = 0;
  for (let i = 0; i < tone.length; i++) {
    const t = i / RATE;
    const bend = 1 - 0.06 * Math.exp(-t / 0.035);
    phase += (2 * Math.PI * 220 * bend) / RATE;
    const swell = Math.min(1, t / 0.022) * Math.exp(-6.5 * t) * Math.min(1, (0.4 - t) / 0.08);
    tone[i] = swell * (Math.sin(phase) + 0.34 * Math.sin(2 * phase + 0.5) + 0.13 * Math.sin(3 * phase + 1.3) + 0.05 * Math.sin(5 * phase));
  }
  out.add(tone, 0, 0.8);
  wet(out, random, { from: 0.005, to: 0.05, low: 380, high: 620, count: 2, level: 0.16 });
  return reverb(filter(out, 'lowpass', 1300, 0.9), jar, 0.35);
};

const numbered = (name, makers) => Object.fromEntries(makers.map((make, n) => [`${name}-${n}`, make]));

export const sounds = {
  ...numbered('slime-smack', [430, 510, 465].map(smack)),
  ...numbered('slime-plop', [148, 171, 132].map(plop)),
  ...numbered('slime-squelch', [squelch(650, 1500, 0.12), squelch(800, 1700, 0.1), squelch(560, 1300, 0.14), squelch(900, 1900, 0.09)]),
  ...numbered('slime-glug', [205, 236, 186].map(glug)),
  'slime-hum-0': hum,
  'china-lid': china(1180, [
    [0, 1],
    [0.052, 0.5],
    [0.09, 0.26],
  ]),
  'china-knock': china(860, [[0, 1]]),
  /** A ring, a key or a thimble on a plate. */
  'small-metal': (random) => {
    const out = Sound.seconds(0.6);
    for (const [at, force] of [
      [0, 1],
      [0.07, 0.42],
      [0.115, 0.2],
    ]) {
      const modes = [
        [3150, 0.34, 0.8],
        [5240, 0.26, 0.6],
        [7900, 0.16, 0.3],
      ];
      out.add(knock(modes, random, { wide: 0.04 }), at, force);
    }
    return reverb(out, plate, 0.12);
  },
};

export const heard = {
  'slime-smack': 'slime squelches, it parts',
  'slime-plop': 'slime plops, it falls',
  'slime-squelch': 'slime squelches, it is pressed',
  'slime-glug': 'slime gulps, in a jar',
  'slime-hum': 'slime hums, in a jar',
  'china-lid': 'china clinks, a lid is put on',
  'china-knock': 'china knocks, a cup or a jar',
  'small-metal': 'metal clinks, a ring on a plate',
};
