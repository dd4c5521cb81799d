import { isWatched, onWatchedChange } from '@/platform/watched';
import { dayKey, midnight } from '../time/days';
import { isTime } from './likeness';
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

/** What has been booked of a visit, which may go on. */
export type BookedVisit = { ms: number; completed: boolean; day: string };

type StatsActions = {
  toggleFavorite(id: string): void;
  /**
   * Books a visit that has lasted `ms` so far and began with so many completions of its mini-app. When it goes on, hand in what
   * this gave back: then only the rest is booked. What is too short to count waits for that.
   */
  recordSession(id: string, ms: number, completionsBefore: number, booked?: BookedVisit): BookedVisit | undefined;
  /** Keeps the value if it beats the best so far, and says whether it did. */
  submitBest(key: string, value: number, lowerIsBetter?: boolean): boolean;
};

const MAX_RECENTS = 24;
/** What is shorter was a look, not a visit. */
const SHORTEST_MS = 3000;

let awayMs = 0;
let awaySince = isWatched() ? undefined : performance.now();

onWatchedChange((watched) => {
  if (!watched) {
    awaySince ??= performance.now();
  } else if (awaySince !== undefined) {
    awayMs += performance.now() - awaySince;
    awaySince = undefined;
  }
});

/**
 * How long the app has been in the foreground since it started, without the hours of a night that nobody watched. A visit lasts the
 * difference of two such times, also when the phone's date is set meanwhile.
 */
export const foregroundMs = () => Math.round((awaySince ?? performance.now()) - awayMs);

let flushSession = () => {};

/** Sets what must run before a visit is booked, so that its completions are known by then. */
export function setSessionFlush(flush: () => void) {
  flushSession = flush;
}

const toggled = (ids: string[], id: string) => (ids.includes(id) ? ids.filter((other) => other !== id) : [id, ...ids]);
const moveToFront = (ids: string[], id: string) => [id, ...ids.filter((other) => other !== id)].slice(0, MAX_RECENTS);

const ITEMS = {
  favorites: '',
  recents: '',
  plays: { count: 0, totalMs: 0, lastAt: isTime },
  best: 0,
  days: { ms: 0, sessions: 0 },
};

export const useStats = createPersisted<StatsState & StatsActions>(
  'stats',
  ['favorites', 'recents', 'plays', 'best', 'days'],
  ITEMS,
  (set, get) => ({
    favorites: [],
    recents: [],
    plays: {},
    best: {},
    days: {},

    toggleFavorite: (id) => set((s) => ({ favorites: toggled(s.favorites, id) })),

    recordSession(id, ms, completionsBefore, booked) {
      flushSession();
      const completed = (useProgress.getState().completions[id]?.count ?? 0) > completionsBefore;
      const newlyCompleted = completed && !booked?.completed ? 1 : 0;
      const moreMs = ms - (booked?.ms ?? 0);
      if (moreMs < SHORTEST_MS && !newlyCompleted) {
        set((s) => ({ recents: moveToFront(s.recents, id) }));
        return booked;
      }
      const lastAt = Date.now();
      const day = dayKey(new Date(lastAt));
      set((s) => {
        const play = s.plays[id] ?? { count: 0, totalMs: 0, lastAt };
        const today = s.days[day] ?? { ms: 0, sessions: 0 };
        const count = play.count + (booked ? 0 : 1);
        const sessions = today.sessions + (booked?.day === day ? 0 : 1);
        return {
          recents: moveToFront(s.recents, id),
          plays: { ...s.plays, [id]: { count, totalMs: play.totalMs + moreMs, lastAt, completed: (play.completed ?? 0) + newlyCompleted } },
          days: { ...s.days, [day]: { ms: today.ms + moreMs, sessions, completed: (today.completed ?? 0) + newlyCompleted } },
        };
      });
      return { ms, completed, day };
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
