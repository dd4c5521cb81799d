import { pick, rng, shuffle } from '@/kit/numbers/random';
import { contest, thinker } from '../../shared/rival/contest.testing';
import { weigh } from '../../shared/rival/weigh';
import { conclude } from '../../shared/thinking/think';
import { isDrawn, type Move, newBoard } from './board';
import { CHECKERS, standsOf, type Table } from './game';

/** A board drawn as it lies: o and O are yours, x and X the other side's, capitals are kings. */
const boardOf = (rows: string, turn: 0 | 1 = 0) => {
  const cells = [...rows.replace(/\s/g, '')].map((sign) => ({ o: 1, O: 2, x: -1, X: -2 })[sign] ?? 0);
  return newBoard({ cells, turn, quiet: 0 });
};

/** The numbers of ways to play on that are known for this game. */
test.each([
  [1, 7],
  [2, 49],
  [3, 302],
  [4, 1469],
  [5, 7361],
  [6, 36768],
])('after %i moves there are %i ways', (depth, ways) => {
  const board = newBoard(CHECKERS.begin(0).position);
  const count = (left: number): number => {
    if (!left) return 1;
    let all = 0;
    for (const move of board.moves()) {
      board.play(move);
      all += count(left - 1);
      board.back();
    }
    return all;
  };
  expect(count(depth)).toBe(ways);
  expect(board.position()).toEqual(CHECKERS.begin(0).position);
});

test('who can jump has to, to the end; who gets across stays there', () => {
  const empty = '........ ';
  const rows = (list: Record<number, string>) => Array.from({ length: 8 }, (_, n) => list[n] ?? empty).join('');
  expect(boardOf(rows({ 6: '..x.....', 4: '..x.....', 7: '.o......', 5: '........' })).moves()).toEqual([[57, 43, 25]]);
  expect(boardOf(rows({ 2: '.o......', 1: '..x.x...' })).moves()).toEqual([[17, 3]]); // crowned, and not on over the second one
  expect(boardOf(rows({ 2: '.O......', 1: '..x.x...' })).moves()).toEqual([[17, 3, 21]]);
});

test.each([
  { who: 'as many kings on each side', cells: [2, 0, -2], quiet: 24, drawn: true },
  { who: 'kings who are hunted', cells: [2, 2, -2], quiet: 24, drawn: false },
  { who: 'somebody who may still be crowned', cells: [1, 0, -1], quiet: 24, drawn: false },
  { who: 'anybody, in the end', cells: [2, 2, -2], quiet: 80, drawn: true },
])('$who: after $quiet moves without a jump, a draw is $drawn', ({ cells, quiet, drawn }) => {
  expect(isDrawn({ cells, quiet })).toBe(drawn);
});

test('games come to an end, and nobody gets lost', () => {
  const random = rng(4);
  for (let game = 0; game < 40; game++) {
    let table: Table = CHECKERS.begin((game % 2) as 0 | 1);
    while (CHECKERS.turnOf(table) !== undefined) table = CHECKERS.after(table, pick(random, table.moves) as Move) as Table;
    const places = standsOf(table).map(({ x, z }) => `${x} ${z}`);
    expect(new Set(places).size).toBe(24);
  }
  expect(CHECKERS.after(CHECKERS.begin(0), [40, 24])).toBeUndefined();
  expect(CHECKERS.after(CHECKERS.begin(0), 'x' as unknown as Move)).toBeUndefined();
});

test('the cat beats the dog, and who sees most jumps but not all beats him too', () => {
  const random = rng(3);
  const dog = thinker(CHECKERS, 'dog', random);
  const { won, lost } = contest(CHECKERS, dog, thinker(CHECKERS, 'cat', random), 16);
  expect(won).toBeGreaterThan(2 * lost);
  const tired = { weighs: 12, careless: 4, hasty: 1 };
  const somebody: typeof dog = ({ table: { moves, position } }) =>
    random() < 0.15 ? pick(random, moves) : conclude(weigh(newBoard(position), tired, random));
  const you = contest(CHECKERS, somebody, dog, 30);
  expect(you.lost).toBeGreaterThan(you.won);
});

test('two kings catch a lone one, who knows where to hide, and do not walk in circles', () => {
  const cat = { weighs: 2000, careless: 1, hasty: 0.04 };
  const dark = Array.from({ length: 64 }, (_, square) => square).filter((square) => ((square >> 3) + square) % 2);
  for (const seed of [4, 10, 14, 24, 30, 35, 38, 54, 56]) {
    const random = rng(seed);
    const [lone, ...hunters] = shuffle(random, dark).slice(0, 3);
    const cells = Array.from({ length: 64 }, (_, square) => (square === lone ? -2 : hunters.includes(square) ? 2 : 0));
    const board = newBoard({ cells, turn: 0, quiet: 0 });
    while (board.moves().length && !board.isOver()) board.play(conclude(weigh(newBoard(board.position()), cat, random)));
    expect(board.isOver()).toBe(false);
  }
});
