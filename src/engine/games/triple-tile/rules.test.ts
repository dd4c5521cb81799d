import { conclude } from '../../shared/thinking/think';
import { TILES } from './game';
import { wayFrom } from './hint';
import { BONE, CHEWED } from './looks';
import { heap, isOn } from './pile';
import { after, begin, freeOf, isDone, type Move, PILES, type Pile, PLACES, type Start, type Table } from './rules';

const made = (kind: Pile, n: number) => begin(TILES.make(kind, n, '') as Start);

test.each(PILES)('two hundred piles of the kind "%s" can be cleared, and the last two wait for the one in his fur', (kind) => {
  for (let n = 0; n < 200; n++) {
    const table = made(kind, n);
    const way = conclude(wayFrom(table, 20_000)) as Move[];
    const end = way.reduce<Table>((now, move) => after(now, move) as Table, table);
    expect(isDone(end)).toBe(true);
    expect(end.shelf.map((tile) => end.kinds[tile])).toEqual([end.missing, end.missing]);
  }
});

test('whoever takes anything fills the shelf, and can always put something back', () => {
  let table = made('pile', 3);
  for (let n = 0; n < 60 && table.shelf.length < PLACES; n++) {
    const free = freeOf(table);
    table = after(table, ['take', free[(7 * n) % free.length]]) as Table;
  }
  expect(table.shelf).toHaveLength(PLACES);
  expect(after(table, ['take', freeOf(table)[0]])).toBeUndefined();
  expect(after(table, ['back', table.shelf[0]])?.shelf).toHaveLength(PLACES - 1);
});

test('a covered tile stays', () => {
  const table = made('pile', 0);
  const covered = table.homes.findIndex((home) => table.homes.some((other) => isOn(other, home)));
  expect(after(table, ['take', covered])).toBeUndefined();
});

/** Tiles that all lie free, with these pictures. */
const flat = (how: Pile, kinds: readonly number[]): Table => ({
  ...made(how, 0),
  homes: kinds.map((_, x) => ({ x, y: 0, z: 0 })),
  at: kinds.map((_, n) => n),
  where: kinds.map(() => 'pile'),
  kinds,
  missing: 0,
});
const takeAll = (table: Table, tiles: readonly number[]) => tiles.reduce((now, tile) => after(now, ['take', tile]) as Table, table);

test('a chewed one goes with any two, and hands its picture on', () => {
  // It was a 2.
  const end = takeAll(flat('pile', [1, 1, 1, 2, 2, CHEWED, 0, 0]), [0, 1, 5]);
  expect(end.left).toEqual(expect.arrayContaining([0, 1, 5]));
  expect(end.kinds[2]).toBe(2);
});

test('at the bones he kicks three more off the pile', () => {
  const end = takeAll(flat('dreams', [BONE, BONE, BONE, 3, 3, 3, 0, 0]), [0, 1, 2]);
  expect(end.kicked).toEqual([3, 4, 5]);
  expect(end.where.filter((one) => one === 'pile')).toHaveLength(2);
});

test('a hiccup moves tiles, until a hand has helped', () => {
  const table = made('hiccups', 0);
  const tossed = after(table, ['toss', 5]) as Table;
  expect(tossed.at).not.toEqual(table.at);
  expect([...tossed.at].sort((a, b) => a - b)).toEqual(table.at);
  const calm = after(table, ['calm']) as Table;
  expect(after(calm, ['toss', 5])).toBeUndefined();
});

test.each([true, false])('each heap lacks one to be a number of threes (head free: %s)', (free) => {
  expect(heap(free, false).length % 3).toBe(2);
});
