import { clamp } from '@/kit/numbers/random';
import { variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import { KINDS } from './fruits';
import type { FruitEvent } from './world';

/** Two that become one also play a tune: the longer the row, the higher. */
const NOTES = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];

export const FRUIT_SOUNDS = [
  'thud',
  'squish',
  'gulp',
  'drop',
  'splash',
  'pop-soft',
  'tick',
  'bell-soft',
  'win',
  'sparkle',
  'wood-place',
  'pour',
  'rustle',
  ...variants('kalimba', NOTES),
];

/** Lets an event be heard and felt: the larger the fruit, the deeper. */
export function answer(event: FruitEvent, { play, note, feel }: Pick<ReturnType<typeof useGame>, 'play' | 'note' | 'feel'>) {
  const deep = (kind: number) => clamp((30 / KINDS[kind].radius) ** 0.55, 0.5, 1.6);
  switch (event.what) {
    case 'drop':
      return feel('selection');
    case 'hit': {
      const weight = (event.speed / 800) * (0.35 + KINDS[event.kind].radius / 70);
      play('thud', { rate: 1.15 * deep(event.kind), volume: clamp(0.75 * weight, 0.05, 0.9) });
      if (weight > 0.3) feel(weight > 0.8 ? 'medium' : 'light');
      return;
    }
    case 'plop':
      play('gulp', { rate: 1.1 * deep(event.kind), volume: 0.8 });
      play('squish', { rate: 1.2 * deep(event.kind), volume: 0.35 });
      note('kalimba', NOTES[Math.min(event.row + Math.floor(event.kind / 2), NOTES.length - 1)], { volume: 0.4 });
      if (event.first) play('sparkle', { volume: 0.5 });
      return feel(event.kind > 4 ? 'heavy' : 'soft');
    case 'burst':
      play('splash', { rate: 0.8 });
      play('win', { volume: 0.5 });
      return feel('success');
    case 'swap':
      play('pop-soft', { volume: 0.4 });
      return feel('selection');
    case 'shake':
      play('rustle', { rate: 0.8, volume: 0.4 });
      return feel('medium');
    case 'brim':
      return play('bell-soft', { rate: 0.8, volume: 0.25 });
    case 'down':
      play('wood-place', { rate: 0.75 });
      return feel('heavy');
    case 'room':
      play('sparkle', { volume: 0.5 });
      return feel('light');
    case 'pour':
      return play('pour', { volume: 0.5 });
    case 'closed':
      play('wood-place', { rate: 1.5, volume: 0.5 });
      return feel('medium');
    case 'filled':
      play('win', { volume: 0.5 });
      return feel('success');
    case 'weighed':
      play(event.kilos > event.before ? 'win' : 'bell-soft', { volume: 0.6 });
      return feel('success');
    case 'pop':
      play('drop', { rate: 1.1 * deep(event.kind), volume: 0.5 });
      note('kalimba', NOTES[event.n % NOTES.length], { volume: 0.35 });
      return feel('light');
  }
}
