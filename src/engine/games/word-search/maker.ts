import { rng, shuffle } from '@/kit/numbers/random';
import { struckIn } from '../../shared/lexicon/struck';
import { MATTERS } from './matters';
import { SEEDS } from './seeds';
import { COLUMNS, ROWS } from './sheet';

/** How words may lie; in a `riddle` they slant, too, and the slip tells only how each begins. */
export type Grade = 'straight' | 'slanting' | 'backwards' | 'riddle';
export const GRADES: readonly Grade[] = ['straight', 'slanting', 'backwards', 'riddle'];

export type Hidden = { word: string; from: number; to: number };
export type Grid = {
  grade: Grade;
  /** Which of all matters. */
  matter: number;
  letters: string;
  words: readonly Hidden[];
};

export const WORDS = 10;
const MOST_FLAT = 5;
const CELLS = COLUMNS * ROWS;

type Step = readonly [x: number, y: number];
const FLAT: readonly Step[] = [[1, 0]];
const DOWN: readonly Step[] = [[0, 1]];
const STRAIGHT = [...FLAT, ...DOWN];
const SLANTING: readonly Step[] = [
  [1, 1],
  [1, -1],
];
const turned = (steps: readonly Step[]) => steps.map(([x, y]): Step => [-x, -y]);
const EVERY = [...STRAIGHT, ...SLANTING, ...turned(STRAIGHT), ...turned(SLANTING)];
/** Half of the words lie in what is new, the others as one knows it. */
const NEW: Record<Grade, readonly Step[]> = {
  straight: DOWN,
  slanting: SLANTING,
  backwards: [...turned(STRAIGHT), ...turned(SLANTING)],
  riddle: SLANTING,
};
const KNOWN: Record<Grade, readonly Step[]> = {
  straight: FLAT,
  slanting: STRAIGHT,
  backwards: [...STRAIGHT, ...SLANTING],
  riddle: STRAIGHT,
};

export const isNew = ({ from, to }: Hidden, grade: Grade) => {
  const [x, y] = [(to % COLUMNS) - (from % COLUMNS), Math.floor(to / COLUMNS) - Math.floor(from / COLUMNS)];
  return NEW[grade].some(([dx, dy]) => Math.sign(x) === dx && Math.sign(y) === dy);
};

/** The letters of what is said, as they lie in the grid. */
export const spoken = (says: string) => says.toLowerCase().replace(/[^a-z]/g, '');

const reaches = (at: number, [x, y]: Step, length: number) => {
  const [endX, endY] = [(at % COLUMNS) + x * (length - 1), Math.floor(at / COLUMNS) + y * (length - 1)];
  return endX >= 0 && endX < COLUMNS && endY >= 0 && endY < ROWS;
};

type Way = { from: number; step: number; far: number };

/** The best few ways for a word to lie there: those that share as many letters as is wanted, and leave no holes. */
function waysFor(cells: readonly string[], word: string, steps: readonly Step[], shared: number, most: number, chance: () => number) {
  const ways: Way[] = [];
  for (const [x, y] of steps) {
    const step = x + y * COLUMNS;
    const side = y === 0 ? COLUMNS : 1;
    for (let from = 0; from < CELLS; from++) {
      if (!reaches(from, [x, y], word.length)) continue;
      let crossed = 0;
      let snug = 0;
      let k = 0;
      for (; k < word.length; k++) {
        const at = from + k * step;
        if (cells[at] === word[k]) crossed++;
        else if (cells[at]) break;
        if (cells[at - side] !== '') snug++;
        if (cells[at + side] !== '') snug++;
      }
      if (k < word.length || crossed === word.length) continue;
      ways.push({ from, step, far: Math.abs(crossed - shared) - (0.6 * snug) / word.length + 0.7 * chance() });
    }
  }
  return ways.sort((a, b) => a.far - b.far).slice(0, most);
}

