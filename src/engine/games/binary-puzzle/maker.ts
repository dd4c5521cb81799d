import { type Rand, shuffle } from '@/kit/numbers/random';

/** Twins and gaps; then counting; then comparing rows. */
export const GRADES = ['twins', 'count', 'compare'] as const;
export type Grade = (typeof GRADES)[number];
const SIDES: Record<Grade, number> = { twins: 6, count: 8, compare: 10 };

/** Noughts and ones from the top left, row by row; -1 is an empty hollow. */
export type Cells = readonly number[];
export const NONE = -1;
export type Puzzle = { side: number; given: Cells; solution: Cells };

/** Rows, then columns; noughts and ones of each as bits, the first cell lowest. */
export type Thought = { side: number; cells: number[]; lines: readonly [noughts: Int32Array, ones: Int32Array] };

export type Why =
  /** Two side by side, or one on either side of a gap: a third would be too many. */
  | { how: 'twins' | 'gap'; by: readonly number[] }
  /** All its noughts are there, or all its ones. */
  | { how: 'count' }
  /** With the other two it would be the same as this line. */
  | { how: 'compare'; with: number };
export type Step = { why: Why; line: number; cells: readonly number[]; is: number };
type Look = (thought: Thought, line: number) => Step | undefined;

export const cellOf = (side: number, line: number, n: number) => (line < side ? line * side + n : n * side + line - side);
export const lineOf = (side: number, line: number) => Array.from({ length: side }, (_, n) => cellOf(side, line, n));

function countBits(bits: number) {
  let count = 0;
  for (let left = bits; left; left &= left - 1) count++;
  return count;
}

export function think(side: number, cells: Cells): Thought {
  const thought: Thought = { side, cells: cells.map(() => NONE), lines: [new Int32Array(2 * side), new Int32Array(2 * side)] };
  cells.forEach((is, cell) => {
    if (is !== NONE) set(thought, cell, is);
  });
  return thought;
}

function set({ side, cells, lines }: Thought, cell: number, is: number) {
  const [row, column] = [Math.floor(cell / side), cell % side];
  cells[cell] = is;
  lines[is][row] |= 1 << column;
  lines[is][side + column] |= 1 << row;
}

const cellsAt = (side: number, line: number, bits: number) => lineOf(side, line).filter((_, n) => bits & (1 << n));
const freeIn = ({ side, lines }: Thought, line: number) => (2 ** side - 1) & ~(lines[0][line] | lines[1][line]);

const twins: Look = (thought, line) => {
  const { side, lines } = thought;
  const free = freeIn(thought, line);
  if (!free) return;
  for (const is of [0, 1]) {
    const bits = lines[is][line];
    const two = bits & (bits >> 1);
    const beside = ((two << 2) | (two >> 1)) & free;
    const gap = ((bits & (bits >> 2)) << 1) & free;
    const found = beside || gap;
    if (!found) continue;
    const one = found & -found;
    const at = 31 - Math.clz32(one);
    const by = gap && !beside ? [at - 1, at + 1] : two & (one << 1) ? [at + 1, at + 2] : [at - 2, at - 1];
    const why = { how: gap && !beside ? 'gap' : 'twins', by: by.map((n) => cellOf(side, line, n)) } as const;
    return { why, line, cells: [cellOf(side, line, at)], is: 1 - is };
  }
};

const count: Look = (thought, line) => {
  const { side, lines } = thought;
  const free = freeIn(thought, line);
  if (!free) return;
  for (const is of [0, 1])
    if (countBits(lines[is][line]) === side / 2) return { why: { how: 'count' }, line, cells: cellsAt(side, line, free), is: 1 - is };
};

const compare: Look = (thought, line) => {
  const { side, lines } = thought;
  const free = freeIn(thought, line);
  if (countBits(free) !== 2) return;
  const first = line < side ? 0 : side;
  for (let other = first; other < first + side; other++) {
    if (other === line || freeIn(thought, other) || (lines[1][other] & ~free) !== lines[1][line]) continue;
    // It has a nought and a one there: here it must be the other way round.
    const nought = lines[0][other] & free;
    if (countBits(nought) === 1) return { why: { how: 'compare', with: other }, line, cells: cellsAt(side, line, nought), is: 1 };
  }
};

