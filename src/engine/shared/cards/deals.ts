import { hashSeed } from '@/kit/numbers/random';

/**
 * Of deals that were won beforehand, the easiest first, the nth of a day: the first is from the gentlest third, the next one from the middle,
 * all others are harder. `seed` has the day, and whatever else is to bring other deals.
 */
export function dealOfDay(won: readonly number[], seed: string, n: number) {
  const third = Math.floor(won.length / 3);
  return won[Math.min(n, 2) * third + ((hashSeed(seed) + n) % third)];
}
