/*
 * Runs whole visits against the real stores, with fakes for the router, the foreground, Health
 * Connect and the background sound. Time moves only through the fake timers, so booked lengths can
 * be compared to the millisecond. Visits share one stack inside the module, so every test ends
 * what it starts, or the next one would find an old visit still open.
 */
import { APP_BY_ID } from '@/catalog';
import type { CatalogEntry } from '@/catalog/types';
import { setBackgroundAudio, useJournal, useSettings, useStats } from '@/kit';
import { useEvents } from '@/kit/memory/events';
import { useProgress } from '@/kit/memory/progress';
import type { SettingsState } from '@/kit/memory/settings';
import { health } from '@/platform/health';
import { letScreenRest } from '@/platform/keepAwake';
import { go } from '../../tests/fakeForeground';
import { asksForHelp, endVisit, startVisit } from './visit';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
jest.mock('@/platform/foreground', () => jest.requireActual('../../tests/fakeForeground'));
jest.mock('@/platform/health', () => ({ health: { ready: async () => true, writeSession: jest.fn(async () => {}) } }));
jest.mock('@/kit/sound/sound', () => ({ ...jest.requireActual('@/kit/sound/sound'), setBackgroundAudio: jest.fn() }));
jest.useFakeTimers({ now: new Date(2026, 11, 17, 10) });

const app = (id: string) => APP_BY_ID[id] as CatalogEntry;
const initial = useSettings.getInitialState();
const HOUR = 3_600_000;

beforeEach(async () => {
  await jest.advanceTimersByTimeAsync(100); // the stores have loaded
  // The `true` replaces the whole state instead of merging. Without it, `healthOn` or the time of
  // the last question would leak from one test into the next.
  useSettings.setState({ ...initial, onboarded: true }, true);
});

type Case = { when: string; id?: string; ms: number; completes?: boolean; settings?: Partial<SettingsState>; asks: boolean };

test.each<Case>([
  { when: 'after 44,999 ms', ms: 44_999, asks: false },
  { when: 'after 45 seconds', ms: 45_000, asks: true },
  { when: 'after 10 seconds with a completion', ms: 10_000, completes: true, asks: true },
  { when: 'after private writing', id: 'worry-burn', ms: 90_000, asks: false },
  { when: 'before onboarding is done', ms: 90_000, settings: { onboarded: false }, asks: false },
  { when: 'when the user does not want it', ms: 90_000, settings: { askAfterPlay: false }, asks: false },
])('"Did that help?" $when: $asks', ({ id = 'slime', ms, completes, settings, asks }) => {
  useSettings.setState(settings ?? {});
  const visit = startVisit(app(id));
  jest.advanceTimersByTime(ms);
  // This has to come after `startVisit`, which notes the count of completions: only a higher count
  // than that makes the visit completed.
  if (completes) useProgress.getState().recordComplete(id);
  expect(asksForHelp(visit)).toBe(asks);
  endVisit(visit);
});

test('the question comes once a visit and once in three hours', () => {
  const asksAfterAMinute = () => {
    const visit = startVisit(app('slime'));
    jest.advanceTimersByTime(60_000);
    // The second answer is false in any case, because a yes marks the visit as asked and a no
    // changes nothing within the same instant.
    const answers = [asksForHelp(visit), asksForHelp(visit)];
    endVisit(visit);
    return answers;
  };
  expect(asksAfterAMinute()).toEqual([true, false]);
  // The next question falls 60,000 ms into its visit, so 10,739,999 ms after the last yes: one
  // millisecond short of three hours. The visit after that asks a minute later and gets its yes.
  jest.advanceTimersByTime(3 * HOUR - 60_001);
  expect(asksAfterAMinute()).toEqual([false, false]);
  expect(asksAfterAMinute()).toEqual([true, false]);
});

