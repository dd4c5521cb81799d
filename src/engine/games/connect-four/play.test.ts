import { rng } from '@/kit/numbers/random';
import { NOTHING, type Saved } from './game';
import { HANDS } from './hands';
import { columnX, knobAt, placesIn } from './places';
import { armOf, canGoBack, newPlay, turnIn } from './play';
import { CELLS } from './rules';
import { type FourEvent, newWorld, stepWorld, take } from './world';

const PLACES = placesIn({ width: 360, height: 640 }, 0.1, 0);

beforeEach(() => jest.useFakeTimers());

/** A game, its world, and the hand that plays both. */
function sit(kept: Saved = NOTHING) {
  let saved = kept;
  const heard: string[] = [];
  const keep = (next: Saved) => {
    saved = next;
  };
  const play = newPlay(kept, keep, rng(4), { show: (change) => take(world, change), onComplete: () => heard.push('complete') });
  const begun = play.play.getState();
  const world = newWorld(PLACES, begun.cells, turnIn(begun), armOf(begun), begun.four, false);
  const answer = (event: FourEvent) => {
    heard.push(event.what);
    if (event.what === 'drop') play.drop(event.column);
    if (event.what === 'pull') play.pull();
  };
  const live = (seconds: number) => {
    for (let frame = 0; frame < seconds * 60; frame++) {
      stepWorld(world, 1 / 60);
      for (const event of world.events.splice(0)) answer(event);
      jest.advanceTimersByTime(1000 / 60);
    }
  };
  const tap = (column: number) => {
    HANDS.down(world, 1, columnX(PLACES, column), 300);
    HANDS.up(world, 1, columnX(PLACES, column), 300);
  };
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
  return { play, world, heard, live, tap, pull, now: play.play.getState, kept: () => saved };
}

const standing = ({ discs }: ReturnType<typeof newWorld>) => {
  const cells = new Array<number>(CELLS).fill(-1);
  for (const { cell, side } of discs) if (cell >= 0) cells[cell] = side;
  return cells;
};

test('a friend’s game is won, hails onto the table, comes back, and goes on after it was closed', () => {
  const { world, heard, live, tap, pull, now, play, kept } = sit({ ...NOTHING, seat: { guest: 'friend', won: 0 } });
  for (const column of [0, 1, 0, 1, 0, 1]) {
    live(1);
    tap(column);
    live(0.12);
    tap(column); // a double tap is one move
  }
  live(1);
  expect(now().saved.game.moves).toBe('010101');
  expect(standing(world)).toEqual(now().cells);
  expect(sit(kept()).now().cells).toEqual(now().cells);

  tap(0);
  live(5);
  expect(now().winner).toBe(0);
  expect(heard.filter((what) => what === 'ring')).toHaveLength(4);
  expect(HANDS.resting(world)).toBe(true);

  pull();
  expect(heard.filter((what) => what === 'complete')).toHaveLength(1);
  expect(HANDS.resting(world)).toBe(true);
  expect(world.discs.filter(({ how }) => how === 'lies')).toHaveLength(CELLS - 1);
  for (const { x, z } of world.discs) {
    expect(x > 0 && x < PLACES.width && z >= 0 && PLACES.ground + 0.42 * z < PLACES.toolsTop).toBe(true);
  }

  play.undo();
  live(5);
  expect(now().winner).toBe(0);
  expect(standing(world)).toEqual(now().cells);
});

test('the dog answers, an undo takes back both discs, and who is beaten twice makes room for the next', () => {
  const { world, live, tap, now, play, pull } = sit();
  live(1);
  tap(3);
  live(4);
  expect(now().saved.game.moves).toHaveLength(2);
  expect(standing(world)).toEqual(now().cells);
  play.undo();
  live(4);
  expect(now().saved.game.moves).toBe('');
  expect(standing(world)).toEqual(now().cells);
  expect(canGoBack(now())).toBe(false);

  const won = sit({ ...NOTHING, game: { moves: '0101010', first: 0 }, seat: { guest: 'dog', won: 1 } });
  won.pull();
  expect(won.now().saved.seat).toEqual({ guest: 'cat', won: 0 });
  expect(won.now().saved.game).toMatchObject({ first: 1, moves: expect.stringMatching(/^\d$/) });
  pull();
  expect(HANDS.resting(world)).toBe(true);
});

test('an undo after a lost game goes back to the disc with which it began, and then one turn at a time', () => {
  const { world, live, now, play } = sit({ ...NOTHING, game: { moves: '2636465', first: 1 }, seat: { guest: 'dog', won: 0 } });
  live(1);
  for (const moves of ['263', '2']) {
    play.undo();
    live(4);
    expect(now().saved.game.moves).toBe(moves);
    expect(standing(world)).toEqual(now().cells);
  }
});

test('whoever is asked over after a game sits down when the discs have fallen, and owes nothing for it', () => {
  const { live, now, play } = sit({ ...NOTHING, game: { moves: '0101010', first: 0 }, seat: { guest: 'dog', won: 0 } });
  live(1);
  play.invite('cat');
  expect(now().saved.seat.guest).toBe('dog');
  live(5);
  expect(now().saved.seat).toEqual({ guest: 'cat', won: 0 });
  play.undo();
  live(5);
  expect(now()).toMatchObject({ winner: 0, saved: { seat: { guest: 'dog' } } });
});

test('a hundred games of hurried taps keep the board and the game alike', () => {
  const random = rng(9);
  const { world, live, tap, now, pull } = sit();
  for (let game = 0; game < 100; game++) {
    for (let n = 0; n < 60 && now().winner === undefined; n++) {
      tap(Math.floor(7 * random()));
      live(0.3 + random());
    }
    live(6);
    expect(standing(world)).toEqual(now().cells);
    expect(HANDS.resting(world)).toBe(true);
    if (game % 5 === 0) pull();
    else {
      world.bar.does = 'runs';
      live(4);
    }
  }
});

test('what was kept and can’t be played begins anew', () => {
  for (const moves of ['0000000', '9', 'x', '01010101']) {
    expect(sit({ ...NOTHING, game: { moves, first: 0 } }).now().saved.game).toEqual(NOTHING.game);
  }
});
