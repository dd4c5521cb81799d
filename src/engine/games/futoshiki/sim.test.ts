/*
 * Plays the simulation through touches, as a finger would, and checks the houses, arrows, events
 * and marbles that come of it. Positions are taken from the same layout functions that the game
 * uses, so the tests hold for different windows. `settle` and `live` move the world on between
 * touches and hand back the events that came up. A house has to be touched at its roof, which lies
 * `floor` higher on the screen for each floor it has.
 */
import { rng } from '@/kit/numbers/random';
import { live, settle } from '../../shared/stage/live.testing';
import { conclude } from '../../shared/thinking/think';
import { GRADES, makePuzzle } from './maker';
import { layTown, middleOf, streetOf, tagOf } from './places';
import { longestRun, wayDown } from './run';
import { finish, leave, newWorld, pull, resting, setMarble, stepWorld, touch } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 632 },
  { width: 412, height: 915, top: 56, bottom: 891 },
  { width: 1280, height: 800, top: 56, bottom: 800 },
];

describe.each(ROOMS)('in a window of $width × $height', (room) => {
  test.each(GRADES)('a town of the grade "%s" is pulled up, and a marble comes down from each roof', (grade) => {
    const { side, given, arrows, solution } = conclude(makePuzzle(rng(5), grade));
    const places = layTown(room, side);
    expect(places.x).toBeGreaterThan(0);
    // The tallest house rises `side * floor`, which is 0.42 of a pitch at any size of town.
    expect(places.y - side * places.floor - 0.3 * places.pitch).toBeGreaterThan(room.top - 20);
    // Marbles lie at `side + 0.46` pitches, so the tools have to begin below that.
    expect(places.y + (side + 0.6) * places.pitch).toBeLessThanOrEqual(places.toolsTop + 1);
    expect(places.toolsTop + 60).toBeLessThanOrEqual(room.bottom);

    const world = newWorld(places, { given, cells: given, notes: given.map(() => 0), arrows }, false);
    // From the front to the back, so that no house hides the plot that is meant.
    for (let at = side * side - 1; at >= 0; at--) {
      const { x, y } = middleOf(places, at);
      // A given house is touched at its roof, an empty plot in its middle.
      const low = given[at] ? y - given[at] * places.floor : y;
      touch(world, 1, x, low);
      // Ten small steps add up to 0.3 of a pitch for each floor wanted: 0.9 for a house of three.
      // Given houses are pulled as well and must not change.
      for (let step = 1; step <= 10; step++) pull(world, 1, x, low - 0.03 * places.pitch * solution[at] * step);
      leave(world, 1);
    }
    settle(world, stepWorld, resting);
    expect(world.houses.map(({ height }) => height)).toEqual(solution);
    // At 1 an arrow lies down fully. All of them must, since the finished town obeys each one.
    expect(world.arrows.every(({ down }) => down.at === 1)).toBe(true);
    finish(world, false);
    live(world, stepWorld, 3);
    const runs = solution.map((_, at) => {
      const { x, y } = middleOf(places, at);
      touch(world, 1, x, y - solution[at] * places.floor);
      leave(world, 1);
      // Settling before the next touch means that one marble is followed at a time.
      const { n } = settle(world, stepWorld, resting).find(({ what }) => what === 'street') as { n: number };
      // The way includes the roof it starts from, so a marble set on a house with no lower
      // neighbour still counts 1.
      expect(n).toBe(wayDown(side, solution, at).length);
      return n;
    });
    expect(Math.max(...runs)).toBe(longestRun(side, solution));
  });
});

test.each([30, 60, 120])('at %i steps a second houses come to rest alike, and a given one stays', (rate) => {
  const places = layTown(ROOMS[0], 4);
  // Plot 0 has three floors and the other fifteen are empty, so one floor on plot 1 is enough to
  // obey the arrow.
  const given = [3, ...Array<number>(15).fill(0)];
  const world = newWorld(places, { given, cells: given, notes: given.map(() => 0), arrows: [[0, 1]] }, false);
  const { x, y } = middleOf(places, 1);
  touch(world, 1, x, y);
  leave(world, 1);
  // The event is there as soon as the finger leaves, before the world has taken a step.
  expect(world.events.at(-1)).toEqual({ what: 'built', cell: 1, floors: 1 });
  const first = middleOf(places, 0);
  touch(world, 1, first.x, first.y - 3 * places.floor);
  // A long pull on the given house, which must still have its three floors in the end.
  pull(world, 1, first.x, first.y - 200);
  leave(world, 1);
  settle(world, stepWorld, resting, 10, rate);
  expect(world.houses.slice(0, 2).map(({ height }) => height)).toEqual([3, 1]);
  expect(world.arrows[0].down.at).toBe(1);
});

