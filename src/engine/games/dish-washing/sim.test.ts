import { live, settle } from '../../shared/stage/live.testing';
import { packCoat } from '../../shared/wiping/pack';
import { GLASS } from './looks';
import { placeDish } from './place';
import {
  type DishEvent,
  FIRST,
  GREASE,
  helpDish,
  type Kept,
  leaveDish,
  moveDish,
  newWorld,
  resting,
  stepDish,
  touchDish,
  type World,
} from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 60, bottom: 600, still: false },
  { width: 840, height: 600, top: 60, bottom: 560, still: true },
];

test.each([30, 60, 120])('at %i steps a second a sponge takes off as much, and the plate runs on', (rate) => {
  const place = placeDish(ROOMS[0]);
  const world = newWorld(FIRST, place, false);
  const at = (t: number) => [place.x + 80 * Math.cos(5 * t), place.y + 66 * Math.sin(5 * t)] as const;
  touchDish(world, 1, ...at(0));
  live(world, stepDish, 1.5, { rate, each: (t) => moveDish(world, 1, ...at(t)) });
  leaveDish(world, 1);
  const left = world.coat.sums[GREASE] / world.greased;
  expect(left).toBeGreaterThan(0.4);
  expect(left).toBeLessThan(0.85);
  expect(world.spin).toBeGreaterThan(0.6);
  settle(world, stepDish, resting, 40);
});

test('each piece wants its own hand: a flick for berries, a sponge that rests for dried egg, circles for a cup, long strokes or a song for a glass', () => {
  const place = placeDish(ROOMS[0]);
  /** How much of it is left after a touch, and a moment later. */
  const left = (at: number, seconds: number, way: (t: number) => readonly [number, number]) => {
    const world = newWorld({ ...FIRST, at }, place, false);
    touchDish(world, 1, ...way(0));
    live(world, stepDish, seconds, { each: (t) => moveDish(world, 1, ...way(t)) });
    leaveDish(world, 1);
    live(world, stepDish, 1.5);
    return world.coat.sums[GREASE] / world.greased;
  };
  const flick = (t: number) => [place.x + 110 * Math.cos(10 * t), place.y + 88 * Math.sin(10 * t)] as const;
  expect(left(0, 0.2, flick)).toBeGreaterThan(0.85);
  expect(left(3, 0.2, flick)).toBeLessThan(0.7);
  // as much rubbing, at once or after the sponge has lain there
  const rubs = (rests: number) => (t: number) => [place.x + 20 + 24 * Math.sin(20 * Math.max(0, t - rests)), place.y - 40] as const;
  expect(1 - left(5, 1.7, rubs(1.2))).toBeGreaterThan(1.5 * (1 - left(5, 0.5, rubs(0))));
  const round = (t: number) => [place.x + 60 * Math.cos(8 * t), place.y - 16 + 42 * Math.sin(8 * t)] as const;
  const across = (t: number) => [place.x + 60 * Math.sin(12 * t), place.y - 16] as const;
  const upright = (t: number) => [place.x + 50 * Math.sin(t), place.y + 90 * Math.sin(8 * t)] as const;
  const lip = (t: number) => [place.x + 60 * Math.cos(5 * t), place.y + (GLASS.top + 18 * Math.sin(5 * t)) * place.scale] as const;
  expect(left(1, 2, round)).toBeLessThan(left(1, 2, across) - 0.2);
  expect(left(4, 2, upright)).toBeLessThan(left(4, 2, across) - 0.2);
  expect(left(4, 2.5, lip)).toBeLessThan(0.6);
  const fromLip = (t: number) => [place.x, place.y + (GLASS.top + 90 - 90 * Math.cos(8 * t)) * place.scale] as const;
  expect(left(4, 2, fromLip)).toBeLessThan(0.75);
});

