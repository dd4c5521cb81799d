import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { LeafEvent } from './world';

const NUTS = variants('ball-floor', 3);
const YAPS = variants('dachshund-yap', 3);
const SIGHS = variants('dog-sigh', 2);
const BOUNCES = variants('rubber-thud', 3);
const SHAKES = variants('dog-shake', 2);

export const LEAF_SOUNDS = [
  ...NUTS,
  ...YAPS,
  ...SIGHS,
  ...BOUNCES,
  ...SHAKES,
  'leaf-whisper',
  'leaf-rush',
  'leaf-leap',
  'dog-sneeze',
  'cloth-lift',
  'wind-gust',
  'splash',
  'swoosh',
  'pool-rush',
];

/** Ten leaves whisper, a hundred rush; on a pond it is the water that one hears. */
export function useLeafSounds(game: OpenGame, { play, feel }: Tell) {
  const whisper = useHandSound('leaf-whisper', game);
  const rush = useHandSound('leaf-rush', game);
  const water = useHandSound('pool-rush', game);
  return (event: LeafEvent) => {
    switch (event.what) {
      case 'rustle':
        if (event.wet) return water(0.1 + 0.7 * event.pace);
        whisper(event.pace * (0.25 + 0.5 * (1 - event.much)));
        return rush(event.much * (0.25 + 0.75 * event.pace));
      case 'shaken':
        return rush(0.35 + 0.06 * event.count);
      case 'found':
        if (event.thing === 'chestnut') play(another(NUTS), { rate: about(1.5), volume: 0.35 });
        else play('cloth-lift', { rate: about(1.2), volume: 0.4 });
        return feel('light');
      case 'ball':
        play(another(BOUNCES), { rate: about(1.5), volume: 0.35 });
        return feel('light');
      case 'thrown':
        play('swoosh', { rate: about(1.2), volume: 0.12 + 0.2 * event.speed });
        return feel('soft');
      case 'bounced':
      case 'fetched':
        return play(another(BOUNCES), { rate: about(1.3), volume: 0.35 });
      case 'breeze':
        return play('wind-gust', { rate: about(1), volume: 0.4 });
      case 'stroked':
      case 'buried':
        return play(another(SIGHS), { rate: about(1), volume: 0.45 });
      case 'pup':
        play('leaf-leap', { rate: about(1.4), volume: 0.35 });
        play(another(YAPS), { rate: about(1.1), volume: 0.3 });
        return feel('light');
      case 'leaps':
        play('leaf-leap', { rate: about(1), volume: 0.8 });
        if (event.wet) play('splash', { rate: about(0.8), volume: 0.5 });
        return feel('heavy');
      case 'peeps':
        return event.wet ? play(another(SHAKES), { volume: 0.4 }) : play('dog-sneeze', { rate: about(1), volume: 0.35 });
      case 'landed':
        return feel('success');
    }
  };
}
