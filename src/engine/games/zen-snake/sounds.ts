/*
 * Turns what happens in the simulation into sounds and touches of the phone. The simulation only
 * pushes events; `answer` takes one at a time, and its `what` picks the branch. An event without a
 * branch, such as `sung` or `wake`, passes in silence.
 */
import { about } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import type { SnakeEvent } from './world';

/** Each colour has its note, so that a snake's stripes are a tune: C D E G A. */
const NOTES = [7, 8, 9, 11, 12];
/**
 * Each note is listed twice, the second time seven steps lower, which is an octave in this scale:
 * 11 brings 4 along. The sleepers murmur in that lower octave.
 */
export const SNAKE_SOUNDS = [
  ...NOTES.flatMap((note) => [`kalimba-${note}`, `kalimba-${note - 7}`]),
  'chime-2',
  'chime-4',
  'bowl-0',
  'gulp',
  'pop-soft',
  'rustle',
  'breath-out',
  'sparkle',
  'rubber-snap',
];

/** Lets an event be heard and felt. */
export function answer(event: SnakeEvent, { play, note, feel }: Pick<ReturnType<typeof useGame>, 'play' | 'note' | 'feel'>) {
  // `worth` is 3 for an apple that was ringed and 1 for any other: the big gulp is slower, deeper
  // and louder.
  if (event.what === 'bite') {
    play('gulp', { rate: about(event.worth > 1 ? 0.78 : 1), volume: event.worth > 1 ? 0.8 : 0.55 });
    feel(event.worth > 1 ? 'heavy' : 'medium');
  }
  if (event.what === 'stripe') {
    // `kind` is used as an index, so there must be a note for every kind of apple.
    note('kalimba', NOTES[event.kind], { volume: 0.42 });
    feel('selection');
  }
  if (event.what === 'hum') note('kalimba', NOTES[event.kind], { volume: 0.3 });
  if (event.what === 'murmur') note('kalimba', NOTES[event.kind] - 7, { volume: 0.16 });
  if (event.what === 'stir') {
    play('breath-out', { rate: 1.3, volume: 0.14 });
    feel('soft');
  }
  if (event.what === 'lick') {
    play('rubber-snap', { rate: 1.5, volume: 0.16 });
    feel('light');
  }
  // From 0.7 for the first kind up to 0.9 for the fifth.
  if (event.what === 'land') play('pop-soft', { rate: 0.7 + 0.05 * event.kind, volume: 0.16 });
  if (event.what === 'ring') {
    note('chime', 2, { volume: 0.2 });
    note('chime', 4, { volume: 0.16 });
    feel('rigid');
  }
  if (event.what === 'rustle') play('rustle', { rate: 1.25 + 0.2 * Math.random(), volume: 0.1 });
  if (event.what === 'longest') play('sparkle', { volume: 0.3 });
  if (event.what === 'tired') {
    play('breath-out', { volume: 0.5 });
    feel('soft');
  }
  if (event.what === 'asleep') {
    note('bowl', 0, { volume: 0.3 });
    feel('success');
  }
  if (event.what === 'glide') feel('soft');
}
