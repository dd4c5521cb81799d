import type { OpenGame } from '../../open';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { useVoice } from '../../shared/voice/useVoice';
import type { RibbonEvent } from './sim';

const KNOCKS = variants('piano-key', 3);
export const RIBBON_SOUNDS = [...KNOCKS, 'moth-wings'];

/** Lets the ribbon be heard and felt: one hand is mine, the other one listens and plays beneath it. */
export function useRibbonSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const mine = useVoice(game, 'felt');
  const other = useVoice(game, 'felt');

  return (event: RibbonEvent) => {
    switch (event.what) {
      case 'note':
      case 'second': {
        const { pitch, loud, right } = event;
        mine.current?.ring(pitch + 0.04 * (Math.random() - 0.5), { loudness: 0.15 + 0.8 * loud });
        if ('below' in event && event.below !== undefined) other.current?.ring(event.below, { loudness: 0.5 * loud, after: 0.02 });
        play(another(KNOCKS), { rate: about(1), volume: right ? 0.18 : 0.34 });
        return feel(right ? 'light' : 'soft');
      }
      case 'under':
        return void other.current?.ring(event.pitch, { loudness: 0.7 * event.loud, after: 0.012 * Math.random() });
      case 'stroked':
        mine.current?.ring(event.pitch + 12, { loudness: 0.3 });
        return feel('selection');
      case 'bug':
        return void play('moth-wings', { rate: 1.4 + 0.3 * Math.random(), volume: 0.2 });
      case 'woken':
        for (const [n, pitch] of event.run.entries()) other.current?.ring(pitch, { loudness: 0.42 - 0.05 * n, after: 0.16 + 0.13 * n });
        play('moth-wings', { rate: 1.2, volume: 0.3 });
        return feel('selection');
      case 'through':
        return feel('success');
    }
  };
}
