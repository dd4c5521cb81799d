import { variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { PondEvent } from './sim';

/** C D E G A: whatever is played of them sounds well together. */
const NOTES = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];
export const POND_SOUNDS = variants('kalimba', NOTES);

/** Lets an event be heard and felt. */
export function answer({ what, high }: PondEvent, { note, feel }: Tell) {
  if (what === 'grown') return feel('soft');
  note('kalimba', NOTES[Math.round(high * (NOTES.length - 1))], { volume: what === 'touch' ? 0.5 : 0.18 });
}
