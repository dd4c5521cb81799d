import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { DogEvent } from './world';

const SHAKES = variants('dog-shake', 2);
const SIGHS = variants('dog-sigh', 2);
const KICKS = variants('dog-kick', 2);
const DROPS = variants('basin-drop', 3);
const WIPES = variants('pane-plip', 3);

export const DOG_SOUNDS = [
  'dog-lather',
  'dog-shower',
  'dog-towel',
  'dog-sneeze',
  'dog-growl',
  'dog-lick-0',
  'dog-howl-0',
  'dog-howl-1',
  'dog-howl-2',
  ...SHAKES,
  ...SIGHS,
  ...KICKS,
  ...DROPS,
  ...WIPES,
  'basin-lap-0',
  'gulp',
  'ball-hic-1',
  'cloth-lift',
  'cloth-flop-0',
  'toggle-on',
];

/** The hand is heard in fur, water and cotton, as quick as it is; he answers it. */
export function useDogSounds(game: OpenGame, { play, feel }: Tell) {
  const lather = useHandSound('dog-lather', game);
  const shower = useHandSound('dog-shower', game);
  const towel = useHandSound('dog-towel', game);
  return (event: DogEvent) => {
    switch (event.what) {
      case 'hand': {
        const quick = clamp(event.pace / 900, 0, 1);
        if (event.phase === 'rinse') return shower(event.on ? 0.62 : 0.38);
        if (!event.on || quick < 0.02) return;
        if (event.phase === 'suds') lather(0.16 + 0.7 * quick);
        if (event.phase === 'towel' || event.phase === 'fluffy') towel(0.12 + 0.6 * quick);
        if (quick > 0.25) feel('selection');
        return;
      }
      case 'spot':
        play(another(SIGHS), { rate: about(1), volume: 0.55 });
        return feel('soft');
      case 'kick':
        play(another(KICKS), { rate: about(1), volume: 0.4 });
        return feel('light');
      case 'splash':
        return play(another(DROPS), { rate: about(1.3 - 0.025 * event.size), volume: 0.08 + 0.012 * event.size });
      case 'wiped':
        return play(another(WIPES), { rate: about(1.5 - 0.03 * event.size), volume: 0.06 + 0.012 * event.size });
      case 'shower':
        play('toggle-on', { rate: 0.8, volume: 0.3 });
        return feel('light');
      case 'hurried':
      case 'shakes':
        play(another(SHAKES), { rate: about(1), volume: 0.9 });
        return feel('heavy');
      case 'towel':
        return play('cloth-lift', { rate: about(0.95), volume: 0.5 });
      case 'fluffy':
        play('cloth-flop-0', { rate: about(1), volume: 0.4 });
        play(another(SIGHS), { rate: 1.12, volume: 0.5 });
        return feel('success');
      case 'sneeze':
        play('dog-sneeze', { rate: about(1), volume: 0.9 });
        return feel('medium');
      case 'howl':
        return play(`dog-howl-${event.high}`, { volume: 0.6 });
      case 'gulp':
        return play('gulp', { rate: about(1.15), volume: 0.4 });
      case 'hic':
        play('ball-hic-1', { rate: 0.9, volume: 0.6 });
        return feel('light');
      case 'dips':
      case 'up':
        return play('basin-lap-0', { rate: event.what === 'up' ? 1.15 : 0.85, volume: 0.7 });
      case 'lick':
        play('dog-lick-0', { rate: about(1), volume: 0.6 });
        return feel('light');
      case 'bites':
      case 'growl':
        play('dog-growl', { rate: about(1), volume: 0.5 });
        return feel('soft');
      case 'gives':
        play('cloth-flop-0', { rate: about(1.15), volume: 0.7 });
        return feel('medium');
    }
  };
}
