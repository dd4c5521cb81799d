import type { ReminderCue, SettingsState } from '@/kit/memory/settings';
import { dayKey, midnight, timeOn } from '@/kit/time/days';
import { type CopyLine, CUES, REMINDER_COPY, type ReminderType, WELCOME_COPY } from './copy';
import { clampAwake } from './times';

/** What comes first when a day has more reminders than it may. */
export const TYPE_PRIORITY: Readonly<Record<ReminderType, number>> = { welcome: 0, weekly: 1, daily: 2, puzzle: 2, winddown: 3 };

/** Reminders a day; one more when a daily time and the wind-down are both wanted. */
export const DAILY_CAP = 1;
/** Reminders in any seven days. */
export const WEEK_CAP = 4;
/** So many unanswered in a row pause the reminders. No more than that are ever on their way. */
export const IGNORE_LIMIT = 3;
/** A reminder unanswered for so long counts as ignored. */
export const IGNORE_AFTER = 6 * 3_600_000;
/** Sundays at six in the evening. */
export const WEEKLY_AT = 1080;
/** Days after the last visit. */
export const WELCOME_DAYS: readonly number[] = [4, 10];
/** The least time between two offers of a reminder after play. */
export const OFFER_GAP = 14 * 86_400_000;

const DAY_MS = 86_400_000;
export const WEEK_MS = 7 * DAY_MS;
const LEAD_MS = 60_000;

export type PlannedReminder = {
  /** One for each kind and day, so that planning a day again meets the same reminder. */
  id: string;
  type: ReminderType;
  at: number;
  copyId: string;
  title: string;
  body: string;
  url: string;
};

/** A reminder put off, with the words it had. */
export type SnoozedReminder = Omit<PlannedReminder, 'id'>;

/** Where a reminder leads, and the name of the mini-app that it opens, if it does. */
export type ReminderLink = { url: string; app?: string };
export type LinkFor = (type: ReminderType, date: Date) => ReminderLink;

export type ReminderPrefs = Pick<
  SettingsState,
  'reminderOn' | 'puzzleOn' | 'windDownOn' | 'weeklyOn' | 'welcomeBackOn' | 'reminderAt' | 'windDownAt' | 'reminderCue' | 'reminderDays'
>;

export type ReminderPlanInput = {
  now: number;
  prefs: ReminderPrefs;
  visitedToday: boolean;
  /** When earlier reminders came. */
  sent: readonly number[];
  /** Unanswered in a row. */
  ignored: number;
  paused: boolean;
  snooze?: SnoozedReminder | null;
  link: LinkFor;
};

/** Days since 1970 by the calendar. */
const dayNumber = (date: Date) => Math.round(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY_MS);

/** Picks a day's line: the next one every day, the weekly one every week. */
export const copyIndex = (type: ReminderType, date: Date) => (type === 'weekly' ? Math.floor(dayNumber(date) / 7) : dayNumber(date));

export function lineFor(type: ReminderType, index: number, cue: ReminderCue = 'custom'): { copyId: string; line: CopyLine } {
  if (type === 'welcome') return { copyId: `welcome-${index}`, line: WELCOME_COPY[Math.min(index, 1)] };
  const ofCue = type === 'daily' ? CUES[cue].lines : [];
  const lines = [...ofCue, ...REMINDER_COPY[type]];
  const i = ((index % lines.length) + lines.length) % lines.length;
  return { copyId: i < ofCue.length ? `${cue}-${i}` : `${type}-${i - ofCue.length}`, line: lines[i] };
}

export const fill = (text: string, app?: string) =>
  text
    .split('{app}')
    .join(app || 'something gentle')
    .replace(/^something/, 'Something');

/** The reminders of the coming eleven days, in the order of their times. */
export function planReminders({ now, prefs, visitedToday, sent, ignored, paused, snooze, link }: ReminderPlanInput): PlannedReminder[] {
  if (paused) return [];
  const today = new Date(now);
  const dailyTime = clampAwake(prefs.reminderAt);
  const wantsDaily = prefs.reminderOn || prefs.puzzleOn;
  const dayCap = wantsDaily && prefs.windDownOn ? DAILY_CAP + 1 : DAILY_CAP;
  const idOf = (type: ReminderType, date: Date) => `ombri.${type}.${dayKey(date)}`;
  const snoozed = snooze ? { ...snooze, id: idOf(snooze.type, new Date(snooze.at)) } : undefined;

  function make(type: ReminderType, date: Date, time: number, index = copyIndex(type, date)): PlannedReminder {
    const { url, app } = link(type, date);
    const { copyId, line } = lineFor(type, index, prefs.reminderCue);
    const at = timeOn(date, time).getTime();
    return { id: idOf(type, date), type, at, copyId, title: fill(line.title, app), body: fill(line.body, app), url };
  }

  function wishesFor(date: Date, isToday: boolean) {
    const wishes: PlannedReminder[] = [];
    if (prefs.weeklyOn && date.getDay() === 0) wishes.push(make('weekly', date, WEEKLY_AT));
    if (wantsDaily && prefs.reminderDays.includes(date.getDay()) && !(isToday && visitedToday)) {
      const puzzle = prefs.puzzleOn && (!prefs.reminderOn || dayNumber(date) % 2 === 1);
      wishes.push(make(puzzle ? 'puzzle' : 'daily', date, dailyTime));
    }
    if (prefs.windDownOn) wishes.push(make('winddown', date, prefs.windDownAt));
    wishes.sort((a, b) => TYPE_PRIORITY[a.type] - TYPE_PRIORITY[b.type]);
    return wishes;
  }

  const plan: PlannedReminder[] = [];
  for (let days = 0; days <= Math.max(...WELCOME_DAYS); days++) {
    const date = midnight(today, days);
    const welcome = WELCOME_DAYS.indexOf(days);
    if (prefs.welcomeBackOn && welcome >= 0) {
      plan.push(make('welcome', date, dailyTime, welcome));
    } else if (days < 7) {
      const inTime = ({ at }: PlannedReminder) => at - now > LEAD_MS;
      const again = snoozed && dayKey(new Date(snoozed.at)) === dayKey(date) ? [snoozed].filter(inTime) : [];
      const others = wishesFor(date, days === 0).filter((wish) => inTime(wish) && wish.id !== again[0]?.id);
      plan.push(...[...again, ...others].slice(0, dayCap));
    }
  }

  const taken = [...sent];
  let budget = IGNORE_LIMIT - ignored;
  return plan
    .sort((a, b) => a.at - b.at)
    .filter((reminder) => {
      const { type, at } = reminder;
      // A reminder that was put off takes the place of one already counted.
      if (reminder !== snoozed && taken.filter((time) => time > at - WEEK_MS && time <= at).length >= WEEK_CAP) return false;
      if (type !== 'welcome' && budget-- <= 0) return false;
      taken.push(at);
      return true;
    });
}

/** Folds the reminders whose time has come into the times sent and the count of those unanswered in a row. */
export function settle<Pending extends { id: string; at: number }>(
  pending: readonly Pending[],
  opened: readonly string[],
  now: number,
  ignored: number,
): { ignored: number; sent: number[]; left: Pending[] } {
  const due = pending.filter(({ at }) => at <= now).sort((a, b) => a.at - b.at);
  return {
    ignored: due.reduce((count, { id, at }) => (opened.includes(id) || now - at < IGNORE_AFTER ? 0 : count + 1), ignored),
    sent: due.map(({ at }) => at),
    left: pending.filter(({ at }) => at > now),
  };
}
