import { renderHook } from '@/kit/hook.testing';
import { isWatched } from '@/platform/watched';
import { Activity } from './activity';
import { useScreenRest } from './useScreenRest';

jest.mock('expo-router', () => ({ useIsFocused: () => true }));

const HOUR = 3_600_000;

test('a scene that nobody has touched for an hour is left to the dark, until the next touch', () => {
  jest.useFakeTimers();
  const activity = new Activity();
  const screen = renderHook<boolean, boolean>((rests) => useScreenRest(activity, rests), false);
  const after = (ms: number) => screen.act(() => jest.advanceTimersByTime(ms));
  after(HOUR / 2);
  screen.act(() => activity.poke());
  after(HOUR - 1000);
  expect([screen.result, isWatched()]).toEqual([false, true]);
  after(11_000);
  expect([screen.result, isWatched()]).toEqual([true, false]);
  screen.act(() => activity.poke());
  expect([screen.result, isWatched()]).toEqual([false, true]);

  screen.rerender(true); // its sleep timer has ended
  expect(isWatched()).toBe(false);
  screen.unmount();
  expect(isWatched()).toBe(true);
});
