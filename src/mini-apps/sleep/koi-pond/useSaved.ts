import { usePersistentState } from '@/kit';
import { isAmount, offeredBy, orElse } from '@/kit/memory/likeness';
import { COUNTS, SOUNDS, TIMES } from './data';

type KoiPondSave = {
  v: 1;
  theme: (typeof TIMES)[number]['value'];
  count: number;
  /** Bites of all koi together, and of each by its place in the roster. */
  fed: number;
  eaten: number[];
  sound: (typeof SOUNDS)[number]['value'];
  petals: boolean;
};

const FIRST: KoiPondSave = { v: 1, theme: 'day', count: 8, fed: 0, eaten: [], sound: 'auto', petals: true };

const USABLE = {
  theme: offeredBy(TIMES),
  count: offeredBy(COUNTS),
  eaten: orElse(isAmount, () => 0), // each koi has its place
  sound: offeredBy(SOUNDS),
};

export const useSaved = () => usePersistentState('koi-pond', FIRST, USABLE);