test('a visit is booked with the mood before it and with what was completed', () => {
  useJournal.getState().addMood({ mood: 2, emotions: [], source: 'today' });
  jest.advanceTimersByTime(HOUR);
  // The mood and the hour before may have left events, and the list below must hold those of the
  // visit alone.
  useEvents.setState({ events: [] });
  const visit = startVisit(app('sudoku'));
  expect(visit.moodBefore).toBe(2);
  jest.advanceTimersByTime(5_000);
  useProgress.getState().recordComplete('sudoku');
  endVisit(visit);
  expect(useStats.getState().plays.sudoku).toMatchObject({ count: 1, totalMs: 5_000, completed: 1 });
  // No `openApp` came before this visit, so its origin is a link.
  const about = { appId: 'sudoku', category: 'puzzle', from: 'link' };
  expect(useEvents.getState().events.map(({ n, p }) => [n, p])).toEqual([
    ['session_start', about],
    ['session_end', { ...about, fgMs: 5_000, completed: true }],
  ]);
});

test('what has been played is booked when the app is left, and stays one visit', async () => {
  useSettings.setState({ healthOn: true });
  const booked = () => useStats.getState().plays['box-breathing'];
  const visit = startVisit(app('box-breathing'));
  jest.advanceTimersByTime(600_000);
  // Leaving the app books the 600,000 ms so far. The record is kept on the visit and handed back
  // at the next booking, which is why the count stays at 1 and the total grows to 630,000.
  go('background');
  expect(booked()).toMatchObject({ count: 1, totalMs: 600_000 });
  jest.advanceTimersByTime(HOUR);
  go('active');
  jest.setSystemTime(Date.now() + 365 * 24 * HOUR); // the network tells the phone its date
  jest.advanceTimersByTime(30_000);
  endVisit(visit);
  // The visit has ended and stopped watching, so leaving the app once more must book nothing.
  go('background');
  expect(booked()).toMatchObject({ count: 1, totalMs: 630_000 });

  await jest.advanceTimersByTimeAsync(0);
  const written = jest.mocked(health.writeSession).mock.calls.map(([from, to]) => to.getTime() - from.getTime());
  // The second session has only what Health Connect did not know yet: 630,000 less 600,000. It may
  // be shorter than a minute, because the minute is asked of the whole visit.
  expect(written).toEqual([600_000, 30_000]);
  // The fake foreground is shared, so it goes back to active for the next test.
  go('active');
});

test('whoever falls asleep over a scene has practised until then, and not until the morning', async () => {
  useSettings.setState({ healthOn: true });
  jest.mocked(health.writeSession).mockClear();
  const visit = startVisit(app('koi-pond'));
  jest.advanceTimersByTime(1_800_000);
  const asleep = Date.now();
  // The screen rests while the app is still in front. That books the 1,800,000 ms and marks the
  // visit as slept.
  const wakeUp = letScreenRest();
  jest.advanceTimersByTime(8 * HOUR);
  wakeUp();
  jest.advanceTimersByTime(4_000); // to find the way out
  endVisit(visit);
  await jest.advanceTimersByTimeAsync(0);
  // The 4,000 ms after waking are fewer than the 60,000 that a slept visit needs for another
  // session, so one session remains and it ends at `asleep`.
  expect(jest.mocked(health.writeSession).mock.calls).toEqual([[new Date(asleep - 1_800_000), new Date(asleep)]]);
  // The statistics do take those 4 seconds: 1,800,000 and 4,000, without the eight hours between.
  expect(useStats.getState().plays['koi-pond']).toMatchObject({ count: 1, totalMs: 1_804_000 });
});

test('a sleep sound may play on in the dark again once the mini-app above it has closed', () => {
  // Reads the latest call, since the permission is set anew at each start and end of a visit.
  const mayPlay = () => (setBackgroundAudio as jest.Mock).mock.lastCall[0];
  const sheep = startVisit(app('counting-sheep'));
  expect(mayPlay()).toBe(true);
  const slime = startVisit(app('slime'));
  expect(mayPlay()).toBe(false);
  endVisit(slime);
  expect(mayPlay()).toBe(true);
  endVisit(sheep);
  // With no visit left there is no category to compare, which counts as not sleep.
  expect(mayPlay()).toBe(false);
});