test('hard chocolate springs off where it is knocked on, and rubbing hardly helps', () => {
  const place = placeDish(ROOMS[0]);
  const left = (each: (world: World, n: number) => void) => {
    const world = newWorld({ ...FIRST, stack: 1 }, place, false);
    for (let n = 0; n < 12; n++) each(world, n);
    return world.coat.sums[GREASE] / world.greased;
  };
  const at = (n: number) => [place.x + (25 + 6 * n) * Math.cos(2.4 * n), place.y + (20 + 5 * n) * Math.sin(2.4 * n)] as const;
  const knocked = left((world, n) => {
    touchDish(world, 1, ...at(n));
    leaveDish(world, 1);
    live(world, stepDish, 0.15);
  });
  const rubbed = left((world, n) => {
    if (n === 0) touchDish(world, 1, ...at(0));
    live(world, stepDish, 0.15, { each: (t) => moveDish(world, 1, place.x + 60 * Math.sin(20 * t), place.y) });
  });
  expect(knocked).toBeLessThan(0.5);
  expect(rubbed).toBeGreaterThan(0.6);
});

test.each(ROOMS)('a helping hand washes a whole stack in a window $width wide, and goes on after each piece', (room) => {
  const place = placeDish(room);
  let kept: Kept = { ...FIRST, stack: room.still ? 1 : 0 };
  let world = newWorld(kept, place, room.still);
  const all: DishEvent['what'][] = [];
  for (let n = 0; n < 14 && !kept.empty; n++) {
    helpDish(world);
    const { at } = world;
    for (let s = 0; s < 80 && world.at === at && world.drained < 0; s++) {
      for (const event of live(world, stepDish, 0.5)) {
        all.push(event.what);
        if (event.what === 'kept') kept = { ...kept, ...event.kept };
      }
      if (world.hands.length === 0 && world.clean === 0 && world.aside < 0 && world.pan.off === 0) helpDish(world);
    }
    if (world.drained >= 0) break;
    world = newWorld(kept, place, false);
    expect(world.at).toBe(at + 1);
  }
  for (const event of live(world, stepDish, 12)) {
    all.push(event.what);
    if (event.what === 'kept') kept = { ...kept, ...event.kept };
  }
  expect(kept.empty).toBe(true);
  expect(all.filter((what) => what === 'clink')).toHaveLength(7);
  expect(all).toEqual(expect.arrayContaining(['holds', 'soaks', 'off', 'bare', 'plug', 'gurgle', 'found', 'empty']));
  settle(world, stepDish, resting, 30);
  const again = newWorld(kept, place, false);
  expect([again.level, again.pan.off > 0]).toEqual([0, true]);
  // what was forgotten spins when it is flicked, and comes to lie where it is found the next time
  touchDish(world, 1, place.x, place.y + 30 * place.scale);
  expect(live(world, stepDish, 0.3).map(({ what }) => what)).toContain('found');
  expect(resting(world)).toBe(false);
  settle(world, stepDish, resting, 10);
  expect(Math.cos(world.lost.lie - again.lost.lie)).toBeCloseTo(1);
});

test('a clean glass waits for the finger that lets it sing, and then goes to the others', () => {
  const place = placeDish(ROOMS[0]);
  const world = newWorld({ ...FIRST, at: 4 }, place, false);
  world.coat.cells.fill(0);
  world.coat.sums.fill(0);
  live(world, stepDish, 4);
  const at = (t: number) => [place.x + 60 * Math.cos(5 * t), place.y + GLASS.top * place.scale] as const;
  touchDish(world, 1, ...at(0));
  expect(live(world, stepDish, 8, { each: (t) => moveDish(world, 1, ...at(t)) }).some(({ what }) => what === 'sings')).toBe(true);
  expect(world.at).toBe(4);
  leaveDish(world, 1);
  live(world, stepDish, 3);
  expect(world.at).toBe(5);
});

test('a stack that was kept while all of it were plates goes on where it was', () => {
  const place = placeDish(ROOMS[0]);
  const plate = newWorld(FIRST, place, false);
  for (const at of [1, 4, 6]) {
    const world = newWorld({ stack: 0, at, soil: packCoat(plate.coat), empty: false }, place, false);
    expect([world.at, world.coat.sums[GREASE] > 0.3 * world.greased]).toEqual([at, true]);
  }
});

test('a stack that can’t be read begins anew', () => {
  const world = newWorld({ stack: -3, at: 'x', soil: '9x9;A', empty: false } as unknown as Kept, placeDish(ROOMS[0]), false);
  expect([world.stack, world.at, world.coat.sums[GREASE] > 0]).toEqual([0, 0, true]);
});
