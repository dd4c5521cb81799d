import type { CardEvent } from '../../shared/cards/world';
import type { Tell } from '../../shared/stage/useGame';
import { TURNED } from './rules';

export const PYRAMID_SOUNDS = [
  ...[0, 1, 2].flatMap((n) => [`slab-grates-${n}`, `slab-thud-${n}`]),
  'stone-place',
  'slab-sand',
  'slab-turns',
  'chamber-opens',
  'shuffle',
];

let turn = 0;

/** Stone that sticks and jumps on, sand that trickles out of its joint, and a chamber whose air is four thousand years old. */
export function answer(event: CardEvent, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const uneven = 0.92 + 0.16 * Math.random();
  if (event.what === 'land') {
    play('slab-turns', { volume: event.pile === TURNED ? 0.4 : 0.22, rate: uneven });
    feel('light');
  } else if (event.what === 'scene') {
    const { does, n } = event;
    if (does === 'touch') {
      play('slab-sand', { volume: 0.16, rate: uneven * 1.3 });
      feel('light');
    } else if (does === 'grate') {
      play(`slab-grates-${turn++ % 3}`, { volume: 0.3 * n, rate: uneven });
      feel('soft');
    } else if (does === 'fall') play('slab-sand', { volume: 0.3, rate: uneven });
    else if (does === 'thud') {
      play(`slab-thud-${turn++ % 3}`, { volume: 0.5, rate: uneven });
      feel('medium');
    } else if (does === 'open') play('chamber-opens', { volume: 0.6 });
  }
}
