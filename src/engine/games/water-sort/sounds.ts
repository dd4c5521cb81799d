import { variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import type { WaterEvent } from './world';

/** Notes that sound well in any order. */
const KALIMBA = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];

export const WATER_SOUNDS = ['gulp', 'drip', 'stone-place', 'back', 'rustle', 'chime', ...variants('kalimba', KALIMBA)];

type Tell = Pick<ReturnType<typeof useGame>, 'play' | 'note' | 'feel'>;

/** Lets water and flowers be heard and felt. The fuller a glass, the higher it gulps: less air is left to sound. */
export function answer(event: WaterEvent, { play, note, feel }: Tell) {
  if (event.what === 'gulp') {
    play('gulp', { volume: 0.6, rate: 0.72 + 0.95 * event.full ** 1.3 });
    feel('soft');
  } else if (event.what === 'whole') {
    note('kalimba', KALIMBA[event.kind % KALIMBA.length], { volume: 0.55 });
    feel('medium');
  } else if (event.what === 'arrive') {
    play('drip', { volume: 0.22, rate: 0.8 + 0.4 * event.full });
  } else if (event.what === 'flower') {
    play('rustle', { volume: 0.4, rate: 1.1 });
    feel('light');
  } else if (event.what === 'turning') {
    play('chime', { volume: 0.4, rate: 0.9 });
  }
}

/** A glass is taken up, or set down on its shelf. */
export function answerLift(up: boolean, { play, feel }: Tell) {
  play('stone-place', { volume: up ? 0.16 : 0.3, rate: up ? 2.1 : 1.75 });
  feel('light');
}

/** A glass that is tapped rings, lower the more is in it. */
export function ring(full: number, { note, feel }: Tell) {
  note('kalimba', KALIMBA[Math.round((KALIMBA.length - 1) * (1 - 0.7 * full))], { volume: 0.35 });
  feel('light');
}
