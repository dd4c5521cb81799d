import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import type { Tell } from '../../shared/stage/useGame';
import { about, another, variants } from '../../shared/stage/variants';
import type { Block } from './blocks';
import type { Thing } from './looks';
import type { IceEvent } from './sim';

const TICKS = variants('ice-tick', 4);
const KNOCKS = variants('ice-knock', 3);
const BREAKS = variants('ice-break', 3);
const DROPS = variants('basin-drop', 3);
const LAPS = variants('basin-lap', 3);

/** What floats answers a hand. */
const CALLS: Record<Thing, { sounds: readonly string[]; volume: number; rate?: number }> = {
  duck: { sounds: variants('ice-quack', 3), volume: 0.5 },
  frog: { sounds: variants('ice-croak', 3), volume: 0.6 },
  lantern: { sounds: ['flame'], volume: 0.3 },
  bottle: { sounds: variants('glaze-ping', 3), volume: 0.25 },
  lily: { sounds: LAPS, volume: 0.4 },
  whale: { sounds: LAPS, volume: 0.3 },
  buoy: { sounds: variants('hill-bell', 3), volume: 0.5 },
  fish: { sounds: DROPS, volume: 0.35, rate: 0.8 },
  seal: { sounds: variants('dachshund-yap', 3), volume: 0.4, rate: 0.58 },
  snowman: { sounds: variants('snow-step', 3), volume: 0.4 },
};

export const ICE_SOUNDS = [
  ...[
    ...TICKS,
    ...KNOCKS,
    ...BREAKS,
    ...DROPS,
    ...LAPS,
    ...CALLS.duck.sounds,
    ...CALLS.frog.sounds,
    ...CALLS.bottle.sounds,
    ...CALLS.buoy.sounds,
    ...CALLS.seal.sounds,
    ...CALLS.snowman.sounds,
  ],
  ...['ice-thaw', 'ice-slab', 'flame', 'splash', 'foam-hiss', 'cork-squeak', 'pop', 'chime-high'],
];

/** Ice crackles under warm hands: the more of them, the more. Now and then it ticks, and one feels it. */
export function useIceSounds(game: OpenGame, { play, feel }: Tell, { thing, brood }: Block) {
  const pitch = (brood ? 1.5 : 1) * (CALLS[thing].rate ?? 1);
  const thaw = useHandSound('ice-thaw', game);
  return (event: IceEvent) => {
    switch (event.what) {
      case 'melts':
        return thaw(0.55 * event.much * (0.6 + 0.4 * event.frost));
      case 'tick':
        play(another(TICKS), { rate: about(1), volume: 0.3 + 0.4 * event.strength });
        return feel('light');
      case 'kick':
        play(another(KNOCKS), { rate: 0.7, volume: 0.5 });
        return feel('medium');
      case 'knock':
        play(another(KNOCKS), { rate: about(1.3 - 0.2 * clamp(event.strength, 0, 1)), volume: 0.35 });
        return feel('selection');
      case 'breaks':
        play(another(BREAKS), { rate: about(1), volume: 0.5 + 0.3 * event.strength });
        return feel('medium');
      case 'drop':
        return play(another(DROPS), { rate: about(1.35 - 0.4 * event.strength), volume: 0.06 + 0.16 * event.strength });
      case 'blows':
        play('pop', { rate: 0.5, volume: 0.4 });
        play('foam-hiss', { rate: about(1.3), volume: 0.4 });
        return feel('soft');
      case 'rings':
        // ice dulls it
        play(another(CALLS.buoy.sounds), { rate: about(0.72), volume: 0.1 + 0.3 * event.strength });
        return feel('light');
      case 'lights':
        return play('flame', { volume: 0.35 });
      case 'free':
        play('ice-slab', { volume: 0.7 });
        return feel('success');
      case 'splash':
        play('splash', { rate: about(event.strength > 0.7 ? 1 : 1.4), volume: 0.4 * event.strength });
        return feel('soft');
      case 'does': {
        if (thing === 'bottle') {
          play('cork-squeak', { volume: 0.4 });
          return play('pop', { rate: 0.8, volume: 0.5 });
        }
        return play(another(CALLS[thing].sounds), { rate: about(pitch), volume: CALLS[thing].volume });
      }
      case 'hatches':
        play(another(CALLS.duck.sounds), { rate: about(1.6), volume: 0.4 });
        return feel('medium');
      case 'opens':
        return thing === 'lily' && play('chime-high', { volume: 0.25 });
      case 'call':
        play(another(CALLS[thing].sounds), { rate: about(pitch), volume: CALLS[thing].volume });
        return feel('soft');
    }
  };
}
