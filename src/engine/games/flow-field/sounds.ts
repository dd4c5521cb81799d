import { useMemo } from 'react';
import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { FieldEvent } from './world';

const GLUPS = variants('wax-glup', 3);
const TOCKS = variants('glass-tock', 3);
const PINGS = variants('glaze-ping', 3);
export const FIELD_SOUNDS = [...GLUPS, ...TOCKS, ...PINGS, 'stone-place', 'clay-rolls', 'china-bowl-0', 'slime-smack-1'];

/** C D E G A, as steps of the kalimba. */
const FIVE = [0, 1, 2, 4, 5, 7, 8];

/** Lets events be heard and felt: the comb, the wind in the threads and the marble sound as long and as loud as they move. */
export function useFieldSounds(game: OpenGame, { play, note, feel }: Pick<Tell, 'play' | 'note' | 'feel'>) {
  const comb = useHandSound('clay-comb', game);
  const wind = useHandSound('paint-runs', game);
  const roll = useHandSound('marble-clay', game);
  return useMemo(() => {
    return (event: FieldEvent) => {
      switch (event.what) {
        case 'combs':
          return comb(clamp(0.12 + event.speed / 34, 0, 0.8));
        case 'glides':
          return comb(clamp(event.speed / 40, 0, 0.4));
        case 'turns':
          return roll(clamp(event.speed / 24, 0.05, 0.5));
        case 'rolls':
          return roll(clamp(event.speed / 420, 0.06, 0.8));
        case 'flows': {
          const much = clamp(event.running / 60, 0, 0.55) + clamp(event.swing / 1.2, 0, 0.45);
          return much > 0.02 && wind(much);
        }
        case 'poured':
          play(another(GLUPS), { rate: about(0.9), volume: 0.4 });
          return feel('soft');
        case 'knocks':
          if (event.glass) play(another(TOCKS), { rate: about(1.25), volume: 0.1 + 0.4 * event.force });
          else play('stone-place', { rate: about(0.8), volume: event.force });
          return event.force > 0.3 && feel('light');
        case 'woke':
          return play('slime-smack-1', { rate: 1.9, volume: 0.12 });
        case 'tucked':
          play('slime-smack-1', { rate: 1.5, volume: 0.25 });
          return feel('soft');
        case 'flowers':
          note('kalimba', FIVE[event.ink] + (event.high > 0.5 ? 7 : 0), { volume: 0.4 });
          return feel('soft');
        case 'rolls up':
          return play('clay-rolls', { volume: 0.6 });
        case 'lies':
          play('clay-rolls', { rate: 1.6, volume: 0.35 });
          return feel('soft');
        case 'stands':
          play('china-bowl-0', { rate: about(0.75), volume: 0.6 });
          play(another(PINGS), { rate: about(1), volume: 0.2 });
          return feel('success');
      }
    };
  }, [comb, wind, roll, play, note, feel]);
}
