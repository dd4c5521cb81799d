import { pick, rng } from '@/kit/numbers/random';
import { sitDown } from '../../shared/boards/sit.testing';
import { screenX, screenY } from '../../shared/boards/table';
import { TURNING } from './game';
import { newReversi, REVERSI_HANDS, stepReversi } from './world';

const how = { make: newReversi, step: stepReversi as never, hands: REVERSI_HANDS as never };
const FRIEND = { seat: { guest: 'friend', won: 0 } } as const;

beforeEach(() => jest.useFakeTimers());

test.each([
  { rate: 30, width: 360, height: 640 },
  { rate: 60, width: 1280, height: 800 },
  { rate: 120, width: 412, height: 915 },
])('two friends play to the end by tapping, and two towers tell, at $rate frames a second in $width × $height', (room) => {
  const random = rng(12);
  const { match, world, settle, tap, heard } = sitDown(TURNING, FRIEND, random, { ...how, ...room });
  for (let n = 0; !match.now().over; n++) {
    const { way } = pick(random, [...TURNING.waysOf(match.now().table)]);
    const [{ x, z }] = way.stops;
    tap(x, z);
    settle();
    expect(match.now().moves).toHaveLength(n + 1);
    if (match.now().over) break;
    expect(world.faces.map(({ side }) => side)).toEqual(world.things.map(({ kind }) => kind));
  }
  const { cells } = match.now().table;
  const all = cells.filter(Boolean).length;
  expect(heard.filter(({ what }) => (what as string) === 'stack')).toHaveLength(all);
  expect(world.things.filter(({ how }) => how === 'lies')).toHaveLength(all);
  match.undo();
  settle();
  expect(world.things.some(({ how }) => how === 'lies')).toBe(false);
});

test('a finger strokes along the line, and the discs turn over under it', () => {
  const { match, world, places, live, settle, tap, heard } = sitDown(TURNING, FRIEND, rng(1), how);
  const [{ way }] = TURNING.waysOf(match.now().table);
  const [{ x, z }] = way.stops;
  tap(x, z);
  live(0.6);
  const which = world.faces.findIndex(({ does }) => does === 'waits');
  const disc = world.things[which];
  const at = (part: number) =>
    [screenX(places, x + part * (disc.x - x), z + part * (disc.z - z)), screenY(places, z + part * (disc.z - z))] as const;
  REVERSI_HANDS.down(world, 1, ...at(0.2));
  for (let part = 0.2; part < 1.6; part += 0.1) {
    REVERSI_HANDS.move(world, 1, ...at(part));
    live(0.03);
  }
  expect(world.faces[which].does).not.toBe('waits');
  REVERSI_HANDS.up(world, 1, ...at(1.6));
  settle();
  expect(heard.filter(({ what }) => (what as string) === 'click')).toHaveLength(1);
});

test('the dog answers, also to hurried taps, and the board is never parted from its game', () => {
  const random = rng(6);
  const { match, settle, live, tap, isInPlace, world } = sitDown(TURNING, {}, random, how);
  for (let n = 0; n < 300 && !match.now().over; n++) {
    const meant = world.now.ways.length ? pick(random, [...world.now.ways]).stops[0] : undefined;
    const { x, z } = (random() < 0.6 && meant) || { x: 9 * random() - 0.5, z: 10 * random() - 1 };
    tap(x, z);
    if (random() < 0.02) match.undo();
    live(0.5 * random());
  }
  settle(60);
  expect(match.now().over || isInPlace()).toBe(true);
  expect(match.now().moves.length).toBeGreaterThan(5);
});

test('without motion each move is there at once, and so are the towers', () => {
  const random = rng(2);
  const { match, live, tap, world } = sitDown(TURNING, FRIEND, random, { ...how, still: true });
  while (!match.now().over) {
    const [{ x, z }] = pick(random, [...TURNING.waysOf(match.now().table)]).way.stops;
    tap(x, z);
    live(0.2);
  }
  live(0.3);
  expect(world.towers.stand).toBe(true);
});
