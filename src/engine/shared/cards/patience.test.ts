import { newPuzzle } from '../puzzle/puzzle';
import { carry, dealing, puzzleOf, type Rules, stepsOf, stepsTo } from './patience';

/** Any card may go anywhere, one at a time; an ace then goes on to the last pile. */
const ANYTHING: Rules = {
  deal: (number) => [[number, 1, 0], [], []],
  play(piles, move) {
    if (move[2] !== 1 || !piles[move[0]].length) return;
    const after = carry(piles, move);
    return after[1].at(-1) === 0 ? [after, carry(after, [1, 2, 1])] : [after];
  },
};

test('a patience is played as a puzzle, and shows each of its steps', () => {
  const rules = puzzleOf(ANYTHING, { make: (_, n) => 7 + n, isDone: () => false, tell: () => '' });
  const { now, move, undo, next } = newPuzzle(rules, {}, () => {}, {});
  expect(stepsTo(ANYTHING, now())).toEqual([[[7, 1, 0], [], []]]);
  expect(move([0, 1, 2])).toBe(false);
  move([0, 1, 1]);
  expect(stepsTo(ANYTHING, now())).toEqual([
    [[7, 1], [0], []],
    [[7, 1], [], [0]],
  ]);
  next();
  expect(stepsTo(ANYTHING, now())).toHaveLength(4);
  undo();
  expect(stepsTo(ANYTHING, now())).toEqual([[[7, 1], [], [0]]]);
});

test('cards are dealt round by round', () => {
  const steps = dealing([[4, 3], [], [5, 6, ~7]]);
  expect(steps).toHaveLength(6);
  const order = stepsOf(steps);
  expect([4, 5, 3, 6, 7].map((card) => order[card])).toEqual([1, 2, 3, 4, 5]);
});
