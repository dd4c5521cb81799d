import { type Href, router } from 'expo-router';
import { markOpenSource, track } from '@/kit/memory/events';
import { jsonStorage } from '@/kit/memory/jsonStorage';
import { whenLoaded } from '@/kit/memory/persisted';
import { anyReminderOn, type ReminderCue, useSettings } from '@/kit/memory/settings';
import { useStats } from '@/kit/memory/stats';
import { dayKey, lastDays, midnight, mondayOf } from '@/kit/time/days';
import { onForegroundChange } from '@/platform/foreground';
import { loadNotifications, openNotificationSettings } from '@/platform/notifications';
import type { NotificationResponse, Notifications } from '@/platform/notifications.types';
import { routesReady } from '@/start/routes';
import type { ReminderType } from './copy';
import { linker } from './links';
import { NONE_IGNORED, type PendingReminder, type ReminderLog, useReminderLog, withoutAhead } from './log';
import { copyIndex, fill, IGNORE_AFTER, IGNORE_LIMIT, lineFor, type PlannedReminder, planReminders, settle, WEEK_MS } from './plan';
import { canSnoozeLater, clampAwake, type SnoozeAction, snoozeAt } from './times';

export { openNotificationSettings };

const CHANNEL_NAMES: Readonly<Record<ReminderType, string>> = {
  daily: 'Daily pause',
  puzzle: 'Daily puzzle',
  winddown: 'Wind-down',
  weekly: 'Weekly reflection',
  welcome: 'After a break',
};

const LATER = { id: 'later', title: 'Later tonight' };
const TOMORROW = { id: 'tomorrow', title: 'Tomorrow' };

/** What a notification carries along. */
type ReminderPayload = { url: string; type: ReminderType; copyId: string };

const hourOf = (at: number) => new Date(at).getHours();

// --- permission

export async function notifPermission(): Promise<'granted' | 'undetermined' | 'denied' | 'unavailable'> {
  try {
    const permission = await (await loadNotifications())?.permission();
    if (!permission) return 'unavailable';
    if (permission.granted) return 'granted';
    return permission.canAsk ? 'undetermined' : 'denied';
  } catch {
    return 'unavailable';
  }
}

/** Asks for the permission if it is needed and can still be asked for. Fails when the phone does not answer. */
export async function allowReminders() {
  const notifications = await loadNotifications();
  if (!notifications) return false;
  let { granted, canAsk } = await notifications.permission();
  if (!granted && canAsk) {
    granted = (await notifications.askPermission()).granted;
    track('notif_permission', { result: granted ? 'granted' : 'denied' });
  }
  if (granted) startReminders();
  return granted;
}

// --- planning

let channelsReady = false;

async function setUpChannels(notifications: Notifications) {
  if (channelsReady) return;
  await notifications.deleteChannel('reminders').catch(() => {});
  for (const type of Object.keys(CHANNEL_NAMES) as ReminderType[])
    await notifications.setQuietChannel(`ombri.${type}`, CHANNEL_NAMES[type]);
  await notifications.setCategory('ombri.snooze2', [LATER, TOMORROW]).catch(() => {});
  await notifications.setCategory('ombri.snooze1', [TOMORROW]).catch(() => {});
  channelsReady = true;
}

const canSnooze = (type: ReminderType) => type === 'daily' || type === 'puzzle' || type === 'weekly';

const schedule = (notifications: Notifications, { id, type, at, copyId, title, body, url }: PlannedReminder) =>
  notifications.schedule({
    id,
    at,
    title,
    body,
    data: { url, type, copyId } satisfies ReminderPayload,
    channel: `ombri.${type}`,
    category: canSnooze(type) ? (canSnoozeLater(at) ? 'ombri.snooze2' : 'ombri.snooze1') : undefined,
  });

