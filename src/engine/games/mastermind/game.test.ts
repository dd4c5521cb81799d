/*
 * Checks single answers from a table, then plays whole games by following hints, and last saves,
 * undoes and reopens a puzzle. The middle test calls begin and after of CODES directly, while the
 * last goes through newPuzzle, so the same rules are tried with and without a history.
 */
import { newPuzzle } from '../../shared/puzzle/puzzle';
import { answerTo, CODES, hintsFor, isDone, type Lock, type Start } from './game';

// In the fourth case one 5 is in place, and the colours share three marbles in all (one 4, two
// 5s), which leaves two ticks.
test.each([
  { code: [0, 1, 2, 3], row: [0, 1, 2, 3], stage: 0, clacks: 4, ticks: 0 },
  { code: [0, 1, 2, 3], row: [3, 2, 1, 0], stage: 0, clacks: 0, ticks: 4 },
  { code: [0, 0, 1, 2], row: [0, 3, 0, 0], stage: 1, clacks: 1, ticks: 1 },
  { code: [4, 4, 5, 5], row: [5, 5, 5, 4], stage: 1, clacks: 1, ticks: 2 },
  { code: [0, 1, 2, 3], row: [0, 2, 1, 5], stage: 2, clacks: 1, ticks: 0 },
])('$code answers $row in lock $stage', ({ code, row, stage, clacks, ticks }) => {
  expect(answerTo(code, row, stage)).toEqual({ clacks, ticks });
});

test('whoever follows hints opens sixty times three locks, the old one with the most tries', () => {
  const pulls = [0, 0, 0];
  for (let n = 0; n < 60; n++) {
    let lock = CODES.begin(CODES.make('locks', n, '2027-01-01') as Start) as Lock;
    for (let tries = 0; !isDone(lock); tries++) {
      // tries runs on through all three locks, so 40 is the limit for a whole game.
      if (tries > 40) throw new Error('It never opens');
      const row = hintsFor(lock).at(-1)?.lit ?? [];
      pulls[lock.stage]++;
      lock = CODES.after(lock, ['pull', ...row]) as Lock;
      // The true code must survive each sifting, or hints would lead away from it.
      if (!isDone(lock)) expect(lock.possible).toContainEqual(lock.codes[lock.stage]);
    }
  }
  const [first, second, third] = pulls.map((count) => count / 60);
  expect(first).toBeLessThan(second);
  expect(second).toBeLessThan(third);
  expect(third).toBeLessThan(8);
});

test('half a row is kept, pulls can be taken back, and a broken save opens', () => {
  const kept: object[] = [];
  const puzzle = newPuzzle(CODES, {}, (now) => kept.push(now), {});
  puzzle.move(['row', 2, -1, -1, -1]);
  expect(newPuzzle(CODES, kept.at(-1) as object, () => {}, {}).now().table.row).toEqual([2, -1, -1, -1]);
  // Every colour moves on by one, so no place can match and the lock surely stays shut.
  const wrong = puzzle.now().table.codes[0].map((colour) => (colour + 1) % 6);
  puzzle.move(['pull', ...wrong]);
  expect(puzzle.now().table.possible.length).toBeLessThan(360);
  puzzle.undo(2);
  expect(puzzle.now().table).toMatchObject({ tries: [], row: [-1, -1, -1, -1] });
  // A start with one short row is refused by begin, and a new game takes its place.
  const begun = { locks: { kind: 'locks', n: 0, day: '', start: [[9]], moves: [] } };
  expect(newPuzzle(CODES, { begun } as object, () => {}, {}).now().table.stage).toBe(0);
});
