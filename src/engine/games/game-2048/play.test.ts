import { pick, rng } from '@/kit/numbers/random';
import { boardsOf, NOTHING, type Saved } from './game';
import { boardOf, canGoBack, newPlay } from './play';
import type { Way } from './rules';
import type { Change } from './world';

function open(kept: Saved = NOTHING) {
  const shown: Change[] = [];
  const told: string[] = [];
  let saved = kept;
  const game = newPlay(
    kept,
    (next) => {
      saved = JSON.parse(JSON.stringify(next));
    },
    () => 7,
    {
      show: (change) => shown.push(change),
      onComplete: () => told.push('complete'),
      onTop: (breaths) => told.push(`top after ${breaths}`),
    },
  );
  return { game, shown, told, saved: () => saved, board: () => boardOf(game.play.getState()) };
}

const WAYS: readonly Way[] = ['left', 'down', 'right', 'up'];
const withCells = (...cells: number[]): Saved => ({
  ...NOTHING,
  told: Math.max(...cells),
  game: { from: { cells: [...cells, ...Array(16 - cells.length).fill(0)], seed: 1, breaths: 0, tallest: Math.max(...cells) }, steps: '' },
});

test('a game goes on where it was, and everything can be taken back', () => {
  const rand = rng(5);
  const { game, saved, board } = open();
  const first = board();
  for (let step = 0; step < 300; step++) {
    if (step % 40 === 39) game.blow(step % 80 === 79);
    else game.swipe(pick(rand, WAYS));
  }
  const again = open(saved());
  expect(again.board()).toEqual(board());
  while (canGoBack(again.game.play.getState())) again.game.undo();
  expect(again.board()).toEqual(first);
});

test('512 and 2048 count once, however often they are taken back', () => {
  const { game, told } = open(withCells(8, 8, 10, 10));
  game.blow(false); // an 8 is the smallest here, so 256 goes
  game.undo();
  game.swipe('left');
  game.undo();
  game.swipe('left');
  expect(told).toEqual(['top after 0']);
  const lesser = open(withCells(8, 8));
  lesser.game.swipe('left');
  lesser.game.undo();
  lesser.game.swipe('right');
  expect(lesser.told).toEqual(['complete']);
});

test('a new game can be taken back', () => {
  const { game, board } = open();
  for (const way of WAYS) game.swipe(way);
  const before = board();
  game.fresh();
  expect(board()).not.toEqual(before);
  game.undo();
  expect(board()).toEqual(before);
});

test.each([
  ['nothing', undefined],
  ['a board without cells', { from: {}, steps: '' }],
  ['a step that cannot be made', { from: { cells: [1, ...Array(15).fill(0)], seed: 1, breaths: 0, tallest: 1 }, steps: 'l' }],
  ['a letter that means nothing', { from: { cells: [1, ...Array(15).fill(0)], seed: 1, breaths: 0, tallest: 1 }, steps: 'x' }],
])('a new game begins after %s', (_, game) => {
  expect(boardsOf(game as Saved['game'])).toBeUndefined();
  expect(
    open({ ...NOTHING, game: game as Saved['game'] })
      .board()
      .cells.filter(Boolean),
  ).toHaveLength(2);
});
