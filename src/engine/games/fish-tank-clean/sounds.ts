import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { TankEvent } from './world';

const SKINS = variants('tank-skin', 3);
const SPOTS = variants('tank-spot', 2);
const SQUEAKS = variants('glass-squeak', 2);
const TICKS = variants('metal-tick', 3);

export const TANK_SOUNDS = [
  ...SKINS,
  ...SPOTS,
  ...SQUEAKS,
  ...TICKS,
  'tank-sponge',
  'tank-pipe',
  'tank-spot-off',
  'tank-rattle',
  'tank-plop',
  'bubble',
  'bell-soft',
];

/** Green glass is soft and mute; the cleaner it is, the more it squeaks. */
export function useTankSounds(game: OpenGame, { play, feel }: Tell) {
  const sponge = useHandSound('tank-sponge', game);
  const pipe = useHandSound('tank-pipe', game);
  return (event: TankEvent) => {
    switch (event.what) {
      case 'rub': {
        const quick = clamp(event.pace / 1100, 0, 1);
        sponge(0.2 + 0.7 * quick);
        if (Math.random() < 0.35 * event.clean ** 2)
          play(another(SQUEAKS), { rate: about(0.75 + 0.3 * quick), volume: 0.05 + 0.14 * quick });
        return feel('selection');
      }
      case 'peel':
        play(another(SKINS), { rate: about(1.35 - 0.5 * event.size), volume: 0.35 + 0.5 * event.size });
        return feel('soft');
      case 'nibble':
        return play('bubble', { rate: about(1.8), volume: 0.14 });
      case 'suck':
        pipe(event.dirty ? 0.9 : 0.5);
        return event.dirty && feel('selection');
      case 'tick':
        play(another(SPOTS), { rate: about(1), volume: 0.6 });
        return feel('rigid');
      case 'off':
        play('tank-spot-off', { rate: about(1), volume: 0.7 });
        return feel('medium');
      case 'clink':
        return play(another(TICKS), { rate: about(0.7), volume: 0.16 });
      case 'rattle':
        play('tank-rattle', { rate: about(1), volume: 0.7 });
        return feel('light');
      case 'hides':
      case 'grazes':
        play('bubble', { rate: event.what === 'hides' ? 0.9 : 1.2, volume: 0.3 });
        return feel('soft');
      case 'leap':
        return play(another(SPOTS), { rate: about(1.5), volume: 0.3 });
      case 'clear':
        play('bell-soft', { volume: 0.3 });
        return feel('success');
      case 'plop':
        play('tank-plop', { rate: about(1), volume: 0.8 });
        return feel('medium');
    }
  };
}
