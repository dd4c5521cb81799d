import { rankOf } from '../../shared/cards/deck';
import type { CardEvent } from '../../shared/cards/world';
import { about, variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import { isCell, isHome } from './rules';

/** Notes that sound well in any order, from the aces to the kings. */
const KALIMBA = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];
const noteOf = (rank: number) => KALIMBA[Math.min(KALIMBA.length - 1, rank - 1)];

export const FREECELL_SOUNDS = ['card-flip', 'card-place', 'wood-place', 'shuffle', 'tick', 'bell-soft', ...variants('kalimba', KALIMBA)];

/** Lets cards be heard and felt: paper on cloth, a knock on the shelf, a note at home. */
export function answer(event: CardEvent, { play, note, feel }: Pick<ReturnType<typeof useGame>, 'play' | 'note' | 'feel'>) {
  const uneven = about(1);
  if (event.what === 'lift') {
    play('card-flip', { volume: event.tired > 0.5 ? 0.6 : 0.3, rate: uneven * (event.tired > 0.5 ? 1.3 : 1.1) });
    feel(event.tired > 0.5 ? 'rigid' : 'light');
  }
  if (event.what !== 'land') return;
  if (isHome(event.pile)) {
    note('kalimba', noteOf(rankOf(event.card)), { volume: 0.4 });
    feel('soft');
  } else if (isCell(event.pile)) {
    play('wood-place', { volume: 0.55, rate: uneven });
    feel('rigid');
  } else {
    play('card-place', { volume: 0.4, rate: uneven });
    feel('light');
  }
}
