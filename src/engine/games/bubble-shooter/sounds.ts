import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { BubbleEvent } from './world';

const TOCKS = variants('glass-tock', 3);
/** Each colour has its chime, high up a higher one. */
const CHIMES = [0, 1, 2, 3, 4];
const BURSTS = [7, 8, 9, 11, 12];
export const BUBBLE_SOUNDS = [
  ...TOCKS,
  ...variants('chime', CHIMES),
  ...variants('kalimba', BURSTS),
  'pop',
  'pop-soft',
  'bubble',
  'bowl-0',
  'breath-out',
  'sparkle',
];

/** Lets an event be heard and felt. */
export function answer(event: BubbleEvent, { play, note, feel }: Tell) {
  switch (event.what) {
    case 'shot':
      play('pop-soft', { volume: 0.2 + 0.25 * event.hard, rate: about(1.3) });
      return feel('light');
    case 'touch':
      play(another(TOCKS), { volume: 0.25 + 0.5 * Math.min(1, event.hard), rate: about(1.15) });
      return feel(event.hard > 0.7 ? 'medium' : 'light');
    case 'burst':
      play('pop', { volume: 0.4, rate: about(0.9 + 0.4 * event.high) });
      note('kalimba', BURSTS[event.colour] ?? 7, { volume: 0.3 });
      return feel('soft');
    case 'chime':
      return note('chime', CHIMES[event.colour] ?? 0, { volume: 0.05 + 0.22 * event.high });
    case 'fell':
      return feel(event.count > 7 ? 'heavy' : 'medium');
    case 'refuse':
      play(another(TOCKS), { volume: 0.15, rate: 0.7 });
      return feel('soft');
    case 'swap':
      play(another(TOCKS), { volume: 0.25, rate: about(1.5) });
      return feel('selection');
    case 'mixes':
    case 'lights':
      play('sparkle', { volume: 0.22 });
      return feel('soft');
    case 'blown':
      return play('breath-out', { volume: 0.25, rate: 1.5 });
    case 'taken':
      return play('bubble', { volume: 0.4, rate: 0.7 });
    case 'soapburst':
      play('pop', { volume: 0.5, rate: 0.7 });
      return feel('medium');
    case 'bare':
      note('bowl', 0, { volume: 0.35 });
      return feel('success');
    case 'stands':
      return play('sparkle', { volume: 0.2 });
    case 'clean':
      play(another(TOCKS), { volume: 0.2, rate: 1.8 });
      return feel('selection');
  }
}
