import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import type { Tell } from '../../shared/stage/useGame';
import { about, another } from '../../shared/stage/variants';
import type { PoolEvent } from './world';

const DROPS = ['basin-drop-0', 'basin-drop-1', 'basin-drop-2'];
const LIFTS = ['pool-lift-0', 'pool-lift-1'];
const HEAPS = ['pool-heap-0', 'pool-heap-1'];
const CROAKS = ['pool-croak-0', 'pool-croak-1'];
const STROKES = ['pool-stroke-0', 'pool-stroke-1'];
const LAPS = ['basin-lap-0', 'basin-lap-1', 'basin-lap-2'];

export const POOL_SOUNDS = [
  ...[...DROPS, ...LIFTS, ...HEAPS, ...CROAKS, ...STROKES, ...LAPS],
  ...['pool-rush', 'pool-bump', 'bee-round', 'wind-gust', 'bell-soft', 'bubble'],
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
