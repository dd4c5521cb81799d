import { useEffect, useRef } from 'react';
import { audio } from '@/platform/audio';
import type { OpenGame } from '../../open';
import { type Instrument, Voice } from './Voice';

/** An instrument for as long as the game is open; none where the user wants no sound. */
export function useVoice({ host: { sound } }: OpenGame, instrument: Instrument) {
  const voice = useRef<Voice>(undefined);
  useEffect(() => {
    const context = sound ? audio.context() : undefined;
    if (!context) return;
    const mine = new Voice(context, instrument);
    voice.current = mine;
    return () => {
      voice.current = undefined;
      mine.release();
    };
  }, [sound, instrument]);
  return voice;
}
