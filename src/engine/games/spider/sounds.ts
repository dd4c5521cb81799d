/*
 * Maps what happens to the cards and to the spider onto sounds, notes and light touches.
 * `SPIDER_SOUNDS` lists the names that `answer` draws on, so a sound used there has to be in the
 * list as well.
 */
import type { CardEvent } from '../../shared/cards/world';
import { about, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { WEB } from './rules';

const HARP = [5, 6, 7, 8, 9, 10];

export const SPIDER_SOUNDS = [
  'card-flip',
  'card-place',
  'shuffle',
  'silk-down',
  'silk-up',
  'silk-loop-0',
  'silk-loop-1',
  ...variants('harp', HARP),
  'fly-buzz-0',
  'fly-buzz-1',
  'chime-5',
  'chime-7',
];

/** Lets cards be heard and felt, and the spider at work: each loop is drawn a little tighter, each ring sounds higher. */
export function answer(event: CardEvent, { play, note, feel }: Pick<Tell, 'play' | 'note' | 'feel'>) {
  // Worked out once for the event. Loops and rolls leave it out, as their rate has to rise
  // steadily with `n`.
  const uneven = about(1);
  // One card gives volume 0.28 and rate 1.12, a run of 13 gives 0.52 and 0.88, before `uneven` is
  // applied.
  if (event.what === 'lift') {
    // More cards are heavier.
    play('card-flip', { volume: 0.26 + 0.02 * event.count, rate: uneven * (1.14 - 0.02 * event.count) });
    feel('light');
  } else if (event.what === 'land') {
    if (event.pile === WEB) return;
    play('card-place', { volume: 0.4, rate: uneven });
    feel('light');
  } else if (event.what === 'scene') {
    // What `n` counts depends on `does`: loops round a run, rings woven, or quarters of a ring for
    // a piece.
    const { does, n } = event;
    if (does === 'down') play('silk-down', { volume: 0.6, rate: uneven });
    else if (does === 'loop') {
      // Odd and even loops take turns between two recordings. The seventh plays at rate 1.32.
      play(`silk-loop-${n % 2}`, { volume: 0.5, rate: 0.9 + 0.06 * n });
      feel('light');
    } else if (does === 'roll') play('card-flip', { volume: 0.3, rate: 0.9 + 0.05 * n });
    else if (does === 'up') play('silk-up', { volume: 0.6, rate: uneven });
    else if (does === 'ring') {
      // Ring 1 takes note 5 and ring 6 takes note 10. Without the limit, rings 7 and 8 would read
      // past the end of `HARP`; they repeat its last note.
      note('harp', HARP[Math.min(HARP.length - 1, n - 1)], { volume: 0.5 });
      feel('soft');
    } else if (does === 'piece') note('harp', HARP[n - 1], { volume: 0.24 });
    else if (does === 'point') feel('light');
    else if (does === 'buzz') play(`fly-buzz-${n}`, { volume: 0.4, rate: uneven });
    else if (does === 'dew') {
      note('chime', 5, { volume: 0.35 });
      note('chime', 7, { volume: 0.3 });
    }
  }
}
