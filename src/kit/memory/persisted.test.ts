/*
 * Starts the app's stores again and again on one fake disk, writes marker words in every place
 * that `startApp` lists, and compares what a later start finds there. Each start loads the stores
 * as new modules, so only the disk carries words from one start to the next. Before each test the
 * disk is emptied and given the word "first" everywhere. Time is faked: nothing is read, written
 * or tried again until `pass` moves the clock.
 */
import { testDisk } from '@/platform/storage.testing';
import { renderHook } from '../hook.testing';

jest.setTimeout(30_000); // each start of the app takes seconds on a busy machine

const mockDisk = testDisk();
// After each reset of the modules this factory runs again, so every start gets a connection of its
// own to the same disk. Jest lets a hoisted factory use an outer variable only if its name begins
// with "mock".
jest.mock('@/platform/storage', () => ({ storage: mockDisk.connect() }));
const disk = mockDisk;

/** They take seconds to load and keep nothing of ours: all starts of the app share them. */
const LIBRARIES = ['react', 'react-native', 'react-test-renderer', 'expo-router'];
const loaded = new Map<string, unknown>();
for (const name of LIBRARIES) {
  // Unlike `jest.mock`, `doMock` is not hoisted, so it can use the loop's `name`. The map lives
  // outside the module registry and so survives its reset.
  jest.doMock(name, () => {
    if (!loaded.has(name)) loaded.set(name, jest.requireActual(name));
    return loaded.get(name);
  });
}

/** Ends the running app and starts it again on the same disk. */
function startApp() {
  jest.resetModules();
  const { AppState } = require('react-native');
  // The library is shared between starts, so the calls of the last one are still recorded.
  // Clearing puts a new array in place, which then fills up while the stores below are loaded; it
  // has to be taken before them.
  AppState.addEventListener.mockClear();
  const { calls: listeners } = AppState.addEventListener.mock;
  const { useSettings } = require('./settings') as typeof import('./settings');
  const { useStats } = require('./stats') as typeof import('./stats');
  const { useProgress } = require('./progress') as typeof import('./progress');
  const { useJournal } = require('./journal') as typeof import('./journal');
  const { useEvents, track } = require('./events') as typeof import('./events');
  const { useMixer } = require('../sound/mixer') as typeof import('../sound/mixer');
  const { useReminderLog } = require('@/reminders/log') as typeof import('@/reminders/log');
  const { usePersistentState } = require('./savedState') as typeof import('./savedState');
  const { resetStores, toInitial } = require('./reset') as typeof import('./reset');
  const draft = renderHook(() => usePersistentState<string[]>('thought-record:draft', []));

  /** Everywhere that words are kept: how one is written, and which are there. */
  const places: Record<string, { write(word: string): void; words(): string[] }> = {
    settings: { write: (word) => useSettings.getState().set({ name: word }), words: () => [useSettings.getState().name] },
    stats: { write: (word) => useStats.getState().toggleFavorite(word), words: () => useStats.getState().favorites },
    progress: {
      write: (word) => useProgress.getState().recordComplete(word),
      words: () => Object.keys(useProgress.getState().completions),
    },
    journal: {
      write: (word) => useJournal.getState().addGratitude(word),
      words: () => useJournal.getState().gratitude.map(({ text }) => text),
    },
    events: { write: (word) => track(word), words: () => useEvents.getState().events.map(({ n }) => n) },
    mixer: {
      // A function, not a finished list: made before the stored mixes are read, such a change can
      // be made again on top of them.
      write: (word) => useMixer.setState((s) => ({ savedMixes: [{ name: word, layers: {} }, ...s.savedMixes] })),
      words: () => useMixer.getState().savedMixes.map(({ name }) => name),
    },
    reminders: {
      write: (word) => useReminderLog.setState((s) => ({ opened: [...s.opened, word] })),
      words: () => useReminderLog.getState().opened,
    },
    'save.thought-record:draft': {
      write: (word) => draft.act(() => draft.result[1]((words) => [...words, word])),
      words: () => draft.result[0],
    },
  };
  return {
    write(word: string) {
      for (const place of Object.values(places)) place.write(word);
    },
    // Some places put a new word first and others last, so both sides of a comparison are sorted.
    words: () => Object.fromEntries(Object.entries(places).map(([name, place]) => [name, [...place.words()].sort()])),
    leave() {
      for (const [, listener] of listeners) listener('background');
    },
    async reset() {
      await resetStores();
      toInitial(useReminderLog);
    },
    pass: (ms: number) => draft.act(() => jest.advanceTimersByTimeAsync(ms)),
  };
}

