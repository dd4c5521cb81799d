/*
 * Runs the whole reset once without a fault and then once for each step that is made to fail,
 * checking that the other steps still happen. Before each case the stores are loaded and changed,
 * and one saved game is put in storage. A fault hands back the function that mends it, which is
 * called after the reset and before the checks.
 */
import { router } from 'expo-router';
import { useJournal, useMixer, useSettings, useStats } from '@/kit';
import { track, useEvents } from '@/kit/memory/events';
import type { PersistedStore } from '@/kit/memory/persisted';
import { useProgress } from '@/kit/memory/progress';
import { alert } from '@/platform/dialogs';
import { files } from '@/platform/files';
import { storage } from '@/platform/storage';
import { syncReminders, useReminderLog } from '@/reminders';
import { resetAll } from './reset';

jest.mock('expo-router', () => ({ router: { canDismiss: () => true, dismissAll: jest.fn(), replace: jest.fn() } }));
jest.mock('@/platform/dialogs', () => ({ alert: jest.fn(async () => {}) }));
jest.mock('@/reminders/service', () => ({ syncReminders: jest.fn(async () => {}) }));
jest.mock('@/platform/files', () => ({ files: { documents: '', exists: () => false, remove() {}, makeFolder() {}, write: jest.fn() } }));

const STORES = {
  mixer: useMixer,
  stats: useStats,
  journal: useJournal,
  progress: useProgress,
  events: useEvents,
  settings: useSettings,
  reminders: useReminderLog,
} as Record<string, PersistedStore<object>>;

const broken = () => {
  throw new Error('broken');
};

/** Makes one step of the reset fail; gives back the way to mend it. */
type Fault = () => () => void;
const mended = (spy: jest.SpyInstance) => () => spy.mockRestore();

/**
 * `subscribe` returns its own way to unsubscribe, so a throwing listener is mended by the very
 * value that the fault gives back.
 */
const FAULTS: Record<string, Fault> = {
  nothing: () => () => {},
  'reading the keys': () => mended(jest.spyOn(storage, 'keys').mockRejectedValue(new Error('broken'))),
  'removing the keys, at once and one by one': () => {
    // Both ways of removing are broken together, so that falling back from one to the other cannot
    // help.
    const spies = (['change', 'removeItem'] as const).map((way) => jest.spyOn(storage, way).mockRejectedValue(new Error('broken')));
    return () => spies.forEach((spy) => void spy.mockRestore());
  },
  'emptying the inbox of the games': () => mended(jest.spyOn(files, 'makeFolder').mockImplementation(broken)),
  ...Object.fromEntries(Object.entries(STORES).map(([name, store]) => [`a listener of the ${name}`, () => store.subscribe(broken)])),
};
/**
 * These cases alone expect the alert; the others must finish without one.
 */
const LEAVES_DATA = ['reading the keys', 'removing the keys, at once and one by one'];

beforeEach(async () => {
  jest.clearAllMocks();
  await Promise.all(Object.values(STORES).map((store) => new Promise((resolve) => void store.persist.onLoaded(resolve))));
  useMixer.getState().setMix({ rain: 0.5 });
  useStats.getState().toggleFavorite('slime');
  useJournal.getState().addGratitude('the sun');
  useProgress.getState().recordComplete('slime');
  useSettings.getState().set({ name: 'Mia', onboarded: true, reminderOn: true, reduceMotionByUser: true });
  useReminderLog.setState({ paused: true, ignored: 3 });
  track('app_open');
  await storage.setItem('ombri.save.slime', '{"v":1}');
  // From here on time moves only when a test advances it, so waits inside the reset cost no real
  // time.
  jest.useFakeTimers();
});

afterEach(() => jest.useRealTimers());

test.each(Object.keys(FAULTS))('when %s fails, the rest is reset all the same', async (name) => {
  const mend = FAULTS[name]();
  // Not awaited yet: a timer inside the reset fires only once the next line moves the clock.
  const reset = resetAll();
  await jest.advanceTimersByTimeAsync(10_000);
  await reset;
  mend();

  for (const store of Object.values(STORES)) expect(store.getState()).toEqual(store.getInitialState());
  expect(syncReminders).toHaveBeenCalled();
  // Jest numbers the calls of all mocks in one sequence, so the two can be compared: the screens
  // go before the replacement comes.
  expect(jest.mocked(router.dismissAll).mock.invocationCallOrder[0]).toBeLessThan(jest.mocked(router.replace).mock.invocationCallOrder[0]);
  expect(router.replace).toHaveBeenCalledWith('/onboarding');
  expect(alert).toHaveBeenCalledTimes(LEAVES_DATA.includes(name) ? 1 : 0);

  // With removal mended, the saved game has to be gone within another minute, even where the reset
  // itself could not remove it. Where the keys could not be read, that is not expected.
  await jest.advanceTimersByTimeAsync(60_000);
  if (name !== 'reading the keys') expect(await storage.getItem('ombri.save.slime')).toBeNull();
});
