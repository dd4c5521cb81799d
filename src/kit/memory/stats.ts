import { isForeground, onForegroundChange } from '@/platform/foreground';
import { dayKey, midnight } from '../time/days';
import { createPersisted } from './persisted';
import { useProgress } from './progress';

export type PlayRecord = { count: number; totalMs: number; lastAt: number; completed?: number };
export type DayRecord = { ms: number; sessions: number; completed?: number };

export type StatsState = {
  /** Newest first. */
  favorites: string[];
  recents: string[];
  plays: Record<string, PlayRecord>;
  best: Record<string, number>;
  /** By day key. */
  days: Record<string, DayRecord>;
};

type StatsActions = {
  toggleFavorite(id: string): void;
  /** Books a visit that ends now. Unless told, it counts as completed if a completion was booked since it began. */
  recordSession(id: string, elapsedMs: number, completed?: boolean): void;
  /** Keeps the value if it beats the best so far, and says whether it did. */
  submitBest(key: string, value: number, lowerIsBetter?: boolean): boolean;
};

const MAX_RECENTS = 24;
const MAX_AWAY = 50;
const SHORTEST_VISIT_MS = 3000;

/** When the app was out of sight, oldest first: that time belongs to no visit. */
const away: { from: number; to: number }[] = [];
let awaySince = isForeground() ? undefined : Date.now();

onForegroundChange((state) => {
  if (state !== 'active') {
    awaySince ??= Date.now();
  } else if (awaySince !== undefined) {
    away.push({ from: awaySince, to: Date.now() });
    if (away.length > MAX_AWAY) away.shift();
    awaySince = undefined;
  }
});

/** The milliseconds between two times that the app spent in the foreground. */
export function foregroundMs(start: number, end = Date.now()) {
  const spans = awaySince === undefined ? away : [...away, { from: awaySince, to: end }];
  const awayMs = spans.reduce((sum, { from, to }) => sum + Math.max(0, Math.min(to, end) - Math.max(from, start)), 0);
  return Math.max(0, end - start - awayMs);
}

let flushSession = () => {};

/** Sets what must run before a visit is booked, so that its completions are known by then. */
export function setSessionFlush(flush: () => void) {
  flushSession = flush;
}

const toggled = (ids: string[], id: string) => (ids.includes(id) ? ids.filter((other) => other !== id) : [id, ...ids]);
const moveToFront = (ids: string[], id: string) => [id, ...ids.filter((other) => other !== id)].slice(0, MAX_RECENTS);

export const useStats = createPersisted<StatsState & StatsActions>(
  'stats',
  ['favorites', 'recents', 'plays', 'best', 'days'],
  (set, get) => ({
    favorites: [],
    recents: [],
    plays: {},
    best: {},
    days: {},

    toggleFavorite: (id) => set((s) => ({ favorites: toggled(s.favorites, id) })),

    recordSession(id, elapsedMs, completed) {
      const now = Date.now();
      const start = now - elapsedMs;
      const ms = foregroundMs(start, now);
      flushSession();
      const done = completed ?? (useProgress.getState().completions[id]?.last ?? 0) >= start;
      if (ms < SHORTEST_VISIT_MS && !done) return set((s) => ({ recents: moveToFront(s.recents, id) }));

      const today = dayKey(new Date(now));
      set((s) => {
        const play = s.plays[id] ?? { count: 0, totalMs: 0, lastAt: 0 };
        const day = s.days[today] ?? { ms: 0, sessions: 0 };
        const completions = (record: { completed?: number }) => (record.completed ?? 0) + (done ? 1 : 0);
        return {
          recents: moveToFront(s.recents, id),
          plays: { ...s.plays, [id]: { count: play.count + 1, totalMs: play.totalMs + ms, lastAt: now, completed: completions(play) } },
          days: { ...s.days, [today]: { ms: day.ms + ms, sessions: day.sessions + 1, completed: completions(day) } },
        };
      });
    },

    submitBest(key, value, lowerIsBetter = false) {
      const beats = (best?: number) => best === undefined || (lowerIsBetter ? value < best : value > best);
      const isNew = beats(get().best[key]);
      set((s) => (beats(s.best[key]) ? { best: { ...s.best, [key]: value } } : s));
      return isNew;
    },
  }),
);

/** The days in a row with an entry, up to today, or to yesterday while today has none. */
export function streakFrom(days: Record<string, unknown>) {
  const today = new Date();
  const has = (daysAgo: number) => dayKey(midnight(today, -daysAgo)) in days;
  const latest = has(0) ? 0 : 1;
  let daysAgo = latest;
  while (has(daysAgo)) daysAgo++;
  return daysAgo - latest;
}
