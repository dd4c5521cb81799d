/** A small shredder: its motor, paper between its knives, strips that fall, and the one who lives in them. */
import { filter, sweep } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const box = { t60: 0.14, dark: 1.3, delay: 0.002, seed: 'box of paper' };
const room = { t60: 0.4, dark: 1.5, delay: 0.006, seed: 'study' };
const TURN = (2 * Math.PI) / RATE;

/** Paper is many small folds that snap, each dry and short. */
const rustle = (out, random, { from, to, count, low, high, level, bend = 1 }) => {
  for (let n = 0; n < count; n++) {
    const t = random.next() ** bend;
    const snap = tap(random, { hertz: random.logRange(low, high), q: 0.8, t60: 0.004 + 0.012 * random.next() });
    out.add(snap, from + (to - from) * t, level * random.range(0.2, 1) * (1 - 0.6 * t));
  }
  return out;
};

/** The rollers bite: the motor takes up the load, and the paper's edge is drawn tight. */
const grip = (hertz) => (random) => {
  const out = Sound.seconds(0.5);
  const body = [
    [hertz, 0.12, 1],
    [2.2 * hertz, 0.08, 0.6],
    [3.7 * hertz, 0.05, 0.4],
  ];
  out.add(knock(body, random, { attack: 0.003, wide: 0.03 }), 0, 1.4);
  rustle(out, random, { from: 0.004, to: 0.16, count: 46, low: 900, high: 3600, level: 0.7, bend: 1.8 });
  return reverb(filter(out, 'highshelf', 4200, 0.7, -7), box, 0.14);
};

/** Sixteen strips come free, one after the other, and lie down. */
const fall = (seconds) => (random) => {
  const out = Sound.seconds(seconds + 0.2);
  rustle(out, random, { from: 0, to: 0.5 * seconds, count: 40, low: 700, high: 2600, level: 0.3 });
  rustle(out, random, { from: 0.3 * seconds, to: seconds, count: 70, low: 500, high: 2100, level: 0.4, bend: 0.8 });
  const air = shapedNoise(Sound.seconds(seconds), hump(520, 1.4), random, 1);
  for (let i = 0; i < air.length; i++) {
    const much = Math.sin((Math.PI * i) / air.length) ** 2;
    air.left[i] *= much;
    air.right[i] *= much;
  }
  return reverb(filter(out.add(air, 0, 0.05), 'lowpass', 3800, 0.6), box, 0.16);
};

