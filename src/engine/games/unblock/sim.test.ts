import { live, settle } from '../../shared/stage/live.testing';
import type { Room } from '../../shared/stage/room';
import { type Table, UNBLOCK } from './game';
import { layUnblock } from './places';
import { drag, follow, layNight, newUnblock, release, resting, stepUnblock, take, type Unblock } from './sim';

/** A marble over the row that leads out, and a long block under it; the second box has only the block. */
const NIGHT = ['...o........RR.............AAA......2', '............RR.............AAA......1'];
const start = UNBLOCK.begin(NIGHT) as Table;
const SMALL: Room = { width: 360, height: 640, top: 60, bottom: 620, still: false };
const WIDE: Room = { width: 900, height: 620, top: 60, bottom: 600, still: false };

/** A finger that goes from one cell to another in so many seconds, and lets go. */
function push(world: Unblock, from: readonly [number, number], to: readonly [number, number], seconds: number, rate = 60) {
  const { x, y, cell } = world.place;
  const at = (column: number, row: number) => [x + (column + 0.5) * cell, y + (row + 0.4) * cell] as const;
  take(world, 1, ...at(...from));
  const events = live(world, stepUnblock, seconds, {
    rate,
    each: (now) => {
      const share = Math.min(1, (now + 1 / rate) / seconds);
      drag(world, 1, ...at(from[0] + (to[0] - from[0]) * share, from[1] + (to[1] - from[1]) * share));
    },
  });
  release(world, 1);
  return [...events, ...settle(world, stepUnblock, resting, 60, rate)];
}

describe.each([
  ['small', SMALL],
  ['wide', WIDE],
])('in a %s window', (_, room) => {
  test('a block goes along its line only, the marble round a corner, and the red one through both boxes into the drawer', () => {
    const world = newUnblock(layUnblock(room), start, [], room.still);
    const told = (events: ReturnType<typeof push>) => events.flatMap((event) => (event.what === 'push' ? [[event.n, event.to]] : []));
    expect(told(push(world, [4, 4], [3, 1], 0.5))).toEqual([[2, 26]]);
    expect(told(push(world, [3, 0], [3, 1], 0.4))).toEqual([[0, 9]]);
    const out = push(world, [0, 2], [5, 2], 0.4);
    expect(told(out)).toEqual([[1, 36]]);
    expect(world.box).toBe(1);
    const end = push(world, [0, 2], [5, 2], 0.4);
    expect(end.find(({ what }) => what === 'stands')).toMatchObject({ drawer: [{ nails: 0 }] });
    expect(world.drawer[0].x).toBeGreaterThan(8);
  });
});

test.each([30, 60, 120])('ice slips out of the hand and slides until something stops it, at %i steps a second', (rate) => {
  const world = newUnblock(layUnblock(SMALL), UNBLOCK.begin(['...a.....a..RR..................BBB.2']) as Table, [], false);
  const told = push(world, [3, 0], [3, 0.7], 0.3, rate).filter(({ what }) => what === 'push');
  expect(told).toEqual([{ what: 'push', n: 0, to: 21 }]);
  expect(world.boxes[0][0]).toMatchObject({ y: 3, speed: 0 });
});

test('it goes alike at any rate, and knocks as hard as one pushes', () => {
  const hardest = (seconds: number, rate: number) => {
    const world = newUnblock(layUnblock(SMALL), start, [], false);
    const events = push(world, [4, 4], [0, 4], seconds, rate);
    expect(world.boxes[0][2]).toMatchObject({ x: 0, home: 0, speed: 0 });
    return Math.max(...events.map((event) => (event.what === 'knock' ? event.hard : 0)));
  };
  const [slow, ...others] = [30, 60, 120].map((rate) => hardest(1.2, rate));
  for (const other of others) expect(other).toBeCloseTo(slow, 1);
  expect(hardest(0.15, 60)).toBeGreaterThan(slow + 0.1);
});

test('what is taken back lies there at once, also while the red block is on its way', () => {
  const world = newUnblock(layUnblock(SMALL), start, [], false);
  const moved = UNBLOCK.after(start, [2, 26]) as Table;
  follow(world, moved, layNight(moved));
  settle(world, stepUnblock, resting);
  expect(world.boxes[0][2].x).toBe(2);
  take(world, 1, world.place.x + 10, world.place.y + 2.4 * world.place.cell);
  drag(world, 1, world.place.x + 900, world.place.y + 2.4 * world.place.cell);
  live(world, stepUnblock, 0.6);
  follow(world, start, layNight(start));
  settle(world, stepUnblock, resting);
  expect([world.box, world.red.x, world.boxes[0][2].x]).toEqual([0, 0, 3]);
});

test('without motion all is where it belongs after one step', () => {
  const world = newUnblock(layUnblock(SMALL), UNBLOCK.begin([NIGHT[1]]) as Table, [], true);
  follow(world, UNBLOCK.after(UNBLOCK.begin([NIGHT[1]]) as Table, [0, 36]) as Table, []);
  live(world, stepUnblock, 0.1);
  expect(world).toMatchObject({ box: 1, open: 1, stood: true, motes: [] });
});
