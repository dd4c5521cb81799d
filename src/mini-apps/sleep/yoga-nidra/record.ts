import { usePersistentState } from '@/kit';
import { type Ending, type Length, SANKALPAS } from './script';

export type NidraPrefs = {
  v: 1;
  length: Length;
  ending: Ending;
  sankalpa: string;
  /** An ambient sound, or "none". */
  sound: string;
  bells: boolean;
  /** Larger words. */
  large: boolean;
  volume: number;
  /** Practices that came to their end, and their minutes. */
  sessions: number;
  minutes: number;
};

const FIRST: NidraPrefs = {
  v: 1,
  length: 'long',
  ending: 'sleep',
  sankalpa: SANKALPAS[1],
  sound: 'om',
  bells: true,
  large: false,
  volume: 0.35,
  sessions: 0,
  minutes: 0,
};

export function usePrefs() {
  const [prefs, save, ready] = usePersistentState('yoga-nidra', FIRST);
  const set = (change: Partial<NidraPrefs>) => save((now) => ({ ...now, ...change }));
  return { prefs, save, set, ready };
}
