import { usePersistentState } from '@/kit';
import { isShare, maybe, within } from '@/kit/memory/likeness';
import { isAmbient } from '@/kit/sound/mix';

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

const USABLE = { len: within(1, 120), bed: maybe(isAmbient), volume: isShare };

export function useGuidedPrefs(id: string, len: number, bed: string | null) {
  const [prefs, save] = usePersistentState<GuidedPrefs>(
    `${id}:guided`,
    {
      v: 1,
      len,
      bed,
      volume: 0.5,
      bells: true,
      sessions: 0,
      secs: 0,
    },
    USABLE,
  );
  return {
    prefs,
    change: (change: Partial<GuidedPrefs>) => save((now) => ({ ...now, ...change })),
    count(secs: number) {
      if (secs >= SHORTEST_SECS) save((now) => ({ ...now, sessions: now.sessions + 1, secs: now.secs + secs }));
    },
  };
}