/** Ten words of a matter, so laid that the letters left over are just those of what it says. */
function tryGrid(matter: number, grade: Grade, chance: () => number): Grid | undefined {
  const { words: all, says } = MATTERS[matter];
  const left = spoken(says);
  const chosen = shuffle(chance, all.split(' ')).slice(0, WORDS);
  const sum = chosen.join('').length;
  if (sum < CELLS - left.length || sum > CELLS - left.length + 8) return;
  const order = [...chosen].sort((a, b) => b.length - a.length);
  let tries = 60;
  /** `shared` is how many letters have still to be shared. */
  const layFrom = (n: number, cells: readonly string[], shared: number): Hidden[] | undefined => {
    if (n === WORDS) return shared === 0 ? [] : undefined;
    const word = order[n];
    const wanted = shared / (WORDS - n);
    const most = n < 4 ? 1 : 3;
    // Half of them lie in what is new. The longest fit nowhere but downwards, and the last ones take what room there is.
    const [first, second] = n % 2 ? [NEW, KNOWN] : [KNOWN, NEW];
    const ways = waysFor(cells, word, first[grade], wanted, most, chance);
    for (const { from, step } of ways.length ? ways : waysFor(cells, word, second[grade], wanted, most, chance)) {
      if (tries-- < 0) return;
      const next = [...cells];
      let crossed = 0;
      for (let k = 0; k < word.length; k++) {
        if (next[from + k * step]) crossed++;
        next[from + k * step] = word[k];
      }
      if (crossed > shared) continue;
      const rest = layFrom(n + 1, next, shared - crossed);
      if (rest) return [{ word, from, to: from + (word.length - 1) * step }, ...rest];
    }
  };
  const laid = layFrom(
    0,
    Array.from({ length: CELLS }, () => ''),
    sum - (CELLS - left.length),
  );
  if (!laid) return;
  const letters = Array.from({ length: CELLS }, () => '');
  for (const one of laid) for (const [n, cell] of cellsFrom(one).entries()) letters[cell] = one.word[n];
  let at = 0;
  const grid = { grade, matter, letters: letters.map((letter) => letter || left[at++]).join(''), words: shuffle(chance, laid) };
  return isMixed(grid) && isClean(grid) ? grid : undefined;
}

/** A grid in which one word lies under the other is a list, not a search. */
export function isMixed({ words }: Pick<Grid, 'words'>) {
  const flat = words.filter(({ from, to }) => Math.floor(from / COLUMNS) === Math.floor(to / COLUMNS)).length;
  return flat <= MOST_FLAT;
}

/** All rows of a grid, in all eight directions, by their cells. */
const LINES: readonly (readonly number[])[] = EVERY.flatMap(([x, y]) =>
  Array.from({ length: CELLS }, (_, n) => n)
    .filter((n) => !reaches(n, [-x, -y], 2))
    .map((first) => {
      const line = [first];
      while (reaches(line[line.length - 1], [x, y], 2)) line.push(line[line.length - 1] + x + y * COLUMNS);
      return line;
    }),
).filter(({ length }) => length > 2);

export function cellsFrom({ from, to }: Pick<Hidden, 'from' | 'to'>) {
  const [x, y] = [(to % COLUMNS) - (from % COLUMNS), Math.floor(to / COLUMNS) - Math.floor(from / COLUMNS)];
  const step = Math.sign(x) + COLUMNS * Math.sign(y);
  return Array.from({ length: Math.max(Math.abs(x), Math.abs(y)) + 1 }, (_, n) => from + n * step);
}

/** Whether each word stands there once, and nothing by chance that nobody wants to read. */
export function isClean({ letters, words }: Pick<Grid, 'letters' | 'words'>) {
  const rows = LINES.map((line) => line.map((cell) => letters[cell]).join(''));
  const text = rows.join(' ');
  if (words.some(({ word }) => text.split(word).length !== 2)) return false;
  const own = words.map(cellsFrom);
  return rows.every((row, n) =>
    struckIn(row).every(({ from, length }) => {
      const cells = LINES[n].slice(from, from + length);
      return own.some((word) => cells.every((cell) => word.includes(cell)));
    }),
  );
}

const gridOf = (matter: number, grade: Grade, seed: number) => tryGrid(matter, grade, rng(1000 * matter + seed));

/** The next seed that works: a dense grid takes some luck. */
export function* seedAfter(matter: number, grade: Grade, seed: number): Generator<undefined, number> {
  for (let next = seed + 1; ; next++) {
    if (gridOf(matter, grade, next)) return next;
    yield;
  }
}

/** The nth of a grade: each brings another matter, and the next grade goes on with the next one. Only when all were there it takes time. */
export function* make(grade: Grade, n: number): Generator<undefined, Grid> {
  const at = GRADES.indexOf(grade);
  const matter = (n * GRADES.length + at + Math.floor((n * GRADES.length) / MATTERS.length)) % MATTERS.length;
  let seed = SEEDS[at][matter];
  for (let round = Math.floor(n / MATTERS.length); round > 0; round--) seed = yield* seedAfter(matter, grade, seed);
  return gridOf(matter, grade, seed) as Grid;
}
