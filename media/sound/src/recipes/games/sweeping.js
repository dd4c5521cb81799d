/** A straw broom on tiles and on planks, what rolls before it, and a tin pan. */
import { filter } from '../../lib/filters.js';
import { scatter, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { drift, hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const loop = { loudness: -26, quality: 1, repeats: true, mono: true };
const kitchen = { t60: 0.35, dark: 1.3, delay: 0.005, seed: 'swept room' };

/** Long straws: a soft hush in strokes, with single ones that spring off a joint. */
const straw = (hertz, wide, joints) => (random) => {
  const out = shapedNoise(Sound.ring(1.2), hump(hertz, wide), random, 0.9);
  out.scale(drift(out.length, 9, random, 0.3).map((value) => Math.max(0.3, 1 + 0.5 * value)));
  scatter(out, random, joints, (at) =>
    out.add(tap(random, { hertz: random.logRange(0.7 * hertz, 2 * hertz), q: 1.4, t60: 0.005 }), at, 0.9 * random.next()),
  );
  return filter(out, 'lowpass', 3600, 0.6);
};

/** A few hard grains that hop over the floor. */
const grains = (hertz) => (random) => {
  const out = Sound.seconds(0.3);
  for (let n = 0; n < 6; n++)
    out.add(tap(random, { hertz: hertz * random.range(0.8, 1.4), q: 2.2, t60: 0.012 }), 0.2 * random.next() ** 1.4, random.range(0.3, 1));
  return reverb(out, kitchen, 0.08);
};

/** They slide into thin metal. */
const tin = (hertz) => (random) => {
  const out = Sound.seconds(0.4);
  for (let n = 0; n < 7; n++) {
    const body = [
      [hertz * random.range(0.9, 1.1), 0.05, 1],
      [2.3 * hertz, 0.03, 0.5],
    ];
    out.add(knock(body, random, { attack: 0.0006 }), 0.16 * random.next(), random.range(0.2, 0.8));
  }
  return reverb(filter(out, 'highshelf', 4000, 0.7, -6), kitchen, 0.1);
};

export const sounds = {
  'broom-tiles': { ...loop, make: straw(1500, 1.6, 60) },
  'broom-planks': { ...loop, make: straw(850, 1.7, 110) },
  'floor-grains-0': { loudness: -27, make: grains(2100) },
  'floor-grains-1': { loudness: -27, make: grains(2600) },
  'floor-grains-2': { loudness: -27, make: grains(1700) },
  'pan-tin-0': { loudness: -25, make: tin(760) },
  'pan-tin-1': { loudness: -25, make: tin(880) },
};

export const heard = {
  'broom-tiles': 'straw brushes, a broom on tiles',
  'broom-planks': 'straw brushes, a broom on planks',
  'floor-grains': 'sand rolls, grains on a floor',
  'pan-tin': 'metal rattles, grains into a tin pan',
};
