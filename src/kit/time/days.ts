import { useEffect, useState } from 'react';
import { onForegroundChange } from '@/platform/foreground';
import { useInterval } from './timers';

const DAY_MS = 86_400_000;

/** The local date as YYYY-MM-DD. */
export function dayKey(date = new Date()) {
  const two = (n: number) => String(n).padStart(2, '0');
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
}

/** Local noon of the day under a key, as far as can be from a change of date. */
export function noonOf(key: string) {
  const [year, month, day] = key.split('-').map(Number);
  return new Date(year, month - 1, day, 12);
}

/** Local midnight, `days` calendar days after the date's day. */
export const midnight = (date: Date, days = 0) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

/** A local time of day, in minutes, on the date's day: right also on the day of a clock change. */
export const timeOn = (date: Date, minutes: number) => new Date(date.getFullYear(), date.getMonth(), date.getDate(), 0, minutes);

/** Whole local days from one time's day to another's. */
export const dayIndex = (from: number, to: number) =>
  Math.round((midnight(new Date(to)).getTime() - midnight(new Date(from)).getTime()) / DAY_MS);

/** The Monday that begins the date's week. */
export const mondayOf = (date: Date) => midnight(date, -((date.getDay() + 6) % 7));

/** The n days that end with the date's day, oldest first. */
export const lastDays = (date: Date, n: number) =>
  Array.from({ length: n }, (_, i) => midnight(date, i - n + 1)).map((day) => ({ key: dayKey(day), date: day }));

/** What was practised on each day, by day key. */
export type DayLog = Record<string, { ms: number; sessions: number }>;

/** The log with one more session on today's page. */
export function logToday(days: DayLog, ms: number): DayLog {
  const today = dayKey();
  const before = days[today] ?? { ms: 0, sessions: 0 };
  return { ...days, [today]: { ms: before.ms + ms, sessions: before.sessions + 1 } };
}

/** Today's local midnight; changes at midnight and on return to the foreground. */
export function useToday() {
  const [today, setToday] = useState(() => midnight(new Date()));
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const look = () => {
      const now = new Date();
      setToday((today) => (midnight(now).getTime() === today.getTime() ? today : midnight(now)));
      clearTimeout(timer);
      timer = setTimeout(look, midnight(now, 1).getTime() - now.getTime());
    };
    look();
    const stop = onForegroundChange((state) => state === 'active' && look());
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, []);
  return today;
}

/** The time, renewed at each interval and on return to the foreground. */
export function useNow(intervalMs = 60_000) {
  const [now, setNow] = useState(() => new Date());
  useInterval(() => setNow(new Date()), intervalMs);
  useEffect(() => onForegroundChange((state) => state === 'active' && setNow(new Date())), []);
  return now;
}
