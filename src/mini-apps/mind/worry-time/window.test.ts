/** @jest-environment-options {"timeZone": "Europe/Berlin"} */
import { ago, clock, until, windowInfo } from './window';

const at = (text: string) => new Date(text).getTime();
const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

// 2026: the clocks go forward on 29 March and back on 25 October.
test.each([
  { when: 'in the morning', now: '2026-03-10T10:00', state: 'later', start: '2026-03-10T18:30' },
  { when: 'as it opens', now: '2026-03-10T18:30', state: 'now', start: '2026-03-10T18:30' },
  { when: 'as it closes', now: '2026-03-10T18:45', state: 'tomorrow', start: '2026-03-11T18:30' },
  { when: 'in the morning, after a review', now: '2026-03-10T10:00', done: true, state: 'tomorrow', start: '2026-03-11T18:30' },
  { when: 'while it is open, after a review', now: '2026-03-10T18:40', done: true, state: 'now', start: '2026-03-10T18:30' },
  { when: 'on the eve of a short day', now: '2026-03-28T19:00', state: 'tomorrow', start: '2026-03-29T18:30' },
  { when: 'on the eve of a long day', now: '2026-10-24T19:00', state: 'tomorrow', start: '2026-10-25T18:30' },
  { when: 'on that eve, after a review', now: '2026-10-24T10:00', done: true, state: 'tomorrow', start: '2026-10-25T18:30' },
  { when: 'after midnight', now: '2026-03-11T00:02', hour: 23, minute: 45, state: 'later', start: '2026-03-11T23:45' },
])('$when the window is $state', ({ now, done, hour = 18, minute = 30, state, start }) => {
  expect(windowInfo(at(now), hour, minute, 15, done)).toEqual({ state, start: at(start), end: at(start) + 15 * MINUTE });
});

test('times are told in short', () => {
  const clocks = [clock(0, 0), clock(9, 45), clock(12, 15), clock(18, 30)];
  expect(clocks).toEqual(['12:00 AM', '9:45 AM', '12:15 PM', '6:30 PM']);

  const spans = [-1, MINUTE - 1, MINUTE, HOUR, 90.5 * MINUTE, 32.5 * HOUR];
  expect(spans.map(until)).toEqual(['under a minute', 'under a minute', '1m', '1h 0m', '1h 30m', '32h 30m']);

  const ages = [-HOUR, 59 * MINUTE, HOUR, 24 * HOUR - 1, 47 * HOUR, 480 * HOUR];
  expect(ages.map((age) => ago(0, age))).toEqual(['just now', '59 min ago', '1 h ago', '23 h ago', 'yesterday', '20 days ago']);
});
