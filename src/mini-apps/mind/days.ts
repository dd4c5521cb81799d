import { dayKey } from '@/kit';
import { dayIndex, lastDays as daysUntil, noonOf } from '@/kit/time/days';

export type Day = {
  key: string;
  /** "M" */
  letter: string;
  /** Its noon. */
  date: number;
  today: boolean;
};

/** The n days that end today, oldest first, for a strip of them. */
export const lastDays = (n: number, now: number): Day[] =>
  daysUntil(new Date(now), n).map(({ key, date }, i) => ({
    key,
    letter: 'SMTWTFS'[date.getDay()],
    date: noonOf(key).getTime(),
    today: i === n - 1,
  }));

/** How long ago something was: "5 min ago", "yesterday", "2 weeks ago". */
export function relTime(at: number, now: number) {
  const minutes = Math.floor((now - at) / 60_000);
  if (minutes < 1) return 'just now';
  if (minutes < 60) return `${minutes} min ago`;
  if (dayKey(new Date(at)) === dayKey(new Date(now))) return 'earlier today';
  const days = dayIndex(at, now);
  if (days <= 1) return 'yesterday';
  if (days < 7) return `${days} days ago`;
  if (days < 14) return '1 week ago';
  if (days < 30) return `${Math.floor(days / 7)} weeks ago`;
  return new Date(at).toLocaleDateString(undefined, { day: 'numeric', month: 'short', year: 'numeric' });
}
