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

/** How many bits are set, of each number that a line can be. */
const COUNTS = new Uint8Array(2 ** 10);
for (let bits = 1; bits < COUNTS.length; bits++) COUNTS[bits] = COUNTS[bits >> 1] + (bits & 1);
const countBits = (bits: number) => COUNTS[bits];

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

/** Where a third one alike would lie: beside two, or between them. */
const thirds = (bits: number) => {
  const two = bits & (bits >> 1);
  return (two << 2) | (two >> 1) | ((bits & (bits >> 2)) << 1);
};

/**
 * Fills lines as far as the looks of a grade lead, or until one cell is known, and tells whether it is. A maker asks this hundreds of
 * times, so it reckons in bits alone, and makes nothing.
 */
function follow(side: number, [noughts, ones]: Thought['lines'], grade: Grade, cell: number) {
  const all = 2 ** side - 1;
  const [row, bit] = [Math.floor(cell / side), 1 << (cell % side)];
  const looks = GRADES.indexOf(grade);
  // A line that is full can be compared with those beside it.
  const isFull = (line: number) => looks > 1 && (noughts[line] | ones[line]) === all;
  // Lines that may have something to say: those of the cell, then all others, then whatever was changed.
  let open = (1 << row) | (1 << (side + (cell % side)));
  let later = (2 ** (2 * side) - 1) & ~open;
  while (open || later) {
    if (!open) [open, later] = [later, 0];
    const line = 31 - Math.clz32(open);
    open &= ~(1 << line);
    const free = all & ~(noughts[line] | ones[line]);
    if (!free) continue;
    let nought = thirds(ones[line]) & free;
    let one = thirds(noughts[line]) & free;
    if (looks > 0 && countBits(noughts[line]) === side / 2) one = free;
    else if (looks > 0 && countBits(ones[line]) === side / 2) nought = free;
    else if (looks > 1 && !nought && !one && countBits(free) === 2) {
      const first = line < side ? 0 : side;
      for (let other = first; other < first + side; other++) {
        if ((noughts[other] | ones[other]) !== all || (ones[other] & ~free) !== ones[line] || countBits(ones[other] & free) !== 1) continue;
        nought = ones[other] & free;
        one = noughts[other] & free;
        break;
      }
    }
    if (!nought && !one) continue;
    noughts[line] |= nought;
    ones[line] |= one;
    const across = line < side ? side : 0;
    const at = 1 << (line % side);
    for (let n = 0; n < side; n++) {
      if (!((nought | one) & (1 << n))) continue;
      if (nought & (1 << n)) noughts[across + n] |= at;
      else ones[across + n] |= at;
      open |= isFull(across + n) ? all << across : 1 << (across + n);
    }
    if ((noughts[row] | ones[row]) & bit) return true;
    open |= isFull(line) ? all << (side - across) : 1 << line;
  }
  return false;
}

/** Whether a board can be solved without guessing, by these looks: then it has one solution. */
export function isSolvable(side: number, given: Cells, grade: Grade) {
  const { lines } = think(side, given);
  return given.every(
    (is, cell) =>
      is !== NONE ||
      (lines[0][Math.floor(cell / side)] | lines[1][Math.floor(cell / side)]) & (1 << (cell % side)) ||
      follow(side, lines, grade, cell),
  );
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
function makeBoard(rand: Rand, side: number, rows: readonly number[]): Cells | undefined {
  const all = 2 ** side - 1;
  const board: number[] = [];
  const ones = Array<number>(side).fill(0);
  /** Rows that may come next: in no column a third one alike, or one too many. */
  const fitting = () => {
    const [last = 0, before = 0] = [board[board.length - 1], board[board.length - 2]];
    let noOne = last & before;
    let noNought = board.length > 1 ? ~last & ~before & all : 0;
    for (let n = 0; n < side; n++) {
      if (ones[n] === side / 2) noOne |= 1 << n;
      if (board.length - ones[n] === side / 2) noNought |= 1 << n;
    }
    return rows.filter((row) => !(row & noOne) && !(~row & noNought) && !board.includes(row));
  };
  let tries = 0;
  const fill = (): boolean => {
    tries++;
    if (board.length === side) {
      const columns = ones.map((_, n) => board.reduce((bits, row, at) => bits | (((row >> n) & 1) << at), 0));
      return new Set(columns).size === side;
    }
    for (const left = fitting(); left.length && tries < MOST_TRIES; ) {
      const [row] = left.splice(Math.floor(rand() * left.length), 1);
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
  const rows = rowsOf(side);
  for (;;) {
    const solution = makeBoard(rand, side, rows);
    yield;
    if (!solution) continue;
    const given = [...solution];
    const { lines } = think(side, solution);
    const tried = [new Int32Array(2 * side), new Int32Array(2 * side)] as const;
    let taken = 0;
    for (const by of easier ? [easier, grade] : [grade]) {
      for (const cell of shuffle(rand, [...solution.keys()])) {
        if (given[cell] === NONE) continue;
        const mine = lines[solution[cell]];
        const [row, column] = [Math.floor(cell / side), cell % side];
        mine[row] &= ~(1 << column);
        mine[side + column] &= ~(1 << row);
        tried[0].set(lines[0]);
        tried[1].set(lines[1]);
        // The board could be solved with this cell: if it follows from the others, it still can.
        if (follow(side, tried, by, cell)) {
          given[cell] = NONE;
          if (by === grade) taken++;
        } else {
          mine[row] |= 1 << column;
          mine[side + column] |= 1 << row;
        }
        yield;
      }
    }
    if (taken) return { side, given, solution };
  }
}
