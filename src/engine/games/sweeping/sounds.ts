/*
 * Turns what happens on the floor into sound and touch. The hook sets up one straw sound that
 * follows the hand, and returns a handler that takes events one at a time. Grains, tins and ticks
 * pass through one shared time gate; the other sounds play whenever their event comes.
 */
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { FloorEvent } from './world';

const GRAINS = variants('floor-grains', 3);
const TINS = variants('pan-tin', 2);
const TICKS = variants('metal-tick', 3);
const LAPS = variants('sea-laps', 3);
export const SWEEPING_SOUNDS = [...GRAINS, ...TINS, 'mouse-squeak', 'rustle', 'sand-slide-0', 'thud', 'small-metal', ...TICKS, ...LAPS];

/**
 * Time of the last gated sound, one for the whole module: a tin heard now also holds back a tick
 * for the next 60 ms.
 */
let heardAt = 0;

/** Straw on tiles or on planks, as quick as the hand; what rolls, and what falls into tin. */
export function useSweepingSounds(game: OpenGame, { play, feel }: Tell, planks: boolean) {
  const straw = useHandSound(planks ? 'broom-planks' : 'broom-tiles', game);
  /** Hundreds of grains are one rustle. */
  const often = (gap: number) => {
    const now = performance.now();
    // A refusal leaves `heardAt` alone, so a steady stream still sounds once per gap instead of
    // falling silent.
    if (now - heardAt < gap) return false;
    heardAt = now;
    return true;
  };
  return ({ what, ...event }: FloorEvent) => {
    // `left` and `keep` carry no strength and match no branch below.
    const strength = 'strength' in event ? event.strength : 0;
    if (what === 'brush') {
      straw(0.12 + 0.75 * strength);
      // Strength is tested first, so a faint brush does not use up the gate. At strength 0.5 the
      // gap is 100 ms, at 1 it is 70.
      if (strength > 0.15 && often(130 - 60 * strength)) {
        play(another(GRAINS), { volume: 0.06 + 0.3 * strength, rate: (planks ? 0.75 : 0.95) + 0.25 * strength });
        feel('selection');
      }
    }
    if ((what === 'in' || what === 'pour') && often(45))
      play(another(TINS), { volume: 0.18 + 0.3 * strength, rate: what === 'pour' ? 0.7 : 1.1 });
    if (what === 'hops' && often(60)) play(another(TICKS), { volume: 0.12 + 0.15 * strength, rate: 1.3 + 0.5 * strength });
    if (what === 'leans') play(another(LAPS), { volume: 0.2 });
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
