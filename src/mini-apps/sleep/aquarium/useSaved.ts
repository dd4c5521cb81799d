import { usePersistentState } from '@/kit';
import { isAmount, isShare, offeredBy } from '@/kit/memory/likeness';
import { clamp } from '@/kit/numbers/random';
import { TANK_LIGHTS, WATER_SOUNDS } from './data';
import { DEFAULT_COUNTS, SPECIES, type SpeciesId } from './species';

type Saved = {
  v: 1;
  /** How many of each species live in the tank. */
  counts: Partial<Record<SpeciesId, number>>;
  light: (typeof TANK_LIGHTS)[number]['value'];
  ambient: (typeof WATER_SOUNDS)[number]['value'];
  vol: number;
  /** Flakes that the fish have eaten, in all nights together. */
  fed: number;
};

const FIRST: Saved = { v: 1, counts: DEFAULT_COUNTS, light: 'dusk', ambient: 'underwater', vol: 0.5, fed: 0 };

const USABLE = { counts: isAmount, light: offeredBy(TANK_LIGHTS), ambient: offeredBy(WATER_SOUNDS), vol: isShare };

export const useSaved = () => usePersistentState('aquarium', FIRST, USABLE);

/** A tank holds no more fish than this. */
export const MOST_FISH = 30;

/** How many fish of each species a record means, in the order of the species. */
export const countsOf = (counts: Saved['counts']) => SPECIES.map(({ id, max }) => clamp(Math.floor(Number(counts[id]) || 0), 0, max));

/** One fish more or less, if the tank has room for it. */
export function withFish(counts: Saved['counts'], species: number, step: 1 | -1): Saved['counts'] {
  const now = countsOf(counts);
  const { id, max } = SPECIES[species];
  const next = now[species] + step;
  const total = now.reduce((sum, count) => sum + count, 0);
  return next < 0 || next > max || (step > 0 && total >= MOST_FISH) ? counts : { ...counts, [id]: next };
}
