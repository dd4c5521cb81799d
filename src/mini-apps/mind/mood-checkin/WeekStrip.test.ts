import { levelsByDay } from './WeekStrip';

test('a day shows the mean of its moods, the better one where it lies between two', () => {
  const mood = (mood: number, day: number) => ({
    id: `${day} ${mood}`,
    at: new Date(2027, 0, day, 9 + mood).getTime(),
    mood,
    emotions: [],
    source: 'today',
  });
  const levels = levelsByDay([mood(2, 4), mood(3, 4), mood(1, 5), mood(1, 5), mood(4, 5)]);
  expect([...levels]).toEqual([
    ['2027-01-04', 3],
    ['2027-01-05', 2],
  ]);
});
