import type { OpenGame } from '../../open';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { useVoice } from '../../shared/voice/useVoice';
import { PITCHES } from './layout';
import type { MarimbaEvent } from './sim';

const DRY = variants('bar-dry', 2);
const FLOOR = variants('ball-floor', 2);
export const MARIMBA_SOUNDS = [...DRY, ...FLOOR, 'beetle-flies'];

/** Lets the marimba be heard and felt. Near its ends a bar is dry: there the pipe hardly hears it. */
export function useMarimbaSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const hand = useVoice(game, 'marimba');
  const band = useVoice(game, 'marimba');

  return (event: MarimbaEvent) => {
    switch (event.what) {
      case 'note': {
        const { at, loud, round } = event;
        hand.current?.ring(PITCHES[at] + 0.05 * (Math.random() - 0.5), { loudness: loud * (0.22 + 0.78 * round) });
        if (round < 0.8) play(DRY[at % 2], { rate: 0.8 + 0.06 * at, volume: 0.7 * loud * (1 - round) });
        return feel(loud * round > 0.7 ? 'medium' : loud > 0.4 ? 'light' : 'soft');
      }
      case 'lands':
        return void band.current?.ring(PITCHES[event.at] + 0.05 * (Math.random() - 0.5), {
          loudness: 0.8 * event.loud * (0.4 + 0.6 * event.round),
          after: event.after,
        });
      case 'floor':
        return void play(another(FLOOR), { rate: 0.95 + 0.1 * Math.random(), volume: Math.min(0.6, event.loud) });
      case 'flies':
        return void play('beetle-flies', { rate: 0.92 + 0.16 * Math.random(), volume: 0.16 });
      case 'hops':
      case 'caught':
        return feel('light');
      case 'last':
        // The wood remembers: a chord that swells, as the stems do.
        for (const [n, at] of [1, 4, 6, 7].entries())
          band.current?.ring(PITCHES[at] + 12, { loudness: 0.3, swell: 0.5, after: 0.3 + 0.42 * n });
        return feel('success');
    }
  };
}
