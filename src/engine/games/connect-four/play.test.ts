/*
 * Plays whole matches without drawing anything: gestures go into the world, its events are carried
 * to the match, and what the match makes of them comes back through take. In a game made by sit,
 * time passes only while live steps the world and Jest's timers together, so a tap reaches the
 * match with the next frame. World and match each keep their own board, which is why the discs are
 * held against the table again and again. One test leaves the match out and reads the world's
 * events alone.
 */
import { rng } from '@/kit/numbers/random';
import { type KeptMatch, newMatch } from '../../shared/rival/match';
import { FOUR, type Own, slipOf } from './game';
import { HANDS } from './hands';
import { columnX, knobAt, placesIn } from './places';
import { CELLS } from './rules';
import { armOf, changeOf, turnIn, waitingIn } from './show';
import { type FourEvent, newWorld, stepWorld, take } from './world';

const PLACES = placesIn({ width: 360, height: 640, top: 64, bottom: 640 });
type Kept = Partial<KeptMatch<number, Own>>;
const columns = (moves: string) => [...moves].map(Number);

beforeEach(() => jest.useFakeTimers());

/** A game, its world, and the hand that plays both. */
function sit(kept: Kept = {}) {
  // Holds what the match kept last, so that a second sit can start from it as if the game had been
  // closed and opened again.
  let saved = kept;
  const heard: string[] = [];
  const keep = (next: Kept) => {
    saved = next;
  };
  const match = newMatch(FOUR, kept, keep, { pulled: false }, rng(4));
  const begun = match.now();
  const world = newWorld(PLACES, begun.table.cells, turnIn(begun), armOf(begun), begun.table.four, false, slipOf(begun));
  // Both listeners are in place before the match wakes, so the world hears of whatever waking
  // changes.
  match.listen((now, before) => take(world, changeOf(now, before)));
  match.use.subscribe((now) => take(world, { how: 'wait', cell: waitingIn(now) }));
  match.wake();
  const answer = (event: FourEvent) => {
    heard.push(event.what);
    if (event.what === 'drop') match.move(event.column);
    if (event.what === 'pull') match.again((match.now().on ?? 0) + 1); // the fourth has chocolate in it
    if (event.what === 'landed') match.settled();
  };
  const live = (seconds: number) => {
    for (let frame = 0; frame < seconds * 60; frame++) {
      stepWorld(world, 1 / 60);
      // Splice empties the queue before the answers run. An event that an answer causes stays in
      // the world for the next frame.
      for (const event of world.events.splice(0)) answer(event);
      jest.advanceTimersByTime(1000 / 60);
    }
  };
  const tap = (column: number) => {
    HANDS.down(world, 1, columnX(PLACES, column), 300);
    HANDS.up(world, 1, columnX(PLACES, column), 300);
  };
  // Drags the knob from one end to the other in eleven moves of three frames each, then gives the
  // discs eight seconds to fall and come to rest.
  const pull = () => {
    const [from, to] = [knobAt(PLACES, 0), knobAt(PLACES, 1)];
    HANDS.down(world, 1, from.x, from.y);
    for (let part = 0; part <= 10; part++) {
      HANDS.move(world, 1, from.x + (part / 10) * (to.x - from.x), from.y);
      live(0.05);
    }
    HANDS.up(world, 1, to.x, to.y);
    live(8);
  };
  return { ...match, world, heard, live, tap, pull, kept: () => saved, played: () => match.now().moves.join('') };
}

/**
 * Brings the world's discs into the form of the match's table: the side at each cell, -1 where
 * none is. Discs outside the board have a negative cell and are passed over.
 */
const standing = ({ discs }: ReturnType<typeof newWorld>) => {
  const cells = new Array<number>(CELLS).fill(-1);
  for (const { cell, side } of discs) if (cell >= 0) cells[cell] = side;
  return cells;
};

