/*
 * Runs the reminder service against a fake phone and the app's stores, and checks what ends up
 * scheduled, logged and opened. begin replaces the settings and the log and plans once; tests then
 * move the fake clock, answer a reminder or break a phone method, and plan again with
 * syncReminders. The fake phone keeps what was scheduled from one planning to the next, while
 * beforeEach gives each test a fresh one on 17 December 2026 at 10:00.
 */
import { router } from 'expo-router';
import { useEvents } from '@/kit/memory/events';
import { type SettingsState, useSettings } from '@/kit/memory/settings';
import { useStats } from '@/kit/memory/stats';
import type { NotificationRequest, NotificationResponse, Notifications, ScheduledNotification } from '@/platform/notifications.types';
import { storage } from '@/platform/storage';
import { announceRoutes } from '@/start/routes';
import {
  allowReminders,
  answerInBackground,
  notifPermission,
  onResponse,
  previewFor,
  type ReminderLog,
  resumeReminders,
  startReminders,
  stopReminders,
  syncReminders,
  useReminderLog,
} from '.';

type Phone = Notifications & { asked: NotificationRequest[]; shown: Map<string, ScheduledNotification>; channels: string[] };
/**
 * Jest lifts the mock calls above the imports, and lets their factories use outer variables of
 * this kind only if the name starts with mock. It is read on each load, so a test can swap the
 * phone; undefined stands for a platform without notifications.
 */
let mockPhone: Phone | undefined;
jest.mock('@/platform/notifications', () => ({ loadNotifications: async () => mockPhone }));
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
const push = router.push as jest.Mock;

/** A phone that allows everything and does what it is asked. */
function newPhone(): Phone {
  const shown: Phone['shown'] = new Map();
  const asked: NotificationRequest[] = [];
  const channels: string[] = [];
  return {
    asked,
    shown,
    channels,
    permission: async () => ({ granted: true, canAsk: true }),
    askPermission: async () => ({ granted: true, canAsk: true }),
    setQuietChannel: async (id) => void channels.push(id),
    deleteChannel: async () => {},
    setCategory: async () => {},
    scheduled: async () => [...shown.values()],
    // asked keeps each request in order, shown only the latest under an id, so asked tells whether
    // a planning scheduled anything again.
    schedule: async (request) => {
      asked.push(request);
      shown.set(request.id, { ...request, daily: false });
    },
    cancel: async (id) => void shown.delete(id),
    dismiss: async () => {},
    lastResponse: async () => undefined,
    clearLastResponse: async () => {},
    onResponse: () => () => {},
  };
}

const at = (day: number, hour = 0, minute = 0) => new Date(2026, 11, day, hour, minute).getTime();
/**
 * A random deliveredAt makes each response an answer of its own; a test of one answer told twice
 * passes the same object again.
 */
const response = (id: string, action = 'tap'): NotificationResponse => {
  const data = { url: '/play/slime', type: 'daily', copyId: 'daily-8' };
  return { id, action, deliveredAt: Math.random(), title: 'Breathe out', body: 'With Slime', data };
};
const events = (name: string) => useEvents.getState().events.flatMap(({ n, p }) => (n === name ? [p] : []));
const pending = () => useReminderLog.getState().pending.map(({ id }) => id.slice('ombri.'.length));

let phone: Phone;

async function begin(settings: Partial<SettingsState>, log: Partial<ReminderLog> = {}) {
  // The true replaces the whole state, so no setting of an earlier test stays behind. The phone is
  // left as it is, with what it already shows.
  useSettings.setState({ ...useSettings.getInitialState(), ...settings }, true);
  useReminderLog.setState({ ...useReminderLog.getInitialState(), ...log }, true);
  await syncReminders();
}

/** Three reminders of the last days that nobody answered. */
const letPass = [14, 15, 16].map((day) => ({
  id: `ombri.daily.2026-12-${day}`,
  at: at(day, 19),
  type: 'daily' as const,
  copyId: 'daily-0',
}));

beforeEach(() => {
  jest.useFakeTimers({ now: at(17, 10) });
  phone = newPhone();
  mockPhone = phone;
  push.mockReset();
  useEvents.setState({ events: [] });
  useStats.setState({ days: {} });
});

