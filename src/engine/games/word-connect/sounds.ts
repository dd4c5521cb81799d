import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { ConnectEvent } from './world';

/** Up the harp, as the word grows. */
const NOTES = [5, 6, 7, 8, 9, 10, 12];
const TILES = variants('tile-tock', 3);
const BITES = variants('toast-bite', 2);
const SIGHS = variants('dog-sigh', 2);
const LOOPS = variants('silk-loop', 2);

export const CONNECT_SOUNDS = [
  ...variants('harp', NOTES),
  ...TILES,
  ...BITES,
  ...SIGHS,
  ...LOOPS,
  'stone-place',
  'wood-place',
  'shoe-lace',
  'slab-turns',
  'clay-pin',
];

/** Lets an event be heard and felt: a letter is a note, a long cord a low one; on the table clay lands, on the floor wood answers. */
export function answer(event: ConnectEvent, { play, note, feel }: Tell) {
  const wild = 0.97 + 0.06 * Math.random();
  if (event.what === 'letter') {
    note('harp', NOTES[Math.min(event.place, NOTES.length - 1)], { volume: 0.5 });
    feel('selection');
  } else if (event.what === 'back') play(another(LOOPS), { volume: 0.16, rate: 1.3 * wild });
  else if (event.what === 'wound') {
    play(another(LOOPS), { volume: 0.4, rate: wild });
    feel('light');
  } else if (event.what === 'plucked') note('harp', NOTES[Math.max(0, 4 - Math.round(event.long / 45))], { volume: 0.16 });
  else if (event.what === 'slipped') {
    play('shoe-lace', { volume: 0.4, rate: wild });
    feel('soft');
  } else if (event.what === 'landed') {
    play(event.floor ? 'wood-place' : another(TILES), { volume: event.floor ? 0.5 : 0.34, rate: (0.95 + 0.03 * (event.n % 6)) * wild });
    feel('selection');
  } else if (event.what === 'there') play(another(TILES), { volume: 0.2, rate: 1.3 * wild });
  else if (event.what === 'crumb') play(another(BITES), { volume: 0.28, rate: 0.9 * wild });
  else if (event.what === 'snored' || event.what === 'wagged') play(another(SIGHS), { volume: 0.45, rate: wild });
  else if (event.what === 'turned') play('slab-turns', { volume: 0.2, rate: 1.2 * wild });
  else if (event.what === 'pressed') {
    play('clay-pin', { volume: 0.4, rate: 0.8 * wild });
    feel('rigid');
  } else if (event.what === 'usedUp') {
    [0, 2, 4, 6].forEach((n) => {
      note('harp', NOTES[n], { volume: 0.3 });
    });
    feel('success');
  }
}
