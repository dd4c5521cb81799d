/** A snow globe: water behind thick glass, a fingernail on it, and snow that is stepped on or slips off a roof. */
import { filter, sweep } from '../../lib/filters.js';
import { tap } from '../../lib/grains.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

/** Small, full of water, and closed. */
const inside = { t60: 0.5, dark: 2.6, delay: 0.0016, seed: 'globe' };
const bell = (t, from, to) => (t <= from || t >= to ? 0 : Math.sin((Math.PI * (t - from)) / (to - from)) ** 2);

/** Water that is swept round behind glass: one hears no splash, only a deep rush that turns. */
const swirl = (turns, seconds, seed) => (random) => {
  const out = Sound.seconds(seconds);
  const rush = new Float32Array(out.length);
  for (let i = 0; i < rush.length; i++) {
    const t = i / RATE;
    const pace = Math.exp(-2.1 * t);
    const round = 0.62 + 0.38 * Math.sin(2 * Math.PI * turns * t * (0.6 + 0.4 * pace) + seed);
    rush[i] = random.gauss() * Math.min(1, t / 0.05) * (0.9 * pace * round + 0.1 * bell(t, 0, seconds));
  }
  const high = new Float32Array(rush.length);
  for (let i = 0; i < high.length; i++) {
    const t = i / RATE;
    high[i] = 190 + 620 * Math.exp(-2.6 * t) * (0.7 + 0.3 * Math.sin(2 * Math.PI * turns * t + seed));
  }
  sweep(rush, 'lowpass', high, 1.3);
  filter(rush, 'highpass', 110);
  out.add(rush, 0, 1);
  // flakes and glitter tick against the glass
  for (let n = 0; n < 26; n++) {
    const t = 0.04 + 0.8 * seconds * random.next() ** 2;
    out.add(tap(random, { hertz: random.logRange(1700, 3600), q: 3, t60: 0.012 }), t, 0.05 * random.next() * (1 - t / seconds));
  }
  return reverb(filter(out, 'lowpass', 3200, 0.6), inside, 0.2);
};

/** A nail on glass with water behind it: hard, but it does not ring. */
const tock = (hertz) => (random) => {
  const out = Sound.seconds(0.3);
  const ring = new Float32Array(Math.round(0.2 * RATE));
  for (let i = 0; i < ring.length; i++) {
    const t = i / RATE;
    ring[i] =
      (Math.sin(2 * Math.PI * hertz * t) * Math.exp(-62 * t) +
        0.5 * Math.sin(2 * Math.PI * 2.37 * hertz * t) * Math.exp(-110 * t) +
        0.22 * Math.sin(2 * Math.PI * 4.1 * hertz * t) * Math.exp(-170 * t)) *
      Math.min(1, t / 0.0006);
  }
  out.add(ring, 0, 0.8).add(tap(random, { hertz: 3400, q: 0.8, t60: 0.006 }), 0, 0.7);
  return reverb(out, inside, 0.1);
};

/** Dry snow creaks: hundreds of grains break, first few, then many at once. */
const crunch = (seconds, many, low, high) => (random) => {
  const out = Sound.seconds(seconds + 0.08);
  for (let n = 0; n < many; n++) {
    const t = seconds * (1 - Math.sqrt(1 - 0.98 * random.next()) * 0.9);
    const loud = (0.3 + 0.7 * random.next()) * Math.sin((Math.PI * (t + 0.01)) / (seconds + 0.02));
    out.add(tap(random, { hertz: random.logRange(low, high), q: 1.6, t60: 0.005 + 0.008 * random.next() }), t, loud);
  }
  return reverb(filter(out, 'lowpass', 4200, 0.6), inside, 0.06);
};

/** A soft load that slides, and lands all at once. */
const slip = (lands) => (random) => {
  const out = Sound.seconds(0.8);
  const slide = new Float32Array(Math.round((lands + 0.05) * RATE));
  for (let i = 0; i < slide.length; i++) slide[i] = random.gauss() * (i / slide.length) ** 1.6 * Math.min(1, (slide.length - i) / 900);
  filter(slide, 'bandpass', 1500, 0.6);
  out.add(slide, 0, 0.35);
  out.add(tap(random, { hertz: 170, q: 0.8, t60: 0.16, attack: 0.008 }), lands, 5);
  out.add(tap(random, { hertz: 700, q: 0.7, t60: 0.09, attack: 0.004 }), lands, 1.6);
  for (let n = 0; n < 40; n++) {
    out.add(tap(random, { hertz: random.logRange(900, 2600), q: 1.5, t60: 0.01 }), lands + 0.3 * random.next() ** 2, 0.16 * random.next());
  }
  return reverb(filter(out, 'lowpass', 3000, 0.6), inside, 0.08);
};

const makers = {
  'globe-swirl-0': swirl(1.7, 1.7, 0),
  'globe-swirl-1': swirl(2.2, 1.5, 1.9),
  'globe-swirl-2': swirl(1.4, 1.9, 3.6),
  'glass-tock-0': tock(1080),
  'glass-tock-1': tock(1190),
  'glass-tock-2': tock(1010),
  'snow-step-0': crunch(0.11, 90, 900, 3000),
  'snow-step-1': crunch(0.13, 100, 800, 2700),
  'snow-step-2': crunch(0.1, 80, 1000, 3300),
  'snow-slip-0': slip(0.2),
  'snow-slip-1': slip(0.27),
};

export const sounds = Object.fromEntries(Object.entries(makers).map(([name, make]) => [name, { make, mono: true }]));

export const heard = {
  'globe-swirl': 'water flows, swirls behind thick glass',
  'glass-tock': 'glass knocks, a fingernail',
  'snow-step': 'snow steps, crunches',
  'snow-slip': 'snow slips, off a roof',
};
