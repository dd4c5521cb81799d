import { another, variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import type { FourEvent } from './world';

/** The four that won, each higher than the one before. */
const NOTES = [4, 6, 7, 9, 11, 12, 14];
const noteOf = (n: number) => NOTES[Math.min(n, NOTES.length - 1)];

const CLACKS = variants('disc-clack', 3);

export const FOUR_SOUNDS = [...CLACKS, 'wood-place', 'tick', 'thud', 'pop-soft', 'toast-bite-0', ...variants('kalimba', NOTES)];

type Tell = Pick<ReturnType<typeof useGame>, 'play' | 'note' | 'feel'>;

/** Lets the discs be heard and felt. */
export function answer(event: FourEvent, { play, note, feel }: Tell) {
  if (event.what === 'lift') play('tick', { volume: 0.14, rate: 1.3 });
  if (event.what === 'slide') feel('selection');
  if (event.what === 'clack') {
    // The fuller the column, the higher.
    const loud = Math.min(1, event.speed / 20);
    play(another(CLACKS), { volume: 0.12 + 0.6 * loud, rate: 0.86 + 0.085 * event.row });
    feel(event.speed > 6 ? 'rigid' : 'light');
  }
  if (event.what === 'clatter') {
    play(another(CLACKS), { volume: Math.min(0.5, 0.035 * event.speed), rate: 0.95 + 0.04 * ((event.speed * 11) % 9) });
    feel('light');
  }
  if (event.what === 'click') play('tick', { volume: 0.16, rate: 1.5 });
  if (event.what === 'notch') {
    play('wood-place', { volume: 0.3, rate: 1 + 0.07 * event.n });
    feel('medium');
  }
  if (event.what === 'nudge' || event.what === 'refuse') {
    play('thud', { volume: 0.2, rate: 1.6 });
    feel('soft');
  }
  if (event.what === 'shake') {
    play('thud', { volume: 0.45, rate: 1.8 });
    play('pop-soft', { volume: 0.4, rate: 0.8 });
    feel('medium');
  }
  if (event.what === 'eaten') {
    play('toast-bite-0', { volume: 0.6, rate: 0.85 });
    feel('medium');
  }
  if (event.what === 'pat') {
    play('thud', { volume: 0.26, rate: 1.35 + 0.2 * Math.random() });
    feel('soft');
  }
  if (event.what === 'claw') play('tick', { volume: 0.2, rate: 0.9 + 0.2 * Math.random() });
  if (event.what === 'ring') {
    note('kalimba', noteOf(event.n), { volume: 0.7 });
    feel('light');
  }
}
