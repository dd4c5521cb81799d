/*
 * Starts the stores, and the hook for saved state, on documents that do not fit them, and checks
 * what survives. Each test puts JSON texts on a disk in memory, empties the module registry and
 * requires the modules again, as after a restart. The first does so twice on one disk, the second
 * once for each row. Both compare the state with what must be kept and look for the whole text
 * under an `.unread` key.
 */
import { testDisk } from '@/platform/storage.testing';
import { renderHook } from '../hook.testing';
import type { PersistedStore } from './persisted';

jest.setTimeout(30_000); // each start of the app takes seconds on a busy machine

/**
 * Jest lifts `jest.mock` above this line and lets its factory reach a variable of the module only
 * if its name begins with `mock`. Storage must not be required before this line has run.
 */
const mockDisk = testDisk();
jest.mock('@/platform/storage', () => ({ storage: mockDisk.connect() }));
const disk = mockDisk;

const thanks = { id: 'a', at: 5, text: 'Tea in the garden' };
const mood = { id: 'b', at: 5, mood: 4, emotions: [], source: 'today' };
const sudoku = { count: 1, totalMs: 5000, lastAt: 5 };
const rain = { name: 'Night', layers: { rain: 0.5 } };
const pending = { id: 'ombri.daily.2026-12-17', at: 5, type: 'daily', copyId: 'daily-0' };

type Documents = Record<string, { stored: unknown; kept: object }>;

/** What is stored for each store, and what of it must be there when the app has started. */
const WRONG: Record<string, Documents> = {
  'nothing where there should be a list or a map': {
    settings: {
      stored: { name: 'Ada', recPrefs: null, reminderDays: null },
      kept: { name: 'Ada', recPrefs: {}, reminderDays: { length: 7 } },
    },
    stats: { stored: { days: null, favorites: ['sudoku'] }, kept: { days: {}, favorites: ['sudoku'] } },
    progress: { stored: { completions: null, counters: { 'slime:pokes': 3 } }, kept: { completions: {}, counters: { 'slime:pokes': 3 } } },
    journal: { stored: { moods: null, gratitude: [thanks] }, kept: { moods: [], gratitude: [thanks] } },
    events: { stored: { events: null, installAt: 5 }, kept: { events: [], installAt: 5 } },
    mixer: { stored: { layers: null, savedMixes: [rain] }, kept: { layers: {}, savedMixes: [rain] } },
    reminders: { stored: { pending: null, ignored: 2 }, kept: { pending: [], ignored: 2 } },
  },
  'an item without what the screens read': {
    settings: {
      stored: { name: 5, reminderCue: 'tea', themeMode: 'sepia', dailyGoalMin: 20, recPrefs: { slime: 'more', sudoku: 1 } },
      kept: { name: '', reminderCue: 'custom', themeMode: 'system', dailyGoalMin: 20, recPrefs: { sudoku: 1 } },
    },
    stats: {
      stored: { recents: ['sudoku', null], plays: { slime: null, sudoku }, best: { slime: 'x' }, days: { '2026-12-17': 4 } },
      kept: { recents: ['sudoku'], plays: { sudoku }, best: {}, days: {} },
    },
    progress: { stored: { completions: { slime: { count: 1, last: 5 } } }, kept: { completions: {} } },
    journal: {
      stored: {
        moods: [
          { ...mood, emotions: undefined },
          { ...mood, at: '2026-12-17T08:00Z' },
          { ...mood, at: 1e99 },
        ],
        entries: [{ ...thanks, prompt: 5, at: '5' }, thanks, { text: 'No time' }],
        thoughts: [thanks],
      },
      kept: { moods: [mood, { ...mood, at: Date.UTC(2026, 11, 17, 8) }], entries: [thanks, thanks], thoughts: [] },
    },
    events: { stored: { events: ['open', { n: 'open', at: 5 }] }, kept: { events: [{ n: 'open', at: 5 }] } },
    mixer: {
      stored: { layers: { rain: 0.5, fire: null }, savedMixes: [{ name: 'Mine' }, rain] },
      kept: { layers: { rain: 0.5 }, savedMixes: [rain] },
    },
    reminders: { stored: { pending: [pending, {}], snooze: { at: 5 } }, kept: { pending: [pending], snooze: null } },
  },
  'another thing altogether': {
    settings: { stored: null, kept: { name: '' } },
    stats: { stored: [], kept: { favorites: [] } },
    progress: { stored: 5, kept: { counters: {} } },
    journal: { stored: 'Dear diary', kept: { moods: [] } },
    events: { stored: false, kept: { events: [] } },
    mixer: { stored: [rain], kept: { savedMixes: [] } },
    reminders: { stored: '', kept: { pending: [] } },
  },
};

/**
 * With the registry empty, each `require` builds its store anew from what the disk holds by then.
 * Gives back a reader of a store's state by name.
 */
