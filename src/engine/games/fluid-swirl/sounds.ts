import { variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { SwirlEvent } from './syrup';

/** C D E G A over an octave and a half, as speeds of one note. */
const SCALE = [0, 2, 4, 7, 9, 12, 14, 16].map((half) => 2 ** ((half - 5) / 12));
const WHOLE = [5, 7, 9];

export const SWIRL_SOUNDS = ['syrup-note-0', 'syrup-back-0', ...variants('harp', WHOLE)];

const rateAt = (high: number) => SCALE[Math.round(high * (SCALE.length - 1))];

/** Lets an event be heard and felt: high up in the dish is a high note, and what was played comes back backwards. */
export function answer(event: SwirlEvent, { play, note, feel }: Tell) {
  switch (event.what) {
    case 'note':
      return play('syrup-note-0', { rate: rateAt(event.high), volume: 0.24 + 0.08 * Math.random() });
    case 'echo':
      return play('syrup-back-0', { rate: rateAt(event.high), volume: 0.26 });
    case 'forgets':
      play('syrup-note-0', { rate: SCALE[0] / 2, volume: 0.5 });
      return feel('soft');
    case 'turns':
      return feel('soft');
    case 'whole':
      for (const n of WHOLE) note('harp', n, { volume: 0.3 });
      return feel('success');
  }
}