test('a friend’s game is won, hails onto the table, comes back, and goes on after it was closed', () => {
  const { world, heard, live, tap, pull, now, undo, kept, played } = sit({ seat: { guest: 'friend', won: 0 } });
  // The same hand plays both sides, so each ends up with three discs in a column of its own. The
  // second tap comes eight frames after the first and must not count as the other side's move.
  for (const column of [0, 1, 0, 1, 0, 1]) {
    live(1);
    tap(column);
    live(0.12);
    tap(column); // a double tap is one move
  }
  live(1);
  expect(played()).toBe('010101');
  expect(standing(world)).toEqual(now().table.cells);
  expect(sit(kept()).now().table.cells).toEqual(now().table.cells);

  // The fourth disc in column 0 wins. Rings are 0.26 seconds apart, and five seconds leave room
  // for the fall and all four.
  tap(0);
  live(5);
  expect(now().winner).toBe(0);
  expect(heard.filter((what) => what === 'ring')).toHaveLength(4);
  expect(HANDS.resting(world)).toBe(true);

  pull();
  expect(heard.filter((what) => what === 'pull')).toHaveLength(1);
  expect(HANDS.resting(world)).toBe(true);
  expect(world.discs.filter(({ how }) => how === 'lies')).toHaveLength(CELLS - 1);
  // A disc z deep on the table is seen 0.42 * z below the ground line, the same number as SLOPE.
  // None may leave the window or slip under the tools.
  for (const { x, z } of world.discs) {
    expect(x > 0 && x < PLACES.width && z >= 0 && PLACES.ground + 0.42 * z < PLACES.toolsTop).toBe(true);
  }

  // The new game has no move to take back, so undo returns to the one that was won.
  undo();
  live(5);
  expect(now().winner).toBe(0);
  expect(standing(world)).toEqual(now().table.cells);
});

test('the dog answers, an undo takes back both discs, and who is beaten twice makes room for the next', () => {
  const { world, live, tap, now, undo, pull, played } = sit();
  live(1);
  tap(3);
  live(4);
  expect(now().moves).toHaveLength(2);
  expect(standing(world)).toEqual(now().table.cells);
  undo();
  live(4);
  expect(played()).toBe('');
  expect(standing(world)).toEqual(now().table.cells);
  expect(now().canUndo).toBe(false);

  // Side 0 already stands four high in column 0, and this is the second win against the dog. The
  // loser's side begins the next game, so the cat has made one move by the time pull returns.
  const won = sit({ game: { moves: columns('0101010'), first: 0 }, seat: { guest: 'dog', won: 1 } });
  won.pull();
  expect(won.now().seat).toEqual({ guest: 'cat', won: 0 });
  expect(won.now()).toMatchObject({ first: 1, moves: [expect.any(Number)] });
  pull();
  expect(HANDS.resting(world)).toBe(true);
});

test('an undo after a lost game goes back to the disc with which it began, and then one turn at a time', () => {
  // The dog has 2, 3, 4 and 5 at the foot of the board. With 2 and 3 lying there, your second disc
  // in column 6 let a three with two open ends arise, so the first undo stops before it, at 263.
  // The next takes your disc and the dog's: 2.
  const { world, live, now, undo, played } = sit({ game: { moves: columns('2636465'), first: 1 }, seat: { guest: 'dog', won: 0 } });
  live(1);
  for (const moves of ['263', '2']) {
    undo();
    live(4);
    expect(played()).toBe(moves);
    expect(standing(world)).toEqual(now().table.cells);
  }
});

test('whoever is asked over after a game sits down when the discs have fallen, and owes nothing for it', () => {
  const { world, live, now, invite, undo } = sit({ game: { moves: columns('0101010'), first: 0 }, seat: { guest: 'dog', won: 0 } });
  live(1);
  invite('cat');
  // The bar is set going without a hand. Until the discs are out, the dog keeps the seat.
  take(world, { how: 'pull' });
  expect(now().seat.guest).toBe('dog');
  live(5);
  expect(now().seat).toEqual({ guest: 'cat', won: 0 });
  undo();
  live(5);
  expect(now()).toMatchObject({ winner: 0, seat: { guest: 'dog' } });
});

