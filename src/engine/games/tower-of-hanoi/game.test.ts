import { gripsFor, HANOI, type Kind, type Table } from './game';
import { gripped, nextGrip, type Pegs } from './grips';
import { movesOf, pegAfter } from './way';

const made = (kind: Kind, n: number) => HANOI.make(kind, n, '') as Table;
const TOWER = { pegs: [[3, 2, 1, 0], [], []], knows: 3, gap: false };

test('two hundred scattered heaps find to the last peg, each kind a little later than the one before', () => {
  const grips = Array.from({ length: 200 }, (_, n) => {
    const table = made('scattered', n);
    expect(HANOI.begin(table)).toEqual(table);
    return gripsFor(table);
  });
  expect(grips[0]).toBeLessThan(grips[1]);
  expect(Math.min(...grips.slice(2))).toBeGreaterThanOrEqual(grips[1]);
  expect(Math.max(...grips)).toBeLessThanOrEqual(18);
});

test.each([
  { round: 1, kind: 'tower', n: 0, grips: 7 },
  { round: 2, kind: 'tower', n: 1, grips: 3 },
  { round: 4, kind: 'finger', n: 0, grips: 3 },
  { round: 5, kind: 'tower', n: 2, grips: 7 },
  { round: 6, kind: 'tower', n: 3, grips: 3 },
] as const)('the tower of round $round takes $grips grips', ({ kind, n, grips }) => {
  const table = made(kind, n);
  expect(gripsFor(table)).toBe(grips);
  expect(HANOI.isDone(table)).toBe(false);
});

test.each([
  { what: 'one ring onto bare wood', grip: [0, 2, 1], allowed: true },
  { what: 'those that know the way', grip: [0, 1, 3], allowed: true },
  { what: 'more than know it', grip: [0, 1, 4], allowed: false },
  { what: 'nothing from an empty peg', grip: [1, 2, 1], allowed: false },
  { what: 'a peg onto itself', grip: [0, 0, 1], allowed: false },
] as const)('$what: $allowed', ({ grip, allowed }) => {
  expect(HANOI.after(TOWER, grip) !== undefined).toBe(allowed);
});

test('a large ring does not go onto a small one', () => {
  expect(gripped([[1], [0], []], [0, 1, 1], 1)).toBeUndefined();
});

test.each([2, 5, 10])('a tower of %i walks as its rings would be carried one by one', (rings) => {
  const way = { rings, from: 0, to: 2 };
  let pegs: Pegs | undefined = [Array.from({ length: rings }, (_, n) => rings - 1 - n), [], []];
  for (let move = 1; move <= movesOf(rings) && pegs; move++) {
    const next = nextGrip(pegs, 1);
    pegs = next && gripped(pegs, next, 1);
    for (let ring = 0; ring < rings; ring++) expect(pegs?.[pegAfter(way, ring, move)]).toContain(ring);
  }
});

test.each([
  { what: 'a ring that is missing', start: { pegs: [[3, 1, 0], [], []], knows: 1 } },
  { what: 'a large ring on a small one', start: { pegs: [[0, 1, 2], [], []], knows: 1 } },
  { what: 'two pegs', start: { pegs: [[2, 1], [0]], knows: 1 } },
])('what was kept with $what is no beginning', ({ start }) => {
  expect(HANOI.begin(start as never)).toBeUndefined();
});
