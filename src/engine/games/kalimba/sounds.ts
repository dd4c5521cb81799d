import { useRef } from 'react';
import type { OpenGame } from '../../open';
import type { Tell } from '../../shared/stage/useGame';
import { useVoice } from '../../shared/voice/useVoice';
import type { Ringing } from '../../shared/voice/Voice';
import { TINES } from './layout';
import type { KalimbaEvent } from './sim';

export const KALIMBA_SOUNDS = ['wood-block', 'sizzle'];

/** Lets the kalimba be heard and felt. Under each tine a string sounds along, softly: it is the body that rings on. */
export function useKalimbaSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const tines = useVoice(game, 'kalimba');
  const body = useVoice(game, 'harp');
  const ringing = useRef<{ tine?: Ringing; body?: Ringing }[]>([]);

  const damp = (at: number, seconds: number) => {
    tines.current?.damp(ringing.current[at]?.tine, seconds);
    body.current?.damp(ringing.current[at]?.body, seconds);
  };

  return (event: KalimbaEvent) => {
    if (event.what === 'pluck') {
      const { at, loud, by } = event;
      damp(at, 0.04);
      const pitch = TINES[at].pitch + 0.05 * (Math.random() - 0.5); // no thumb plucks twice alike
      ringing.current[at] = {
        tine: tines.current?.ring(pitch, { loudness: loud }),
        body: body.current?.ring(pitch, { loudness: 0.5 * loud, swell: 0.05 }),
      };
      if (by !== 'mouse') feel(by === 'dot' ? 'selection' : loud > 0.75 ? 'medium' : 'soft');
    }
    if (event.what === 'louder') {
      tines.current?.swellTo(ringing.current[event.at]?.tine, event.loud);
      feel('medium');
    }
    if (event.what === 'rest') damp(event.at, 0.15);
    if (event.what === 'hand') for (const voice of [tines, body]) voice.current?.cover(event.covers ? 1 : 0);
    if (event.what === 'burns') play('sizzle', { volume: 0.14 });
    if (event.what === 'knock') {
      play('wood-block', { rate: 0.5 + 0.35 * event.high, volume: 0.4 });
      feel('soft');
    }
  };
}
