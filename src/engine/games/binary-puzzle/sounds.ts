import { variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { BinaryEvent } from './sim';

const PATS = variants('mould-pat', 2);
const CREAKS = variants('beam-creak', 3);
const KALIMBA = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12];
export const BINARY_SOUNDS = [...PATS, ...CREAKS, 'back', 'tap', 'pop-soft', 'wood-block', ...variants('kalimba', KALIMBA)];

/** Clay is patted in, noughts deeper than ones; beams creak as they turn back, and ring when they come level. */
export function answer(event: BinaryEvent, { play, note, feel }: Tell) {
  if (event.what === 'laid') return;
  const { what, n } = event;
  const wild = 0.95 + 0.1 * Math.random();
  if (what === 'press') {
    if (n < 0) play('back', { volume: 0.35 });
    else play(PATS[n], { volume: 0.6, rate: (n ? 1.35 : 1) * wild });
    feel('light');
  } else if (what === 'held') play('tap', { volume: 0.3, rate: 0.8 * wild });
  else if (what === 'creak') play(CREAKS[n % 3], { volume: 0.22, rate: (0.9 + 0.03 * (n % 10)) * wild });
  else if (what === 'level') {
    note('kalimba', KALIMBA[n % KALIMBA.length], { volume: 0.4 });
    feel('soft');
  } else if (what === 'hop') play('pop-soft', { volume: 0.3, rate: 1.2 * wild });
  else if (what === 'gone') {
    // The picture: paper, and a doorbell.
    play('back', { volume: 0.4, rate: 0.7 });
    note('kalimba', 7, { volume: 0.4 });
    note('kalimba', 4, { volume: 0.3 });
  } else if (what === 'bump') play('wood-block', { volume: 0.1, rate: (0.6 + 0.05 * (n % 7)) * wild });
}
