import { AppState } from 'react-native';
import { storage } from '@/platform/storage';
import { renderHook } from '../hook.testing';
import { clearPersistentCache, usePersistentState } from './savedState';

type Pond = { v: 1; boats: number };
const EMPTY: Pond = { v: 1, boats: 0 };
const addBoat = (pond: Pond) => ({ ...pond, boats: pond.boats + 1 });

const open = (key: string) => renderHook((key: string) => usePersistentState(key, EMPTY), key);
const pass = (screen: ReturnType<typeof open>, ms: number) => screen.act(() => jest.advanceTimersByTimeAsync(ms));
const stored = (key: string) => storage.getItem(`ombri.save.${key}`);
const store = (key: string, boats: number) => storage.setItem(`ombri.save.${key}`, JSON.stringify({ v: 1, boats }));
const setItem = jest.spyOn(storage, 'setItem');

beforeEach(() => {
  jest.useFakeTimers();
  clearPersistentCache();
});

test('an early updater shows its result at once and then counts on what was stored', async () => {
  await store('pond', 5);
  const screen = open('pond');
  screen.act(() => screen.result[1](addBoat));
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
  screen.unmount();
  await pass(screen, 500);
  expect(await stored('closed')).toBe('{"v":1,"boats":6}');
});

test('an early plain value replaces what was stored', async () => {
  await store('replaced', 5);
  const screen = open('replaced');
  screen.act(() => screen.result[1]({ v: 1, boats: 2 }));
  expect(screen.result[2]).toBe(true);
  await pass(screen, 500);
  expect(screen.result[0].boats).toBe(2);
  expect(await stored('replaced')).toBe('{"v":1,"boats":2}');
});

test('many changes are written once, 400 ms after the last, or when the app is left', async () => {
  const screen = open('busy');
  await pass(screen, 0);
  setItem.mockClear();
  for (let i = 0; i < 10; i++) {
    screen.act(() => screen.result[1](addBoat));
    await pass(screen, i < 9 ? 100 : 399);
  }
  expect(setItem).not.toHaveBeenCalled();
  await pass(screen, 1);
  expect(setItem.mock.calls).toEqual([['ombri.save.busy', '{"v":1,"boats":10}']]);

  const changeState = jest.mocked(AppState.addEventListener).mock.calls[0][1] as (state: string) => void;
  screen.act(() => screen.result[1](addBoat));
  changeState('background');
  expect(setItem).toHaveBeenLastCalledWith('ombri.save.busy', '{"v":1,"boats":11}');
  changeState('active');
});

test('two screens of one key build on each other, though neither shows what the other does', async () => {
  const [one, other] = [open('shared'), open('shared')];
  await pass(one, 0);
  one.act(() => one.result[1](addBoat));
  expect(other.result[0].boats).toBe(0);
  other.act(() => other.result[1](addBoat));
  expect(other.result[0].boats).toBe(2);
  expect(open('shared').result).toEqual([{ v: 1, boats: 2 }, expect.any(Function), true]);
});

test('a screen that moves to another key never sees the value of the old one', async () => {
  await store('left', 5);
  await store('right', 7);
  const screen = open('left');
  screen.rerender('right');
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
  expect(await stored('cleared')).toBe('{"v":1,"boats":5}');
  expect(screen.result[2]).toBe(true);
});
