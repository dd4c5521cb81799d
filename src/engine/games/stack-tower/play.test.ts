/*
 * Plays the game without a screen. `live` steps the world frame by frame and carries its events
 * over into `kept`, as the component does, while the tests tap at chosen moments. Many of them
 * then compare the living world with what `build`, `heapOf` or `newWorld` makes of the kept drops,
 * since a tower is stored only as these numbers.
 */
import { rng } from '@/kit/numbers/random';
import { fallTime, heapOf } from './pieces';
import { placesIn, SIDE } from './places';
import { build, FOOT, FULL, GROWS_AT, land, type Slab } from './rules';
import { BEAT, hanging, offAt, resting, stepWorld, tap, tapByEar } from './sim';
import { addDrop, finish, type Kept, NEW_TOWN, newWorld, type StackEvent, startNext, type World } from './world';

/**
 * As wide as the pictures are drawn for, which makes the scale exactly 1.
 */
const PLACES = placesIn({ width: 412, height: 915, top: 73, bottom: 869, still: false });
const FRAME = 1 / 60;

/** Lives on for so many seconds and notes what happens, as the screen does. */
function live(world: World, seconds: number, kept: { now: Kept }) {
  const heard: StackEvent[] = [];
  // Goes in whole frames, so it may run up to one frame over. With zero or less it does not step
  // at all, and `live(world, FRAME, kept)` is a single step.
  for (let t = 0; t < seconds; t += FRAME) {
    stepWorld(world, FRAME);
    for (const event of world.events) {
      heard.push(event);
      if (event.what === 'drop') kept.now = addDrop(kept.now, event.drop);
      if (event.what === 'lost') kept.now = finish(kept.now, event.drop, event.slabs);
      if (event.what === 'begin') kept.now = startNext(kept.now);
    }
    // Emptied after each step, or the same events would be kept again in the next one.
    world.events = [];
  }
  return heard;
}

/** Somebody who hits the moment within `sigma` seconds, more or less. */
function playTower(world: World, kept: { now: Kept }, sigma: number, seed: number) {
  const rand = rng(seed);
  // The limit of 400 taps ends the loop even if the tower never does.
  for (let taps = 0; taps < 400 && world.does === 'swings'; taps++) {
    // Four random numbers less 2 lie around 0 with a spread of about 0.58, which 1.73 brings to 1.
    // So `sigma` is the usual error in seconds, and 0.1 gives at most about 0.35 either way.
    const late = sigma * (rand() + rand() + rand() + rand() - 2) * 1.73;
    live(world, BEAT + late - world.since, kept);
    tap(world);
    live(world, 0.15, kept);
  }
  return world.slabs.length - 1;
}

test('a slab that is nearly exact snaps to its place, and a few in a row let it grow again', () => {
  const narrow = { ...FOOT, wide: 40, u: 7 };
  // Slab 1 is exact up to about 3.49 beside its place, so 3 still snaps. One in a row is too few
  // to grow.
  expect(land(narrow, 1, 3, 0)).toEqual({ how: 'exact', slab: narrow, grown: false });
  // The fourth in a row: the slab grows from 40 to 48 and keeps its middle at 7.
  const last = land(narrow, 1, -3, GROWS_AT - 1);
  expect(last).toMatchObject({ how: 'exact', grown: true, slab: { u: 7 } });
  expect(last.how === 'exact' && last.slab.wide).toBeGreaterThan(40);
  // A slab of full size never grows, however long the streak.
  expect(land(FOOT, 2, 0, 20)).toMatchObject({ how: 'exact', grown: false });
});

// Odd numbers come along `u` and even ones along `v`, so both directions are tried to both sides.
test.each([
  [1, 30],
  [1, -30],
  [2, 99],
  [2, -64],
])('what hangs over breaks off: slab %i, %i beside', (number, off) => {
  const landing = land(FOOT, number, off, 3);
  if (landing.how !== 'cut') throw new Error(landing.how);
  const [left, gone] = number === 1 ? [landing.slab.wide, landing.piece.wide] : [landing.slab.deep, landing.piece.deep];
  expect(gone).toBeCloseTo(Math.abs(off));
  // Mostly equal, but at 99 beside only 1 would be left, and the slab keeps its least size of 9.
  expect(left).toBeGreaterThanOrEqual(FULL - Math.abs(off));
  expect(Math.sign(number === 1 ? landing.piece.u : landing.piece.v)).toBe(Math.sign(off));
  // Exactly one full size beside counts as a miss already.
  expect(land(FOOT, number, Math.sign(off) * FULL, 3).how).toBe('miss');
});

