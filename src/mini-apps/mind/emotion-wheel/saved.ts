/*
 * Keeps a short persistent list of logged words.
 */
import { usePersistentState } from '@/kit';
import { isTime, placeOf } from '@/kit/memory/likeness';
import { FAMILIES } from './feelings';

/** A word that was logged, and the family whose colour it has. */
export type RecentFeeling = { name: string; family: number; at: number };
/** The newest first. */
type EmotionWheelSave = { v: 1; recent: RecentFeeling[] };

const MOST = 12;
const NOTHING: EmotionWheelSave = { v: 1, recent: [] };

/**
 * The family must be a place within FAMILIES, because it is used as an index.
 */
const USABLE = { recent: { name: '', family: placeOf(FAMILIES.length), at: isTime } };

export function useRecent() {
  const [{ recent }, save] = usePersistentState('emotion-wheel', NOTHING, USABLE);
  const remember = (name: string, family: number) => {
    const feeling = { name, family, at: Date.now() };
    // Repeats are kept as entries of their own; a thirteenth word pushes out the oldest.
    save((saved) => ({ ...saved, recent: [feeling, ...saved.recent].slice(0, MOST) }));
  };
  return { recent, remember };
}
