/*
 * Plays whole mornings without a screen and checks what is left on the carpet. Helpers open a
 * world from a partial save, move one finger while the clock runs, or vacuum all four lanes; the
 * tests then read the pile, the crumbs, the events and the toy. Some feed the kept events into a
 * second world, to prove that a save alone restores the scene. Others call moveCarpet without any
 * step between, so the lanes must come from the hand's movement itself.
 */
import { live, settle } from '../../shared/stage/live.testing';
import { look, strokedShare } from './lanes';
import { bringToy, leaveCarpet, moveCarpet, openCarpet, resting, runLane, stepCarpet, touchCarpet } from './sim';
import { type CarpetEvent, FIRST, HALF, type Kept, laneX, placeCarpet, type World } from './world';

const ROOMS = [
  { width: 412, height: 915, top: 60, bottom: 899, still: false },
  { width: 360, height: 640, top: 60, bottom: 624, still: false },
  { width: 900, height: 600, top: 60, bottom: 590, still: true },
];
const open = (kept: Partial<Kept> = {}, room = ROOMS[0]) => openCarpet({ ...FIRST, ...kept }, placeCarpet(room));
/**
 * Later saves overwrite earlier ones field by field, as if they had been written one after the
 * other. Without a keep event the result is empty and opens a first day.
 */
const keptBy = (events: CarpetEvent[]) =>
  Object.assign({}, ...events.flatMap((event) => (event.what === 'keep' ? [event.save] : []))) as Partial<Kept>;

/** One finger that goes so many points of the carpet, from the machine. */
function stroke(world: World, dx: number, dy: number, rate = 60, speed = 600) {
  const { scale, x } = world.place;
  // The finger sets down level with the machine, so dx and dy count from where the head already
  // is.
  const from = x + world.head.x * scale;
  const seconds = Math.hypot(dx, dy) / speed;
  touchCarpet(world, 1, from, 300);
  const each = (time: number) => {
    // The finger is one step ahead of the clock and stops at the end of its way. A stroke of 620
    // points at 600 a second takes about 1.03 seconds.
    const share = Math.min(1, (time + 1 / rate) / seconds);
    moveCarpet(world, 1, from + dx * share * scale, 300 + dy * share * scale);
  };
  const events = live(world, stepCarpet, seconds + 0.05, { rate, each });
  leaveCarpet(world, 1);
  // A little time after letting go, so that events which follow the lifted hand are caught as
  // well.
  return [...events, ...live(world, stepCarpet, 0.2, { rate })];
}

/** All of the carpet, one lane beside the other, first away from the door and then towards it. */
function vacuum(world: World, rate = 60) {
  // Goes to the rightmost lane first; the loop then works to the left, 85 points or one mouth at a
  // time.
  const events = stroke(world, 80, 0, rate);
  for (let lane = 0; lane < 4; lane++) {
    if (lane) events.push(...stroke(world, -85, 0, rate));
    // Each stroke drifts 4 points sideways, which is the wavering of the hand. Even lanes go away
    // from the door and odd ones come back, and 620 is more than the carpet's 560.
    events.push(...stroke(world, 4, lane % 2 ? 620 : -620, rate));
  }
  return events;
}

// At 30 steps a second the finger jumps 20 points at once, more than two cells of the grid, so
// gaps would show here first.
test.each([30, 60, 120])('at %i steps a second a wavering hand draws four straight lanes without a gap', (rate) => {
  const world = open();
  vacuum(world, rate);
  expect(strokedShare(world.pile)).toBeGreaterThan(0.95);
  expect(look(world.pile)).toMatchObject({ pattern: 'lanes', stripes: 4 });
  expect(world.crumbs.length).toBeLessThan(30);
});

test.each([
  [0, 1, 2, 3],
  [3, 2, 1, 0],
])('a hand that pushes and draws back in each lane leaves stripes, in the order %i %i %i %i', (...order) => {
  const world = open({ crumbs: [] });
  const { x, y, scale } = world.place;
  for (const lane of order) {
    const at = x + laneX(lane) * scale;
    touchCarpet(world, 1, at, y + 270 * scale);
    for (let up = 0; up <= 540; up += 6) moveCarpet(world, 1, at, y + (270 - up) * scale);
    for (let up = 540; up >= 0; up -= 6) moveCarpet(world, 1, at, y + (270 - up) * scale);
    leaveCarpet(world, 1);
  }
  expect(look(world.pile)).toMatchObject({ pattern: 'lanes', straight: true });
  // Neighbouring stripes of one tone count as one, so more than five means that pushed pile still
  // shows between the pulled lanes.
  expect(look(world.pile).stripes).toBeGreaterThan(5);
  expect(strokedShare(world.pile)).toBeGreaterThan(0.95);
});

test.each(ROOMS)('in a window of $width × $height the lanes are found again, and the cat on them', (room) => {
  const world = open({}, room);
  const events = vacuum(world);
  // Only the kept events reach this second world. The saved lanes must lead to the same view of
  // the pile.
  const again = open(keptBy(events), room);
  expect(look(again.pile)).toEqual(look(world.pile));
  expect(again.crumbs).toHaveLength(world.crumbs.length);
  // Ends as soon as the carpet is clean; five rounds are the limit, so a crumb that cannot be
  // taken fails the test instead of hanging it.
  for (let round = 0; round < 5 && world.phase === 'cleaning'; round++) {
    for (let lane = 0; lane < 4; lane++) {
      runLane(world, lane);
      events.push(...live(world, stepCarpet, 2));
    }
  }
  events.push(...settle(world, stepCarpet, resting));
  expect(events.map(({ what }) => what)).toEqual(expect.arrayContaining(['clean', 'asleep']));
  const later = open(keptBy(events), room);
  expect(later.asleep).toBe(true);
  // A precision of 0 allows a difference of less than half a point.
  expect(later.cat.x).toBeCloseTo(world.cat.x, 0);
});

