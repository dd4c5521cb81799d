/** @jest-environment-options {"timeZone": "Europe/Berlin"} */
import { lastDays, relTime } from './days';

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
const now = Date.parse('2026-03-30T10:30:00+02:00'); // a Monday, the day after the clocks were changed

// A negative age lies ahead of `now`. Going 10.75 hours back from 10:30 leads to 23:45 on Sunday,
// so the calendar day decides, not a span of 24 hours.
test.each([
  { ago: -5 * MINUTE, says: 'just now' },
  { ago: MINUTE - 1000, says: 'just now' },
  { ago: MINUTE, says: '1 min ago' },
  { ago: 60 * MINUTE - 1000, says: '59 min ago' },
  { ago: 60 * MINUTE, says: 'earlier today' },
  { ago: 10.75 * 60 * MINUTE, says: 'yesterday' },
  { ago: 6 * DAY, says: '6 days ago' },
  { ago: 7 * DAY, says: '1 week ago' },
  { ago: 13 * DAY, says: '1 week ago' },
  { ago: 14 * DAY, says: '2 weeks ago' },
  { ago: 29 * DAY, says: '4 weeks ago' },
  { ago: 30 * DAY, says: 'Feb 28, 2026' },
])('$says', ({ ago, says }) => {
  expect(relTime(now - ago, now)).toBe(says);
});

test('an hour ago is yesterday after midnight', () => {
  // An hour before 00:20 is 23:20 on the 29th.
  const night = Date.parse('2026-03-30T00:20:00+02:00');
  expect(relTime(night - 60 * MINUTE, night)).toBe('yesterday');
});

test('a week has seven days, also with an hour less', () => {
  const week = lastDays(7, now);
  expect(week.map(({ key, letter }) => `${letter} ${key.slice(8)}`)).toEqual(['T 24', 'W 25', 'T 26', 'F 27', 'S 28', 'S 29', 'M 30']);
  // Noon on both sides of the change on the 29th: steps of 24 hours back from Monday noon would
  // give 11 for the 28th and earlier.
  expect(week.map(({ date }) => new Date(date).getHours())).toEqual(Array(7).fill(12));
  expect(week.filter(({ today }) => today)).toEqual([week[6]]);
  expect(lastDays(0, now)).toEqual([]);
});
