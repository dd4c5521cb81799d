import { clamp } from '@/kit/numbers/random';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { BalloonEvent } from './world';

const BURSTS = variants('balloon-burst', 3);
const BLUBBERS = variants('balloon-blubber', 2);
const SQUEAKS = variants('tube-squeak', 3);
const YAPS = variants('dachshund-yap', 3);

export const BALLOON_SOUNDS = [
  ...BURSTS,
  ...BLUBBERS,
  ...SQUEAKS,
  ...YAPS,
  'balloon-sigh',
  'rubber-snap',
  'pool-bump',
  'cork-squeak',
  'wood-block',
  'sparkle',
];

/** Lets an event be heard and felt. A large one is deep, a tight one bright; none is louder than a clap. */
export function answer(event: BalloonEvent, { play, feel }: Tell) {
  switch (event.what) {
    case 'burst':
      play(another(BURSTS), { rate: about(1.34 - 0.36 * event.size + 0.12 * event.tight), volume: 0.45 + 0.35 * clamp(event.size, 0, 1) });
      return feel(event.size > 0.75 ? 'medium' : 'light');
    case 'sigh':
      play('balloon-sigh', { rate: about(1.3 - 0.3 * event.size), volume: 0.5 });
      return feel('soft');
    case 'blubber':
      play(another(BLUBBERS), { rate: about(1.35 - 0.4 * event.size), volume: 0.3 + 0.3 * clamp(event.size, 0, 1) });
      return feel('light');
    case 'tied':
      play('rubber-snap', { rate: about(0.9), volume: 0.5 });
      return feel('light');
    case 'young':
      play('rubber-snap', { rate: about(0.9), volume: 0.5 });
      play('sparkle', { volume: 0.4 });
      return feel('success');
    case 'shied':
      play(another(SQUEAKS), { rate: about(0.9), volume: 0.35 });
      return feel('soft');
    case 'unpegged':
      play('wood-block', { rate: about(1.5), volume: 0.25 });
      return feel('light');
    case 'squeak':
      play(another(SQUEAKS), { rate: about(1.15), volume: 0.6 });
      return feel('medium');
    case 'dog':
      play(another(YAPS), { rate: about(1.25), volume: 0.4 });
      return feel('success');
    case 'patted':
      play(another(YAPS), { rate: about(1.5), volume: 0.22 });
      return feel('soft');
    case 'paw':
      return play('pool-bump', { rate: about(2), volume: 0.05 });
    case 'creak':
      play('cork-squeak', { rate: about(0.7), volume: 0.25 });
      return feel('soft');
    case 'nailed':
      play('wood-block', { rate: about(0.8), volume: 0.5 });
      return feel('medium');
    case 'full':
      play('sparkle', { volume: 0.5 });
      return feel('success');
  }
}
