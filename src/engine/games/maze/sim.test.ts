import { hashSeed, rng } from '@/kit/numbers/random';
import { live, settle } from '../../shared/stage/live.testing';
import { MAZE, type Table } from './game';
import { growGarden, inSquare, KINDS, type Kind, routeTo } from './garden';
import { middleOf, placeMaze } from './places';
import { down, grow, type MazeEvent, move, newWorld, resting, send, stepWorld, up, type World } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 616 },
  { width: 412, height: 915, top: 56, bottom: 891 },
  { width: 1280, height: 800, top: 56, bottom: 790 },
];
const begin = (kind: Kind, room = ROOMS[0], n = 0) => {
  const table = MAZE.begin(growGarden(rng(hashSeed(`${kind}:${n}`)), kind, n)) as Table;
  return { table, world: newWorld(placeMaze(room, table), table, 0, false) };
};

/** A finger draws the way from cell to cell. */
function draw(world: World, cells: readonly number[], rate = 60) {
  const ways = cells.map((cell) => middleOf(world.place, cell));
  down(world, 1, ways[0].x, ways[0].y);
  const heard = live(world, stepWorld, 0.16 * cells.length + 1.5, {
    rate,
    each: (s) => {
      const at = Math.min(cells.length - 1.001, s / 0.16);
      const [from, to] = [ways[Math.floor(at)], ways[Math.floor(at) + 1] ?? ways[Math.floor(at)]];
      const share = at - Math.floor(at);
      move(world, 1, from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share);
    },
  });
  up(world, 1);
  return [...heard, ...settle(world, stepWorld, resting, 60, rate)];
}

describe.each(ROOMS)('in a window of $width × $height', (room) => {
  test.each(KINDS)('a garden of the kind "%s" fits, and a finger leads the hat to the fountain', (kind) => {
    const { world, table } = begin(kind, room);
    const { x, y, unit, columns, rows, toolsTop } = world.place;
    expect(x).toBeGreaterThan(6);
    expect(x + columns * unit).toBeLessThan(room.width - 6);
    expect(y + rows * unit).toBeLessThan(toolsTop);
    expect(unit).toBeGreaterThan(39);
    let now = table;
    const heard: MazeEvent[] = [];
    const hear = (more: MazeEvent[]) => {
      heard.push(...more);
      for (const event of more) {
        if (event.what === 'walked') {
          const next = MAZE.after(now, ['walk', ...event.cells]);
          if (!next) throw new Error(`From ${now.at} nobody can walk ${event.cells}.`);
          now = next;
        } else if (event.what === 'leaps') now = MAZE.after(now, ['leap']) ?? now;
      }
    };
    const beside = table.fountain + columns;
    if (kind === 'bare') {
      const ways = MAZE.after(table, ['plant', table.entrance, 1])?.ways ?? [];
      grow(world, ways, table.entrance, 1, false);
      send(world, beside);
      hear(settle(world, stepWorld, resting, 60));
      expect(heard.filter(({ what }) => what === 'stands')).toHaveLength(1);
      return;
    }
    for (let round = 0; round < 3 && !(inSquare(now, now.at) && (kind !== 'twins' || now.sits)); round++) {
      const to = table.thin && !inSquare(now, now.at) ? table.thin[0] : beside;
      hear(draw(world, [now.at, ...routeTo(now, now.at, to)]));
      if (!table.thin) continue;
      // Leaning on the thin place, slowly.
      const there = middleOf(world.place, table.thin[1]);
      down(world, 1, there.x, there.y);
      hear(live(world, stepWorld, 3));
      up(world, 1);
      hear(settle(world, stepWorld, resting, 60));
    }
    expect(inSquare(now, now.at)).toBe(true);
    const { x: fx, y: fy } = middleOf(world.place, table.fountain);
    down(world, 1, fx, fy);
    hear(settle(world, stepWorld, resting, 60));
    expect(now.leapt).toBe(true);
    expect(heard.filter(({ what }) => what === 'stands')).toHaveLength(1);
    expect(newWorld(world.place, now, 1, false).leapt).toBeGreaterThan(0);
  });
});

