/*
 * Drives the hook like screens do, with fake timers and the storage beneath it, and compares what
 * a screen shows with what is stored. The hook keeps its values in a cache outside the screens, so
 * much here turns on order: a change may come before the stored value has been read, while a write
 * waits, or after its screen has gone. Letting 0 ms pass is enough for the reading to end; writes
 * may need 400 ms more.
 */
import { AppState } from 'react-native';
import { storage } from '@/platform/storage';
import { renderHook } from '../hook.testing';
import { beginWithout, clearPersistentCache, usePersistentState } from './savedState';

type Pond = { v: 1; boats: number };
const EMPTY: Pond = { v: 1, boats: 0 };
const addBoat = (pond: Pond) => ({ ...pond, boats: pond.boats + 1 });

const open = (key: string) => renderHook((key: string) => usePersistentState(key, EMPTY), key);
const pass = (screen: ReturnType<typeof open>, ms: number) => screen.act(() => jest.advanceTimersByTimeAsync(ms));
const stored = (key: string) => storage.getItem(`ombri.save.${key}`);
/**
 * Goes past the hook, as if an earlier run of the app had saved the value.
 */
const store = (key: string, boats: number) => storage.setItem(`ombri.save.${key}`, JSON.stringify({ v: 1, boats }));
const setItem = jest.spyOn(storage, 'setItem');

beforeEach(() => {
  jest.useFakeTimers();
  // The cache outlives a test, and without this a key could be answered from memory. The storage
  // isn't emptied, which is why the tests use different keys.
  clearPersistentCache();
});

test('an early updater shows its result at once and then counts on what was stored', async () => {
  await store('pond', 5);
  const screen = open('pond');
  screen.act(() => screen.result[1](addBoat));
  // The updater ran on EMPTY, 0 + 1, and false says that the stored value isn't there yet. After
  // reading it runs again on the stored 5, which gives 6 and not 1.
  expect([screen.result[0].boats, screen.result[2]]).toEqual([1, false]);
  await pass(screen, 0);
  expect([screen.result[0].boats, screen.result[2]]).toEqual([6, true]);
  await pass(screen, 400);
  expect(await stored('pond')).toBe('{"v":1,"boats":6}');
});

test('an early updater is kept even if its screen closes at once', async () => {
  await store('closed', 5);
  const screen = open('closed');
  screen.act(() => screen.result[1](addBoat));
  // Closing only takes away the screen's listener. The updater waits in the cache and runs when
  // the reading ends.
  screen.unmount();
  await pass(screen, 500);
  expect(await stored('closed')).toBe('{"v":1,"boats":6}');
});

test('an early plain value replaces what was stored', async () => {
  await store('replaced', 5);
  const screen = open('replaced');
  screen.act(() => screen.result[1]({ v: 1, boats: 2 }));
  // A plain value needs no base, so the hook is ready at once, and the 5 that is read later must
  // not overwrite it.
  expect(screen.result[2]).toBe(true);
  await pass(screen, 500);
  expect(screen.result[0].boats).toBe(2);
  expect(await stored('replaced')).toBe('{"v":1,"boats":2}');
});

test('the first change is written at once, and those that follow every 400 ms, however long they go on', async () => {
  const screen = open('busy');
  await pass(screen, 0);
  setItem.mockClear();
  const written = () => setItem.mock.calls.map(([, text]) => JSON.parse(text).boats);
  for (let i = 0; i < 10; i++) {
    screen.act(() => screen.result[1](addBoat));
    await pass(screen, 100);
  }
  // Changes come at 0, 100, ... 900 ms. The first is written at once; the write at 400 ms finds 4
  // boats and the one at 800 ms finds 8. The last two changes wait for 1200 ms, which the next
  // step reaches.
  expect(written()).toEqual([1, 4, 8]);
  await pass(screen, 200);
  expect(written()).toEqual([1, 4, 8, 10]);
  await pass(screen, 1000);
  expect(written()).toEqual([1, 4, 8, 10]);

  const changeState = jest.mocked(AppState.addEventListener).mock.calls[0][1] as (state: string) => void;
  for (let i = 0; i < 2; i++) screen.act(() => screen.result[1](addBoat));
  // No time passes between the changes and the check. The second change falls into the gap and
  // would wait for a timer, but leaving the foreground writes it now.
  changeState('background');
  expect(written().slice(4)).toEqual([12]);
  // Back in front, or later tests would have their changes written without the gap.
  changeState('active');
});

test('two screens of one key hear each other at once, also before the stored value is there', async () => {
  await store('shared', 5);
  const [one, other] = [open('shared'), open('shared')];
  one.act(() => one.result[1](addBoat));
  expect(other.result[0].boats).toBe(1);
  await pass(one, 0);
  other.act(() => other.result[1](addBoat));
  // Both early and late change count on the stored value: 5 + 1 + 1. The third screen opens only
  // now and takes the value, ready, from the cache.
  for (const screen of [one, other, open('shared')]) expect(screen.result).toEqual([{ v: 1, boats: 7 }, expect.any(Function), true]);
});

test('who begins without what was saved has the first value again, and the old one is set aside', async () => {
  const screen = open('given-up');
  screen.act(() => screen.result[1](addBoat));
  await pass(screen, 500);
  screen.act(() => beginWithout(['given-up']));
  await pass(screen, 500);
  expect(screen.result[0]).toEqual(EMPTY);
  // The old text moves to a key ending in .unread, and the key itself is empty rather than holding
  // EMPTY.
  expect([await stored('given-up'), await stored('given-up.unread')]).toEqual([null, '{"v":1,"boats":1}']);
});

test('a screen that moves to another key never sees the value of the old one', async () => {
  await store('left', 5);
  await store('right', 7);
  const screen = open('left');
  screen.rerender('right');
  // Checked before any time passes: the new key starts from its own first value, not from the 5 of
  // the old key.
  expect([screen.result[0].boats, screen.result[2]]).toEqual([0, false]);
  await pass(screen, 0);
  expect([screen.result[0].boats, screen.result[2]]).toEqual([7, true]);
});

test('clearing drops what has not been written and what is still being read', async () => {
  await store('cleared', 5);
  const screen = open('cleared');
  screen.act(() => screen.result[1](addBoat));
  clearPersistentCache();
  await pass(screen, 500);
  // The reading still ends after the clearing, but its entry is no longer the cached one, so the
  // updater isn't run on the 5 and nothing is written. The screen is told that it is ready all the
  // same.
  expect(await stored('cleared')).toBe('{"v":1,"boats":5}');
  expect(screen.result[2]).toBe(true);
});
