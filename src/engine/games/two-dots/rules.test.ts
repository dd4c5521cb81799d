/*
 * Plays whole scarves by following the hints, and checks single strokes on the fixed first slab.
 * Tables are plain and pulled returns a new one, so a test can spread a table with other rows or
 * dots and leave the original as it was. The long runs are seeded by their counter, so a failure
 * comes back the same way each time. The numbers expected for single strokes rest on the layout of
 * the first slab and on six columns.
 */
import type { Hint } from '../../shared/puzzle/rules';
import { DOTS } from './game';
import { GUESTS, type Wish } from './guests';
import { aLink, aLoop, aWish, BUTTON, DYED, FULL, isTugged, type Move, newTable, pulled, suits, type Table, UNDYED } from './rules';

const begin = (round: number, seed = 1) => newTable(round, seed);
/**
 * The last hint is the one that carries the stroke. Without any it is an empty move, which pulled
 * refuses, so a dead end shows itself.
 */
const hint = (table: Table) => ((DOTS.hints?.([table]) ?? []) as readonly Hint<Move>[]).at(-1)?.move ?? [];

test('every scarf can be finished, one stroke after the other', () => {
  let sewn = 0;
  // With 20 guests, 200 scarves give each of them ten. Round 0 takes no notice of the seed for its
  // first dots.
  for (let n = 0; n < 200; n++) {
    const round = n % GUESTS.length;
    let table = begin(round, 7 * n + 1);
    let rolls = 0;
    while (table.rows.length < FULL) {
      const what = pulled(table, hint(table));
      if (!what) throw new Error('The hint leads nowhere.');
      table = what.after;
      rolls += what.stages.filter(({ how }) => how === 'roll').length;
      expect(aLink(table.dots)).toBeDefined();
      // a button never stays in the last row
      expect(table.dots.slice(-6)).not.toContain(BUTTON);
    }
    // Counted over the whole scarf: at most three times may the slab be left without a link.
    expect(rolls).toBeLessThan(4);
    if (table.rows.some(({ button }) => button)) sewn++;
    expect(table.dots.filter((kind) => kind === BUTTON).length).toBeLessThan(3);
    // A full scarf takes no more strokes, whatever the dots would allow.
    expect(pulled(table, hint(table))).toBeUndefined();
  }
  expect(sewn).toBeGreaterThan(90);
});

test('a ring takes all of its colour, undyed wool goes with any, and nothing else does', () => {
  const first = begin(0);
  const ring = aLoop(first.dots) ?? [];
  const blue = first.dots.filter((kind) => kind === 3).length;
  expect(blue).toBeGreaterThan(5);
  const after = pulled(first, ring);
  // The shortest ring has four dots, yet it knits three rows, with bobbles on the middle one only.
  expect(after?.after.rows.map(({ kind, bobbles }) => [kind, bobbles])).toEqual([
    [3, false],
    [3, true],
    [3, false],
  ]);
  expect(after?.stages[0]).toMatchObject({ how: 'fill', kinds: { length: blue } });

  // Cell 1 becomes undyed and cell 2 gets colour 0, so the thread 0, 1, 2 has one dye. Its three
  // dots knit floor(3 / 2) = 1 row.
  const dots = first.dots.map((kind, cell) => (cell === 1 ? UNDYED : cell === 2 ? 0 : kind));
  expect(pulled({ ...first, dots }, [0, 1, 2])?.after.rows).toEqual([{ kind: 0, bobbles: false }]);
  // In turn: one dot alone, two colours, a diagonal, a step back that is too short for a ring, a
  // cell off the slab, and nothing.
  for (const wrong of [[0], [0, 1], [0, 7], [0, 6, 0], [0, 6, 99], []]) expect(pulled(first, wrong)).toBeUndefined();
  expect(DOTS.begin({ ...first, dots: [] })).toBeUndefined();
});

