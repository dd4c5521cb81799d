import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { CubeEvent } from './sim';

const CLICKS = variants('enamel-click', 3);
const SITS = variants('dot-sits', 3);
const KNOCKS = variants('rubber-thud', 3);
const STEPS = variants('ice-tick', 4);
/** Follows a layer as long as it turns. */
export const TURNING = 'disc-turns';
export const CUBE_SOUNDS = [...CLICKS, ...SITS, ...KNOCKS, ...STEPS, 'enamel-runs', 'marble-falls', 'back'];

/** Glazed clay on clay: a quick layer falls home hard and bright. */
export function answer(event: CubeEvent, { play, feel, note }: Tell) {
  const wild = 0.96 + 0.08 * Math.random();
  switch (event.what) {
    case 'grips':
      play(another(SITS), { volume: 0.12, rate: 0.8 * wild });
      break;
    case 'clicks':
      play(another(CLICKS), { volume: 0.2 + 0.6 * event.hard, rate: (0.72 + 0.22 * event.hard) * wild });
      play(another(SITS), { volume: 0.35 * event.hard, rate: 0.6 * wild });
      feel(event.hard > 0.5 ? 'medium' : 'light');
      break;
    case 'strains':
      play(another(CLICKS), { volume: 0.14, rate: 0.55 * wild });
      feel('light');
      break;
    case 'declines':
      play(another(CLICKS), { volume: 0.25, rate: 0.5 * wild });
      feel('rigid');
      break;
    case 'thuds':
      play(another(KNOCKS), { volume: 0.3, rate: 0.8 * wild });
      feel('medium');
      break;
    case 'melts':
      play('enamel-runs', { volume: 0.4, rate: wild });
      feel('soft');
      break;
    case 'stands':
      note('marimba', 2, { volume: 0.4 });
      feel('success');
      break;
    case 'hops':
      play(another(SITS), { volume: 0.4, rate: 0.55 * wild });
      feel('light');
      break;
    case 'rolls':
      play('marble-falls', { volume: 0.3, rate: 0.8 * wild });
      break;
    case 'sprout':
      note('kalimba', 7, { volume: 0.35 });
      feel('success');
      break;
    case 'crosses':
      play(another(STEPS), { volume: 0.3, rate: 1.3 * wild });
      feel('selection');
  }
}
