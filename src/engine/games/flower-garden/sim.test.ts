import { live, settle } from '../../shared/stage/live.testing';
import { dreamOfBee, MOST, sendBee, wake } from './bee';
import { leaveGarden, moveInGarden, pickLast, sowBlindly, touchGarden } from './hands';
import { BARE, type Grown, grownNow, readGarden } from './kept';
import { LAWN } from './looks';
import { type Garden, leanIn, poseOf, sizeOf } from './meadow';
import { moleComes, tickleMole } from './mole';
import { placeGarden } from './place';
import { resting, stepGarden } from './sim';

const TALL = { width: 412, height: 915, top: 100, bottom: 903, still: false };
const SMALL = { width: 360, height: 640, top: 73, bottom: 628, still: false };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580, still: false };

const garden = (grown: Partial<Grown> = {}, room = TALL) => readGarden({ ...BARE, ...grown }, placeGarden(room));

/** A finger from one place to another, in points from the middle of the lawn. */
function stroke(world: Garden, from: readonly [number, number], to: readonly [number, number], seconds: number, rate = 60) {
  const at = (x: number, y: number) => [world.place.x + x * world.place.scale, world.place.y + y * world.place.scale] as const;
  touchGarden(world, 1, ...at(...from));
  const events = live(world, stepGarden, seconds, {
    rate,
    each: (gone) =>
      moveInGarden(world, 1, ...at(from[0] + ((to[0] - from[0]) * gone) / seconds, from[1] + ((to[1] - from[1]) * gone) / seconds)),
  });
  leaveGarden(world, 1);
  return events;
}

function meadow(count: number, room = TALL) {
  const world = garden({}, room);
  for (let n = 0; n < count; n++) sowBlindly(world);
  settle(world, stepGarden, resting);
  return world;
}

test('a stem follows the finger and flowers where it lets go, alike at 30, 60 and 120 steps a second', () => {
  const heads = [30, 60, 120].map((rate) => {
    const world = garden();
    stroke(world, [0, 10], [30, -250], 1.2, rate);
    expect(settle(world, stepGarden, resting, 60, rate)).toContainEqual(expect.objectContaining({ what: 'bloom' }));
    return poseOf(world.flowers[0]);
  });
  for (const { x, y } of heads) expect(Math.hypot(x - heads[1].x, y - heads[1].y)).toBeLessThan(14);
  expect(heads[1].y).toBeLessThan(-180);
});

test.each([SMALL, TALL, WIDE])(
  'an evening ends with the bee at home, and children in the morning, in a window of $width × $height',
  (room) => {
    const world = meadow(4, room);
    sendBee(world);
    expect(settle(world, stepGarden, resting, 120)).toContainEqual(expect.objectContaining({ what: 'home' }));
    const { length } = world.sprouts;
    expect(length).toBeGreaterThan(2);
    wake(world);
    settle(world, stepGarden, resting);
    expect(world.flowers).toHaveLength(4 + length);
    for (const { x, y } of world.flowers) expect(Math.hypot(x / (LAWN.x + 10), y / (LAWN.y + 10))).toBeLessThan(1);
  },
);

test('whoever has sown a handful and only looks on sees the evening come; nobody is sent to bed after two', () => {
  for (const [count, phase] of [
    [2, 'day'],
    [6, 'night'],
  ] as const) {
    const world = garden();
    for (let n = 0; n < count; n++) stroke(world, [50 * n - 125, 0], [50 * n - 125, -150], 0.3);
    settle(world, stepGarden, resting, 120);
    expect([count, world.phase]).toEqual([count, phase]);
  }
});

test('a tap in the air lets a flower come up to it; a swipe over flowers is wind', () => {
  const world = garden();
  stroke(world, [60, -220], [60, -220], 0.1);
  settle(world, stepGarden, resting);
  const head = poseOf(world.flowers[0]);
  expect(Math.hypot(head.x - 60, head.y + 220)).toBeLessThan(50);
  stroke(world, [-120, -150], [120, -150], 0.5);
  expect(world.flowers).toHaveLength(1);
});

