/*
 * Checks how stored records become the ranked lists, the shelf and the worded stat lines. The
 * records use ids of the real catalog plus "gone-by-now", which it lacks and which has to vanish
 * from each result. The numbers are chosen so that sorting, dropping and cutting off each show in
 * the outcome, and the wording of keys and units is checked through statLines.
 */
import { finishedApps, mostPlayed, shelfOf, statLines } from './collection';

const play = (count: number, totalMs: number) => ({ count, totalMs, lastAt: 0 });
const done = (count: number, last: number, items: Record<string, number> = {}) => ({ count, last, items });

test('of two mini-apps played as often, the one played longer comes first', () => {
  // The unknown id and the zero count would change the result if they got through: nine plays
  // would lead the list, and zipper would end it.
  const plays = { slime: play(2, 50), kalimba: play(2, 90), 'zen-garden': play(3, 1), 'gone-by-now': play(9, 9), zipper: play(0, 9) };
  expect(mostPlayed(plays).map(({ app }) => app.id)).toEqual(['zen-garden', 'kalimba', 'slime']);
});

test('the shelf begins with what was finished last', () => {
  const finished = finishedApps({
    'power-wash': done(8, 100, { bench: 3, bicycle: 5 }),
    'car-wash': done(1, 200, { van: 1 }),
    'water-sort': done(30, 300),
    'gone-by-now': done(1, 400, { ghost: 1 }),
  });
  // This list goes by count (30, 8, 1), the shelf below by the time of the last completion.
  expect(finished.map(({ app }) => app.id)).toEqual(['water-sort', 'power-wash', 'car-wash']);
  // water-sort was finished last but has no items, so it adds no tile. Power-wash has two items
  // and one time for both, so neither can claim it.
  expect(shelfOf(finished).map(({ app, item, n, last }) => [app.id, item, n, last])).toEqual([
    ['car-wash', 'van', 1, 200],
    ['power-wash', 'bicycle', 5, undefined],
    ['power-wash', 'bench', 3, undefined],
  ]);
  // Item 1 stands for the same car as the written name, so 2 and 3 add up to 5 on one tile.
  const formerly = done(6, 100, { 1: 2, 'The small red car': 3, 2: 1 });
  expect(shelfOf(finishedApps({ 'car-wash': formerly })).map(({ item, n }) => [item, n])).toEqual([
    ['The small red car', 5],
    ['The taxi from the desert', 1],
  ]);
  const many = Object.fromEntries(Array.from({ length: 20 }, (_, i) => [`bench ${i}`, 1]));
  expect(shelfOf(finishedApps({ 'power-wash': done(20, 1, many) }))).toHaveLength(12);
});

// A number is kept in a counter's label but dropped from a best's, where it is a level. Further
// colons, hyphens and underscores turn into spaces.
test.each([
  { key: 'slime', counter: 'total', best: 'best' },
  { key: 'slime:4', counter: '4', best: 'best' },
  { key: 'slime:longest', counter: 'longest', best: 'longest' },
  { key: 'slime:time-trial', counter: 'time trial', best: 'best · time trial' },
  { key: 'slime:a:b_c', counter: 'a b c', best: 'best · a b c' },
])('$key is worded "$counter" or "$best"', ({ key, counter, best }) => {
  expect(statLines({ [key]: 1 }, { [key]: 1200 })).toEqual([
    { key, title: 'Slime', value: '1', label: counter },
    { key: `best:${key}`, title: 'Slime', value: '1,200', label: best },
  ]);
});

// Parts that are zero are left out: 600 s is 10 min without "0 s", and 3720 s is 3600 + 120, so 1
// h 2 min.
test.each([
  { seconds: 45, says: '45 s' },
  { seconds: 304, says: '5 min 4 s' },
  { seconds: 600, says: '10 min' },
  { seconds: 3720, says: '1 h 2 min' },
])('the longest session of $seconds seconds reads "$says"', ({ seconds, says }) => {
  expect(statLines({}, { 'box-breathing:longest': seconds })).toMatchObject([{ label: 'longest', value: says }]);
});

test('the best of a game is told in what it measures', () => {
  // The unit depends on the mini-app: 304 is read as seconds, 62 as metres, and 12 has no unit.
  const lines = statLines({}, { 'fidget-spinner': 304, 'paper-plane': 62, 'zen-snake': 12 });
  expect(lines.map(({ value }) => value)).toEqual(['5 min 4 s', '62 m', '12']);
});

test('counters come before bests, the highest first, and eight are enough', () => {
  const counters = Object.fromEntries(Array.from({ length: 7 }, (_, i) => [`slime:${i}`, i]));
  // Counter 0 and kalimba's 0 are dropped, which leaves six counters and three bests. Bests keep
  // their stored order, so zen-garden is the ninth line and falls away despite its 7.
  const lines = statLines({ ...counters, 'gone-by-now': 99 }, { kalimba: 0, zipper: 5, slime: 1, 'zen-garden': 7 });
  expect(lines.map(({ key }) => key)).toEqual([6, 5, 4, 3, 2, 1].map((n) => `slime:${n}`).concat('best:zipper', 'best:slime'));
});