test('her hair is rolled up by one stroke, and taken by the next one', () => {
  const world = open({ day: 1, bed: [laneX(1), 26], toy: [0, 0, 1] });
  // Counts loose hair and rolled tufts together, so rolling up alone does not change the number.
  const hairs = () => world.crumbs.filter(({ kind }) => kind === 6 || kind === 7).length;
  const before = hairs();
  runLane(world, 1);
  live(world, stepCarpet, 2);
  // The first run only turns hair into tufts, which cling to a stroke of the same way. The next
  // run has to go the other way to take them.
  expect(hairs()).toBe(before);
  runLane(world, 1);
  live(world, stepCarpet, 2);
  expect(hairs()).toBeLessThan(0.4 * before);
});

test('without sight a sock on the carpet is no obstacle, and she gets it even out of the mouth', () => {
  const world = open({ day: 1 });
  for (let round = 0; round < 4; round++) {
    for (let lane = 0; lane < 4; lane++) {
      runLane(world, lane);
      live(world, stepCarpet, 2);
    }
  }
  expect(world.crumbs).toEqual([]);

  const stuck = open({ day: 1 });
  if (stuck.toy) stuck.toy.at = 'mouth';
  bringToy(stuck);
  live(stuck, stepCarpet, 3);
  // After three seconds the paw may still be holding the sock or may already have left with it;
  // both are right.
  expect(['paw', 'gone']).toContain(stuck.toy?.at);
});

test.each([
  { name: 'across', way: (n: number) => [-160, -230 + 38 * n, 165, -230 + 38 * n] },
  {
    name: 'across and then away from you',
    // Seven rows 60 points apart, from -200 to 160, then seven columns 45 apart, from -150 to 120,
    // each drawn from the near edge to the far one.
    way: (n: number) => (n < 7 ? [-160, 60 * n - 200, 165, 60 * n - 200] : [45 * (n - 7) - 150, 275, 45 * (n - 7) - 150, -240]),
  },
])('a hand that strokes $name finds no crumb that the machine will not take', ({ way }) => {
  const world = open();
  const { x, y, scale } = world.place;
  for (let n = 0; n < 14; n++) {
    const [fromX, fromY, toX, toY] = way(n);
    const at = (share: number) => [x + (fromX + (toX - fromX) * share) * scale, y + (fromY + (toY - fromY) * share) * scale] as const;
    touchCarpet(world, 1, ...at(0));
    live(world, stepCarpet, 0.7, { each: (time) => moveCarpet(world, 1, ...at(Math.min(1, time / 0.6))) });
    leaveCarpet(world, 1);
  }
  expect(world.crumbs.length).toBeLessThan(4);
  expect(strokedShare(world.pile)).toBeGreaterThan(0.88);
});

test('it comes to a hand that strokes beside it, wherever that is', () => {
  const world = open();
  const { x, y, scale } = world.place;
  // Neighbouring numbers are never next to each other in this order until the end, so the machine
  // has to cross to a hand that sets down elsewhere.
  for (const lane of [0, 2, 1, 3]) {
    const at = x + laneX(lane) * scale;
    touchCarpet(world, 1, at, y + 270 * scale);
    for (let up = 0; up <= 560; up += 8) moveCarpet(world, 1, at, y + (270 - up) * scale);
    leaveCarpet(world, 1);
  }
  expect(strokedShare(world.pile)).toBeGreaterThan(0.85);
});

test('on the next morning, in the same world, she comes and sleeps again', () => {
  const world = open({ phase: 'asleep', sleeps: [0, 26] });
  // The same copying as on entering a new day. Were asleep left standing from yesterday, the walk
  // would not send its event again.
  Object.assign(world, open({ day: 1, crumbs: [], toy: [0, 0, 1] }));
  const events = vacuum(world);
  events.push(...settle(world, stepCarpet, resting));
  expect(events.map(({ what }) => what)).toEqual(expect.arrayContaining(['clean', 'asleep']));
});

test('a sock blocks the mouth until the hand lets go, and the paw takes it at the edge', () => {
  const world = open({ day: 1, toy: [84, 100, 0] });
  const events = stroke(world, 0, -300);
  expect(events.map(({ what }) => what)).toEqual(expect.arrayContaining(['stuck', 'freed']));
  bringToy(world);
  expect(live(world, stepCarpet, 2).map(({ what }) => what)).toContain('took');
  expect(world.toy?.at).toBe('gone');
});

test('careless hands push nothing off the carpet, all comes to rest, and a broken save opens', () => {
  const world = open({ day: 2 });
  // Sine and cosine with unrelated factors throw the hand in ever other directions, at four times
  // the usual speed, yet the same in each run.
  for (let n = 0; n < 24; n++) stroke(world, 500 * Math.sin(2.4 * n), 700 * Math.cos(1.7 * n), 60, 2400);
  settle(world, stepCarpet, resting);
  // A day without a chair or a toy checks the head in its place, so the loop needs no cases.
  for (const { x, y } of [...world.crumbs, world.chair ?? world.head, world.toy ?? world.head]) {
    expect(Math.abs(x)).toBeLessThanOrEqual(HALF.width + 60);
    expect(Math.abs(y)).toBeLessThanOrEqual(HALF.height);
  }
  const broken = { day: -3, lanes: [1, 2], crumbs: ['x'], chair: [Number.NaN], toy: null } as unknown as Partial<Kept>;
  // Every field of this save is unusable, and the 110 crumbs of a first day show that it was
  // replaced.
  expect(open(broken).crumbs).toHaveLength(110);
});
