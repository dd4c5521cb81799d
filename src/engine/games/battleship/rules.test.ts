import { rng } from '@/kit/numbers/random';
import { contest, thinker } from '../../shared/rival/contest.testing';
import { SEA } from './game';
import { after, anyFleet, cellsOf, chartOf, DUCK, type Move, newTable, type Table } from './rules';

/** Ships in the first rows, from the left, and the duck in the middle of the sixth. */
const FLEET = [0, 16, 32, 48, 64, 44];
const play = (moves: readonly Move[], first: 0 | 1 = 0) =>
  moves.reduce<Table>((table, move) => after(table, move) as Table, newTable(first));

test('tin sends the cork back, water does not, and a duck opens what lies beside it', () => {
  const begun = play([FLEET, FLEET]);
  expect(begun.turn).toBe(0);
  const tin = play([FLEET, FLEET, 0]);
  expect(tin).toMatchObject({ turn: 0, last: { hit: 0, found: [] } });
  expect(play([FLEET, FLEET, 0, 7]).turn).toBe(1);
  expect(play([FLEET, FLEET, 0, 1, 2, 3]).last?.found).toEqual([0]);
  const duck = play([FLEET, FLEET, 44]);
  expect(duck).toMatchObject({ turn: 1, last: { hit: DUCK } });
  expect(duck.open[1].flatMap((is, cell) => (is ? [cell] : []))).toEqual([36, 43, 44, 45, 52]);
  for (const wrong of [0, -1, 64, 0.5, FLEET, 'x' as unknown as number]) expect(after(tin, wrong)).toBeUndefined();
  for (const wrong of [3, [...FLEET.slice(0, 5), 0], [12, ...FLEET.slice(1)], FLEET.slice(1)])
    expect(after(newTable(0), wrong)).toBeUndefined();
});

test('a found ship clears the water beside it, but not what hides there', () => {
  // The long ship lies in the first row; a ferry, away from you, under its stern.
  const fleet = [0, 2 * 8 + 1, 2 * 20, 2 * 32, 2 * 48, 63];
  const found = play([fleet, fleet, 0, 1, 2, 3]);
  expect(found.open[1].flatMap((is, cell) => (is ? [cell] : []))).toEqual([0, 1, 2, 3, 4, 9, 10, 11]);
  expect(found).toMatchObject({ turn: 0, last: { found: [0] } });
  expect(after(found, 4)?.turn).toBe(1);
  expect(after(found, 3)).toBeUndefined();
});

test('each fleet has its place, and a game ends with the last ship of one', () => {
  const random = rng(2);
  for (let n = 0; n < 100; n++) {
    const fleet = anyFleet(random);
    expect(chartOf(fleet)?.filter((one) => one >= 0)).toHaveLength(15);
  }
  const all = [0, 1, 2, 3, 4].flatMap((ship) => cellsOf(FLEET, ship));
  const table = play([FLEET, FLEET, ...all]);
  expect(table.turn).toBeUndefined();
  expect([SEA.winnerOf(table), table.corks]).toEqual([0, [14, 0]]);
});

test('the cat beats the dog, and the owl the cat', () => {
  const random = rng(3);
  for (const [near, far] of [
    ['dog', 'cat'],
    ['cat', 'owl'],
  ] as const) {
    const { won, lost } = contest(SEA, thinker(SEA, near, random), thinker(SEA, far, random), 60);
    expect(won).toBeGreaterThan(1.2 * lost);
  }
});
