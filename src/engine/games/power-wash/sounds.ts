import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { placeAt } from './places';
import type { WashEvent } from './sim';

const NOTES = [0, 4, 5, 7, 8, 9, 11, 12, 14];
const GURGLES = variants('drain-gurgle', 3);
export const WASH_SOUNDS = [
  'jet-stone',
  'jet-wood',
  'jet-metal',
  'moss-tears',
  ...GURGLES,
  'toggle-on',
  'rustle',
  ...variants('kalimba', NOTES),
];

/** The hiss is that of what the jet hits; what gives way crackles in it, and the drain drinks. */
export function useWashSounds(game: OpenGame, { play, note, feel }: Tell, round: number) {
  const { matter, tune, layout } = placeAt(round);
  const hiss = useHandSound(`jet-${matter}`, game);
  const tears = useHandSound('moss-tears', game);
  return (event: WashEvent) => {
    if (event.what === 'jet') {
      const quick = clamp(event.pace / 1400, 0, 1);
      hiss(0.34 + 0.16 * quick - 0.08 * event.tears);
      tears(0.75 * event.tears);
      if (event.tears > 0.12) feel(event.tears > 0.6 ? 'light' : 'selection');
    }
    if (event.what === 'drain') {
      play(another(GURGLES), { volume: 0.1 + 0.25 * event.much, rate: 0.88 + 0.24 * Math.random() });
    }
    if (event.what === 'clean' || event.what === 'note') {
      // In a hopscotch each square has its own note: there the order makes the tune.
      note('kalimba', tune[layout === 'hopscotch' ? event.part : event.nth], { volume: event.what === 'clean' ? 0.7 : 0.5 });
      if (event.what === 'clean') feel('medium');
    }
    if (event.what === 'nozzle') {
      play('toggle-on', { volume: 0.35 });
      feel('light');
    }
    if (event.what === 'stands') play('rustle', { rate: 1.5, volume: 0.2 });
  };
}
