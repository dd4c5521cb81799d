import { live, settle } from '../../shared/stage/live.testing';
import { combBlindly, leaveSheet, moveOnSheet, pourBlindly, rollBlindly, touchSheet, undoStroke } from './hands';
import { BARE, type Work, workOf } from './kept';
import { resting, sheetNow, stepSheet } from './sim';
import { newWorld, placeSheet, type World } from './world';

const TALL = { width: 412, height: 915, top: 100, bottom: 880, still: false };
const SMALL = { width: 360, height: 640, top: 73, bottom: 617, still: false };
const WIDE = { width: 900, height: 600, top: 70, bottom: 580, still: false };
const TODAY = '2027-01-02';

const sheet = (work: Partial<Work> = {}, room = TALL) => newWorld({ ...BARE, ...work }, placeSheet(room), TODAY);

function stroke(world: World, way: readonly (readonly [number, number])[], rate = 60) {
  touchSheet(world, 1, ...way[0]);
  for (const [x, y] of way) {
    moveOnSheet(world, 1, x, y);
    live(world, stepSheet, 1 / 30, { rate });
  }
  leaveSheet(world, 1);
}

const wave = Array.from({ length: 20 }, (_, n) => [20 + 19 * n, 420 + 70 * Math.sin(n / 3)] as const);
/** How far threads lie apart; all of them may have moved on together. */
function far(one: readonly number[], other: readonly number[]) {
  const apart = one.map((value, n) => value - other[n]);
  const all = apart.reduce((sum, value) => sum + value, 0) / apart.length;
  return Math.max(...apart.map((value) => Math.abs(value - all)));
}

test('paint takes every bend that was combed, alike at 30, 60 and 120 steps a second', () => {
  const [slow, usual, quick] = [30, 60, 120].map((rate) => {
    const world = sheet({ round: 2 });
    stroke(world, wave, rate);
    touchSheet(world, 1, 200, 430);
    live(world, stepSheet, 1, { rate });
    leaveSheet(world, 1);
    live(world, stepSheet, 12, { rate });
    return world;
  });
  expect(usual.full).toBeGreaterThan(0.08);
  for (const other of [slow, quick]) {
    expect(far(other.clay.level, usual.clay.level)).toBeLessThan(0.3);
    expect(Math.abs(other.full - usual.full)).toBeLessThan(0.02);
  }
});

test('the very first stroke is painted by itself; later a finger has to rest, or paint comes after the fifth', () => {
  const painted = (round: number, strokes: number) => {
    const world = sheet({ round });
    for (let n = 0; n < strokes; n++) stroke(world, wave);
    live(world, stepSheet, 5);
    return world.full;
  };
  expect(painted(0, 1)).toBeGreaterThan(0.08);
  expect(painted(1, 4)).toBe(0);
  expect(painted(1, 5)).toBeGreaterThan(0.05);
});

test('a stroke can be taken back: the threads swing to where they were', () => {
  const world = sheet({ round: 2 });
  const before = world.clay.level.slice();
  stroke(world, wave);
  settle(world, stepSheet, resting);
  expect(far(world.clay.level, before)).toBeGreaterThan(1);
  undoStroke(world);
  settle(world, stepSheet, resting);
  expect(far(world.clay.level, before)).toBeLessThan(0.2);
});

test.each([SMALL, TALL, WIDE])('each kind of sheet becomes a vase in a window of $width × $height, also without a finger', (room) => {
  for (const round of [0, 1, 2]) {
    const world = sheet({ round }, room);
    combBlindly(world, round === 1);
    rollBlindly(world);
    for (let n = 0; n < 12; n++) {
      pourBlindly(world);
      live(world, stepSheet, 1.2);
    }
    const events = settle(world, stepSheet, resting, 150);
    expect(events).toContainEqual(expect.objectContaining({ what: 'stands' }));
    const { ground } = world.place;
    for (const { x, y } of world.things) {
      expect(x).toBeGreaterThan(0);
      expect(x).toBeLessThan(ground.wide);
      expect(y).toBeGreaterThan(ground.top);
      expect(y).toBeLessThan(ground.bottom);
    }
    expect(round !== 0 || events.some(({ what }) => what === 'woke')).toBe(true);
    expect(world.things.filter(({ kind, look }) => kind === 'seed' && look >= 0)).toHaveLength(round === 1 ? 4 : 0);
  }
});

test('a flower is larger the further its paint has run, so a road is worth combing', () => {
  const sizes = [0, 200].map((away) => {
    const world = sheet({ round: 1 });
    const [seed] = world.things;
    touchSheet(world, 1, seed.x + away, seed.y);
    live(world, stepSheet, 1);
    leaveSheet(world, 1);
    live(world, stepSheet, 8);
    return seed.size;
  });
  expect(sizes[1]).toBeGreaterThan(sizes[0] + 8);
});

test('it goes on where it was, in the middle of a sheet too; what cannot be read is a bare sheet', () => {
  const world = sheet();
  for (let n = 0; n < 34; n++) combBlindly(world, n % 5 === 4); // more than can be taken back
  pourBlindly(world);
  live(world, stepSheet, 6);
  const kept = workOf(sheetNow(world));
  expect(JSON.stringify(kept).length).toBeLessThan(20_000);
  const again = sheet(JSON.parse(JSON.stringify(kept)));
  live(again, stepSheet, 2);
  live(world, stepSheet, 2);
  expect(far(again.clay.level, world.clay.level)).toBeLessThan(0.5);
  expect(again.full).toBeCloseTo(world.full, 1);
  expect(sheet({ level: 'x', paint: '?', strokes: ['+'], things: [[]] }).full).toBe(0);
});

test('a sheet that looks full becomes a vase soon, and nobody hunts for the last gaps', () => {
  const world = sheet({}, SMALL);
  const fingers = [
    [180, 200],
    [100, 300],
    [250, 450],
  ];
  for (const [id, [x, y]] of fingers.entries()) touchSheet(world, id, x, y);
  live(world, stepSheet, 4);
  for (const id of fingers.keys()) leaveSheet(world, id);
  const seconds = (until: () => boolean) => {
    let gone = 0;
    for (; gone < 60 && !until(); gone++) live(world, stepSheet, 1);
    return gone;
  };
  expect(seconds(() => world.full > 0.88)).toBeLessThan(30);
  expect(seconds(() => world.vase > 0)).toBeLessThan(10);
});

test('however wildly five fingers comb, heights stay in their bounds, and a full sheet can be laid down again', () => {
  const world = sheet();
  for (const id of [1, 2, 3, 4, 5]) touchSheet(world, id, 60 * id, 200 + 100 * id);
  live(world, stepSheet, 20, {
    each(seconds) {
      for (const id of [1, 2, 3, 4, 5])
        moveOnSheet(world, id, 206 + 260 * Math.sin(9 * seconds + id), 500 + 400 * Math.cos(7 * seconds * id));
    },
  });
  for (const id of [1, 2, 3, 4, 5]) leaveSheet(world, id);
  expect(Math.max(...world.clay.level.map(Math.abs))).toBeLessThan(64);
  world.clay.paint.fill(1);
  world.clay.runs = true;
  const rolled = () => live(world, stepSheet, 1).some(({ what }) => what === 'rolls up');
  for (let seconds = 0; !rolled(); seconds++) expect(seconds).toBeLessThan(60);
  touchSheet(world, 1, 200, 400);
  expect(live(world, stepSheet, 2)).toContainEqual({ what: 'lies' });
});
