import { useState } from 'react';

const DAY_MS = 86_400_000;

/** The local date as YYYY-MM-DD. */
export function dayKey(date = new Date()) {
  const two = (n: number) => String(n).padStart(2, '0');
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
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

/** Today's local midnight; changes at midnight and on return to the foreground. */
export function useToday() {
  const [today] = useState(() => midnight(new Date()));
  return today;
}
