import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { PopcornEvent } from './world';

const POPS = variants('corn-pop', 4);
const CRUMBS = variants('vacuum-crumb', 4);
const SEEDS = variants('seeds-scoop', 2);
const BITES = variants('toast-bite', 2);

export const POPCORN_SOUNDS = [...POPS, ...CRUMBS, ...SEEDS, ...BITES, 'corn-boom', 'tin-tonk-0', 'pane-tock-0', 'rustle', 'rubber-snap'];

/** Lets an event be heard and felt. Each pop knocks against the thumb: ear and hand must be enough. */
export function usePopcornSounds(game: OpenGame, { play, note, feel }: Tell) {
  const rattle = useHandSound('corn-rattle', game);
  return (event: PopcornEvent) => {
    switch (event.what) {
      case 'rattle':
        return rattle(clamp((event.speed - 50) / 700, 0, 0.7));
      case 'pop':
        play(another(POPS), { rate: about(0.9 + 0.3 * event.hard), volume: 0.4 + 0.3 * event.hard });
        return feel('light');
      case 'knock':
        play('pane-tock-0', { rate: about(1.2), volume: 0.1 + 0.25 * event.hard });
        return feel(event.hard > 0.5 ? 'medium' : 'soft');
      case 'kernel':
        play(event.count > 4 ? another(SEEDS) : another(CRUMBS), { rate: about(1.1), volume: 0.4 });
        return feel('light');
      case 'into-box':
        return play(another(CRUMBS), { rate: about(0.8), volume: Math.min(0.5, 0.16 + 0.06 * event.count) });
      case 'lost':
        return play(another(CRUMBS), { rate: about(0.6), volume: 0.35 });
      case 'thread':
        return play('rubber-snap', { rate: about(1.9), volume: 0.09 });
      case 'rolls':
        note('kalimba', event.golden, { volume: 0.3 });
        return feel('light');
      case 'lifted':
        play('pane-tock-0', { rate: about(0.8), volume: 0.4 });
        return feel('medium');
      case 'rustle':
        return play('rustle', { rate: about(1.3), volume: 0.3 });
      case 'found':
        note('kalimba', 8, { volume: 0.4 });
        return feel('success');
      case 'boom':
        play('corn-boom', { volume: 0.9 });
        return feel('heavy');
      case 'lands':
        play('rustle', { rate: 0.8, volume: 0.6 });
        return feel('heavy');
      case 'hat':
        play('tin-tonk-0', { rate: 0.8, volume: 0.6 });
        return feel('medium');
      case 'crunch':
        play(another(BITES), { rate: about(0.9), volume: 0.7 });
        return feel('medium');
      case 'peck':
        return play(another(CRUMBS), { rate: about(1.4), volume: 0.3 });
      case 'full':
        // the overture is three notes long
        for (const [n, index] of [1, 2, 3].entries()) note('felt', index, { volume: 0.3 - 0.05 * n });
        return feel('success');
    }
  };
}
