import { rankOf } from '../../shared/cards/deck';
import type { CardEvent } from '../../shared/cards/world';
import { about, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { isHome, TURNED } from './rules';

/** Notes that sound well in any order, from the aces to the kings. */
const KALIMBA = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];
const noteOf = (rank: number) => KALIMBA[Math.min(KALIMBA.length - 1, rank - 1)];

const FLAPS = 3;

export const KLONDIKE_SOUNDS = [
  'card-flip',
  'card-place',
  'shuffle',
  ...Array.from({ length: FLAPS }, (_, n) => `wing-flap-${n}`),
  'flock-turns',
  ...variants('kalimba', KALIMBA),
];

/** Lets cards be heard and felt: paper on cloth, a note at home, and wings. */
export function answer(event: CardEvent, { play, note, feel }: Pick<Tell, 'play' | 'note' | 'feel'>) {
  const uneven = about(1);
  if (event.what === 'lift') {
    play('card-flip', { volume: 0.3, rate: uneven * 1.1 });
    feel('light');
  } else if (event.what === 'scene') {
    // So many that they become one whirr: each second one is enough for the ear.
    if (event.n % 2) play(`wing-flap-${(event.n >> 1) % FLAPS}`, { volume: 0.5 - 0.004 * event.n, rate: 0.84 + 0.32 * Math.random() });
    if (event.n === 12) play('flock-turns', { volume: 0.6, rate: uneven });
    if (event.n % 8 === 1) feel('light');
  } else if (event.what === 'land') {
    if (isHome(event.pile)) {
      note('kalimba', noteOf(rankOf(event.card)), { volume: 0.4 });
      feel('soft');
    } else {
      play(event.pile === TURNED ? 'card-flip' : 'card-place', { volume: 0.4, rate: uneven });
      feel('light');
    }
  }
}
