import type { CardEvent } from '../../shared/cards/world';
import { about, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { OPEN } from './rules';

/** A scale that goes on climbing as long as he does not sit down. */
const KALIMBA = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];

export const TRIPEAKS_SOUNDS = [
  'card-flip',
  'card-place',
  'shuffle',
  ...[0, 1, 2].flatMap((n) => [`hill-bell-${n}`, `snow-step-${n}`]),
  'biscuit-crumbs-0',
  'biscuit-crumbs-1',
  'wind-gust',
  ...variants('kalimba', KALIMBA),
];

/** Cards taken since one came from the stock. */
let row = 0;

/** Lets cards be heard and felt, each one of a row higher than the last; small boots, a sandwich, and three bells. */
export function answer(event: CardEvent, { play, note, feel }: Pick<Tell, 'play' | 'note' | 'feel'>) {
  const uneven = about(1);
  if (event.what === 'lift') {
    play('card-flip', { volume: 0.26, rate: uneven * 1.14 });
    feel('light');
  } else if (event.what === 'land' && event.pile === OPEN) {
    play('card-place', { volume: 0.34, rate: uneven });
    note('kalimba', KALIMBA[Math.min(KALIMBA.length - 1, row++)], { volume: 0.34 });
    feel(row > 6 ? 'soft' : 'light');
  } else if (event.what === 'land') play('card-flip', { volume: 0.18, rate: uneven * 1.2 });
  else if (event.what === 'scene') {
    const { does, n } = event;
    if (does === 'stock') row = 0;
    else if (does === 'step') play(`snow-step-${n % 3}`, { volume: 0.16, rate: uneven * 1.3 });
    else if (does === 'bite') play(`biscuit-crumbs-${n % 2}`, { volume: 0.2, rate: uneven * 1.1 });
    else if (does === 'bell') {
      play(`hill-bell-${n}`, { volume: 0.5, rate: 0.985 + 0.03 * Math.random() });
      feel('soft');
    } else if (does === 'evening') play('wind-gust', { volume: 0.2, rate: uneven * 0.7 });
    else if (does === 'view') play('wind-gust', { volume: 0.35, rate: uneven * 0.9 });
  }
}
