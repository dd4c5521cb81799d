/*
 * Checks made puzzles against a plain backtracking count that shares only PEERS with the solver,
 * so a mistake in the solver's reasoning cannot confirm itself. Seeds are fixed, so each run sees
 * the same boards.
 */
import { hashSeed, rng } from '@/kit/numbers/random';
import { type Cells, findWay, GRADES, makePuzzle, PEERS, solve, wholeHouses } from './puzzle';

/** Counts solutions by trying, without any of the maker's reasoning; it stops at two. */
function countSolutions(cells: Cells) {
  const board = [...cells];
  let found = 0;
  const fits = (cell: number) => [1, 2, 3, 4, 5, 6, 7, 8, 9].filter((digit) => PEERS[cell].every((peer) => board[peer] !== digit));
  const search = () => {
    let next: { cell: number; digits: number[] } | undefined;
    for (let cell = 0; cell < 81; cell++) {
      if (board[cell]) continue;
      const digits = fits(cell);
      // The cell with the fewest fitting digits goes first, which keeps the search small; with
      // none fitting, the loop below does nothing and the search backs up.
      if (!next || digits.length < next.digits.length) next = { cell, digits };
    }
    if (!next) {
      found++;
      return;
    }
    for (const digit of next.digits) {
      board[next.cell] = digit;
      search();
      if (found > 1) return;
    }
    // Emptied again, or the digits tried in earlier cells would be checked against a leftover.
    board[next.cell] = 0;
  };
  search();
  return found;
}

test.each(GRADES)('fifty boards of the grade "%s" have one solution, and need that look', (grade) => {
  // Undefined for 'box', the first grade, so the check against an easier look passes there without
  // solving.
  const easier = GRADES[GRADES.indexOf(grade) - 1];
  const times: number[] = [];
  for (let n = 0; n < 50; n++) {
    const start = performance.now();
    const { given, solution } = makePuzzle(rng(hashSeed(`${grade}:${n}`)), grade);
    times.push(performance.now() - start);
    expect(wholeHouses(solution)).toEqual(Array(27).fill(true));
    expect(solve(given, grade)).toEqual(solution);
    expect(easier && solve(given, easier)).toBeUndefined();
    expect(countSolutions(given)).toBe(1);
  }
  times.sort((a, b) => a - b);
  if (process.env.TIMES) console.log(grade, times[25], times[49]);
  // Of 50 sorted times, index 25 is about the median, so a few slow boards do not fail the test.
  expect(times[25]).toBeLessThan(100);
});

test('following the hints leads to the end, and each digit follows from what it was shown', () => {
  const { given, solution } = makePuzzle(rng(5), 'pair');
  const cells = [...given];
  let pairs = 0;
  while (cells.includes(0)) {
    const way = findWay(cells);
    const last = way.at(-1);
    if (last?.what !== 'set') throw new Error('The way leads nowhere');
    // Every step before the last is a pair.
    pairs += way.length - 1;
    expect(last.digit).toBe(solution[last.cell]);
    cells[last.cell] = last.digit;
  }
  expect(pairs).toBeGreaterThan(0);
});