export const sounds = {
  /** A universal motor behind a gear, in a ring of a second: each tone closes of itself. */
  'shredder-motor': {
    loudness: -22,
    quality: 1,
    repeats: true,
    make: (random) => {
      const out = Sound.ring(1);
      const turn = (2 * Math.PI) / out.length;
      const hum = new Float32Array(out.length);
      for (let i = 0; i < hum.length; i++) {
        const load = 1 + 0.12 * Math.sin(9 * turn * i) + 0.07 * Math.sin(23 * turn * i + 1);
        for (const [cycles, level] of [
          [98, 1],
          [196, 0.7],
          [294, 0.34],
          [451, 0.3],
          [902, 0.12],
          [1353, 0.05],
        ]) {
          hum[i] += load * level * Math.sin(cycles * turn * i + 0.8 * Math.sin(9 * turn * i) + cycles);
        }
      }
      const wind = shapedNoise(Sound.ring(1), hump(800, 1.6), random, 1);
      return filter(out.add(hum, 0, 0.2).add(wind, 0, 0.05), 'lowpass', 2200, 0.6);
    },
  },
  /** The knives alone: paper that gives way some thirty times a second. */
  'paper-cuts': {
    loudness: -24,
    quality: 1,
    repeats: true,
    make: (random) => {
      const out = Sound.ring(1.4);
      const bites = 42;
      for (let n = 0; n < bites; n++) {
        const at = ((n + 0.3 * random.next()) / bites) * out.seconds;
        out.add(tap(random, { hertz: random.logRange(900, 1700), q: 0.7, t60: 0.02, attack: 0.002 }), at, random.range(0.6, 1));
        for (let k = 0; k < 5; k++)
          out.add(tap(random, { hertz: random.logRange(1500, 3600), q: 1, t60: 0.006 }), at + 0.02 * random.next(), 0.35 * random.next());
      }
      return filter(out, 'highshelf', 3800, 0.7, -8);
    },
  },
  'paper-grip-0': { loudness: -19, make: grip(104) },
  'paper-grip-1': { loudness: -19, make: grip(92) },
  'strips-fall-0': fall(0.8),
  'strips-fall-1': fall(0.95),
  /** Drawn out again between soft rollers. */
  'paper-slips': (random) => {
    const out = Sound.seconds(0.4);
    const slide = new Float32Array(Math.round(0.26 * RATE));
    const high = new Float32Array(slide.length);
    for (let i = 0; i < slide.length; i++) {
      const t = i / slide.length;
      slide[i] = random.gauss() * Math.sin(Math.PI * t) ** 0.7;
      high[i] = 900 + 1500 * t;
    }
    sweep(slide, 'bandpass', high, 0.9);
    out.add(slide, 0, 0.5);
    rustle(out, random, { from: 0.16, to: 0.3, count: 16, low: 900, high: 3000, level: 0.5 });
    return reverb(filter(out, 'lowpass', 3000, 0.6), box, 0.1);
  },
  /** It sinks in tone, strains, and stands. */
  'motor-chokes': (random) => {
    const out = Sound.seconds(0.8);
    const hum = new Float32Array(Math.round(0.6 * RATE));
    let phase = 0;
    for (let i = 0; i < hum.length; i++) {
      const t = i / hum.length;
      phase += TURN * (96 - 58 * Math.min(1, 1.6 * t));
      const much = Math.min(1, 12 * t) * (1 - t) ** 1.2;
      hum[i] = much * (Math.sin(phase) + 0.6 * Math.sin(2 * phase + 1) + 0.4 * Math.sin(3 * phase) + 0.24 * Math.sin(5 * phase + 2));
    }
    out.add(hum, 0, 0.4);
    rustle(out, random, { from: 0, to: 0.3, count: 30, low: 700, high: 2600, level: 0.5 });
    out.add(
      knock(
        [
          [84, 0.14, 1],
          [190, 0.08, 0.6],
        ],
        random,
        { attack: 0.003, wide: 0.03 },
      ),
      0.42,
      0.9,
    );
    return reverb(filter(out, 'lowpass', 3200, 0.6), box, 0.14);
  },
  /** Ten sheets of strips give way, first easily, then hardly. */
  'head-press': {
    loudness: -19,
    make: (random) => {
      const out = Sound.seconds(1);
      rustle(out, random, { from: 0, to: 0.5, count: 210, low: 500, high: 2400, level: 0.5, bend: 0.7 });
      const groan = new Float32Array(Math.round(0.55 * RATE));
      let phase = 0;
      for (let i = 0; i < groan.length; i++) {
        const t = i / groan.length;
        phase += TURN * (74 + 34 * t);
        groan[i] = Math.sin(Math.PI * t) * (Math.sin(phase) + 0.4 * Math.sin(2 * phase + 1));
      }
      out.add(groan, 0, 0.4);
      out.add(
        knock(
          [
            [76, 0.2, 1],
            [148, 0.14, 0.7],
            [310, 0.08, 0.4],
          ],
          random,
          { attack: 0.004, wide: 0.03 },
        ),
        0.46,
        1.6,
      );
      return reverb(filter(out, 'lowpass', 3400, 0.6), room, 0.16);
    },
  },
  /** She has been woken up, and says so, very quietly. */
  'mouse-squeak': {
    loudness: -25,
    make: () => {
      const out = Sound.seconds(0.34);
      for (const [at, from, to, long] of [
        [0, 1900, 2350, 0.07],
        [0.13, 2200, 1800, 0.11],
      ]) {
        const squeak = new Float32Array(Math.round(long * RATE));
        let phase = 0;
        for (let i = 0; i < squeak.length; i++) {
          const t = i / squeak.length;
          phase += TURN * (from + (to - from) * t + 60 * Math.sin(60 * t));
          squeak[i] = Math.sin(Math.PI * t) ** 1.4 * (Math.sin(phase) + 0.14 * Math.sin(2 * phase));
        }
        out.add(squeak, at, 0.4);
      }
      return reverb(filter(out, 'lowpass', 4000, 0.6), room, 0.2);
    },
  },
};

export const heard = {
  'shredder-motor': 'machine hums, a shredder',
  'paper-cuts': 'paper tears, between knives',
  'paper-grip': 'paper tears, is caught',
  'strips-fall': 'paper falls, thin strips',
  'paper-slips': 'paper slips, out of rollers',
  'motor-chokes': 'machine chokes, a motor stands still',
  'head-press': 'paper crunches, ten sheets of strips',
  'mouse-squeak': 'animal peeps, a mouse, very quiet',
};
