import { hashSeed, rng } from '@/kit/numbers/random';
import { conclude } from '../../shared/thinking/think';
import { BINARY, crooked, type Table } from './game';
import { type Cells, GRADES, type Grade, isSolvable, lineOf, makePuzzle, NONE } from './maker';

const make = (grade: Grade, n: number) => conclude(makePuzzle(rng(hashSeed(`${grade}:${n}`)), grade));

/** Counts solutions by trying, without any of the maker's reasoning; it stops at two. */
function countSolutions(side: number, given: Cells) {
  const cells = [...given];
  const lines = Array.from({ length: 2 * side }, (_, line) => lineOf(side, line));
  const stands = (line: number) => {
    const text = lines[line].map((cell) => (cells[cell] === NONE ? '.' : cells[cell])).join('');
    const most = (is: string) => text.split(is).length - 1 > side / 2;
    if (/000|111/.test(text) || most('0') || most('1')) return false;
    const first = line < side ? 0 : side;
    return (
      text.includes('.') ||
      !lines.slice(first, first + side).some((other, n) => first + n !== line && other.map((cell) => cells[cell]).join('') === text)
    );
  };
  let found = 0;
  const search = (cell: number) => {
    if (cell === cells.length) found++;
    if (cell === cells.length || found > 1) return;
    for (const is of given[cell] === NONE ? [0, 1] : [given[cell]]) {
      cells[cell] = is;
      if (stands(Math.floor(cell / side)) && stands(side + (cell % side))) search(cell + 1);
    }
    cells[cell] = given[cell];
  };
  search(0);
  return found;
}

test.each(GRADES)('two hundred boards of the grade "%s" have one answer, and need its look', (grade) => {
  const easier = GRADES[GRADES.indexOf(grade) - 1];
  const times: number[] = [];
  for (let n = 0; n < 200; n++) {
    const start = performance.now();
    const { side, given, solution } = make(grade, n);
    times.push(performance.now() - start);
    expect([isSolvable(side, given, grade), easier && isSolvable(side, given, easier)]).toEqual([true, easier && false]);
    expect(crooked(side, solution, given)).not.toContain(true);
    if (n < 40) expect(countSolutions(side, given)).toBe(1);
  }
  times.sort((a, b) => a - b);
  expect(times[100]).toBeLessThan(60);
});

test.each(GRADES)('hints lead to the end of a board of the grade "%s", and find what is wrong', (grade) => {
  const start = BINARY.begin(make(grade, 7)) as Table;
  const hints = (now: Table) => BINARY.hints?.([now]) as unknown as { say: string; lit: { cells: number[] } }[];
  let table = start;
  while (table.cells.includes(NONE)) {
    const { say, lit } = hints(table).at(-1) ?? { say: '', lit: { cells: [] } };
    const is = say.includes('0') ? 0 : 1;
    expect(lit.cells.map((cell) => table.solution[cell])).toEqual(lit.cells.map(() => is));
    table = BINARY.after(table, [lit.cells, is]) as Table;
  }
  expect(BINARY.isDone(table)).toBe(true);
  const own = start.given.indexOf(NONE);
  const wrong = BINARY.after(start, [[own], 1 - start.solution[own]]) as Table;
  expect(hints(wrong).at(-1)?.lit.cells).toEqual([own]);
});

test('three alike sit crooked, and so do two full rows that are the same; what was given never does', () => {
  const none = Array<number>(36).fill(NONE);
  const laid = (text: string) => none.map((_, cell) => (text[cell] ? Number(text[cell]) : NONE));
  const bent = (cells: Cells, given = none) => crooked(6, cells, given).flatMap((is, cell) => (is ? [cell] : []));
  expect(bent(laid('0001'))).toEqual([0, 1, 2]);
  expect(bent(laid('0001'), laid('0'))).toEqual([1, 2]);
  expect(bent(laid('010110010110'))).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11]);
  expect(bent(laid('010110010101'))).toEqual([]);
});

test('a damaged board is not played on, and what was given stays', () => {
  const puzzle = make('twins', 1);
  expect(BINARY.begin({ ...puzzle, solution: puzzle.solution.map(() => 1) })).toBeUndefined();
  const table = BINARY.begin(puzzle) as Table;
  expect(BINARY.after(table, [[table.given.findIndex((is) => is !== NONE)], NONE])).toBeUndefined();
});
