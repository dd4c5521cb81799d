/** @jest-environment-options {"timeZone": "Europe/Berlin"} */
import { AppState } from 'react-native';
import { renderHook } from '../hook.testing';
import { dayIndex, dayKey, lastDays, midnight, mondayOf, timeOn, useNow, useToday } from './days';

// 2026: the clocks go forward on 29 March and back on 25 October.

test.each([
  { change: 'forward', day: new Date(2026, 2, 29, 12), hours: 23 },
  { change: 'back', day: new Date(2026, 9, 25, 12), hours: 25 },
])('a day on which the clocks go $change is one day', ({ day, hours }) => {
  expect((midnight(day, 1).getTime() - midnight(day).getTime()) / 3_600_000).toBe(hours);
  // The two days span 47 hours in spring and 49 in autumn, 1.96 and 2.04 days, so the index is
  // right only because it is rounded.
  expect(dayIndex(midnight(day, -1).getTime(), midnight(day, 1).getTime())).toBe(2);
  expect(lastDays(midnight(day, 1), 3).map(({ key }) => key)).toEqual([-1, 0, 1].map((days) => dayKey(midnight(day, days))));
  expect(timeOn(day, 19 * 60 + 30).getHours()).toBe(19);
  // Both dates are Sundays, which end a week that begins on Monday: six days back.
  expect([mondayOf(day).getDay(), dayIndex(mondayOf(day).getTime(), day.getTime())]).toEqual([1, 6]);
});

test('a screen learns of a new day at midnight, after a short night too, and on return to the app', () => {
  jest.useFakeTimers({ now: new Date(2026, 2, 28, 23, 59) });
  const screen = renderHook(() => ({ today: useToday(), now: useNow() }));
  const today = () => dayKey(screen.result.today);
  screen.act(() => jest.advanceTimersByTime(59_999));
  expect(today()).toBe('2026-03-28');
  screen.act(() => jest.advanceTimersByTime(1));
  // `useNow` ticks 60,000 ms after it began at 23:59, so its time is midnight exactly.
  expect([today(), screen.result.now]).toEqual(['2026-03-29', new Date(2026, 2, 29)]);
  // This day has only 23 hours. A timer set for a fixed 24 would still show the 29th here.
  screen.act(() => jest.advanceTimersByTime(23 * 3_600_000));
  expect(today()).toBe('2026-03-30');

  // Timers stand still while the app is away.
  jest.setSystemTime(new Date(2026, 3, 2, 8, 15));
  // Setting the system time fires no timer, so the new date can come only through the listeners
  // that the hooks registered.
  screen.act(() => {
    for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) (listener as (state: string) => void)('active');
  });
  expect([today(), screen.result.now]).toEqual(['2026-04-02', new Date(2026, 3, 2, 8, 15)]);
});
