import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { GlassEvent } from './glass';

const CHINKS = variants('glass-tock', 3);
const GRAINS = variants('floor-grains', 3);
const TICKS = variants('ice-tick', 4);
const SLIDES = variants('sand-slide', 3);
const SETS = variants('marble-sets', 3);
/** Runs as long as the sand does. */
export const RUNNING = 'sand-on-glass';
export const GLASS_SOUNDS = [...CHINKS, ...GRAINS, ...TICKS, ...SLIDES, ...SETS, 'tick', 'chime', 'wood-place'];

/** Lets an event be heard and felt. */
export function answer(event: GlassEvent, { play, feel }: Tell) {
  const wild = 0.95 + 0.1 * Math.random();
  switch (event.what) {
    case 'stands':
      play('wood-place', { volume: 0.4, rate: 0.75 * wild });
      feel('medium');
      break;
    case 'tick':
      play('tick', { volume: 0.2, rate: wild });
      feel('selection');
      break;
    case 'chink':
      play(another(CHINKS), { volume: 0.4, rate: 1.1 * wild });
      feel('light');
      break;
    case 'slump':
      play(another(SLIDES), { volume: Math.min(0.5, 0.1 + 0.012 * event.grains), rate: 1.2 * wild });
      feel('soft');
      break;
    // the last ten can be counted, each a little higher
    case 'grain':
      play(another(TICKS), { volume: 0.5, rate: (0.8 + 0.07 * (10 - event.left)) * wild });
      feel('selection');
      break;
    case 'strewn':
      if (Math.random() < 0.4) play(another(GRAINS), { volume: 0.18, rate: (0.8 + 0.6 * event.high) * wild });
      break;
    case 'stuck':
      play(another(SETS), { volume: 0.25, rate: 1.6 });
      break;
    case 'rattle':
      play(another(TICKS), { volume: 0.4, rate: 0.6 * wild });
      feel('light');
      break;
    case 'freed':
      play(another(SETS), { volume: 0.45, rate: 1.2 });
      feel('medium');
      break;
    case 'lid':
      play('wood-place', { volume: 0.25, rate: 1.25 });
      break;
    // as the app's other timers end
    case 'done':
      play('chime', { volume: 0.8 });
      feel('success');
  }
}
