import { pick, rng } from '@/kit/numbers/random';
import { contest, thinker } from '../../shared/rival/contest.testing';
import { conclude } from '../../shared/thinking/think';
import { keysOf, LINES, ROWS } from './board';
import { GOMOKU, type Table } from './game';

/** Crossings by name: 'c4 d4'. */
const at = (names: string) => names.split(' ').map((name) => 'abcdefghijk'.indexOf(name[0]) + LINES * (Number(name.slice(1)) - 1));
const play = (names: string, first: 0 | 1 = 0) =>
  at(names).reduce((table, move) => GOMOKU.after(table, move) as Table, GOMOKU.begin(first));

test('five lie in 252 places, each a straight line', () => {
  expect(new Set(ROWS.map(String)).size).toBe(252);
  for (const row of ROWS) {
    const [dx, dz] = [(row[4] % LINES) - (row[0] % LINES), Math.floor(row[4] / LINES) - Math.floor(row[0] / LINES)];
    expect([0, 4]).toContain(Math.abs(dx));
    expect([0, 4]).toContain(dz);
  }
});

test('five win, and so do six', () => {
  const five = play('a1 a9 b2 b9 c3 c9 d4 d9 e5');
  expect([GOMOKU.turnOf(five), GOMOKU.winnerOf(five), five.five]).toEqual([undefined, 0, at('a1 b2 c3 d4 e5')]);
  expect(play('a1 a9 b1 b9 c1 c9 e1 d9 f1 k9 d1').five).toEqual(at('a1 b1 c1 d1 e1 f1'));
  for (const move of [at('a1')[0], -1, 121, 'x' as never]) expect(GOMOKU.after(play('a1'), move)).toBeUndefined();
});

test.each([
  ['three that lie open', 'd4 a1 e4 a11 f4', 'c4 g4'],
  ['three at an edge', 'a4 k1 b4 k11 c4', ''],
  ['three with no room for five', 'd4 b4 e4 h4 f4', ''],
  ['a four with a gap, before all threes', 'd4 a1 e4 a11 f4 k1 h4', 'g4'],
])('the board hums for %s', (_, moves, keys) => {
  expect(keysOf(play(moves).cells).sort((a, b) => a - b)).toEqual(keys ? at(keys) : []);
});

test('everybody sees four in a line; the dog overlooks a gap', () => {
  const answers = (moves: string, who: 'dog' | 'cat', seed = 2) => {
    const table = play(moves);
    return conclude(GOMOKU.mind(who, { moves: table.taken, first: 0, table }, rng(seed)));
  };
  expect(at('d4 i4')).toContain(answers('e4 a1 f4 a11 g4 k1 h4', 'dog'));
  expect(answers('e4 a1 f4 a11 h4 k1 i4', 'cat')).toBe(at('g4')[0]);
  const gaps = Array.from({ length: 20 }, (_, seed) => answers('e4 a1 f4 a11 h4 k1 i4', 'dog', seed));
  expect(gaps.filter((cell) => cell !== at('g4')[0]).length).toBeGreaterThan(8);
});

test('the dog beats chance, the cat the dog, and the owl the cat', () => {
  const random = rng(3);
  const chance = ({ table }: { table: Table }) =>
    pick(
      random,
      table.cells.flatMap((side, cell) => (side < 0 ? [cell] : [])),
    );
  const players = [chance, ...(['dog', 'cat', 'owl'] as const).map((who) => thinker(GOMOKU, who, random))];
  for (let n = 1; n < players.length; n++) {
    const { won, lost } = contest(GOMOKU, players[n - 1], players[n], 6);
    expect(won).toBeGreaterThan(lost);
  }
});
