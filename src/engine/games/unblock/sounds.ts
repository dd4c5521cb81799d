import { clamp } from '@/kit/numbers/random';
import type { Tell } from '../../shared/stage/useGame';
import type { UnblockEvent } from './sim';

const WOOD = ['beech-knock-0', 'beech-knock-1', 'beech-knock-2'];
const GLASS = ['marble-knock-0', 'marble-knock-1', 'marble-knock-2'];
const TICKS = ['pin-tick-0', 'pin-tick-1'];
export const UNBLOCK_SOUNDS = [...WOOD, ...GLASS, ...TICKS, 'rust-drawer', 'shell-lies', 'back'];

export type Slides = { wood: (volume: number) => void; glass: (volume: number) => void };

/** Wood drags as fast as it is pushed, and knocks as hard. */
export function answer(event: UnblockEvent, { play, feel }: Tell, slides: Slides) {
  const chance = Math.random();
  const wild = 0.96 + 0.08 * chance;
  const { what } = event;
  if (what === 'rub') slides[event.glass ? 'glass' : 'wood'](clamp(event.speed / (event.glass ? 7 : 13), 0.05, 0.9));
  else if (what === 'knock') {
    const { hard, glass } = event;
    const kinds = glass ? GLASS : WOOD;
    // Softly met, only the low part of it answers.
    play(kinds[Math.floor(chance * kinds.length)], { volume: 0.12 + 0.85 * hard, rate: (0.86 + 0.2 * hard) * wild });
    if (hard > 0.08) feel(hard > 0.5 ? 'rigid' : hard > 0.2 ? 'soft' : 'light');
  } else if (what === 'nail') {
    play(TICKS[Math.floor(2 * chance)], { volume: 0.5, rate: 0.8 * wild });
    feel('rigid');
  } else if (what === 'drop') play('rust-drawer', { volume: 0.5, rate: wild });
  else if (what === 'curl') play('shell-lies', { volume: 0.14, rate: 1.7 * wild });
}
