import { pick, rng } from '@/kit/numbers/random';
import { blown, isStuck, newBoard, slide, swiped, type Way } from './rules';

const WAYS: readonly Way[] = ['left', 'right', 'up', 'down'];
const row = (...blocks: number[]) => [...blocks, ...Array(12).fill(0)];

test.each([
  { when: 'two alike meet', before: [1, 0, 0, 1], after: [2, 0, 0, 0], to: [0, -1, -1, 0] },
  { when: 'four alike become two', before: [1, 1, 1, 1], after: [2, 2, 0, 0], to: [0, 0, 1, 1] },
  { when: 'what was just kneaded waits', before: [1, 1, 2, 0], after: [2, 2, 0, 0], to: [0, 0, 1, -1] },
  { when: 'the pair at the wall goes first', before: [3, 1, 1, 1], after: [3, 2, 1, 0], to: [0, 1, 1, 2] },
  { when: 'another lies between', before: [1, 2, 1, 0], after: [1, 2, 1, 0], to: [0, 1, 2, -1] },
])('a row slides when $when', ({ before, after, to }) => {
  const slid = slide(row(...before), 'left');
  expect(slid.cells.slice(0, 4)).toEqual(after);
  expect(slid.to.slice(0, 4)).toEqual(to);
  expect(slid.moved).toBe(before.join() !== after.join());
});

test('every way leads to its own wall', () => {
  const middle = Array.from({ length: 16 }, (_, cell) => (cell === 5 ? 3 : 0));
  expect(WAYS.map((way) => slide(middle, way).cells.indexOf(3))).toEqual([4, 7, 1, 13]);
});

test('in a hundred games no number is lost, and a full board is not the end', () => {
  for (let seed = 1; seed <= 100; seed++) {
    const rand = rng(seed);
    let board = newBoard(seed);
    const sum = () => board.cells.reduce((total, block) => total + (block && 2 ** block), 0);
    for (let step = 0; step < 400; step++) {
      const before = sum();
      const next = swiped(board, pick(rand, WAYS));
      if (next) {
        board = next;
        expect([2, 4]).toContain(sum() - before);
      } else if (isStuck(board.cells)) {
        const { breaths } = board;
        board = blown(blown(board, false), true);
        expect(board.breaths).toBe(breaths + 1);
        expect(isStuck(board.cells)).toBe(false);
      }
    }
  }
});

test('a breath never leaves a bare board', () => {
  const cells = blown({ ...newBoard(3), cells: row(1, 1) }, false).cells;
  expect(cells.filter(Boolean)).toHaveLength(2);
});
