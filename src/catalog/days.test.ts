/** @jest-environment-options {"timeZone": "Europe/Berlin"} */
import type { MoodEntry } from '@/kit/memory/journal';
import { contextOrder, daysAway, fmtMinutes, isoWeek, joinAnd, longestStreak, sameDay, thisWeek, weekSummary } from '.';

/**
 * Months are written 1 to 12 here and shifted for Date, which counts from 0. Hour and minute
 * default to 0, so a bare date means local midnight in the time zone set for this test.
 */
const at = (...[year, month, day, hour = 0, minute = 0]: number[]) => new Date(year, month - 1, day, hour, minute);
const active = { ms: 60_000, sessions: 1 };

test('the theme of the week follows the week and the season', () => {
  // 17 December 2026 is a Thursday. The three winter ids come before the seven of the weekly set,
  // and toEqual checks that order too.
  expect(thisWeek(at(2026, 12, 17))).toEqual({
    line: 'Quiet puzzles · plus a little winter',
    ids: [
      ...['gift-wrapping', 'snow-shovel', 'cozy-window'],
      ...['nonogram', 'tangram', 'jigsaw', 'water-sort', 'nuts-bolts', 'flow-connect', 'bridges'],
    ],
  });
  // 2026 starts on a Thursday and so has 53 ISO weeks: Friday 1 January 2027 still belongs to week
  // 53, and Monday the 4th opens week 1. Monday 30 December 2024 already falls in week 1 of 2025.
  expect([at(2027, 1, 1), at(2026, 12, 31), at(2027, 1, 4), at(2024, 12, 30)].map(isoWeek)).toEqual([53, 53, 1, 1]);
  // Both dates lie in ISO week 53, so the week number alone cannot decide the ids.
  expect(thisWeek(at(2027, 1, 1)).ids).not.toEqual(thisWeek(at(2026, 12, 31)).ids);
});

describe('the look back at the week', () => {
  const answer = (source: string, when: Date, mood: number, before?: number): MoodEntry => ({
    id: source,
    at: when.getTime(),
    mood,
    before,
    source,
    emotions: [],
    afterPlay: true,
  });
  const days = {
    '2026-12-13': active, // the Sunday before
    '2026-12-14': active,
    '2026-12-18': { ms: 90_000, sessions: 2 },
    '2026-12-19': { ms: 5_000, sessions: 0 },
  };

  // The look back is open from Sunday 17:00 until the end of Monday and is keyed by that Sunday.
  // The rows stand on both sides of each edge.
  test.each([
    { when: at(2026, 12, 20, 16, 59), key: undefined },
    { when: at(2026, 12, 20, 17), key: '2026-12-20' },
    { when: at(2026, 12, 21, 23, 59), key: '2026-12-20' },
    { when: at(2026, 12, 22), key: undefined },
    { when: at(2026, 12, 28), key: undefined }, // no visit in that week
  ])('at $when it is about $key', ({ when, key }) => expect(weekSummary(days, [], when)?.key).toBe(key));

  test('tells what helped', () => {
    const moods = [
      answer('slime', at(2026, 12, 21, 0, 59), 5, 3),
      answer('kalimba', at(2026, 12, 16), 3, 3),
      answer('zipper', at(2026, 12, 13, 23), 5, 1),
    ];
    // The 14th and 18th give 2 days and 60,000 + 90,000 ms; the 19th, with no session, adds to
    // neither. Slime rose by 2 just after Sunday midnight and still counts, kalimba by 0, so the
    // lift is 1. Zipper's rise of 4 belongs to the week before.
    expect(weekSummary(days, moods, at(2026, 12, 21, 9))).toEqual({ key: '2026-12-20', days: 2, ms: 150_000, topId: 'slime', lift: 1 });
    expect(weekSummary(days, [], at(2026, 12, 21, 9))).toMatchObject({ topId: undefined, lift: undefined });
  });
});

// From midnight on 26 March to 00:30 on the 31st only 119.5 hours pass, so dividing by 24 and
// rounding down would give 4, not 5. Today's own entry is passed over in the search for the last
// visit.
test('days are counted by the calendar, also over a clock change', () => {
  // The clocks went forward on 29 March and back on 25 October 2026.
  expect(daysAway({ '2026-03-26': active, '2026-03-31': active }, at(2026, 3, 31, 0, 30))).toBe(5);
  expect(daysAway({ '2026-03-31': active }, at(2026, 3, 31))).toBeUndefined();
  // 24 to 26 October make 3 in a row although the 25th lasts 25 hours. The keys are out of order
  // on purpose of the check: insertion order must not matter.
  expect(longestStreak({ '2026-10-26': 1, '2026-10-24': 1, '2026-10-25': 1, '2026-10-28': 1, '2026-02-28': 1, '2026-03-01': 1 })).toBe(3);
  expect(longestStreak({})).toBe(0);
  expect(sameDay(at(2026, 3, 29, 23, 59).getTime(), at(2026, 3, 29))).toBe(true);
  // A time of 0 means that nothing was noted, so it matches no day, not even its own in 1970.
  expect(sameDay(0, new Date(0))).toBe(false);
});

// The hours sit at the edges of the night: 'tonight' shows at 20 and 3 and replaces 'daily', which
// is there at 19 and 4. 'new' leads only while nothing is known to help.
test.each([
  [19, false, true, 'new daily week'],
  [3, true, false, 'tonight helps week'],
  [4, true, true, 'daily helps week new'],
  [12, true, true, 'helps week daily new'],
  [20, false, false, 'tonight week'],
])('at %i o’clock (helps %s, fresh %s) the rails are %s', (hour, helps, fresh, order) => {
  expect(contextOrder(hour, { helps, fresh }).join(' ')).toBe(order);
});

test('short texts', () => {
  // Minutes are rounded, with the step from 1 to 2 at exactly 90,000 ms, and a full hour drops its
  // zero minutes.
  expect([89_999, 90_000, 3_600_000, 5_400_000].map(fmtMinutes)).toEqual(['1 min', '2 min', '1h', '1h 30m']);
  expect([[], ['a'], ['a', 'b', 'c']].map(joinAnd)).toEqual(['', 'a', 'a, b & c']);
});
