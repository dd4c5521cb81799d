import { live, settle } from '../../shared/stage/live.testing';
import { downTable, fillGap, lastOf, moveTable, pushFirst, setUp, takeBack, upTable } from './hands';
import { placeTable } from './places';
import { prepare, resting, stepTable, WAVE } from './sim';
import { type DominoEvent, FIRST, type Kept, newTable, type Table } from './stones';

const ROOMS = [
  { width: 360, height: 640, top: 60, bottom: 620, still: false },
  { width: 412, height: 915, top: 60, bottom: 890, still: false },
];
const tableOf = (kept: Partial<Kept> = {}, room = ROOMS[1]) => newTable({ ...FIRST, ...kept }, placeTable(room));
const names = (events: readonly DominoEvent[]) => events.map(({ what }) => what);
const endOf = (events: readonly DominoEvent[]) => events.find((event) => event.what === 'end');

/** Draws a line through some places, parts of the window. */
function draw(table: Table, way: readonly (readonly number[])[], seconds = 2, rate = 60) {
  const { width, height } = table;
  const at = (share: number) => {
    const leg = Math.min(way.length - 2, Math.floor(share * (way.length - 1)));
    const part = share * (way.length - 1) - leg;
    const [from, to] = [way[leg], way[leg + 1]];
    return [(from[0] + (to[0] - from[0]) * part) * width, (from[1] + (to[1] - from[1]) * part) * height] as const;
  };
  downTable(table, 1, ...at(0));
  live(table, stepTable, seconds, { rate, each: (now) => moveTable(table, 1, ...at(now / seconds)) });
  upTable(table, 1);
}

const BENDS = [
  [0.25, 0.3],
  [0.7, 0.35],
  [0.65, 0.6],
  [0.3, 0.7],
];

test.each(ROOMS)('a line stands up behind the finger, and all of it falls, in a window of $width', (room) => {
  for (const rate of [30, 60, 120]) {
    const table = tableOf({}, room);
    draw(table, BENDS, 2.5, rate);
    const count = table.stones.length;
    expect(count).toBeGreaterThan(20);
    pushFirst(table);
    const events = settle(table, stepTable, resting, 60, rate);
    expect(endOf(events)).toMatchObject({ count });
    expect(table.round).toBe(1);
  }
});

test('a line waits for as long as nobody pushes it, and is there the next time', () => {
  const table = tableOf();
  draw(table, BENDS);
  live(table, stepTable, 30);
  downTable(table, 2, 0.5 * table.width, table.height);
  upTable(table, 2);
  const stands = table.events.findLast((event) => event.what === 'stands') as { kept: Partial<Kept> };
  const again = tableOf(stands.kept);
  expect(again.stones.map(({ links }) => links.length)).toEqual(table.stones.map(({ links }) => links.length));
  const count = again.stones.length;
  pushFirst(again);
  expect(endOf(live(again, stepTable, 10))).toMatchObject({ count });
});

test.each([
  { how: 'a tap on it', from: 0, to: 0, falls: true },
  { how: 'a push from beside it', from: -24, to: 24, falls: true },
  { how: 'a finger that draws on from it', from: -12, to: -60, falls: false },
])('the first one falls by $how: $falls', ({ from, to, falls }) => {
  const table = tableOf();
  draw(table, [
    [0.3, 0.4],
    [0.8, 0.4],
  ]);
  const { length } = table.stones;
  const [x, y] = [0.3 * table.width, 0.4 * table.height];
  downTable(table, 2, x + from, y - 4);
  live(table, stepTable, 0.2, { each: (seconds) => to !== from && moveTable(table, 2, x + from + (to - from) * (seconds / 0.2), y - 4) });
  upTable(table, 2);
  const events = settle(table, stepTable, resting);
  expect(endOf(events)?.what).toBe(falls ? 'end' : undefined);
  if (!falls) expect(table.stones.length).toBeGreaterThan(length);
});