/** These words everywhere; the settings keep one name, the latest. */
const everywhere = (...words: string[]) => ({
  settings: words.slice(-1),
  ...Object.fromEntries(
    ['stats', 'progress', 'journal', 'events', 'mixer', 'reminders', 'save.thought-record:draft'].map((name) => [name, [...words].sort()]),
  ),
});

async function startLoadedApp() {
  const app = startApp();
  // Lets the stored documents be read first. Tests that need a write before that call `startApp`
  // themselves.
  await app.pass(100);
  return app;
}

beforeEach(async () => {
  jest.useFakeTimers();
  disk.texts.clear();
  disk.failing = false;
  disk.delaysMs = [];
  const app = await startLoadedApp();
  app.write('first');
  await app.pass(1000);
});

describe('no word is lost', () => {
  test('when it is written before the stored ones have been read', async () => {
    const app = startApp();
    // No time has passed, so the stores still hold their defaults. The change shows at once, and
    // is repeated on the document when that arrives.
    app.write('early');
    expect(app.words()).toEqual(everywhere('early'));
    await app.pass(1000);
    expect(app.words()).toEqual(everywhere('first', 'early'));
    expect((await startLoadedApp()).words()).toEqual(everywhere('first', 'early'));
  });

  test('when the disk fails for a while', async () => {
    disk.failing = true;
    const app = await startLoadedApp();
    // This word comes while the documents cannot be read, "unwritten" once they are loaded but
    // cannot be saved. The first waits for a reading to succeed, the second for a writing.
    app.write('unread');
    await app.pass(5000);
    disk.failing = false;
    await app.pass(60_000);
    disk.failing = true;
    app.write('unwritten');
    await app.pass(5000);
    disk.failing = false;
    await app.pass(60_000);
    expect((await startLoadedApp()).words()).toEqual(everywhere('first', 'unread', 'unwritten'));
  });

  test.each([
    { end: 'the app ends right after it was left', ms: 20 },
    { end: 'the older write lands last', ms: 1000 },
  ])('when a write is slow and $end', async ({ ms }) => {
    const app = await startLoadedApp();
    disk.delaysMs = [500]; // all that is written at once takes one change
    app.write('slow');
    // The slow write has some 50 ms to go when "quick" is sent past it on leaving. After 20 ms
    // only the quick one has landed, and must hold both words. After 1000 ms the slow one has
    // landed over it, so the newest value must have been written once more.
    await app.pass(450);
    app.write('quick');
    app.leave();
    await app.pass(ms);
    expect((await startLoadedApp()).words()).toEqual(everywhere('first', 'slow', 'quick'));
  });

  test('when another tab has written meanwhile', async () => {
    const before = new Map(disk.texts);
    const other = await startLoadedApp();
    other.write('other');
    await other.pass(1000);
    const written = disk.texts;
    // The app has to load the older texts, and only then does the newer disk appear and get
    // announced. "mine" is written before the new reading ends, so it must be added to what the
    // other tab saved, not replace it.
    disk.texts = before;
    const app = await startLoadedApp();
    disk.texts = written;
    for (const key of written.keys()) for (const tab of disk.tabs) tab(key);
    app.write('mine');
    await app.pass(1000);
    expect(app.words()).toEqual(everywhere('first', 'other', 'mine'));
    expect((await startLoadedApp()).words()).toEqual(everywhere('first', 'other', 'mine'));
  });

  test('when a stored text has a letter too many', async () => {
    const broken = [...disk.texts].map(([key, text]) => [key, `${text}x`]);
    disk.texts = new Map(broken as [string, string][]);
    const app = startApp();
    app.write('new');
    await app.pass(1000);
    for (const [key, text] of broken) expect(disk.texts.get(`${key}.unread`)).toBe(text);
    expect((await startLoadedApp()).words()).toEqual(everywhere('first', 'new'));
  });
});

test('a reset leaves nothing behind, not even what was on its way to the disk', async () => {
  const app = await startLoadedApp();
  disk.delaysMs = [500]; // all that is written at once takes one change
  app.write('slow');
  await app.pass(450);
  app.write('waiting');
  // Not awaited yet: the reset waits for the disk, which waits for the faked clock, so awaiting it
  // here would hang.
  const done = app.reset();
  await app.pass(2000);
  await done;
  expect([...disk.texts.values()].join()).not.toMatch(/"first"|slow|waiting/);
  const { settings, ...others } = (await startLoadedApp()).words();
  // The other places flatten to nothing, which leaves the one name of the settings.
  expect([settings, ...Object.values(others).flat()]).toEqual([['']]);
});
