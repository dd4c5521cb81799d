/*
 * Keeps each pattern's settings and session totals in persistent state. The hook returns them with
 * `change` for the settings, `book` for a finished session, and `loaded`.
 */
import { usePersistentState } from '@/kit';
import { isShare, maybe, within } from '@/kit/memory/likeness';
import { isAmbient } from '@/kit/sound/mix';
import type { BreathSummary } from '../breath/schedule';

/** What a pattern remembers, under its own id. */
export type BreathPrefs = {
  v: 1;
  /** The chosen length, in the pattern's unit. */
  len: number;
  sound: boolean;
  haptics: boolean;
  ambient: boolean;
  bed: string;
  volume: number;
  counting: boolean;
  sessions: number;
  totalMs: number;
  lastMs?: number;
};

export type ChangePrefs = (change: Partial<BreathPrefs>) => void;

/** Sessions shorter than this were no more than a look. */
export const SHORTEST_SESSION_MS = 15_000;

/**
 * Limits for stored values: a length from 1 to 120, for example, and a `lastMs` that may be
 * absent.
 */
const USABLE = {
  len: within(1, 120),
  bed: isAmbient,
  volume: isShare,
  totalMs: within(0, 1e12),
  lastMs: maybe(within(0, 1e9)),
};

export function useBreathPrefs(id: string, len: number, bed: string) {
  const [prefs, save, loaded] = usePersistentState<BreathPrefs>(
    `${id}:prefs`,
    {
      v: 1,
      len,
      sound: true,
      haptics: true,
      ambient: true,
      bed,
      volume: 0.45,
      counting: true,
      sessions: 0,
      totalMs: 0,
    },
    USABLE,
  );
  // Merges into the newest state rather than the rendered one, so two quick changes do not undo
  // each other.
  const change: ChangePrefs = (changed) => save((now) => ({ ...now, ...changed }));
  // Adds one session and its time to the totals; `lastMs` is replaced, not summed.
  const book = ({ ms }: BreathSummary) => save((now) => ({ ...now, sessions: now.sessions + 1, totalMs: now.totalMs + ms, lastMs: ms }));
  return { prefs, change, book, loaded };
}
