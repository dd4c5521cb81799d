import { dayIndex, dayKey, midnight } from '@/kit/time/days';
import { written } from '@/kit/time/written';

export const weekday = written({ weekday: 'long' });
/** "M" */
export const weekdayLetter = written({ weekday: 'narrow' });
/** "March 2027" */
export const monthAndYear = written({ month: 'long', year: 'numeric' });
/** "Friday, March 5" */
export const longDate = written({ weekday: 'long', month: 'long', day: 'numeric' });
/** "Friday, March 5, 2027" */
export const fullDate = written({ weekday: 'long', month: 'long', day: 'numeric', year: 'numeric' });
const monthDay = written({ month: 'long', day: 'numeric' });
const monthDayYear = written({ month: 'long', day: 'numeric', year: 'numeric' });
const shortMonthDay = written({ month: 'short', day: 'numeric' });

const sameYear = (at: number, now: number) => new Date(at).getFullYear() === new Date(now).getFullYear();

export const startOfDay = (at: number) => midnight(new Date(at)).getTime();

/** "Today", "Yesterday" or "Friday, March 5" */
export function dayLabel(at: number, now: number) {
  const key = dayKey(new Date(at));
  if (key === dayKey(new Date(now))) return 'Today';
  if (key === dayKey(midnight(new Date(now), -1))) return 'Yesterday';
  return sameYear(at, now) ? longDate(at) : fullDate(at);
}

/** "yesterday", "3 days ago", "last week" or "Mar 5" */
export function relativeDay(at: number, now: number) {
  const days = dayIndex(at, now);
  if (days <= 0) return 'today';
  if (days === 1) return 'yesterday';
  if (days < 7) return `${days} days ago`;
  return days < 14 ? 'last week' : shortMonthDay(at);
}

/** "March 5", and the year where it is another one */
export const dateLabel = (at: number, now: number) => (sameYear(at, now) ? monthDay(at) : monthDayYear(at));

/** Reads the day keys of many times. Neighbours share a day, so most are known already. */
export function dayKeys() {
  let from = 0;
  let to = 0;
  let key = '';
  return (at: number) => {
    if (at < from || at >= to) {
      const date = new Date(at);
      from = midnight(date).getTime();
      to = midnight(date, 1).getTime();
      key = dayKey(date);
    }
    return key;
  };
}
