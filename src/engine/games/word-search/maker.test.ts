/*
 * Checks the finished grids, the word lists they are made from, and how the search behaves under
 * time and touch. Grids come from running `make` to its end, and the searches are built from them
 * on a table of fixed size, without any drawing. Time is passed in by steps, so the shimmer can be
 * followed from start to rest.
 */
import { settle } from '../../shared/stage/live.testing';
import { conclude } from '../../shared/thinking/think';
import { cellsFrom, GRADES, isClean, isMixed, isNew, make, spoken, WORDS } from './maker';
import { MATTERS } from './matters';
import { middleOf, placeSearch } from './places';
import { leaveSearch, moveSearch, newSearch, resting, stepSearch, touchSearch } from './sim';

test.each(GRADES)('every matter in the grade "%s": each word stands there once, and the rest speaks', (grade) => {
  let slanted = 0;
  // Staying below the number of matters keeps `make` in its first round, where it takes the stored
  // seed and looks for no other.
  for (let n = 0; n < MATTERS.length; n++) {
    const grid = conclude(make(grade, n));
    const { letters, words, matter } = grid;
    expect(words).toHaveLength(WORDS);
    const used = new Set(words.flatMap(cellsFrom));
    for (const one of words)
      expect(
        cellsFrom(one)
          .map((cell) => letters[cell])
          .join(''),
      ).toBe(one.word);
    expect(
      Array.from(letters)
        .filter((_, cell) => !used.has(cell))
        .join(''),
    ).toBe(spoken(MATTERS[matter].says));
    expect([isClean(grid), isMixed(grid)]).toEqual([true, true]);
    // Counts the directions that are new in this grade, which for "straight" means downwards.
    slanted += words.filter((one) => isNew(one, grade)).length;
  }
  // The maker aims at five of ten, but falls back on known directions where a word finds no room,
  // so the average is only asked to exceed three.
  expect(slanted / MATTERS.length).toBeGreaterThan(3);
});

test('a slip has room for every word, and none stands in another', () => {
  for (const { words, title } of MATTERS) {
    const all = words.split(' ');
    for (const word of all) {
      expect(word).toMatch(/^[a-z]{3,9}$/);
      const others = all.filter((other) => other !== word);
      // `isClean` wants each word once in all eight directions, so one inside another would spoil
      // any grid with both. "net" fails beside "ten", since "ten net" contains it; the space keeps
      // a match from running across the two readings.
      expect([title, word, others.find((other) => `${other} ${[...other].reverse().join('')}`.includes(word))]).toEqual([
        title,
        word,
        undefined,
      ]);
    }
  }
});

test('the last two words shimmer for whoever stops, where they begin, and then it is quiet', () => {
  const { letters, words } = conclude(make('straight', 0));
  const places = placeSearch({ width: 360, height: 640, top: 56, bottom: 640, still: false });
  const litAfter = (found: number) => {
    const search = newSearch(
      places,
      letters,
      words,
      words.slice(0, found).map((_, n) => n),
    );
    const lit = new Set<number>();
    settle(
      search,
      (world, seconds) => {
        stepSearch(world, seconds);
        // Gathered during the run, because the shimmer is over by the time the search rests.
        for (const [cell, letter] of world.letters.entries()) if (letter.lit > 0.5) lit.add(cell);
      },
      resting,
    );
    // Sorted as numbers, since the default order would put 10 before 9.
    return [...lit].sort((a, b) => a - b);
  };
  expect(litAfter(WORDS - 3)).toEqual([]);
  expect(litAfter(WORDS - 2)).toEqual(
    words
      .slice(-2)
      .map(({ from }) => from)
      .sort((a, b) => a - b),
  );
});

// The line from cell 0 to cell 1 can be no word, as the shortest has three letters.
test.each([
  { hand: 'a tap', last: 0, event: { what: 'choose', cell: 0 }, rings: 0 },
  { hand: 'a line that is no word', last: 1, event: { what: 'rub' }, rings: 1 },
])('$hand is told apart, and finds nothing', ({ last, event, rings }) => {
  const places = placeSearch({ width: 360, height: 640, top: 56, bottom: 640, still: false });
  const { letters, words } = conclude(make('straight', 0));
  const search = newSearch(places, letters, words, []);
  const [from, to] = [middleOf(places, 0), middleOf(places, last)];
  touchSearch(search, 1, from.x, from.y);
  moveSearch(search, 1, to.x, to.y);
  leaveSearch(search, 1);
  expect(search.events[search.events.length - 1]).toEqual(event);
  expect(search.rings).toHaveLength(rings);
});
