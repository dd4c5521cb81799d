import type { OpenGame } from '../../open';
import type { Tell } from '../../shared/stage/useGame';
import { pitchOf } from '../../shared/voice/notes';
import { useVoice } from '../../shared/voice/useVoice';
import type { CircleEvent } from './sim';

export const CIRCLE_SOUNDS = ['flame', 'rustle'];

const DEEP = pitchOf('G2');
const BRIGHT = pitchOf('G4');
const SLAP = pitchOf('E6');
/** Each has a drum of its own: the bear's is the largest. */
const DRUMS = [DEEP - 4, BRIGHT + 4, BRIGHT - 3, BRIGHT + 8, DEEP + 5];

/** Lets the circle be heard and felt. Between the middle and the edge a skin gives both its sounds. */
export function useCircleSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const mine = useVoice(game, 'drum');
  const theirs = useVoice(game, 'drum');
  const near = (pitch: number) => pitch + 0.5 * (Math.random() - 0.5);

  return (event: CircleEvent) => {
    switch (event.what) {
      case 'hit': {
        const { loud, bright } = event;
        if (bright < 0.9) mine.current?.ring(near(DEEP), { loudness: loud * (1 - bright) ** 0.6 });
        if (bright > 0.1) mine.current?.ring(near(BRIGHT), { loudness: 0.85 * loud * bright ** 0.6 });
        return feel(loud > 0.7 ? 'medium' : 'light');
      }
      case 'slap':
        mine.current?.ring(near(SLAP), { loudness: 0.9 });
        play('flame', { rate: 1.2 + 0.3 * Math.random(), volume: 0.3 });
        return feel('heavy');
      case 'friend':
        return void theirs.current?.ring(near(DRUMS[event.who]), { loudness: 0.62 * event.loud, after: event.after });
      case 'joins':
        return void play('rustle', { rate: 0.8 + 0.08 * event.who, volume: 0.2 });
      case 'learns':
        return feel('light');
      case 'shows':
        return void play('rustle', { rate: 1.3, volume: 0.12 });
      case 'dozes':
        // it sinks onto its own drum
        theirs.current?.ring(near(DRUMS[event.who]) - 5, { loudness: 0.3, after: 0.25 });
        play('rustle', { rate: 0.6 + 0.05 * event.who, volume: 0.14 });
        return feel('soft');
      case 'lulled':
        play('flame', { rate: 0.6, volume: 0.16 });
        return feel('success');
      case 'last':
        for (const [who, pitch] of DRUMS.entries()) theirs.current?.ring(pitch, { loudness: 0.55, after: 0.006 * who });
        mine.current?.ring(DEEP, { loudness: 1 });
        return feel('success');
      case 'again':
        return void play('flame', { rate: 0.8, volume: 0.4 });
    }
  };
}
