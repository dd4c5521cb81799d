import { clamp } from '@/kit/numbers/random';
import { variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { Matter, UnblockEvent } from './sim';

const KNOCKS = {
  wood: ['beech-knock-0', 'beech-knock-1', 'beech-knock-2'],
  glass: ['marble-knock-0', 'marble-knock-1', 'marble-knock-2'],
  ice: ['ice-knock-0', 'ice-knock-1', 'ice-knock-2'],
} as const;
const TICKS = variants('pin-tick', 2);
export const UNBLOCK_SOUNDS = [...Object.values(KNOCKS).flat(), ...TICKS, 'rust-drawer', 'shell-lies', 'back'];

export type Slides = Record<Matter, (volume: number) => void>;

/** Wood drags as fast as it is pushed, and knocks as hard. */
export function answer(event: UnblockEvent, { play, feel }: Tell, slides: Slides) {
  const chance = Math.random();
  const wild = 0.96 + 0.08 * chance;
  const { what } = event;
  if (what === 'rub') slides[event.of](clamp(event.speed / (event.of === 'wood' ? 13 : 7), 0.05, 0.9));
  else if (what === 'knock') {
    const { hard, of } = event;
    const kinds = KNOCKS[of];
    // Softly met, only the low part of it answers.
    play(kinds[Math.floor(chance * kinds.length)], { volume: 0.12 + 0.85 * hard, rate: (0.86 + 0.2 * hard) * wild });
    if (hard > 0.08) feel(hard > 0.5 ? 'rigid' : hard > 0.2 ? 'soft' : 'light');
  } else if (what === 'nail') {
    play(TICKS[Math.floor(2 * chance)], { volume: 0.5, rate: 0.8 * wild });
    feel('rigid');
  } else if (what === 'drop') play('rust-drawer', { volume: 0.5, rate: wild });
  else if (what === 'curl') play('shell-lies', { volume: 0.14, rate: 1.7 * wild });
}
