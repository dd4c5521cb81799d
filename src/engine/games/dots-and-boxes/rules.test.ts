import { pick, rng } from '@/kit/numbers/random';
import { contest, thinker } from '../../shared/rival/contest.testing';
import { begin, countOf, findGift, longestOf, nameOf, rulesOn, type Table } from './rules';
import { LARGE, linesOn, numberOf, type Paper, SMALL, stretchOf } from './sheets';

const on = (paper: Paper) => rulesOn({ paper });
const SQUARE = ['a1 to b1', 'a1 to a2', 'b1 to b2', 'a2 to b2'];
const lineCalled = (paper: Paper, name: string) =>
  Array.from({ length: linesOn(paper) }, (_, n) => n + paper.from).find((line) => nameOf(paper, line) === name) as number;

test.each([SMALL, LARGE])('whoever closes a box goes on; a sheet fills up, and every line is there once', (paper) => {
  const rules = on(paper);
  const random = rng(3);
  for (let line = paper.from; line < paper.from + linesOn(paper); line++) expect(numberOf(paper, stretchOf(paper, line))).toBe(line);
  for (let game = 0; game < 20; game++) {
    let table: Table = rules.begin(0);
    while (rules.turnOf(table) !== undefined) {
      const free = Array.from({ length: linesOn(paper) }, (_, n) => n + paper.from).filter((line) => !table.drawn.includes(line));
      const next = rules.after(table, pick(random, free)) as Table;
      expect(next.next === table.next).toBe(next.closed.length > table.closed.length);
      table = next;
    }
    expect(countOf(table, 0) + countOf(table, 1)).toBe(paper.columns * paper.rows);
    expect(table.drawn).toHaveLength(linesOn(paper));
  }
  for (const wrong of [-1, 99, 171, 0.5, Number.NaN, 'x' as unknown as number]) expect(rules.after(rules.begin(0), wrong)).toBeUndefined();
});

test('boxes of one turn are one row, and a gift is remembered where there was something better', () => {
  const rules = on(SMALL);
  const play = (names: string[], first: 0 | 1) => {
    const moves = names.map((name) => lineCalled(SMALL, name));
    const table = moves.reduce<Table>((now, move) => rules.after(now, move) as Table, begin(SMALL, first));
    return { table, gift: findGift({ moves, first }) };
  };
  const first = play(SQUARE, 0);
  expect(first.table).toMatchObject({ next: 1, got: 1, closed: [{ side: 1, goesOn: false }] });
  // a corridor of three boxes along the far edge
  const corridor = ['a1 to b1', 'b1 to c1', 'c1 to d1', 'a2 to b2', 'b2 to c2', 'c2 to d2'];
  const { table, gift } = play([...corridor, 'a1 to a2', 'b1 to b2', 'c1 to c2', 'd1 to d2'], 0);
  expect(longestOf(table, 1)).toBe(3);
  expect(gift).toEqual({ line: 6, boxes: 3 });
});

test.each([
  ['cat', 'dog', 14],
  ['owl', 'cat', 24],
] as const)('the %s beats the %s', (better, worse, games) => {
  const rules = on(SMALL);
  const random = rng(5);
  const { won, lost } = contest(rules, thinker(rules, worse, random), thinker(rules, better, random), games);
  expect(won).toBeGreaterThan(1.3 * lost);
});
