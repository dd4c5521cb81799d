/** Squares of enamel on fired clay: small, hard, a little hollow; a pin of wood; and enamel that runs together. */
import { filter } from '../../lib/filters.js';
import { crumple, tap } from '../../lib/grains.js';
import { knock } from '../../lib/instruments.js';
import { hump, shapedNoise } from '../../lib/noise.js';
import { reverb } from '../../lib/reverb.js';
import { RATE, Sound } from '../../lib/sound.js';

const board = { t60: 0.2, dark: 1.4, delay: 0.003, seed: 'enamel board' };

/** The square meets its hollow, and the clay below answers. */
const click = (pitch) => (random) => {
  const body = [
    [640 * pitch, 0.03, 0.8],
    [1480 * pitch, 0.036, 1],
    [2900 * pitch, 0.018, 0.4],
    [4300 * pitch, 0.01, 0.16],
  ];
  const out = Sound.seconds(0.14)
    .add(knock(body, random, { attack: 0.0005 }), 0, 1)
    .add(tap(random, { hertz: 2600 * pitch, q: 0.8, t60: 0.004 }), 0, 0.4)
    .add(knock(body, random, { attack: 0.0006 }), 0.022, 0.16);
  return reverb(filter(out, 'highshelf', 5200, 0.7, -5), board, 0.09);
};

export const sounds = {
  'enamel-click-0': click(1),
  'enamel-click-1': click(1.035),
  'enamel-click-2': click(0.97),
  /** Lifted out by a nail: first the nail, then the square that lets go. */
  'enamel-out': (random) => {
    const out = Sound.seconds(0.16)
      .add(tap(random, { hertz: 1500, q: 0.7, t60: 0.008 }), 0, 0.5)
      .add(
        knock(
          [
            [900, 0.026, 1],
            [2050, 0.02, 0.6],
          ],
          random,
          { attack: 0.0012 },
        ),
        0.02,
        0.7,
      );
    return reverb(filter(out, 'highshelf', 4500, 0.7, -6), board, 0.1);
  },
  /** Wood in a tight hole. */
  'clay-pin': (random) => {
    const out = Sound.seconds(0.14)
      .add(
        knock(
          [
            [420, 0.03, 1],
            [1060, 0.018, 0.5],
          ],
          random,
          { attack: 0.0012 },
        ),
        0.01,
        1,
      )
      .add(crumple(0.03, 10, random, { low: 900, high: 2400, t60: 0.003, shape: (x) => 1 - x, spread: 0.2 }), 0, 0.3);
    return reverb(out, board, 0.08);
  },
  /** Many small squares become one thing: thick glass that flows, lower and lower, and rests in a soft chord. */
  'enamel-runs': (random) => {
    const seconds = 1.9;
    const out = shapedNoise(Sound.seconds(seconds), hump(620, 1.1), random, 0.6);
    const turn = (2 * Math.PI) / RATE;
    const phase = [0, 0, 0];
    for (let i = 0; i < out.length; i++) {
      const t = i / RATE;
      const flows = Math.min(1, t / 0.35) * Math.max(0, 1 - t / seconds) ** 1.5;
      let tone = 0;
      [262, 392, 523].forEach((hertz, n) => {
        phase[n] += turn * hertz * (1 + 0.35 * Math.exp(-3.2 * t));
        tone += Math.sin(phase[n]) * (0.34 - 0.07 * n) * (0.85 + 0.15 * Math.sin(5 * t + n));
      });
      const wet = flows * (0.16 * (0.7 + 0.3 * Math.sin(23 * t + 4 * Math.sin(3 * t))));
      out.left[i] = wet * out.left[i] + flows * tone * 0.5;
      out.right[i] = wet * out.right[i] + flows * tone * 0.5;
    }
    return reverb(filter(out, 'lowpass', 3200, 0.7), { ...board, t60: 1.1 }, 0.25);
  },
};

export const heard = {
  'enamel-click': 'clay clicks, a square of enamel',
  'enamel-out': 'clay clicks, a square is lifted out',
  'clay-pin': 'wood sticks, a pin in a tight hole',
  'enamel-runs': 'glass melts, ends in a soft chord',
};