test('a long thread knits more rows, and whoever looks round the corner brings wool', () => {
  const first = begin(0);
  expect(pulled(first, [0, 6])?.after.rows).toHaveLength(1);
  expect(pulled(first, [0, 6, 7, 13])?.after.rows).toHaveLength(2);
  const rows = (many: number) => Array.from({ length: many }, () => ({ kind: 0, bobbles: false }));
  // Four dots knit two rows, so 8 goes to 10 and 9 to 11, both reaching row 10, while 10 to 12 has
  // already passed it. From 19 to 21 row 20 is crossed, which brings three balls.
  for (const [many, wool] of [
    [7, 0],
    [8, 1],
    [9, 1],
    [10, 0],
    [19, 3],
  ]) {
    const after = pulled({ ...first, rows: rows(many) }, [0, 6, 7, 13])?.after.dots ?? [];
    expect(after.filter((kind) => kind === UNDYED)).toHaveLength(wool);
  }
  // A ring would knit three rows, but only one is left at 29, so the scarf ends at exactly 30.
  expect(pulled({ ...first, rows: rows(FULL - 1) }, aLoop(first.dots) ?? [])?.after.rows).toHaveLength(FULL);
});

test('whoever looks round the corner tugs at its colour: a broad stripe, and all of it is gone', () => {
  const first = begin(0);
  const nine = Array.from({ length: 9 }, () => ({ kind: 0, bobbles: false }));
  // Two dots knit the tenth row, and that is when the guest looks in and picks a colour.
  const waits = pulled({ ...first, rows: nine }, [0, 6])?.after as Table;
  const { likes = -1 } = waits;
  const count = (kind: number) => waits.dots.filter((one) => one === kind).length;
  expect(count(likes)).toBe(Math.max(...[0, 1, 2, 3, 4].map(count)));
  expect(DOTS.begin(waits)).toBe(waits);

  // All other kinds are covered with buttons, so the link found is of this colour alone; if there
  // is none, the move is empty.
  const line = (kind: number): Move => aLink(waits.dots.map((one) => (one === kind ? one : BUTTON))) ?? [];
  const other = [0, 1, 2, 3, 4].find((kind) => kind !== likes && line(kind).length) ?? -1;
  expect(pulled(waits, line(other))?.after.likes).toBe(likes);
  const after = pulled(waits, line(likes));
  expect(after?.stages[0]).toMatchObject({ kinds: { length: count(likes) } });
  // Eight dots of the colour would give a stripe of four rows, 14 in all. The goose has no second
  // colour, so nothing is waited for afterwards.
  expect(after?.after).toMatchObject({ likes: undefined, rows: { length: 10 + Math.min(5, Math.floor(count(likes) / 2)) } });
});

// Only shapes are judged here, not colours. 'saved' and 'striped' are left out because they take
// any thread of two dots, as 'any' does. For 'corner', 0 to 13 is one column and two rows away: 1
// * 2 = 2.
test.each<[Wish, Move, Move]>([
  ['any', [0, 1], [0]],
  ['long', [0, 1, 2, 3, 9], [0, 1, 2, 3]],
  ['high', [1, 0, 6, 12], [0, 1, 7, 8]],
  ['flat', [6, 0, 1, 2], [0, 1, 7, 13]],
  ['corner', [0, 1, 7, 13], [0, 1, 2, 3]],
  ['ring', [0, 1, 7, 6, 0], [0, 1, 7, 6]],
])('a guest who would like its colour "%s" gets it so', (wish, right, wrong) => {
  const round = GUESTS.findIndex((guest) => guest.wish === wish);
  expect([suits(round, right), suits(round, wrong)]).toEqual([true, false]);
});

test('a hint finds what each guest waits for, and one who likes stripes names a second colour', () => {
  const served = new Set<Wish>();
  for (let n = 0; n < 400; n++) {
    const round = n % GUESTS.length;
    const { wish } = GUESTS[round];
    let table = begin(round, 11 * n + 3);
    while (table.rows.length < FULL) {
      const found = aWish(table);
      if (found) {
        const after = pulled(table, found)?.after;
        expect(isTugged(table, found)).toBe(true);
        // A tug moves the second colour up to be the one waited for, unless the scarf is full,
        // when both are cleared.
        if (table.second !== undefined && after && after.rows.length < FULL) expect(after).toMatchObject({ likes: table.second });
        served.add(wish);
      }
      // Play goes on with the hint, not with the wish just found, so the hints have to lead to the
      // end by themselves.
      table = pulled(table, hint(table))?.after as Table;
      expect(table.likes === undefined || table.likes < DYED).toBe(true);
    }
  }
  // Each of the eight wishes has to be met at least once, so a wish that no guest has any more
  // fails here.
  expect(served.size).toBe(8);
});
