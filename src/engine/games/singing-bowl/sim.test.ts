import { live, settle } from '../../shared/stage/live.testing';
import {
  SMALL as BOWLS,
  FIRST,
  freshSong,
  guide,
  type Kept,
  leaveTable,
  moveTable,
  newTable,
  placeBowl,
  resting,
  stepTable,
  type Table,
  tapSmall,
  touchTable,
} from './table';

const SMALL = { width: 360, height: 640, top: 73, bottom: 617 };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580 };

const tableIn = (room: typeof SMALL, kept: Partial<Kept> = {}) => newTable({ ...FIRST, ...kept }, placeBowl(room), false);
const whatOf = (events: { what: string }[], what: string) => events.filter((event) => event.what === what).length;

/** A finger that circles the rim, so many rounds a second. */
function circling(table: Table, pace: number, seconds: number, rate = 60) {
  const { x, y, scale } = table.place;
  const way = (s: number) => [x + 150 * scale * Math.cos(6.283 * pace * s), y + 96 * scale * Math.sin(6.283 * pace * s)] as const;
  touchTable(table, 1, ...way(0));
  const events = live(table, stepTable, seconds, { rate, each: (s) => moveTable(table, 1, ...way(s)) });
  leaveTable(table, 1);
  return events;
}

test.each([30, 60, 120])('at %i steps a second a slow hand makes it sing until the water dances, and silence is a lily', (rate) => {
  const table = tableIn(SMALL);
  circling(table, 1, 12, rate);
  expect(table.bowls[0].tone).toBeGreaterThan(0.5);
  // Nobody has touched the jug.
  const events = settle(table, stepTable, resting, 90, rate);
  expect(['full', 'silent'].map((what) => whatOf(events, what))).toEqual([1, 1]);
});

test.each([0, 1])('small bowl %i sings for who circles it, and the large one keeps its rounds', (n) => {
  const table = tableIn(SMALL);
  const { x, y, scale } = table.place;
  const { size, ...small } = BOWLS[n];
  const way = (s: number) =>
    [x + scale * (small.x + 150 * size * Math.cos(6.283 * s)), y + scale * (small.y + 96 * size * Math.sin(6.283 * s))] as const;
  touchTable(table, 1, ...way(0));
  live(table, stepTable, 8, { each: (s) => moveTable(table, 1, ...way(s)) });
  expect(table.bowls[n + 1].sung).toBeGreaterThan(0.4);
  leaveTable(table, 1);
  settle(table, stepTable, resting, 90);
  expect([table.bowls[0].rounds, table.silent]).toEqual([0, false]);
});

test('a hurried hand only rattles', () => {
  const table = tableIn(SMALL);
  expect(whatOf(circling(table, 2.4, 6), 'rattle')).toBeGreaterThan(3);
  expect(table.bowls[0].tone).toBeLessThan(0.3);
});

test.each([SMALL, WIDE])(
  'songs follow one another in a window of $width × $height, each is found after a reload, and their lilies stay',
  (room) => {
    const table = tableIn(room);
    for (let song = 0; song < 3; song++) {
      guide(table);
      live(table, stepTable, 10);
      if (song === 1) tapSmall(table, 0);
      guide(table);
      settle(table, stepTable, resting, 90);
      const found = newTable(table, table.place, false);
      expect([found.silent, found.bowls[0].flower, resting(found)]).toEqual([true, 1, true]);
      freshSong(table);
    }
    expect(table.lilies.map(({ joined }) => joined[0])).toEqual([false, true]);
    expect(table.frog.here).toBe(true);
  },
);

test.each([0, 3])('in song %i dragonflies listen, and sit on fingers that keep still, which neither strike nor circle', (round) => {
  const table = tableIn(SMALL, { round, water: 1 });
  circling(table, 1, 10);
  const { x, y, scale } = table.place;
  expect(whatOf(live(table, stepTable, 5), 'comes')).toBe(1);
  const before = table.bowls[0].tone;
  for (const side of [-1, 1]) touchTable(table, side, x + 60 * side * scale, y + 50 * scale);
  const events = live(table, stepTable, 5, { each: (s) => moveTable(table, 1, x + 60 * scale + 3 * Math.sin(20 * s), y + 50 * scale) });
  expect([whatOf(events, 'sits'), table.bowls[0].tone < before, table.bowls[0].held]).toEqual([round < 3 ? 1 : 2, true, false]);
  for (const side of [-1, 1]) leaveTable(table, side);
  expect(whatOf(settle(table, stepTable, resting, 90), 'silent')).toBe(1);
});
