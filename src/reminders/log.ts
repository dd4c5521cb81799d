import { isTime } from '@/kit/memory/likeness';
import { createPersisted } from '@/kit/memory/persisted';
import type { ReminderType } from './copy';
import type { SnoozedReminder } from './plan';

export type PendingReminder = { id: string; at: number; type: ReminderType; copyId: string };

export type ReminderLog = {
  /** What the phone will show. */
  pending: PendingReminder[];
  /** When reminders came, over the last seven days. */
  sent: number[];
  /** Ids of reminders answered since the last planning. */
  opened: string[];
  /** The latest answers, each as a key: the phone may tell of one again, even after the app's code has started anew. */
  answers: string[];
  /** How many in a row went unanswered. */
  ignored: number;
  /** When each of them was taken as ignored. */
  ignoredAt: number[];
  paused: boolean;
  snooze: SnoozedReminder | null;
};

const ITEMS = {
  pending: { id: '', at: isTime, type: '', copyId: '' },
  sent: 0,
  opened: '',
  answers: '',
  ignoredAt: 0,
  snooze: { type: '', at: isTime, copyId: '', title: '', body: '', url: '' },
};

export const useReminderLog = createPersisted<ReminderLog>('reminders', 'all', ITEMS, () => ({
  pending: [],
  sent: [],
  opened: [],
  answers: [],
  ignored: 0,
  ignoredAt: [],
  paused: false,
  snooze: null,
}));

/** What is noted when reminders are wanted again. */
export const NONE_IGNORED = { ignored: 0, ignoredAt: [], paused: false } satisfies Partial<ReminderLog>;

/** The log less what was noted at a time that now lies ahead: the phone's date was wrong then. */
export function withoutAhead(log: ReminderLog, now: number): ReminderLog {
  const past = (at: number) => at <= now;
  const ignoredAt = log.ignoredAt.filter(past);
  const wrongly = log.ignoredAt.length - ignoredAt.length;
  return {
    ...log,
    sent: log.sent.filter(past),
    ignored: Math.max(0, log.ignored - wrongly),
    ignoredAt,
    paused: log.paused && wrongly === 0,
  };
}
