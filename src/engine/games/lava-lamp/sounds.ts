import { clamp } from '@/kit/numbers/random';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { LampEvent } from './lamp';

const GLUPS = variants('wax-glup', 3);
const TICKS = variants('metal-tick', 3);
export const LAMP_SOUNDS = [...GLUPS, ...TICKS, 'glass-touch', 'small-sonar', 'switch-clack-2', 'bell-soft'];

/** Lets an event be heard and felt. All of it is quiet: the larger the wax, the deeper. */
export function answer(event: LampEvent, { play, feel }: Tell) {
  const deep = 'size' in event ? clamp((700 / event.size) ** 0.3, 0.7, 1.4) : 1;
  switch (event.what) {
    case 'switched':
      if (event.byItself) return;
      play('switch-clack-2', { rate: event.on ? 0.95 : 0.82, volume: 0.5 });
      return feel('medium');
    case 'touched':
      play('glass-touch', { rate: about(1), volume: 0.35 });
      return feel('soft');
    case 'rises':
      return play(another(GLUPS), { rate: about(deep), volume: 0.4 });
    case 'met':
      return play(another(GLUPS), { rate: about(0.85 * deep), volume: 0.45 });
    case 'home':
      return play(another(GLUPS), { rate: about(0.72), volume: 0.35 });
    case 'parted':
      play(another(GLUPS), { rate: about(1.35 * deep), volume: 0.5 });
      return feel('soft');
    case 'ticks':
      return play(another(TICKS), { rate: about(1), volume: 0.07 + 0.1 * Math.random() });
    case 'moves in':
      play('bell-soft', { rate: 1.5, volume: 0.12 });
      return feel('soft');
    case 'neighbours':
      return play('bell-soft', { rate: 1.5 * [1, 1.26, 1.5][event.count % 3], volume: 0.07 });
    case 'answers':
      // each a step higher, like the strings of lights
      return play('bell-soft', { rate: [0.75, 0.84, 1, 1.12, 1.26][event.count % 5], volume: 0.08 });
    case 'post':
      return play('small-sonar', { volume: 0.22 });
  }
}
