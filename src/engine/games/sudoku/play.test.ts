import { NOTHING, type Saved } from './game';
import { newPlay } from './play';

function start(kept: Saved = NOTHING) {
  const saves: Saved[] = [];
  const outcome = { onMove: jest.fn(), onFull: jest.fn() };
  const game = newPlay(kept, (saved) => saves.push(saved), outcome);
  const board = () => game.play.getState().board;
  return { game, board, saves, outcome };
}

test('a board that was given up comes back, and each grade keeps its own', () => {
  const { game, board, saves } = start();
  const cell = board().given.indexOf(0);
  game.choose(cell);
  game.strike(3);
  const begun = board();
  expect(begun.cells[cell]).toBe(4);

  game.turnTo('box');
  expect(board().given).not.toEqual(begun.given);
  game.undo();
  expect(board()).toEqual(begun);

  game.turnTo('pair');
  expect(board().grade).toBe('pair');
  game.turnTo('box');
  expect(board()).toEqual(begun);
  expect(start(saves.at(-1)).board()).toEqual(begun);
});

test('the last tile brings tea, once', () => {
  const { game, board, outcome, saves } = start();
  for (const [cell, digit] of board().solution.entries()) if (!board().given[cell]) game.put(digit, cell);
  expect(outcome.onFull).toHaveBeenCalledTimes(1);
  expect(saves.at(-1)?.days).toHaveLength(1);
  game.undo();
  game.put(1, board().given.indexOf(0));
  expect(board().cells).toEqual(board().solution);
});

test('a number without a cell shows where it lies, and the pencil only writes notes', () => {
  const { game, board } = start();
  game.strike(2);
  expect(game.play.getState().lit).toBe(3);
  const cell = board().given.indexOf(0);
  game.choose(cell);
  game.strike(0);
  game.strike(9);
  game.strike(5);
  expect(board().cells[cell]).toBe(1);
});
