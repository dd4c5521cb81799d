import { carry, dealing, type Rules, stepsOf } from './patience';
import { canUndo, type Kept, newPlay, tableOf } from './play';

/** Any card may go anywhere, one at a time. */
const ANYTHING: Rules = {
  deal: (number) => [[number, 1, 2], [], []],
  play: (piles, move) => (move[2] === 1 && piles[move[0]].length ? [carry(piles, move)] : undefined),
};

test('a game goes on where it was, and all can be taken back, even another deal', () => {
  let kept: Kept = { deal: 7, moves: [] };
  const open = () => newPlay(ANYTHING, kept, (now) => (kept = now));
  const first = open();
  expect(canUndo(first.play.getState())).toBe(false);
  expect(first.move([0, 1, 2])).toBe(false);
  for (const move of [
    [0, 1, 1],
    [0, 2, 1],
    [1, 2, 1],
  ] as const)
    expect(first.move(move)).toBe(true);

  const again = open();
  expect(tableOf(again.play.getState())).toEqual([[7], [], [1, 2]]);
  again.undo(2);
  expect(tableOf(again.play.getState())).toEqual([[7, 1], [2], []]);
  again.deal(9);
  expect(tableOf(again.play.getState())).toEqual([[9, 1, 2], [], []]);
  const last = open();
  last.undo();
  expect(tableOf(last.play.getState())).toEqual([[7, 1], [2], []]);
  last.undo();
  last.undo();
  expect(tableOf(last.play.getState())).toEqual([[7, 1, 2], [], []]);
});

test('a kept move that the rules no longer know ends the game before it', () => {
  const { play } = newPlay(
    ANYTHING,
    {
      deal: 7,
      moves: [
        [0, 1, 1],
        [0, 1, 5],
        [0, 1, 1],
      ],
    },
    () => {},
  );
  expect(play.getState().kept.moves).toEqual([[0, 1, 1]]);
});

test('cards are dealt round by round', () => {
  const steps = dealing([[4, 3], [], [5, 6, ~7]]);
  expect(steps).toHaveLength(6);
  const order = stepsOf(steps);
  expect([4, 5, 3, 6, 7].map((card) => order[card])).toEqual([1, 2, 3, 4, 5]);
});
