import { useRef } from 'react';
import type { OpenGame } from '../../open';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { pitchOf } from '../../shared/voice/notes';
import { useVoice } from '../../shared/voice/useVoice';
import type { Ringing } from '../../shared/voice/Voice';
import type { PianoEvent } from './sim';

const KNOCKS = variants('piano-key', 3);
const PULLS = variants('piano-felt', 2);
export const PIANO_SOUNDS = [...KNOCKS, ...PULLS, 'piano-lid', 'cat-purrs', 'moth-wings'];

const LOWEST = pitchOf('C4');

/** Lets the piano be heard and felt: strings, the wood of the keys, and whoever is in the room. */
export function usePianoSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const strings = useVoice(game, 'felt');
  const low = useVoice(game, 'felt');
  const bird = useVoice(game, 'glass');
  const ringing = useRef<(Ringing | undefined)[]>([]);

  return (event: PianoEvent) => {
    switch (event.what) {
      case 'note': {
        const { key, loud, octave, mine } = event;
        strings.current?.damp(ringing.current[key], 0.05);
        const pitch = LOWEST + key + 12 * octave + 0.04 * (Math.random() - 0.5); // no string is ever quite in tune
        ringing.current[key] = strings.current?.ring(pitch, { loudness: 0.12 + 0.88 * loud ** 1.3 });
        return mine && feel(loud > 0.75 ? 'light' : 'soft');
      }
      case 'under':
        return event.pitches.forEach(
          (pitch, n) => void low.current?.ring(pitch, { loudness: event.loud * (n ? 0.55 : 1), after: 0.035 * n }),
        );
      case 'key':
        return void play(another(KNOCKS), {
          rate: 0.92 + 0.012 * event.key + 0.08 * Math.random(),
          volume: 0.1 + 0.3 * event.loud,
        });
      case 'up': // the damper lies down on its string
        strings.current?.damp(ringing.current[event.key], 0.32);
        ringing.current[event.key] = undefined;
        return void play(KNOCKS[event.key % 3], { rate: 1.35 + 0.1 * Math.random(), volume: 0.07 });
      case 'felt':
        play(another(PULLS), { rate: 0.9 + 0.2 * Math.random(), volume: 0.5 });
        return feel('selection');
      case 'octave': // a thumb over the strings shows how high they are now
        for (const [n, step] of [0, 4, 7, 12].entries())
          low.current?.ring(LOWEST + step + 12 * event.octave, { loudness: 0.16, after: 0.06 * n });
        return feel('light');
      case 'tune':
        for (const [n, step] of [0, 7, 12, 16, 19, 24].entries())
          low.current?.ring(LOWEST - 12 + step, { loudness: 0.34 - 0.03 * n, after: 0.35 + 0.11 * n });
        return feel('success');
      case 'pleased':
        for (const [n, step] of [24, 28, 31].entries()) bird.current?.ring(LOWEST + step, { loudness: 0.16, after: 0.3 + 0.09 * n });
        return feel('success');
      case 'cat':
        play('cat-purrs', { rate: 0.96 + 0.08 * Math.random(), volume: 0.5 });
        return feel('soft');
      case 'bird':
        strings.current?.ring(LOWEST + 12 + event.key, { loudness: 0.22 });
        return feel('selection');
      case 'lid': // it comes down slowly, and is heard when it lies
        return void setTimeout(() => play('piano-lid', { volume: 0.6 }), 3700);
    }
  };
}
