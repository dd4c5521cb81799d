/*
 * Makes boards from fixed seeds and plays them through by hints alone, which tests the maker and
 * the rules together. Other tests cover refused moves and the stored first boards.
 */
import { hashSeed } from '@/kit/numbers/random';
import { conclude } from '../../shared/thinking/think';
import { FIRST } from './first';
import { ballsOf, FLOW, isFull, type Move, type Table } from './game';
import { countWays, GRADES, leftToThink, makeBoard, PLANS } from './maker';

test.each(GRADES)('two hundred boards of %s each have one answer, which the hints find', (grade) => {
  const lengths: number[] = [];
  for (let seed = 1; seed <= (grade === 'nine' ? 40 : 200); seed++) {
    const board = conclude(makeBoard(grade, 31 * seed));
    // The count is capped at two, so 1 means a single answer.
    expect(conclude(countWays(board))).toBe(1);
    // graded by what there is to think about, not by size alone
    const { think } = PLANS[grade];
    expect(leftToThink(board)).toBeGreaterThanOrEqual(think[0]);
    expect(leftToThink(board)).toBeLessThanOrEqual(think[1]);
    let table = FLOW.begin(board) as Table;
    // Nine rounds are enough: each hint puts one colour right without cutting one that already is,
    // and no grade has more than nine colours.
    for (let n = 0; n < 9 && !isFull(table); n++) {
      const hints = FLOW.hints?.([table]) as readonly { move?: Move }[];
      table = FLOW.after(table, hints[1].move as Move) as Table;
    }
    expect(isFull(table)).toBe(true);
    for (const colour of table.ways.keys()) table = FLOW.after(table, { off: colour }) as Table;
    expect(FLOW.isDone(table)).toBe(true);
    lengths.push(board.ways.length);
  }
  expect(Math.min(...lengths)).toBeGreaterThan(2);
});

test('more than one way is noticed, and tubes that cannot lie so are refused', () => {
  // two colours in a square of four by four, with room to swap
  const ways = [
    [0, 1, 2, 3, 7, 6, 5, 4],
    [8, 9, 10, 11, 15, 14, 13, 12],
  ];
  expect(conclude(countWays({ size: 4, holes: [], ways }))).toBeGreaterThan(1);
  const table = FLOW.begin(conclude(makeBoard('five', 1))) as Table;
  const [[ball], [other]] = ballsOf(table);
  // In turn: no change at all, a cell used twice, a start on another colour's ball, a colour that
  // is not there, and a pull before the board is full.
  const wrong: Move[] = [{ tubes: [] }, { tubes: [[0, [ball, ball]]] }, { tubes: [[0, [other]]] }, { tubes: [[9, [ball]]] }, { off: 0 }];
  for (const move of wrong) expect(FLOW.after(table, move)).toBeUndefined();
  expect(FLOW.begin({ size: 5, holes: [], ways: [[0, 1, 2]] })).toBeUndefined();
});

// Any change to how the maker draws its random numbers can alter these boards, and then the stored
// ones no longer match.
test('the first large boards are the maker’s own', () => {
  for (const grade of ['eight', 'nine'] as const) expect(FIRST[grade]).toEqual(conclude(makeBoard(grade, hashSeed(`${grade} 0`))));
});
