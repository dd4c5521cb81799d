/** A small vacuum on a thick carpet: its motor, what rattles up its tube, and a chair that is pushed over wool. */
import { filter, sweep } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

/** Carpet and curtains: hardly any room at all. */
const room = { t60: 0.22, dark: 1.8, delay: 0.005, seed: 'carpet room' };

/** It hits the mouth, then the walls of the tube, ever further away, and the cup. */
const crumb = (hertz, hits) => (random) => {
  const out = Sound.seconds(0.3);
  out.add(tap(random, { hertz, q: 1.6, t60: 0.014 }), 0, 1);
  let at = 0.012;
  for (let n = 0; n < hits; n++) {
    at += random.range(0.008, 0.022);
    out.add(tap(random, { hertz: hertz * random.range(0.7, 1.25) * (1 + 0.05 * n), q: 2.4, t60: 0.009 }), at, 0.6 * 0.78 ** n);
  }
  out.add(tap(random, { hertz: 0.55 * hertz, q: 3, t60: 0.03 }), at + 0.03, 0.35);
  return reverb(filter(out, 'lowpass', 5200, 0.6), room, 0.06);
};

/** Bristles roll up something soft. */
const hair = (hertz) => (random) => {
  const out = Sound.seconds(0.26);
  const air = shapedNoise(Sound.seconds(0.2), hump(hertz, 1.5), random, 1);
  for (let i = 0; i < air.length; i++) {
    const much = Math.sin((Math.PI * i) / air.length) ** 1.6;
    air.left[i] *= much;
    air.right[i] *= much;
  }
  return filter(out.add(air, 0, 0.5), 'lowpass', 2600, 0.6);
};

/** Four feet leave four dents, and the seat says so. */
const chair = (hertz) => (random) => {
  const out = Sound.seconds(0.5);
  const body = [
    [hertz, 0.12, 1],
    [2.7 * hertz, 0.07, 0.5],
    [4.9 * hertz, 0.04, 0.22],
  ];
  out.add(knock(body, random, { attack: 0.003, wide: 0.04 }), 0, 1.2);
  const rub = shapedNoise(Sound.seconds(0.32), hump(420, 1.3), random, 1);
  for (let i = 0; i < rub.length; i++) {
    const much = (1 - i / rub.length) ** 1.4;
    rub.left[i] *= much;
    rub.right[i] *= much;
  }
  return reverb(filter(out.add(rub, 0.01, 0.35), 'lowpass', 2600, 0.6), room, 0.1);
};

export const sounds = {
  /** Warm: a low motor behind felt, air through wool, and no whine. Each tone closes in a ring of a second. */
  'vacuum-hum': {
    loudness: -26,
    quality: 1,
    repeats: true,
    make: (random) => {
      const out = Sound.ring(1);
      const turn = (2 * Math.PI) / out.length;
      const hum = new Float32Array(out.length);
      for (let i = 0; i < hum.length; i++) {
        const load = 1 + 0.08 * Math.sin(7 * turn * i) + 0.05 * Math.sin(11 * turn * i + 2);
        for (const [cycles, level] of [
          [88, 1],
          [176, 0.8],
          [264, 0.42],
          [352, 0.22],
          [528, 0.08],
        ])
          hum[i] += load * level * Math.sin(cycles * turn * i + 0.3 * Math.sin(7 * turn * i) + cycles);
      }
      const air = shapedNoise(Sound.ring(1), (hertz) => hump(460, 1.7)(hertz) + 0.12 * hump(1500, 1.6)(hertz), random, 0.9);
      return filter(out.add(hum, 0, 0.16).add(air, 0, 0.12), 'lowpass', 1900, 0.6);
    },
  },
  'vacuum-crumb-0': { loudness: -25, make: crumb(1500, 5) },
  'vacuum-crumb-1': { loudness: -25, make: crumb(1900, 4) },
  'vacuum-crumb-2': { loudness: -25, make: crumb(1250, 6) },
  'vacuum-crumb-3': { loudness: -25, make: crumb(2250, 5) },
  'vacuum-hair-0': { loudness: -28, make: hair(620) },
  'vacuum-hair-1': { loudness: -28, make: hair(760) },
  'vacuum-chair-0': { loudness: -22, make: chair(128) },
  'vacuum-chair-1': { loudness: -22, make: chair(112) },
  /** It lets go of what was in its mouth, and breathes again. */
  'vacuum-gasps': (random) => {
    const out = Sound.seconds(0.45);
    const air = new Float32Array(Math.round(0.34 * RATE));
    const middle = new Float32Array(air.length);
    for (let i = 0; i < air.length; i++) {
      const t = i / air.length;
      air[i] = random.gauss() * Math.min(1, 40 * t) * (1 - t) ** 2;
      middle[i] = 340 + 760 * t;
    }
    sweep(air, 'bandpass', middle, 1.1);
    out.add(air, 0.01, 0.5);
    out.add(tap(random, { hertz: 170, q: 1.2, t60: 0.06, attack: 0.002 }), 0, 2);
    return reverb(filter(out, 'lowpass', 2800, 0.6), room, 0.1);
  },
};

export const heard = {
  'vacuum-hum': 'machine hums, a small vacuum cleaner',
  'vacuum-crumb': 'plastic rattles, a crumb in a tube',
  'vacuum-hair': 'air slips, a hair into a tube',
  'vacuum-chair': 'wood slides, a chair over wool',
  'vacuum-gasps': 'machine gasps, a tube is free again',
};
