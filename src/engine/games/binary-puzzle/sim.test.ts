import { rng } from '@/kit/numbers/random';
import { settle } from '../../shared/stage/live.testing';
import { conclude } from '../../shared/thinking/think';
import { GRADES, makePuzzle, NONE } from './maker';
import { balanceOf, layBoard, middleOf } from './places';
import { type BinaryEvent, leave, newWorld, paint, resting, rideAway, stepWorld, touch } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 632 },
  { width: 412, height: 915, top: 56, bottom: 891 },
  { width: 1280, height: 800, top: 56, bottom: 800 },
];

describe.each(ROOMS)('in a window of $width × $height', (room) => {
  test.each(GRADES)('a board of the grade "%s" is filled with taps, falls silent, and rides away', (grade) => {
    const { side, given, solution } = conclude(makePuzzle(rng(5), grade));
    const places = layBoard(room, side);
    const { cell, toolsTop } = places;
    expect(balanceOf(places, 0).x + cell / 2).toBeLessThanOrEqual(room.width + 1);
    expect(balanceOf(places, side).y + 0.4 * cell).toBeLessThanOrEqual(toolsTop + 1);
    expect(toolsTop + 60).toBeLessThanOrEqual(room.bottom);

    const world = newWorld(places, { given, cells: given }, false);
    const heard: BinaryEvent[] = [];
    solution.forEach((is, at) => {
      const { x, y } = middleOf(places, at);
      for (let tap = 0; given[at] === NONE && tap <= is; tap++) {
        touch(world, 1, x, y);
        leave(world, 1);
      }
      heard.push(...world.events);
      world.events = [];
    });
    heard.push(...settle(world, stepWorld, resting));
    expect(world.cells.map(({ is }) => is)).toEqual(solution);
    expect(world.beams.every(({ level }) => level)).toBe(true);
    for (const n of [0, 1]) {
      const riding = newWorld(places, { given, cells: solution }, false);
      rideAway(riding, n);
      expect(riding.riders).toHaveLength((side * side) / 2);
      expect(settle(riding, stepWorld, resting, 20).at(-1)).toMatchObject({ what: 'gone' });
      expect(riding.empty).toBe(true);
    }
  });
});

test.each([30, 60, 120])(
  'at %i steps a second a stroke keeps to its row, passes over what lies there, and beams come to rest alike',
  (rate) => {
    const places = layBoard(ROOMS[0], 6);
    const given = Array.from({ length: 36 }, (_, cell) => (cell === 2 ? 1 : NONE));
    const world = newWorld(places, { given, cells: given }, false);
    const [from, to] = [middleOf(places, 0), middleOf(places, 10)]; // a row too low
    touch(world, 1, from.x, from.y);
    paint(world, 1, to.x, from.y);
    paint(world, 1, to.x, to.y);
    leave(world, 1);
    expect(world.events.at(-1)).toEqual({ what: 'laid', cells: [0, 1, 3, 4], is: 0 });
    settle(world, stepWorld, resting, 20, rate);
    expect(world.beams[0].lean.at).toBe(world.beams[0].aim);
    expect(world.beams[0].aim).toBeLessThan(-10);
    expect(world.beams[8].aim).toBeGreaterThan(0);
  },
);

test('on a small phone the second tap may land beside the first, and the rim of what is given belongs to its neighbour', () => {
  const places = layBoard(ROOMS[0], 10);
  const given = Array.from({ length: 100 }, (_, cell) => (cell === 44 ? 1 : NONE));
  const world = newWorld(places, { given, cells: given }, false);
  const tap = (at: number, right: number) => {
    const { x, y } = middleOf(places, at);
    touch(world, 1, x + right * places.cell, y);
    leave(world, 1);
  };
  tap(11, 0);
  tap(11, 0.6);
  expect([world.cells[11].is, world.cells[12].is]).toEqual([1, NONE]);
  tap(44, 0.4);
  expect([world.cells[44].is, world.cells[45].is]).toEqual([1, 0]);
});
