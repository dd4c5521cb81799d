/*
 * Checks the rules in two ways: fixed lists of fields are played through `after` and compared with
 * the table they must give, and thinkers of different strength play whole contests. Those use
 * seeded random numbers, so that a run can be repeated.
 */
import { rng } from '@/kit/numbers/random';
import { contest, thinker } from '../../shared/rival/contest.testing';
import { conclude, isThought } from '../../shared/thinking/think';
import { after, type Table, TEA } from './rules';

const play = (fields: readonly number[], first: 0 | 1 = 0) =>
  fields.reduce<Table>((table, field) => after(table, field) as Table, TEA.begin(first));

test('the fourth biscuit is the oldest, which leaves its field and may not stay there', () => {
  // The sides take turns, so 0, 1, 5 belong to the first and 4, 8, 6 to the second. Neither is a
  // row.
  const table = play([0, 4, 1, 8, 5, 6]);
  expect(table.laid).toEqual([
    [0, 1, 5],
    [4, 8, 6],
  ]);
  // In turn: the own oldest biscuit, one of the other side's, and three values that are no field.
  for (const taken of [0, 4, 9, -1, 0.5]) expect(TEA.after(table, taken)).toBeUndefined();
  const next = TEA.after(table, 2) as Table;
  expect(next.laid[0]).toEqual([1, 5, 2]);
  expect(TEA.after(next, 0)?.laid[1]).toEqual([8, 6, 0]); // what was left is free
});

test('sugar keeps its field free until the fifth biscuit, in every way to play', () => {
  const begun = TEA.begin(0, 2);
  expect(TEA.after(begun, 4)).toBeUndefined();
  // The fifth field, 5, makes three biscuits against two, and the one lump on 4 goes.
  const opened = [0, 8, 2, 6, 5].reduce<Table>((table, field) => after(table, field) as Table, begun);
  expect(opened).toMatchObject({ sugar: [], stirred: 1 });
  expect(TEA.after(opened, 4)?.stirred).toBe(0);
  const random = rng(4);
  for (const on of [2, 3, 4]) {
    const begin: typeof TEA.begin = (first) => TEA.begin(first, on);
    const { won, lost } = contest({ ...TEA, begin }, thinker(TEA, 'dog', random), thinker(TEA, 'cat', random), 16);
    // `won` counts for the thinker given last. A sum of 16 means that no game was left without a
    // winner.
    expect([won + lost, won > lost]).toEqual([16, true]);
  }
});

test('three in a row end it, and a lost game knows where it tipped', () => {
  const moves = [0, 4, 1, 2, 8, 6];
  const table = play(moves);
  expect([TEA.turnOf(table), TEA.winnerOf(table)]).toEqual([undefined, 1]);
  const tipped = TEA.tipped?.({ moves, first: 0 });
  // The answer is a count of moves: after 4 of them the second side has 4 and 2, and the fifth
  // move, to 8, leaves 6 open for its row.
  expect(isThought(tipped) ? conclude(tipped) : tipped).toBe(4);
});

test.each([
  ['cat', 'dog'],
  ['owl', 'cat'],
] as const)('the %s beats the %s, and every game ends', (better, worse) => {
  const random = rng(8);
  const { won, lost } = contest(TEA, thinker(TEA, worse, random), thinker(TEA, better, random), 16);
  expect(won + lost).toBe(16);
  expect(won).toBeGreaterThan(lost);
});
