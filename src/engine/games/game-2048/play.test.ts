/*
 * Plays the puzzle without a screen, wired to the same `changeOf` and `celebrate` that the game
 * uses. `open` begins from something kept and records what was shown, celebrated and saved, and
 * the tests compare these after moves, undos and new games. Blocks are given as powers, so 8 is a
 * 256.
 */
import { pick, rng } from '@/kit/numbers/random';
import { type KeptPuzzle, newPuzzle } from '../../shared/puzzle/puzzle';
import { GAME_2048, type Own, type Step } from './game';
import { celebrate, changeOf } from './play';
import { type Board, newBoard, type Way } from './rules';

type Kept = Partial<KeptPuzzle<'clay', Board, Step, Own>>;

function open(kept: Kept = {}) {
  const told: string[] = [];
  let saved = kept;
  const keep = (next: Kept) => {
    // Through JSON and back, so that reopening sees only what survives being written down as text.
    saved = JSON.parse(JSON.stringify(next));
  };
  const puzzle = newPuzzle(GAME_2048, kept, keep, { told: 0, breathed: false });
  const shown: ReturnType<typeof changeOf>[] = [];
  puzzle.listen((now, before) => shown.push(changeOf(now, before)));
  celebrate(
    puzzle,
    () => told.push('complete'),
    (breaths) => told.push(`top after ${breaths}`),
  );
  return { ...puzzle, shown, told, kept: () => saved, board: () => puzzle.now().table };
}

const WAYS: readonly Way[] = ['left', 'down', 'right', 'up'];
/**
 * Fills up to 16 cells with empty ones. `told` starts at the largest block, so only what is made
 * afterwards is celebrated.
 */
const withCells = (...cells: number[]): Kept => {
  const tallest = Math.max(...cells);
  const start = { cells: [...cells, ...Array(16 - cells.length).fill(0)], seed: 1, breaths: 0, tallest };
  return { begun: { clay: { kind: 'clay', n: 0, day: '', start, moves: [] } }, own: { told: tallest, breathed: false } };
};

test('a game goes on where it was, and everything can be taken back', () => {
  const rand = rng(5);
  const { move, kept, board } = open();
  const first = board();
  for (let step = 0; step < 300; step++) {
    // Of 300 steps, 39, 119, 199 and 279 are short breaths, and 79, 159 and 239 longer ones.
    if (step % 40 === 39) move(step % 80 === 79 ? 'longer' : 'breath');
    else move(pick(rand, WAYS));
  }
  const again = open(kept());
  expect(again.board()).toEqual(board());
  while (again.now().canUndo) again.undo();
  expect(again.board()).toEqual(first);
});

test('512 and 2048 count once, however often they are taken back', () => {
  const { move, undo, told } = open(withCells(8, 8, 10, 10));
  move('breath'); // an 8 is the smallest here, so 256 goes
  undo();
  move('left');
  undo();
  move('left');
  // The 1024s put `told` at 10, past 512 already, so only 2048 is new. The breath was taken back
  // and does not count, hence 0.
  expect(told).toEqual(['top after 0']);
  const lesser = open(withCells(8, 8));
  lesser.move('left');
  lesser.undo();
  lesser.move('right');
  expect(lesser.told).toEqual(['complete']);
});

test('a new game can be taken back, and what was celebrated in the old one still is', () => {
  const { move, next, undo, now, board, told, shown } = open(withCells(8, 8));
  move('left');
  const before = board();
  next();
  expect(now().own.told).toBe(0);
  undo();
  expect(board()).toEqual(before);
  // The first undo brought the old game back, with `told` set to its largest block, 9. This one
  // takes back the slide, and making 512 again stays silent.
  undo();
  move('left');
  expect(told).toEqual(['complete']);
  expect(shown.map(({ how }) => how)).toEqual(['slide', 'sweep', 'back', 'back', 'slide']);
});

// `isBoard` turns both down. The second is a whole board but for its cells, so they alone are the
// reason.
test.each([
  ['a board without cells', {}],
  ['a block that is no number', { ...newBoard(1), cells: Array(16).fill('x') }],
])('a new game begins after %s was kept', (_, start) => {
  const kept = { begun: { clay: { kind: 'clay', n: 0, day: '', start, moves: [] } } } as unknown as Kept;
  expect(open(kept).board().cells.filter(Boolean)).toHaveLength(2);
});
