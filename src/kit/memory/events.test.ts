/*
 * Checks the event log: its order and limit when events come before the stored ones are read, how
 * an open finds its source, when the installation time is set, and the figures of the summary. The
 * clock is faked, so gaps and days are exact.
 */
import { markOpenSource, retentionSummary, track, trackAppOpen, useEvents } from './events';

const DAY = 86_400_000;
const opens = () => useEvents.getState().events.flatMap(({ n, p }) => (n === 'app_open' ? [p?.source] : []));

beforeEach(async () => {
  jest.useFakeTimers({ now: new Date(2026, 2, 8, 12) });
  await jest.advanceTimersByTimeAsync(0);
  useEvents.setState({ events: [], installAt: 0, firstOpenAt: 0 });
});

test('events from before the log was read follow the stored ones, and a cold start learns its source among them', async () => {
  // With the three new events that makes 3002; the limit of 3000 drops old-0 and old-1, so the
  // first one left is old-2.
  const old = Array.from({ length: 2999 }, (_, i) => ({ n: `old-${i}`, at: i + 1 }));
  // The module is loaded afresh after the storage has been filled, so that its first read finds
  // the old events. The storage must come from the same fresh registry.
  jest.resetModules();
  const { storage } = require('@/platform/storage') as typeof import('@/platform/storage');
  await storage.setItem('ombri.events', JSON.stringify({ events: old, installAt: 1, firstOpenAt: 1 }));
  const log = require('./events') as typeof import('./events');
  log.trackAppOpen(true);
  log.markOpenSource('notification');
  log.track('one');
  log.track('two');
  await jest.advanceTimersByTimeAsync(0);
  const { events, installAt } = log.useEvents.getState();
  expect([events.length, events[0].n, installAt]).toEqual([3000, 'old-2', 1]);
  // The open was logged before the stored installation time was known, hence 0 days.
  expect(events.slice(-3)).toMatchObject([
    { n: 'app_open', p: { source: 'notification', daysSinceInstall: 0 } },
    { n: 'one' },
    { n: 'two' },
  ]);
});

// The limit itself is outside: 4999 ms still joins the two, 5000 ms doesn't, in either order.
test.each([
  { first: 'open', gapMs: 4999, source: 'widget' },
  { first: 'open', gapMs: 5000, source: 'icon' },
  { first: 'source', gapMs: 4999, source: 'widget' },
  { first: 'source', gapMs: 5000, source: 'icon' },
])('an open is from the $source when the $first comes $gapMs ms before the other', ({ first, gapMs, source }) => {
  if (first === 'open') trackAppOpen(false);
  else markOpenSource('widget');
  jest.setSystemTime(Date.now() + gapMs);
  if (first === 'open') markOpenSource('widget');
  else trackAppOpen(false);
  expect(opens()).toEqual([source]);
});

test('the first event is the installation', () => {
  track('onboarding_step', { step: 'welcome' });
  const at = Date.now();
  jest.setSystemTime(at + DAY);
  track('reminders_resumed');
  expect(useEvents.getState()).toEqual({
    events: [
      { n: 'onboarding_step', at, p: { step: 'welcome' } },
      { n: 'reminders_resumed', at: at + DAY },
    ],
    installAt: at,
    firstOpenAt: at,
  });
});

test('a summary says on which days the user came back', () => {
  const installAt = Date.now();
  const events = [0, 1, 3].map((day) => ({ n: 'session_start', at: installAt + day * DAY }));
  // Day 7 has passed without a session, so it is false; day 30 is still ahead, so it is null. Only
  // the session of day 3 is less than seven days old, as that of day 1 is exactly seven. Nine days
  // counted make two weeks, and 3 / 2 is 1.5.
  expect(retentionSummary({ events, installAt }, installAt + 8 * DAY)).toEqual({
    installAt,
    daysSinceInstall: 8,
    d1: true,
    d7: false,
    d30: null,
    activeDays: 3,
    sessionsLast7: 1,
    sessionsPerWeek: 1.5,
    events: 3,
  });
});
