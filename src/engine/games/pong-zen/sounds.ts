import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { PongEvent } from './world';

const BATS = variants('pong-bat', 3);
const TABLES = variants('pong-table', 3);
const SPLASHES = variants('basin-drop', 3);
const SPONGE = variants('foam-squash', 2);
/** What joins the evening has a note each: C D E G A C. */
const JOINS = [7, 8, 9, 11, 12, 14];
export const PONG_SOUNDS = [
  ...BATS,
  ...TABLES,
  ...SPLASHES,
  ...SPONGE,
  ...variants('kalimba', JOINS),
  'kalimba-0',
  'kalimba-4',
  'bowl-0',
  'rustle',
  'thud',
  'pop-soft',
  'sparkle',
];

let wiped = 0;
const WIPES_MS = 260;

/** Lets an event be heard and felt. */
export function answer(event: PongEvent, { play, note, feel }: Tell) {
  switch (event.what) {
    case 'tock':
      play(another(BATS), { volume: 0.5 + 0.45 * event.hard, rate: about(0.95 + 0.12 * event.hard) });
      return feel(event.hard > 0.5 ? 'medium' : 'light');
    case 'edge':
      play(another(TABLES), { volume: 0.5, rate: about(0.72) });
      return feel('rigid');
    case 'tick':
      return play(another(BATS), { volume: 0.16 + 0.3 * event.hard, rate: about(1.22) });
    case 'table':
      return play(another(TABLES), { volume: 0.4, rate: about(1) });
    case 'net':
      return play('rustle', { volume: 0.25, rate: 1.4 });
    case 'splash':
      play(another(SPLASHES), { volume: 0.5, rate: about(0.8) });
      return feel('soft');
    case 'wiped': {
      const now = Date.now();
      if (now - wiped < WIPES_MS) return;
      wiped = now;
      play(another(SPONGE), { volume: 0.2, rate: about(1.4) });
      return feel('soft');
    }
    case 'dry':
      return play('sparkle', { volume: 0.25 });
    case 'joins':
      note('kalimba', JOINS[event.sight], { volume: 0.5 });
      return feel('soft');
    case 'point':
      return note('kalimba', event.mine ? 4 : 0, { volume: 0.45 });
    case 'match':
      play(BATS[0], { volume: 0.5, rate: 0.8 });
      return feel('medium');
    case 'fetched':
      return play('pop-soft', { volume: 0.3, rate: 1.4 });
    case 'strains':
      return feel('soft');
    case 'unfolds':
      play('rustle', { volume: 0.2, rate: 0.8 });
      return feel('medium');
    case 'rises':
      note('bowl', 0, { volume: 0.4 });
      return feel('success');
    case 'stands':
      return play('sparkle', { volume: 0.2 });
  }
}
