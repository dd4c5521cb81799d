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
  paused: boolean;
  snooze: SnoozedReminder | null;
};

export const useReminderLog = createPersisted<ReminderLog>('reminders', 'all', () => ({
  pending: [],
  sent: [],
  opened: [],
  answers: [],
  ignored: 0,
  paused: false,
  snooze: null,
}));
