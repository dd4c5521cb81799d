import { pick, rng } from '@/kit/numbers/random';
import { HANDS } from '../../shared/boards/hands';
import { take as takeThings } from '../../shared/boards/play';
import { sitDown } from '../../shared/boards/sit.testing';
import { screenX, screenY } from '../../shared/boards/table';
import { DISCS, isJump } from './game';
import { newCheckers, stepCheckers } from './world';

const how = { make: newCheckers, step: stepCheckers as never };
const FRIEND = { seat: { guest: 'friend', won: 0 } } as const;

beforeEach(() => jest.useFakeTimers());

test.each([
  { rate: 30, width: 360, height: 640 },
  { rate: 60, width: 1280, height: 800 },
  { rate: 120, width: 412, height: 915 },
])('two friends play to the end by tapping, at $rate frames a second in $width × $height, and every crown comes to rest', (room) => {
  const random = rng(12);
  const { match, world, settle, tap, isInPlace } = sitDown(DISCS, FRIEND, random, { ...how, ...room });
  const seen = new Set<string>();
  for (let n = 0; n < 70 && !match.now().over; n++) {
    const { move, way } = pick(random, DISCS.waysOf(match.now().table));
    const { x, z } = world.things[way.thing];
    tap(x, z);
    settle();
    const to = way.stops[way.stops.length - 1];
    tap(to.x, to.z);
    settle();
    expect(match.now().moves).toHaveLength(n + 1);
    expect(isInPlace()).toBe(true);
    if (isJump(move)) seen.add(`${move.length - 1} hops`);
    if (world.crowns.length) seen.add('a crown');
  }
  expect([...seen]).toEqual(expect.arrayContaining(['1 hops', '2 hops']));
  match.again();
  settle();
  expect(world.crowns).toHaveLength(0);
});

test('a finger that leads a disc hops with it, and the dog answers; a touch meanwhile waits', () => {
  const { match, world, places, live, settle, tap, isInPlace, heard } = sitDown(DISCS, {}, rng(1), how);
  // Far from the others, so that nobody has to jump.
  const at = (x: number, z: number) => [screenX(places, x, z), screenY(places, z)] as const;
  HANDS.down(world, 1, ...at(0.5, 5.5));
  for (let part = 0; part <= 10; part++) {
    HANDS.move(world, 1, ...at(0.5 + 0.1 * part, 5.5 - 0.1 * part));
    live(0.03);
  }
  HANDS.up(world, 1, ...at(1.5, 4.5));
  live(0.3);
  expect(match.now()).toMatchObject({ moves: [[40, 33]], thinks: true });
  tap(1.5, 4.5); // it is lifted again when the dog has moved
  expect(world.held).toBe(-1);
  for (let n = 0; n < 40 && (world.held < 0 || world.show); n++) live(0.25);
  expect(match.now().moves).toHaveLength(2);
  const { x, z } = world.things[world.held].home;
  expect([x, z]).toEqual([1.5, 4.5]);
  tap(1.5, 4.5);
  settle();
  expect(isInPlace()).toBe(true);
  expect(heard.some(({ what }) => what === 'settled')).toBe(true);
});

test('who presses squares without a finger while the dog still moves is heard afterwards', () => {
  const { match, world, live, settle } = sitDown(DISCS, {}, rng(1), how);
  const touch = (x: number, z: number) => takeThings(world, { how: 'touch', place: { x, z } });
  touch(0.5, 5.5);
  live(0.2);
  touch(1.5, 4.5);
  for (let n = 0; n < 100 && !world.show; n++) live(0.1);
  const { move, way } = DISCS.waysOf(match.now().table)[0];
  touch(world.things[way.thing].home.x, world.things[way.thing].home.z);
  touch(way.stops[0].x, way.stops[0].z);
  settle();
  expect(match.now().moves[2]).toEqual(move);
});

test('hurried taps anywhere never part the board from its game, nor leave it restless', () => {
  const random = rng(6);
  const { match, settle, live, tap, isInPlace, world } = sitDown(DISCS, {}, random, how);
  for (let n = 0; n < 500; n++) {
    const anywhere = { x: 9 * random() - 0.5, z: 10 * random() - 1 };
    const { held, reach, now, things } = world;
    const meant = held >= 0 ? reach[0] : now.ways.length ? things[pick(random, [...now.ways]).thing].home : undefined;
    const { x, z } = (random() < 0.6 && meant) || anywhere;
    tap(x, z);
    if (random() < 0.02) match.undo();
    live(0.4 * random());
  }
  settle(60);
  if (world.held >= 0) tap(world.things[world.held].home.x, world.things[world.held].home.z);
  settle(60);
  expect(isInPlace()).toBe(true);
  expect(match.now().moves.length).toBeGreaterThan(5);
});

test('without motion each move is there at once', () => {
  const { match, live, tap, isInPlace } = sitDown(DISCS, FRIEND, rng(1), { ...how, still: true });
  tap(2.5, 5.5);
  live(0.1);
  tap(3.5, 4.5);
  live(0.1);
  expect(match.now().moves).toEqual([[42, 35]]);
  expect(isInPlace()).toBe(true);
});

test('a row of hops goes on where it was after a reload, and all who have won cheer at the end', () => {
  const random = rng(3);
  const { match, world, settle, tap, kept } = sitDown(DISCS, FRIEND, random, how);
  const isRow = ({ way }: { way: { stops: readonly object[] } }) => way.stops.length > 1;
  for (let row = DISCS.waysOf(match.now().table).find(isRow); !row; row = DISCS.waysOf(match.now().table).find(isRow)) {
    match.move(pick(random, DISCS.waysOf(match.now().table)).move);
    settle();
  }
  const { move, way } = DISCS.waysOf(match.now().table).find(isRow) as ReturnType<typeof DISCS.waysOf>[number];
  tap(world.things[way.thing].x, world.things[way.thing].z);
  settle();
  tap(way.stops[0].x, way.stops[0].z);
  settle();
  expect(match.now().moves).not.toContainEqual(move);

  const again = sitDown(DISCS, kept(), random, how);
  again.settle();
  expect(again.world).toMatchObject({ held: way.thing, path: [way.stops[0]] });
  const end = way.stops[way.stops.length - 1];
  again.tap(end.x, end.z);
  again.settle();
  expect(again.match.now().moves.at(-1)).toHaveLength(move.length);
  expect(again.isInPlace()).toBe(true);

  while (!again.match.now().over) {
    again.match.move(pick(random, DISCS.waysOf(again.match.now().table)).move);
    again.settle();
  }
  const cheers = again.heard.filter(({ what }) => (what as string) === 'cheer');
  expect(cheers).toHaveLength(again.match.now().winner === undefined ? 0 : 12);
  // The podium stands; a step back takes it down.
  expect(again.world.things.filter(({ how }) => how === 'lies').length).toBeGreaterThan(cheers.length ? 9 : -1);
  again.match.undo();
  again.settle();
  expect(again.isInPlace()).toBe(true);
});
