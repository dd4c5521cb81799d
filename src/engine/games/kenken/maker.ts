import { pick, type Rand, shuffle } from '@/kit/numbers/random';
import {
  bit,
  type Cells,
  type Look,
  makeSquare,
  numberOf,
  onlyNumber,
  onlyPlace,
  type Pair,
  pair,
  peersOf,
  solve,
  type Thought,
} from '../../shared/latin/square';
import { reckon, signOf } from './reckon';

/** Only plus; minus too; signs left out; all four signs on a larger board. */
export const GRADES = ['plus', 'minus', 'none', 'all'] as const;
export type Grade = (typeof GRADES)[number];

/** Cells from the top left on, and what their numbers make: by a sign, or by any if it is left out. */
export type Cage = { cells: readonly number[]; target: number; sign: string };
export type Puzzle = { side: number; cages: readonly Cage[]; solution: Cells };
/** All numbers that a cage could hold if it were alone. */
export type Ways = readonly (readonly number[])[];

/** `look` is the one that a grade needs and no easier one has: its place in the list below. */
const MAKES: Record<Grade, { side: number; signs: readonly string[]; look: number; alone: number; sizes: readonly number[] }> = {
  plus: { side: 4, signs: ['+'], look: 1, alone: 3, sizes: [2, 2, 2, 3] },
  minus: { side: 5, signs: ['−', '−', '+'], look: 2, alone: 4, sizes: [2, 2, 2, 3] },
  all: { side: 6, signs: ['÷', '×', '−', '+', '×'], look: 3, alone: 3, sizes: [2, 2, 3, 3] },
  none: { side: 5, signs: ['×', '−', '+', '÷'], look: 3, alone: 2, sizes: [2, 2, 2, 3] },
};

export function waysOf({ cells, target, sign }: Cage, side: number): Ways {
  const ways: number[][] = [];
  const numbers: number[] = [];
  const fill = () => {
    if (numbers.length === cells.length) {
      if (sign === '?' ? signOf(numbers, target) : reckon(sign, numbers) === target) ways.push([...numbers]);
      return;
    }
    const peers = peersOf(side)[cells[numbers.length]];
    for (let number = 1; number <= side; number++) {
      if (numbers.some((other, n) => other === number && peers.includes(cells[n]))) continue;
      numbers.push(number);
      fill();
      numbers.pop();
    }
  };
  fill();
  return ways;
}

export type Why = { how: 'cage'; cage: number } | { how: 'claim'; cage: number; number: number; house: number } | Pair;
export type Reckoned = { cages: readonly Cage[]; ways: readonly Ways[] };

const fits = ({ can }: Thought, cells: readonly number[], way: readonly number[]) => {
  for (let n = 0; n < way.length; n++) if (!(can[cells[n]] & bit(way[n]))) return false;
  return true;
};

/** What a cage can still hold, by what its cells can. */
export const waysLeft = (thought: Thought, { cells }: Cage, ways: Ways) => ways.filter((way) => fits(thought, cells, way));

