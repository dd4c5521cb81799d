/*
 * Plays by the real puzzle rules, with the saved state held in memory, and checks the play, the
 * hands and the animated world. `start` builds a puzzle, a game on it and a list of the pours that
 * each change amounts to. The puzzle and the world are not joined here: a test that needs both
 * hands the pours to `pour` itself, and moves time on by calling `stepWorld` with a sixtieth of a
 * second.
 */
import { pick, rng } from '@/kit/numbers/random';
import { type KeptPuzzle, newPuzzle } from '../../shared/puzzle/puzzle';
import { solve } from '../../shared/stacks/solve';
import { isSorted, type Move, movesFrom, type Stack } from '../../shared/stacks/stacks';
import { conclude } from '../../shared/thinking/think';
import { WATER } from './game';
import { newHands } from './hands';
import { makeShelf, type Size } from './levels';
import { placesFor } from './places';
import { newPlay, type Own } from './play';
import { poursOf } from './show';
import { ROOM } from './waters';
import { hold, newWorld, nudge, pour, resting, stepWorld } from './world';

type Kept = Partial<KeptPuzzle<Size, readonly Stack[], Move, Own>>;

const SMALL = { width: 360, height: 640, top: 64, bottom: 620 };

function start(kept: Kept = {}) {
  let saved = kept;
  const answer = { onLift: jest.fn(), onTouch: jest.fn() };
  const keep = (next: Kept) => {
    saved = next;
  };
  const puzzle = newPuzzle(WATER, kept, keep, { flowers: [] });
  const changes: ReturnType<typeof poursOf>[] = [];
  puzzle.listen((now, before) => changes.push(poursOf(now, before)));
  return { ...puzzle, game: newPlay(puzzle, answer), answer, changes, kept: () => saved };
}

/** Every glass with another water on top, and two empty ones. */
const MIXED = [[0, 1, 2, 3], [1, 2, 3, 0], [2, 3, 0, 1], [3, 0, 1, 2], [], []];
/**
 * What is kept of a shelf is its first glasses and the pours since then, not the table they lead
 * to.
 */
const begun = (start: readonly Stack[] = MIXED, moves: readonly Move[] = [], kind: Size = 'few'): Kept => ({
  kind,
  begun: { [kind]: { kind, n: 0, day: '', start, moves } },
});

test('a tap lifts, pours, or sets down again, and all can be taken back', () => {
  const { game, now, answer, kept } = start(begun());
  game.touch(4);
  expect(answer.onTouch).toHaveBeenCalledWith(4);
  game.touch(0);
  game.touch(1); // not its like: now this one is lifted
  expect(game.lifted.getState().glass).toBe(1);
  game.touch(1);
  expect(game.lifted.getState().glass).toBe(-1);

  // The top of a glass is its last number, so [0, 1, 2, 3] gives a 3 to the empty glass.
  game.touch(0);
  game.touch(4);
  expect(now().table[4]).toEqual([3]);
  const again = start(kept());
  expect(again.now().table).toEqual(now().table);
  again.undo();
  expect(again.now().table).toEqual(MIXED);
  again.undo();
  expect(again.now().table).toEqual(MIXED);
});

test('hints lead to the end, also from where no way is left', () => {
  const { game, now, hint, follow, undo } = start({ kind: 'many' });
  const rand = rng(8);
  // The solver is asked before each pour, so a shelf without moves ends the loop before `pick`
  // gets an empty list. The fixed seed leads to the same dead end every time.
  while (solve(now().table, ROOM)) {
    const [from, to] = pick(rand, movesFrom(now().table, ROOM));
    game.pour(from, to);
  }
  hint();
  expect(now().hints[0].back).toBeGreaterThan(0);
  // The first hint goes back to where a way was open, the later ones pour. The limit ends the loop
  // should the hints run in circles.
  for (let hints = 0; hints < 90 && !isSorted(now().table, ROOM); hints++) {
    hint();
    follow();
  }
  expect(isSorted(now().table, ROOM)).toBe(true);
  expect(now().done).toBe(true);
  undo();
  expect(isSorted(now().table, ROOM)).toBe(true);
});

test('pours that are taken back run the other way, the last one first', () => {
  const { game, undo, changes } = start(begun());
  game.pour(0, 4);
  game.pour(1, 5);
  undo(2);
  // The last pour brought a 0 from glass 1 to glass 5, so it comes first, as [5, 1, 1]: from and
  // to change places, the count stays.
  expect(changes.at(-1)).toEqual([
    { how: 'pour', move: [5, 1, 1], kind: 0, back: true },
    { how: 'pour', move: [4, 0, 1], kind: 3, back: true },
  ]);
});

test.each([
  ['a water that does not exist', begun([[99, 99, 99, 99], []])],
  ['a pour against the rules', begun(MIXED, [[0, 1, 1]])],
])('opens after %s was kept', (_, saved) => {
  // Whether the kept shelf is mended or replaced is left open; it must only be one that can be
  // sorted.
  expect(solve(start(saved).now().table, ROOM)).toBeDefined();
});

