/*
 * Checks the day streak through its hook, with a faked clock, and the minute labels at their
 * edges.
 */
import { clearPersistentCache, useStats } from '@/kit';
import { renderHook } from '@/kit/hook.testing';
import { minutesLabel, STREAK_KEY, useBreathStreak } from './streak';

test('the day streak: one day is no record yet, the second is, and a gap begins it anew', async () => {
  jest.useFakeTimers();
  clearPersistentCache();
  const screen = renderHook(useBreathStreak);
  await screen.act(async () => {}); // the stored log has been read
  // Recording before this wait could run ahead of the stored log.
  const record = (day: string, ms = 20_000) => {
    jest.setSystemTime(new Date(`${day}T21:30:00`));
    let result = {};
    screen.act(() => {
      result = screen.result.record(ms);
    });
    return result;
  };
  // A second session on 31 December leaves the streak at 2 but adds to the day: 20,000 + 40,000 =
  // 60,000 ms. Skipping 1 January starts again at 1, while the best stays 2.
  expect(record('2026-12-30')).toEqual({ streak: 1, newBest: false });
  expect(record('2026-12-31')).toEqual({ streak: 2, newBest: true });
  expect(record('2026-12-31', 40_000)).toEqual({ streak: 2, newBest: false });
  expect(record('2027-01-02')).toEqual({ streak: 1, newBest: false });
  expect([screen.result.best, useStats.getState().best[STREAK_KEY]]).toEqual([2, 2]);
  expect(screen.result.days['2026-12-31']).toEqual({ ms: 60_000, sessions: 2 });
});

// 599.999 seconds are still below 10 minutes and reach "10" by the short form's rounding; 630 are
// 10.5 minutes and round to 11.
test.each([
  { secs: 0, label: '0' },
  { secs: 59.999, label: '<1' },
  { secs: 60, label: '1' },
  { secs: 75, label: '1.3' },
  { secs: 599.999, label: '10' },
  { secs: 630, label: '11' },
])('$secs seconds are $label minutes', ({ secs, label }) => {
  expect(minutesLabel(secs * 1000)).toBe(label);
});
