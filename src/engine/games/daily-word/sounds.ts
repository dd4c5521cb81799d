/*
 * Turns what happens in the game into sounds and vibration. Events come in one at a time; the view
 * tells which mark a turned cube has or which sign is printed, and the stage's functions play the
 * result. Where pitch follows the place in a row, it climbs from left to right.
 */
import { variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import { ELSEWHERE, LETTERS, RIGHT } from './rules';
import type { DailyWordEvent, View } from './world';

/** Notes that sound well together, from left to right. */
const KALIMBA = [4, 5, 7, 8, 9, 11, 12];

export const DAILY_WORD_SOUNDS = [
  'click-soft',
  'wood-place',
  'stone-place',
  'thud',
  'wood-block',
  'tick',
  'rustle',
  'bell-soft',
  'back',
  ...variants('kalimba', KALIMBA),
];

type Tell = Pick<ReturnType<typeof useGame>, 'play' | 'note' | 'feel'>;

/** Lets letters and cubes be heard and felt: what is right rings, what is elsewhere knocks, the rest only falls. */
export function answer(event: DailyWordEvent, { kinds, poem }: View, { play, note, feel }: Tell) {
  if (event.what === 'press') {
    play('click-soft', { volume: 0.28, rate: 1.1 });
    feel('selection');
  }
  if (event.what === 'lay') play('wood-place', { volume: 0.3, rate: 1.25 + 0.05 * (event.n % LETTERS) });
  if (event.what === 'turn') {
    const kind = kinds[event.n];
    if (kind === RIGHT) note('kalimba', KALIMBA[event.n % LETTERS], { volume: 0.55 });
    else if (kind === ELSEWHERE) play('wood-block', { volume: 0.22, rate: 0.9 + 0.05 * (event.n % LETTERS) });
    // This sounds for every turned cube, but quieter and higher for a right one, so that the note
    // stands out.
    play('stone-place', { volume: kind === RIGHT ? 0.2 : 0.34, rate: kind === RIGHT ? 1.5 : 1.15 });
    feel(kind === RIGHT ? 'rigid' : kind === ELSEWHERE ? 'light' : 'soft');
  }
  if (event.what === 'refuse') {
    play('thud', { volume: 0.3, rate: 1.6 });
    feel('soft');
  }
  if (event.what === 'leaf') play('rustle', { volume: 0.4 });
  if (event.what === 'print') {
    // A sign that is no letter has tile -1, which gives a rate of 0.79, just below the 0.85 of a
    // first letter.
    play('tick', { volume: 0.22, rate: 0.85 + 0.06 * (poem[event.n]?.tile % LETTERS) });
    feel('selection');
  }
  if (event.what === 'sign') {
    // Steps of 3 through 7 notes reach each one before any comes again: 0, 3, 6, 2, 5, 1, 4.
    note('kalimba', KALIMBA[(event.n * 3) % KALIMBA.length], { volume: 0.3 });
    feel('light');
  }
  if (event.what === 'stands') play('bell-soft', { volume: 0.35 });
}
