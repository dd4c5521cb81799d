/** A beach: wet sand under a finger, waves that run up and drain away, and a small bird. */
import { filter } from '../../lib/filters.js';
import { bubble, crumple, tap } from '../../lib/grains.js';
import { air, drift, hump, keys, shapedNoise, slope } from '../../lib/noise.js';
import { RATE, Sound } from '../../lib/sound.js';

/** Foam: small bubbles that burst, thick at first. */
const fizz = (seconds, count, random, shape) => crumple(seconds, count, random, { low: 1800, high: 6200, t60: 0.004, shape, spread: 0.5 });

/** It rears up deep, breaks, and hisses up the sand, slower and slower. */
const comes = (seconds) => ({
  mono: true,
  quality: 2,
  loudness: -22,
  make: (random) => {
    const out = Sound.seconds(seconds + 0.5);
    const layers = [
      [hump(130, 1.5), -24, 0.32, 0.8],
      [hump(420, 1.5), -24, 0.42, 0.9],
      [hump(1200, 1.5), -27, 0.52, 1],
      [hump(3000, 1.4), -32, 0.62, 1],
    ];
    for (const [shape, level, crest, long] of layers) {
      const swell = keys(out.length, [
        [0, 0],
        [crest * seconds * 0.5, 0.35],
        [crest * seconds, 1],
        [seconds * (0.4 + 0.6 * long), 0.16],
        [seconds + 0.45, 0],
      ]);
      const ragged = drift(out.length, 7, random, 0.3);
      out.add(
        shapedNoise(out, shape, random, 0.4)
          .level(level)
          .scale(swell.map((value, i) => value * (1 + 0.2 * ragged[i]))),
      );
    }
    out.add(
      fizz(seconds * 0.62, 420, random, (x) => Math.sin(Math.PI * x ** 0.7)),
      0.4 * seconds,
      0.05,
    );
    return filter(out, 'highshelf', 3600, 0.7, -9);
  },
});

/** It drains away: a long thin breath over the sand, and bubbles that stay behind. */
const goes = (seconds) => ({
  mono: true,
  quality: 2,
  loudness: -25,
  make: (random) => {
    const out = air(
      seconds,
      [
        [0, 1500],
        [0.45 * seconds, 2300],
        [seconds, 1100],
      ],
      [
        [0, 0],
        [0.24 * seconds, 1],
        [0.6 * seconds, 0.5],
        [seconds, 0],
      ],
      random,
      { q: 0.5, tilt: -3 },
    );
    out.level(-28);
    out.add(
      fizz(seconds * 0.9, 520, random, (x) => (1 - x) ** 0.8),
      0.05,
      0.07,
    );
    for (let n = 0; n < 9; n++)
      out.add(bubble(random.logRange(500, 1300), { rise: 0.1 }), seconds * random.range(0.1, 0.8), 0.04 * random.range(0.3, 1));
    return filter(out, 'highshelf', 4200, 0.7, -8);
  },
});

/** A ripple turns over at the edge. */
const laps = (pitch) => ({
  mono: true,
  loudness: -27,
  make: (random) => {
    const out = air(
      0.9,
      [
        [0, 500 * pitch],
        [0.3, 1100 * pitch],
        [0.9, 600 * pitch],
      ],
      [
        [0, 0],
        [0.28, 1],
        [0.9, 0],
      ],
      random,
      { q: 0.6, tilt: -3 },
    ).level(-28);
    for (let n = 0; n < 6; n++)
      out.add(bubble(random.logRange(420, 1100) * pitch, { rise: 0.12 }), random.range(0.12, 0.6), 0.1 * random.range(0.3, 1));
    return out;
  },
});

/** Three short whistles that fall. */
const peep = (hertz) => ({
  mono: true,
  loudness: -27,
  make: (random) => {
    const out = Sound.seconds(0.6);
    for (const [n, at] of [0, 0.13, 0.25].entries()) {
      const note = new Float32Array(Math.round(0.085 * RATE));
      let phase = 0;
      const from = hertz * (1 - 0.05 * n) * random.range(0.99, 1.01);
      for (let i = 0; i < note.length; i++) {
        const x = i / note.length;
        phase += (2 * Math.PI * from * (1.08 - 0.2 * x)) / RATE;
        note[i] = (Math.sin(phase) + 0.08 * Math.sin(2 * phase)) * Math.sin(Math.PI * x ** 0.6) ** 1.4;
      }
      out.add(note, at, 0.5 * (1 - 0.2 * n));
    }
    return out;
  },
});

export const sounds = {
  /** For as long as a finger ploughs through wet sand: soft, full, with water between the grains. */
  'wet-sand': {
    mono: true,
    repeats: true,
    make: (random) => {
      const out = Sound.ring(1.9);
      const flow = drift(out.length, 15, random, 0.2).map((value) => Math.max(0.25, 0.85 + 0.36 * value));
      out.add(
        shapedNoise(out, slope(-4, 260, 2300), random, 1)
          .level(-27)
          .scale(flow),
      );
      const even = () => 0.6;
      out.add(crumple(1.8, 420, random, { low: 500, high: 2400, t60: 0.006, shape: even, spread: 0 }), 0, 0.12);
      for (let n = 0; n < 34; n++)
        out.add(bubble(random.logRange(700, 1900), { rise: 0.15, length: 0.5 }), 1.85 * random.next(), 0.05 * random.next());
      return filter(out, 'highshelf', 3200, 0.7, -8);
    },
  },
  'wave-comes-0': comes(3),
  'wave-comes-1': comes(3.5),
  'wave-goes-0': goes(3.8),
  'wave-goes-1': goes(4.3),
  'sea-laps-0': laps(1),
  'sea-laps-1': laps(1.2),
  'sea-laps-2': laps(0.86),
  'piper-peep-0': peep(3350),
  'piper-peep-1': peep(3650),
  /** Something small and hard is set down on sand. */
  'shell-lies': {
    mono: true,
    make: (random) =>
      Sound.seconds(0.2)
        .add(tap(random, { hertz: 2600, q: 2.2, t60: 0.03 }), 0, 0.8)
        .add(tap(random, { hertz: 900, q: 0.6, t60: 0.05, attack: 0.002 }), 0.004, 1)
        .add(crumple(0.09, 16, random, { low: 900, high: 3000, t60: 0.004 }), 0.01, 0.16),
  },
};

export const heard = {
  'wet-sand': 'sand rubs, wet, under a finger',
  'wave-comes': 'water rushes, a wave runs up',
  'wave-goes': 'water hisses, a wave drains away',
  'sea-laps': 'water laps, at a beach',
  'piper-peep': 'animal peeps, a small bird',
  'shell-lies': 'sand lands, a shell is set down',
};
