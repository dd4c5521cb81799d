/** Fingertips on the steel between the notes of a handpan: the shell knocks, and the air in it answers. */
import { knock, touch } from '../../lib/instruments.js';
import { reverb } from '../../lib/reverb.js';

const tock = (pitch) => (random) => {
  const out = knock(
    [
      [88 * pitch, 0.2, 0.5],
      [236 * pitch, 0.11, 1],
      [418 * pitch, 0.09, 0.7],
      [690 * pitch, 0.07, 0.4],
      [1130 * pitch, 0.05, 0.3],
      [1870 * pitch, 0.03, 0.16],
    ],
    random,
  );
  out.add(touch(random, { hertz: 1500, t60: 0.012, level: 0.2 }), 0);
  return reverb(out, { t60: 0.5, dark: 1.1, seed: 'quiet room' }, 0.1);
};

export const sounds = { 'steel-tock-0': tock(1), 'steel-tock-1': tock(1.14), 'steel-tock-2': tock(0.9) };

export const heard = {
  'steel-tock': 'metal taps, fingertips on a hollow shell',
};