test('a phone that refuses is asked again, and what it never showed is not ignored', async () => {
  // While its channels cannot be set up, nothing counts as pending, so the next planning starts
  // from nothing instead of trusting reminders that the phone never took.
  phone.setQuietChannel = () => Promise.reject(new Error('busy'));
  await begin({ reminderOn: true });
  expect(pending()).toEqual([]);

  phone.setQuietChannel = async (id) => void phone.channels.push(id);
  const { schedule } = phone;
  // Only the 18th is refused. It stays out of pending, so on the 19th at 07:00 just the reminder
  // of the 17th, 36 hours old, counts as ignored.
  phone.schedule = async (request) => (request.id.endsWith('18') ? Promise.reject(new Error('no')) : schedule(request));
  await syncReminders();
  expect(phone.channels).toEqual(['ombri.daily', 'ombri.puzzle', 'ombri.winddown', 'ombri.weekly', 'ombri.welcome']);
  expect(pending()).toEqual(['daily.2026-12-17', 'daily.2026-12-19']);

  jest.setSystemTime(at(19, 7));
  await syncReminders();
  expect(useReminderLog.getState()).toMatchObject({ ignored: 1, sent: [at(17, 19)] });
  expect(events('notif_ignored')).toEqual([{ type: 'daily', copyId: 'daily-8', hour: 19 }]);
});

