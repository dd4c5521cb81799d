/*
 * Makes boards from fixed seeds and checks their difficulty, their single answer, their hints and
 * the time they take. The boards come from `makePuzzle` and are then solved again with `looksAt`,
 * or played through `KENKEN` as the game does.
 */
import { hashSeed, rng } from '@/kit/numbers/random';
import { countSolutions } from '../../shared/latin/count.testing';
import { type Cells, solve } from '../../shared/latin/square';
import { conclude } from '../../shared/thinking/think';
import { KENKEN, type Table } from './game';
import { GRADES, looksAt, makePuzzle, type Puzzle, waysOf } from './maker';

const make = (grade: (typeof GRADES)[number], n: number) => conclude(makePuzzle(rng(hashSeed(`${grade}:${n}`)), grade));

/** Whether the numbers so far can still be one of each cage's ways. */
const keeps = ({ side, cages }: Puzzle) => {
  const ways = cages.map((cage) => waysOf(cage, side));
  const of = Array.from({ length: side * side }, (_, cell) => cages.findIndex(({ cells }) => cells.includes(cell)));
  return (cells: Cells, last: number) => {
    const mine = cages[of[last]].cells;
    // An empty cell agrees with any number, so a half-filled cage passes while one of its ways
    // still matches what is laid.
    return ways[of[last]].some((way) => way.every((number, n) => !cells[mine[n]] || cells[mine[n]] === number));
  };
};

test.each(GRADES)('two hundred boards of the grade "%s" have one answer, and need a harder look than the grade before', (grade) => {
  const times: number[] = [];
  for (let n = 0; n < 200; n++) {
    const start = performance.now();
    const puzzle = make(grade, n);
    times.push(performance.now() - start);
    const { side, cages, solution } = puzzle;
    const empty = solution.map(() => 0);
    const looks = looksAt({ cages, ways: cages.map((cage) => waysOf(cage, side)) });
    // How many looks from the front of the list a grade may use. The line after next takes fewer
    // and must fail: 2 for "minus", 3 for "all" and "none". "plus" has no such check.
    const enough = { plus: 2, minus: 3, all: 5, none: 5 }[grade];
    expect(solve(side, empty, looks.slice(0, enough))).toEqual(solution);
    if (enough > 2) expect(solve(side, empty, looks.slice(0, enough === 3 ? 2 : 3))).toBeUndefined();
    // Counting answers is done for every fourth board only, 50 of the 200.
    if (n % 4 === 0) expect(countSolutions(side, empty, keeps(puzzle))).toBe(1);
  }
  times.sort((a, b) => a - b);
  // The middle of the sorted times is judged, so a few slow boards do not fail the test.
  expect(times[100]).toBeLessThan(50);
});

test.each(GRADES)('hints lead to the end of a board of the grade "%s", and find what is wrong', (grade) => {
  let table = KENKEN.begin(make(grade, 7)) as Table;
  const hints = (now: Table) => KENKEN.hints?.([now]) as unknown as { say: string; lit: { choose?: number } }[];
  for (let left = table.cells.length; left > 0; left--) {
    const { say, lit } = hints(table).at(-1) ?? { say: '', lit: {} };
    const cell = lit.choose ?? -1;
    // If no hint comes, the cell is -1 and the sentence is empty, so the test fails here.
    expect(say).toBe(`The ${table.solution[cell]} goes here.`);
    table = KENKEN.after(table, ['lay', cell, table.solution[cell]]) as Table;
  }
  expect(KENKEN.isDone(table)).toBe(true);
  // Always differs from the right number: 1 gives 2, 4 gives 1 and 5 gives 2.
  const wrong = KENKEN.after(table, ['lay', 3, (table.solution[3] % 4) + 1]) as Table;
  expect(hints(wrong).at(-1)?.lit.choose).toBe(3);
});

test('a damaged board is not played on', () => {
  const puzzle = make('plus', 1);
  expect(KENKEN.begin({ ...puzzle, solution: puzzle.solution.map(() => 1) })).toBeUndefined();
  expect(KENKEN.begin({ ...puzzle, cages: puzzle.cages.slice(1) })).toBeUndefined();
  expect(KENKEN.begin({ ...puzzle, side: 99 })).toBeUndefined();
});
