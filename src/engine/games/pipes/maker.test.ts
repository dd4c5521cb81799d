/*
 * Makes walls of each kind from fixed seeds and checks them against the solver, the rules and the
 * hints. One test does without the solver and tries out every way of laying the pipes, so that the
 * claim of a single solution does not rest on the code it is meant to check.
 */
import { hashSeed, rng } from '@/kit/numbers/random';
import type { Hint } from '../../shared/puzzle/rules';
import { conclude } from '../../shared/thinking/think';
import { type Board, harbourOf, isTight, KINDS, turned } from './board';
import { PIPES } from './game';
import type { Lit, Move } from './hint';
import { makeWall, solve } from './maker';

/**
 * `n` picks the size and `seed` the wall, so many different walls of one size can be made.
 */
const make = (kind: Board['kind'], n: number, seed = n) => conclude(makeWall(rng(hashSeed(`${kind}:${seed}`)), kind, n)) as Board;

test.each(KINDS)('two hundred walls of the kind "%s" can be closed without a guess, and give less and less away', (kind) => {
  const times: number[] = [];
  const looks = [0, 0, 0, 0];
  for (let n = 0; n < 200; n++) {
    const from = performance.now();
    const board = make(kind, n % 4, n);
    times.push(performance.now() - from);
    const steps = solve(board) ?? [];
    // Counts, by size, the pipes that needed a look at the whole. The last size must need more of
    // them than the first.
    looks[n % 4] += steps.filter(({ why }) => why === 'whole').length;
    const sides = [...board.sides];
    for (const { cell, sides: must } of steps) sides[cell] = must;
    expect(isTight({ ...board, sides })).toBe(true);
    expect(isTight(board)).toBe(false);
    if (harbourOf(kind) >= 0) expect(board.drinks.filter((one) => one === harbourOf(kind))).toHaveLength(1);
  }
  expect(looks[3]).toBeGreaterThan(looks[0]);
  times.sort((a, b) => a - b);
  // The middle one of the sorted times, so a few slow walls do not fail the test.
  expect(times[100]).toBeLessThan(50);
});

test('there is one way only: no other lets every pipe meet its neighbours', () => {
  const board = make('thirsty', 0);
  const sides = [...board.sides];
  let tight = 0;
  // Lays the cells row by row and gives up a branch as soon as a pipe disagrees with the one above
  // or to the left. The right and lower rims are left to `isTight` at the end.
  const lay = (cell: number) => {
    if (cell === sides.length) {
      if (isTight({ ...board, sides })) tight++;
      return;
    }
    const [x, y] = [cell % board.columns, Math.floor(cell / board.columns)];
    // The set drops ways that look alike; otherwise a straight pipe would be counted twice.
    for (const way of new Set([0, 1, 2, 3].map((quarters) => turned(board.sides[cell], quarters)))) {
      const up = y > 0 && (sides[cell - board.columns] & 4) > 0;
      const left = x > 0 && (sides[cell - 1] & 2) > 0;
      if ((way & 1) > 0 !== up || (way & 8) > 0 !== left) continue;
      sides[cell] = way;
      lay(cell + 1);
    }
    sides[cell] = board.sides[cell];
  };
  lay(0);
  expect(tight).toBe(1);
});

test.each(KINDS)('hints lead to the end of "%s", whatever was turned before', (kind) => {
  for (let n = 0; n < 8; n++) {
    let board = PIPES.begin(make(kind, n)) as Board;
    // A turn that changes nothing, or meets a stuck pipe, gives undefined, and the board stays as
    // it was.
    for (const cell of [0, 3, 7]) board = PIPES.after(board, ['turn', cell, 1]) ?? board;
    // Each hint sets one pipe right or frees one, so even 70 cells end well before 160 rounds. The
    // limit keeps a faulty hint from looping for ever.
    for (let left = 160; left > 0 && !isTight(board); left--) {
      const hints = PIPES.hints?.([board]) as Hint<Move, Lit>[];
      board = PIPES.after(board, hints[hints.length - 1].move as Move) as Board;
    }
    expect(isTight(board)).toBe(true);
  }
});

test('a damaged wall is not played on', () => {
  const board = make('thirsty', 1);
  // A pipe of 15 opens to all four sides however it is turned, so in the corner it must open to
  // the wall and nothing solves it.
  expect(PIPES.begin({ ...board, sides: board.sides.map((open, cell) => (cell ? open : 15)) })).toBeUndefined();
  // Here one cell is missing, and the count no longer matches columns times rows.
  expect(PIPES.begin({ ...board, sides: board.sides.slice(1) })).toBeUndefined();
});
