import { streakFrom, usePersistentState, useStats } from '@/kit';
import { type DayLog, logToday } from '@/kit/days';
import { short } from '@/kit/numbers';

export const STREAK_KEY = 'b01-breathe:streak';

const NO_DAYS: { v: 1; days: DayLog } = { v: 1, days: {} };

/** The days on which breaths were counted. */
export function useBreathStreak() {
  const [{ days }, save] = usePersistentState('b01-breathe:days', NO_DAYS);
  const best = useStats((s) => s.best[STREAK_KEY] ?? 0);

  const record = (ms: number) => {
    let streak = 0;
    save((log) => {
      const days = logToday(log.days, ms);
      streak = streakFrom(days);
      return { ...log, days };
    });
    const newBest = useStats.getState().submitBest(STREAK_KEY, streak) && streak > 1; // the first day is no record yet
    return { streak, newBest };
  };
  return { days, best, record };
}

/** The length of a session in minutes. */
export function minutesLabel(ms: number) {
  const minutes = ms / 60_000;
  if (minutes > 0 && minutes < 1) return '<1';
  return minutes < 10 ? short(minutes) : String(Math.round(minutes));
}