test('a tap in the middle of a line only rocks it', () => {
  const table = tableOf();
  setUp(table);
  const { x, y } = table.stones[12];
  downTable(table, 1, x, y - 8);
  upTable(table, 1);
  const events = settle(table, stepTable, resting);
  expect(names(events)).toContain('rocks');
  expect(names(events)).not.toContain('falls');
});

test('a gap is closed from the last one, or the one before it', () => {
  for (const n of [8, 9]) {
    const table = tableOf({ round: 1 });
    prepare(table);
    const [from, to] = [table.stones[n], table.stones[10]];
    draw(table, [
      [from.x / table.width, (from.y - 6) / table.height],
      [to.x / table.width, to.y / table.height],
    ]);
    const { length } = table.stones;
    expect(length).toBeGreaterThan(18);
    pushFirst(table);
    expect(endOf(settle(table, stepTable, resting))).toMatchObject({ count: length });
  }
});

test('strokes can be taken back, one after the other', () => {
  const table = tableOf();
  draw(table, BENDS);
  const { length } = table.stones;
  draw(table, [
    [0.3, 0.73],
    [0.6, 0.85],
  ]);
  expect(table.stones.length).toBeGreaterThan(length);
  takeBack(table);
  expect(table.stones).toHaveLength(length);
  pushFirst(table);
  expect(endOf(live(table, stepTable, 12))).toMatchObject({ count: length });
});

test('one round after the other', () => {
  const table = tableOf();
  for (const happens of ['end', 'waits', 'end', 'end', 'end', 'asks'] as const) {
    const { round } = table;
    if (!table.stones.length) setUp(table);
    expect(table.stones.length).toBeGreaterThan(WAVE);
    pushFirst(table);
    const events = settle(table, stepTable, resting);
    expect(names(events)).toContain(happens);
    if (happens === 'waits') {
      fillGap(table);
      settle(table, stepTable, resting);
    }
    if (happens !== 'asks') {
      expect(table.round).toBe(round + 1);
      continue;
    }
    // the last one is stood up, and all others with it
    const { x, y } = table.stones[lastOf(table)];
    downTable(table, 1, x, y);
    upTable(table, 1);
    expect(names(settle(table, stepTable, resting))).toContain('risen');
    expect(table.stones.every(({ lean, lies }) => lean === 0 && !lies)).toBe(true);
  }
});

test('a fork has two heads, the tallest makes a draught, and the bell is rung', () => {
  const fork = tableOf({ round: 1 });
  fork.round = 2;
  draw(fork, BENDS);
  draw(fork, [
    [0.72, 0.45],
    [0.9, 0.5],
  ]);
  pushFirst(fork);
  expect(endOf(live(fork, stepTable, 12))).toMatchObject({ heads: 2 });

  const grown = tableOf({ round: 3 });
  setUp(grown);
  pushFirst(grown);
  const { tall } = endOf(settle(grown, stepTable, resting)) as { tall: number };
  expect(tall).toBeGreaterThan(2.4);

  const bell = tableOf({ round: 4 });
  const { x, y } = bell.bell as { x: number; y: number };
  draw(bell, [
    [0.2, 0.5],
    [x / bell.width, y / bell.height],
  ]);
  pushFirst(bell);
  expect(names(settle(bell, stepTable, resting))).toContain('rings');
});

test('careless hands leave no domino beside the plate, and all comes to rest', () => {
  const table = tableOf();
  live(table, stepTable, 90, {
    each: (seconds) => {
      const at = [206 + 260 * Math.sin(3.1 * seconds), 460 + 500 * Math.cos(2.3 * seconds)] as const;
      const beat = Math.floor(4 * seconds) % 6;
      if (beat === 0) downTable(table, 1, ...at);
      else if (beat === 5) upTable(table, 1);
      else moveTable(table, 1, ...at);
    },
  });
  upTable(table, 1);
  settle(table, stepTable, resting, 120);
  for (const { x, y } of table.stones) {
    expect(x).toBeGreaterThan(table.left);
    expect(x).toBeLessThan(table.right);
    expect(y).toBeGreaterThan(table.far);
    expect(y).toBeLessThan(table.near);
  }
});
