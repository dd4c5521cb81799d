import type { CardEvent } from '../../shared/cards/world';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { TURNED } from './rules';

/** One for each row, from the river up to the sun. */
const HARP = [5, 6, 7, 8, 9, 10];

const GRATES = variants('slab-grates', 3);
const THUDS = variants('slab-thud', 3);
export const PYRAMID_SOUNDS = [
  ...GRATES,
  ...THUDS,
  'stone-place',
  'slab-sand',
  'slab-turns',
  'chamber-opens',
  'splash',
  ...variants('harp', HARP),
  'shuffle',
];

/** Stone that sticks and jumps on, sand that trickles out of its joint, and a chamber whose air is four thousand years old. */
export function answer(event: CardEvent, { play, note, feel }: Pick<Tell, 'play' | 'note' | 'feel'>) {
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
      play(another(GRATES), { volume: 0.3 * n, rate: uneven });
      feel('soft');
    } else if (does === 'fall') play('slab-sand', { volume: 0.3, rate: uneven });
    else if (does === 'thud') {
      play(another(THUDS), { volume: 0.5, rate: uneven });
      feel('medium');
    } else if (does === 'wake') {
      note('harp', HARP[n - 1], { volume: 0.4 });
      if (n === 1) play('splash', { volume: 0.2, rate: 1.3 });
    } else if (does === 'peer') play('stone-place', { volume: 0.3, rate: 0.8 * uneven });
    else if (does === 'open') play('chamber-opens', { volume: 0.6 });
  }
}
