/** Dry coloured sand and glass: a bright thin rain that rings while the bottle is bare, and hisses once there is sand to fall on. */
import { filter } from '../../lib/filters.js';
import { crumple, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { drift, shapedNoise, slope } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const bottle = { t60: 0.3, dark: 0.5, delay: 0.001, seed: 'glass bottle' };

/** A slope gives way: it swells, runs and is still again. */
const slide = (seconds) => ({
  mono: true,
  make: (random) => {
    const out = Sound.seconds(seconds + 0.1);
    const run = (t) => Math.min(1, t / 0.09) * Math.max(0, 1 - t / seconds) ** 1.3;
    const flow = shapedNoise(out, slope(-2, 1200, 7000), random, 0.7).level(-28);
    out.add(flow.scale(Float32Array.from({ length: out.length }, (_, i) => run(i / RATE))));
    out.add(crumple(seconds, 160, random, { low: 2200, high: 6800, t60: 0.0022, shape: (x) => (1 - x) ** 1.2, spread: 0.2 }), 0.02, 0.06);
    return filter(out, 'highshelf', 6500, 0.7, -4);
  },
});

export const sounds = {
  /** For as long as it is poured: thousands of hard grains, never a steady noise. */
  'dry-sand': {
    mono: true,
    repeats: true,
    make: (random) => {
      const out = Sound.ring(2.2);
      const flow = drift(out.length, 12, random, 0.2).map((value) => Math.max(0.5, 1 + 0.16 * value));
      out.add(
        shapedNoise(out, slope(-1, 2200, 8200), random, 1)
          .level(-29)
          .scale(flow),
      );
      out.add(crumple(2.1, 1500, random, { low: 3000, high: 8200, t60: 0.0016, shape: () => 0.6, spread: 0 }), 0, 0.05);
      return reverb(filter(out, 'highshelf', 7000, 0.7, -5), bottle, 0.1);
    },
  },
  /** The same on bare glass, which rings. */
  'sand-on-glass': {
    mono: true,
    repeats: true,
    make: (random) => {
      const out = Sound.ring(1.8);
      for (let n = 0; n < 210; n++) {
        const high = random.logRange(2600, 6200);
        const modes = [
          [high, 0.035, 0.6],
          [1.7 * high, 0.02, 0.3],
        ];
        out.add(knock(modes, random, { wide: 0.02, attack: 0.0003 }), 1.75 * random.next(), random.range(0.1, 0.6));
      }
      out.add(shapedNoise(out, slope(-1, 2600, 8000), random, 1).level(-46));
      return reverb(out, bottle, 0.22);
    },
  },
  'sand-slide-0': slide(0.55),
  'sand-slide-1': slide(0.75),
  'sand-slide-2': slide(0.62),
  /** Cork on glass: it sticks and slips, ever higher, and is in. */
  'cork-squeak': {
    mono: true,
    make: (random) => {
      const out = Sound.seconds(0.5);
      const tone = new Float32Array(Math.round(0.2 * RATE));
      let phase = 0;
      for (let i = 0; i < tone.length; i++) {
        const x = i / tone.length;
        phase += (620 + 520 * x + 40 * Math.sin(70 * x)) / RATE;
        const saw = 2 * (phase % 1) - 1;
        tone[i] = saw * Math.sin(Math.PI * x ** 0.8) * (0.7 + 0.3 * Math.sin(190 * x));
      }
      out.add(filter(tone, 'bandpass', 1300, 0.9), 0, 0.5);
      out.add(
        knock(
          [
            [340, 0.05, 1],
            [790, 0.025, 0.5],
          ],
          random,
          { attack: 0.001 },
        ),
        0.2,
        1,
      );
      out.add(tap(random, { hertz: 1500, q: 0.6, t60: 0.02 }), 0.2, 0.6);
      return reverb(out, bottle, 0.18);
    },
  },
  /** Sand goes up through a straw. */
  'straw-sips': {
    mono: true,
    make: (random) => {
      const out = Sound.seconds(1.1);
      const breath = shapedNoise(out, slope(-2, 700, 5200), random, 1).level(-27);
      const draw = (t) => Math.min(1, t / 0.12) * Math.min(1, Math.max(0, (1 - t) / 0.15)) * (0.6 + 0.4 * t);
      out.add(breath.scale(Float32Array.from({ length: out.length }, (_, i) => draw(i / RATE))));
      out.add(crumple(0.95, 420, random, { low: 1800, high: 5200, t60: 0.0026, shape: (x) => 0.3 + x, spread: 0 }), 0.03, 0.07);
      return filter(out, 'bell', 1900, 1.2, 7);
    },
  },
};

export const heard = {
  'dry-sand': 'sand pours, on sand',
  'sand-on-glass': 'sand pours, on bare glass',
  'sand-slide': 'sand slides, a slope gives way',
  'cork-squeak': 'wood squeaks, cork in glass',
  'straw-sips': 'sand slips, up through a straw',
};
