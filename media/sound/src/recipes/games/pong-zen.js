/** A hollow ball: on rubber over wood, and on a wooden table. */
import { filter } from '../../lib/filters.js';
import { knock, touch } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';
import { Sound } from '../../lib/sound.js';

const terrace = { t60: 0.3, dark: 1.6, delay: 0.009, seed: 'terrace over a lake' };

/** The thin shell rings for a moment; what it meets gives the tock its depth. */
const ball = (shell, below, soft) => (random) => {
  const body = [
    [shell, 0.05, 0.8 * (1 - soft) + 0.3],
    [1.7 * shell, 0.025, 0.35 * (1 - soft)],
    [below, 0.07, 0.6 + 0.5 * soft],
    [2.4 * below, 0.04, 0.3],
  ];
  const out = Sound.seconds(0.24)
    .add(knock(body, random, { attack: 0.0008 + 0.0014 * soft, wide: 0.06 }))
    .add(touch(random, { hertz: 2600 - 900 * soft, t60: 0.006, level: 0.25 }));
  return reverb(filter(out, 'lowpass', 6200 - 2600 * soft, 0.6), terrace, 0.12);
};

export const sounds = {
  ...Object.fromEntries(
    [430, 455, 410].map((below, n) => [`pong-bat-${n}`, { loudness: -22, quality: 2, make: ball(1180 + 40 * n, below, 0.7) }]),
  ),
  ...Object.fromEntries(
    [620, 655, 596].map((below, n) => [`pong-table-${n}`, { loudness: -23, quality: 2, make: ball(1520 + 50 * n, below, 0.2) }]),
  ),
};

export const heard = {
  'pong-bat': 'plastic bounces, a hollow ball on a bat',
  'pong-table': 'plastic bounces, a hollow ball on a wooden table',
};
