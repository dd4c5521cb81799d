import { useMemo } from 'react';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { StarEvent } from './world';

/** C D E G A, over two octaves. */
const NOTES = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12];
const PINGS = variants('glaze-ping', 3);
const GRASS = variants('grass-combs', 2);
export const STAR_SOUNDS = [
  ...variants('kalimba', NOTES),
  ...variants('chime', [0, 2, 3, 4, 5]),
  ...PINGS,
  ...GRASS,
  'swoosh',
  'bell-soft',
];

/** After so many without a miss a second voice joins in. */
const TWO_VOICES = 6;

/** Each star has its note. What is in the basket rings warm, what is in the sky rings thin. */
export function useStarSounds({ play, note, feel }: Pick<Tell, 'play' | 'note' | 'feel'>) {
  return useMemo(() => {
    const ping = (high: number, volume: number) => play(another(PINGS), { rate: about(0.8 + 0.06 * high), volume });
    return ({ what, high, row }: StarEvent) => {
      switch (what) {
        case 'caught':
          note('kalimba', NOTES[high], { volume: 0.5 });
          if (row >= TWO_VOICES) note('chime', [0, 2, 3, 4, 5][high % 5], { volume: 0.07 + 0.01 * Math.min(8, row - TWO_VOICES) });
          return feel('light');
        case 'last':
          play('bell-soft', { volume: 0.5 });
          return feel('success');
        case 'missed':
          play(another(GRASS), { rate: about(0.9), volume: 0.25 });
          return note('kalimba', NOTES[high % 5], { volume: 0.12 });
        case 'rim':
          ping(high, 0.3);
          return feel('soft');
        case 'hops':
          ping(6, 0.35);
          return feel('medium');
        case 'cloud':
          return note('kalimba', NOTES[high], { volume: 0.1 });
        case 'slips':
          return play('swoosh', { rate: about(1.3), volume: 0.12 });
        case 'flies':
        case 'falls':
          return play('swoosh', { rate: about(what === 'flies' ? 0.8 : 1.1), volume: 0.25 });
        case 'charm':
          note('kalimba', NOTES[4 + Math.min(5, high)], { volume: 0.2 });
          return feel('selection');
        case 'rises':
          ping(high, 0.16);
          return feel('selection');
        case 'sky':
          return feel('success');
        case 'tune':
        case 'rings':
          return note('kalimba', NOTES[high], { volume: 0.35 });
      }
    };
  }, [play, note, feel]);
}
