import type { OpenGame } from '../../open';
import { useRatchet } from '../../shared/ratchet/useRatchet';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { DOOR } from './sim';
import type { DominoEvent } from './stones';

const CLACKS = variants('bone-clack', 3);
const SETS = variants('tile-tock', 3);
const SLIDES = variants('bone-slide', 2);
export const DOMINO_SOUNDS = [...CLACKS, ...SETS, ...SLIDES, 'bell', 'wind-gust'];
/** Falling dominoes: one by one they clack, and a wave of them purrs. */
const BONES = { ticks: CLACKS, purr: 'ratchet-purr', recorded: 24 };

/** Lets an event be heard and felt. */
export function useAnswer(game: Pick<OpenGame, 'host'>) {
  const wave = useRatchet(game, BONES);
  return (event: DominoEvent, { play, feel }: Tell) => {
    const wild = 0.95 + 0.1 * Math.random();
    switch (event.what) {
      case 'tick':
        play(another(SETS), { volume: 0.22, rate: (1.35 + 0.25 * event.high) * wild });
        feel('selection');
        break;
      case 'rocks':
        play(another(CLACKS), { volume: 0.12, rate: 1.4 * wild });
        break;
      case 'refused':
        play(another(CLACKS), { volume: 0.16, rate: 0.7 * wild });
        feel('light');
        break;
      case 'falls':
        // a tall one falls alone, and is heard
        if (event.size > 1.3) {
          play(another(CLACKS), { volume: Math.min(0.9, 0.25 * event.size), rate: (1.1 / event.size) * wild });
          feel(event.size > DOOR ? 'heavy' : 'medium');
        } else {
          wave(event.pace, 0.3 + 0.2 * event.hard);
          feel('selection');
        }
        break;
      case 'rises':
        wave(event.pace, 0.25);
        break;
      case 'rings':
        play('bell', { volume: 0.5, rate: 1.3 });
        feel('success');
        break;
      case 'end':
        if (event.tall > DOOR) play('wind-gust', { volume: 0.5 });
        if (event.count > 7) feel('medium');
        break;
      case 'crawls':
        play(another(SLIDES), { volume: 0.35, rate: 0.8 });
        break;
      case 'lifts':
        play(another(SETS), { volume: 0.4, rate: 0.8 });
        feel('light');
    }
  };
}
