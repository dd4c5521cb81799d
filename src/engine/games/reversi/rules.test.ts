import { pick, rng } from '@/kit/numbers/random';
import { contest, thinker } from '../../shared/rival/contest.testing';
import { conclude } from '../../shared/thinking/think';
import { finish, movesOf, sumOf } from './board';
import { REVERSI, standsOf, type Table } from './game';

/** The numbers of ways to play on that are known for this game. */
test.each([
  [1, 4],
  [2, 12],
  [3, 56],
  [4, 244],
  [5, 1396],
  [6, 8200],
])('after %i moves there are %i ways', (depth, ways) => {
  const count = (table: Table, left: number): number =>
    left ? table.moves.reduce((all, move) => all + count(REVERSI.after(table, move) as Table, left - 1), 0) : 1;
  expect(count(REVERSI.begin(0), depth)).toBe(ways);
  expect(count(REVERSI.begin(1), depth)).toBe(ways);
});

test('games come to an end, with passes on the way, and each disc has its place', () => {
  const random = rng(4);
  let passes = 0;
  for (let game = 0; game < 60; game++) {
    let table = REVERSI.begin((game % 2) as 0 | 1);
    while (table.turn !== undefined) {
      table = REVERSI.after(table, pick(random, [...table.moves])) as Table;
      if (table.passed) passes++;
      expect(table.moves.length > 0).toBe(table.turn !== undefined);
    }
    expect([movesOf(table.cells, 1), movesOf(table.cells, -1)]).toEqual([[], []]);
    const places = standsOf(table).slice(0, table.taken.length);
    expect(new Set(places.map(({ x, z }) => `${x} ${z}`)).size).toBe(table.taken.length);
  }
  expect(passes).toBeGreaterThan(5);
  for (const move of [0, 27, -1, 64, 1.5, 'x' as never]) expect(REVERSI.after(REVERSI.begin(0), move)).toBeUndefined();
});

test('the owl plays the last squares without a mistake', () => {
  const random = rng(9);
  for (let game = 0; game < 12; game++) {
    let table = REVERSI.begin(0);
    while (table.turn !== undefined && (table.taken.length < 58 || table.turn === 0))
      table = REVERSI.after(table, pick(random, [...table.moves])) as Table;
    if (table.turn === undefined) continue;
    /** What the best play of both leads to, for the far side. */
    const best = (one: Table): number => {
      if (one.turn === undefined) return -sumOf(one.cells);
      const all = one.moves.map((move) => best(REVERSI.after(one, move) as Table));
      return one.turn ? Math.max(...all) : Math.min(...all);
    };
    expect(best(REVERSI.after(table, conclude(finish(table.cells, 1))) as Table)).toBe(best(table));
  }
});

test('the cat beats the dog, and the owl the cat', () => {
  const random = rng(3);
  for (const [near, far] of [
    ['dog', 'cat'],
    ['cat', 'owl'],
  ] as const) {
    const { won, lost } = contest(REVERSI, thinker(REVERSI, near, random), thinker(REVERSI, far, random), 6);
    expect(won).toBeGreaterThan(lost);
  }
});

test('what has a golden rim is never turned again, and corners get it at once', () => {
  const random = rng(8);
  let golden = 0;
  for (let game = 0; game < 40; game++) {
    let table = REVERSI.begin(0);
    while (table.turn !== undefined) {
      const next = REVERSI.after(table, pick(random, [...table.moves])) as Table;
      for (let square = 0; square < 64; square++) {
        if (table.firm[square]) expect(next.cells[square]).toBe(table.cells[square]);
        if (next.firm[square]) golden++;
      }
      for (const corner of [0, 7, 56, 63]) expect(next.firm[corner]).toBe(next.cells[corner] !== 0);
      table = next;
    }
  }
  expect(golden).toBeGreaterThan(1000);
});
