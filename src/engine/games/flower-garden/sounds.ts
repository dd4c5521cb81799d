import { useMemo } from 'react';
import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { GardenEvent } from './meadow';

export const GARDEN_SOUNDS = ['rustle', 'pop-soft', 'rubber-snap', 'sand-crack-1', 'sand-thud-0', 'ball-mumble', 'bee-hum'];

/** C D E G A over two octaves: whatever opens together sounds well. */
const FIVE = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];
const noteAt = (high: number) => FIVE[clamp(Math.round(high * (FIVE.length - 1)), 0, FIVE.length - 1)];

/** Lets events be heard and felt: tall flowers are high, large ones loud. */
export function useGardenSounds(game: OpenGame, { play, note, feel }: Pick<Tell, 'play' | 'note' | 'feel'>) {
  const wind = useHandSound('paint-runs', game);
  return useMemo(() => {
    return (event: GardenEvent) => {
      switch (event.what) {
        case 'sown':
          play('sand-crack-1', { rate: about(1.5), volume: 0.2 });
          return feel('selection');
        case 'leaf':
          return play('rustle', { rate: about(1.8), volume: 0.06 + 0.1 * event.strength });
        case 'bloom':
          note('kalimba', noteAt(event.high), { volume: 0.25 + 0.3 * event.strength });
          return feel('soft');
        case 'rings':
          return note('kalimba', noteAt(event.high), { volume: 0.22 });
        case 'brushed':
          return wind(0.15 + 0.5 * event.strength);
        case 'picked':
          play('rubber-snap', { rate: about(1.35), volume: 0.25 });
          note('harp', 5 + Math.round(4 * clamp(event.high, 0, 1)), { volume: 0.3 });
          return feel('light');
        case 'dusk':
          return note('harp', 5, { volume: 0.35 });
        case 'landed':
          play('bee-hum', { rate: about(1), volume: 0.25 });
          return feel('soft');
        case 'home':
          note('harp', 7, { volume: 0.4 });
          return feel('success');
        case 'morning':
          note('harp', 9, { volume: 0.3 });
          return;
        case 'mole':
          return play('sand-thud-0', { rate: 1.2, volume: 0.3 });
        case 'full':
          return play('sand-thud-0', { rate: 1.5, volume: 0.15 });
        case 'ducks':
          play('ball-mumble', { rate: 1.5, volume: 0.4 });
          return feel('light');
      }
    };
  }, [wind, play, note, feel]);
}
