import { dayIndex, dayKey, midnight, noonOf } from '@/kit/time/days';

export type ContextKind = 'tonight' | 'daily' | 'helps' | 'week' | 'new';

function orderAt(hour: number): ContextKind[] {
  if (hour >= 20 || hour < 4) return ['tonight', 'helps', 'week', 'new'];
  if (hour < 12) return ['daily', 'helps', 'week', 'new'];
  if (hour < 17) return ['helps', 'week', 'daily', 'new'];
  return ['helps', 'new', 'daily', 'week'];
}

/** Which rail suits the hour best. `helps` and `fresh` say whether those rails have something to show. */
export const contextOrder = (hour: number, { helps, fresh }: { helps: boolean; fresh: boolean }) =>
  orderAt(hour).filter((kind) => (kind !== 'helps' || helps) && (kind !== 'new' || fresh));

/** From so many days away on, a return is greeted as one. */
export const WELCOME_BACK_DAYS = 5;

/** Whole days since the last active day before today. */
export function daysAway(days: Readonly<Record<string, unknown>>, now: Date) {
  const today = dayKey(now);
  const last = Object.keys(days).reduce((latest, key) => (key < today && key > latest ? key : latest), '');
  return last ? dayIndex(noonOf(last).getTime(), now.getTime()) : undefined;
}

/** The longest run of days that follow one another. */
export function longestStreak(days: Readonly<Record<string, unknown>>) {
  let longest = 0;
  let run = 0;
  let next = '';
  for (const key of Object.keys(days).sort()) {
    run = key === next ? run + 1 : 1;
    next = dayKey(midnight(noonOf(key), 1));
    longest = Math.max(longest, run);
  }
  return longest;
}

export const sameDay = (time: number | undefined, date: Date) => !!time && dayKey(new Date(time)) === dayKey(date);

export function greeting(date: Date) {
  const hour = date.getHours();
  if (hour < 5) return 'Still awake';
  if (hour < 12) return 'Good morning';
  if (hour < 17) return 'Good afternoon';
  return hour < 21 ? 'Good evening' : 'Good night';
}

/** "12 min", "1h", "1h 30m" */
export function fmtMinutes(ms: number) {
  const minutes = Math.round(ms / 60_000);
  if (minutes < 60) return `${minutes} min`;
  const rest = minutes % 60;
  return `${Math.floor(minutes / 60)}h${rest ? ` ${rest}m` : ''}`;
}

/** "a, b & c" */
export const joinAnd = (texts: readonly string[]) =>
  texts.length > 1 ? `${texts.slice(0, -1).join(', ')} & ${texts[texts.length - 1]}` : (texts[0] ?? '');
