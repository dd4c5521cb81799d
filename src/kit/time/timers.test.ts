/*
 * Checks the time text and both timer hooks under fake timers. The hook tests also move the wall
 * clock alone, since a reading must follow whichever clock has come further.
 */
import { renderHook } from '../hook.testing';
import { formatTime, useCountdown, useStopwatch } from './timers';

beforeEach(() => {
  jest.useFakeTimers();
});

test.each([
  { ms: 0, text: '0:00' },
  { ms: 1499, text: '0:01' },
  { ms: 59_500, text: '1:00' },
  { ms: 3_599_000, text: '59:59' },
  { ms: 3_600_000, text: '1:00:00' },
  { ms: 3_661_000, text: '1:01:01' },
  { ms: -5, text: '0:00' },
])('$ms ms read $text', ({ ms, text }) => {
  // Rounding to whole seconds comes first: 59,500 ms become 60 seconds and carry into the minute.
  expect(formatTime(ms)).toBe(text);
});

test('a stopwatch keeps its time over a pause, and loses none if the clock is set back', () => {
  const screen = renderHook(() => useStopwatch());
  const after = (ms: number) => screen.act(() => jest.advanceTimersByTime(ms));
  screen.act(() => screen.result.start());
  after(1100);
  // Ticks come every 250 ms, so the last one was at 1000; the pause below reads the full 1100.
  expect(screen.result.ms).toBe(1000);
  screen.act(() => screen.result.pause());
  expect(screen.result.ms).toBe(1100);

  screen.act(() => screen.result.start());
  jest.setSystemTime(Date.now() - 3_600_000);
  after(500);
  screen.act(() => screen.result.pause());
  // 1100 banked and 500 from the steady clock, as the wall clock now reads less than at the start.
  expect(screen.result.ms).toBe(1600);

  screen.act(() => screen.result.reset(true));
  after(250);
  expect(screen.result).toMatchObject({ ms: 250, running: true });
});

test('a countdown says once that it is over, also when that happened while the app was away', () => {
  const onDone = jest.fn();
  const screen = renderHook(() => useCountdown(60_000, onDone));
  screen.act(() => screen.result.start());
  screen.act(() => jest.advanceTimersByTime(15_000));
  expect(screen.result).toMatchObject({ left: 45_000, progress: 0.25, running: true });

  jest.setSystemTime(Date.now() + 3_600_000);
  screen.act(() => jest.advanceTimersByTime(250));
  expect(screen.result).toMatchObject({ left: 0, progress: 1, running: false });
  // With nothing left, starting again must not call `onDone` anew; only a reset, which makes
  // `left` positive, allows that.
  screen.act(() => screen.result.start());
  screen.act(() => jest.advanceTimersByTime(1000));
  expect(onDone).toHaveBeenCalledTimes(1);

  screen.act(() => screen.result.reset(true));
  screen.act(() => jest.advanceTimersByTime(60_000));
  expect(onDone).toHaveBeenCalledTimes(2);
});
