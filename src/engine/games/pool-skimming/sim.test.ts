import { live, settle } from '../../shared/stage/live.testing';
import { beyond, layPool } from './places';
import { POOLS } from './pools';
import { helpPool, leavePool, movePool, openPool, resting, stepPool, touchPool } from './sim';
import { FIRST, type Kept, type PoolEvent, type World } from './world';

const ROOMS = [
  { width: 412, height: 915, top: 60, bottom: 899, still: false },
  { width: 360, height: 640, top: 60, bottom: 624, still: false },
  { width: 900, height: 600, top: 60, bottom: 590, still: false },
];
const open = (kept: Partial<Kept> = {}, room = ROOMS[0]) => openPool({ ...FIRST, ...kept }, layPool(room, kept.round ?? 0));

/** Leads the net to a place in the pool at so many points a second, and lifts it. */
function scoop(world: World, x: number, y: number, { speed = 60, rate = 60 } = {}) {
  const { pool } = world.place;
  const way = speed > 300 ? 200 : 60;
  const seconds = way / speed + 0.6;
  const at = (time: number) => pool.y + y + 44 - Math.max(0, way - speed * Math.max(0, time - 0.6));
  touchPool(world, 1, pool.x + x, at(0));
  const events = live(world, stepPool, seconds, { rate, each: (time) => movePool(world, 1, pool.x + x, at(time)) });
  leavePool(world, 1);
  return [...events, ...live(world, stepPool, 1.6, { rate })];
}

const onWater = ({ leaves }: World) => leaves.filter(({ where }) => where === 'water');

test('a slow net gets its leaf, a quick one shoves it off, at any number of frames', () => {
  for (const rate of [30, 60, 120]) {
    for (const [speed, caught] of [
      [60, true],
      [900, false],
    ] as const) {
      const world = open();
      const leaf = world.leaves[5];
      scoop(world, leaf.x, leaf.y, { speed, rate });
      expect(leaf.where !== 'water').toBe(caught);
    }
  }
});

test('a tap is a scoop, and what is lifted is kept', () => {
  const world = open();
  const { pool } = world.place;
  const leaf = world.leaves[5];
  touchPool(world, 1, pool.x + leaf.x, pool.y + leaf.y);
  leavePool(world, 1);
  const events = live(world, stepPool, 3);
  const lift = events.find((event) => event.what === 'lift');
  expect(lift).toMatchObject({ count: 1 });
  const again = open(lift && 'kept' in lift ? lift.kept : {}, ROOMS[1]);
  expect(onWater(again)).toHaveLength(onWater(world).length);
  for (const lies of [['x'], 7, null]) expect(onWater(open({ lies: lies as unknown as [] }))).toHaveLength(10);
});

test('a thumb in no hurry catches something, and one that hurries is told why not', () => {
  for (const [speed, what] of [
    [320, 'lift'],
    [900, 'torn'],
  ] as const) {
    const world = open();
    const leaf = world.leaves[5];
    const events = scoop(world, leaf.x, leaf.y, { speed });
    expect(events.map((event) => event.what)).toContain(what);
    expect(leaf.where !== 'water').toBe(what === 'lift');
  }
});

test.each([
  { how: 'a quick net stirs it up', speed: 700, lifts: 4 },
  { how: 'a slow one is lifted above it again and again', speed: 60, lifts: 5 },
])('a leaf on the floor comes up where $how', ({ speed, lifts }) => {
  const world = open({ round: 2 });
  const leaf = world.leaves.find(({ deep }) => deep > 0);
  const events: PoolEvent[] = [];
  for (let n = 0; n < lifts; n++) events.push(...scoop(world, leaf?.x ?? 0, leaf?.y ?? 0, { speed }));
  expect(events.map(({ what }) => what)).toContain('rises');
});

test('leaves that have not fallen yet are there after a reload', () => {
  const world = open({ round: 6 });
  helpPool(world);
  const lift = live(world, stepPool, 3).find((event) => event.what === 'lift');
  const kept = lift && 'kept' in lift ? lift.kept : {};
  const again = open({ round: 6, ...kept });
  const hang = ({ leaves }: World) => leaves.filter(({ where }) => where === 'air').length;
  expect(hang(world)).toBeGreaterThan(8);
  expect(hang(again)).toBeGreaterThanOrEqual(hang(world));
});

test.each(POOLS.map((pool, round) => ({ round, guest: pool.guest })))('pool $round is cleared, and then comes: $guest', ({ round }) => {
  const world = open({ round }, { ...ROOMS[round % 3], still: round % 4 === 3 });
  const events: PoolEvent[] = [];
  for (let n = 0; n < 90 && world.clear < 0; n++) {
    helpPool(world);
    events.push(...live(world, stepPool, 2.6));
    for (const { x, y } of onWater(world)) expect(beyond(world.place, x, y)).toBeLessThan(-5);
  }
  events.push(...settle(world, stepPool, resting, 90));
  expect(events.filter(({ what }) => what === 'stands')).toHaveLength(1);
  expect(onWater(world)).toHaveLength(0);
  expect(beyond(world.place, world.guest.x, world.guest.y)).toBeLessThan(-20);
});