test.each([30, 60, 120])('at %i steps a second the hat comes to the same place', (rate) => {
  const { world, table } = begin('paths');
  const route = routeTo(table, table.entrance, table.finds[0].cell);
  const heard = draw(world, [table.entrance, ...route], rate);
  expect(heard.filter(({ what }) => what === 'found').length).toBeGreaterThan(0);
  expect(world.cell).toBe(table.finds[0].cell);
});

test('a finger that ends on the fountain has touched it, also when it is let go early', () => {
  for (const early of [false, true]) {
    const { world, table } = begin('paths');
    const route = routeTo(table, table.entrance, table.fountain + table.columns);
    const ways = [table.entrance, ...route, table.fountain].map((cell) => middleOf(world.place, cell));
    down(world, 1, ways[0].x, ways[0].y);
    const heard: MazeEvent[] = [];
    for (const { x, y } of ways) {
      move(world, 1, x, y);
      heard.push(...live(world, stepWorld, 0.1));
    }
    if (early) up(world, 1);
    heard.push(...live(world, stepWorld, 6));
    const told = heard.map(({ what }) => what).filter((what) => what === 'walked' || what === 'leaps');
    expect(told.filter((what) => what === 'leaps')).toHaveLength(1);
    expect(told[told.length - 1]).toBe('leaps');
  }
});

test('in a bare tray hedges grow along a stroke, and a tap takes one out', () => {
  const { world, table } = begin('bare');
  const { x, y, unit, columns } = world.place;
  const planted = () => world.events.splice(0).flatMap((event) => (event.what === 'plants' ? [[event.cell, event.way]] : []));
  // down, a little beside the second line
  down(world, 1, x + 1.7 * unit, y + 1.1 * unit);
  for (let v = 1.1; v < 3.9; v += 0.1) move(world, 1, x + (1.7 - 0.1 * v) * unit, y + v * unit);
  up(world, 1);
  const cells = [1, 2, 3].map((row) => row * columns + 2);
  expect(planted()).toEqual(cells.map((cell) => [cell, 8]));
  grow(
    world,
    table.ways.map((open, n) => (cells.includes(n) ? open & ~8 : open)),
    cells[0],
    8,
    false,
  );
  planted();
  down(world, 1, x + 2.05 * unit, y + 1.5 * unit);
  up(world, 1);
  expect(planted()).toEqual([[cells[0], 8]]);
});

test.each(KINDS.filter((kind) => kind !== 'bare'))(
  'whatever a hand does in "%s", the way that is told has no gaps, and the hat comes to rest',
  (kind) => {
    for (let n = 0; n < 6; n++) {
      const rand = rng(hashSeed(`hand:${n}`));
      const { world, table } = begin(kind, ROOMS[0], n);
      let now = table;
      const hear = (events: MazeEvent[]) => {
        for (const event of events) {
          const told =
            event.what === 'walked' ? (['walk', ...event.cells] as const) : event.what === 'leaps' ? (['leap'] as const) : undefined;
          if (!told) continue;
          const next = MAZE.after(now, told);
          if (!next) throw new Error(`From ${now.at} this can't be: ${JSON.stringify(event)}.`);
          now = next;
        }
      };
      // into each dead end, and about wildly
      for (const { cell } of table.finds) {
        const route = table.gate === undefined ? routeTo(now, now.at, cell) : [];
        if (route.length && !now.leapt) hear(draw(world, [now.at, ...route]));
        let { x, y } = world;
        down(world, 1, x, y);
        for (let k = 0; k < 12 && !now.leapt; k++) {
          x += (rand() - 0.5) * (k % 4 ? 60 : 300);
          y += (rand() - 0.5) * (k % 4 ? 60 : 300);
          move(world, 1, x, y);
          hear(live(world, stepWorld, 0.05 + 0.2 * rand()));
        }
        up(world, 1);
        hear(live(world, stepWorld, 0.3 * rand()));
      }
      hear(settle(world, stepWorld, resting, 60));
      if (!now.leapt) expect(world.cell).toBe(now.at);
    }
  },
);
