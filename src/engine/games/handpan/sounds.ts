import { useRef } from 'react';
import type { OpenGame } from '../../open';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { useVoice } from '../../shared/voice/useVoice';
import type { Ringing } from '../../shared/voice/Voice';
import { PITCHES } from './layout';
import type { PanEvent } from './sim';

const TOCKS = variants('steel-tock', 3);
export const PAN_SOUNDS = TOCKS;

/** Lets the pan be heard and felt. What hums along swells in, without an edge. */
export function usePanSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const steel = useVoice(game, 'handpan');
  const air = useVoice(game, 'handpan');
  const ringing = useRef<(Ringing | undefined)[]>([]);

  return (event: PanEvent) => {
    switch (event.what) {
      case 'note':
      case 'octave': {
        const { what, at, loud, lit } = event;
        const pitch = PITCHES[at] + (what === 'octave' ? 12 : 0) + 0.06 * (Math.random() - 0.5); // no finger strikes twice alike
        steel.current?.damp(ringing.current[at], 0.05);
        ringing.current[at] = steel.current?.ring(pitch, { loudness: (what === 'octave' ? 0.6 : 1) * loud });
        play(TOCKS[at % 3], { rate: 1.3 + 0.2 * Math.random(), volume: 0.1 + 0.1 * loud });
        return feel(lit ? 'medium' : loud > 0.7 ? 'light' : 'soft');
      }
      case 'hum':
        return void air.current?.ring(PITCHES[event.at], { loudness: 0.3 * event.loud, swell: 0.7 });
      case 'moth':
        return void air.current?.ring(PITCHES[event.at] + 12, { loudness: event.loud, swell: 0.03 });
      case 'hush':
        return steel.current?.damp(ringing.current[event.at], 0.3);
      case 'tock':
        play(another(TOCKS), { rate: 0.92 + 0.16 * Math.random(), volume: 0.25 + 0.4 * event.loud });
        return feel('soft');
      case 'step': // so softly that one looks for it
        return void air.current?.ring(PITCHES[event.at] + (event.high ? 12 : 0), { loudness: 0.07 });
      case 'whole':
        for (const at of [0, 1, 4, 6]) air.current?.ring(PITCHES[at], { loudness: 0.3, swell: 0.12, after: 0.05 * at });
        return feel('success');
    }
  };
}
