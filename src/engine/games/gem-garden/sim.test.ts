import { rng } from '@/kit/numbers/random';
import { live, settle } from '../../shared/stage/live.testing';
import { pullOut } from './errands';
import { leaveGarden, moveGarden, touchGarden, trySwap } from './hands';
import { COLUMNS, ROWS } from './looks';
import { columnOf, groupsOf, rowOf } from './rules';
import { resting, stepGarden, swapsOf } from './sim';
import { bedAfter, FIRST, type Garden, type Kept, kindsIn, newGarden, placeGarden } from './world';

const SMALL = { width: 360, height: 640, top: 60, bottom: 620, still: true };
const TALL = { width: 412, height: 915, top: 90, bottom: 895, still: true };

const bedAt = (round: number): Kept => {
  let kept = FIRST;
  while (kept.round < round) kept = bedAfter({ ...kept, day: 'today' }, 'today');
  return kept;
};
const gardenAt = (round: number, room = SMALL) => newGarden(bedAt(round), placeGarden(room));
const middleOf = ({ place }: Garden, cell: number) => ({
  x: place.x + (columnOf(cell) + 0.5) * place.cell,
  y: place.y + (rowOf(cell) + 0.5) * place.cell,
});

/** Somebody who swaps whatever can be swapped. Gives how many swaps it took until the garden was full. */
function playOn(world: Garden, seed: number) {
  const chance = rng(seed);
  if (world.weed.length) pullOut(world);
  world.wet = world.wet.map(() => true);
  for (let swaps = 0; swaps < 400; swaps++) {
    settle(world, stepGarden, resting, 120, 60);
    if (world.full !== undefined) return swaps;
    const all = swapsOf(world);
    const { one, other } = all[Math.floor(chance() * all.length)];
    trySwap(world, one, other);
  }
  throw new Error('It never gets full.');
}

test.each([0, 3, 4, 5])('bed %d gets full, however carelessly one swaps, and soon enough', (round) => {
  const many = [1, 2].map((seed) => playOn(gardenAt(round), seed + round));
  expect(Math.max(...many)).toBeLessThan(70);
});

test('two hundred beds are dealt so that nothing rings yet, and something can', () => {
  for (let n = 0; n < 200; n++) {
    const world = newGarden({ ...bedAt(n % 6), seed: n }, placeGarden(SMALL));
    expect(groupsOf(kindsIn(world))).toEqual([]);
    expect(swapsOf(world).length).toBeGreaterThan(0);
  }
});

test.each([SMALL, TALL])('everything has its place in a window of $height points', (room) => {
  const { x, y, cell, can, toolsTop } = placeGarden(room);
  expect(x).toBeGreaterThan(0);
  expect(cell).toBeGreaterThan(40);
  expect(y + (ROWS + 0.9) * cell).toBeLessThan(toolsTop);
  expect(can.x + can.size / 2).toBeLessThan(room.width);
  expect(can.y - 0.8 * can.size).toBeGreaterThan(room.top - 12);
});

/** Pulls whatever is at a place to another one. */
function drag(world: Garden, from: number, to: number, seconds = 0.3, rate = 60) {
  const [a, b] = [middleOf(world, from), middleOf(world, to)];
  touchGarden(world, 1, a.x, a.y);
  live(world, stepGarden, seconds, {
    rate,
    each: (at) => moveGarden(world, 1, a.x + ((b.x - a.x) * (at + 1 / rate)) / seconds, a.y + ((b.y - a.y) * (at + 1 / rate)) / seconds),
  });
  leaveGarden(world, 1);
}

test.each([30, 60, 120])('at %d steps a second a swap plants flowers, and one that leads nowhere goes back', (rate) => {
  const world = gardenAt(0);
  const [{ one, other }] = swapsOf(world);
  drag(world, one, other, 0.3, rate);
  const events = settle(world, stepGarden, resting, 60, rate);
  expect(events.filter(({ what }) => what === 'grows').length).toBeGreaterThan(2);
  const { kept } = events.findLast((event) => event.what === 'settled') ?? {};
  expect(kept?.plants).toMatch(/[a-f]/);
  expect(kindsIn(newGarden({ ...FIRST, ...kept }, world.place))).toEqual(kindsIn(world));

  const before = kindsIn(world);
  const can = swapsOf(world).map(({ one, other }) => `${one} ${other}`);
  const dull = before.findIndex(
    (kind, cell) => columnOf(cell) < COLUMNS - 1 && kind !== before[cell + 1] && !can.includes(`${cell} ${cell + 1}`),
  );
  drag(world, dull, dull + 1, 0.3, rate);
  expect(settle(world, stepGarden, resting, 60, rate).map(({ what }) => what)).toContain('refused');
  expect(kindsIn(world)).toEqual(before);
});

