import { rng } from '@/kit/numbers/random';
import { areaOf } from '../../shared/soft/soft';
import { FIRST, type JellyEvent, type Kept, newWorld, placeJelly, ROOM, type World } from './cubes';
import { inPlace } from './flights';
import { leaveJelly, moveJelly, touchJelly } from './hands';
import { resting, stepJelly } from './sim';

const PLACE = { x: 200, y: 700, scale: 1, ceiling: 640 };
const open = (kept: Partial<Kept>, seed = 1) => newWorld({ ...FIRST, ...kept }, PLACE, false, seed);

/** Lets it live until it rests, and gives what has happened. */
function live(world: World, seconds = 25) {
  const events: JellyEvent[] = [];
  for (let frame = 0; frame < 60 * seconds; frame++) {
    stepJelly(world, 1 / 60);
    events.push(...world.events);
    world.events = [];
    if (world.fingers.length === 0 && resting(world)) return events;
  }
  return events;
}

function press(world: World, aside: number, seconds = 0.7) {
  touchJelly(world, 1, PLACE.x + 78 * aside, PLACE.y - 80);
  live(world, seconds);
  leaveJelly(world, 1);
  return live(world);
}

const expectTower = (world: World) => {
  for (const { rank } of world.cubes) expect([rank, inPlace(world, rank)]).toEqual([rank, true]);
};

test('after each leap one more cube comes, until seven stand', () => {
  const world = open({});
  live(world);
  for (let cubes = 3; cubes <= 7; cubes++) {
    expect(press(world, 0)).toContainEqual({ what: 'more', cubes });
    expect(resting(world)).toBe(true);
    expectTower(world);
  }
  expect(press(world, 0).some(({ what }) => what === 'more')).toBe(false);
  expect(world.kept).toMatchObject({ cubes: 7, leaps: 6, taste: 1 });
});

test('who never lets them come to rest gets all seven, too', () => {
  const world = open({});
  for (let leap = 0; leap < 24; leap++) {
    touchJelly(world, 1, PLACE.x, PLACE.y - 80);
    live(world, 0.6);
    leaveJelly(world, 1);
    live(world, 1.4);
  }
  live(world);
  expect(world.kept.cubes).toBe(7);
  expectTower(world);
});

test('what the big one crushes against the wall slips out, and hops back', () => {
  const world = open({ cubes: 4 });
  const small = world.cubes[3];
  for (const point of small.points) {
    point.x += ROOM.half - small.half;
    point.y += -small.half - small.y;
  }
  touchJelly(world, 1, PLACE.x, PLACE.y - 78);
  moveJelly(world, 1, PLACE.x + 190, PLACE.y - 30);
  let flat = 0;
  for (let frame = 0; frame < 90; frame++) {
    stepJelly(world, 1 / 60);
    if (areaOf(small.points) < 0.4 * small.size) flat++;
  }
  expect(flat).toBeLessThan(6);
  leaveJelly(world, 1);
  live(world);
  expectTower(world);
});

test.each([
  { window: [360, 640], at: [180, 356] },
  { window: [900, 600], at: [450, 335] },
])('in a window of $window points a cube follows the finger that holds it', ({ window: [width, height], at: [x, y] }) => {
  const place = placeJelly({ width, height, top: 56, bottom: height - 20, still: false });
  const world = newWorld(FIRST, place, false);
  const upper = () => [place.x + world.cubes[1].x * place.scale, place.y + world.cubes[1].y * place.scale];
  expect(upper()).toEqual([expect.closeTo(x, -1), expect.closeTo(y, -1)]);
  touchJelly(world, 1, x, y);
  expect(world.fingers[0].cube.rank).toBe(1);
  for (const [toX, toY] of [
    [x + 60, y - 90],
    [x - 70, y - 120],
  ]) {
    moveJelly(world, 1, toX, toY);
    live(world, 0.8);
    expect(Math.hypot(upper()[0] - toX, upper()[1] - toY)).toBeLessThan(70 * place.scale);
  }
  leaveJelly(world, 1);
  live(world);
  expectTower(world);
});

test('each somersault is told while it is made, and all of them are counted at the end', () => {
  const world = open({ cubes: 7 });
  const events = press(world, 0.5);
  const made = events.flatMap((event) => (event.what === 'turn' ? event.nth : []));
  const landed = events.find((event) => event.what === 'landed');
  expect(made).toEqual(made.map((_, n) => n + 1));
  expect(landed).toMatchObject({ turns: made.length, fell: false });
  expect(world.drops).toEqual([]);
});

test('a light poke only makes them wobble', () => {
  const world = open({ cubes: 4 });
  live(world);
  expect(press(world, 0, 0.08).map(({ what }) => what)).not.toContain('slung');
});

test('beside the middle they turn over more often, at its edge some fall off and hop back', () => {
  const leap = (aside: number) => {
    const landed = { turns: 0, falls: 0 };
    for (let seed = 1; seed <= 6; seed++) {
      const world = open({ cubes: 7 }, 7919 * seed);
      live(world);
      for (const event of press(world, aside))
        if (event.what === 'landed') landed.turns += event.turns;
        else if (event.what === 'hop') landed.falls++;
      expectTower(world);
    }
    return landed;
  };
  const [middle, beside, edge] = [0, 0.6, 0.95].map(leap);
  expect(middle).toEqual({ turns: 36, falls: 0 });
  expect(beside.turns).toBeGreaterThan(60);
  expect(edge.falls).toBeGreaterThan(0);
});

test('a tap on one that flies turns it over once more, one that comes too late takes nothing away, and it still lands on its place', () => {
  const leap = (taps: number, wait = 0) => {
    const world = open({ cubes: 7 });
    touchJelly(world, 1, PLACE.x, PLACE.y - 80);
    live(world, 0.7);
    leaveJelly(world, 1);
    live(world, 0.4 + wait);
    for (let tap = 0; tap < taps; tap++) {
      const { x, y } = world.cubes[1 + tap];
      touchJelly(world, 1, PLACE.x + x * world.zoom, PLACE.y + y * world.zoom);
      leaveJelly(world, 1);
      live(world, 0.1);
    }
    const landed = live(world).find(({ what }) => what === 'landed');
    expectTower(world);
    return landed;
  };
  expect(leap(0)).toMatchObject({ turns: 6, fell: false });
  expect(leap(3)).toMatchObject({ turns: 9, fell: false });
  expect(leap(1, 0.65)).toMatchObject({ turns: 6, fell: false });
});

test('however wildly several fingers pull, the tower stands again', () => {
  const chance = rng(5);
  for (let time = 0; time < 6; time++) {
    const world = open({ cubes: 7 }, time + 1);
    for (let finger = 0; finger < 4; finger++) touchJelly(world, finger, 120 + 160 * chance(), 200 + 500 * chance());
    for (let move = 0; move < 60; move++) {
      moveJelly(world, Math.floor(4 * chance()), 400 * chance(), 800 * chance());
      live(world, 0.05);
    }
    for (let finger = 0; finger < 4; finger++) leaveJelly(world, finger);
    live(world, 40);
    expect(resting(world)).toBe(true);
    expectTower(world);
  }
});