/** How a person looks at cages, from the easiest look to the hardest. */
export function looksAt({ cages, ways }: Reckoned): Look<Why>[] {
  /** Numbers that make no sum with the others. */
  const cage: Look<Why> = (thought) => {
    for (let n = 0; n < cages.length; n++) {
      const { cells } = cages[n];
      if (cells.every((cell) => thought.cells[cell])) continue;
      const held = cells.map(() => 0);
      for (const way of ways[n]) if (fits(thought, cells, way)) for (let at = 0; at < way.length; at++) held[at] |= bit(way[at]);
      const out = cells.flatMap((cell, at) => {
        const bits = thought.can[cell] & ~held[at];
        return bits ? [[cell, bits] as const] : [];
      });
      if (out.length) return { what: 'out', why: { how: 'cage', cage: n }, out };
    }
  };
  /** A cage that needs a number, and has room for it only in this row, keeps it from the rest of the row. */
  const claim: Look<Why> = (thought) => {
    const { side, can } = thought;
    for (let n = 0; n < cages.length; n++) {
      const { cells } = cages[n];
      if (cells.length < 2) continue;
      const left = waysLeft(thought, cages[n], ways[n]);
      for (const upright of [false, true]) {
        const lineOf = (cell: number) => (upright ? cell % side : Math.floor(cell / side));
        for (const line of new Set(cells.map(lineOf))) {
          let always = 2 ** side - 1;
          for (const way of left) {
            let bits = 0;
            for (let at = 0; at < way.length; at++) if (lineOf(cells[at]) === line) bits |= bit(way[at]);
            always &= bits;
          }
          if (!always) continue;
          const out: [number, number][] = [];
          for (let at = 0; at < side; at++) {
            const cell = upright ? at * side + line : line * side + at;
            if (can[cell] & always && !cells.includes(cell)) out.push([cell, can[cell] & always]);
          }
          if (!out.length) continue;
          const number = numberOf(out[0][1]);
          const one = out.flatMap(([cell, bits]) => (bits & bit(number) ? [[cell, bit(number)] as const] : []));
          return { what: 'out', why: { how: 'claim', cage: n, number, house: upright ? side + line : line }, out: one };
        }
      }
    }
  };
  return [onlyNumber, cage, onlyPlace, claim, pair];
}

/** Cuts the square into cages; not too many of them are a single cell, which gives its number away. */
function cut(rand: Rand, side: number, sizes: readonly number[]) {
  const free = new Set(
    shuffle(
      rand,
      Array.from({ length: side * side }, (_, cell) => cell),
    ),
  );
  const near = (cell: number) =>
    [cell - side, cell + side, cell % side ? cell - 1 : -1, cell % side < side - 1 ? cell + 1 : -1].filter((other) => free.has(other));
  const cages: number[][] = [];
  for (const cell of free) {
    free.delete(cell);
    const cells = [cell];
    for (const size = pick(rand, sizes); cells.length < size; ) {
      const around = cells.flatMap(near);
      if (!around.length) break;
      const next = pick(rand, around);
      free.delete(next);
      cells.push(next);
    }
    cages.push(cells.sort((a, b) => a - b));
  }
  return cages.sort((a, b) => a[0] - b[0]);
}

function signFor(rand: Rand, numbers: readonly number[], signs: readonly string[]) {
  if (numbers.length === 1) return '';
  const fitting = signs.filter((sign) => {
    if (sign === '−') return numbers.length === 2;
    if (sign === '÷') return numbers.length === 2 && Number.isInteger(reckon(sign, numbers));
    return sign !== '×' || reckon(sign, numbers) <= 120;
  });
  // One that can divide does: few can.
  return fitting.includes('÷') && rand() < 0.7 ? '÷' : fitting.length ? pick(rand, fitting) : '+';
}

/** Cuts squares until one can be solved by the look that the grade is about, and by no easier one. */
export function* makePuzzle(rand: Rand, grade: Grade): Generator<undefined, Puzzle> {
  const { side, signs, look, alone, sizes } = MAKES[grade];
  for (;;) {
    const solution = makeSquare(rand, side);
    const parts = cut(rand, side, sizes);
    if (parts.filter(({ length }) => length === 1).length > alone) continue;
    const cages = parts.map((cells): Cage => {
      const numbers = cells.map((cell) => solution[cell]);
      const sign = signFor(rand, numbers, signs);
      return { cells, target: reckon(sign, numbers), sign: grade === 'none' && sign ? '?' : sign };
    });
    yield;
    const looks = looksAt({ cages, ways: cages.map((cage) => waysOf(cage, side)) });
    const empty = solution.map(() => 0);
    const enough = look < 3 ? look + 1 : looks.length;
    if (solve(side, empty, looks.slice(0, enough)) && (look < 2 || !solve(side, empty, looks.slice(0, look))))
      return { side, cages, solution };
  }
}
