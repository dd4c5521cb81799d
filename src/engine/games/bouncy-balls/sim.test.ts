import { live, settle } from '../../shared/stage/live.testing';
import { leaveBouncy, moveBouncy, ringAt, tipOut, tossSome, touchBouncy } from './hands';
import { KINDS } from './looks';
import { reachIn } from './paw';
import { type Bouncy, boxOf, FIRST, type Kept, lyingIn, newBouncy, ROOMS } from './room';
import { resting, stepBouncy } from './sim';

const WINDOWS = [
  { width: 360, height: 640, top: 60, bottom: 620, still: false },
  { width: 412, height: 915, top: 88, bottom: 890, still: false },
  { width: 800, height: 1280, top: 88, bottom: 1250, still: false },
];
const room = (kept: Partial<Kept> = {}, window = 1) => newBouncy({ ...FIRST, ...kept }, boxOf(WINDOWS[window]));
const has = (events: { what: string }[], what: string) => events.some((event) => event.what === what);

/** The lift stands on the third floor, and opens on the ground. */
function toTheEnd(world: Bouncy) {
  const events = settle(world, stepBouncy, resting, 40);
  for (let n = 0; n < 3 && !has(events, 'opens'); n++) {
    tossSome(world);
    events.push(...settle(world, stepBouncy, resting, 60));
  }
  return events;
}

test.each(ROOMS.map((name, round) => ({ name, round })))(
  '$name: nobody gets out before the last one is still, and then all do',
  ({ round }) => {
    for (const window of WINDOWS.keys()) {
      const world = room({ round, seed: 5 + window }, window);
      const { box, heap } = world;
      expect(has(toTheEnd(world), 'opens')).toBe(true);
      for (const { x, y, radius } of heap.balls) {
        expect(y).toBeGreaterThan(box.top - radius);
        expect(y + radius).toBeLessThan(box.floor + 8);
        expect(x).toBeGreaterThan(box.left);
      }
      tipOut(world);
      const next = live(world, stepBouncy, 14).find(({ what }) => what === 'room');
      expect(next).toMatchObject({ round: round + 1, kept: { round: round + 1, open: false } });
      expect(world.room).toBe(ROOMS[(round + 1) % ROOMS.length]);
    }
  },
);

test('each bounce keeps its share, alike at any number of frames: the last patter is long, and ends', () => {
  for (const rate of [30, 60, 120]) {
    const world = room({ lying: [4, 0.5, 0.3] });
    const events = [];
    let seconds = 0;
    for (; !has(events, 'rests') && seconds < 40; seconds += 0.5) {
      events.push(...live(world, stepBouncy, 0.5, { rate }));
      if (resting(world)) break;
    }
    const bounces = events.filter(({ what }) => what === 'bounce');
    expect(bounces.length).toBeGreaterThan(20);
    expect(bounces.length).toBeLessThan(60);
    expect(seconds).toBeGreaterThan(6);
    expect(seconds).toBeLessThan(20);
  }
});

test('a handful is taken, tossed, and found lying where it came to rest', () => {
  const world = room();
  settle(world, stepBouncy, resting);
  const [{ x, y }] = world.heap.balls;
  touchBouncy(world, 1, x, y);
  live(world, stepBouncy, 0.3, { each: (seconds) => moveBouncy(world, 1, x, y - 900 * seconds) });
  leaveBouncy(world, 1);
  const still = settle(world, stepBouncy, resting).find(({ what }) => what === 'still');
  const { lying = [] } = still?.kept ?? {};
  const again = room({ ...still?.kept });
  expect(again.heap.balls).toHaveLength(14);
  expect(lyingIn(again)).toEqual(lying);
  expect(has(live(again, stepBouncy, 3), 'opens')).toBe(true);
});

test('a ball that is held under water hits the ceiling', () => {
  for (const window of WINDOWS.keys()) {
    const world = room({ round: 3, lying: [2, 0.5, 0.45] }, window);
    settle(world, stepBouncy, resting);
    const [ball] = world.heap.balls;
    touchBouncy(world, 1, ball.x, ball.y);
    moveBouncy(world, 1, ball.x, world.box.floor - 30);
    live(world, stepBouncy, 1);
    moveBouncy(world, 1, ball.x, world.box.floor - 30);
    leaveBouncy(world, 1);
    let highest = ball.y;
    live(world, stepBouncy, 2, { each: () => (highest = Math.min(highest, ball.y)) });
    expect(highest - ball.radius).toBeLessThan(world.box.top + 12);
  }
});

test('the plug comes out with its ring, and a jerk lets the lift fall by one floor', () => {
  const bath = room({ round: 3 });
  live(bath, stepBouncy, 4);
  const { x, y } = ringAt(bath);
  touchBouncy(bath, 1, x, y);
  moveBouncy(bath, 1, x, y + 50);
  expect(has(live(bath, stepBouncy, 0.1), 'plug')).toBe(true);

  const lift = room({ round: 5 });
  settle(lift, stepBouncy, resting);
  touchBouncy(lift, 1, 200, lift.box.floor + 10);
  moveBouncy(lift, 1, 200, lift.box.floor + 60);
  const gap = () => Math.min(...lift.heap.balls.map(({ y, radius }) => lift.box.floor - y - radius));
  live(lift, stepBouncy, 0.9);
  expect(gap()).toBeGreaterThan(20);
  expect(has(live(lift, stepBouncy, 1), 'lands')).toBe(true);
  expect(lift.storey).toBe(2);
});

test('the cat next door takes a ball in each room, and brings one in the lift', () => {
  for (const [round, more, what] of [
    [0, -1, 'caught'],
    [5, 1, 'brings'],
  ] as const) {
    const world = room({ round, storey: 0, open: true, lying: [3, 0.2, 0.95, 3, 0.4, 0.95] });
    settle(world, stepBouncy, resting);
    reachIn(world);
    expect(has(live(world, stepBouncy, 2.3), what)).toBe(true);
    expect(world.heap.balls).toHaveLength(2 + more);
  }
});

test.each(ROOMS.map((name, round) => ({ name, round })))('$name: careless hands lose no ball', ({ round }) => {
  const world = room({ round, storey: 0 });
  const { left, right, top, floor } = world.box;
  let seed = 7 + round;
  let lost = 0;
  const dice = () => {
    seed = (seed * 16807 + 11) % 2147483647;
    return seed / 2147483647;
  };
  live(world, stepBouncy, 60, {
    each: () => {
      const [x, y] = [412 * dice(), 100 + 700 * dice()];
      if (dice() < 0.08) touchBouncy(world, 1, x, y);
      else if (dice() < 0.6) moveBouncy(world, 1, x, y);
      else if (dice() < 0.1) leaveBouncy(world, 1);
      for (const { x: bx, y: by } of world.heap.balls) {
        if (world.flap > 0 || world.drains > 0) continue;
        if (!(bx > left - 12 && bx < right + 12 && by < floor + 60 && by > top - 3 * KINDS[0].radius)) lost++;
      }
    },
  });
  expect(lost).toBe(0);
});
