import { live } from '../../shared/stage/live.testing';
import { hang, readPowder, writePowder } from './album';
import { burstNext, touchDown, touchMove, touchUp } from './hands';
import { placeWall } from './place';
import { resting, stepWall } from './sim';
import { colouredBy, covered, FIRST, type Kept, leaveOld, newWall, WALLS, type World } from './world';

const WINDOWS = [
  { width: 360, height: 640, top: 60, bottom: 616, still: false },
  { width: 412, height: 915, top: 88, bottom: 891, still: false },
  { width: 800, height: 1280, top: 88, bottom: 1250, still: false },
];
const wall = (kept: Partial<Kept> = {}, window = 1) => newWall({ ...FIRST, ...kept }, placeWall(WINDOWS[window]), false);
const tap = (world: World, x: number, y: number) => {
  touchDown(world, 1, x, y);
  touchUp(world, 1);
};

/** A hand that carries the cactus to one balloon after another. */
function chase(world: World, seconds: number) {
  const prey = world.balloons.find(({ does, y }) => does === 'rises' && y < world.place.floor);
  if (!prey || world.salute > 0) return [];
  touchDown(world, 1, world.cactus.x, world.cactus.y - 40);
  const events = live(world, stepWall, seconds, { each: () => touchMove(world, 1, prey.x, prey.y + 10) });
  touchUp(world, 1);
  return events;
}

test.each(WALLS.flatMap((name, round) => WINDOWS.map((_, window) => ({ name, round, window }))))(
  '$name is full after a while, in window $window',
  ({ name, round, window }) => {
    const world = wall({ round }, window);
    const events = [];
    let seconds = 0;
    for (; seconds < 240 && !world.done; seconds += 0.6) {
      if (name === 'cactus') events.push(...chase(world, 0.9));
      else burstNext(world);
      events.push(...live(world, stepWall, 0.6));
    }
    expect(events.filter(({ what }) => what === 'full')).toHaveLength(1);
    expect(seconds).toBeLessThan(150);
    if (name !== 'ceiling') expect(covered(world)).toBeGreaterThan(0.87);
    live(world, stepWall, 20);
    expect(resting(world)).toBe(true);
  },
);

test('a tap bursts a balloon, and its powder is there the next time', () => {
  const world = wall();
  live(world, stepWall, 2);
  const [{ x, y }] = world.balloons;
  tap(world, x, y);
  const changed = live(world, stepWall, 1).find(({ what }) => what === 'changed');
  const { marks = [] } = changed && 'kept' in changed ? changed.kept : {};
  expect(marks.length).toBe(13 * 6);
  expect(colouredBy(marks, world.place)).toBeCloseTo(covered(world), 1);
  expect(covered(wall({ marks }))).toBeCloseTo(covered(world), 1);
});

test('held air is a balloon: tied when it is large enough, off and away when it is not', () => {
  for (const { seconds, does } of [
    { seconds: 0.4, does: 'flies' },
    { seconds: 2, does: 'rises' },
  ]) {
    const world = wall();
    world.balloons = [];
    touchDown(world, 1, 200, 500);
    live(world, stepWall, seconds);
    touchUp(world, 1);
    expect(world.balloons[0].does).toBe(does);
  }
  const swipe = wall();
  const [{ x, y }] = swipe.balloons;
  touchDown(swipe, 1, x - 90, y);
  for (let way = -90; way <= 0; way += 15) touchMove(swipe, 1, x + way, y);
  expect(live(swipe, stepWall, 0.1).some(({ what }) => what === 'burst')).toBe(true);
});

test('three strokes make a dog, which crosses the wall and sits down before it', () => {
  const world = wall({ round: 3 });
  live(world, stepWall, 6);
  const long = world.balloons.find(({ twists }) => twists);
  if (!long) throw new Error('No long one has come');
  world.balloons = [long];
  for (const along of [-50, 0, 50]) {
    touchDown(world, 1, long.x + along, long.y - 60);
    touchMove(world, 1, long.x + along, long.y - 40);
    touchMove(world, 1, long.x + along, long.y + 40);
    touchUp(world, 1);
  }
  const events = live(world, stepWall, 20);
  expect(events.filter(({ what }) => what === 'dog')).toMatchObject([{ kept: { dogs: [long.ink] } }]);
  expect(events.some(({ what }) => what === 'paw')).toBe(true);
  expect(world.dogs[0].sits).toBe(true);
});

test('the picture hangs as its balloons pull, and is straight when they burst by turns', () => {
  const fair = wall({ round: 5 });
  for (let n = 0; n < 9; n++) {
    burstNext(fair);
    live(fair, stepWall, 0.6);
    expect(Math.abs(fair.hung.tilt)).toBeLessThan(0.3);
  }
  const happened = live(fair, stepWall, 4).map(({ what }) => what);
  expect(happened).toContain('full');
  expect(happened).not.toContain('askew');

  const unfair = wall({ round: 5 });
  const events = [];
  while (unfair.balloons.length > 0) {
    const [{ x, y }] = unfair.balloons;
    tap(unfair, x, y);
    events.push(...live(unfair, stepWall, 0.6));
  }
  expect([...events, ...live(unfair, stepWall, 4)].map(({ what }) => what)).toContain('askew');
  tap(unfair, 206, unfair.hung.y);
  expect(live(unfair, stepWall, 4).map(({ what }) => what)).toContain('full');
});

test('a finished picture swings when it is touched, and hangs straight again', () => {
  const world = wall({ done: true });
  tap(world, 100, 400);
  live(world, stepWall, 0.2);
  expect(Math.abs(world.hung.tilt)).toBeGreaterThan(0.01);
  live(world, stepWall, 20);
  expect(world.hung.tilt).toBe(0);
  expect(resting(world)).toBe(true);
});

test('one has stayed overnight, and a finger makes it young', () => {
  const world = wall();
  leaveOld(world);
  const old = world.balloons.find(({ does }) => does === 'tired');
  if (!old) throw new Error('Nobody has stayed');
  touchDown(world, 1, old.x + 20, old.y);
  live(world, stepWall, 2);
  touchUp(world, 1);
  expect(live(world, stepWall, 0.1).map(({ what }) => what)).toContain('young');
});

test('a finished wall is written small, and read again', () => {
  const marks = [0.2, 0.8, 0.25, 1, 3, 0.82, 0.5, 0.1, 0.02, 1.5, 6, 1];
  const again = readPowder(writePowder(marks));
  for (const n of [0, 1, 2, 4, 6, 7, 8, 10]) expect(again[n]).toBeCloseTo(marks[n], 1);
  let { album } = FIRST;
  for (let round = 0; round < 9; round++) album = hang({ album, round, marks });
  expect(album).toHaveLength(6);
});

test('careless hands leave no balloon outside, and not more powder than a wall can keep', () => {
  for (const round of WALLS.keys()) {
    const world = wall({ round });
    let seed = 5 + round;
    const dice = () => {
      seed = (seed * 16807 + 11) % 2147483647;
      return seed / 2147483647;
    };
    live(world, stepWall, 60, {
      each: () => {
        const [finger, x, y] = [dice() < 0.8 ? 1 : 2, 412 * dice(), 915 * dice()];
        if (dice() < 0.1) touchDown(world, finger, x, y);
        else if (dice() < 0.3) touchMove(world, finger, x, y);
        else if (dice() < 0.2) touchUp(world, finger);
      },
    });
    expect(world.balloons.filter(({ x, y }) => !(x > -80 && x < 492 && y > 0 && y < 1100))).toEqual([]);
    expect(world.marks.length).toBeLessThan(12_000);
  }
});
