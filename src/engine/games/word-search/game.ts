/*
 * Holds the rules of the search for hidden words. A table is a fixed grid plus the numbers of the
 * words found, so a move is just a word's number, and `after` turns one table into the next until
 * WORDS of them are in. Cells are numbered row by row, so column and row are the remainder and the
 * quotient by COLUMNS.
 */
import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';
import { cellsFrom, GRADES, type Grade, type Grid, type Hidden, make, spoken, WORDS } from './maker';
import { MATTERS } from './matters';
import { COLUMNS, ROWS } from './sheet';

/** `found` are the numbers of its words, in the order in which they were found. */
export type Table = { grid: Grid; found: readonly number[] };
/** Cells at which a hint points. */
export type Lit = readonly number[];
/** What is kept besides: how many grids have spoken. */
export type Own = { spoken: number };
export const NOTHING_SAID: Own = { spoken: 0 };

const isCell = (cell: number) => Number.isInteger(cell) && cell >= 0 && cell < COLUMNS * ROWS;

/**
 * Gives undefined for a grid that does not hold together. The cells left over must be as many as
 * the letters of what the matter says, because the closing sentence pairs those cells with the
 * lengths from `linesOf`.
 */
function begin(grid: Grid): Table | undefined {
  const { letters, words, matter, grade } = grid;
  if (!MATTERS[matter] || !GRADES.includes(grade) || !/^[a-z]{72}$/.test(letters) || words.length !== WORDS) return;
  const reads = ({ word, from, to }: Hidden) =>
    isCell(from) &&
    isCell(to) &&
    cellsFrom({ from, to })
      .map((cell) => letters[cell])
      .join('') === word;
  if (!words.every(reads) || leftIn(grid).length !== spoken(MATTERS[matter].says).length) return;
  return { grid, found: [] };
}

/** The cells that belong to no word, as one reads them. */
export function leftIn({ letters, words }: Grid) {
  // A cell where two words cross goes into the set once, so crossings do not upset the count of
  // what is left.
  const used = new Set(words.flatMap(cellsFrom));
  return Array.from(letters, (_, cell) => cell).filter((cell) => !used.has(cell));
}

/** The lengths of the words that they say, in lines that fit on the board. */
export function linesOf(says: string) {
  const lines: number[][] = [];
  for (const word of says.split(' ').map((one) => spoken(one).length)) {
    const line = lines[lines.length - 1];
    const long = line?.reduce((sum, one) => sum + one + 0.55, 0);
    // The 0.55 is the gap after a word. On a board of 8 columns, words of 3, 4 and 2 letters give
    // 3.55 + 4 = 7.55, which fits, then 8.1 + 2 = 10.1, which opens a new line.
    if (line && long + word <= COLUMNS) line.push(word);
    else lines.push([word]);
  }
  return lines;
}

const places = (cell: number) => `row ${Math.floor(cell / COLUMNS) + 1}, column ${(cell % COLUMNS) + 1}`;

/** Which way a word runs, as one says it. */
export function wayOf({ from, to }: Hidden) {
  const [x, y] = [Math.sign((to % COLUMNS) - (from % COLUMNS)), Math.sign(Math.floor(to / COLUMNS) - Math.floor(from / COLUMNS))];
  const along = x > 0 ? 'to the right' : x < 0 ? 'to the left' : '';
  return [y > 0 ? 'down' : y < 0 ? 'up' : '', along].filter(Boolean).join(' and ');
}

function hints(past: readonly Table[]): readonly Hint<number, Lit>[] {
  const { grid, found } = past[past.length - 1];
  const n = grid.words.findIndex((_, word) => !found.includes(word));
  const one = grid.words[n];
  // When nothing is left to find, `n` is -1 and there is no word to hint at.
  if (!one) return [];
  const row = Math.floor(one.from / COLUMNS);
  const name = grid.grade === 'riddle' ? `The one that begins with ${one.word[0].toUpperCase()}` : `“${one.word}”`;
  return [
    { say: `${name} is somewhere in this row.`, lit: Array.from({ length: COLUMNS }, (_, x) => row * COLUMNS + x) },
    { say: `It begins here, and runs ${wayOf(one)}.`, lit: cellsFrom(one).slice(0, 2) },
    { say: `It is “${one.word}”.`, lit: cellsFrom(one), move: n },
  ];
}

export const SEARCH: PuzzleRules<Grade, Grid, number, Table, Lit> = {
  kinds: GRADES,
  kindAfter: (grade) => GRADES[(GRADES.indexOf(grade) + 1) % GRADES.length],
  make,
  slow: true,
  begin,
  // Refuses an unknown number and a word already found; `isDone` can therefore trust the mere
  // length of `found`.
  after: ({ grid, found }, word) => (grid.words[word] && !found.includes(word) ? { grid, found: [...found, word] } : undefined),
  isDone: ({ found }) => found.length === WORDS,
  hints,
  tell({ grid }, word, { found }) {
    const one = grid.words[word];
    const rest = WORDS - found.length;
    const where = `${one.word}: from ${places(one.from)}, ${wayOf(one)}.`;
    return rest ? `${where} ${rest} left.` : `${where} All are found. What is left over says: ${MATTERS[grid.matter].says}.`;
  },
  fresh: 'A new list.',
};
