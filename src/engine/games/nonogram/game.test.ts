/*
 * Plays the rules without a screen, from a start through begin, hintsFor and after to a finished
 * board. The helper follow does the walking for three of the tests: it takes the move of each last
 * hint and checks the cells against the goal after it. The other tests look at which find a day
 * brings, who settles in the village and how bad saves are read.
 */
import { newPuzzle } from '../../shared/puzzle/puzzle';
import { FULL, PIN } from './clues';
import { FINDS, LARGE, SMALL } from './finds';
import { type Board, hintsFor, NONOGRAM, snailsOn, startFor } from './game';
import { livingIn, settle } from './village';

/** Follows hints to the end, and says how many it took. */
function follow(start: Board) {
  let board = start;
  for (let steps = 0; steps < 200; steps++) {
    if (NONOGRAM.isDone(board)) return steps;
    // Only the last hint carries a move; those before it just point and explain.
    const move = hintsFor(board).at(-1)?.move;
    const after = move && NONOGRAM.after(board, move);
    if (!after) throw new Error(`No hint after ${steps}`);
    // A hint is never wrong.
    expect(after.cells.every((is, n) => is === 0 || (is === FULL) === after.goal[n])).toBe(true);
    board = after;
  }
  throw new Error('Hints go round in circles');
}

test.each([...SMALL, ...LARGE].map((find) => ({ name: FINDS[find].name, find })))('hints lead to $name, with snails too', ({ find }) => {
  const snails = snailsOn(find, 'test');
  expect(snails.length).toBeGreaterThan(0);
  for (const asleep of [[], snails]) expect(follow(NONOGRAM.begin({ find, snails: asleep }) as Board)).toBeGreaterThan(1);
});

test('one snail goes on from line to line, and never hides the way', () => {
  for (let n = 0; n < LARGE.length; n++) {
    const start = startFor('large', n, '2027-05-05', []);
    expect(start.snails.length).toBeGreaterThan(3);
    follow(NONOGRAM.begin(start) as Board);
  }
});

test('a wrong square and a wrong pin are found, and given back', () => {
  const board = NONOGRAM.begin({ find: 1, snails: [] }) as Board;
  const wrong = board.goal.indexOf(false);
  const right = board.goal.indexOf(true);
  const crooked = NONOGRAM.after(NONOGRAM.after(board, [FULL, wrong]) as Board, [PIN, right]) as Board;
  // This hint is played before follow starts: it frees the wrong squares of one row only, and
  // follow wants no mistake left after each of its own moves.
  follow({ ...crooked, cells: (NONOGRAM.after(crooked, hintsFor(crooked).at(-1)?.move as [number]) as Board).cells });
});

test('everybody has the same first find on a day, and a month brings no find twice', () => {
  const days = Array.from({ length: SMALL.length }, (_, n) => `2027-03-${String(n + 1).padStart(2, '0')}`);
  // Each day steps one place further in the shuffled order, so as many days as finds give each
  // once. The found 4 and 5 don't matter for n = 0.
  expect(new Set(days.map((day) => startFor('plain', 0, day, [4, 5]).find)).size).toBe(SMALL.length);
  const today = startFor('plain', 0, days[0], []).find;
  const missed = SMALL.find((find) => find !== today);
  // One find is left to miss, so (n - 1) % 1 is 0 and both boards bring it.
  for (const n of [1, 2])
    expect(
      startFor(
        'plain',
        n,
        days[0],
        SMALL.filter((find) => find !== missed),
      ).find,
    ).toBe(missed);
  expect(new Set([0, 1, 2, 3].map((n) => startFor('plain', n, days[0], []).find)).size).toBe(4);
});

test('the village grows, everybody has a place of their own in it, and what is no find stays out', () => {
  const all = [...SMALL, ...LARGE];
  const { lodgers } = settle(all, all[0]);
  const places = lodgers.filter(({ aboard }) => aboard === undefined).map(({ x, swims }) => `${swims} ${x}`);
  expect(new Set(places).size).toBe(places.length);
  for (const { x } of lodgers) expect(x).toBeGreaterThan(20);
  expect(livingIn([3, 3, 99, 'x'])).toEqual([0, 3]);
  expect(livingIn('broken')).toEqual([0]);
});

test('a broken save opens', () => {
  // This start has no snails list, which alone makes begin return nothing.
  const kept = { kind: 'plain', begun: { plain: { kind: 'plain', n: 0, day: 'x', start: { find: 99 }, moves: [] } } };
  const puzzle = newPuzzle(NONOGRAM, kept as never, () => {}, { found: [] });
  expect(puzzle.now().done).toBe(false);
});
