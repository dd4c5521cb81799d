import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { MirrorEvent } from './world';

const SQUEAKS = variants('mirror-squeak', 3);
const PLIPS = variants('pane-plip', 3);

export const MIRROR_SOUNDS = [
  ...SQUEAKS,
  ...PLIPS,
  'mirror-finger',
  'mirror-hand',
  'mirror-breath',
  'mirror-tap',
  'mirror-splash',
  'sparkle',
  'small-metal',
];

export function useMirrorSounds(game: OpenGame, { play, feel }: Tell) {
  const finger = useHandSound('mirror-finger', game);
  const hand = useHandSound('mirror-hand', game);
  return (event: MirrorEvent) => {
    switch (event.what) {
      case 'rub': {
        const { by, pace } = event;
        const theirs = by === 'other';
        const quick = clamp(pace / 1000, 0, 1);
        (by === 'hand' ? hand : finger)((theirs ? 0.2 : 0.3) + 0.6 * quick);
        if (by !== 'hand' && Math.random() < 0.1 + 0.25 * quick)
          play(another(SQUEAKS), { rate: about((theirs ? 1.2 : 0.9) + 0.3 * quick), volume: (theirs ? 0.14 : 0.2) + 0.2 * quick });
        return theirs ? undefined : feel('selection');
      }
      case 'breath':
        play('mirror-breath', { rate: about(1), volume: 0.7 });
        return feel('soft');
      case 'runs':
        return play(another(PLIPS), { rate: about(0.9), volume: 0.12 });
      case 'caught':
        return play('mirror-squeak-2', { rate: 1.5, volume: 0.3 });
      case 'clear':
        play('mirror-splash', { rate: about(1), volume: 0.7 });
        return feel('success');
      case 'forgot':
        play('small-metal', { rate: 1.2, volume: 0.4 });
        return feel('medium');
    }
  };
}