async function startApp() {
  jest.resetModules();
  const stores: Record<string, PersistedStore<object>> = {
    settings: require('./settings').useSettings,
    stats: require('./stats').useStats,
    progress: require('./progress').useProgress,
    journal: require('./journal').useJournal,
    events: require('./events').useEvents,
    mixer: require('../sound/mixer').useMixer,
    reminders: require('@/reminders/log').useReminderLog,
  };
  // No timer fires by itself under the fake clock. The async form lets promises run too, so that
  // loads can finish before a state is read.
  await jest.advanceTimersByTimeAsync(1000);
  return (name: string) => stores[name].getState();
}

beforeEach(() => {
  jest.useFakeTimers();
  disk.texts.clear();
});

test.each(Object.entries(WRONG))('%s goes, the rest stays, and the whole text is set aside', async (_, documents) => {
  // The trip through JSON is part of the cases: `emotions: undefined` vanishes from the text, so
  // that mood is stored without the field and must come back with an empty list.
  const texts = Object.entries(documents).map(([name, { stored }]) => [`ombri.${name}`, JSON.stringify(stored)] as const);
  disk.texts = new Map([...texts, ['ombri.journal.unread', 'from long ago']]);
  // The second start reads what the first left behind, so a repair that does not last shows up
  // here.
  for (let start = 0; start < 2; start++) {
    const state = await startApp();
    for (const [name, { kept }] of Object.entries(documents)) expect({ [name]: state(name) }).toMatchObject({ [name]: kept });
  }
  expect(disk.texts.get('ombri.journal.unread')).toBe('from long ago');
  // `ombri.journal.unread` is taken from the start, so the journal's text must go to `.unread.2`
  // and leave the old one alone.
  for (const [key, text] of texts) expect(disk.texts.get(`${key}.unread${key === 'ombri.journal' ? '.2' : ''}`)).toBe(text);
  // Seven stores and the old journal text make 8; a copy made by the second start would be a
  // ninth.
  expect([...disk.texts.keys()].filter((key) => key.includes('.unread'))).toHaveLength(8);
});

/**
 * Rows must refer to this very object: the test hands over `items` only where `first` is FIRST
 * itself, not an equal copy.
 */
const FIRST = { v: 1, name: '', bed: 'rain', minutes: 5, days: {}, boats: [] as number[], note: null };

// `aside` is true where something stored is dropped or changed: minutes of 1e99 fall back to 5,
// and '9' becomes 9. A null `bed` is no such case, since `maybe('')` stands for it in `items`.
test.each([
  { stored: null, first: FIRST, kept: FIRST, aside: true },
  { stored: [], first: FIRST, kept: FIRST, aside: true },
  { stored: { v: 1, name: 5, boats: null, days: { a: 1 } }, first: FIRST, kept: { ...FIRST, days: { a: 1 } }, aside: true },
  { stored: { v: 1, bed: null, note: 'x' }, first: FIRST, kept: { ...FIRST, bed: null, note: 'x' }, aside: false },
  { stored: { v: 1, name: null, minutes: null }, first: FIRST, kept: FIRST, aside: true },
  { stored: { a: 1 }, first: { b: 2 }, kept: { a: 1 }, aside: false },
  { stored: { v: 1, boats: [2, null, 'x', 3], bed: 'sun' }, first: FIRST, kept: { ...FIRST, boats: [2, 3], bed: 'sun' }, aside: true },
  { stored: { v: 1, boats: [2], minutes: 1e99 }, first: FIRST, kept: { ...FIRST, boats: [2], minutes: 5 }, aside: true },
  { stored: { ...FIRST, v: 2, boats: [2] }, first: FIRST, kept: { ...FIRST, boats: [2] }, aside: true },
  { stored: [{ v: 1, boats: [2] }], first: FIRST, kept: { ...FIRST, boats: [2] }, aside: true },
  { stored: { v: 1, boats: ['2'], minutes: '9' }, first: FIRST, kept: { ...FIRST, boats: [2], minutes: 9 }, aside: true },
  { stored: 'four', first: 4, kept: 4, aside: true },
  { stored: 'box', first: null, kept: 'box', aside: false },
])('of a stored $stored a screen has $kept', async ({ stored, first, kept, aside }) => {
  disk.texts.set('ombri.save.pond', JSON.stringify(stored));
  // An import at the top would be loaded once for all rows. A fresh module cannot answer for
  // `pond` with what the row before left in it.
  jest.resetModules();
  const { usePersistentState } = require('./savedState') as typeof import('./savedState');
  const { maybe, within } = require('./likeness') as typeof import('./likeness');
  const items = { bed: maybe(''), boats: 0, minutes: within(1, 60) };
  const screen = renderHook(() => usePersistentState('pond', first as typeof FIRST, first === FIRST ? items : undefined));
  await screen.act(() => jest.advanceTimersByTimeAsync(1000));
  // Unlike `toMatchObject` above, this compares the whole value: for the stored `{ a: 1 }`, a `b:
  // 2` filled in from `first` would fail.
  expect(screen.result[0]).toEqual(kept);
  expect(disk.texts.get('ombri.save.pond.unread')).toBe(aside ? JSON.stringify(stored) : undefined);
});
