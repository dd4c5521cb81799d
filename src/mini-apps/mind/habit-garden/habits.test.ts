import { bestStreak, finaleOf, type Habit, isThirsty, normalizeGarden, streakOf, withDay } from './habits';
import { plantSlots } from './layout';
import { mix, plantTop, stageOf } from './plants';
import { timeOfDay } from './skies';

const TODAY = new Date(2026, 2, 9, 0, 30);
const march = (...days: number[]) => days.map((day) => `2026-03-${String(day).padStart(2, '0')}`);
const habit = (days: string[], more: Partial<Habit> = {}): Habit => ({
  id: 'a',
  name: 'Read',
  plant: 'rose',
  days,
  created: 0,
  bloomed: false,
  ...more,
});
const everyDay = (n: number) => Array.from({ length: n }, (_, i) => new Date(Date.UTC(2024, 0, 1 + i)).toISOString().slice(0, 10));

beforeEach(() => jest.useFakeTimers({ now: TODAY }));

test.each([null, 'garden', 7, [], {}, { habits: 'none' }])('%j is an empty garden', (stored) => {
  expect(normalizeGarden(stored)).toEqual({ v: 1, habits: [] });
});

test('whatever was stored becomes habits that can grow', () => {
  const { habits, ...rest } = normalizeGarden({
    v: 3,
    colour: 'green',
    allDoneDay: 'once',
    habits: [
      { id: 'a', name: 'x'.repeat(40), plant: 'cactus', days: { '2025-03-01': true, '2025-03-02': false }, bloomed: 'true', created: '1' },
      null,
      { id: 'a', name: '  ', plant: 'oak', days: ['2025-03-01', 5, 'today', '2025-03-01', '2025-03-02'], bloomed: true, created: 9 },
      { days: everyDay(450) },
    ],
  });
  expect(rest).toEqual({ v: 1, allDoneDay: 'once' });
  expect(habits).toEqual([
    { id: 'a', name: 'x'.repeat(32), plant: 'cactus', days: ['2025-03-01'], created: 0, bloomed: false },
    { id: 'a-2', name: 'My habit', plant: 'lavender', days: ['2025-03-01', '2025-03-02'], created: 9, bloomed: true },
    { id: 'habit-3', name: 'My habit', plant: 'daisy', days: everyDay(450).slice(-400), created: 0, bloomed: false },
  ]);
  expect(normalizeGarden({ habits: Array(8).fill({ id: 'b' }) }).habits.map(({ id }) => id)).toEqual([
    'b',
    'b-1',
    'b-2',
    'b-3',
    'b-4',
    'b-5',
  ]);
});

test.each([
  { days: march(8, 9), streak: 2, best: 2, thirsty: false },
  { days: march(7, 8), streak: 2, best: 2, thirsty: false },
  { days: march(7), streak: 0, best: 1, thirsty: false },
  { days: march(1, 2, 4, 2, 6), streak: 0, best: 2, thirsty: true },
  { days: ['2025-10-25', '2025-10-26', '2025-10-27'], streak: 0, best: 3, thirsty: true },
  { days: [], streak: 0, best: 0, thirsty: false },
])('$days: $streak in a row, $best at best', ({ days, streak, best, thirsty }) => {
  expect([streakOf(days), bestStreak(days), isThirsty(habit(days), TODAY)]).toEqual([streak, best, thirsty]);
});

test('days are counted once, and the newest 400 stay', () => {
  expect(withDay(habit(march(9)), '2026-03-09').days).toEqual(march(9));
  expect(withDay(habit(everyDay(400)), '2026-03-09').days).toEqual([...everyDay(400).slice(1), '2026-03-09']);
});

describe('a watering is celebrated', () => {
  const done = habit(march(9), { id: 'b' });
  const open = habit([]);
  const full = habit(everyDay(14));
  const all = { kind: 'all', day: '2026-03-09' };
  const bloom = { kind: 'bloom', id: 'a', name: 'Read', plant: 'rose' };
  test.each([
    { when: 'it was the last one of the day', habits: [open, done], watered: open, finale: all },
    { when: 'that was celebrated yesterday', habits: [open, done], watered: open, allDoneDay: '2026-03-08', finale: all },
    { when: 'that was celebrated today', habits: [open, done], watered: open, allDoneDay: '2026-03-09' },
    { when: 'another one is still dry', habits: [open, done, habit([], { id: 'c' })], watered: open },
    { when: 'it is alone', habits: [open], watered: open },
    { when: 'it comes into bloom, which goes first', habits: [full, done], watered: full, finale: bloom },
    { when: 'it missed the party for its bloom', habits: [habit(everyDay(20))], watered: habit(everyDay(20)), finale: bloom },
    { when: 'it has had its party', habits: [full], watered: { ...full, bloomed: true } },
  ])('if $when: $finale.kind', ({ habits, watered, allDoneDay, finale }) => {
    expect(finaleOf({ v: 1, habits, allDoneDay }, watered, TODAY)).toEqual(finale);
  });
});

test('plants grow by their days, and stand in their rows', () => {
  expect([0, 1, 2, 3, 5, 6, 9, 10, 14, 15, 400].map(stageOf)).toEqual([0, 1, 1, 2, 2, 3, 3, 4, 4, 5, 5]);
  const tops = [plantTop('rose', 0, 100), plantTop('tulip', 4, 100), plantTop('sunflower', 5, 100), plantTop('cactus', 5, 100)];
  expect(tops.map(Math.round)).toEqual([5, 86, 112, 61]);
  const places = (count: number) => plantSlots(count, 100, 100).map(({ x, y, H }) => [x, y, H].map(Math.round).join(' '));
  expect(places(2)).toEqual(['33 84 56', '67 84 56']);
  expect(places(4)).toEqual(['20 72 42', '50 72 42', '80 72 42', '50 89 48']);
  expect(places(6).slice(3)).toEqual(['23 89 48', '50 89 48', '77 89 48']);
  expect([mix('#000000', '#FFFFFF', 0.5), mix('#000000', '#FFFFFF', 0)]).toEqual(['#808080', '#000000']);
});

test('the garden follows the day', () => {
  expect([4, 5, 8, 9, 16, 17, 19, 20].map(timeOfDay)).toEqual(['night', 'morning', 'morning', 'day', 'day', 'evening', 'evening', 'night']);
});
