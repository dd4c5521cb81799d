import { live, settle } from '../../shared/stage/live.testing';
import { type Board, NONOGRAM } from './game';
import { layBoard, type Places } from './places';
import { HOURS, leaveBoard, moveOnBoard, newWorld, resting, stepWorld, take, touchBoard, type World } from './sim';
import { settle as settleVillage } from './village';

const ROOMS = [
  { width: 360, height: 640, top: 52, bottom: 640, still: false },
  { width: 412, height: 915, top: 90, bottom: 890, still: false },
];
function worldOf(find: number, room = ROOMS[0]) {
  const { side, clues, goal, cells, snails } = NONOGRAM.begin({ find, snails: [4] }) as Board;
  const places = layBoard(room, side, 4);
  return newWorld({ side, clues, goal, cells, snails, done: false, ...settleVillage([], find) }, places, room.still);
}

/** A finger from one square to another. */
function draw(world: World, from: readonly [number, number], to: readonly [number, number]) {
  const at = ({ x, y, cell }: Places, [column, row]: readonly [number, number]) =>
    [x + (column + 0.5) * cell, y + (row + 0.5) * cell] as const;
  touchBoard(world, 1, ...at(world.places, from));
  moveOnBoard(world, 1, ...at(world.places, to));
  leaveBoard(world, 1);
}
const filled = ({ squares }: World) => squares.flatMap(({ is }, n) => (is === 1 ? [n] : []));

test.each(ROOMS)('a quick crooked stroke fills its row and nothing else, at $width', (room) => {
  const world = worldOf(2, room);
  draw(world, [2, 3], [7, 4]);
  expect(filled(world)).toEqual([32, 33, 34, 35, 36, 37]);
  draw(world, [4, 3], [4, 3]); // a tap on a full square makes a pin
  draw(world, [4, 3], [4, 6]); // and pins go on from a pin
  expect([3, 4, 5, 6].map((row) => world.squares[10 * row + 4].is)).toEqual([2, 2, 2, 2]);
  expect(world.events.filter(({ what }) => what === 'stroke')).toHaveLength(3);
  const { board, frieze, toolsTop } = world.places;
  expect(board.y).toBeGreaterThanOrEqual(room.top);
  expect(board.y + board.side).toBeLessThan(frieze.y);
  expect(frieze.y).toBeLessThan(toolsTop);
});

test('a stroke drawn back is shorter; back where it began it may move to the next row', () => {
  const world = worldOf(2);
  const { x, y, cell } = world.places;
  const at = (column: number, row: number) => [x + (column + 0.5) * cell, y + (row + 0.5) * cell] as const;
  touchBoard(world, 1, ...at(2, 3));
  moveOnBoard(world, 1, ...at(7, 3));
  moveOnBoard(world, 1, ...at(5, 3));
  expect(filled(world)).toEqual([32, 33, 34, 35]);
  moveOnBoard(world, 1, ...at(2, 3));
  moveOnBoard(world, 1, ...at(2, 4));
  moveOnBoard(world, 1, ...at(4, 4));
  leaveBoard(world, 1);
  expect(filled(world)).toEqual([42, 43, 44]);
  expect(world.events.filter(({ what }) => what === 'stroke')).toEqual([{ what: 'stroke', is: 1, squares: [42, 43, 44] }]);
});

test.each([30, 60, 120])('the last square begins the end, which comes to rest, at %i steps a second', (rate) => {
  const world = worldOf(1);
  take(world, world.goal.map(Number));
  expect(world.done).toBe(0);
  const events = live(world, stepWorld, HOURS.home + 0.2, { rate }).map(({ what }) => what);
  expect(events.filter((what) => ['melt', 'splash', 'home', 'snail'].includes(what))).toEqual(['melt', 'snail', 'splash', 'home']);
  settle(world, stepWorld, resting, 30, rate);
  expect(world.squares.every(({ height, x, y }) => !height && !x && !y)).toBe(true);
});
