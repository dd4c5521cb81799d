import type { OpenGame } from '../../open';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { useVoice } from '../../shared/voice/useVoice';
import type { BoxEvent } from './sim';
import { PITCHES } from './strips';

const PUNCHES = variants('strip-punch', 3);
const DOTS = variants('strip-dot', 2);
const WHEELS = variants('strip-wheel', 2);
export const BOX_SOUNDS = [...PUNCHES, ...DOTS, ...WHEELS, 'paper-slips', 'rustle'];

/** Lets the box be heard and felt: steel, card and brass. */
export function useBoxSounds(game: OpenGame, { play, feel }: Pick<Tell, 'play' | 'feel'>) {
  const teeth = useVoice(game, 'comb');
  const far = useVoice(game, 'comb');

  return (event: BoxEvent) => {
    switch (event.what) {
      case 'note':
        teeth.current?.ring(PITCHES[event.comb][event.lane], { loudness: event.loud * (0.94 + 0.06 * Math.random()) });
        return feel('selection');
      case 'pluck':
        teeth.current?.ring(PITCHES[event.comb][event.lane], { loudness: 0.7 + 0.1 * Math.random() });
        if (event.kept) play(another(DOTS), { rate: 1.2 + 0.2 * Math.random(), volume: 0.35 });
        return feel('light');
      case 'gap':
        return void play(WHEELS[0], { rate: 0.5, volume: 0.8 });
      case 'lane': // one hears it before one punches
        return void far.current?.ring(PITCHES[event.comb][event.lane], { loudness: 0.16 });
      case 'punch':
        play(another(PUNCHES), { rate: about(1), volume: 0.7 });
        return feel('medium');
      case 'patch':
        play('rustle', { rate: 1.5 + 0.2 * Math.random(), volume: 0.3 });
        return feel('soft');
      case 'land':
        return void play(another(DOTS), { rate: 0.9 + 0.25 * Math.random(), volume: 0.5 });
      case 'wheel':
        return void play(another(WHEELS), {
          rate: 0.9 + 0.02 * event.speed + 0.06 * Math.random(),
          volume: 0.12 + 0.03 * Math.min(9, event.speed),
        });
      case 'whole':
        for (const [n, lane] of [7, 9, 11, 14].entries())
          far.current?.ring(PITCHES.seven[lane], { loudness: 0.22, after: 0.25 + 0.09 * n });
        return feel('success');
      case 'dancer':
        far.current?.ring(PITCHES.five[10 + Math.floor(5 * Math.random())], { loudness: 0.25 });
        return feel('soft');
      case 'star':
        far.current?.ring(PITCHES[event.comb][event.lane], { loudness: 0.45 });
        return feel('selection');
      case 'through':
      case 'hung':
        play('paper-slips', { rate: event.what === 'hung' ? 1 : 1.15, volume: 0.4 });
        return feel('light');
      case 'stands':
        return feel('success');
    }
  };
}
