/*
 * Plays mancala at a simulated table through taps and finger moves, and checks that the world on
 * screen agrees with the match behind it. Each test seats a match with `sitDown`, lets time run
 * with `live` or `settle`, and then compares the two: the match holds the moves and the hollow of
 * each seed, the world holds seeds, hints and blooms. Settling has to come before `isSown`, which
 * accepts only seeds that have come to lie. Moves and taps are drawn from seeded generators, so a
 * failing run can be repeated.
 */
import { pick, rng } from '@/kit/numbers/random';
import { HOLLOWS } from '../../shared/boards/grids';
import { sitDown } from '../../shared/boards/sit.testing';
import { screenX, screenY } from '../../shared/boards/table';
import { SEEDS } from './game';
import { MANCALA_HANDS, type Mancala, newMancala, stepMancalaHands, takeMancala } from './world';

const how = { make: newMancala, step: stepMancalaHands as never, hands: MANCALA_HANDS as never, take: takeMancala as never };
const FRIEND = { seat: { guest: 'friend', won: 0 } } as const;

/** Whether each seed lies in the hollow in which the game has it. */
const isSown = ({ sowing: { seeds } }: Mancala, at: readonly number[]) =>
  seeds.every(({ hollow, x, z, how }, n) => {
    // Seeds are matched by index: seed n of the world has to be in `at[n]`, so two swapped seeds
    // fail even when the counts agree. The place is checked too, with room for a heap around the
    // middle.
    const { x: middle, y, long, r } = HOLLOWS[hollow];
    return how === 'lies' && hollow === at[n] && Math.abs(x - middle) < long + r && Math.abs(z - y) < r + 0.06;
  });

beforeEach(() => jest.useFakeTimers());

test.each([
  { rate: 30, width: 360, height: 640 },
  { rate: 60, width: 1280, height: 800 },
  { rate: 120, width: 412, height: 915 },
  { rate: 60, width: 412, height: 915, still: true },
])('two friends play to the end by tapping, at $rate frames a second in $width × $height, and all seeds lie in their hollows', (room) => {
  const random = rng(12);
  const { match, world, settle, tap } = sitDown(SEEDS, FRIEND, random, { ...how, ...room });
  for (let n = 0; !match.now().over; n++) {
    const { table, turn = 0 } = match.now();
    const move = pick(
      random,
      SEEDS.waysOf(table).map(({ move }) => move),
    );
    // A move counts from 0 on its own side, while `HOLLOWS` runs round the whole board: move 3 of
    // side 1 is hollow 10.
    const { x, y } = HOLLOWS[move + 7 * turn];
    tap(x, y);
    settle();
    // One tap has to make exactly one move; a tap that is swallowed or counted twice fails here.
    expect(match.now().moves).toHaveLength(n + 1);
    expect(isSown(world, match.now().table.at)).toBe(true);
  }
  expect(world.blooming).toBeGreaterThan(2);
  match.again();
  settle();
  expect(isSown(world, match.now().table.at)).toBe(true);
});

test('a finger that takes a short cut still passes each hollow; a long look is no move', () => {
  const { match, world, places, live, settle, heard } = sitDown(SEEDS, {}, rng(1), how);
  const point = (hollow: number) => [screenX(places, HOLLOWS[hollow].x, HOLLOWS[hollow].y), screenY(places, HOLLOWS[hollow].y)] as const;
  MANCALA_HANDS.down(world, 1, ...point(2));
  live(1);
  expect(world.looked.end).toBe(6);
  MANCALA_HANDS.up(world, 1, ...point(2));
  live(0.1);
  expect(match.now().moves).toEqual([]);
  MANCALA_HANDS.down(world, 1, ...point(2));
  MANCALA_HANDS.move(world, 1, ...point(6));
  live(2);
  MANCALA_HANDS.up(world, 1, ...point(6));
  settle();
  expect(match.now()).toMatchObject({ moves: [2], turn: 0 });
  const fell = heard.flatMap((event) =>
    (event as { what: string }).what === 'seed' ? [(event as unknown as { hollow: number }).hollow] : [],
  );
  // At the start hollow 2 holds four seeds, so they fall into 3, 4, 5 and 6, although the finger
  // went from 2 to 6 in one step.
  expect(fell.slice(0, 4)).toEqual([3, 4, 5, 6]);
});

test('the dog shows at once what goes again, and later only to those who think for long', () => {
  const { match, world, settle, live, tap } = sitDown(SEEDS, {}, rng(4), how);
  // With four seeds in each hollow only hollow 2 ends in the store, as 2 + 4 = 6.
  expect(world.hints).toEqual([2]);
  const goesAgain = () => SEEDS.waysOf(match.now().table).some(({ way }) => way.stops.at(-1)?.z === HOLLOWS[6].y);
  // Goes on until ten moves are made and some handful would end in the store, as the checks below
  // need both.
  while (match.now().moves.length < 10 || !goesAgain()) {
    const { x, y } = HOLLOWS[SEEDS.waysOf(match.now().table)[0].move];
    tap(x, y);
    for (let k = 0; k < 40 && (match.now().thinks || world.next || world.begun); k++) live(0.25);
  }
  expect(world.hints).toEqual([]);
  live(8);
  expect(world.hints.length).toBeGreaterThan(0);
  settle();
});

test('hurried taps anywhere never part the board from its game, nor leave it restless', () => {
  const random = rng(6);
  const { match, settle, live, tap, world } = sitDown(SEEDS, {}, random, how);
  for (let n = 0; n < 400; n++) {
    tap(3 * random(), 8.6 * random());
    if (random() < 0.03) match.undo();
    live(0.5 * random());
  }
  // Taps may have left seeds on their way, so everything has to come to rest before the places are
  // compared.
  settle(60);
  expect(isSown(world, match.now().table.at)).toBe(true);
  expect(match.now().moves.length).toBeGreaterThan(5);
});