test('a quick hand is not lost, and whoever leaves while stones still ring finds the swap done', () => {
  const world = gardenAt(0);
  const [first] = swapsOf(world);
  trySwap(world, first.one, first.other);
  // Two in the last row, where nothing falls yet.
  const [one, other] = [ROWS * COLUMNS - 2, ROWS * COLUMNS - 1];
  const before = kindsIn(world);
  trySwap(world, one, other);
  expect(kindsIn(world)).toEqual(before);
  const swapped = live(world, stepGarden, 0.6).filter(({ what }) => what === 'swapped');
  expect(kindsIn(world)[one]).toBe(before[other]);
  const left = newGarden({ ...FIRST, ...(swapped[0] as { kept: Partial<Kept> }).kept }, world.place);
  settle(left, stepGarden, resting);
  expect(left.plants.filter(Boolean).length).toBeGreaterThan(2);
});

test('a stone skips across the pond, and changes places with one on the far side', () => {
  const world = gardenAt(3);
  const over = swapsOf(world).find(({ one, other }) => other - one > COLUMNS || (rowOf(one) === rowOf(other) && other - one > 1));
  const [one, other] = over ? [over.one, over.other] : [2 * COLUMNS + 3, 5 * COLUMNS + 3];
  drag(world, one, other, 0.5);
  expect(settle(world, stepGarden, resting).map(({ what }) => what)).toContain('skips');
});

test('bindweed holds its stones, slips off a hasty hand, and comes out for a slow one', () => {
  const world = gardenAt(5);
  const [root, tip] = [world.weed[0], world.weed[world.weed.length - 1]];
  touchGarden(world, 1, middleOf(world, root).x, middleOf(world, root).y);
  expect(world.events.map(({ what }) => what)).toEqual(['tied']);
  drag(world, tip, root, 0.12);
  expect(world.thrown).toBe(0);
  for (let n = 0; n < 3 && !world.thrown; n++)
    drag(world, world.weed[Math.max(0, Math.ceil(world.weed.length - world.torn) - 1)], n % 2 ? tip : root, 4);
  expect(world.thrown).toBeGreaterThan(0);
});

test('what grows in dry earth stays small until the can was over it', () => {
  const world = gardenAt(2);
  const [{ one, other }] = swapsOf(world);
  trySwap(world, one, other);
  settle(world, stepGarden, resting);
  const cell = world.plants.findIndex(Boolean);
  expect(world.plants[cell]?.open.at).toBeLessThan(0.6);
  const { can } = world.place;
  const to = middleOf(world, cell);
  touchGarden(world, 1, can.x, can.y - 0.3 * can.size);
  live(world, stepGarden, 3, {
    each: (at) => moveGarden(world, 1, to.x + 8 * Math.sin(9 * at), to.y),
  });
  leaveGarden(world, 1);
  settle(world, stepGarden, resting);
  expect([world.wet[cell], (world.plants[cell]?.open.at ?? 0) > 0.9]).toEqual([true, true]);
});

test('the can gets into every corner, and a hand that never rests finishes all the same', () => {
  const world = gardenAt(2);
  const { can } = world.place;
  for (const cell of [0, COLUMNS - 1, (ROWS - 1) * COLUMNS, ROWS * COLUMNS - 1]) {
    const to = middleOf(world, cell);
    touchGarden(world, 1, can.x, can.y - 0.3 * can.size);
    live(world, stepGarden, 2, { each: () => moveGarden(world, 1, to.x, to.y) });
    leaveGarden(world, 1);
    settle(world, stepGarden, resting);
    expect(world.wet[cell]).toBe(true);
  }

  // with the last drop, which is still in the air when the can is let go of, the garden is full
  const dry = newGarden({ ...bedAt(2), plants: 'a'.repeat(COLUMNS * ROWS), wet: world.wet.map((_, n) => n).slice(1) }, world.place);
  touchGarden(dry, 1, can.x, can.y - 0.3 * can.size);
  const first = middleOf(dry, 0);
  for (let n = 0; n < 200 && !dry.drops.length; n++) live(dry, stepGarden, 1 / 60, { each: () => moveGarden(dry, 1, first.x, first.y) });
  leaveGarden(dry, 1);
  settle(dry, stepGarden, resting);
  expect(dry.full).toBeDefined();

  const hasty = newGarden({ ...bedAt(1), plants: 'a'.repeat(COLUMNS * ROWS - 1).concat('.') }, world.place);
  for (let n = 0; n < 400 && hasty.full === undefined; n++) {
    const all = swapsOf(hasty);
    if (all.length) trySwap(hasty, all[n % all.length].one, all[n % all.length].other);
    live(hasty, stepGarden, 0.4);
  }
  expect(hasty.full).toBeDefined();
});

test('seeds of yesterday are shaken out over the new bed', () => {
  const world = newGarden(bedAfter({ ...FIRST, day: '2027-01-01' }, '2027-01-02'), placeGarden(SMALL));
  drag(world, 0, COLUMNS - 1, 0.6);
  drag(world, COLUMNS, 2 * COLUMNS - 1, 0.6);
  expect([world.plants.filter(Boolean).length, world.seeds]).toEqual([9, 0]);
});
