import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { TableEvent } from './world';

const SETS = variants('china-knock', 3);
const TOCKS = variants('tile-tock', 3);
const SIGHS = variants('dog-sigh', 2);
const SHAKES = variants('dog-shake', 2);
/** Each picture has its own. */
const NOTES = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];
export const TILE_SOUNDS = [
  ...SETS,
  ...TOCKS,
  ...SIGHS,
  ...SHAKES,
  ...variants('kalimba', NOTES),
  'small-metal',
  'rustle',
  'ball-yawn',
  'back',
];

/** Glazed clay on wood: thrown it knocks, laid down it hardly does. */
export function answer(event: TableEvent, { play, note, feel }: Tell) {
  const { what } = event;
  if (what === 'lands') {
    play(another(TOCKS), { volume: 0.12 + 0.5 * event.hard, rate: about(1.15) });
    feel(event.hard > 0.6 ? 'medium' : 'light');
  } else if (what === 'lifted') {
    play(another(SETS), { volume: 0.14, rate: about(1.3) });
    feel('selection');
  } else if (what === 'clicks') {
    play(another(SETS), { volume: 0.6, rate: about(0.95) });
    note('kalimba', NOTES[event.kind % NOTES.length], { volume: 0.3 });
    feel('rigid');
  } else if (what === 'covered' || what === 'held' || what === 'full') {
    play(another(TOCKS), { volume: 0.24, rate: about(0.75) });
    feel('soft');
  } else if (what === 'back') play(another(TOCKS), { volume: 0.2, rate: about(1.3) });
  else if (what === 'strokes') {
    play('rustle', { volume: 0.16, rate: about(0.8) });
    feel('soft');
  } else if (what === 'lets go' || what === 'calm') play(another(SIGHS), { volume: 0.4, rate: about(1) });
  else if (what === 'hiccup') {
    play(SIGHS[0], { volume: 0.4, rate: 2.2 });
    feel('medium');
  } else if (what === 'wakes' || what === 'leaves') play('ball-yawn', { volume: 0.36, rate: about(0.95) });
  else if (what === 'shakes') {
    play(another(SHAKES), { volume: 0.5 });
    feel('heavy');
  } else if (what === 'tossed') play('small-metal', { volume: 0.2, rate: 1.4 });
  else if (what === 'awake') feel('success');
  else if (what === 'pat') feel('soft');
}
