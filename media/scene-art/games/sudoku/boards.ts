import { ALL, type Cells, COUNT, digitsOf, GRADES, type Grade, HOUSES, set, solve } from '@/engine/games/sudoku/puzzle';
import { type Rand, rng, shuffle } from '@/kit/numbers/random';

// Digs out the boards of src/engine/games/sudoku/boards.ts:
//     import { open } from './studio.mjs';
//     console.log(open('media/scene-art/games/sudoku/boards.ts').digBoards(24));

/** A full board by chance: the cell with the fewest digits left is filled first. */
function fillBoard(rand: Rand) {
  const cells = Array<number>(81).fill(0);
  const fill = (can: Uint16Array): boolean => {
    let next = -1;
    for (let cell = 0; cell < 81; cell++) if (!cells[cell] && (next < 0 || COUNT[can[cell]] < COUNT[can[next]])) next = cell;
    if (next < 0) return true;
    for (const digit of shuffle(rand, digitsOf(can[next]))) {
      const after = { cells, can: can.slice() };
      set(after, next, digit);
      if (fill(after.can)) return true;
      cells[next] = 0;
    }
    return false;
  };
  fill(new Uint16Array(81).fill(ALL));
  return cells;
}

/** How many tiles are given: so few that there is time to settle down. Fewer still would make a board longer, not deeper. */
const GIVEN: Record<Grade, number> = { box: 32, row: 31, cell: 30, pair: 27 };

const SINGLE = Array.from({ length: 81 }, (_, cell) => [cell]);
/** Two cells that lie opposite each other, and the one in the middle. */
const OPPOSITE = Array.from({ length: 41 }, (_, cell) => (cell === 40 ? [40] : [cell, 80 - cell]));

/** A board that needs this look, and no harder one. */
function dig(rand: Rand, grade: Grade): Cells {
  const easier = GRADES[GRADES.indexOf(grade) - 1];
  for (;;) {
    const solution = fillBoard(rand);
    const given = [...solution];
    const empty = (look: Grade, groups: readonly (readonly number[])[]) => {
      for (const group of shuffle(rand, groups)) {
        const left = given.filter(Boolean).length;
        if (!given[group[0]] || left - group.length < GIVEN[grade] - 6) continue;
        for (const cell of group) given[cell] = 0;
        if (!solve(given, look)) for (const cell of group) given[cell] = solution[cell];
      }
    };
    empty(grade, OPPOSITE);
    if (easier) {
      empty(grade, SINGLE);
      if (solve(given, easier)) continue;
    }
    // Tiles come back as long as the board stays as deep.
    for (const group of shuffle(rand, OPPOSITE)) {
      if (given.filter(Boolean).length >= GIVEN[grade]) break;
      const before = group.map((cell) => given[cell]);
      for (const cell of group) given[cell] = solution[cell];
      if (easier && solve(given, easier)) for (const [n, cell] of group.entries()) given[cell] = before[n];
    }
    // A row with nothing in it looks harder than it is.
    if (HOUSES.every((house) => house.some((cell) => given[cell]))) return given;
  }
}

export function digBoards(each: number) {
  const rows = GRADES.map((grade, n) => {
    const boards = Array.from({ length: each }, (_, seed) => `    '${dig(rng(1000 * n + seed), grade).join('')}',`);
    return `  ${grade}: [\n${boards.join('\n')}\n  ],`;
  });
  return `import type { Grade } from './puzzle';\n\n/** Dug out by media/scene-art/games/sudoku/boards.ts, row by row; 0 is empty. */\nexport const BOARDS: Record<Grade, readonly string[]> = {\n${rows.join('\n')}\n};\n`;
}