test('two hundred towers end with a flag, and each can be built again from its drops', () => {
  const heights: Record<string, number[]> = { tired: [], usual: [], practised: [] };
  const kept = { now: NEW_TOWN };
  // One world lives through all the games, so whatever a tower leaves behind is carried into the
  // next.
  const world = newWorld(NEW_TOWN, PLACES);
  for (let game = 0; game < 200; game++) {
    const [who, sigma] = (
      [
        ['tired', 0.1],
        ['usual', 0.055],
        ['practised', 0.035],
      ] as const
    )[game % 3];
    const slabs = playTower(world, kept, sigma, game);
    heights[who].push(slabs);
    // Drops are kept in tenths. This holds only if the world lands its slabs by the same rounded
    // numbers.
    expect(build(kept.now.drops).slabs).toEqual(world.slabs);
    const ending = live(world, 14, kept).map(({ what }) => what);
    expect(ending).toEqual(expect.arrayContaining(['flag', 'town']));
    expect(ending.filter((what) => what === 'ride')).toHaveLength(slabs > 11 ? 1 : 0);
    expect(kept.now.done).toBe(true);
    // Where a piece lies depends on those that fell before it, so the order has to agree as well.
    expect(heapOf(build(kept.now.drops).broken).map(({ u, v, ground }) => [u, v, ground])).toEqual(
      world.pieces.map(({ u, v, ground }) => [u, v, ground]),
    );
    tap(world);
    live(world, 1.2, kept);
    expect(world.does).toBe('swings');
  }
  // Of two hundred towers the town keeps twelve.
  expect(kept.now.town).toHaveLength(12);
  expect(world.town.map(({ slabs }) => slabs)).toEqual(kept.now.town.map(({ drops }) => build(drops).slabs.length - 1));
  const middle = (all: number[]) => all.sort((a, b) => a - b)[all.length >> 1];
  // Nobody is sent away at once, and practice is worth it.
  expect(middle(heights.tired)).toBeGreaterThan(12);
  expect(middle(heights.usual)).toBeGreaterThan(1.4 * middle(heights.tired));
  expect(middle(heights.practised)).toBeGreaterThan(1.4 * middle(heights.usual));
});

test('a piece is heard after the time that a stone takes from there', () => {
  const kept = { now: NEW_TOWN };
  const world = newWorld(NEW_TOWN, PLACES);
  // Late enough for a part to hang over and break off.
  live(world, BEAT + 0.3, kept);
  tap(world);
  // Time for the slab to come down, about 0.32 seconds for the piece to fall from one slab high,
  // and a little to spare.
  const heard = live(world, 0.11 + fallTime(1) + 0.05, kept).map(({ what }) => what);
  expect(heard).toEqual(expect.arrayContaining(['break', 'thud']));
  expect(fallTime(100)).toBeCloseTo(Math.sqrt((2 * 50) / 9.81));
});

test('a double tap drops one slab, and a first one that misses costs nothing', () => {
  const kept = { now: NEW_TOWN };
  const world = newWorld(NEW_TOWN, PLACES);
  live(world, 0.4, kept);
  tap(world); // far out
  live(world, 0.2, kept);
  tap(world);
  live(world, 0.2, kept);
  expect(world).toMatchObject({ does: 'swings', slabs: [FOOT] });
  // The miss is kept among the drops but adds no slab, so the next one is number 1 again.
  expect(build(kept.now.drops)).toMatchObject({ slabs: [FOOT], broken: [{ number: 1 }] });
  live(world, BEAT - world.since, kept);
  tap(world);
  tap(world);
  live(world, 0.15, kept);
  tap(world);
  live(world, 0.2, kept);
  // The foot and one slab, after three taps.
  expect(world.slabs).toHaveLength(2);
});

// Each tap comes 0.35 seconds late. Of 30 taps at most five may fail to add a slab, which leaves a
// few for the game to learn the habit.
test('who plays by ear may be late, as long as it is always by as much', () => {
  const kept = { now: NEW_TOWN };
  const world = newWorld(NEW_TOWN, PLACES);
  for (let n = 0; n < 30; n++) {
    live(world, BEAT + 0.35 - world.since, kept);
    tapByEar(world);
    live(world, 0.12, kept);
  }
  expect(world.slabs.length).toBeGreaterThan(25);
  expect(world.streak).toBeGreaterThan(7);
});

