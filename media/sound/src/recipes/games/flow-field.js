/** Wet clay and what goes over it: a wooden comb, paint that runs like wind through grass, a glass marble. */
import { filter } from '../../lib/filters.js';
import { bubble, crumple, tap } from '../../lib/grains.js';
import { strike } from '../../lib/instruments.js';
import { drift, shapedNoise, slope } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const table = { t60: 0.3, dark: 1.2, delay: 0.004, seed: 'clay table' };

export const sounds = {
  /** For as long as the comb goes. Nine teeth hold and slip in the clay, never together. */
  'clay-comb': {
    mono: true,
    repeats: true,
    loudness: -26,
    make: (random) => {
      const out = Sound.ring(1.9);
      const slips = drift(out.length, 34, random, 0.15).map((value) => Math.max(0.15, 0.7 + 0.5 * value));
      out.add(
        shapedNoise(out, slope(-4, 260, 2600), random, 1)
          .level(-26)
          .scale(slips),
      );
      out.add(crumple(1.82, 260, random, { low: 420, high: 1900, t60: 0.007, shape: () => 0.6, spread: 0 }), 0, 0.14);
      return filter(out, 'highshelf', 3600, 0.7, -8);
    },
  },
  /** For as long as threads run: gusts that come and go, and blades that touch each other. */
  'paint-runs': {
    mono: true,
    repeats: true,
    loudness: -27,
    make: (random) => {
      const out = Sound.ring(4.3);
      const gusts = drift(out.length, 1.6, random, 0.5).map((value) => Math.max(0.25, 0.8 + 0.32 * value));
      out.add(
        shapedNoise(out, slope(-5, 420, 5200), random, 1)
          .level(-26)
          .scale(gusts),
      );
      out.add(crumple(4.2, 620, random, { low: 1500, high: 5200, t60: 0.006, shape: () => 0.5, spread: 0 }), 0, 0.07);
      return out;
    },
  },
  /** Glass that rolls in a groove of clay: a low rumble that turns with it. */
  'marble-clay': {
    mono: true,
    repeats: true,
    loudness: -25,
    make: (random) => {
      const out = Sound.ring(1.6);
      const turns = drift(out.length, 11, random, 0.2).map((value) => Math.max(0.2, 0.8 + 0.4 * value));
      out.add(
        shapedNoise(out, slope(-3, 130, 900), random, 1)
          .level(-24)
          .scale(turns),
      );
      out.add(shapedNoise(out, (hertz) => Math.exp(-(((hertz - 1480) / 90) ** 2)), random, 1).level(-44));
      return out;
    },
  },
  /** The sheet comes off the table and closes: a long wet breath, and edges that are pressed together. */
  'clay-rolls': {
    mono: true,
    make: (random) => {
      const out = Sound.seconds(2.3);
      const wet = shapedNoise(Sound.seconds(1.9), slope(-5, 160, 1400), random, 1).level(-25);
      const swell = drift(wet.length, 7, random, 0.3).map((value, i) => {
        const at = i / wet.length;
        return Math.max(0, 0.8 + 0.35 * value) * Math.sin(Math.PI * at ** 0.7) ** 1.5;
      });
      out.add(wet.scale(swell));
      for (let n = 0; n < 26; n++) {
        out.add(bubble(random.logRange(180, 620), { rise: 0.1, length: 0.5 }), 1.8 * random.next() ** 0.8, 0.03 + 0.09 * random.next());
      }
      const press = [
        [170, 0.09, 1],
        [390, 0.05, 0.4],
      ].map(([hertz, t60, level]) => ({ hertz, t60, level }));
      out.add(strike(press, 0.2, random, { attack: 0.006 }), 1.75, 0.5);
      out.add(tap(random, { hertz: 640, q: 0.6, t60: 0.04, attack: 0.002 }), 1.75, 0.7);
      return reverb(filter(out, 'highshelf', 3000, 0.7, -6), table, 0.14);
    },
  },
};

export const heard = {
  'clay-comb': 'clay scrapes, wet, under a wooden comb',
  'paint-runs': 'air blows, through grass',
  'marble-clay': 'glass rolls, a marble in a groove of clay',
  'clay-rolls': 'clay squelches, a sheet is rolled up',
};
