import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { SlideEvent } from './sim';

const RUBS = variants('tile-rub', 3);
const KNOCKS = variants('tile-tock', 3);
const CHUFFS = variants('rail-chuff', 2);
export const SLIDE_SOUNDS = [...RUBS, ...KNOCKS, ...CHUFFS, 'rail-couple', 'toy-whistle', 'rustle', 'back'];

/** Wood on wood: more tiles rub and knock deeper, quicker ones brighter. */
export function answer(event: SlideEvent, { play, feel }: Tell) {
  const wild = 0.96 + 0.08 * Math.random();
  if (event.what === 'drag') {
    const quick = Math.min(1, event.speed / 7);
    play(another(RUBS), { volume: 0.12 + 0.3 * quick, rate: (0.85 + 0.4 * quick - 0.07 * event.tiles) * wild });
    feel('selection');
  } else if (event.what === 'knock') {
    play(another(KNOCKS), { volume: 0.15 + 0.6 * event.hard, rate: (1.22 - 0.12 * event.tiles + 0.1 * event.hard) * wild });
    if (event.hard > 0.2) feel(event.tiles > 1 ? 'medium' : 'light');
  } else if (event.what === 'stuck') {
    play(KNOCKS[0], { volume: 0.14, rate: 1.6 * wild });
    feel('light');
  } else if (event.what === 'card') {
    play('rustle', { volume: 0.25, rate: 1.3 * wild });
    feel('light');
  } else if (event.what === 'starts') play('toy-whistle', { volume: 0.1, rate: 1.5 * wild });
  else if (event.what === 'puff') play(another(CHUFFS), { volume: 0.22, rate: wild });
  else if (event.what === 'whistle') {
    play('toy-whistle', { volume: 0.5 });
    feel('success');
  } else if (event.what === 'coupled') {
    play('rail-couple', { volume: 0.5, rate: wild });
    feel('rigid');
  }
}
