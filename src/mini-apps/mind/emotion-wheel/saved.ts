import { usePersistentState } from '@/kit';

/** A word that was logged, and the family whose colour it has. */
export type RecentFeeling = { name: string; family: number; at: number };
/** The newest first. */
type EmotionWheelSave = { v: 1; recent: RecentFeeling[] };

const MOST = 12;
const NOTHING: EmotionWheelSave = { v: 1, recent: [] };

export function useRecent() {
  const [{ recent }, save] = usePersistentState('emotion-wheel', NOTHING);
  const remember = (name: string, family: number) => {
    const feeling = { name, family, at: Date.now() };
    save((saved) => ({ ...saved, recent: [feeling, ...saved.recent].slice(0, MOST) }));
  };
  return { recent, remember };
}
