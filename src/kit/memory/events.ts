/*
 * Keeps a limited log of app events in a persisted store and works out from it how steadily the
 * app is used. New events enter through `track`, which also fixes the installation time. An open
 * and its source may come in either order: a source that comes first waits in `reportedSource`,
 * and one that comes later is written into the last open in the log.
 */
import { dayIndex } from '../time/days';
import { isTime } from './likeness';
import { sinceNoted } from './noted';
import { createPersisted } from './persisted';

export type OpenSource = 'icon' | 'quick_action' | 'notification' | 'widget' | 'deeplink';
export type EventParams = Record<string, unknown>;
/**
 * `at` is in milliseconds since the epoch; `p` is left out when no parameters are given.
 */
export type EventRecord = { n: string; at: number; p?: EventParams };
/** `events` oldest first. */
export type EventLogState = { events: EventRecord[]; installAt: number; firstOpenAt: number };

const MAX_EVENTS = 3000;
/** An app open and the news of what caused it belong together if they are this close. */
const SAME_OPEN_MS = 5000;
const WEEK_MS = 604_800_000;

export const useEvents = createPersisted<EventLogState>(
  'events',
  ['events', 'installAt', 'firstOpenAt'],
  { events: { n: '', at: isTime } },
  () => ({ events: [], installAt: 0, firstOpenAt: 0 }),
);

/** Adds an event to the log, which stays on this phone. */
export function track(name: string, params?: EventParams) {
  const event: EventRecord = { n: name, at: Date.now(), ...(params && { p: params }) };
  // Both times are set by the first event and then stay, since a value other than 0 wins. Beyond
  // the limit the oldest events fall out, so installAt can't be found again from the log.
  useEvents.setState(({ events, installAt, firstOpenAt }) => ({
    events: [...events, event].slice(-MAX_EVENTS),
    firstOpenAt: firstOpenAt || event.at,
    installAt: installAt || firstOpenAt || event.at,
  }));
}

/**
 * Held in memory only, and one at a time: a newer report replaces an older one.
 */
let reportedSource: { source: OpenSource; at: number } | undefined;

export function trackAppOpen(cold: boolean, fallbackSource: OpenSource = 'icon') {
  const now = Date.now();
  const reported = reportedSource && sinceNoted(reportedSource.at, now) < SAME_OPEN_MS ? reportedSource.source : undefined;
  // Cleared whether it was used or too old, so that one report never labels two opens.
  reportedSource = undefined;
  // Read before `track` sets it: if this open is the very first event, installAt is still 0 and
  // the open gets 0 days.
  const { installAt } = useEvents.getState();
  track('app_open', { source: reported ?? fallbackSource, cold, daysSinceInstall: installAt ? dayIndex(installAt, now) : 0 });
}

/**
 * Gives -1 when there is no open in the log; indexing with that yields undefined, which
 * markOpenSource treats as "not yet logged".
 */
const latestOpen = (events: EventRecord[]) => events.map(({ n }) => n).lastIndexOf('app_open');

/** Says what opened the app. Whether the open has been logged already or comes next, the two meet. */
export function markOpenSource(source: OpenSource) {
  const now = Date.now();
  const { events } = useEvents.getState();
  const open = events[latestOpen(events)];
  if (!open || sinceNoted(open.at, now) >= SAME_OPEN_MS) {
    reportedSource = { source, at: now };
    return;
  }
  // The open is looked up again in the list that the updater gets: when stored events are put
  // before early ones, a position found outside would point to another event.
  useEvents.setState(({ events }) => {
    const latest = latestOpen(events);
    return { events: events.map((event, i) => (i === latest ? { ...event, p: { ...event.p, source } } : event)) };
  });
}

export function trackHelpAnswer(answer: { appId: string; mood?: number; before?: number; pref?: -1 | 1 }) {
  // A mood of 0 is an answer; only null or undefined counts as skipped.
  track('help_answer', { ...answer, skipped: answer.mood == null });
}

/** How steadily the app has been used since it was installed. */
export function retentionSummary({ events, installAt }: Pick<EventLogState, 'events' | 'installAt'>, now = Date.now()) {
  const installed = installAt || events[0]?.at || now;
  const daysSinceInstall = dayIndex(installed, now);
  // Days are counted from the installation, so day 0 is the day of the installation itself.
  // Several opens on one day count once.
  const activeDays = new Set(events.filter(({ n }) => n === 'app_open' || n === 'session_start').map(({ at }) => dayIndex(installed, at)));
  const sessions = events.filter(({ n }) => n === 'session_start');
  // The day of the installation counts too: 6 days later is still one week (7 / 7), 7 days later
  // begins the second (8 / 7, rounded up).
  const weeks = Math.max(1, Math.ceil((daysSinceInstall + 1) / 7));
  // null means that the day hasn't come yet, false that nobody opened the app on it.
  const returnedOn = (day: number) => (daysSinceInstall < day ? null : activeDays.has(day));
  return {
    installAt: installed,
    daysSinceInstall,
    d1: returnedOn(1),
    d7: returnedOn(7),
    d30: returnedOn(30),
    activeDays: activeDays.size,
    sessionsLast7: sessions.filter(({ at }) => now - at < WEEK_MS).length,
    sessionsPerWeek: Math.round((sessions.length / weeks) * 10) / 10,
    events: events.length,
  };
}

export type RetentionSummary = ReturnType<typeof retentionSummary>;
