import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { BulbEvent } from './sim';

const CLINK = variants('bulb-clink', 2);
const WHEEL = variants('strip-wheel', 2);
const CRUMBS = variants('biscuit-crumbs', 2);
/** Each lamp has a note of its own for the picture that it knows. */
const NOTES = [0, 1, 2, 4, 5, 7, 8];

export const LAMP_SOUNDS = [
  ...variants('cord-click', 2),
  ...CLINK,
  ...WHEEL,
  ...CRUMBS,
  ...variants('kalimba', [...NOTES, 11]),
  'moth-wings',
  'cloth-lift',
];

export function answer(event: BulbEvent, { play, note, feel }: Pick<Tell, 'play' | 'note' | 'feel'>) {
  switch (event.what) {
    case 'click':
      play(event.on ? 'cord-click-0' : 'cord-click-1', { volume: 0.55 + 0.4 * event.hard, rate: about(0.96 + 0.015 * event.bulb) });
      return feel('medium');
    case 'clink':
      return play(another(CLINK), { volume: 0.15 + 0.6 * event.hard, rate: about(1) });
    case 'slip':
      play('cloth-lift', { volume: 0.2, rate: about(1.5) });
      return feel('light');
    case 'joined':
      note('kalimba', NOTES[event.bulb], { volume: 0.22 });
      if (event.stands) note('kalimba', 11, { volume: 0.16 });
      return feel('soft');
    case 'lifted':
    case 'seats':
      play(another(CLINK), { volume: 0.3, rate: about(0.85) });
      return feel('light');
    case 'turns':
      play(another(WHEEL), { volume: 0.7, rate: about(0.75) });
      return feel('selection');
    case 'fits':
      play('cord-click-1', { volume: 0.5, rate: about(1.2) });
      return feel('medium');
    case 'flutters':
      return play('moth-wings', { volume: 0.3, rate: about(1) });
    case 'nibbles':
      return play(another(CRUMBS), { volume: 0.16, rate: about(1.2) });
    case 'dark':
      return event.night && feel('success');
  }
}
