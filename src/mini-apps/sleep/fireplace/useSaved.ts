import { usePersistentState } from '@/kit';
import { FLAME_CHOICES, type FlameId, LOUDNESS } from './data';

type FireplaceSave = {
  v: 1;
  /** Logs added, pokes, and minutes awake by the fire, in all evenings together. */
  logs: number;
  pokes: number;
  minutes: number;
  flame: FlameId;
  /** The fire takes logs on its own. */
  tend: boolean;
  crackle: boolean;
  vol: number;
};

const FIRST: FireplaceSave = { v: 1, logs: 0, pokes: 0, minutes: 0, flame: 'classic', tend: true, crackle: true, vol: 0.7 };

/** What is saved. A choice that this version does not know reads as the first one. */
export function useSaved() {
  const [saved, save] = usePersistentState('fireplace', FIRST);
  const flame = known(FLAME_CHOICES, saved.flame) ? saved.flame : FIRST.flame;
  const vol = known(LOUDNESS, saved.vol) ? saved.vol : FIRST.vol;
  return [{ ...saved, flame, vol }, save] as const;
}

const known = <Value>(options: readonly { value: Value }[], value: Value) => options.some((option) => option.value === value);
