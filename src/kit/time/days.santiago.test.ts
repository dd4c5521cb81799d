/** @jest-environment-options {"timeZone": "America/Santiago"} */
import { dayIndex, dayKey, lastDays, midnight, timeOn } from './days';

test('a day without a midnight is a day like any other', () => {
  // The clocks go from 23:59 on 5 September 2026 to 1:00 on the 6th.
  const day = new Date(2026, 8, 6, 12);
  expect([dayKey(midnight(day)), midnight(day).getHours()]).toEqual(['2026-09-06', 1]);
  expect(lastDays(midnight(day, 1), 3).map(({ key }) => key)).toEqual(['2026-09-05', '2026-09-06', '2026-09-07']);
  expect(dayIndex(midnight(day, -1).getTime(), midnight(day, 1).getTime())).toBe(2);
  expect(timeOn(day, 21 * 60 + 30).getHours()).toBe(21);
});
