/*
 * Plays nights through the rules in `UNBLOCK`, with nothing drawn. Nights come from `make` and
 * `begin`, the ways from the solver or the hints, and `after` turns each move into the next table
 * until `isThrough` holds. Small hand-written boxes then check how moves are counted and which
 * nights are refused.
 */
import { conclude, isThought } from '../../shared/thinking/think';
import { GRADES, isThrough, nailsOf, type Table, UNBLOCK } from './game';
import { gridOf, OUT, pushesOf } from './rules';
import { wayOut } from './solver';

const nightOf = (grade: (typeof GRADES)[number], n: number) => UNBLOCK.begin(UNBLOCK.make(grade, n, '') as readonly string[]) as Table;

test.each(GRADES)('every %s box needs as many moves as it says, and a night grows', (grade) => {
  for (let n = 0; n < 10; n++) {
    const { boxes } = nightOf(grade, n);
    expect(boxes).toHaveLength(8);
    for (const box of boxes) expect(conclude(wayOut(box, box.start))).toHaveLength(box.least);
    expect(boxes[7].least).toBeGreaterThan(boxes[0].least);
  }
});

test('hints lead through a whole night without a move too many', () => {
  const past = [nightOf('easy', 0)];
  while (!isThrough(past[past.length - 1])) {
    const now = past[past.length - 1];
    const found = UNBLOCK.hints?.(past) ?? [];
    const hints = isThought(found) ? conclude(found) : found;
    const move = hints[hints.length - 1].move;
    const next = move && UNBLOCK.after(now, move);
    if (!next) throw new Error(`No way on from ${now.at}`);
    past.push(next);
  }
  expect(nailsOf(past[past.length - 1])).toBe(8);
});

test.each(GRADES)('single pushes lead through a %s night, too', (grade) => {
  let table = nightOf(grade, 0);
  while (!isThrough(table)) {
    const box = table.boxes[table.box];
    for (const [n, goal] of conclude(wayOut(box, box.start)) ?? []) {
      const { box: now } = table;
      // Leaving a box swaps in the next one's places, so the box is checked before `at[n]` is
      // compared with a goal of the old one.
      for (let steps = 0; table.box === now && table.at[n] !== goal; steps++) {
        const far = (to: number) =>
          to === OUT ? -1 : Math.abs((to % 6) - (goal % 6)) + Math.abs(Math.floor(to / 6) - Math.floor(goal / 6));
        const pushes = pushesOf(box.pieces[n], table.at[n], gridOf(box.pieces, table.at));
        // The stop nearest to the goal comes first: for goal 15, cell 9 is one row off and counts
        // 1. On the way out the highest `to` wins.
        const [{ to }] = pushes.sort((one, other) => (goal === OUT ? other.to - one.to : far(one.to) - far(other.to)));
        const next = UNBLOCK.after(table, [n, to]);
        if (!next || steps > 6) throw new Error(`Piece ${n} doesn't get from ${table.at[n]} to ${goal}`);
        table = next;
      }
    }
  }
});

test('a detour costs the nail, but pushing on and taking back do not', () => {
  const start = UNBLOCK.begin(['...A.....A..RR....................BBB1'.replace('BBB1', 'BB2')]) as Table;
  const play = (...moves: [number, number][]) => moves.reduce((table, move) => UNBLOCK.after(table, move) as Table, start);
  const [block, red] = [0, 1];
  expect(UNBLOCK.after(start, [block, 9])).toBeDefined();
  // The block's two pushes on one line count as one move and the red's two as another, so two in
  // all. In the next play they alternate, and four are counted.
  expect(play([block, 9], [block, 3], [red, 13], [red, 36]).clean).toEqual([true]);
  expect(play([block, 9], [red, 13], [block, 3], [red, 36]).clean).toEqual([false]);
});

test.each([
  ['letters that are no box', ['....']],
  ['a piece of one cell', ['A...........RR......................4']],
  ['nothing', []],
])('it does not begin with %s', (_, night) => {
  expect(UNBLOCK.begin(night)).toBeUndefined();
});
