import { useEffect, useRef } from 'react';
import type { OpenGame } from '../../open';
import type { Tell } from '../../shared/stage/useGame';
import { pitchOf } from '../../shared/voice/notes';
import { useVoice } from '../../shared/voice/useVoice';
import { STEPS } from './looks';
import type { ChimeEvent, Matter } from './sim';

export const CHIME_SOUNDS = ['wind-gust', 'wood-block', 'rustle'];

const LOWEST = pitchOf('C5');
/** Bamboo sounds an octave lower than steel of its length. */
const DEEPER = [0, 0, -12] as const;
/** How much the air takes from the chimes next door, and from those in the valley. */
const DISTANCE = [0.35, 0.6] as const;
const REMEMBERED = 5;

/** Lets the chimes be heard and felt. Those farther off answer with what was rung last, softer and lower. */
export function useChimeSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const voices = [useVoice(game, 'chime'), useVoice(game, 'glass'), useVoice(game, 'bamboo')];
  const next = useVoice(game, 'chime');
  const valley = useVoice(game, 'chime');
  const rung = useRef<number[]>([]);
  useEffect(() => {
    next.current?.cover(DISTANCE[0]);
    valley.current?.cover(DISTANCE[1]);
  }, [next, valley]);

  return (event: ChimeEvent, tubes: { steps: readonly number[]; matters: readonly Matter[] }) => {
    switch (event.what) {
      case 'ring': {
        const [step, matter] = [STEPS[tubes.steps[event.at]], tubes.matters[event.at]];
        const pitch = LOWEST + step + DEEPER[matter] + 0.06 * (Math.random() - 0.5);
        voices[matter].current?.ring(pitch, { loudness: 0.1 + 0.75 * event.loud });
        rung.current = [...rung.current.slice(1 - REMEMBERED), step];
        return event.loud > 0.4 && feel('soft');
      }
      case 'answer': {
        const far = event.from === 0 ? next : valley;
        let after = 0;
        for (const step of rung.current) {
          far.current?.ring(LOWEST + step - 12, { loudness: event.loud * (0.6 + 0.4 * Math.random()), after });
          after += 0.12 + 0.5 * Math.random();
        }
        return;
      }
      case 'gust':
        play('wind-gust', { rate: 0.8 + 0.35 * event.loud, volume: 0.1 + 0.4 * event.loud });
        return feel(event.loud > 0.6 ? 'light' : 'selection');
      case 'length':
        voices[tubes.matters[event.at]].current?.ring(LOWEST + STEPS[event.step] + DEEPER[tubes.matters[event.at]], { loudness: 0.35 });
        return feel('selection');
      case 'hung':
        play('wood-block', { rate: 0.7 + 0.2 * Math.random(), volume: 0.3 });
        return feel('light');
      case 'flies':
        play('rustle', { rate: 1.9, volume: 0.2 });
        for (const [n, step] of [14, 16, 19].entries()) voices[1].current?.ring(LOWEST + step, { loudness: 0.16, after: 0.3 + 0.13 * n });
        return feel('light');
      case 'bird':
        return void play('rustle', { rate: event.comes ? 1.7 : 1.3, volume: event.comes ? 0.12 : 0.25 });
    }
  };
}
