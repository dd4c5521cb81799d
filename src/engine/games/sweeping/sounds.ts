import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import type { Tell } from '../../shared/stage/useGame';
import type { FloorEvent } from './world';

export const SWEEPING_SOUNDS = [
  ...['floor-grains-0', 'floor-grains-1', 'floor-grains-2', 'pan-tin-0', 'pan-tin-1'],
  ...['mouse-squeak', 'rustle', 'sand-slide-0', 'thud', 'small-metal'],
  ...['metal-tick-0', 'metal-tick-1', 'metal-tick-2', 'sea-laps-0', 'sea-laps-1', 'sea-laps-2'],
];

let turn = 0;
let heardAt = 0;

/** Straw on tiles or on planks, as quick as the hand; what rolls, and what falls into tin. */
export function useSweepingSounds(game: OpenGame, { play, feel }: Tell, planks: boolean) {
  const straw = useHandSound(planks ? 'broom-planks' : 'broom-tiles', game);
  /** Hundreds of grains are one rustle. */
  const often = (gap: number) => {
    const now = performance.now();
    if (now - heardAt < gap) return false;
    heardAt = now;
    turn++;
    return true;
  };
  return ({ what, ...event }: FloorEvent) => {
    const strength = 'strength' in event ? event.strength : 0;
    if (what === 'brush') {
      straw(0.12 + 0.75 * strength);
      if (strength > 0.15 && often(130 - 60 * strength)) {
        play(`floor-grains-${turn % 3}`, { volume: 0.06 + 0.3 * strength, rate: (planks ? 0.75 : 0.95) + 0.25 * strength });
        feel('selection');
      }
    }
    if ((what === 'in' || what === 'pour') && often(45))
      play(`pan-tin-${turn % 2}`, { volume: 0.18 + 0.3 * strength, rate: what === 'pour' ? 0.7 : 1.1 });
    if (what === 'hops' && often(60)) play(`metal-tick-${turn % 3}`, { volume: 0.12 + 0.15 * strength, rate: 1.3 + 0.5 * strength });
    if (what === 'leans') play(`sea-laps-${turn++ % 3}`, { volume: 0.2 });
    if (what === 'line') {
      play('sand-slide-0', { volume: 0.12, rate: 1.6 });
      feel('light');
    }
    if (what === 'shaken') play('rustle', { volume: 0.3, rate: 1.2 });
    if (what === 'clean') {
      play('small-metal', { volume: 0.4 });
      feel('medium');
    }
    if (what === 'emptied') {
      play('thud', { volume: 0.25, rate: 1.3 });
      feel('success');
    }
    if (what === 'fetched') play('mouse-squeak', { volume: 0.4 });
  };
}
