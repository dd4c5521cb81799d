import { rng } from '@/kit/numbers/random';
import { HANDS } from '../../shared/boards/hands';
import { take } from '../../shared/boards/play';
import { sitDown } from '../../shared/boards/sit.testing';
import { screenX, screenY } from '../../shared/boards/table';
import { stitchOf, threadY } from '../../shared/boards/thread';
import { PIECES } from './game';

const friend = (moves: string) => ({ game: { moves: moves.split(' '), first: 0 as const }, seat: { guest: 'friend' as const, won: 0 } });

beforeEach(() => jest.useFakeTimers());

test.each([
  { what: 'castling', moves: 'e2e4 e7e5 g1f3 b8c6 f1c4 f8c5', tap: ['e1', 'g1'], gone: 0 },
  { what: 'a pawn taken in passing', moves: 'e2e4 a7a6 e4e5 d7d5', tap: ['e5', 'd6'], gone: 1 },
  { what: 'a queen who takes', moves: 'e2e4 e7e5 d1h5 b8c6', tap: ['h5', 'e5'], gone: 1 },
])('all stand where they belong after $what', ({ moves, tap: names, gone }) => {
  const { match, tap, settle, isInPlace, world } = sitDown(PIECES, friend(moves), rng(1));
  for (const name of names) {
    tap('abcdefgh'.indexOf(name[0]) + 0.5, 8.5 - Number(name[1]));
    settle();
  }
  expect(match.now().moves.at(-1)).toBe(names.join(''));
  expect(isInPlace()).toBe(true);
  expect(world.things.filter(({ z }) => z > 8)).toHaveLength(gone);
});

test('a mated king lies down, a paw is held out and shaken, and the thread leads back', () => {
  const moves = ['f2f3', 'e7e5', 'g2g4'];
  const { match, world, places, settle, live, heard, isInPlace, kept } = sitDown(
    PIECES,
    { game: { moves, first: 0 }, seat: { guest: 'owl', won: 0 } },
    rng(1),
  );
  settle();
  live(3);
  expect(match.now()).toMatchObject({ over: true, winner: 1 });
  expect(world.things.filter(({ how }) => how === 'lies')).toHaveLength(1);
  expect(world.paw.does).toBe('offers');
  // Whoever lost wants to see how: the arm lies before the board.
  expect(world.paw.z).toBeGreaterThan(8.5);
  const [x, y] = [screenX(places, world.paw.x, world.paw.z), screenY(places, world.paw.z)];
  HANDS.down(world, 1, x, y);
  HANDS.up(world, 1, x, y);
  settle();
  expect(heard.filter(({ what }) => what === 'shaken')).toHaveLength(1);

  const stitch = stitchOf(places.width, 4);
  HANDS.down(world, 1, 300, threadY(places));
  for (let n = 0; n <= 20; n++) {
    HANDS.move(world, 1, 300 - 0.1 * n * stitch, threadY(places));
    live(0.03);
  }
  HANDS.up(world, 1, 300 - 2 * stitch, threadY(places));
  settle();
  expect(match.now()).toMatchObject({ moves: ['f2f3', 'e7e5'], turn: 0 });
  expect(isInPlace()).toBe(true);

  const again = sitDown(PIECES, kept(), rng(1));
  expect(again.match.now().line).toHaveLength(5);
  expect(again.world.thread.pulled).toBe(2);
});

test.each(['dog', 'cat', 'owl'] as const)('the %s does something small while you think, and nothing is lost by it', (guest) => {
  const game = { game: { moves: ['e2e4', 'd7d5', 'e4d5', 'd8d5', 'b1c3', 'd5d8'], first: 0 as const }, seat: { guest, won: 0 } };
  const { match, world, heard, settle, live, tap, isInPlace } = sitDown(PIECES, game, rng(1));
  settle();
  take(world, { how: 'bored' });
  settle();
  expect(heard.some(({ what }) => what === 'pat' || what === 'claw')).toBe(true);
  tap(3.5, 6.5);
  live(0.4);
  tap(3.5, 4.5);
  live(0.3);
  settle();
  expect(match.now().moves).toHaveLength(8);
  expect(isInPlace()).toBe(true);
});

test('what was moved stands where it came from after each step back', () => {
  const moves = ['e2e4', 'd7d5', 'e4d5', 'd8d5', 'b1c3', 'd5d8'];
  const { match, settle, isInPlace } = sitDown(PIECES, { game: { moves, first: 0 }, seat: { guest: 'dog', won: 0 } }, rng(1));
  settle();
  for (const left of [4, 2, 0]) {
    match.undo();
    settle();
    expect(match.now().moves).toHaveLength(left);
    expect(isInPlace()).toBe(true);
  }
});

test('a knight that was lifted and set down while the dog still moved goes there', () => {
  const { match, tap, live, settle } = sitDown(PIECES, { game: { moves: [], first: 0 }, seat: { guest: 'dog', won: 0 } }, rng(1));
  tap(3.5, 6.5);
  live(0.3);
  tap(3.5, 4.5);
  while (match.now().moves.length < 2) live(0.1);
  tap(1.5, 7.5);
  live(0.2);
  tap(2.5, 5.5);
  settle();
  expect(match.now().moves.slice(0, 3)).toEqual(['d2d4', match.now().moves[1], 'b1c3']);
});

test.each([5, 4])('a pawn that is led comes down where the finger is, taken by its foot or by its head, in row %i', (row) => {
  for (const head of [0, 0.45]) {
    const { match, world, places, live, settle } = sitDown(PIECES, { seat: { guest: 'friend', won: 0 } }, rng(1));
    const at = (z: number) => [screenX(places, 4.5, z), screenY(places, z)] as const;
    const [from, to] = [6.5 - head, row + 0.5];
    HANDS.down(world, 1, ...at(from));
    for (let part = 0; part <= 10; part++) {
      HANDS.move(world, 1, ...at(from + ((to - from) * part) / 10));
      live(0.03);
    }
    HANDS.up(world, 1, ...at(to));
    settle();
    expect(match.now().moves).toEqual([`e2e${8 - row}`]);
  }
});
