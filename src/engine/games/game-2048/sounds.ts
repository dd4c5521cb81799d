import { variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import type { World2048Event } from './world';

/** From the 4 up to the 4096: notes that sound well together, each lower than the one before. */
const NOTES = [14, 12, 11, 9, 8, 7, 5, 4, 2, 1, 0];
const noteOf = (power: number) => NOTES[Math.min(power - 2, NOTES.length - 1)];

export const SOUNDS_2048 = ['squish', 'thud', 'stone-place', 'rustle', 'pop-soft', 'chime', ...variants('kalimba', NOTES)];

type Tell = Pick<ReturnType<typeof useGame>, 'play' | 'note' | 'feel'>;

/** Lets the blocks be heard and felt. */
export function answer(event: World2048Event, { play, note, feel }: Tell) {
  if (event.what === 'touch') feel('selection');
  if (event.what === 'born') play('pop-soft', { volume: 0.1, rate: 1.5 });
  if (event.what === 'stop') {
    play('stone-place', { volume: 0.16, rate: 1.5 });
    feel('light');
  }
  if (event.what === 'refuse') {
    play('thud', { volume: 0.2, rate: 1.7 });
    feel('soft');
  }
  if (event.what === 'knead') {
    play('squish', { volume: 0.26, rate: 1.75 - 0.09 * event.power });
    note('kalimba', noteOf(event.power), { volume: 0.5 });
    feel(event.power > 7 ? 'medium' : 'soft');
  }
  if (event.what === 'land') {
    play('stone-place', { volume: 0.4, rate: 1.35 - 0.05 * event.power });
    feel('rigid');
    if (event.power === 9 || event.power === 11) play('chime', { volume: 0.5 });
  }
  if (event.what === 'ring') {
    note('kalimba', noteOf(event.power), { volume: 0.45 });
    feel('light');
  }
  if (event.what === 'hum') feel('selection'); // so many in a row become a thin hum
  if (event.what === 'crumble') {
    play('rustle', { volume: 0.34, rate: 1.25 - 0.04 * event.power });
    feel('soft');
  }
}