test.each([false, true])('water arrives where the rules say, however fast one pours (no motion: %s)', (still) => {
  const glasses = conclude(makeShelf('many', 5));
  const { game, now, changes } = start(begun(glasses, [], 'many'));
  const world = newWorld(placesFor(glasses.length, SMALL), glasses, still);
  const way = solve(glasses, ROOM) ?? [];
  const events: string[] = [];
  for (const [from, to] of way) {
    game.pour(from, to);
    for (const { move, kind, back } of changes.at(-1) ?? []) pour(world, move, kind, back);
    // Nine frames are 0.15 seconds, so the next pour is asked for while earlier ones may still
    // run.
    for (let frame = 0; frame < 9; frame++) stepWorld(world, 1 / 60);
  }
  let seconds = 0;
  for (; seconds < 120 && !resting(world); seconds += 1 / 60) {
    stepWorld(world, 1 / 60);
    events.push(...world.events.splice(0).map(({ what }) => what));
  }
  expect(seconds).toBeLessThan(100);
  // `Array(amount)` throws for a fraction, so this also checks that the portions end as whole
  // numbers.
  expect(world.glasses.map(({ waters }) => waters.flatMap(({ kind, amount }) => Array(amount).fill(kind)))).toEqual(now().table);
  // Two glasses end empty and get none: the 12 colours of this shelf give 12 flowers.
  expect(events.filter((what) => what === 'flower')).toHaveLength(glasses.length - 2);
  expect(events.at(-1)).toBe('turned');
});

test.each([
  { name: 'a small phone', room: SMALL },
  { name: 'a wide window', room: { width: 1280, height: 800, top: 56, bottom: 800 } },
])('on $name a carried glass hangs at the finger, leans over what it can pour into, and pours there', ({ room }) => {
  const { game, now } = start(begun());
  const places = placesFor(MIXED.length, room);
  const world = newWorld(places, MIXED, false);
  const { fingers } = newHands(
    () => places,
    game,
    (hand) => hold(world, hand),
  );
  const live = () => {
    for (let frame = 0; frame < 60; frame++) stepWorld(world, 1 / 60);
  };
  for (const [from, to] of [
    [0, 4],
    [3, 5],
  ]) {
    const [home, goal] = [places.homes[from], places.homes[to]];
    // Gripped off the middle, so that the check below shows whether the glass keeps its distance
    // to the finger instead of jumping to it.
    const [x, y] = [home.x + 0.4 * places.radius, home.y + 0.7 * places.tall];
    fingers.down(1, x, y);
    expect(game.lifted.getState().glass).toBe(from);
    fingers.move(1, room.width / 2, room.top + 4); // over no glass
    live();
    const glass = world.glasses[from];
    expect([glass.x, glass.y].map(Math.round)).toEqual([home.x + room.width / 2 - x, home.y + room.top + 4 - y].map(Math.round));
    fingers.move(1, goal.x, goal.y + 0.5 * places.tall);
    expect(world.hand?.over).toBe(to);
    // The pour reaches the puzzle only; nothing here passes it on to the world.
    fingers.up(1, goal.x, goal.y + 0.5 * places.tall);
    expect(now().table[to]).toHaveLength(1);
  }
  fingers.down(1, places.homes[1].x, places.homes[1].y + 20);
  fingers.up(1, places.homes[1].x, places.homes[1].y + 20);
  expect(game.lifted.getState().glass).toBe(1);
});

test('when the flowers have turned, those of earlier shelves come to see them, and a touch hurries all', () => {
  // The second glass lacks one 2; the pour below brings it and finishes the shelf.
  const sorted = [Array(4).fill(1), Array(4).fill(2).slice(1), [2], []];
  const seconds = [false, true].map((hurried) => {
    const world = newWorld(placesFor(4, SMALL), sorted, false, [3, 4, 5]);
    pour(world, [2, 1, 1], 2, false);
    const seen: string[] = [];
    let at = 0;
    for (; at < 30 && !seen.includes('turned'); at += 1 / 60) {
      stepWorld(world, 1 / 60);
      seen.push(...world.events.splice(0).map(({ what }) => what));
      if (hurried && world.bloom > 1) nudge(world, 0);
    }
    expect(world.gathered).toBe(3);
    return at;
  });
  // If the flowers never turned, both runs would take 30 seconds and this would fail too.
  expect(seconds[1]).toBeLessThan(0.6 * seconds[0]);
});

test('a glass that is whole gets its flower, and loses it when the pour is taken back', () => {
  const glasses = [[1, 1], [1, 1], [0, 2, 0, 2], [2, 0, 2, 0], []];
  const world = newWorld(placesFor(5, SMALL), glasses, false);
  const settle = () => {
    // At least two steps are taken before `resting` is asked, and at most 600, which are ten
    // seconds.
    for (let frame = 0; frame < 600 && (frame < 2 || !resting(world)); frame++) stepWorld(world, 1 / 60);
    return world.glasses.map(({ flower }) => flower);
  };
  pour(world, [0, 1, 2], 1, false);
  expect(settle()).toEqual([0, 1, 0, 0, 0]);
  pour(world, [1, 0, 2], 1, true);
  expect(settle()).toEqual([0, 0, 0, 0, 0]);
});
