/*
 * Checks the rules in NUTS without any drawing: boards come from makeBoard or are written out by
 * hand, and moves go through NUTS.after as they do in play. One test follows hints to the end of
 * three boards, one compares many boards with their plans, and the last ones walk through single
 * moves and refused boards.
 */
import { conclude, isThought } from '../../shared/thinking/think';
import { makeBoard, planOf } from './boards';
import { NUTS, describe as read, type Table, tightOnes } from './game';

const boardOf = (n: number) => NUTS.begin(conclude(makeBoard(n))) as Table;
const play = (table: Table, ...moves: [number, number][]) => moves.reduce((now, move) => NUTS.after(now, move) as Table, table);

test('hints lead through the first boards until eight bolts are tight', () => {
  let tight = 0;
  for (let n = 0; n < 3; n++) {
    const past = [boardOf(n)];
    while (!NUTS.isDone(past[past.length - 1])) {
      // The hints get the whole past, since one of them may only say how many steps to go back.
      // Such a hint has no move, so the test throws below.
      const found = NUTS.hints?.(past) ?? [];
      const hints = isThought(found) ? conclude(found) : found;
      const next = hints[0]?.move && NUTS.after(past[past.length - 1], hints[0].move);
      if (!next || past.length > 200) throw new Error(`Board ${n} is closed after ${past.length} nuts`);
      past.push(next);
    }
    tight += tightOnes(past[past.length - 1]);
  }
  expect(tight).toBe(8);
});

test('two hundred boards can be made, and each plan is kept', () => {
  for (let n = 0; n < 200; n++) {
    const { colours, room, bare } = planOf(n);
    const { stacks } = boardOf(n);
    expect([stacks.length, Math.max(...stacks.map(({ length }) => length))]).toEqual([colours + bare, room]);
  }
});

test('a nut goes onto its own colour or a bare bolt, shows what was under it, and a full bolt is turned tight once', () => {
  const start = NUTS.begin({ stacks: [[0, 1, 0], [1, 0, 1], [], []], room: 3, rusty: true }) as Table;
  expect(read(start, 0)).toBe('Bolt 1: 1 coral, then 2 under rust');
  expect(NUTS.after(start, [0, 1])).toBeUndefined();
  expect(NUTS.after(start, [0, 0])).toBeUndefined();
  const moved = play(start, [0, 2]);
  expect(read(moved, 0)).toBe('Bolt 1: 1 teal, then 1 under rust, room for 1');
  // This leaves three coral on bolt index 2 and three teal on index 3. Sorted is not yet done, as
  // both must still be turned tight.
  const sorted = play(moved, [0, 3], [1, 3], [1, 2], [1, 3], [0, 2]);
  expect(NUTS.isDone(sorted)).toBe(false);
  expect(NUTS.isDone(play(sorted, [2, 2], [3, 3]))).toBe(true);
  expect(NUTS.after(play(sorted, [2, 2]), [2, 0])).toBeUndefined();
});

// Colour 7 makes the list of counts longer than GLAZES, which is how it is found out.
test.each([
  ['a colour is not whole', [[0, 0], [1, 1, 1], []], 3],
  ['a bolt is too full', [[0, 0, 0, 0], []], 3],
  ['a colour is unknown', [[7, 7, 7], []], 3],
])('it does not begin where %s', (_, stacks, room) => {
  expect(NUTS.begin({ stacks, room, rusty: false })).toBeUndefined();
});
