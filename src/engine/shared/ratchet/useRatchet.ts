import { useCallback } from 'react';
import { clamp } from '@/kit/numbers/random';
import { playSound, useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { another } from '../sounds/variants';
import { useTurning } from './useTurning';

/** An ear tells so many ticks a second apart. */
const SINGLE = 12;
/** A ratchet of plastic. `recorded` is how many ticks a second there are in its purr. */
const PLASTIC = { ticks: ['tick'], purr: 'ratchet-purr', recorded: 24 };

/**
 * The sound of a ratchet: `run` at each frame in which teeth have passed, with their pace. Slow teeth tick one by one, fast ones run
 * together into a purr whose speed follows the hand. It is silent a moment after the last tooth. `made` is an object of a module.
 */
export function useRatchet(game: Pick<OpenGame, 'host'>, made = PLASTIC) {
  useSounds(made.ticks);
  const purr = useTurning(made.purr, game);
  const { sound } = game.host;
  return useCallback(
    (pace: number, loudness = 0.5) => {
      if (pace > SINGLE) return purr(clamp(pace / made.recorded, 0.5, 2.4), loudness);
      purr(0, 0);
      if (sound) playSound(another(made.ticks), { volume: loudness, rate: 0.9 + 0.02 * pace });
    },
    [purr, sound, made],
  );
}
