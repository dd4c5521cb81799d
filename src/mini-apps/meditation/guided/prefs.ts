import { usePersistentState } from '@/kit';

/** What a guided practice keeps. `secs` are seconds practised in the counted sessions. */
export type GuidedPrefs = {
  v: 1;
  /** Minutes. */
  len: number;
  /** An ambient sound, or null for silence. */
  bed: string | null;
  volume: number;
  bells: boolean;
  sessions: number;
  secs: number;
};

/** Shorter ones are looked at, not practised. */
const SHORTEST_SECS = 20;

export function useGuidedPrefs(id: string, len: number, bed: string | null) {
  const [prefs, save] = usePersistentState<GuidedPrefs>(`${id}:guided`, {
    v: 1,
    len,
    bed,
    volume: 0.5,
    bells: true,
    sessions: 0,
    secs: 0,
  });
  return {
    prefs,
    change: (change: Partial<GuidedPrefs>) => save((now) => ({ ...now, ...change })),
    count(secs: number) {
      if (secs >= SHORTEST_SECS) save((now) => ({ ...now, sessions: now.sessions + 1, secs: now.secs + secs }));
    },
  };
}
