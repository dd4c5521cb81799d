/*
 * Plays seeded mazes through MAZE and checks the shape growGarden gives them. A seed depends only
 * on kind and number, so a failure repeats on the next run. Moves are chained: after returns the
 * next table, or undefined for a refused move, so the last table is fed on.
 */
import { hashSeed, rng } from '@/kit/numbers/random';
import type { Hint } from '../../shared/puzzle/rules';
import { choices, foundIn, type Lit, MAZE, type Move, type Table } from './game';
import { distances, growGarden, inSquare, KINDS, type Kind, routeTo } from './garden';

const begin = (kind: Kind, n: number) => MAZE.begin(growGarden(rng(hashSeed(`${kind}:${n}`)), kind, n)) as Table;

test.each(KINDS)('two hundred gardens of the kind "%s" have one way between any two places, and something in each dead end', (kind) => {
  for (let n = 0; n < 200; n++) {
    const garden = begin(kind, n);
    const { ways, entrance, fountain, columns, finds, thin } = garden;
    // With nothing planted a bare garden is full of loops, and the count for a tree does not hold.
    if (kind === 'bare') continue;
    const far = distances(garden, entrance);
    const inside = ways.filter((_, cell) => inSquare(garden, cell)).length;
    // A tree has one edge less than cells; round the fountain one can walk in a ring of eight.
    const edges = ways.reduce((all, open) => all + [1, 2, 4, 8].filter((way) => open & way).length, 0) / 2;
    // For 7 by 9 cells: 53 edges join the 54 outside the square, one leads in and 8 form the ring,
    // so 63 - 9 + 8 = 62.
    expect(edges).toBe(ways.length - inside + 8 - (thin ? 1 : 0));
    // The fountain cell has no ways itself, so the cell below it is measured; -1 means unreached.
    expect(far[fountain + columns] < 0).toBe(thin !== undefined);
    const ends = ways.flatMap((open, cell) => ([1, 2, 4, 8].includes(open) ? [cell] : []));
    const filled = [entrance, garden.gate, thin?.[0], ...finds.map(({ cell }) => cell)];
    for (const end of ends) expect(filled).toContain(end);
  }
});

test('gardens with many forks have more and shorter ends than those with long paths', () => {
  // Starting at n + 1 skips the first garden of paths, which has 9 rows, not 11, so equal sizes
  // are compared.
  const ends = (kind: Kind) => Array.from({ length: 40 }, (_, n) => begin(kind, n + 1).finds.length).reduce((all, one) => all + one, 0);
  expect(ends('forks')).toBeGreaterThan(1.25 * ends('paths'));
});

test.each(KINDS)('hints lead to the fountain of "%s"', (kind) => {
  for (let n = 0; n < 20; n++) {
    let table = begin(kind, n);
    for (let left = 300; left > 0 && !table.leapt; left--) {
      const hints = MAZE.hints?.([table]) as Hint<Move, Lit>[];
      // In a bare tray it is up to whoever plants when the hat is sent.
      table = MAZE.after(table, hints[hints.length - 1].move ?? ['leap']) as Table;
    }
    expect(table.leapt).toBe(true);
    // Without hedges the trail is 5 cells, from 73 up to 45.
    if (kind === 'bare') expect(table.trail.length).toBeGreaterThan(12);
  }
});

test('whoever walks into dead ends finds more; nobody walks through hedges', () => {
  let table = begin('paths', 0);
  for (const { cell } of table.finds) table = MAZE.after(table, ['walk', ...routeTo(table, table.at, cell)]) as Table;
  expect(foundIn(table)).toBe(table.finds.length);
  const closed = [1, 2, 4, 8].findIndex((way) => !(table.ways[table.at] & way));
  // The offsets follow the order of the bits above.
  const beyond = table.at + [-table.columns, 1, table.columns, -1][closed];
  expect(MAZE.after(table, ['walk', beyond])).toBeUndefined();
  expect(MAZE.after(table, ['leap'])).toBeUndefined();
  expect(choices(table)).toHaveLength(1);
});

test('a hedge that would close the last way does not grow', () => {
  let table = begin('bare', 0);
  const { entrance, columns } = table;
  // The entrance starts with 1 + 2 + 8 open; these two hedges leave only 1, up.
  table = MAZE.after(table, ['plant', entrance, 8]) as Table;
  table = MAZE.after(table, ['plant', entrance, 2]) as Table;
  expect(MAZE.after(table, ['plant', entrance, 1])).toBeUndefined();
  // The same hedge, seen from the cell above.
  expect(MAZE.after(table, ['plant', entrance - columns, 4])).toBeUndefined();
});
