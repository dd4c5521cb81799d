/*
 * Plays whole turns through newPlay on a puzzle from newPuzzle, then checks the board, the saved
 * days and the eye state. Each test builds its own puzzle with start, whose board() reads the
 * current table anew on each call.
 */
import { newPuzzle } from '../../shared/puzzle/puzzle';
import { NO_TEA, SUDOKU } from './game';
import { newPlay } from './play';

function start() {
  const puzzle = newPuzzle(SUDOKU, {}, () => {}, NO_TEA);
  return { ...puzzle, game: newPlay(puzzle), board: () => puzzle.now().table };
}

test('the last tile brings tea, once a day', () => {
  const { game, board, now, next } = start();
  // The second round finishes another board, yet days must still hold a single entry.
  for (let n = 0; n < 2; n++) {
    for (const [cell, digit] of board().solution.entries()) if (!board().given[cell]) game.put(digit, cell);
    expect(now()).toMatchObject({ done: true, own: { days: [expect.any(Number)] } });
    expect(now().says).toContain('Tea is served');
    next();
  }
});

test('a number without a cell shows where it lies, and the pencil only writes notes', () => {
  const { game, board, now, turnTo } = start();
  game.strike(2);
  expect(game.eye.getState().lit).toBe(3);
  const cell = board().given.indexOf(0);
  game.choose(cell);
  game.strike(0);
  // Keys count from 0, so key 0 laid a 1; key 9 switches to notes, and key 5 then leaves that 1
  // alone.
  game.strike(9);
  game.strike(5);
  expect(board().cells[cell]).toBe(1);
  expect(now().moves).toHaveLength(1);
  turnTo('pair');
  expect(game.eye.getState()).toMatchObject({ chosen: -1, writing: false });
});

test('the same number once more takes a tile out, and a hint for a wrong one chooses it', () => {
  const { game, board, hint } = start();
  const cell = board().given.indexOf(0);
  // Always a wrong digit within 1 to 9: 4 becomes 5, and 9 wraps to 1.
  game.put((board().solution[cell] % 9) + 1, cell);
  game.choose(-1);
  hint();
  hint();
  expect(game.eye.getState().chosen).toBe(cell);
  game.put(board().cells[cell]);
  expect(board().cells[cell]).toBe(0);
});
