import { usePersistentState } from '@/kit';
import { offeredBy } from '@/kit/memory/likeness';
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

const USABLE = { flame: offeredBy(FLAME_CHOICES), vol: offeredBy(LOUDNESS) };

export const useSaved = () => usePersistentState('fireplace', FIRST, USABLE);
