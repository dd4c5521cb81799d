/** Steel wool in rust and on bare metal, a cloth, and what works again: a bolt, a bell, a kettle, a bugle. */
import { filter } from '../../lib/filters.js';
import { crumple, scatter, tap } from '../../lib/grains.js';
import { bell, knock } from '../../lib/instruments.js';
import { drift, hump, keys, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const room = { t60: 0.34, dark: 1.2, delay: 0.005, seed: 'workshop' };
const loop = { loudness: -27, quality: 1, repeats: true, mono: true };

/** Strokes of many small scrapes. */
const scrape =
  (shape, grains, [low, high], t60) =>
  (random) => {
    const out = shapedNoise(Sound.ring(1.3), shape, random, 0.9);
    out.scale(drift(out.length, 10, random, 0.3).map((value) => Math.max(0.3, 1 + 0.45 * value)));
    scatter(out, random, grains, (at) => out.add(tap(random, { hertz: random.logRange(low, high), q: 2.2, t60 }), at, random.next()));
    return out;
  };

/** Iron that cannot ring: its rust takes the tone. */
const clonk = (pitch) => (random) => {
  const iron = [
    [340 * pitch, 0.07, 1],
    [905 * pitch, 0.045, 0.7],
    [1730 * pitch, 0.02, 0.4],
  ];
  return reverb(Sound.seconds(0.25).add(knock(iron, random, { attack: 0.0008 }), 0, 1), room, 0.08);
};

/** A short rub on a small key. */
const onKey = (hertz) => (random) => {
  const out = shapedNoise(Sound.seconds(0.2), hump(hertz, 1.3), random, 0.8);
  out.scale(
    keys(out.length, [
      [0, 0],
      [0.04, 1],
      [0.13, 0.7],
      [0.2, 0],
    ]),
  );
  return out.add(crumple(0.16, 26, random, { low: 1500, high: 4600, t60: 0.004, spread: 0.2 }), 0.01, 0.5);
};

/** Lips, a narrow tube and a wide end: the louder, the more of the upper tones. */
const bugle = (hertz) => (random) => {
  const seconds = 0.62;
  const n = Math.round(seconds * RATE);
  const out = new Float32Array(n);
  const uneven = drift(n, 6, random, 0.3);
  let phase = 0;
  for (let i = 0; i < n; i++) {
    const t = i / n;
    phase += (hertz * (1 - 0.03 * Math.exp(-t * 40) + 0.002 * uneven[i])) / RATE;
    const loud = Math.min(1, t / 0.07) * Math.min(1, (1 - t) / 0.45) ** 1.3;
    let sum = 0;
    for (let k = 1; k < 9; k++) sum += Math.sin(2 * Math.PI * k * phase) * (0.62 / k ** 0.4) * (0.55 * loud) ** (0.55 * (k - 1));
    out[i] = 0.4 * sum * loud;
  }
  return reverb(filter(Sound.seconds(seconds + 0.05).add(out, 0, 1), 'lowpass', 3600, 0.7), room, 0.22);
};

export const sounds = {
  'rust-wool': { ...loop, make: scrape((hertz) => hump(1500, 1.8)(hertz) + 0.5 * hump(3800, 1.2)(hertz), 260, [900, 4200], 0.005) },
  'rust-grey': { ...loop, make: scrape((hertz) => hump(4600, 1.1)(hertz) + 0.2 * hump(1900, 0.8)(hertz), 120, [3000, 6800], 0.004) },
  'rust-cloth': { ...loop, make: scrape((hertz) => hump(560, 1.3)(hertz) + 0.25 * hump(1700, 0.5)(hertz), 24, [500, 1500], 0.008) },
  'rust-clonk-0': { loudness: -25, make: clonk(1) },
  'rust-clonk-1': { loudness: -25, make: clonk(1.05) },
  'rust-clonk-2': { loudness: -25, make: clonk(0.96) },
  'rust-scrape-0': { loudness: -27, make: onKey(2600) },
  'rust-scrape-1': { loudness: -27, make: onKey(3100) },
  'rust-scrape-2': { loudness: -27, make: onKey(3600) },
  'rust-bell-0': { loudness: -24, make: (random) => reverb(bell(523.3, random, 0.35, 2.2), room, 0.12) },
  'rust-bell-1': { loudness: -22, make: (random) => reverb(bell(523.3, random, 0.75, 2.8), room, 0.12) },
  'rust-bugle-0': { loudness: -22, mono: true, make: bugle(261.6) },
  'rust-bugle-1': { loudness: -22, mono: true, make: bugle(392) },
  'rust-bugle-2': { loudness: -22, mono: true, make: bugle(523.3) },
  'rust-bugle-3': { loudness: -22, mono: true, make: bugle(659.3) },
  /** Steam through two small holes: a tone that never quite holds, and much breath. */
  'rust-whistle': {
    ...loop,
    loudness: -29,
    make: (random) => {
      const narrow = (hertz) => hump(1480, 0.03)(hertz) * 9 + hump(1865, 0.03)(hertz) * 5;
      return shapedNoise(Sound.ring(1.6), (hertz) => narrow(hertz) + 0.45 * hump(3600, 1.5)(hertz), random, 0.9);
    },
  },
  /** A dry thread gives way by a sixth of a turn. */
  'rust-bolt': (random) => {
    const brass = [
      [620, 0.09, 1],
      [1490, 0.06, 0.6],
      [2750, 0.03, 0.3],
    ];
    const out = Sound.seconds(0.4).add(crumple(0.13, 20, random, { low: 800, high: 2600, t60: 0.007, spread: 0.2 }), 0, 0.5);
    return reverb(out.add(knock(brass, random, { attack: 0.0008 }), 0.13, 0.9), room, 0.1);
  },
  /** Wood runs in wood, and stops. */
  'rust-drawer': (random) => {
    const runs = shapedNoise(Sound.seconds(0.42), hump(420, 1.6), random, 0.8);
    runs.scale(
      keys(runs.length, [
        [0, 0],
        [0.1, 0.6],
        [0.33, 0.8],
        [0.42, 0],
      ]),
    );
    const wood = [
      [150, 0.12, 1],
      [330, 0.07, 0.6],
      [720, 0.03, 0.3],
    ];
    return reverb(
      Sound.seconds(0.8)
        .add(runs, 0, 0.8)
        .add(knock(wood, random, { attack: 0.0015 }), 0.4, 1),
      room,
      0.14,
    );
  },
};

export const heard = {
  'rust-wool': 'metal scrapes, steel wool in rust',
  'rust-grey': 'metal scrapes, steel wool on bare metal',
  'rust-cloth': 'cloth rubs, on metal',
  'rust-clonk': 'metal knocks, rusty, cannot ring',
  'rust-scrape': 'metal scrapes, short, on a small key',
  'rust-bell': 'metal rings, a hand bell, half clean and clean',
  'rust-bugle': 'metal calls, a bugle, four notes',
  'rust-whistle': 'air whistles, a kettle',
  'rust-bolt': 'metal turns, a dry thread gives way',
  'rust-drawer': 'wood slides, a drawer, and stops',
};
