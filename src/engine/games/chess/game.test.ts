/*
 * Plays whole games through the rules of `CHESS` and checks them from outside. Random games run in
 * step with chess.js, which decides what is legal and when it is over; the others set two players
 * against each other, or put the dog before one known trap. Chance comes from seeded generators
 * handed on from call to call, so an extra draw anywhere shifts all that follows.
 */
import { Chess } from 'chess.js';
import { pick, rng } from '@/kit/numbers/random';
import { contest, thinker } from '../../shared/rival/contest.testing';
import { weigh } from '../../shared/rival/weigh';
import { conclude } from '../../shared/thinking/think';
import { moveOf, nameOf, newBoard } from './board';
import { CHESS, type Table } from './game';

test('games of random moves end as others say, and everybody stands where they stood', () => {
  const random = rng(5);
  const ends = new Set<string>();
  for (let game = 0; game < 16; game++) {
    const other = new Chess();
    let table = CHESS.begin(0);
    while (!other.isGameOver()) {
      expect(table.end).toBeUndefined();
      const { from, to, promotion = '' } = other.move(pick(random, other.moves()));
      table = CHESS.after(table, from + to + promotion) as Table;
      const standing = other.board().flat().filter(Boolean).length;
      // Taken men keep their entry with `at` below 0, so a pawn taken in passing must be missing
      // here too.
      expect(table.men.filter(({ at }) => at >= 0)).toHaveLength(standing);
    }
    const end = other.isCheckmate() ? 'mate' : other.isStalemate() ? 'stuck' : other.isThreefoldRepetition() ? 'repeated' : 'other';
    // Fifty quiet moves and too few pieces both count as "other" here, so either name will do.
    expect(end === 'other' ? ['quiet', 'bare'] : [end]).toContain(table.end);
    ends.add(end);
  }
  expect(ends.size).toBeGreaterThan(1);
}, 30_000);

test.each([
  ['cat', 'dog', 4],
  ['owl', 'cat', 2],
] as const)(
  'the %s beats the %s',
  (strong, weak, games) => {
    const random = rng(3);
    // Both counts are read from the second player's side, so the stronger one goes last.
    const { won, lost } = contest(CHESS, thinker(CHESS, weak, random), thinker(CHESS, strong, random), games);
    expect(won).toBeGreaterThan(lost);
  },
  120_000,
);

test('the cat, who comes after the dog, can be beaten by somebody who overlooks things', () => {
  const random = rng(11);
  const somebody = ({ moves }: { moves: readonly string[] }) => {
    const board = newBoard(CHESS.begin(0).position);
    board.begin(moves.map(moveOf));
    return nameOf(conclude(weigh(board, { weighs: 300, careless: 3, hasty: 0.12 }, random)));
  };
  expect(contest(CHESS, somebody, thinker(CHESS, 'cat', random), 8).lost).toBeGreaterThan(1);
}, 60_000);

test('the dog falls for the quick mate once, and has learnt it for the next game', () => {
  const moves = ['e2e4', 'e7e5', 'f1c4', 'b8c6', 'd1h5'];
  const mates = (on?: number) => {
    let count = 0;
    for (let seed = 0; seed < 12; seed++) {
      const table = moves.reduce((now, move) => CHESS.after(now, move) as Table, CHESS.begin(0));
      const answer = conclude(CHESS.mind('dog', { moves, first: 0, on, table }, rng(seed)));
      const next = CHESS.after(table, answer) as Table;
      // After g7g6 the queen's way to f7 is blocked: `after` gives undefined, and no mate is
      // counted.
      const mate = CHESS.after(next, 'h5f7');
      if (mate?.end === 'mate') count++;
    }
    return count;
  };
  expect(mates()).toBeGreaterThan(0);
  expect(mates(1)).toBe(0);
});
