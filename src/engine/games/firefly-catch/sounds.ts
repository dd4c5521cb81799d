import { useMemo } from 'react';
import { clamp } from '@/kit/numbers/random';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { EveningEvent } from './evening';

const PINGS = variants('glaze-ping', 3);
export const EVENING_SOUNDS = [...PINGS, 'moth-wings', 'glass-touch', 'china-lid', 'switch-clack-4', 'small-sonar'];

/** Each kind has a note of its own, out of C D E G A: one can play by ear. */
const NOTES = [5, 7, 4, 8, 2, 9, 1, 11, 0, 12, 6, 14];

/** Lets events be heard and felt. Blinking is a soft tick; those on the right are a little higher. */
export function useEveningSounds({ play, note, feel }: Pick<Tell, 'play' | 'note' | 'feel'>) {
  return useMemo(() => {
    const ping = (rate: number, volume: number) => play(another(PINGS), { rate: rate * (0.97 + 0.06 * Math.random()), volume });
    return (event: EveningEvent) => {
      switch (event.what) {
        case 'blink':
          return note('kalimba', NOTES[event.kind], { volume: 0.07 });
        case 'tap':
          play('switch-clack-4', { rate: 1.6 + 0.1 * Math.random(), volume: 0.12 });
          return feel('selection');
        case 'climb':
          return feel('selection');
        case 'heard':
        case 'takeoff':
          note('kalimba', NOTES[event.kind], { volume: 0.35 });
          return feel('soft');
        case 'unknown':
        case 'dodge':
        case 'slip':
        case 'teases':
        case 'hide':
          return play('moth-wings', { rate: 1.4 + 0.2 * Math.random(), volume: 0.22 });
        case 'dizzy':
          return play('moth-wings', { rate: 1.1, volume: 0.5 });
        case 'echo':
          return play('small-sonar', { rate: 0.7, volume: 0.08 });
        case 'clink':
          play('glass-touch', { rate: 0.95 + 0.1 * Math.random(), volume: 0.25 });
          return feel('light');
        case 'enter':
          ping(clamp(0.8 + event.kind / 24, 0.8, 1.3), 0.4);
          return feel('light');
        case 'lid':
          play('china-lid', { rate: 0.9, volume: 0.45 });
          return feel('medium');
        case 'beat':
          note('kalimba', 0, { volume: 0.22 });
          return feel('soft');
        case 'lift':
          play('china-lid', { rate: 1.2, volume: 0.3 });
          return feel('success');
        case 'rise':
          return note('kalimba', NOTES[event.kind], { volume: 0.3 });
        case 'home':
          return ping(1.2, 0.14);
      }
    };
  }, [play, note, feel]);
}
