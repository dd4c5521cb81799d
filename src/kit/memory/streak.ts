import { type DayLog, logToday } from '../time/days';
import { usePersistentState } from './savedState';
import { streakFrom, useStats } from './stats';

const NO_DAYS: { v: 1; days: DayLog } = { v: 1, days: {} };
const DAYS = { days: { ms: 0, sessions: 0 } };

/** The days on which something was practised, kept under `logKey`, and their longest row, a best under `streakKey`. */
export function useDayStreak(logKey: string, streakKey: string) {
  const [{ days }, save] = usePersistentState(logKey, NO_DAYS, DAYS);
  const best = useStats((s) => s.best[streakKey] ?? 0);

  const record = (ms: number) => {
    let streak = 0;
    save((log) => {
      const days = logToday(log.days, ms);
      streak = streakFrom(days);
      return { ...log, days };
    });
    const newBest = useStats.getState().submitBest(streakKey, streak) && streak > 1; // the first day is no record yet
    return { streak, newBest };
  };
  return { days, best, record };
}