const LOOKS = [twins, count, compare];

/** What a person sees next, by no harder look than this. */
export function nextStep(thought: Thought, grade: Grade = 'compare') {
  for (let look = 0; look <= GRADES.indexOf(grade); look++)
    for (let line = 0; line < 2 * thought.side; line++) {
      const step = LOOKS[look](thought, line);
      if (step) return step;
    }
}

/** Solves a board without guessing: what it finds is the only solution. */
export function solve(side: number, given: Cells, grade: Grade): Cells | undefined {
  const thought = think(side, given);
  const looks = LOOKS.slice(0, GRADES.indexOf(grade) + 1);
  let quiet = 0;
  // Round and round all lines, until none has anything more to say.
  for (let line = 0; quiet < 2 * side; line = (line + 1) % (2 * side)) {
    quiet++;
    for (const look of looks) {
      for (let step = look(thought, line); step; step = look(thought, line)) {
        for (const cell of step.cells) set(thought, cell, step.is);
        quiet = 0;
      }
    }
  }
  return thought.cells.includes(NONE) ? undefined : thought.cells;
}

/** All rows that are in balance and have no three alike side by side. */
function rowsOf(side: number) {
  const rows: number[] = [];
  for (let bits = 0; bits < 2 ** side; bits++) {
    const noughts = ~bits & (2 ** side - 1);
    if (countBits(bits) === side / 2 && !(bits & (bits >> 1) & (bits >> 2)) && !(noughts & (noughts >> 1) & (noughts >> 2)))
      rows.push(bits);
  }
  return rows;
}

const MOST_TRIES = 60;

/** A full board; none if the first rows have led into a thicket. */
function makeBoard(rand: Rand, side: number): Cells | undefined {
  const all = 2 ** side - 1;
  const rows = rowsOf(side);
  const board: number[] = [];
  const ones = Array<number>(side).fill(0);
  const fits = (row: number) => {
    const [last, before] = [board[board.length - 1], board[board.length - 2]];
    if (board.includes(row)) return false;
    if (before !== undefined && (row & last & before || ~row & ~last & ~before & all)) return false;
    return ones.every((count, n) => (row & (1 << n) ? count < side / 2 : board.length - count < side / 2));
  };
  let tries = 0;
  const fill = (): boolean => {
    if (++tries > MOST_TRIES) return false;
    if (board.length === side) {
      const columns = ones.map((_, n) => board.reduce((bits, row, at) => bits | (((row >> n) & 1) << at), 0));
      return new Set(columns).size === side;
    }
    for (const row of shuffle(rand, rows)) {
      if (!fits(row)) continue;
      board.push(row);
      for (let n = 0; n < side; n++) ones[n] += (row >> n) & 1;
      if (fill()) return true;
      board.pop();
      for (let n = 0; n < side; n++) ones[n] -= (row >> n) & 1;
    }
    return false;
  };
  if (!fill()) return;
  return board.flatMap((row) => Array.from({ length: side }, (_, n) => (row >> n) & 1));
}

/** Takes away what a board can do without: first by easier looks, then by the one that the grade is about, which is needed from there on. */
export function* makePuzzle(rand: Rand, grade: Grade): Generator<undefined, Puzzle> {
  const side = SIDES[grade];
  const easier = GRADES[GRADES.indexOf(grade) - 1];
  for (;;) {
    const solution = makeBoard(rand, side);
    yield;
    if (!solution) continue;
    const given = [...solution];
    let taken = 0;
    for (const by of easier ? [easier, grade] : [grade]) {
      for (const cell of shuffle(rand, [...solution.keys()])) {
        if (given[cell] === NONE) continue;
        given[cell] = NONE;
        if (!solve(side, given, by)) given[cell] = solution[cell];
        else if (by === grade) taken++;
        yield;
      }
    }
    if (taken) return { side, given, solution };
  }
}