/** Makes the phone's notifications those of the plan, and tells which of the plan's it will show. */
async function showPlan(notifications: Notifications, plan: readonly PlannedReminder[], pending: readonly PendingReminder[]) {
  const scheduled = await notifications.scheduled().catch(() => []);
  for (const { id, daily } of scheduled) {
    const ours = id.startsWith('ombri.') || daily;
    if (ours && !plan.some((reminder) => reminder.id === id)) await notifications.cancel(id).catch(() => {});
  }

  const shown: PendingReminder[] = [];
  for (const reminder of plan) {
    const { id, at, type, copyId, title, body } = reminder;
    const unchanged =
      scheduled.some((other) => other.id === id && other.title === title && other.body === body) &&
      pending.some((other) => other.id === id && other.at === at);
    if (!unchanged) {
      try {
        await setUpChannels(notifications);
        await schedule(notifications, reminder);
      } catch {
        continue; // Nobody will see it, so nobody can ignore it.
      }
      track('notif_scheduled', { type, copyId, hour: hourOf(at) });
    }
    shown.push({ id, at, type, copyId });
  }
  return shown;
}

async function syncNow() {
  const notifications = await loadNotifications();
  if (!notifications) return;
  await Promise.all([whenLoaded(useReminderLog), whenLoaded(useStats), whenLoaded(useSettings)]);

  const now = Date.now();
  const stored = useReminderLog.getState();
  const log = withoutAhead(stored, now);
  const settings = useSettings.getState();
  const { days } = useStats.getState();
  const visited = (day: string) => (days[day]?.sessions ?? 0) > 0;

  const settled = settle(log.pending, log.opened, now, log.ignored);
  const paused = log.paused || settled.ignored >= IGNORE_LIMIT;
  if (paused && !log.paused) track('reminders_paused', { reason: 'ignored' });
  for (const { id, at, type, copyId } of log.pending) {
    if (now - at >= IGNORE_AFTER && !log.opened.includes(id)) track('notif_ignored', { type, copyId, hour: hourOf(at) });
  }
  const sent = [...log.sent, ...settled.sent].filter((at) => now - at < WEEK_MS);
  const snooze = log.snooze && log.snooze.at > now ? log.snooze : null;
  const { ignored } = settled;
  const ignoredAt = ignored > 0 ? [...log.ignoredAt, ...settled.sent.map(() => now)].slice(-ignored) : [];

  let plan: PlannedReminder[] = [];
  if (anyReminderOn(settings) && (await notifPermission()) === 'granted') {
    const today = new Date(now);
    const activeThisWeek = lastDays(today, 7).some(({ key, date }) => date >= mondayOf(today) && visited(key));
    plan = planReminders({
      now,
      prefs: { ...settings, weeklyOn: settings.weeklyOn && activeThisWeek },
      visitedToday: visited(dayKey(today)),
      sent,
      ignored,
      paused,
      snooze,
      link: await linker(settings.reminderCue),
    });
  }
  const pending = await showPlan(notifications, plan, log.pending);

  const latest = useReminderLog.getState();
  if (latest === stored) {
    useReminderLog.setState({ pending, sent, opened: [], ignored, ignoredAt, paused, snooze });
    return;
  }
  // Someone answered a reminder, or changed their mind about them, while the phone was busy: that holds, and asks for a new plan.
  useReminderLog.setState({
    pending,
    sent: latest.sent === stored.sent ? sent : latest.sent,
    opened: latest.opened.filter((id) => !log.opened.includes(id)),
  });
  syncReminders();
}

let syncs: Promise<void> = Promise.resolve();

/** Plans the reminders anew, after any planning that is under way. Never fails. */
export function syncReminders() {
  syncs = syncs.then(syncNow).catch(() => {});
  return syncs;
}

export function resumeReminders() {
  useReminderLog.setState(NONE_IGNORED);
  track('reminders_resumed');
  return syncReminders();
}

/** Switches every kind of reminder off. */
export function stopReminders() {
  useSettings.setState({ reminderOn: false, puzzleOn: false, windDownOn: false, weeklyOn: false, welcomeBackOn: false });
  useReminderLog.setState(NONE_IGNORED);
  track('reminders_paused', { reason: 'user' });
  return syncReminders();
}