test('a hundred games of hurried taps keep the board and the game alike', () => {
  const random = rng(9);
  const { world, live, tap, now, pull } = sit();
  for (let game = 0; game < 100; game++) {
    // Taps come 0.3 to 1.3 seconds apart, whether or not it is your turn or the column has room.
    // Sixty are the limit, so a game that gets stuck can't hang the test.
    for (let n = 0; n < 60 && !now().over; n++) {
      tap(Math.floor(7 * random()));
      live(0.3 + random());
    }
    live(6);
    expect(standing(world)).toEqual(now().table.cells);
    expect(HANDS.resting(world)).toBe(true);
    if (game % 5 === 0) pull();
    else {
      world.bar.does = 'runs';
      live(4);
    }
  }
});

test('a tap while the dog still carries his disc is seen, waits, and is played', () => {
  const { world, live, tap, now } = sit();
  live(1);
  tap(3);
  // Stops within three frames of the dog's move, while the disc is still in the paw.
  while (now().moves.length < 2) live(0.05);
  expect(world.turn.paw).toBe(true);
  tap(5);
  live(0.05);
  expect(now()).toMatchObject({ waits: 5, moves: { length: 2 } });
  live(0.1);
  expect(world.heard).toBeGreaterThan(0);
  live(6);
  expect(now().moves[2]).toBe(5);
  // The count runs while a tap waits, and is -1 again once it has been played.
  expect(world.heard).toBe(-1);
  expect(standing(world)).toEqual(now().table.cells);
});

test.each([
  { name: 'a small phone', width: 360, height: 640 },
  { name: 'a wide window', width: 1280, height: 800 },
])('on $name a disc follows the finger, and falls where it is let go', ({ width, height }) => {
  const places = placesIn({ width, height, top: 56, bottom: height });
  // No match answers here, so a drop never becomes a move: the board stays empty, and it is your
  // turn for all seven columns.
  const world = newWorld(places, new Array<number>(CELLS).fill(-1), { side: 0, paw: false }, 0, [], false);
  const live = (seconds: number) => {
    for (let frame = 0; frame < seconds * 60; frame++) stepWorld(world, 1 / 60);
  };
  live(1);
  const { x: left, width: wide } = places.board;
  for (let column = 0; column < 7; column++) {
    HANDS.down(world, 1, width / 2, height / 3);
    // Divides the whole board, frame included, so at the outer columns the finger is about 0.137
    // of a pitch off the column's middle. A disc that snapped to the middle would miss the 0.12
    // allowed below.
    const x = left + ((column + 0.5) / 7) * wide;
    for (let part = 0; part <= 8; part++) HANDS.move(world, 1, width / 2 + (part / 8) * (x - width / 2), height / 3);
    live(0.4);
    const held = world.discs.find(({ how }) => how === 'hovers');
    expect(Math.abs((held?.x ?? 0) - x)).toBeLessThan(0.12 * places.pitch);
    world.events = [];
    HANDS.up(world, 1, x, height / 3);
    expect(world.events).toEqual([{ what: 'drop', column }]);
  }
  HANDS.down(world, 1, width / 2, height / 3);
  HANDS.up(world, 1, width / 2, places.ground + 10); // who changes their mind takes the finger off the board
  // The one drop is left over from column 6 in the last round; letting go below the board has
  // added none.
  expect(world.events.filter(({ what }) => what === 'drop')).toHaveLength(1);
});

// The cat pushes the disc from column 3 towards the middle of the board, to 4; the other two leave
// it where it is.
test.each([
  { guest: 'dog', column: 3, heard: 'pat' },
  { guest: 'cat', column: 4, heard: 'pat' },
  { guest: 'owl', column: 3, heard: 'claw' },
] as const)('the $guest gets bored in a way of their own, and no disc falls for it', ({ guest, column, heard }) => {
  const game = sit({ game: { moves: columns('3233'), first: 0 }, seat: { guest, won: 0 } });
  game.live(1);
  take(game.world, { how: 'bored' });
  game.live(5);
  expect(game.heard).toContain(heard);
  expect([game.world.column, game.played()]).toEqual([column, '3233']);
  expect(HANDS.resting(game.world)).toBe(true);
});

test('what was kept and can’t be played begins anew', () => {
  // Seven discs in a column of six, a column that doesn't exist, no number at all, and an eighth
  // move after the seventh has won.
  for (const moves of ['0000000', '9', 'x', '01010101']) {
    expect(sit({ game: { moves: columns(moves), first: 0 } }).now().moves).toEqual([]);
  }
});
