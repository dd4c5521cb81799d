import { clamp } from '@/kit/numbers/random';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { ShowEvent } from './show';

const CLIMBS = variants('rocket-climb', 3);
const THUNDERS = variants('sky-thunder', 3);
const ECHOES = variants('sky-echo', 2);
const CRACKLES = variants('sky-crackle', 2);

export const SHOW_SOUNDS = [...CLIMBS, ...THUNDERS, ...ECHOES, ...CRACKLES, 'sizzle', 'sparkle', 'click-soft'];

/** Lets an event be heard and felt. Light is quicker than sound: a burst is silent, its thunder comes later, and then its echo. */
export function answer(event: ShowEvent, { play, feel }: Tell) {
  switch (event.what) {
    case 'hiss':
      play('sizzle', { rate: about(1.3), volume: 0.16 * event.size });
      return feel('light');
    case 'climb':
      play(another(CLIMBS), { rate: about(1.25 - 0.25 * event.size), volume: 0.3 + 0.25 * clamp(event.size, 0, 1) });
      return feel('soft');
    case 'burst':
      if (event.size < 0.4) return;
      return feel('medium');
    case 'boom':
      play(another(THUNDERS), { rate: about(1.5 - 0.5 * clamp(event.size, 0.2, 1)), volume: 0.2 + 0.65 * clamp(event.size, 0, 1) });
      play(another(CRACKLES), { rate: about(1), volume: 0.3 });
      return feel('heavy');
    case 'echo':
      return play(another(ECHOES), { rate: about(1), volume: 0.4 * clamp(event.size, 0, 1) });
    case 'window':
      return play('click-soft', { rate: about(event.size ? 1.1 : 0.8), volume: 0.12 });
    case 'joined':
      play('sparkle', { volume: 0.5 });
      return feel('success');
  }
}