test('reminders carry their link, channel and buttons', async () => {
  await begin({ reminderOn: true, reminderCue: 'coffee', reminderAt: 510, windDownOn: true });
  // At 10:00 today's 08:30 has passed, so the wind-down comes first and the daily one starts
  // tomorrow. Tomorrow is day 20805, and 20805 % 15 = 0 picks coffee-0.
  const [winddown, daily] = phone.asked;
  expect(winddown).toMatchObject({ id: 'ombri.winddown.2026-12-17', at: at(17, 21, 30), channel: 'ombri.winddown', category: undefined });
  expect(daily).toMatchObject({ id: 'ombri.daily.2026-12-18', at: at(18, 8, 30), channel: 'ombri.daily', category: 'ombri.snooze2' });
  expect(daily.data).toEqual({ url: expect.stringMatching(/^\/play\//), type: 'daily', copyId: 'coffee-0' });
  await begin({ reminderOn: true, reminderAt: 1290 });
  // Two hours after 08:30 is still before 21:30, but two hours after 21:30 is not, so this
  // reminder gets another category than the one above.
  expect(phone.asked.at(-1)?.category).toBe('ombri.snooze1');
});

test('only what changed is scheduled again, such as a plan shuffled since', async () => {
  const foreign = { id: 'other', title: '', body: '', daily: false };
  // Three that are not in the plan: the one with daily: true and the weekly one that no setting
  // asks for are cancelled, while the other is left alone.
  phone.shown.set('other', foreign).set('old', { ...foreign, id: 'old', daily: true });
  phone.shown.set('ombri.weekly.2026-12-20', { ...foreign, id: 'ombri.weekly.2026-12-20' });
  const settings = { reminderOn: true, reminderCue: 'bed' as const };
  await begin(settings);
  expect([...phone.shown.keys()]).toEqual(['other', ...[17, 18, 19].map((day) => `ombri.daily.2026-12-${day}`)]);
  expect(phone.asked[0]).toMatchObject({ data: { url: '/play/snow-shovel' }, body: expect.stringContaining('Snow Shovel') });

  phone.asked.length = 0;
  await syncReminders();
  expect(phone.asked).toEqual([]);

  // The swap is saved for the 17th alone, so one reminder changes its mini-app and only that one
  // is scheduled again. The 18th and 19th keep theirs.
  await storage.setItem('ombri.save.calm-plan', JSON.stringify({ day: '2026-12-17', swaps: { unwind: 1 } }));
  await syncReminders();
  expect(phone.asked.map(({ data }) => data.url)).toEqual(['/play/slime']);
  await storage.removeItem('ombri.save.calm-plan');
});

test('three unanswered in a row pause the reminders until someone answers or resumes', async () => {
  // The latest of the three came 15 hours ago, past the six hours of IGNORE_AFTER, so this
  // planning counts three and pauses. The one after it must not note the pause again.
  await begin({ reminderOn: true, welcomeBackOn: true }, { pending: letPass });
  expect(useReminderLog.getState()).toMatchObject({ paused: true, ignored: 3, pending: [] });
  await syncReminders();
  expect(events('reminders_paused')).toEqual([{ reason: 'ignored' }]);

  await resumeReminders();
  expect(pending()).toContain('daily.2026-12-17');

  await stopReminders();
  expect([...phone.shown.keys()]).toEqual([]);
  expect(useSettings.getState()).toMatchObject({ reminderOn: false, welcomeBackOn: false });
});

test('a date that was wrong for a moment pauses nothing', async () => {
  await begin({ reminderOn: true });
  const planned = pending();
  expect(planned).toHaveLength(3);
  // Seen from 2031, the three planned are long past and unanswered, so they count as ignored. Back
  // in 2026, withoutAhead drops what was noted at a later time: 3 - 3 leaves 0, and the pause goes
  // with them.
  jest.setSystemTime(new Date(2031, 0, 1));
  await syncReminders();
  expect(useReminderLog.getState()).toMatchObject({ paused: true, ignored: 3 });

  jest.setSystemTime(at(17, 11));
  await syncReminders();
  expect(useReminderLog.getState()).toMatchObject({ paused: false, ignored: 0, sent: [] });
  expect(pending()).toEqual(planned);
});

test('without the permission nothing is planned', async () => {
  phone.permission = async () => ({ granted: false, canAsk: false });
  await begin({ reminderOn: true });
  expect(phone.asked).toEqual([]);
  expect(await notifPermission()).toBe('denied');
  expect(await allowReminders()).toBe(false);

  // A phone that fails to answer reads as unavailable, but allowReminders passes the error on to
  // its caller. With no phone at all it gives false, and planning ends without an error.
  phone.permission = () => Promise.reject(new Error('no answer'));
  expect(await notifPermission()).toBe('unavailable');
  await expect(allowReminders()).rejects.toThrow('no answer');

  mockPhone = undefined;
  expect(await allowReminders()).toBe(false);
  await syncReminders();
});

test('the look back comes only in a week with a visit', async () => {
  const weekly = async (visit: string) => {
    useStats.setState({ days: { [visit]: { ms: 1, sessions: 1 } } });
    await begin({ weeklyOn: true });
    return pending();
  };
  // The 13th is the Sunday before, so its visit belongs to the week already past; the 14th is the
  // Monday on which the week of the 20th begins.
  expect(await weekly('2026-12-13')).toEqual([]);
  expect(await weekly('2026-12-14')).toEqual(['weekly.2026-12-20']);
});

describe('buttons', () => {
  test('"Tomorrow" brings the same words tomorrow', async () => {
    await begin({ reminderOn: true }, { ignored: 2 });
    // The answer is to the reminder of the 16th, but the one put off gets the id of its new day,
    // the 18th, and so takes the place of that day's daily one. Its title and route come from the
    // response.
    await onResponse(response('ombri.daily.2026-12-16', 'tomorrow'));
    await syncReminders();
    expect(phone.shown.get('ombri.daily.2026-12-18')).toMatchObject({ at: at(18, 19), title: 'Breathe out', data: { url: '/play/slime' } });
    expect(useReminderLog.getState().ignored).toBe(0);
    expect(events('notif_snooze')).toEqual([{ type: 'daily', copyId: 'daily-8', to: 'tomorrow' }]);
    expect(push).not.toHaveBeenCalled();
  });

  test.each([
    [19, at(17, 21)],
    [20, undefined],
  ])('"Later tonight" at %i o’clock', async (hour, later) => {
    // From 19:00 two hours lead to 21:00; from 20:00 they would lead to 22:00, past 21:30, so
    // nothing is put off. The press still counts as an answer and lifts the pause.
    jest.setSystemTime(at(17, hour));
    await begin({ reminderOn: true }, { paused: true, ignored: 3 });
    await onResponse(response('ombri.daily.2026-12-17', 'later'));
    expect(useReminderLog.getState()).toMatchObject({ paused: false, ignored: 0 });
    expect(useReminderLog.getState().snooze?.at).toBe(later);
  });
});

test('a button pressed while the app is closed is planned and stored before its code may end, and handled once', async () => {
  await begin({ reminderOn: true });
  const { setItem } = storage;
  const { schedule } = phone;
  // Waits by turns of the microtask queue, since the fake timers would hold back a setTimeout.
  // With such slow writes and scheduling, a step that answerInBackground did not wait for would be
  // missing from the checks below.
  const pass = async (turns: number) => {
    while (turns-- > 0) await null;
  };
  const write = jest.spyOn(storage, 'setItem').mockImplementation((key, text) => pass(100).then(() => setItem(key, text)));
  phone.schedule = (request) => pass(1000).then(() => schedule(request));
  const pressed = response('ombri.daily.2026-12-16', 'tomorrow');
  onResponse(pressed); // The phone tells both, if there is still someone to tell.
  await answerInBackground(pressed);
  const stored = JSON.parse((await storage.getItem('ombri.reminders')) ?? '');
  write.mockRestore();
  expect(phone.shown.get('ombri.daily.2026-12-18')?.title).toBe('Breathe out');
  expect(stored).toMatchObject({ opened: [], snooze: { at: at(18, 19) }, pending: useReminderLog.getState().pending });

  // The app is opened, and its code starts anew with what was stored.
  jest.setSystemTime(at(18, 8));
  // The state is replaced by what was stored, and the same press comes in once more. Handled again
  // on the 18th, "tomorrow" would move the reminder to the 19th and note a second event.
  useReminderLog.setState(stored, true);
  await onResponse(pressed);
  await syncReminders();
  expect(useReminderLog.getState().snooze?.at).toBe(at(18, 19));
  expect(events('notif_snooze')).toHaveLength(1);
});

describe('while the phone is busy planning', () => {
  /** Lets something happen in the middle of a planning that is about to pause the reminders. */
  async function meanwhile(happen: () => unknown) {
    const { scheduled } = phone;
    phone.scheduled = async () => {
      // The method is put back before happen runs, so the interruption comes once and later
      // plannings go through undisturbed.
      phone.scheduled = scheduled;
      await happen();
      return scheduled();
    };
    await begin({ reminderOn: true }, { pending: letPass });
    await syncReminders();
  }

  test('an answer is not lost, and is planned with', async () => {
    await meanwhile(() => onResponse(response('ombri.daily.2026-12-16', 'tomorrow')));
    expect(useReminderLog.getState()).toMatchObject({ paused: false, ignored: 0, snooze: { at: at(18, 19) } });
    expect(phone.shown.get('ombri.daily.2026-12-18')?.title).toBe('Breathe out');
  });

  test('nor is the wish to go on', async () => {
    // void hands back nothing to wait for, so the planning goes on while the resume is still under
    // way.
    await meanwhile(() => void resumeReminders());
    expect(useReminderLog.getState()).toMatchObject({ paused: false, ignored: 0 });
    expect(pending()).toHaveLength(3);
  });
});

test('a tap that starts the app opens its route once, as soon as there are routes', async () => {
  const tap = response('ombri.daily.2026-12-16');
  const clear = jest.spyOn(phone, 'clearLastResponse');
  // The tap arrives twice, as the last response and through the listener, and startReminders is
  // called twice as well; still, one route opens and one event is noted.
  phone.lastResponse = async () => tap;
  phone.onResponse = (listener) => {
    listener(tap);
    return () => {};
  };
  useSettings.setState({ reminderOn: true });
  useReminderLog.setState({ ...useReminderLog.getInitialState(), pending: letPass }, true);
  startReminders();
  startReminders();
  await syncReminders();
  expect(push).not.toHaveBeenCalled();
  announceRoutes();
  await syncReminders();
  expect(push.mock.calls).toEqual([['/play/slime']]);
  expect(clear).toHaveBeenCalledTimes(1);
  expect(events('notif_open')).toEqual([{ type: 'daily', copyId: 'daily-8', hour: 10 }]);
  expect(useReminderLog.getState()).toMatchObject({ paused: false, ignored: 0 });

  phone.asked.length = 0;
  // With a visit today, today's daily reminder drops out and the plan starts with the 18th.
  useStats.setState({ days: { '2026-12-17': { ms: 1, sessions: 1 } } });
  await syncReminders();
  expect(pending()[0]).toBe('daily.2026-12-18');

  await onResponse(response('someone-else'));
  expect(events('notif_open')).toHaveLength(1);
});

test('the preview shows tomorrow', async () => {
  jest.setSystemTime(at(17, 10));
  expect(await previewFor('welcome', 'custom')).toEqual({
    title: 'No catching up needed',
    body: 'Just one easy thing, if you’d like: Bubble Wrap.',
    app: 'Bubble Wrap',
  });
  // The 18th is day 20805, and 20805 % 10 = 5 picks the sixth puzzle line; today would give the
  // fifth.
  expect(await previewFor('puzzle', 'custom')).toEqual({
    title: 'New today',
    body: 'A gentle Calcudoku. Pick it up, put it down.',
    app: 'Calcudoku',
  });
  expect((await previewFor('weekly', 'coffee')).app).toBe('Today');
  expect((await previewFor('winddown', 'coffee')).app).toBeUndefined();
});
