import { live, settle } from '../../shared/stage/live.testing';
import { kindOf } from './gardens';
import { openLawn } from './rows';
import { down, move, mowRow, resting, step, up } from './sim';
import { copiedFrom, FIRST, type Kept, type LawnEvent, packed, placeLawn, unpacked, type World } from './world';

const ROOMS = [
  { width: 412, height: 915, top: 60, bottom: 899, still: false },
  { width: 360, height: 640, top: 60, bottom: 624, still: true },
];
const open = (kept: Partial<Kept> = {}, room = ROOMS[0]) => openLawn({ ...FIRST, ...kept }, placeLawn(room));

/** Holds the finger on a place of the lawn, in its points. */
const touch = (world: World, x: number, y: number) =>
  move(world, 1, world.place.x + x * world.place.scale, world.place.y + y * world.place.scale);

/** Leads the mower to a place, wherever the finger is for that. */
function lead(world: World, x: number, y: number) {
  touch(world, x, 0);
  world.hand.y = y;
}

/** Drives along a row, so far ahead of the mower as somebody in no hurry, or in one. */
function drive(world: World, x: number, to: number, { ahead = 70, rate = 60, seconds = 12 } = {}) {
  const way = Math.sign(to - world.mower.y);
  down(world, 1, 0, 0);
  const events = live(world, step, seconds, {
    rate,
    each: () => lead(world, x, way * (to - world.mower.y) > 6 ? world.mower.y + way * ahead : to),
  });
  up(world, 1);
  return events;
}
const count = (events: LawnEvent[], what: LawnEvent['what']) => events.filter((event) => event.what === what).length;

test('a row is as clean at any number of frames, and in a hurry some of it only ducks', () => {
  const left = [30, 60, 120].map((rate) => {
    const world = open();
    drive(world, -150, -236, { rate, seconds: 8 });
    return world.all - world.left;
  });
  expect(Math.max(...left) - Math.min(...left)).toBeLessThan(6);
  expect(Math.min(...left)).toBeGreaterThan(60);
  expect(count(drive(open(), -150, -236, { ahead: 215, seconds: 5 }), 'missed')).toBeGreaterThan(8);
});

test('what was mown is mown at the next visit, in any window', () => {
  const world = open();
  const events = [...drive(world, -150, -236, { seconds: 8 }), ...drive(world, -118, 236, { seconds: 9 }), ...settle(world, step, resting)];
  const kept = events.findLast((event) => event.what === 'path');
  const again = open(kept?.what === 'path' ? kept.kept : {}, ROOMS[1]);
  expect(Math.abs(again.left - world.left)).toBeLessThan(14);
  expect(Math.hypot(again.mower.x - world.mower.x, again.mower.y - world.mower.y)).toBeLessThan(9);
});

test('each garden can be mown without a finger, and is seen from above', () => {
  for (let round = 0; round < 6; round++) {
    const world = open({ round });
    const events: LawnEvent[] = [];
    for (let n = 0; n < 6 && world.phase === 'mowing'; n++) {
      mowRow(world);
      events.push(...live(world, step, 0.5));
    }
    events.push(...settle(world, step, resting));
    expect([kindOf(round), count(events, 'clean'), count(events, 'risen')]).toEqual([kindOf(round), 1, 1]);
    const clean = events.find((event) => event.what === 'clean');
    const again = open({ round, done: true, ...(clean?.what === 'clean' && clean.kept) });
    expect([again.phase, resting(again)]).toEqual(['done', true]);
  }
});

test('a finger that stays on the grass mows it up to both ends', () => {
  for (const room of ROOMS) {
    const world = open({}, room);
    down(world, 1, 0, 0);
    live(world, step, 12, { each: (time) => touch(world, -150, Math.max(-240, 240 - 60 * time)) });
    expect(world.mower.y).toBeLessThan(-225);
    live(world, step, 14, { each: (time) => touch(world, -118, Math.min(240, 60 * time - 240)) });
    expect(world.mower.y).toBeGreaterThan(232);
  }
});

test('after a tap the mower walks there, and stops', () => {
  for (const [x, y] of [
    [60, -100],
    [-150, 240],
    [300, 900],
    [-120, 190],
  ]) {
    const world = open();
    down(world, 1, 0, 0);
    touch(world, x, y);
    up(world, 1);
    const { hand, mower } = world;
    expect(count(settle(world, step, resting), 'missed')).toBe(0);
    expect(Math.hypot(hand.x - mower.x, hand.y - mower.y)).toBeLessThan(30);
  }
});

test('the hen keeps her island, and the mower goes around it', () => {
  const world = open({ round: 1 });
  world.mower.x = 34;
  const events = drive(world, 34, -236, { seconds: 14 });
  expect(count(events, 'clucks')).toBeGreaterThan(0);
  expect(world.mower.y).toBeLessThan(-150);
  expect(world.state.filter((one) => one === 3).length).toBeGreaterThan(8);
});

test('clocks fly only from a mower in a hurry', () => {
  const flown = [70, 215].map((ahead) => {
    const world = open({ round: 3 });
    drive(world, -150, -236, { ahead, seconds: 7 });
    return world.flown;
  });
  expect(flown[0]).toBe(0);
  expect(flown[1]).toBeGreaterThan(20);
});

test('the chick keeps up with a walk, is lost by a run, and found again', () => {
  const world = open({ round: 4 });
  expect(count(drive(world, -150, -236, { seconds: 8 }), 'lost')).toBe(0);
  const events = [...drive(world, -118, 236, { ahead: 230, seconds: 6 }), ...drive(world, -118, -236, { seconds: 9 })];
  expect(count(events, 'lost')).toBeGreaterThan(0);
  expect(count(events, 'found')).toBeGreaterThan(0);
});

test('the neighbours copy a lawn from the day after', () => {
  const [before, after] = [
    { x: 10, y: 20, angle: 1 },
    { x: -100, y: -200, angle: 4 },
  ].map((one) => [packed({ ...one, pace: 0, load: 0, strain: 0 })]);
  expect(copiedFrom({ copied: before, pattern: after, day: '2026-05-02' }, '2026-05-02')).toEqual(before);
  expect(copiedFrom({ copied: before, pattern: after, day: '2026-05-02' }, '2026-05-03')).toEqual(after);
  const { x, y, angle } = unpacked(after[0]);
  expect([x, y, Math.abs(angle - 4) < 0.06]).toEqual([-100, -200, true]);
});

test('what was kept badly opens all the same', () => {
  for (const path of [null, 7, ['x', -3, 1e12]] as unknown as number[][]) settle(open({ path, round: -2 }), step, resting);
});
