import type { ReminderCue } from '@/kit/memory/settings';
import { clamp } from '@/kit/numbers/random';
import { midnight, timeOn } from '@/kit/time/days';
import { timeText } from '@/kit/time/written';
import { CUE_ORDER, CUES } from './copy';

// Times of day are minutes after midnight.

/** The quiet night: a daily reminder waits until it is over. */
export const QUIET_START = 1320;
export const QUIET_END = 480;
/** The latest daily reminder, and the latest a reminder can be put off to on its day. */
export const LATEST = 1290;

const HOUR_MS = 3_600_000;

export const clampAwake = (time: number) => clamp(time, QUIET_END, LATEST);

/** The routine moment close to a time of day, or else that time, to the half hour. */
export function cueNear(time: number): { cue: ReminderCue; at: number } {
  const cue = CUE_ORDER.find((other) => other !== 'custom' && Math.abs(CUES[other].at - time) <= 90);
  return cue ? { cue, at: CUES[cue].at } : { cue: 'custom', at: clampAwake(Math.round(time / 30) * 30) };
}

export type SnoozeAction = 'later' | 'tomorrow';

/** When a reminder put off at `now` comes again. Undefined when "later" would be too late today. */
export function snoozeAt(action: SnoozeAction, now: number, dailyTime: number) {
  const today = new Date(now);
  if (action === 'tomorrow') return timeOn(midnight(today, 1), dailyTime).getTime();
  const later = now + 2 * HOUR_MS;
  return later <= timeOn(today, LATEST).getTime() ? later : undefined;
}

export const canSnoozeLater = (at: number) => snoozeAt('later', at, 0) !== undefined;

/** By weekday, 0 for Sunday. */
export const WEEKDAY_SHORT = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'] as const;
/** The weekdays as a week runs. */
export const MONDAY_FIRST = [1, 2, 3, 4, 5, 6, 0] as const;

const WHOLE_SETS: Partial<Record<string, string>> = { '1234560': 'Every day', '12345': 'Weekdays', '60': 'Weekends' };

/** "Weekdays", "Mon, Wed, Sun" */
export function weekdaysLabel(days: readonly number[]) {
  const chosen = MONDAY_FIRST.filter((day) => days.includes(day));
  return WHOLE_SETS[chosen.join('')] ?? chosen.map((day) => WEEKDAY_SHORT[day]).join(', ');
}

/** "7:00 PM", as the phone writes it. */
export const fmtClock = (time: number) => timeText(timeOn(new Date(2026, 0, 1), time).getTime());
