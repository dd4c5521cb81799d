/*
 * Plays whole games through DOTS with seeded random numbers, so a failure comes back the same way
 * on the next run. Tables are only ever made by begin and after, and each new one is held against
 * the one before. Further tests cover the begun sheets, undo across two sheets, the memory of a
 * gift, and which rival is stronger.
 */
import { pick, rng } from '@/kit/numbers/random';
import { contest, thinker } from '../../shared/rival/contest.testing';
import { newMatch } from '../../shared/rival/match';
import { countOf, DOTS, findGift, longestOf, nameOf, type Table } from './rules';
import { gridFor, LARGE, linesOn, numberOf, type Paper, SMALL, stretchOf } from './sheets';

const SQUARE = ['a1 to b1', 'a1 to a2', 'b1 to b2', 'a2 to b2'];
/**
 * Tries nameOf on each line of the sheet, so a misspelt name yields undefined in spite of the
 * cast.
 */
const lineCalled = (paper: Paper, name: string) =>
  Array.from({ length: linesOn(paper) }, (_, n) => n + paper.from).find((line) => nameOf(paper, line) === name) as number;

test.each([0, 1, 2, 3, 9])('whoever closes a box goes on; sheet %i fills up, and every line is there once', (nth) => {
  const { paper } = DOTS.begin(0, nth);
  const random = rng(3);
  for (let line = paper.from; line < paper.from + linesOn(paper); line++) expect(numberOf(paper, stretchOf(paper, line))).toBe(line);
  for (let game = 0; game < 20; game++) {
    let table: Table = DOTS.begin(0, nth);
    while (DOTS.turnOf(table) !== undefined) {
      const free = Array.from({ length: linesOn(paper) }, (_, n) => n + paper.from).filter((line) => !table.drawn.includes(line));
      const next = DOTS.after(table, pick(random, free)) as Table;
      expect(next.next === table.next).toBe(next.closed.length > table.closed.length);
      table = next;
    }
    expect(countOf(table, 0) + countOf(table, 1)).toBe(paper.columns * paper.rows);
    expect(table.drawn).toHaveLength(linesOn(paper));
  }
  // The first sheet is small and takes 0 to 39. 99 and 171 lie just outside the large sheet's 100
  // to 170.
  for (const wrong of [-1, 99, 171, 0.5, Number.NaN, 'x' as unknown as number]) expect(DOTS.after(DOTS.begin(0), wrong)).toBeUndefined();
});

test('somebody has begun each further sheet: harmlessly, and so far that the first box does not keep one waiting', () => {
  const random = rng(7);
  for (let nth = 1; nth < 12; nth++) {
    const { drawn, paper } = DOTS.begin(0, nth);
    const sides = gridFor(paper).sides.map((around) => around.filter((line) => drawn.includes(line + paper.from)).length);
    expect(Math.max(...sides)).toBeLessThan(3);
    let table = DOTS.begin(0, nth);
    // DOTS.mind reads nothing but the table, so the moves can stay empty.
    while (!table.closed.length) table = DOTS.after(table, thinker(DOTS, 'cat', random)({ moves: [], first: 0, table })) as Table;
    expect(table.drawn.length - drawn.length).toBeLessThan(26);
  }
});

test('the sheet before comes back as it was, and so does its beginning', () => {
  const first = { game: { moves: [0], first: 0 as const }, seat: { guest: 'friend' as const, won: 0 } };
  const match = newMatch(DOTS, first, () => {}, {});
  match.again(1);
  // It has to be the very same object, since gridFor looks sheets up by identity.
  expect(match.now().table.paper).toBe(LARGE);
  match.undo();
  expect(match.now().table).toMatchObject({ paper: SMALL, drawn: [0] });
  match.undo();
  expect(match.now().table).toMatchObject({ paper: SMALL, drawn: [] });
});

test('boxes of one turn are one row, and a gift is remembered where there was something better', () => {
  const play = (names: string[], first: 0 | 1) => {
    const moves = names.map((name) => lineCalled(SMALL, name));
    const table = moves.reduce<Table>((now, move) => DOTS.after(now, move) as Table, DOTS.begin(first));
    return { table, gift: findGift({ moves, first }) };
  };
  const first = play(SQUARE, 0);
  expect(first.table).toMatchObject({ next: 1, got: 1, closed: [{ side: 1, goesOn: false }] });
  // a corridor of three boxes along the far edge
  const corridor = ['a1 to b1', 'b1 to c1', 'c1 to d1', 'a2 to b2', 'b2 to c2', 'c2 to d2'];
  // Six lines leave side 0 to move. With 'a1 to a2' it draws the third side of the first box, and
  // side 1 then closes three in one go. The 6 in the gift is the place in moves; the line itself
  // has number 20.
  const { table, gift } = play([...corridor, 'a1 to a2', 'b1 to b2', 'c1 to c2', 'd1 to d2'], 0);
  expect(longestOf(table, 1)).toBe(3);
  expect(gift).toEqual({ line: 6, boxes: 3 });
});

test.each([
  ['cat', 'dog', 14],
  ['owl', 'cat', 24],
] as const)('the %s beats the %s', (better, worse, games) => {
  // Both rivals draw from this one sequence, so one more or one fewer random call in a mind
  // changes all that follows.
  const random = rng(5);
  const { won, lost } = contest(DOTS, thinker(DOTS, worse, random), thinker(DOTS, better, random), games);
  expect(won).toBeGreaterThan(1.3 * lost);
});
