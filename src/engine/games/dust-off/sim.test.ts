import { live, settle } from '../../shared/stage/live.testing';
import { DIGS } from './digs';
import { layDig } from './places';
import { helpDig, leaveDig, moveDig, restingDig, stepDig, touchDig } from './sim';
import { type DigEvent, FIRST, type Kept, newWorld, type World } from './world';

const ROOMS = [
  { width: 360, height: 640, top: 60, bottom: 600, still: false },
  { width: 840, height: 600, top: 60, bottom: 560, still: true },
];
const keptOf = (kept: Kept, events: DigEvent[]): Kept =>
  Object.assign({ ...kept }, ...events.flatMap((event) => (event.what === 'kept' ? event.kept : [])));

/** Brushes over the middle of the tray, to and fro. */
function brush(world: World, seconds: number, rate = 60) {
  const { tray } = world.place;
  const at = (t: number) => [tray.x + tray.width * (0.5 + 0.3 * Math.sin(4 * t)), tray.y + tray.height * (0.34 + 0.04 * t)] as const;
  touchDig(world, 1, ...at(0));
  const events = live(world, stepDig, seconds, { rate, each: (t) => moveDig(world, 1, ...at(t)) });
  leaveDig(world, 1);
  return [...events, ...live(world, stepDig, 1, { rate })];
}

test.each([30, 60, 120])('at %i steps a second a brush bares as much clay, and all sand comes to rest', (rate) => {
  const world = newWorld(FIRST, layDig(ROOMS[0]));
  brush(world, 8, rate);
  expect(world.buried).toBeGreaterThan(0.45);
  expect(world.buried).toBeLessThan(0.9);
  settle(world, stepDig, restingDig, 30, rate);
  for (const high of world.sand.heights) expect(Math.abs(high)).toBeLessThan(120);
});

test('short rubs to and fro bare a place, and clean clay under the finger does not stop them', () => {
  const world = newWorld(FIRST, layDig(ROOMS[0]));
  const { thing, tray } = world.place;
  const [x, y] = [tray.x + thing.x, tray.y + thing.y];
  for (let n = 0; n < 6; n++) {
    touchDig(world, 1, x, y);
    live(world, stepDig, 1, { each: (t) => moveDig(world, 1, x + 28 * Math.sin(12 * t), y + 28 * Math.sin(2.4 * t + n)) });
    leaveDig(world, 1);
  }
  expect([world.buried < 0.87, world.turn]).toEqual([true, FIRST.turn]);
});

test('whoever brushes on without a pause is shown the back of a bowl as well', () => {
  const world = newWorld({ ...FIRST, round: 1 }, layDig(ROOMS[0]));
  const { tray } = world.place;
  const at = (t: number) =>
    [tray.x + tray.width * (0.5 + 0.42 * Math.sin(5 * t)), tray.y + tray.height * (0.5 + 0.45 * Math.sin(0.7 * t))] as const;
  const before = world.turn;
  for (let n = 0; n < 24 && world.turn === before; n++) {
    touchDig(world, n, ...at(0));
    live(world, stepDig, 9, { each: (t) => moveDig(world, n, ...at(t)) });
    leaveDig(world, n);
    live(world, stepDig, 1);
  }
  expect([world.buried <= 0.07, world.turn !== before]).toEqual([true, true]);
});

test('what sticks to its back comes to the front, and is rubbed off where it glints', () => {
  const world = newWorld({ ...FIRST, round: 1 }, layDig(ROOMS[0]));
  for (let n = 0; n < 9 && world.buried > 0.07; n++) {
    helpDig(world);
    live(world, stepDig, 1);
  }
  const { tray } = world.place;
  for (let n = 0; n < 40 && world.free < 0; n++) {
    live(world, stepDig, 4);
    const { x, y } = world.hint ?? { x: 0, y: 0 };
    touchDig(world, 1, tray.x + x, tray.y + y);
    live(world, stepDig, 1.5, { each: (t) => moveDig(world, 1, tray.x + x + 30 * Math.sin(12 * t), tray.y + y + 12 * Math.sin(5 * t)) });
    leaveDig(world, 1);
  }
  expect(world.free).toBeGreaterThan(0);
});

test('half a dig is found again, in another window too, and what can’t be read begins anew', () => {
  const world = newWorld(FIRST, layDig(ROOMS[0]));
  const kept = keptOf(FIRST, brush(world, 12));
  expect(JSON.stringify(kept).length).toBeLessThan(3000);
  for (const room of ROOMS) {
    const again = newWorld(kept, layDig(room));
    live(again, stepDig, 1);
    expect(Math.abs(again.buried - world.buried)).toBeLessThan(0.16);
  }
  const broken = { round: 'x', sand: 7, off: 'y', turn: null } as unknown as Kept;
  const anew = newWorld(broken, layDig(ROOMS[0]));
  live(anew, stepDig, 1);
  expect(anew.buried).toBeGreaterThan(0.95);
});

test.each(DIGS.map(({ vessel, frieze }, round) => ({ name: `${vessel.name} with ${frieze}`, round })))(
  'a helping hand frees the $name',
  ({ round }) => {
    const room = ROOMS[round % 2];
    const world = newWorld({ ...FIRST, round }, layDig(room), room.still);
    const heard = new Set<DigEvent['what']>();
    for (let n = 0; n < 30 && world.free < 0; n++) {
      helpDig(world);
      for (const { what } of live(world, stepDig, 2)) heard.add(what);
    }
    for (const { what } of live(world, stepDig, 4)) heard.add(what);
    for (let n = 0; n < 2; n++) helpDig(world);
    for (const { what } of live(world, stepDig, 2)) heard.add(what);
    expect([...heard]).toEqual(expect.arrayContaining(['bare', 'flake', 'free', 'step', 'runs']));
    expect(heard.has('joins')).toBe(Boolean(DIGS[round].broken));
    settle(world, stepDig, restingDig, 40);
  },
);
