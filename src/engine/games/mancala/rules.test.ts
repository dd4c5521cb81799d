/*
 * Checks the rules on bare counts and tables, and then how strong the rivals are. Single handfuls
 * go straight through `sow`, whole games through `MANCALA.after`, and the contests let two players
 * meet over many games. All chance comes from seeded generators, so the results of the contests
 * stay the same as long as the draws come in the same order.
 */
import { pick, rng } from '@/kit/numbers/random';
import { contest, thinker } from '../../shared/rival/contest.testing';
import { ALL, sow } from './board';
import { MANCALA, type Table } from './game';

// Each row is sown by side 0. In the second, the seed from 0 falls into the empty 1, opposite 11
// with its five: 3 + 1 + 5 = 9 in the store. In the fourth, eight seeds from 5 pass by 13 and end
// in 0, which then holds two, so nothing is taken.
test.each([
  {
    name: 'the last seed in the own store: once more',
    from: 2,
    before: [4, 4, 4, 4, 4, 4, 0, 4, 4, 4, 4, 4, 4, 0],
    after: [4, 4, 0, 5, 5, 5, 1, 4, 4, 4, 4, 4, 4, 0],
    turn: 0,
  },
  {
    name: 'in an empty own hollow it takes those opposite',
    from: 0,
    before: [1, 0, 0, 0, 0, 1, 3, 0, 0, 0, 0, 5, 1, 0],
    after: [0, 0, 0, 0, 0, 1, 9, 0, 0, 0, 0, 0, 1, 0],
    turn: 1,
  },
  {
    name: 'where nobody lies opposite it stays',
    from: 0,
    before: [1, 0, 0, 0, 0, 1, 3, 0, 0, 0, 0, 0, 1, 0],
    after: [0, 1, 0, 0, 0, 1, 3, 0, 0, 0, 0, 0, 1, 0],
    turn: 1,
  },
  {
    name: 'a large handful passes by the other store',
    from: 5,
    before: [1, 0, 0, 0, 0, 8, 0, 1, 1, 1, 1, 1, 1, 0],
    after: [2, 0, 0, 0, 0, 0, 1, 2, 2, 2, 2, 2, 2, 0],
    turn: 1,
  },
  {
    name: 'who has nothing left ends it, and the other keeps the rest',
    from: 5,
    before: [0, 0, 0, 0, 0, 1, 20, 3, 0, 0, 0, 0, 4, 20],
    after: [0, 0, 0, 0, 0, 0, 21, 0, 0, 0, 0, 0, 0, 27],
    turn: undefined,
  },
])('$name', ({ from, before, after, turn }) => {
  // `sow` changes the counts it is given, so it gets a copy, and the copy is compared only after
  // the call.
  const counts = [...before];
  expect(sow(counts, from, 0).turn).toBe(turn);
  expect(counts).toEqual(after);
});

test('games come to an end, and no seed gets lost', () => {
  const random = rng(4);
  for (let game = 0; game < 60; game++) {
    let table: Table = MANCALA.begin((game % 2) as 0 | 1);
    while (table.turn !== undefined) {
      const side = table.turn;
      const move = pick(
        random,
        [0, 1, 2, 3, 4, 5].filter((n) => table.counts[n + 7 * side]),
      );
      table = MANCALA.after(table, move) as Table;
      // The counts and the places of the seeds are kept side by side; for every hollow the
      // difference has to be zero.
      expect(table.counts.map((count, n) => count - table.at.filter((one) => one === n).length)).toEqual(table.counts.map(() => 0));
    }
    expect(table.counts[6] + table.counts[13]).toBe(ALL);
  }
  const table = MANCALA.begin(0);
  // Hollows 6, 7 and -1 are out of range, and 0.5 and 'x' are no integers.
  for (const wrong of [6, 7, -1, 0.5, 'x' as unknown as number]) expect(MANCALA.after(table, wrong)).toBeUndefined();
});

test('the dog loses more often than not to whoever follows what shines, but not always', () => {
  const random = rng(5);
  const follows = ({ table: { counts, turn = 0 } }: { table: Table }) => {
    const free = [0, 1, 2, 3, 4, 5].filter((n) => counts[n + 7 * turn]);
    // Trying a handful needs a copy of the counts. One that ends the game has no next turn, so it
    // doesn't count as going again.
    return free.findLast((n) => sow([...counts], n + 7 * turn, turn).turn === turn) ?? pick(random, free);
  };
  // Won and lost are counted for the second player, here the dog.
  const { won, lost } = contest(MANCALA, follows, thinker(MANCALA, 'dog', random), 200);
  expect(lost).toBeGreaterThan(won);
  expect(won).toBeGreaterThan(30);
});

test('the cat beats the dog, and the owl the cat', () => {
  const random = rng(3);
  for (const [near, far, games] of [
    ['dog', 'cat', 10],
    ['cat', 'owl', 6],
  ] as const) {
    const { won, lost } = contest(MANCALA, thinker(MANCALA, near, random), thinker(MANCALA, far, random), games);
    expect(won).toBeGreaterThan(lost);
  }
}, 20_000);
