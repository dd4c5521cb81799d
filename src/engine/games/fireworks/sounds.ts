import { clamp } from '@/kit/numbers/random';
import type { Tell } from '../../shared/stage/useGame';
import { about } from '../../shared/stage/variants';
import type { ShowEvent } from './show';

const CLIMBS = ['rocket-climb-0', 'rocket-climb-1', 'rocket-climb-2'];
const THUNDERS = ['sky-thunder-0', 'sky-thunder-1', 'sky-thunder-2'];
const ECHOES = ['sky-echo-0', 'sky-echo-1'];
const CRACKLES = ['sky-crackle-0', 'sky-crackle-1'];

export const SHOW_SOUNDS = [...CLIMBS, ...THUNDERS, ...ECHOES, ...CRACKLES, 'sizzle', 'sparkle', 'click-soft'];

let turn = 0;
const oneOf = (list: readonly string[]) => list[++turn % list.length];

/** Lets an event be heard and felt. Light is quicker than sound: a burst is silent, its thunder comes later, and then its echo. */
export function answer(event: ShowEvent, { play, feel }: Tell) {
  switch (event.what) {
    case 'hiss':
      play('sizzle', { rate: about(1.3), volume: 0.16 * event.size });
      return feel('light');
    case 'climb':
      play(oneOf(CLIMBS), { rate: about(1.25 - 0.25 * event.size), volume: 0.3 + 0.25 * clamp(event.size, 0, 1) });
      return feel('soft');
    case 'burst':
      if (event.size < 0.4) return;
      return feel('medium');
    case 'boom':
      play(oneOf(THUNDERS), { rate: about(1.5 - 0.5 * clamp(event.size, 0.2, 1)), volume: 0.2 + 0.65 * clamp(event.size, 0, 1) });
      play(oneOf(CRACKLES), { rate: about(1), volume: 0.3 });
      return feel('heavy');
    case 'echo':
      return play(oneOf(ECHOES), { rate: about(1), volume: 0.4 * clamp(event.size, 0, 1) });
    case 'window':
      return play('click-soft', { rate: about(event.size ? 1.1 : 0.8), volume: 0.12 });
    case 'joined':
      play('sparkle', { volume: 0.5 });
      return feel('success');
  }
}
