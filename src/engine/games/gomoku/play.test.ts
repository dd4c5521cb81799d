import { pick, rng } from '@/kit/numbers/random';
import { sitDown } from '../../shared/boards/sit.testing';
import { screenX, screenY } from '../../shared/boards/table';
import { ROWS } from './board';
import { GOMOKU, SETTING_STONES } from './game';
import { GOMOKU_HANDS, type Gomoku, newGomoku, stepGomoku } from './world';

const how = { make: newGomoku, step: stepGomoku as never, hands: GOMOKU_HANDS as never };
const FRIEND = { seat: { guest: 'friend', won: 0 } } as const;

beforeEach(() => jest.useFakeTimers());

/** Five in a column for dark, with two pale ones scattered on either side. */
const GAME = [3, 0, 14, 10, 25, 110, 36, 120];
const kept = { ...FRIEND, game: { moves: GAME, first: 0 as const } };
const inBowls = ({ slides }: Gomoku) => slides.filter(({ does }) => does === 'in').length;

test.each([
  { rate: 30, width: 360, height: 640 },
  { rate: 60, width: 1280, height: 800 },
  { rate: 120, width: 412, height: 915 },
])('a fifth stone wins, and a tilted board pours all into the bowls, at $rate frames a second in $width × $height', (room) => {
  const { match, world, places, settle, tap, live, heard, isInPlace } = sitDown(SETTING_STONES, kept, rng(12), { ...how, ...room });
  tap(3, 4);
  settle();
  expect(match.now()).toMatchObject({ over: true, winner: 0 });
  expect(heard.filter(({ what }) => (what as string) === 'ring')).toHaveLength(5);
  const y = screenY(places, 3);
  GOMOKU_HANDS.down(world, 1, places.x, y);
  for (let part = 0; part <= 20; part++) {
    GOMOKU_HANDS.move(world, 1, places.x, y + (part / 20) * 0.3 * places.high);
    live(0.03);
  }
  GOMOKU_HANDS.up(world, 1, places.x, y);
  settle();
  expect(inBowls(world)).toBe(9);
  expect(heard.filter(({ what }) => (what as string) === 'full')).toHaveLength(1);
  tap(5, 5);
  live(0.1);
  expect(heard.at(-1)?.what).toBe('anew');
  match.undo();
  settle();
  expect([inBowls(world), isInPlace()]).toEqual([0, true]);
});

test('a stone hangs over the finger, and hums the more, the nearer it is to three that lie open', () => {
  const open = { ...FRIEND, game: { moves: [37, 0, 48, 10, 59, 110], first: 0 as const } };
  const { match, world, places, live, heard, settle } = sitDown(SETTING_STONES, open, rng(1), how);
  const at = (x: number, z: number) => [screenX(places, x, z), screenY(places, z)] as const;
  const hums: number[] = [];
  GOMOKU_HANDS.down(world, 1, ...at(9, 9));
  for (let x = 9; x >= 4; x--) {
    GOMOKU_HANDS.move(world, 1, ...at(x, 7.4));
    live(0.4);
    hums.push(world.hum);
  }
  expect(hums).toEqual([...hums].sort((a, b) => a - b));
  expect(hums[hums.length - 1]).toBeGreaterThan(0.9);
  GOMOKU_HANDS.up(world, 1, 0, 0);
  settle();
  expect(match.now().moves[6]).toBe(4 + 11 * 6);
  expect(heard.some(({ what }) => (what as string) === 'hum')).toBe(true);
});

test('the dog answers, also to hurried taps, and the board is never parted from its game', () => {
  const random = rng(6);
  const { match, settle, live, tap, isInPlace, world } = sitDown(SETTING_STONES, {}, random, how);
  for (let n = 0; n < 120 && !match.now().over; n++) {
    const meant = world.now.ways.length ? pick(random, [...world.now.ways]).stops[0] : undefined;
    const { x, z } = (random() < 0.6 && meant) || { x: 12 * random() - 1, z: 13 * random() - 1 };
    tap(x, z);
    if (random() < 0.02) match.undo();
    live(0.5 * random());
  }
  settle(60);
  expect(isInPlace()).toBe(true);
  expect(match.now().moves.length).toBeGreaterThan(5);
});

test('a tap between two crossings means the one that makes five; one that is on its crossing is taken at its word', () => {
  const four = { ...FRIEND, game: { moves: [37, 0, 48, 10, 59, 110, 70, 120], first: 0 as const } };
  for (const [x, meant] of [
    [4.56, 81],
    [4.9, 82],
  ]) {
    const { match, tap, settle } = sitDown(SETTING_STONES, four, rng(1), how);
    tap(x, 7.1);
    settle();
    expect(match.now().moves[8]).toBe(meant);
  }
});

test('each further game begins with other stones that somebody left: two of each colour, which no five could hold', () => {
  const seen = new Set<string>();
  for (let on = 1; on < 40; on++) {
    const { cells, taken } = GOMOKU.begin(0, on);
    expect([0, 1].map((side) => cells.filter((cell) => cell === side).length)).toEqual([2, 2]);
    for (const row of ROWS) for (const side of [0, 1]) expect(row.filter((cell) => cells[cell] === side).length).toBeLessThan(2);
    seen.add(taken.join());
  }
  expect(seen.size).toBeGreaterThan(35);
  const { match, settle, tap, isInPlace } = sitDown(SETTING_STONES, { ...kept, game: { moves: [...GAME, 47], first: 0 } }, rng(3), how);
  match.again(1);
  settle();
  expect([match.now().table.taken.length, isInPlace()]).toEqual([4, true]);
  tap(0, 0);
  settle();
  expect([match.now().moves, isInPlace()]).toEqual([[0], true]);
});

test('without motion a stone is there at once', () => {
  const { match, live, tap, isInPlace } = sitDown(SETTING_STONES, FRIEND, rng(1), { ...how, still: true });
  tap(5, 5);
  live(0.1);
  tap(6, 5);
  live(0.1);
  expect(match.now().moves).toEqual([60, 61]);
  expect(isInPlace()).toBe(true);
});
