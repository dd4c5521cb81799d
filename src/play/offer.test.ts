import { useJournal, useSettings } from '@/kit';
import type { MoodEntry } from '@/kit/memory/journal';
import { whenLoaded } from '@/kit/memory/persisted';
import { useReminderLog } from '@/reminders';
import { reminderOffer } from './offer';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

const answer = (mood: number, before?: number): MoodEntry => ({
  ...{ id: `${mood}${before}`, at: 1, emotions: [], source: 'slime', afterPlay: true },
  ...{ mood, before },
});
const HELPED = [answer(4), answer(3, 2)];
const now = new Date(2026, 11, 17, 20, 5);
const DAY = 86_400_000;

beforeEach(async () => {
  await Promise.all([whenLoaded(useSettings), whenLoaded(useJournal), whenLoaded(useReminderLog)]);
  jest.useFakeTimers({ now });
});
afterEach(() => jest.useRealTimers());

test.each([
  { to: 'somebody whom it helped twice', moods: HELPED, offers: true },
  {
    to: 'somebody whom it helped once',
    moods: [answer(4), answer(3), answer(2, 2), { ...answer(5), afterPlay: undefined }],
    offers: false,
  },
  { to: 'somebody with a daily reminder', settings: { reminderOn: true }, offers: false },
  { to: 'somebody with a puzzle reminder', settings: { puzzleOn: true }, offers: false },
  { to: 'somebody with a weekly one', settings: { weeklyOn: true }, offers: true },
  { to: 'somebody who was asked 13 days ago', settings: { reminderOfferedAt: now.getTime() - 13 * DAY }, offers: false },
  { to: 'somebody who was asked 14 days ago', settings: { reminderOfferedAt: now.getTime() - 14 * DAY }, offers: true },
  { to: 'somebody who was asked on a wrong date', settings: { reminderOfferedAt: now.getTime() + DAY }, offers: true },
  { to: 'somebody who ignored reminders', paused: true, offers: false },
])('a reminder is offered to $to: $offers', ({ moods = HELPED, settings, paused = false, offers }) => {
  useSettings.setState({ ...useSettings.getInitialState(), ...settings }, true);
  useJournal.setState({ moods });
  useReminderLog.setState({ paused });
  expect(reminderOffer()).toEqual(offers ? { cue: 'bed', at: 1290 } : undefined);
  if (offers) expect(useSettings.getState().reminderOfferedAt).toBe(now.getTime());
});
