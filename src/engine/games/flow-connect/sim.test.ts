import { live, settle } from '../../shared/stage/live.testing';
import { conclude } from '../../shared/thinking/think';
import { layFlow } from './art';
import { FLOW, type Table } from './game';
import { HANDS, step } from './hands';
import { makeBoard } from './maker';
import { worldOf } from './show';
import { type Flow, middle } from './sim';
import { FIGURES, figureOf, trackOf, WALKS } from './walk';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 640, still: false },
  { width: 412, height: 915, top: 56, bottom: 891, still: false },
];

const at = ({ place, size }: Flow, cell: number) => {
  const { x, y } = middle(size, cell);
  return [place.x + x * place.cell, place.y + y * place.cell] as const;
};

test.each(ROOMS)('tubes fill the board under a finger, and are pulled off onto the table, at %o', (room) => {
  const board = conclude(makeBoard('six', 5));
  const ends = [30, 60, 120].map((rate) => {
    const world = worldOf(FLOW.begin(board) as Table, layFlow(room, board.size), room, false);
    for (const way of board.ways) {
      HANDS.down(world, 1, ...at(world, way[0]));
      for (const cell of way) {
        HANDS.move(world, 1, ...at(world, cell));
        live(world, step, 1 / 30, { rate });
      }
      HANDS.up(world, 1);
    }
    expect(world.events.map(({ what }) => what)).toEqual(['full', 'drawn']);
    settle(world, step, HANDS.resting, 20, rate);
    let snaps = 0;
    for (const way of board.ways) {
      const [x, y] = at(world, way[0]);
      HANDS.down(world, 1, x, y);
      const each = (seconds: number) =>
        HANDS.move(world, 1, x + (0.5 * room.width - x) * Math.min(1, seconds), y + (world.place.toolsTop - 30 - y) * Math.min(1, seconds));
      snaps += live(world, step, 2.5, { rate, each }).filter(({ what }) => what === 'snap').length;
      HANDS.up(world, 1);
    }
    settle(world, step, HANDS.resting, 30, rate);
    for (const { x, y } of world.ropes) {
      expect(Math.min(...x)).toBeGreaterThanOrEqual(world.room.left);
      expect(Math.max(...y)).toBeLessThanOrEqual(world.room.bottom);
    }
    // then they walk over the bare board, and sleep there
    expect(world.walk).toBe(WALKS);
    for (const { x, y } of world.ropes) for (const at of [...x, ...y]) expect(Math.abs(at - world.size / 2)).toBeLessThan(world.size / 2);
    return [snaps, world.tubes.length];
  });
  expect(ends).toEqual(ends.map(() => [board.ways.length, 0]));
});

test('half off is enough: let go, a tube follows by itself, and lies above the tools', () => {
  const [room] = ROOMS;
  const board = conclude(makeBoard('five', 5));
  const table = { ...(FLOW.begin(board) as Table), tubes: board.ways };
  const world = worldOf(table, layFlow(room, board.size), room, false);
  const way = board.ways.reduce((a, b) => (b.length > a.length ? b : a));
  const [x, y] = at(world, way[0]);
  HANDS.down(world, 1, x, y);
  const each = (seconds: number) => HANDS.move(world, 1, x + 200 * seconds * (x < 180 ? 1 : -1), y + (600 - y) * Math.min(1, 2 * seconds));
  const pulled = live(world, step, 0.7, { each }).map(({ what }) => what);
  HANDS.up(world, 1);
  const after = settle(world, step, HANDS.resting, 20).map(({ what }) => what);
  expect([...pulled, ...after].filter((what) => what === 'snap')).toHaveLength(1);
  const { place, ropes } = world;
  expect(place.y + Math.max(...ropes[0].y) * place.cell).toBeLessThan(place.toolsTop);
});

test('each size has a figure of its own to walk, on which no ball leaves the board', () => {
  expect([5, 6, 7, 8, 9].map((size) => figureOf(size, 0))).toEqual(FIGURES);
  expect([0, 1, 2, 3].map((n) => figureOf(7, n))).toEqual(['heart', 'drop', 'ring', 'heart']);
  for (let size = 5; size <= 9; size++) {
    for (let n = 0; n < 5; n++) {
      const { x, y } = trackOf(size, figureOf(size, n));
      expect(Math.min(...x, ...y)).toBeGreaterThan(0.5);
      expect(Math.max(...x, ...y)).toBeLessThan(size - 0.5);
    }
  }
});
