import { clamp } from '@/kit/numbers/random';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { MagnetEvent } from './beads';

const TICKS = variants('bead-tick', 4);
const KNOCKS = variants('marble-knock', 3);
const CLAPS = variants('cradle-clack', 4);
export const MAGNET_SOUNDS = [...TICKS, ...KNOCKS, ...CLAPS, 'rail-couple', 'bowl-strike', 'marble-falls', 'zip-tooth-0'];

/** The chain climbs by an octave and a half, from the first bead to the sixtieth. */
const climbing = (count: number) => 0.72 * 2 ** (1.5 * (count / 60));
/** Milliseconds between two that are heard. */
const APART = 24;
let heard = 0;

/** Lets an event be heard and felt. */
export function answer(event: MagnetEvent, { play, feel }: Tell) {
  switch (event.what) {
    case 'tick':
    case 'winds':
      play(another(TICKS), { volume: 0.62, rate: climbing(event.count) });
      return feel('selection');
    case 'clack': {
      const now = Date.now();
      if (now - heard < APART) return;
      heard = now;
      return play(another(KNOCKS), { volume: clamp(0.9 * event.hard, 0.04, 0.7), rate: about(1.5) });
    }
    case 'shies':
      return play('zip-tooth-0', { volume: 0.1, rate: about(0.7) });
    case 'flips':
      play(another(TICKS), { volume: 0.5, rate: 0.6 });
      return feel('light');
    case 'torn':
      play(another(KNOCKS), { volume: 0.5, rate: 1.2 });
      return feel('light');
    case 'knock':
      play(another(KNOCKS), { volume: 0.3, rate: 0.7 });
      return feel('soft');
    case 'ring':
      // it snaps shut, and hums
      play(CLAPS[0], { volume: 0.8, rate: 1.1 });
      play('bowl-strike', { volume: 0.16, rate: 1.5 });
      return feel('heavy');
    case 'stands':
      play('rail-couple', { volume: 0.4, rate: 1.3 });
      return feel('success');
    case 'bump':
      play(another(CLAPS), { volume: 0.5 * event.hard, rate: about(0.62) });
      return event.hard > 0.4 ? feel('light') : undefined;
    case 'runs':
      return play(another(TICKS), { volume: 0.3 + 0.3 * event.hard, rate: 0.9 + 0.9 * event.hard });
    case 'scatter':
      play('marble-falls', { volume: 0.5, rate: 1.3 });
      return feel('heavy');
  }
}
