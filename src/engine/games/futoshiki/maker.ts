import { type Rand, shuffle } from '@/kit/numbers/random';
import { type Cells, type Look, makeSquare, onlyNumber, onlyPlace, solve, timesNeeded } from '../../shared/latin/square';

/** Long chains of arrows; arrows and rows together; few arrows; and all of it at a larger town. */
export const GRADES = ['chains', 'rows', 'few', 'city'] as const;
export type Grade = (typeof GRADES)[number];

/** Who is taller: neighbours, the higher one first. */
export type Arrow = readonly [high: number, low: number];
export type Puzzle = { side: number; given: Cells; arrows: readonly Arrow[]; solution: Cells };

/** `rows` is how often a row or column must be asked where a height can still go: from the least to the most. */
const MAKES: Record<Grade, { side: number; arrows: number; rows: readonly [least: number, most: number] }> = {
  chains: { side: 4, arrows: 13, rows: [0, 0] },
  rows: { side: 5, arrows: 14, rows: [1, 2] },
  few: { side: 5, arrows: 7, rows: [3, 99] },
  city: { side: 6, arrows: 22, rows: [1, 6] },
};

export type Why = { how: 'arrow'; arrow: Arrow };

/** How a person looks at a town, from the easiest look to the hardest. */
export function looksAt(arrows: readonly Arrow[]): Look<Why>[] {
  /** Below the tallest that the one can be, above the lowest that the other can be. */
  const follow: Look<Why> = ({ can }) => {
    for (const arrow of arrows) {
      const [high, low] = arrow;
      const below = 2 ** (31 - Math.clz32(can[high])) - 1;
      const above = ~(2 * (can[low] & -can[low]) - 1);
      const out = [[low, can[low] & ~below] as const, [high, can[high] & ~above] as const].filter(([, bits]) => bits);
      if (out.length) return { what: 'out', why: { how: 'arrow', arrow }, out };
    }
  };
  return [onlyNumber, follow, onlyPlace];
}

function arrowsOf(side: number, solution: Cells) {
  const arrows: Arrow[] = [];
  solution.forEach((floors, cell) => {
    for (const near of [cell % side < side - 1 ? cell + 1 : -1, cell + side])
      if (solution[near]) arrows.push(floors > solution[near] ? [cell, near] : [near, cell]);
  });
  return arrows;
}

/** Takes away houses that a town can do without, until one is as hard as the grade says. */
export function* makePuzzle(rand: Rand, grade: Grade): Generator<undefined, Puzzle> {
  const { side, arrows: count, rows } = MAKES[grade];
  const [least, most] = rows;
  for (;;) {
    const solution = makeSquare(rand, side);
    const arrows = shuffle(rand, arrowsOf(side, solution)).slice(0, count);
    const looks = looksAt(arrows).slice(0, most ? 3 : 2);
    const given = [...solution];
    for (const cell of shuffle(rand, [...solution.keys()])) {
      given[cell] = 0;
      if (!solve(side, given, looks)) given[cell] = solution[cell];
      yield;
    }
    const needed = most ? timesNeeded(side, given, looks) : 0;
    if (needed >= least && needed <= most) return { side, given, arrows, solution };
  }
}
