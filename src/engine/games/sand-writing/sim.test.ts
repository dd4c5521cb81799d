import { live, settle } from '../../shared/stage/live.testing';
import type { Room } from '../../shared/stage/room';
import { edgeAt, FIRST, type Kept, newBeach, since } from './beach';
import { HANDS, resting, stepBeach } from './sim';
import { callWave } from './waves';

const SMALL: Room = { width: 360, height: 640, top: 64, bottom: 616, still: false };
const WIDE: Room = { width: 900, height: 700, top: 64, bottom: 680, still: false };
const beach = (kept: Partial<Kept> = {}, room = SMALL, dark = false) => newBeach({ ...FIRST, ...kept }, room, dark);
type Beach = ReturnType<typeof beach>;

function draw(world: Beach, way: readonly (readonly [number, number])[]) {
  const [from, ...rest] = way;
  HANDS.down(world, 1, ...from);
  for (const place of rest) HANDS.move(world, 1, ...place);
  HANDS.up(world, 1);
}

test.each([
  [30, SMALL],
  [60, WIDE],
  [120, SMALL],
])('waves come and go alike at %i frames, inside the window', (rate, room) => {
  const world = beach({}, room);
  let lowest = 0;
  const events = live(world, stepBeach, 100, { rate, each: () => (lowest = Math.max(lowest, world.edge.line + world.edge.bow)) });
  expect(events.filter(({ what }) => what === 'gone')).toHaveLength(3);
  expect(lowest).toBeLessThan(room.height);
  expect(world.bird?.y).toBeLessThan(room.height);
});

test('no wave comes while somebody writes, nor between two letters', () => {
  const world = beach();
  live(world, stepBeach, 40, {
    each: (seconds) => {
      if (Math.abs((seconds % 4) - 1) < 0.001) HANDS.down(world, 1, 180, 400);
      if (Math.abs((seconds % 4) - 2) < 0.001) HANDS.up(world, 1);
    },
  });
  expect(world.all).toBe(0);
});

test('the third wave takes what was written, and nothing of it is kept', () => {
  const world = beach({ waves: 9 });
  draw(world, [
    [100, 300],
    [180, 420],
    [260, 300],
  ]);
  expect(world.traces.length).toBeGreaterThan(10);
  const events = [1, 2, 3].flatMap(() => {
    callWave(world);
    return live(world, stepBeach, 14);
  });
  const kept = events.flatMap((event) => ('kept' in event ? [event.kept] : []));
  expect(events.flatMap((event) => (event.what === 'gone' ? event.taken : []))).toEqual([false, false, true]);
  expect(Object.keys(Object.assign({}, ...kept)).sort()).toEqual(['things', 'turtles', 'waves']);
  expect(world.traces).toEqual([]);
  expect(world.stars.length).toBeGreaterThan(5); // it was night
});

test('three touches of the water are three waves, unless somebody writes again', () => {
  const world = beach();
  const touch = () => {
    HANDS.down(world, 1, 180, 90);
    HANDS.up(world, 1);
  };
  const line = [
    [100, 300],
    [180, 420],
  ] as const;
  draw(world, line);
  for (let n = 0; n < 3; n++) touch();
  expect(live(world, stepBeach, 22).flatMap((event) => (event.what === 'gone' ? event.taken : []))).toEqual([false, false, true]);
  touch();
  touch();
  draw(world, line);
  expect(live(world, stepBeach, 16).filter(({ what }) => what === 'gone')).toHaveLength(1);
});

test('a minute without any call already brings the bird and the first turtle', () => {
  const events = live(beach(), stepBeach, 60).map(({ what }) => what);
  expect(events).toEqual(expect.arrayContaining(['peeps', 'hatches']));
});

test('a young turtle takes a line for its way, and all reach the sea in the end', () => {
  const world = beach({ waves: 6 });
  live(world, stepBeach, 1);
  const [turtle] = world.turtles;
  const { x, y } = turtle;
  draw(world, [
    [x, y - 10],
    [x + 90, y - 60],
    [x + 90, y - 120],
  ]);
  let aside = 0;
  live(world, stepBeach, 9, { each: () => (aside = Math.max(aside, turtle.x - x)) });
  expect(aside).toBeGreaterThan(70);
  live(world, stepBeach, 240);
  expect(world.atSea).toBeGreaterThanOrEqual(3);
});

test('the bird keeps its feet dry', () => {
  const world = beach({ waves: 1 });
  let deepest = 0;
  const wets = () => {
    if (world.bird) deepest = Math.max(deepest, edgeAt(world.edge, world.bird.x) - world.bird.y);
  };
  live(world, stepBeach, 60, { each: wets });
  expect(world.bird).toBeDefined();
  expect(deepest).toBeLessThan(12);
});

test('what is thrown into the sea comes back with a wave', () => {
  const world = beach();
  const [{ x, y }] = world.things;
  HANDS.down(world, 1, x, y);
  HANDS.move(world, 1, 180, 90);
  HANDS.up(world, 1);
  expect(world.things[0].y).toBe(90);
  callWave(world);
  live(world, stepBeach, 14);
  expect(world.things[0].y).toBeGreaterThan(180);
});

test('at night the sea falls asleep; without motion it waits for a hand', () => {
  const night = beach({ waves: 30 }, SMALL, true);
  settle(night, stepBeach, resting, 600);
  HANDS.down(night, 1, 180, 90);
  HANDS.up(night, 1);
  expect(live(night, stepBeach, 20).some(({ what }) => what === 'gone')).toBe(true);
  settle(beach({}, { ...SMALL, still: true }), stepBeach, resting, 2);
});

test.each([
  { when: 'a minute later', hours: 0.02, waves: 7, things: 1 },
  { when: 'the next day', hours: 20, waves: 0, things: 2 },
])('$when it is found with $things things', ({ hours, waves, things }) => {
  const left = 1.8e12;
  const found = since({ ...FIRST, waves: 7, left }, left + hours * 3_600_000);
  expect([found.waves, found.things.length]).toEqual([waves, things]);
});

test('something broken begins anew', () => {
  expect(since({ ...FIRST, things: [[99, 0, 0, 0]] }, 1)).toBe(FIRST);
});
