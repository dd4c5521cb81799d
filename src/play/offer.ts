/*
 * Decides whether to offer a reminder now, and at which moment. A positive answer also stamps the
 * time of the offer in the settings and tracks it as shown, so call this only when the offer will
 * really appear.
 */
import { useJournal, useSettings } from '@/kit';
import { track } from '@/kit/memory/events';
import type { MoodEntry } from '@/kit/memory/journal';
import { sinceNoted } from '@/kit/memory/noted';
import type { ReminderCue } from '@/kit/memory/settings';
import { cueNear, OFFER_GAP, useReminderLog } from '@/reminders';

export type ReminderOffer = { cue: ReminderCue; at: number };

/**
 * A mood of 4 or 5 counts without a `before`. Below 4 it must have risen, so 2 then 3 counts, and
 * 3 then 3 does not.
 */
const helped = ({ afterPlay, mood, before }: MoodEntry) => afterPlay && (mood >= 4 || (before !== undefined && mood > before));

/** A daily reminder at about this time, for somebody who has none and whom the app has helped more than once. */
export function reminderOffer(): ReminderOffer | undefined {
  const { reminderOn, puzzleOn, reminderOfferedAt, set } = useSettings.getState();
  const now = new Date();
  const wanted =
    !reminderOn &&
    !puzzleOn &&
    !useReminderLog.getState().paused &&
    sinceNoted(reminderOfferedAt, now.getTime()) >= OFFER_GAP &&
    useJournal.getState().moods.filter(helped).length >= 2;
  if (!wanted) return undefined;
  const offer = cueNear(now.getHours() * 60 + now.getMinutes());
  set({ reminderOfferedAt: now.getTime() });
  track('reminder_offer', { result: 'shown', cue: offer.cue, time: offer.at });
  return offer;
}
