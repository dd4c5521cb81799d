import { useCallback } from 'react';
import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import { fiveNotes } from '../../shared/voice/notes';
import { useVoice } from '../../shared/voice/useVoice';
import { NOTES } from './boards';
import type { PopEvent } from './sim';

/** A stroke over a row needs them all: each is heard again only after a moment. */
const PLOPS = variants('dome-plop', 4);
export const POP_SOUNDS = [...PLOPS, 'thud', 'swoosh', 'cloth-lift', 'bell-soft', 'bubble', 'drip'];

const PITCHES = fiveNotes('C3', NOTES);
/** How large the domes of the square board are, in boards. */
const USUAL = 0.083;
let plop = 0;

/** Lets the board be heard and felt: every dome has its note, and the larger it is, the deeper it plops. */
export function usePopSounds(game: OpenGame, { play, feel }: Pick<ReturnType<typeof useGame>, 'play' | 'feel'>) {
  const voice = useVoice(game, 'kalimba');
  return useCallback(
    (event: PopEvent) => {
      const snap = (size: number, rate: number, volume: number) => {
        plop = (plop + 1) % PLOPS.length;
        play(PLOPS[plop], { rate: rate * clamp((size / USUAL) ** -0.45, 0.7, 1.4), volume });
      };
      if (event.what === 'push') {
        voice.current?.ring(PITCHES[event.note], { loudness: 0.46 + 0.1 * Math.random() });
        snap(event.size, 1, 0.7);
        feel(event.size > 1.1 * USUAL ? 'medium' : 'light');
      }
      if (event.what === 'prod') {
        snap(event.size, 0.7, 0.2);
        feel('soft');
      }
      if (event.what === 'jump')
        voice.current?.ring(PITCHES[event.note], { loudness: (event.again ? 0.22 : 0.46) + 0.08 * Math.random(), after: event.after });
      if (event.what === 'out') {
        snap(event.size, 1.5, 0.32);
        feel('selection');
      }
      if (event.what === 'burst') play('bubble', { volume: 0.1, rate: clamp(14 / event.size, 0.8, 1.8) });
      if (event.what === 'drip') play('drip', { volume: 0.12, rate: 1.1 + 0.4 * Math.random() });
      if (event.what === 'full') {
        play('bell-soft', { volume: 0.22 });
        feel('success');
      }
      if (event.what === 'lift') play('cloth-lift', { volume: 0.2 });
      if (event.what === 'tip') {
        play('swoosh', { rate: 0.9, volume: 0.3 });
        feel('soft');
      }
      if (event.what === 'drop') {
        play('thud', { rate: 1.7, volume: 0.4 });
        feel('medium');
      }
      if (event.what === 'swap') {
        play('swoosh', { rate: 1.3, volume: 0.2 });
        feel('soft');
      }
    },
    [voice, play, feel],
  );
}