// --- answers

const text = (value: unknown) => (typeof value === 'string' ? value : '');
const isSnooze = (action: string): action is SnoozeAction => action === 'later' || action === 'tomorrow';

/** A tap leads on also when the phone cannot tell what it has stored. */
const LONGEST_MS = 5_000;

/** More than a phone can have to tell again. */
const ANSWERS_KEPT = 20;

/** Handles a tapped reminder or a pressed button, once, however often the phone tells of it. */
export async function onResponse(response: NotificationResponse | undefined) {
  if (!response) return;
  const { id, action, deliveredAt, title, body, data } = response;
  const answer = `${id}:${action}:${deliveredAt}`;
  const notifications = await loadNotifications();
  await Promise.all([whenLoaded(useReminderLog, LONGEST_MS), whenLoaded(useSettings, LONGEST_MS)]);
  // From here on nothing waits: whoever brings the same answer again finds it stored, and the new plan under way.
  if (useReminderLog.getState().answers.includes(answer)) return;
  notifications?.clearLastResponse().catch(() => {});
  if (!id.startsWith('ombri.')) return;
  notifications?.dismiss(id).catch(() => {});

  const { url, copyId } = data;
  const type = (text(data.type) || 'daily') as ReminderType;
  const answered = ({ opened, answers }: ReminderLog) => ({
    opened: [...opened, id],
    answers: [...answers, answer].slice(-ANSWERS_KEPT),
    ...NONE_IGNORED,
  });
  if (!isSnooze(action)) {
    useReminderLog.setState(answered);
    track('notif_open', { type, copyId, hour: hourOf(Date.now()) });
    markOpenSource('notification');
    if (typeof url === 'string') routesReady.then(() => router.push(url as Href)).catch(() => {});
    return;
  }
  const now = Date.now();
  const at = snoozeAt(action, now, clampAwake(useSettings.getState().reminderAt));
  const snooze = at && { type, at, copyId: text(copyId), title, body, url: text(url) || '/' };
  useReminderLog.setState((log) => ({ ...answered(log), ...(snooze && { snooze }) }));
  track('notif_snooze', { type, copyId, to: action });
  syncReminders();
}

/** The same for a button pressed out of sight of the app. Ends when Android may end the app's code: all is planned and stored. */
export async function answerInBackground(response: NotificationResponse) {
  await onResponse(response);
  let planned: Promise<void>;
  do {
    planned = syncs;
    await planned;
  } while (planned !== syncs);
  await jsonStorage.allWritten();
}

/** Hears of answers, the one that opened the app first. */
async function listen() {
  const notifications = await loadNotifications();
  if (!notifications) return;
  notifications.onResponse(onResponse);
  await onResponse(await notifications.lastResponse());
}

let started = false;

/** Keeps the reminders right from now on. Only the first call does anything. */
export function startReminders() {
  if (started) return;
  started = true;
  // The first planning must know of the reminder that opened the app, or it counts as ignored.
  syncs = syncs.then(listen).catch(() => {});
  onForegroundChange((state) => {
    if (state === 'active') syncReminders();
  });
  useStats.subscribe((stats, before) => {
    if (stats.days !== before.days) syncReminders();
  });
  syncReminders();
}

// --- preview

export type ReminderPreview = { title: string; body: string; app?: string };

/** Tomorrow's reminder of a kind, and the name of what it opens. */
export async function previewFor(type: ReminderType, cue: ReminderCue): Promise<ReminderPreview> {
  const tomorrow = midnight(new Date(), 1);
  const { url, app } = (await linker(cue))(type, tomorrow);
  const { line } = lineFor(type, type === 'welcome' ? 0 : copyIndex(type, tomorrow), cue);
  return { title: fill(line.title, app), body: fill(line.body, app), app: url === '/' ? 'Today' : app };
}
