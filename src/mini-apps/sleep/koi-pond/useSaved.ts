import { usePersistentState } from '@/kit';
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

const offered = <Value>(list: readonly { value: Value }[], value: Value, otherwise: Value) =>
  list.some((choice) => choice.value === value) ? value : otherwise;

/** The pond's record. A choice that there is no more reads as the first one. */
export function useSaved() {
  const [saved, save, ready] = usePersistentState('koi-pond', FIRST);
  const known: KoiPondSave = {
    ...saved,
    theme: offered(TIMES, saved.theme, FIRST.theme),
    count: offered(COUNTS, saved.count, FIRST.count),
    sound: offered(SOUNDS, saved.sound, FIRST.sound),
  };
  return [known, save, ready] as const;
}
