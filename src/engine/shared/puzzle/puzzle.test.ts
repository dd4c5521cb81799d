import { newPuzzle } from './puzzle';
import type { PuzzleRules } from './rules';

type Kind = 'few' | 'many';

/** A heap from which one takes one or two at a time, until nothing is left. A beginning is its size. */
const HEAP: PuzzleRules<Kind, number, number, number> = {
  kinds: ['few', 'many'],
  make: (kind, n) => (kind === 'few' ? 5 : 50) + n,
  begin: (size) => (size > 0 ? size : undefined),
  after: (left, taken) => (taken > 0 && taken <= Math.min(2, left) ? left - taken : undefined),
  isDone: (left) => left === 0,
  hints: (past) => [{ say: 'Look at the heap.' }, past.length > 3 ? { say: 'Go back.', back: 2 } : { say: 'Take two.', move: 2 }],
  tell: (_, taken, left) => `${taken} taken, ${left} left.`,
  fresh: 'A new heap.',
};

type Kept = Parameters<typeof newPuzzle<Kind, number, number, number, unknown, { days: number }>>[1];

let kept: Kept;
const keep = (next: Kept) => {
  kept = next;
};
const open = (rules = HEAP) => newPuzzle(rules, JSON.parse(JSON.stringify(kept)), keep, { days: 0 });

beforeEach(() => {
  kept = {};
  jest.useFakeTimers({ now: new Date(2027, 0, 3, 22) });
});

test('where only a solved one leads on, one that was given up comes again', () => {
  const heap = open({ ...HEAP, stays: true });
  heap.move(2);
  heap.next();
  expect(heap.now()).toMatchObject({ table: 5, n: 0, canUndo: true });
  for (const taken of [2, 2, 1]) heap.move(taken);
  heap.next();
  expect(heap.now()).toMatchObject({ table: 6, n: 1 });
});

test('all moves can be taken back after a reload, and then the one that was given up for it', () => {
  const first = open();
  expect([first.move(1), first.move(3), first.move(2)]).toEqual([true, false, true]);
  first.next();
  expect(first.now()).toMatchObject({ table: 6, n: 1, by: 'open', canUndo: true, says: 'A new heap.' });

  const second = open();
  second.undo();
  expect(second.now()).toMatchObject({ table: 2, n: 0, by: 'undo' });
  second.undo(9);
  expect(second.now()).toMatchObject({ table: 5, canUndo: false });
});

test('each kind keeps its own, and a finished one is neither taken back nor given up', () => {
  const puzzle = open();
  puzzle.move(1);
  puzzle.turnTo('many');
  expect(puzzle.now()).toMatchObject({ table: 50, canUndo: false });
  expect(puzzle.leftAt('few')).toBe(4);
  puzzle.turnTo('few');
  for (const taken of [2, 2]) puzzle.move(taken);
  puzzle.undo();
  expect(puzzle.now()).toMatchObject({ table: 0, done: true, says: '2 taken, 0 left.' });
  expect(open().now().done).toBe(true);
  puzzle.next();
  expect(puzzle.now()).toMatchObject({ table: 6, canUndo: false });
});

test('a hint may make several moves, until a hand comes', () => {
  const rules = { ...HEAP, hints: () => [{ say: 'One by one.', move: 1, further: [1, 1, 1] }] };
  const puzzle = open(rules);
  puzzle.hint();
  puzzle.follow();
  expect(puzzle.now().table).toBe(4);
  jest.advanceTimersByTime(200);
  expect(puzzle.now().table).toBe(3);
  puzzle.undo();
  jest.advanceTimersByTime(2000);
  expect(puzzle.now().table).toBe(4);
});

test('a hint is said sentence by sentence, and followed', () => {
  const puzzle = open();
  puzzle.hint();
  expect(puzzle.now().hints).toHaveLength(2);
  puzzle.hint();
  puzzle.follow();
  expect(puzzle.now()).toMatchObject({ table: 3, hints: [] });
  puzzle.move(1);
  puzzle.move(1);
  puzzle.hint();
  puzzle.hint();
  puzzle.follow();
  expect(puzzle.now().table).toBe(3);
});

