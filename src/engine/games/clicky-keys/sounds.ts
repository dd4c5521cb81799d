import { hash01 } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useRatchet } from '../../shared/ratchet/useRatchet';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { CAPS } from './keys';
import type { TypingEvent } from './sim';

const DOWN = [variants('key-down', 4), variants('type-down', 4)];
const UP = [variants('key-up', 3), variants('type-up', 2)];
const DOOR = variants('key-door', 2);
const DOT = variants('strip-dot', 2);
const WHEEL = variants('strip-wheel', 2);

export const KEY_SOUNDS = [
  ...DOWN.flat(),
  ...UP.flat(),
  ...DOOR,
  ...DOT,
  ...WHEEL,
  'hill-bell-2',
  'paper-slips',
  'rustle',
  'card-place',
  'enamel-out',
];

/** The longest key of the first keyboard is a small door. */
const isDoor = (cap: number, dress: number) => dress === 0 && CAPS[cap].wide === 3;

/** Each key has a pitch of its own; longer ones are lower. */
const pitchOf = (key: number, cap: number) => 0.95 + 0.13 * hash01(key + 0.4) - 0.05 * (CAPS[cap].wide - 1);

export function useKeySounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const ratchet = useRatchet(game);
  return (event: TypingEvent) => {
    switch (event.what) {
      case 'down': {
        const { key, cap, dress, hard, alone } = event;
        const volume = (0.62 + 0.3 * hard) * (alone ? 0.55 : 1);
        play(isDoor(cap, dress) ? DOOR[0] : another(DOWN[dress]), { volume, rate: pitchOf(key, cap) });
        return !alone && feel(dress ? 'medium' : 'light');
      }
      case 'up':
        return play(isDoor(event.cap, event.dress) ? DOOR[1] : another(UP[event.dress]), {
          volume: 0.22 + 0.3 * event.hard,
          rate: pitchOf(event.key, event.cap),
        });
      case 'struck':
        return play(another(DOT), { volume: 0.3, rate: about(0.9) });
      case 'taken':
        return play(another(DOT), { volume: 0.6, rate: about(1.35) });
      case 'waits':
        play(another(WHEEL), { volume: 0.5, rate: about(0.7) });
        return feel('rigid');
      case 'teeth':
        return ratchet(event.pace, 0.4);
      case 'notch':
        play(another(WHEEL), { volume: 0.7, rate: about(1) });
        return feel('selection');
      case 'line':
        return play('paper-slips', { volume: 0.16, rate: about(1.5) });
      case 'rattles':
        for (const [n, sound] of UP[0].entries()) play(sound, { volume: 0.16, rate: about(0.9 + 0.15 * n) });
        return feel('soft');
      case 'rustles':
        return play('rustle', { volume: 0.25, rate: about(1.4) });
      case 'rings':
        play('hill-bell-2', { volume: 0.5, rate: about(1.1) });
        return feel('soft');
      case 'flies':
        play('paper-slips', { volume: 0.7, rate: 0.9 });
        return play('rustle', { volume: 0.3, rate: 0.85 });
      case 'lies':
        play('card-place', { volume: 0.5, rate: 0.8 });
        return feel('success');
      case 'took':
      case 'gave':
      case 'next':
        return play('paper-slips', { volume: 0.4, rate: about(event.what === 'gave' ? 0.85 : 1.1) });
      case 'pulled':
        play('enamel-out', { volume: 0.9, rate: about(0.8) });
        return feel('medium');
      case 'seated':
        play(another(DOWN[0]), { volume: 0.9, rate: 0.85 });
        return feel('medium');
      case 'pushes':
        play(another(UP[0]), { volume: 0.14, rate: about(0.8) });
        return feel('soft');
    }
  };
}