test('who holds an empty plot sees its heights and can cross them out, and builds nothing', () => {
  const places = layTown(ROOMS[0], 4);
  const none = Array<number>(16).fill(0);
  const world = newWorld(places, { given: none, cells: none, notes: none, arrows: [] }, false);
  const { x, y } = middleOf(places, 5);
  touch(world, 1, x, y);
  // The finger rests without moving: the hold gives a look at plot 5, and leaving afterwards
  // builds nothing.
  expect(live(world, stepWorld, 0.6)).toEqual([{ what: 'look', n: 5 }]);
  leave(world, 1);
  const tag = tagOf(places, 5, 4);
  // Heights stand side by side from 1 on, so 2.5 sizes after the edge is the middle of the third:
  // 6 + 2.5 * 44 = 116 from the left of the tag.
  touch(world, 1, tag.x + tag.edge + 2.5 * tag.size, tag.y + tag.high / 2);
  leave(world, 1);
  expect(live(world, stepWorld, 0.1)).toEqual([{ what: 'crossed', cell: 5, floors: 3 }]);
  expect(world.houses[5].floors).toBe(0);
  // A tap elsewhere puts them away.
  touch(world, 1, places.x, places.y);
  leave(world, 1);
  // The tap lands on the corner of plot 0, so it closes the heights and also builds a floor there.
  expect(world).toMatchObject({ open: -1, houses: { 0: { floors: 1 } } });
});

test('each town before leaves a marble: as many roll at once, and one that is down rolls again', () => {
  const cells = [1, 2, 3, 4, 2, 3, 4, 1, 3, 4, 1, 2, 4, 1, 2, 3];
  const world = newWorld(layTown(ROOMS[0], 4), { given: cells, cells, notes: [], arrows: [] }, false);
  // Two marbles from before and this town's own make three.
  world.marbles = 2;
  finish(world, true);
  // Four roofs are asked for, one more than there are marbles, so the number rolled must stay at
  // three.
  for (const at of [3, 6, 9, 12]) setMarble(world, at);
  expect(world.rolled).toHaveLength(3);
  const down = () => settle(world, stepWorld, resting).flatMap((event) => (event.what === 'street' ? [event.rolling] : []));
  // `rolling` tells whether others are still on their way, so only the last to come down gives
  // false.
  expect(down()).toEqual([true, true, false]);
  setMarble(world, 12);
  expect(world.rolled).toHaveLength(3);
  expect(down()).toEqual([false]);
});

test('a marble is carried from the street onto a roof; tapped, it jumps onto the house before it', () => {
  const cells = [1, 2, 3, 4, 2, 3, 4, 1, 3, 4, 1, 2, 4, 1, 2, 3];
  const places = layTown(ROOMS[0], 4);
  const world = newWorld(places, { given: cells, cells, notes: [], arrows: [] }, false);
  finish(world, true);
  // Plot 12 is the left one in the front row, and the marble lies on the street before it.
  const street = { x: middleOf(places, 12).x, y: places.y + streetOf(4) * places.pitch };
  const from = (carryTo?: number) => {
    touch(world, 1, street.x, street.y);
    // The finger has to reach the roof, so the point is raised by the floors of that house.
    if (carryTo !== undefined) pull(world, 1, middleOf(places, carryTo).x, middleOf(places, carryTo).y - cells[carryTo] * places.floor);
    leave(world, 1);
    const set = world.rolled[0].way[0];
    settle(world, stepWorld, resting);
    return set;
  };
  // From plot 6 the marble runs over 6, 5, 4 and 0, with heights 4, 3, 2, 1. It ends in the left
  // column, where the second touch looks for it.
  expect([from(6), from()]).toEqual([6, 12]);
});
