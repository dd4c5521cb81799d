import type { OpenGame } from '../../open';
import { useRatchet } from '../../shared/ratchet/useRatchet';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { BlockEvent } from './sim';

const NOTCH = variants('needle-click', 3);
const DEEP = variants('block-deep', 2);
const OPENS = variants('memory-open', 2);
const SHUTS = variants('memory-shut', 2);
const LANDS = variants('dot-sits', 3);

export const BLOCK_SOUNDS = [
  ...NOTCH,
  ...DEEP,
  'switch-clack-1',
  'switch-clack-3',
  'switch-clack-4',
  'click-soft',
  'ball-sigh-0',
  ...OPENS,
  ...SHUTS,
  ...LANDS,
  'enamel-out',
];

export function useBlockSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const ratchet = useRatchet(game);
  /** What answers a shade deeper is felt more than it is heard. */
  const deeper = () => {
    play(another(DEEP), { volume: 0.6, rate: about(1) });
    feel('heavy');
  };
  return (event: BlockEvent) => {
    switch (event.what) {
      case 'down':
        if (event.deep) return deeper();
        // two of the five are silent, and only felt
        if (!event.silent) play('switch-clack-3', { volume: 0.6, rate: about(1.02 + 0.04 * event.which) });
        return feel('light');
      case 'up':
        return !event.silent && play('switch-clack-3', { volume: 0.2, rate: about(event.deep ? 1 : 1.35) });
      case 'notch':
        if (event.deep) return deeper();
        play(another(NOTCH), { volume: 0.7, rate: about(0.85) });
        return feel('selection');
      case 'ridge':
        if (event.deep) return deeper();
        ratchet(event.pace, 0.4);
        return event.pace < 12 && feel('selection');
      case 'flick':
        play('switch-clack-1', { volume: 0.75, rate: about(1) });
        return feel('medium');
      case 'tilt':
      case 'back':
        play('click-soft', { volume: 0.3, rate: about(event.what === 'tilt' ? 0.9 : 1.2) });
        return feel('soft');
      case 'thumb':
      case 'lifts':
        return feel('soft');
      case 'stiff':
        play('click-soft', { volume: 0.25, rate: about(0.6) });
        return feel('rigid');
      case 'lands':
        play(another(LANDS), { volume: 0.5, rate: about(0.7) });
        return feel('light');
      case 'sighs':
        return play('ball-sigh-0', { volume: 0.4, rate: 0.85 });
      case 'opens':
        return play(another(OPENS), { volume: 0.6, rate: about(0.8) });
      case 'folds':
      case 'picks':
        play(event.what === 'folds' ? another(SHUTS) : 'enamel-out', { volume: 0.6, rate: about(1) });
        return feel('light');
      case 'runs':
        return play('switch-clack-4', { volume: 0.5, rate: about(1.2) });
      case 'turned':
        play(another(SHUTS), { volume: 0.7, rate: about(0.8) });
        return feel('success');
    }
  };
}
