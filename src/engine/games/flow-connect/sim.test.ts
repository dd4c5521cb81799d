import { live, settle } from '../../shared/stage/live.testing';
import { conclude } from '../../shared/thinking/think';
import { layFlow } from './art';
import { FLOW, type Table } from './game';
import { HANDS, step } from './hands';
import { makeBoard } from './maker';
import { worldOf } from './show';
import { type Flow, middle } from './sim';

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
    return [snaps, world.tubes.length];
  });
  expect(ends).toEqual(ends.map(() => [board.ways.length, 0]));
});
