import { pick, rng } from '@/kit/numbers/random';
import { solve } from '../../shared/stacks/solve';
import { isSorted, movesFrom } from '../../shared/stacks/stacks';
import { NOTHING, type Saved } from './game';
import { makeShelf } from './levels';
import { placesFor } from './places';
import { newPlay } from './play';
import { ROOM } from './waters';
import { newWorld, pour, resting, stepWorld } from './world';

function start(kept: Saved = NOTHING) {
  const saves: Saved[] = [kept];
  const answer = { onPour: jest.fn(), onLift: jest.fn(), onTouch: jest.fn(), onShelf: jest.fn(), onSorted: jest.fn() };
  const game = newPlay(kept, (saved) => saves.push(saved), answer);
  return { game, now: game.play.getState, answer, last: () => saves.at(-1) };
}

/** Every glass with another water on top, and two empty ones. */
const MIXED = [[0, 1, 2, 3], [1, 2, 3, 0], [2, 3, 0, 1], [3, 0, 1, 2], [], []];
const kept = (pours: Saved['shelves']['few'] extends infer S ? (S extends { pours: infer P } ? P : never) : never = []): Saved => ({
  size: 'few',
  shelves: { few: { n: 0, mixed: MIXED, pours } },
});

test('a tap lifts, pours, or sets down again, and all can be taken back', () => {
  const { game, now, answer, last } = start(kept());
  game.touch(4);
  expect(answer.onTouch).toHaveBeenCalledWith(4);
  game.touch(0);
  game.touch(1); // not its like: now this one is lifted
  expect(now().chosen).toBe(1);
  game.touch(1);
  expect(now().chosen).toBe(-1);

  game.touch(0);
  game.touch(4);
  expect(now().glasses[4]).toEqual([3]);
  const again = start(last());
  expect(again.now().glasses).toEqual(now().glasses);
  again.game.undo();
  expect(again.now().glasses).toEqual(MIXED);
  again.game.undo();
  expect(again.now().glasses).toEqual(MIXED);
});

test('hints lead to the end, also from where no way is left', () => {
  const { game, now, answer } = start({ size: 'many', shelves: {} });
  const rand = rng(8);
  while (solve(now().glasses, ROOM)) {
    const [from, to] = pick(rand, movesFrom(now().glasses, ROOM));
    game.pour(from, to);
  }
  game.hint();
  expect(now().hint?.back).toBeGreaterThan(0);
  for (let hints = 0; hints < 90 && !isSorted(now().glasses, ROOM); hints++) {
    game.hint();
    game.follow();
  }
  expect(isSorted(now().glasses, ROOM)).toBe(true);
  expect(answer.onSorted).toHaveBeenCalledTimes(1);
  game.undo();
  expect(isSorted(now().glasses, ROOM)).toBe(true);
});

test('a shelf that was given up comes back, and each size keeps its own', () => {
  const { game, now } = start(kept());
  game.pour(0, 4);
  const begun = now().glasses;
  game.turnTo('few');
  expect(now().glasses).not.toEqual(begun);
  game.undo();
  expect(now().glasses).toEqual(begun);
  game.turnTo('many');
  expect(now().glasses).toHaveLength(12);
  game.turnTo('few');
  expect(now().glasses).toEqual(begun);
});

test.each([
  ['nothing that is known', { size: 'huge', shelves: 7 }],
  ['a water that does not exist', { size: 'few', shelves: { few: { n: 0, mixed: [[99, 99, 99, 99], []], pours: [] } } }],
  ['a pour against the rules', kept([[0, 1, 1]])],
  ['pours that are no list', { size: 'few', shelves: { few: { n: 0, mixed: MIXED, pours: [null] } } }],
])('opens after %s was kept', (_, saved) => {
  const { now } = start(saved as Saved);
  expect(solve(now().glasses, ROOM)).toBeDefined();
});

test.each([false, true])('water arrives where the rules say, however fast one pours (no motion: %s)', (still) => {
  const glasses = makeShelf('many', 5);
  const { game, now, answer } = start({ size: 'many', shelves: { many: { n: 5, mixed: glasses, pours: [] } } });
  const world = newWorld(placesFor(glasses.length, { width: 360, height: 640 }, 0.12, 0.03), glasses, still);
  const way = solve(glasses, ROOM) ?? [];
  const events: string[] = [];
  for (const [from, to] of way) {
    game.pour(from, to);
    const [move, kind, back] = answer.onPour.mock.lastCall ?? [];
    pour(world, move, kind, back);
    for (let frame = 0; frame < 9; frame++) stepWorld(world, 1 / 60);
  }
  let seconds = 0;
  for (; seconds < 120 && !resting(world); seconds += 1 / 60) {
    stepWorld(world, 1 / 60);
    events.push(...world.events.splice(0).map(({ what }) => what));
  }
  expect(seconds).toBeLessThan(100);
  expect(world.glasses.map(({ waters }) => waters.flatMap(({ kind, amount }) => Array(amount).fill(kind)))).toEqual(now().glasses);
  expect(events.filter((what) => what === 'flower')).toHaveLength(glasses.length - 2);
  expect(events.at(-1)).toBe('turned');
});

test('a glass that is whole gets its flower, and loses it when the pour is taken back', () => {
  const glasses = [[1, 1], [1, 1], [0, 2, 0, 2], [2, 0, 2, 0], []];
  const world = newWorld(placesFor(5, { width: 360, height: 640 }, 0.12, 0.03), glasses, false);
  const settle = () => {
    for (let frame = 0; frame < 600 && (frame < 2 || !resting(world)); frame++) stepWorld(world, 1 / 60);
    return world.glasses.map(({ flower }) => flower);
  };
  pour(world, [0, 1, 2], 1, false);
  expect(settle()).toEqual([0, 1, 0, 0, 0]);
  pour(world, [1, 0, 2], 1, true);
  expect(settle()).toEqual([0, 0, 0, 0, 0]);
});
