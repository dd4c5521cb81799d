/** @jest-environment-options {"timeZone": "Europe/Berlin"} */
import type { MoodEntry } from '@/kit/memory/journal';
import { monthGrid, monthNote, swipeStep } from './calendar';
import { trendCurve } from './curve';
import { relativeDay } from './dates';
import { dominantMood, meanMood, moodByDay, topEmotions, trendNote, trendOf } from './moods';

const at = (...[year, month, day, hour = 12]: number[]) => new Date(year, month - 1, day, hour).getTime();
const mood = (when: number, level: number, ...emotions: string[]): MoodEntry => ({
  id: `${when}`,
  at: when,
  mood: level,
  emotions,
  source: 'today',
});

test.each([
  { year: 2027, month: 2, name: 'February 2027', lead: 0, cells: 28 },
  { year: 2026, month: 11, name: 'November 2026', lead: 6, cells: 42 },
  { year: 2026, month: 2, name: 'February 2026', lead: 6, cells: 35 },
  { year: 2026, month: 6, name: 'June 2026', lead: 0, cells: 35 },
])('$name has $cells cells, $lead of them before the first', ({ year, month, lead, cells }) => {
  const grid = monthGrid(year, month - 1);
  expect(grid).toHaveLength(cells);
  expect(grid.findIndex(Boolean)).toBe(lead);
  expect(grid[lead]).toEqual(new Date(year, month - 1, 1));
});

test.each([
  { moods: [], label: undefined },
  { moods: [2, 4], label: 'Good' },
  { moods: [2.4, 2.6], label: 'Okay' },
  { moods: [4.2, 3.6, 2, 1.8], label: 'Good' },
  { moods: [9, 1], label: 'Awful' },
])('$moods are mostly $label', ({ moods, label }) => expect(dominantMood(moods)?.label).toBe(label));

test('a month in short', () => {
  const byDay = moodByDay([mood(at(2027, 3, 4, 23), 5), mood(at(2027, 3, 4, 1), 2), mood(at(2027, 2, 28), 1)]);
  expect(byDay.get('2027-03-04')).toEqual({ avg: 3.5, count: 2 });
  expect(monthNote(new Date(2027, 2, 1), byDay)).toBe('1 day logged · mostly good');
  expect(monthNote(new Date(2027, 3, 1), byDay)).toBe('No check-ins this month');
});

test('the window of felt words begins at midnight, also across a change of the clock', () => {
  const sunday = at(2027, 3, 28, 20); // an hour shorter than other days
  const moods = [
    mood(sunday, 3, ' Calm ', ''),
    mood(at(2027, 3, 27, 0), 3, 'calm', 'Tired'),
    mood(at(2027, 3, 26, 23), 3, 'Tired', 'Tired'),
  ];
  expect(topEmotions(moods, 2, sunday)).toEqual([
    { label: 'Calm', n: 2 },
    { label: 'Tired', n: 1 },
  ]);
});

test.each([
  { days: 0, words: 'today' },
  { days: -3, words: 'today' },
  { days: 1, words: 'yesterday' },
  { days: 6, words: '6 days ago' },
  { days: 7, words: 'last week' },
  { days: 13, words: 'last week' },
  { days: 14, words: 'Mar 16' },
])('$days days before is "$words"', ({ days, words }) => {
  expect(relativeDay(at(2027, 3, 30 - days, 23), at(2027, 3, 30, 1))).toBe(words);
});

test.each([
  { current: undefined, before: 3, note: 'Check in a few times to see your pattern.' },
  { current: 3, before: undefined, note: 'Average over the last 7 days.' },
  { current: 3.5, before: 3.25, note: 'Steady compared with the 7 days before.' },
  { current: 3.6, before: 3.25, note: 'Brighter than the 7 days before.' },
  { current: 2, before: 3, note: 'A little heavier than the 7 days before. Be gentle with yourself.' },
])('$before and then $current', ({ current, before, note }) => expect(trendNote(current, before, 7)).toBe(note));

describe('the trend', () => {
  const now = at(2027, 3, 30, 0);
  const trend = (n: number, ...moods: MoodEntry[]) => trendOf(moodByDay(moods), n, now);
  const draw = (n: number, ...moods: MoodEntry[]) => trendCurve(trend(n, ...moods), 134, 112); // a plot of 100 by 80

  test('has a place for every day', () => {
    const points = trend(3, mood(at(2027, 3, 28), 3), mood(at(2027, 3, 28), 4));
    expect(points.map(({ key, avg }) => [key, avg])).toEqual([
      ['2027-03-28', 3.5],
      ['2027-03-29', null],
      ['2027-03-30', null],
    ]);
    expect(meanMood(points)).toBe(3.5);
    expect(draw(3, mood(at(2027, 3, 29), 5))).toMatchObject({ dots: [{ x: 76, y: 10 }], curve: undefined });
    expect(draw(1, mood(now, 1))).toMatchObject({ dots: [{ x: 76, y: 90 }] });
  });

  test('joins neighbours over a day without a check-in, level at both ends', () => {
    const { curve } = draw(3, mood(at(2027, 3, 28), 5), mood(now, 1));
    expect(curve).toMatchObject({ line: 'M26 10C76 10 76 90 126 90', area: 'M26 10C76 10 76 90 126 90L126 90L26 90Z' });
  });

  test('names every sixth day of a month, and today', () => {
    expect(draw(30).days.map(({ date }) => date.getDate())).toEqual([1, 7, 13, 19, 25, 30]);
  });
});

test.each([
  { distance: -30, speed: -700, step: 1 },
  { distance: -60, speed: 700, step: 1 },
  { distance: 49, speed: 0, step: -1 },
  { distance: 48, speed: 600, step: 0 },
])('a swipe of $distance at $speed', ({ distance, speed, step }) => expect(swipeStep(distance, speed)).toBe(step));
