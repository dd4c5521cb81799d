import { live, settle } from '../../shared/stage/live.testing';
import { WAX } from './game';
import { HANDS, stepHand } from './hands';
import { LOW } from './looks';
import { placeBoard } from './place';
import { after, type Table } from './rules';
import { newWorld, take } from './show';
import { stepWax } from './sim';
import { DROPS_IN_LAYER, type World } from './world';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 640, still: false },
  { width: 412, height: 915, top: 56, bottom: 891, still: false },
];
const step = (world: World, dt: number) => {
  stepHand(world, dt);
  stepWax(world, dt);
};
const first = WAX.make('wax', 0, '') as Table;

test.each(ROOMS)('a piece is carried to its gap, and its line melts into the candle, at %o', (room) => {
  const place = placeBoard(room);
  const heights = [30, 60, 120].map((rate) => {
    const world = newWorld(first, place, false, false);
    const { x, z } = place.tray[0];
    const at = (column: number, row: number) => [place.x + column * place.cell, place.y + row * LOW * place.cell] as const;
    HANDS.down(world, 1, ...at(x, z));
    live(world, step, 1, {
      rate,
      each: (seconds) => HANDS.move(world, 1, ...at(x + (0 - x) * Math.min(1, 2 * seconds), z + (5.5 - z) * Math.min(1, 2 * seconds))),
    });
    HANDS.up(world, 1);
    expect(world.events).toEqual([{ what: 'laid', which: 0, cells: [59, 60] }]);
    world.events = [];
    take(world, {
      how: 'lay',
      whole: false,
      which: 0,
      seat: [59, 60],
      wax: 3,
      lines: [[56, 57, 58, 59, 60, 61, 62, 63]],
      layers: after(first, ['lay', 0, 59])?.candle ?? [],
      pressed: [],
    });
    const events = settle(world, step, HANDS.resting, 30, rate);
    expect(events.filter(({ what }) => what === 'drop')).toHaveLength(DROPS_IN_LAYER);
    expect(world.candle).toEqual(after(first, ['lay', 0, 59])?.candle);
    return world.board.filter(Boolean).length;
  });
  expect(heights).toEqual([3, 3, 3]);
});

test('a careless hand leaves all in its place, and a resting finger melts a block', () => {
  const [room] = ROOMS;
  const place = placeBoard(room);
  const world = newWorld(first, place, false, false);
  let wild = 1;
  const next = () => {
    wild = (wild * 16807) % 2147483647;
    return wild / 2147483647;
  };
  for (let n = 0; n < 60; n++) {
    HANDS.down(world, n, next() * room.width, next() * room.height);
    live(world, step, 0.2, { each: () => HANDS.move(world, n, next() * room.width, next() * room.height) });
    HANDS.up(world, n);
  }
  settle(world, step, HANDS.resting);
  for (const piece of world.tray)
    if (piece) expect([piece.x, piece.z].map(Math.round)).toEqual([piece.home.x, piece.home.z].map(Math.round));

  const warm = newWorld(first, place, false, false);
  HANDS.down(warm, 1, place.x - 3.5 * place.cell, place.y + 3.5 * LOW * place.cell);
  expect(live(warm, step, 1.2)).toContainEqual({ what: 'soft', cell: 56 });
});

test.each([1, 3])('the flame comes soon after %i last lines', (count) => {
  const [room] = ROOMS;
  const board = first.board.map((_, cell) => (cell >= 64 - 8 * count ? 0 : -1));
  const world = newWorld({ ...first, board, candle: Array(11).fill(0) }, placeBoard(room), false, false);
  const lines = Array.from({ length: count }, (_, n) => Array.from({ length: 8 }, (__, i) => 56 - 8 * n + i));
  take(world, { how: 'lay', whole: true, which: 0, seat: [], wax: 0, lines, layers: Array(12).fill(0), pressed: [] });
  let seconds = 0;
  for (; !world.lit && seconds < 30; seconds += 1 / 60) step(world, 1 / 60);
  expect(seconds).toBeLessThan(6.5);
});

test('the next candle burns too, after the last one was taken away with its flame', () => {
  const world = newWorld({ ...first, candle: Array(12).fill(0) }, placeBoard(ROOMS[0]), false, true);
  const { board, pool, flowers, pressed } = first;
  take(world, { how: 'show', board, candle: [], pool, flowers, pressed, tall: 12, tray: [], fresh: true });
  live(world, step, 8);
  expect(world.lit).toBe(false);
  world.candle = Array(11).fill(0);
  world.board = world.board.map((_, cell) => (cell >= 56 ? { wax: 0, flower: false, lift: 0, speed: 0 } : undefined));
  const line = Array.from({ length: 8 }, (_, i) => 56 + i);
  take(world, { how: 'lay', whole: true, which: 0, seat: [], wax: 0, lines: [line], layers: Array(12).fill(0), pressed: [] });
  expect(live(world, step, 8)).toContainEqual({ what: 'lit' });
});

test('of a figure that is two blocks thick the upper ones melt first, on the table and on the board', () => {
  const board = first.board.map((_, cell) => (cell >= 56 && cell < 63 ? 3 : -1));
  const table: Table = { ...first, board, thick: [56, 57, 58], tray: [{ shape: 0, turn: 0, wax: 0 }, null, null] };
  const place = placeBoard(ROOMS[0]);
  const world = newWorld(table, place, false, false);
  const now = after(table, ['lay', 0, 63]) as Table;
  expect(now.board.flatMap((wax, cell) => (wax < 0 ? [] : [cell]))).toEqual([56, 57, 58]);
  expect([now.thick, now.candle, WAX.begin(now)]).toEqual([[], [3], now]);
  const line = board.flatMap((_, cell) => (cell >= 56 ? [cell] : []));
  take(world, { how: 'lay', whole: false, which: 0, seat: [63], wax: 0, lines: [line], layers: [3], pressed: [] });
  settle(world, step, HANDS.resting);
  expect(world.board.flatMap((block, cell) => (block ? [cell] : []))).toEqual([56, 57, 58]);
  expect(world.candle).toEqual([3]);
});