test('a long search for a hint comes in slices, and is called off by the next move', () => {
  const puzzle = open({
    ...HEAP,
    *hints() {
      yield;
      return [{ say: 'Found.' }];
    },
  });
  puzzle.hint();
  expect(puzzle.now().hints[0].say).toBe('Let me see.');
  puzzle.move(1);
  jest.runAllTimers();
  expect(puzzle.now().hints).toEqual([]);
  puzzle.hint();
  jest.runAllTimers();
  expect(puzzle.now().hints[0].say).toBe('Found.');
});

test('a new day brings its own, but yesterday’s can be finished', () => {
  const daily: typeof HEAP = { ...HEAP, daily: true, make: (_, n, day) => 100 * Number(day.slice(8)) + n };
  open(daily).next();
  expect(open(daily).now()).toMatchObject({ table: 301, day: '2027-01-03' });
  jest.setSystemTime(new Date(2027, 0, 4, 0, 1));
  const begun = open(daily);
  expect(begun.now().table).toBe(400);
  begun.move(1);
  jest.setSystemTime(new Date(2027, 0, 5, 9));
  const late = open(daily);
  expect(late.now().table).toBe(399);
  late.next();
  expect(late.now().table).toBe(500);
  late.undo();
  expect(late.now().table).toBe(399);
});

test('the same one is begun anew, today’s is found again, and what was given up for either comes back', () => {
  const puzzle = open({ ...HEAP, daily: true, make: (_, n, day) => 100 * Number(day.slice(8)) + n });
  expect(puzzle.isToday()).toBe(true);
  puzzle.next();
  puzzle.move(2);
  expect(puzzle.isToday()).toBe(false);
  puzzle.again();
  expect(puzzle.now()).toMatchObject({ table: 301, canUndo: true });
  puzzle.undo();
  expect(puzzle.now().table).toBe(299);
  puzzle.today();
  expect([puzzle.now().table, puzzle.isToday()]).toEqual([300, true]);
});

test('what takes long to make is made ahead: the next one, tomorrow’s, and those of other kinds', () => {
  let made = 0;
  const slow: typeof HEAP = {
    ...HEAP,
    daily: true,
    slow: true,
    *make(kind, n, day) {
      yield;
      made++;
      return 100 * Number(day.slice(8)) + n + (kind === 'many' ? 50 : 0);
    },
  };
  const puzzle = open(slow);
  puzzle.workAhead();
  jest.advanceTimersByTime(20_000);
  expect(made).toBe(4);
  puzzle.turnTo('many');
  expect([puzzle.now().table, made]).toEqual([350, 4]);
  puzzle.turnTo('few');
  puzzle.next();
  expect([puzzle.now().table, made]).toEqual([301, 4]);
  puzzle.stop();
  jest.setSystemTime(new Date(2027, 0, 4, 9));
  expect([open(slow).now().table, made]).toEqual([400, 4]);
});

test('what has no end lets its oldest moves go', () => {
  const endless: typeof HEAP = { ...HEAP, make: () => 9000, startAt: (left) => left };
  const puzzle = open(endless);
  for (let n = 0; n < 6500; n++) puzzle.move(1);
  expect(puzzle.now().moves).toHaveLength(3500);
  expect(open(endless).now().table).toBe(2500);
});

test.each<[string, unknown, number]>([
  ['nothing', {}, 5],
  ['a kind that is unknown', { kind: 'huge', begun: 7, own: null }, 5],
  ['a beginning that is none', { kind: 'many', begun: { many: { kind: 'many', n: 3, day: '', start: -1, moves: [] } } }, 54],
  ['a move that is not allowed', { kind: 'many', begun: { many: { kind: 'many', n: 3, day: '', start: 9, moves: [1, 7, 1] } } }, 8],
  ['moves that are none', { kind: 'many', begun: { many: { kind: 'many', n: 3, day: '', start: 9 } } }, 54],
])('it opens after %s was kept', (_, saved, table) => {
  kept = saved as Kept;
  expect(open().now().table).toBe(table);
});
