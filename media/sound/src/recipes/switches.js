/** Switches on a wall, each kind to be told with closed eyes; what runs over teeth; and what hums when lamps are on. */
import { filter } from '../lib/filters.js';
import { tap } from '../lib/grains.js';
import { knock } from '../lib/instruments.js';
import { reverb } from '../lib/reverb.js';
import { RATE, Sound } from '../lib/sound.js';

const wall = { t60: 0.3, dark: 1.3, delay: 0.003, seed: 'wall' };

/** One blow on a part of a switch, heard as from one place. */
const hit = (rows, random, attack = 0.0008) => knock(rows, random, { attack, wide: 0.06 });

/** The spring lets go, and a moment later the switch strikes its stop: [seconds, force] for each blow. */
const blows = (seconds, rows, moments, random, attack) => {
  const out = Sound.seconds(seconds);
  for (const [at, force] of moments) out.add(hit(rows, random, attack), at, force);
  return out;
};

/** In the order of the kinds: lever, rocker, slide, button, knob, knife switch. */
const clacks = {
  // A steel bat with a spring behind it, which rings on for a moment.
  'switch-clack-0': (random) => {
    const steel = [
      [310, 0.03, 0.45],
      [1180, 0.035, 0.9],
      [1960, 0.075, 0.5],
      [3120, 0.06, 0.3],
    ];
    return reverb(
      blows(
        0.18,
        steel,
        [
          [0, 0.45],
          [0.017, 1],
        ],
        random,
      ),
      wall,
      0.1,
    );
  },
  // A hollow plastic paddle: dry and round.
  'switch-clack-1': (random) => {
    const shell = [
      [420, 0.035, 0.8],
      [760, 0.03, 1],
      [1490, 0.014, 0.4],
      [2600, 0.006, 0.2],
    ];
    return reverb(
      blows(
        0.15,
        shell,
        [
          [0, 0.3],
          [0.026, 1],
        ],
        random,
      ),
      wall,
      0.12,
    );
  },
  // Runs over its ribs, and stops with a small dry knock.
  'switch-clack-2': (random) => {
    const out = Sound.seconds(0.17);
    for (let rib = 0; rib < 6; rib++) out.add(tap(random, { hertz: 1500 + 90 * rib, q: 1.6, t60: 0.006 }), 0.0105 * rib, 0.3 + 0.05 * rib);
    const stop = [
      [560, 0.02, 0.7],
      [1650, 0.016, 0.8],
      [2900, 0.008, 0.4],
    ];
    return reverb(filter(out.add(hit(stop, random), 0.066, 1.3), 'highshelf', 4000, 0.7, -9), wall, 0.08);
  },
  // A soft cap on rubber, with a small dome of metal that gives way under it.
  'switch-clack-3': (random) => {
    const rubber = [
      [215, 0.05, 1],
      [370, 0.035, 0.6],
    ];
    const dome = [
      [1350, 0.012, 0.4],
      [2250, 0.008, 0.22],
    ];
    return reverb(
      Sound.seconds(0.17)
        .add(hit(rubber, random, 0.003), 0.008, 1)
        .add(hit(dome, random), 0, 0.7),
      wall,
      0.08,
    );
  },
  // A heavy knob falls into its last notch.
  'switch-clack-4': (random) => {
    const notch = [
      [290, 0.045, 0.9],
      [640, 0.05, 0.8],
      [1020, 0.06, 0.5],
      [2420, 0.014, 0.35],
    ];
    return reverb(
      blows(
        0.17,
        notch,
        [
          [0, 1],
          [0.041, 0.25],
        ],
        random,
      ),
      wall,
      0.1,
    );
  },
  // Two copper blades bite into their jaws, and the whole plate answers.
  'switch-clack-5': (random) => {
    const copper = [
      [730, 0.16, 0.6],
      [1130, 0.22, 0.5],
      [1870, 0.16, 0.35],
      [2790, 0.1, 0.2],
    ];
    const plate = [
      [118, 0.14, 1],
      [203, 0.11, 0.8],
      [342, 0.07, 0.6],
    ];
    const out = blows(
      0.42,
      copper,
      [
        [0, 0.5],
        [0.013, 0.6],
        [0.034, 0.8],
      ],
      random,
    );
    return reverb(out.add(hit(plate, random, 0.002), 0.032, 1.5), wall, 0.16);
  },
};

const TICKS = 12;

const loops = {
  /** Twenty-four teeth a second, none like the last: played faster or slower, it follows the hand. */
  'ratchet-purr': (random) => {
    const out = Sound.ring(0.5);
    for (let tick = 0; tick < TICKS; tick++) {
      const tooth = [
        [640, 0.016, 0.4],
        [1500, 0.014, 1],
        [2700, 0.008, 0.3],
      ];
      out.add(hit(tooth, random, 0.0006), (0.5 * tick) / TICKS + random.range(0, 0.003), random.range(0.8, 1.1));
    }
    return out;
  },
  /** Lamps behind a wall: a warm chord over one low tone, each part breathing at its own pace. Whole turns close the ring. */
  'lamp-hum': () => {
    const out = Sound.ring(2);
    const parts = [
      [98, 0.5],
      [196, 1],
      [294, 0.5],
      [392, 0.42],
      [494, 0.16],
      [588, 0.12],
    ];
    const hum = new Float32Array(out.length);
    for (const [index, [hertz, level]] of parts.entries()) {
      for (const [aside, share] of [
        [0, 0.65],
        [index % 2 ? 1 : 2, 0.35],
      ]) {
        const turn = (2 * Math.PI * (Math.round((hertz * hum.length) / RATE) + aside)) / hum.length;
        for (let i = 0; i < hum.length; i++) hum[i] += share * level * Math.sin(turn * i + index);
      }
    }
    return filter(out.add(hum, 0, 0.2), 'lowpass', 900, 0.6);
  },
};

const group = (recipes, loudness, options) =>
  Object.entries(recipes).map(([name, make]) => ({ name, folder: 'sfx', loudness, ...options, make }));

export const switches = [...group(clacks, -21, { quality: 2 }), ...group(loops, -23, { quality: 1, repeats: true })];

export const heard = {
  'switch-clack': 'plastic clicks, switches, one of each kind',
  'ratchet-purr': 'plastic clicks, a ratchet, 24 teeth a second',
  'lamp-hum': 'machine hums, lamps behind a wall',
};
