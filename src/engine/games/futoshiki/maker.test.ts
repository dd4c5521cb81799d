/*
 * Makes towns from fixed seeds and holds them against the bounds of their grade, then plays one
 * town of each grade to its end by its hints alone. Seeds come from grade and number, so a town
 * that fails can be made again.
 */
import { hashSeed, rng } from '@/kit/numbers/random';
import { countSolutions } from '../../shared/latin/count.testing';
import { solve, timesNeeded } from '../../shared/latin/square';
import { conclude } from '../../shared/thinking/think';
import { FUTOSHIKI, type Town } from './game';
import { GRADES, type Grade, looksAt, makePuzzle } from './maker';

/**
 * `makePuzzle` is a generator that pauses after each plot; `conclude` gives the town it returns in
 * the end.
 */
const make = (grade: Grade, n: number) => conclude(makePuzzle(rng(hashSeed(`${grade}:${n}`)), grade));

// These bounds go with `rows` in the maker: `few` may ask up to 99 times there, but must stay
// within 25 here.
test.each([
  { grade: 'chains', least: 0, most: 0 },
  { grade: 'rows', least: 1, most: 2 },
  { grade: 'few', least: 3, most: 25 },
] as const)('two hundred towns of the grade "$grade" have one answer, and ask rows $least to $most times', ({ grade, least, most }) => {
  const times: number[] = [];
  for (let n = 0; n < 200; n++) {
    const start = performance.now();
    const { side, given, arrows, solution } = make(grade, n);
    times.push(performance.now() - start);
    const looks = looksAt(arrows);
    expect(solve(side, given, looks)).toEqual(solution);
    const needed = timesNeeded(side, given, looks);
    expect(needed).toBeGreaterThanOrEqual(least);
    expect(needed).toBeLessThanOrEqual(most);
    // An arrow with an end beyond `last` is let through: [5, 1] passes at `last` 3 and is compared
    // from 5 on.
    const fits = (cells: readonly number[], last: number) =>
      arrows.every(([high, low]) => Math.max(high, low) > last || cells[high] > cells[low]);
    // Every fourth town is counted, 50 of the 200.
    if (n % 4 === 0) expect(countSolutions(side, given, fits)).toBe(1);
  }
  times.sort((a, b) => a - b);
  // The middle of 200 sorted times, so a few slow towns do not fail the test.
  expect(times[100]).toBeLessThan(50);
});

test.each(GRADES)('hints lead to the end of a town of the grade "%s", and find what is wrong', (grade) => {
  const start = FUTOSHIKI.begin(make(grade, 7)) as Town;
  const hints = (now: Town) => FUTOSHIKI.hints?.([now]) as unknown as { say: string; lit: { cells: number[] } }[];
  let town = start;
  while (town.cells.includes(0)) {
    // Without a hint the empty sentence fails the match below.
    const { say, lit } = hints(town).at(-1) ?? { say: '', lit: { cells: [-1] } };
    const [cell] = lit.cells;
    expect(say).toMatch(new RegExp(`with (${town.solution[cell]} floors|one floor)\\.`));
    town = FUTOSHIKI.after(town, ['lay', cell, town.solution[cell]]) as Town;
  }
  expect(FUTOSHIKI.isDone(town)).toBe(true);
  const own = start.given.indexOf(0);
  // The next height, going round at the top: at side 4 a 3 becomes 4 and a 4 becomes 1, so it is
  // never the right one.
  const wrong = FUTOSHIKI.after(start, ['lay', own, (start.solution[own] % start.side) + 1]) as Town;
  expect(hints(wrong).at(-1)?.lit.cells).toEqual([own]);
});

test('a damaged town is not played on, and what was given stays', () => {
  const puzzle = make('chains', 1);
  // Every arrow is turned round while the solution stays, so the two contradict each other.
  expect(FUTOSHIKI.begin({ ...puzzle, arrows: puzzle.arrows.map(([high, low]) => [low, high] as const) })).toBeUndefined();
  const town = FUTOSHIKI.begin(make('few', 1)) as Town;
  // The first plot with a given house; taking that house down must be refused.
  expect(FUTOSHIKI.after(town, ['lay', town.given.findIndex(Boolean), 0])).toBeUndefined();
});
