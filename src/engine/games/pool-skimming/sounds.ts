import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { PoolEvent } from './world';

const DROPS = variants('basin-drop', 3);
const LIFTS = variants('pool-lift', 2);
const HEAPS = variants('pool-heap', 2);
const CROAKS = variants('pool-croak', 2);
const STROKES = variants('pool-stroke', 2);
const LAPS = variants('basin-lap', 3);

export const POOL_SOUNDS = [
  ...DROPS,
  ...LIFTS,
  ...HEAPS,
  ...CROAKS,
  ...STROKES,
  ...LAPS,
  'pool-rush',
  'pool-bump',
  'bee-round',
  'wind-gust',
  'bell-soft',
  'bubble',
];

export function usePoolSounds(game: OpenGame, { play, feel }: Tell) {
  const rush = useHandSound('pool-rush', game);
  return (event: PoolEvent) => {
    switch (event.what) {
      case 'rush':
        return rush(0.08 + 0.9 * event.pace);
      case 'lift':
        play(another(LIFTS), { rate: about(event.count > 3 ? 0.9 : 1.1), volume: 0.35 + 0.08 * Math.min(6, event.count) });
        return feel(event.count ? 'medium' : 'light');
      case 'torn':
        play(another(LAPS), { rate: about(0.8), volume: 0.5 });
        return feel('soft');
      case 'drop':
        return play(another(DROPS), { rate: about(1.25), volume: 0.16 + 0.12 * Math.random() });
      case 'heap':
        play(another(HEAPS), { rate: about(event.count > 3 ? 0.85 : 1.1), volume: 0.3 + 0.07 * Math.min(6, event.count) });
        return feel('soft');
      case 'rises':
        return play('bubble', { rate: about(0.9), volume: 0.3 });
      case 'bump':
        play('pool-bump', { rate: about(1), volume: 0.5 });
        return feel('light');
      case 'flies':
        return play('bee-round', { volume: 0.5 });
      case 'croak':
        play(another(CROAKS), { rate: about(1), volume: 0.5 });
        return feel('light');
      case 'alights':
        return play(another(HEAPS), { rate: about(1.5), volume: 0.16 });
      case 'lands':
        return play(another(DROPS), { rate: about(0.8), volume: 0.35 });
      case 'wind':
        return play('wind-gust', { rate: about(1), volume: 0.35 });
      case 'clear':
        play('bell-soft', { volume: 0.3 });
        return feel('success');
      case 'stroke':
        return play(another(STROKES), { rate: about(1), volume: 0.35 });
    }
  };
}
