import { midnight, timeOn } from '@/kit/time/days';

const MINUTE_MS = 60_000;

export type WindowInfo = {
  /** Whether the window is open, opens today, or next opens tomorrow. */
  state: 'now' | 'later' | 'tomorrow';
  start: number;
  end: number;
};

/**
 * Where a moment stands to the daily window. After today's review the next one to wait for is tomorrow's, unless today's is open.
 * A window that runs past midnight is over there.
 */
export function windowInfo(now: number, hour: number, minute: number, length: number, doneToday = false): WindowInfo {
  const opening = (days: number) => {
    // By the calendar: on the eve of a clock change, tomorrow's window is not 24 hours after today's.
    const start = timeOn(midnight(new Date(now), days), 60 * hour + minute).getTime();
    return { start, end: start + length * MINUTE_MS };
  };
  const today = opening(0);
  if (today.start <= now && now < today.end) return { state: 'now', ...today };
  if (now < today.start && !doneToday) return { state: 'later', ...today };
  return { state: 'tomorrow', ...opening(1) };
}

/** "6:30 PM" */
export const clock = (hour: number, minute: number) =>
  `${((hour + 11) % 12) + 1}:${String(minute).padStart(2, '0')} ${hour < 12 ? 'AM' : 'PM'}`;

/** A time still to come: "2h 5m". */
export function until(ms: number) {
  const minutes = Math.floor(ms / MINUTE_MS);
  if (minutes < 1) return 'under a minute';
  return minutes < 60 ? `${minutes}m` : `${Math.floor(minutes / 60)}h ${minutes % 60}m`;
}

/** How long ago something was, in hours that have passed: what was parked last night is "9 h ago" in the morning. */
export function ago(at: number, now: number) {
  const minutes = Math.floor((now - at) / MINUTE_MS);
  if (minutes < 1) return 'just now';
  if (minutes < 60) return `${minutes} min ago`;
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return `${hours} h ago`;
  const days = Math.floor(hours / 24);
  return days === 1 ? 'yesterday' : `${days} days ago`;
}