test('each finger leads a stem of its own, and one that leaves lets go only of its own', () => {
  const world = garden();
  const at = (x: number, y: number) => [world.place.x + x * world.place.scale, world.place.y + y * world.place.scale] as const;
  const sides = [-90, 0, 90];
  for (const [id, x] of sides.entries()) {
    touchGarden(world, id, ...at(x, 0));
    moveInGarden(world, id, ...at(x, -160 - 40 * id));
  }
  live(world, stepGarden, 0.8);
  leaveGarden(world, 1);
  expect(world.flowers.map(({ ripe }) => ripe).sort()).toEqual([false, false, true]);
  leaveGarden(world, 0);
  leaveGarden(world, 2);
  settle(world, stepGarden, resting);
  const heads = world.flowers.map((flower) => poseOf(flower)).sort((one, other) => one.x - other.x);
  for (const [n, { x, y }] of heads.entries()) expect(Math.hypot(x - sides[n], y + 160 + 40 * n)).toBeLessThan(20);
});

test('a bouquet of any size opens like a fan', () => {
  for (let count = 2; count <= 15; count++) {
    const leans = Array.from({ length: count }, (_, n) => leanIn(count, n));
    expect([count, new Set(leans).size]).toEqual([count, count]);
  }
});

test('a head that is pulled far enough comes off into the bouquet; let go before, it springs back', () => {
  const world = meadow(1);
  const { x, y } = poseOf(world.flowers[0]);
  stroke(world, [x, y], [x + 20, y - 40], 0.4);
  settle(world, stepGarden, resting);
  expect([world.flowers.length, world.picked.length]).toEqual([1, 0]);
  stroke(world, [x, y], [x + 10, y - 120], 0.4);
  expect([world.flowers.length, world.picked.length]).toEqual([0, 1]);
});

test('what the mole takes is never lost', () => {
  const world = meadow(6);
  world.mornings = 2;
  moleComes(world);
  settle(world, stepGarden, resting);
  expect([world.flowers.length, world.mole?.up]).toEqual([5, 1]);
  const again = garden(JSON.parse(JSON.stringify(grownNow(world))));
  tickleMole(again);
  settle(again, stepGarden, resting);
  expect([again.flowers.length, again.mole]).toEqual([6, undefined]);
});

test.each([SMALL, TALL])('after three mornings each head is seen, in a window of $width × $height', (room) => {
  const world = meadow(6, room);
  for (let morning = 0; morning < 3; morning++) {
    for (let n = 0; n < 2; n++) dreamOfBee(world);
    wake(world);
    settle(world, stepGarden, resting);
  }
  expect(world.flowers.length).toBeGreaterThan(12);
  const side = room.width / 2 / world.place.scale;
  const heads = world.flowers.map((flower) => ({ ...poseOf(flower), size: sizeOf(flower) }));
  for (const [n, { x, y, size }] of heads.entries()) {
    expect(Math.abs(x) + size).toBeLessThan(side + 6);
    for (const other of heads.slice(n + 1)) expect(Math.hypot(x - other.x, y - other.y) / (size + other.size)).toBeGreaterThan(0.5);
  }
});

test('a storm comes to rest, and sixty flowers are enough, however many nights pass', () => {
  const world = meadow(12);
  for (let n = 0; n < 8; n++) stroke(world, [-180, -200], [180, -220], 0.2);
  settle(world, stepGarden, resting);
  for (let night = 0; night < 60; night++) {
    dreamOfBee(world);
    wake(world);
  }
  settle(world, stepGarden, resting);
  expect(world.flowers).toHaveLength(MOST);
  sowBlindly(world);
  expect(world.events).toContainEqual(expect.objectContaining({ what: 'full' }));
  expect(JSON.stringify(grownNow(world)).length).toBeLessThan(14_000);
});

test('it goes on where it was, at dusk too; what cannot be read is left out', () => {
  const world = meadow(4);
  pickLast(world);
  sendBee(world);
  live(world, stepGarden, 9);
  const kept: Grown = JSON.parse(JSON.stringify(grownNow(world)));
  const again = garden(kept);
  expect([again.phase, again.flowers.length, again.picked.length, again.sprouts.length]).toEqual(['dusk', 3, 1, world.sprouts.length]);
  sendBee(again);
  expect(settle(again, stepGarden, resting, 120)).toContainEqual(expect.objectContaining({ what: 'home' }));
  expect(garden({ flowers: [[1, 2], [], kept.flowers[0]] }).flowers).toHaveLength(1);
});
