/** A padlock of enamelled iron: marbles in their sockets, pins that fall inside, sugar in an hourglass, and a peppermint. */
import { filter } from '../../lib/filters.js';
import { scatter, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const inside = { t60: 0.28, dark: 1.2, delay: 0.002, seed: 'padlock' };

/** Glass meets a hollow of bone: hard, round, and it settles. */
const sets = (pitch) => (random) => {
  const body = [
    [980 * pitch, 0.03, 0.8],
    [2350 * pitch, 0.045, 1],
    [4700 * pitch, 0.02, 0.25],
  ];
  const hit = () => knock(body, random, { attack: 0.0006 });
  const out = Sound.seconds(0.26).add(hit(), 0, 1).add(hit(), 0.055, 0.3).add(hit(), 0.088, 0.14);
  return reverb(filter(out, 'highshelf', 5000, 0.7, -6), inside, 0.1);
};

/** A thick pin falls into its slot; the whole body answers. */
const clack = (pitch) => (random) => {
  const body = [
    [142 * pitch, 0.13, 1],
    [331 * pitch, 0.1, 0.8],
    [706 * pitch, 0.06, 0.45],
    [1490 * pitch, 0.03, 0.25],
  ];
  const out = Sound.seconds(0.4)
    .add(knock(body, random, { attack: 0.0012 }), 0, 1)
    .add(tap(random, { hertz: 1300, q: 0.7, t60: 0.008 }), 0, 0.4)
    .add(knock(body, random, { attack: 0.0012 }), 0.075, 0.14);
  return reverb(filter(out, 'lowpass', 3600, 0.7), inside, 0.16);
};

/** A thin one: hardly more than a fingernail. */
const tick = (pitch) => (random) => {
  const body = [
    [1650 * pitch, 0.03, 0.7],
    [3150 * pitch, 0.035, 1],
    [5200 * pitch, 0.014, 0.2],
  ];
  const out = Sound.seconds(0.2)
    .add(knock(body, random, { attack: 0.0005 }), 0, 1)
    .add(knock(body, random, { attack: 0.0005 }), 0.042, 0.2);
  return reverb(filter(out, 'highshelf', 5200, 0.7, -6), inside, 0.12);
};

export const sounds = {
  'marble-sets-0': sets(1),
  'marble-sets-1': sets(1.06),
  'marble-sets-2': sets(0.95),
  'pin-clack-0': clack(1),
  'pin-clack-1': clack(1.05),
  'pin-tick-0': tick(1),
  'pin-tick-1': tick(1.07),
  /** Steel slides in its hole, and sticks now and then. */
  'bow-creaks': (random) => {
    const out = shapedNoise(Sound.seconds(0.26), hump(1250, 2.2), random, 0.4);
    for (let i = 0; i < out.length; i++) {
      const x = i / out.length;
      const level = 0.4 * Math.sin(Math.PI * x) * (0.6 + 0.4 * Math.sin(150 * x + 6 * Math.sin(9 * x)));
      out.left[i] *= level;
      out.right[i] *= level;
    }
    return reverb(out, inside, 0.14);
  },
  /** It falls back into its holes. */
  'bow-snaps': (random) => {
    const body = [
      [410, 0.05, 1],
      [1120, 0.07, 0.7],
      [2560, 0.05, 0.35],
    ];
    const out = Sound.seconds(0.3)
      .add(knock(body, random, { attack: 0.0008 }), 0, 1)
      .add(knock(body, random, { attack: 0.0008 }), 0.03, 0.4);
    return reverb(filter(out, 'highshelf', 4500, 0.7, -6), inside, 0.14);
  },
  /** The spring lets go, and the bow rings as it swings aside. */
  'lock-springs': (random) => {
    const out = Sound.seconds(1.1)
      .add(clack(0.9)(random), 0, 0.9)
      .add(
        knock(
          [
            [784, 0.7, 0.8],
            [1176, 0.55, 0.5],
            [1568, 0.4, 0.34],
            [2637, 0.2, 0.14],
          ],
          random,
          { attack: 0.003 },
        ),
        0.05,
        0.6,
      );
    scatter(
      out,
      random,
      16,
      (at) => at < 0.3 && out.add(tap(random, { hertz: random.logRange(1200, 2600), q: 2, t60: 0.012 }), 0.06 + at, 0.12),
    );
    return reverb(out, { ...inside, t60: 0.7 }, 0.2);
  },
  /** Hundreds of sugar pearls through a narrow neck, fewer and fewer. */
  'sugar-runs': (random) => {
    const out = Sound.seconds(2.2);
    for (let n = 0; n < 520; n++) {
      const at = 1.9 * random.next() ** 1.5;
      out.add(tap(random, { hertz: random.logRange(2200, 5200), q: 3, t60: 0.004 }), at, 0.25 + 0.3 * random.next());
    }
    return reverb(filter(out, 'highshelf', 5000, 0.7, -7), { ...inside, t60: 0.2 }, 0.1);
  },
  /** A hard sweet that rocks on felt. */
  'mint-rocks': (random) => {
    const body = [
      [520, 0.03, 1],
      [1340, 0.024, 0.5],
    ];
    const out = Sound.seconds(0.9);
    [0, 0.19, 0.36, 0.51, 0.64].forEach((at, n) => out.add(knock(body, random, { attack: 0.003 }), at, 0.8 * 0.66 ** n));
    return reverb(filter(out, 'lowpass', 3000, 0.7), inside, 0.08);
  },
};

export const heard = {
  'marble-sets': 'glass lands, a marble in its socket',
  'pin-clack': 'metal knocks, a pin in a lock',
  'pin-tick': 'metal clicks, a pin in a lock',
  'bow-creaks': 'metal creaks, steel in its hole',
  'bow-snaps': 'metal snaps, a padlock shuts',
  'lock-springs': 'metal springs, a padlock opens',
  'sugar-runs': 'sugar pours, pearls through a narrow neck',
  'mint-rocks': 'sugar rocks, a hard sweet on felt',
};
