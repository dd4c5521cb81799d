/*
 * Keeps the practice's settings and its running totals in one persistent record, which starts from
 * `FIRST`.
 */
import { usePersistentState } from '@/kit';
import { isShare, oneOf } from '@/kit/memory/likeness';
import { isAmbient } from '@/kit/sound/mix';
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

/**
 * Tests for the fields that allow only certain values; the others, such as `sankalpa` and the
 * totals, have none here.
 */
const USABLE = {
  length: oneOf(['short', 'long']),
  ending: oneOf(['sleep', 'wake']),
  sound: (value: unknown) => value === 'none' || isAmbient(value),
  volume: isShare,
};

export function usePrefs() {
  const [prefs, save, ready] = usePersistentState('yoga-nidra', FIRST, USABLE);
  // Merges into the newest record, so two changes in quick succession both last.
  const set = (change: Partial<NidraPrefs>) => save((now) => ({ ...now, ...change }));
  return { prefs, save, set, ready };
}
