/*
 * Makes shelves of each size, follows the solver's way through them pour by pour, and checks that
 * they end sorted, that making them is quick, and that the solver gives up a hopeless shelf.
 */
import { solve } from '../../shared/stacks/solve';
import { isSorted, moved, type Stack, taken } from '../../shared/stacks/stacks';
import { conclude } from '../../shared/thinking/think';
import { makeShelf, SIZES } from './levels';
import { ROOM } from './waters';

const TRIED = 70;

test.each(SIZES)('seventy shelves of the size "%s" can be sorted by the rules, and are mixed before one notices', (size) => {
  const times: number[] = [];
  for (let n = 0; n < TRIED; n++) {
    const start = performance.now();
    let glasses: readonly Stack[] = conclude(makeShelf(size, n));
    times.push(performance.now() - start);
    expect(isSorted(glasses, ROOM)).toBe(false);
    // If no way is found the glasses stay mixed, and the check after the loop fails.
    for (const [from, to, count] of solve(glasses, ROOM) ?? []) {
      expect(taken(glasses[from], glasses[to], ROOM)).toBe(count);
      glasses = moved(glasses, [from, to, count]);
    }
    expect(isSorted(glasses, ROOM)).toBe(true);
  }
  times.sort((a, b) => a - b);
  if (process.env.TIMES) console.log(size, times[TRIED / 2], times[TRIED - 1]);
  // The median of the times, at index 35; an odd `TRIED` would give no whole index.
  expect(times[TRIED / 2]).toBeLessThan(100);
});

test('what cannot be sorted is given up', () => {
  // Every top is another one, and no glass is empty.
  expect(
    solve(
      [
        [0, 1, 2, 3],
        [1, 2, 3, 0],
        [2, 3, 0, 1],
        [3, 0, 1, 2],
      ],
      ROOM,
    ),
  ).toBeUndefined();
});