test('with less motion the town is there without a ride', () => {
  const kept = { now: NEW_TOWN };
  const world = newWorld(NEW_TOWN, { ...PLACES, still: true });
  for (let n = 0; n < 20; n++) {
    live(world, BEAT - world.since, kept);
    tap(world);
    live(world, 0.12, kept);
  }
  live(world, 0.4, kept);
  // Far from the beat, so this one misses and the tower ends.
  tap(world);
  const rises = new Set<number>();
  for (let t = 0; t < 200; t++) {
    live(world, FRAME, kept);
    if (world.does === 'ends') rises.add(world.rise);
  }
  expect(world).toMatchObject({ does: 'town', back: 1, rise: 0 });
  // The view stayed at one height for as long as the ending lasted.
  expect(rises.size).toBe(1);
});

test.each([
  [360, 640],
  [900, 600],
])('in a window of %i x %i points the slab swings inside, and a tap anywhere drops it where it is seen', (width, height) => {
  const kept = { now: NEW_TOWN };
  const places = placesIn({ width, height, top: 56, bottom: height - 20, still: false });
  const world = newWorld(NEW_TOWN, places);
  // The left and the right edge of a slab on the screen, in points. The narrow window is scaled by
  // its width, the wide one by its height.
  const seen = ({ u, v, wide, deep }: Slab) => [-1, 1].map((side) => places.x + (u - v + (side * (wide + deep)) / 2) * SIDE * places.scale);
  for (let n = 0; n < 4; n++) {
    for (let t = 0; t < BEAT - 0.1; t += FRAME) {
      const [left, right] = seen(hanging(world));
      expect(left).toBeGreaterThanOrEqual(0);
      expect(right).toBeLessThanOrEqual(width);
      live(world, FRAME, kept);
    }
    const [left, right] = seen(hanging(world));
    tap(world);
    live(world, 0.12, kept);
    const [landed] = seen(world.slabs[n + 1]);
    // What breaks off on the left moves the edge to the right, so it may lie farther in, but not
    // farther out. The 0.1 leaves room for rounding to tenths.
    expect(landed).toBeGreaterThanOrEqual(left - 0.1);
    expect(landed).toBeLessThan(right);
  }
});

test('a low tower goes on after a miss; a higher one is moved into, and they still live there later on', () => {
  const kept = { now: NEW_TOWN };
  const world = newWorld(NEW_TOWN, PLACES);
  const heard: StackEvent[] = [];
  for (let n = 0; n < 12; n++) {
    // The fourth tap comes far too early and misses, while the tower has only three slabs.
    heard.push(...live(world, (n === 3 ? 0.4 : BEAT) - world.since, kept));
    tap(world);
    heard.push(...live(world, 0.15, kept));
  }
  expect(heard.flatMap((event) => (event.what === 'moved' ? event.kind : event.what === 'spared' ? event.what : []))).toEqual([
    'spared',
    'bird',
    'neighbour',
  ]);
  // Eleven of the twelve taps landed, and the foot makes twelve.
  expect(world.slabs).toHaveLength(12);
  // Made from the kept drops alone, the world must have the same tenants on the same slabs.
  const again = newWorld(kept.now, PLACES);
  expect(again.slabs).toEqual(world.slabs);
  expect(again.tenants.map(({ kind, slab, left }) => [kind, slab, left])).toEqual(
    world.tenants.map(({ kind, slab, left }) => [kind, slab, left]),
  );
});

test('left alone, the slab hangs still, and the next tap only wakes it', () => {
  const kept = { now: NEW_TOWN };
  const world = newWorld(NEW_TOWN, PLACES);
  live(world, 50, kept);
  expect(resting(world)).toBe(true);
  // It came to rest far out, close to as far as `offAt` puts it at time 0, and not above the
  // tower.
  expect(Math.abs(world.off)).toBeGreaterThan(0.9 * Math.abs(offAt(0)));
  tap(world);
  live(world, 0.5, kept);
  // Neither a slab nor a miss came of the tap.
  expect(world).toMatchObject({ does: 'swings', slabs: [FOOT] });
});
