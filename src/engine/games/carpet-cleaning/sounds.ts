import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { RugEvent } from './world';

const THIRDS = [4, 7, 9];
const SCRUBS = variants('rug-scrub', 3);
const COMBS = variants('fringe-comb', 2);
export const RUG_SOUNDS = [
  ...SCRUBS,
  ...COMBS,
  'lip-pulls',
  'rug-pours',
  'cat-purrs',
  'squish',
  'click-soft',
  'rustle',
  'cloth-flop-0',
  'small-metal',
  'moth-wings',
  'piper-peep-0',
  'piper-peep-1',
  ...variants('kalimba', THIRDS),
];

/** Bristles in wet wool, a rubber lip with water before it, and what falls into the gutter: thick as coffee, or clear and bright. */
export function useRugSounds(game: OpenGame, { play, note, feel }: Tell) {
  const lip = useHandSound('lip-pulls', game);
  const pours = useHandSound('rug-pours', game);
  return (event: RugEvent) => {
    if (event.what === 'scrub') {
      const quick = clamp(event.strength / 900, 0, 1);
      play(another(SCRUBS), { volume: 0.1 + 0.4 * quick, rate: 0.85 + 0.35 * quick });
      feel('selection');
    }
    if (event.what === 'pull') {
      lip(0.25 + 0.45 * clamp(event.strength / 500, 0, 1));
      feel('selection');
    }
    if (event.what === 'pour') pours(0.25 + 0.5 * clamp(event.strength / 2400, 0, 1));
    if (event.what === 'comb') {
      play(another(COMBS), {
        volume: 0.2 + 0.2 * clamp(event.strength / 600, 0, 1),
        rate: 0.9 + 0.3 * clamp(event.strength / 900, 0, 1),
      });
    }
    if (event.what === 'take') {
      play(event.tool === 'sponge' ? 'squish' : 'click-soft', { volume: 0.25 });
      feel('light');
    }
    if (event.what === 'clear') {
      note('kalimba', THIRDS[event.third], { volume: 0.7 });
      feel('medium');
    }
    if (event.what === 'caught') feel('light');
    if (event.what === 'found') {
      play('small-metal', { volume: 0.5 });
      feel('light');
    }
    if (event.what === 'purr') {
      play('cat-purrs', { volume: 0.6 });
      feel('soft');
    }
    if (event.what === 'moved') play('rustle', { volume: 0.3, rate: 0.8 });
    if (event.what === 'hanging') {
      play('cloth-flop-0', { volume: 0.5 });
      feel('success');
    }
    if (event.what === 'birds') play('moth-wings', { volume: 0.5 });
    if (event.what === 'stands') play('piper-peep-0', { volume: 0.25 });
  };
}
