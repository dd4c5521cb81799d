/** Rubber tubes: they squeak where they rub, plop when they are plugged in, and peel off porcelain. */
import { filter } from '../../lib/filters.js';
import { bubble, tap } from '../../lib/grains.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const plate = { t60: 0.25, dark: 1.2, delay: 0.003, seed: 'tubes' };

/** Rubber sticks and slips many times a second; its tone bends up and falls off. */
const squeak = (hertz, seconds, bend) => (random) => {
  const out = Sound.seconds(seconds + 0.1);
  const tone = new Float32Array(Math.round(seconds * RATE));
  let phase = 0;
  const shake = random.range(24, 34);
  for (let i = 0; i < tone.length; i++) {
    const t = i / RATE / seconds;
    phase += (2 * Math.PI * hertz * (1 + bend * Math.sin(Math.PI * t) + 0.012 * Math.sin(2 * Math.PI * shake * t * seconds))) / RATE;
    const wave = Math.sin(phase) + 0.34 * Math.sin(2 * phase + 0.4) + 0.16 * Math.sin(3 * phase);
    tone[i] = wave * Math.sin(Math.PI * t ** 0.7) ** 2 * (0.85 + 0.15 * random.gauss());
  }
  return reverb(filter(out.add(tone, 0, 0.5), 'lowpass', 2200, 0.6), plate, 0.1);
};

const plop = (hertz) => (random) => {
  const out = Sound.seconds(0.3)
    .add(bubble(hertz, { rise: 0.22, length: 0.8 }), 0.006, 1)
    .add(tap(random, { hertz: 210, q: 1.4, t60: 0.07, attack: 0.002 }), 0, 2.2)
    .add(tap(random, { hertz: 900, q: 0.8, t60: 0.012 }), 0, 0.6);
  return reverb(filter(out, 'lowpass', 2200, 0.6), plate, 0.12);
};

/** A sucker lets go of its hollow: a small hollow pop after a short tear. */
const peel = (hertz) => (random) => {
  const out = Sound.seconds(0.16);
  for (let n = 0; n < 5; n++) out.add(tap(random, { hertz: random.logRange(500, 1100), q: 1.6, t60: 0.01 }), 0.006 * n, 0.25 + 0.1 * n);
  out.add(bubble(hertz * random.range(0.97, 1.03), { rise: 0.3, length: 0.45 }), 0.03, 0.8);
  return reverb(filter(out, 'lowpass', 2400, 0.6), plate, 0.1);
};

const snap = (hertz) => (random) => {
  const out = Sound.seconds(0.4)
    .add(tap(random, { hertz: 1300, q: 0.7, t60: 0.018, attack: 0.0006 }), 0, 1.8)
    .add(tap(random, { hertz, q: 5, t60: 0.16, attack: 0.001 }), 0.002, 2.4)
    .add(tap(random, { hertz: 1.52 * hertz, q: 4, t60: 0.09 }), 0.004, 1);
  return reverb(filter(out, 'lowpass', 2600, 0.6), plate, 0.12);
};

export const sounds = {
  'tube-squeak-0': { loudness: -27, mono: true, make: squeak(640, 0.11, 0.16) },
  'tube-squeak-1': { loudness: -27, mono: true, make: squeak(720, 0.09, 0.12) },
  'tube-squeak-2': { loudness: -27, mono: true, make: squeak(585, 0.13, 0.2) },
  'tube-plop-0': { loudness: -22, mono: true, make: plop(330) },
  'tube-plop-1': { loudness: -22, mono: true, make: plop(375) },
  'tube-peels-0': { loudness: -25, mono: true, make: peel(420) },
  'tube-peels-1': { loudness: -25, mono: true, make: peel(480) },
  'tube-peels-2': { loudness: -25, mono: true, make: peel(370) },
  'tube-snaps-0': { loudness: -21, mono: true, make: snap(190) },
  'tube-snaps-1': { loudness: -21, mono: true, make: snap(214) },
};

export const heard = {
  'tube-squeak': 'rubber squeaks, tubes',
  'tube-plop': 'rubber plops, a tube is plugged in',
  'tube-peels': 'rubber peels, off porcelain',
  'tube-snaps': 'rubber snaps, a tube springs back',
};
