import { counted } from '@/kit/numbers/counted';
import { hashSeed, rng } from '@/kit/numbers/random';
import type { PuzzleRules } from '../../shared/puzzle/rules';
import { hintsFor, type Lit } from './hint';
import { type Cells, GRADES, type Grade, lineOf, makePuzzle, NONE, type Puzzle } from './maker';

export type Table = Puzzle & { cells: Cells };
/** One stroke of a finger: what it has pressed into these cells. */
export type Move = readonly [cells: readonly number[], is: number];

export type Own = { rides: number };
export const NO_RIDES: Own = { rides: 0 };

export const isSolved = ({ cells, solution }: Table) => cells.every((is, cell) => is === solution[cell]);

/** What is against the rules: three alike side by side, and two full lines that are the same. One's own of them sit crooked. */
export function crooked(side: number, cells: Cells, given: Cells) {
  'worklet';
  const bent = cells.map(() => false);
  for (let line = 0; line < 2 * side; line++) {
    const at = (n: number) => (line < side ? line * side + n : n * side + line - side);
    const first = line < side ? 0 : side;
    for (let n = 0; n < side - 2; n++) {
      if (cells[at(n)] < 0 || cells[at(n)] !== cells[at(n + 1)] || cells[at(n)] !== cells[at(n + 2)]) continue;
      for (const cell of [at(n), at(n + 1), at(n + 2)]) bent[cell] = given[cell] < 0;
    }
    for (let other = first; other < first + side; other++) {
      if (other === line) continue;
      const step = line < side ? (other - line) * side : other - line;
      let same = true;
      for (let n = 0; same && n < side; n++) same = cells[at(n)] >= 0 && cells[at(n)] === cells[at(n) + step];
      if (same) for (let n = 0; n < side; n++) bent[at(n)] = given[at(n)] < 0;
    }
  }
  return bent;
}

const NAMES = ['nought', 'one'];
const countIn = ({ side, cells }: Table, line: number, is: number) => lineOf(side, line).filter((cell) => cells[cell] === is).length;

/** What a screen reader says of a cell. */
export function describe({ side, cells, given }: Table, cell: number, bent: boolean) {
  const place = `Row ${Math.floor(cell / side) + 1}, column ${(cell % side) + 1}`;
  if (cells[cell] === NONE) return `${place}: empty`;
  return `${place}: ${NAMES[cells[cell]]}${given[cell] === NONE ? '' : ', given'}${bent ? ', does not fit: three the same, or two lines the same' : ''}`;
}

/** What a screen reader says of a balance. */
export function weigh(table: Table, line: number) {
  const { side } = table;
  const [noughts, ones] = [countIn(table, line, 0), countIn(table, line, 1)];
  const leans =
    noughts === ones ? (noughts + ones === side ? 'level and full' : 'level') : `leans to the ${noughts > ones ? 'noughts' : 'ones'}`;
  return `Balance of ${line < side ? `row ${line + 1}` : `column ${line - side + 1}`}: ${counted(noughts, 'nought')}, ${counted(ones, 'one')}, ${leans}`;
}

function tell(_: Table, [cells, is]: Move, table: Table) {
  if (isSolved(table)) return 'All is level. Each one climbs onto a nought and rides away.';
  const says = is === NONE ? 'Taken out.' : `${cells.length > 1 ? `${cells.length} ${NAMES[is]}s` : `A ${NAMES[is]}`}.`;
  const { side } = table;
  const [row, column] = [Math.floor(cells[0] / side), side + (cells[0] % side)];
  const full = table.cells.includes(NONE) ? '' : ' The board is full, but something is not right.';
  return cells.length > 1 ? says + full : `${says} ${weigh(table, row)}. ${weigh(table, column)}.${full}`;
}

const isSound = ({ side, given, solution }: Puzzle) =>
  SIDES.includes(side) &&
  solution.length === side * side &&
  given.length === solution.length &&
  given.every((is, cell) => is === NONE || is === solution[cell]) &&
  Array.from({ length: 2 * side }, (_, line) => lineOf(side, line).reduce((sum, cell) => sum + solution[cell], 0)).every(
    (sum) => sum === side / 2,
  );
const SIDES = [6, 8, 10];

export const BINARY: PuzzleRules<Grade, Puzzle, Move, Table, Lit> = {
  kinds: GRADES,
  kindAfter: (kind) => GRADES[(GRADES.indexOf(kind) + 1) % GRADES.length],
  daily: true,
  slow: true,
  make: (grade, n, day) => makePuzzle(rng(hashSeed(`${day}:${grade}:${n}`)), grade),
  begin: (puzzle) => (isSound(puzzle) ? { ...puzzle, cells: puzzle.given } : undefined),
  after(table, [pressed, is]) {
    const free = pressed.filter((cell) => table.given[cell] === NONE && table.cells[cell] !== is);
    if (!free.length || ![NONE, 0, 1].includes(is)) return;
    return { ...table, cells: table.cells.map((was, cell) => (free.includes(cell) ? is : was)) };
  },
  isDone: isSolved,
  hints: (past) => hintsFor(past[past.length - 1]),
  tell,
  fresh: 'A new board.',
};
