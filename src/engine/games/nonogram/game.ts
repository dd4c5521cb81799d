import { counted } from '@/kit/numbers/counted';
import { hashSeed, rng, shuffle } from '@/kit/numbers/random';
import { noonOf } from '@/kit/time/days';
import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';
import { type Clues, cluesOf, EMPTY, FULL, goalOf, PIN, roundsOf, squareAt, sureOf } from './clues';
import { FINDS, LARGE, SMALL } from './finds';

/** All numbers to be read; snails asleep on some of them; fifteen squares wide, with one snail who can't sleep. */
export type Kind = 'plain' | 'snails' | 'large';
export type Start = {
  find: number;
  /** Lines with a snail asleep on their numbers. */
  snails: readonly number[];
  /** There is only one, who goes on to the next line when hers is right. */
  wanders?: boolean;
};
export type Board = Start & { side: number; clues: Clues; goal: readonly boolean[]; cells: readonly number[] };
/** What these squares become. */
export type Move = readonly [is: number, ...squares: number[]];

const KINDS: readonly Kind[] = ['plain', 'snails', 'large'];

const daysUntil = (day: string) => {
  const noon = noonOf(day);
  return Math.floor(Date.UTC(noon.getFullYear(), noon.getMonth(), noon.getDate()) / 86_400_000);
};

/** The first of a day is everybody's. After it come those of days gone by that were missed. */
function findFor(kind: Kind, n: number, day: string, found: readonly number[]) {
  const pool = kind === 'large' ? LARGE : SMALL;
  const order = shuffle(rng(hashSeed('nonogram')), pool);
  const today = daysUntil(day) + (kind === 'snails' ? 11 : 0);
  const back = (days: number) => order[(((today - days) % order.length) + order.length) % order.length];
  if (n === 0) return back(0);
  const missed = order.map((_, days) => back(days)).filter((find, days) => days > 0 && !found.includes(find));
  return missed.length ? missed[(n - 1) % missed.length] : back(n);
}

const MOST_SNAILS = 5;
const LONGEST_WAY = 7;

/** Snails lie down wherever the find can still be found without these numbers. */
export function snailsOn(find: number, seed: string) {
  const clues = cluesOf(find);
  const long = clues.map((clue, line) => (clue[0] > 1 ? line : -1)).filter((line) => line >= 0);
  const snails: number[] = [];
  for (const line of shuffle(rng(hashSeed(seed)), long)) {
    // Two side by side would lie on each other.
    if (snails.length === MOST_SNAILS || snails.some((other) => Math.abs(other - line) < 2)) continue;
    if (roundsOf(clues, [...snails, line])) snails.push(line);
  }
  return snails.sort((a, b) => a - b);
}

/** Lines on which the one who wanders sits down, one after the other: any of them can do without its numbers for a while. */
function wayOver(find: number, seed: string) {
  const clues = cluesOf(find);
  const lines = clues.flatMap((clue, line) => (clue[0] > 1 ? [line] : []));
  const way: number[] = [];
  for (const line of shuffle(rng(hashSeed(seed)), lines)) if (way.length < LONGEST_WAY && roundsOf(clues, [line])) way.push(line);
  return way;
}

const isRight = ({ goal, cells }: Pick<Board, 'goal' | 'cells'>) => cells.every((is, square) => (is === FULL) === goal[square]);

const lineOf = ({ cells, side }: Board, line: number) => Array.from({ length: side }, (_, n) => cells[squareAt(side, line, n)]);

const isLineRight = ({ cells, goal, side }: Board, line: number) => {
  for (let n = 0; n < side; n++) if ((cells[squareAt(side, line, n)] === FULL) !== goal[squareAt(side, line, n)]) return false;
  return true;
};

/** Lines whose numbers can't be read now. */
const covered = (board: Board) => {
  const left = board.snails.filter((line) => !isLineRight(board, line));
  return board.wanders ? left.slice(0, 1) : left;
};

export const nameOf = (side: number, line: number) => (line < side ? `row ${line + 1}` : `column ${line - side + 1}`);

const listed = (numbers: readonly number[]) =>
  numbers.length < 2 ? `${numbers[0]}` : `${numbers.slice(0, -1).join(', ')} and ${numbers.at(-1)}`;

/** Lit is the line that is meant. */
export function hintsFor(board: Board): readonly Hint<Move, number>[] {
  const { side, clues, goal, cells } = board;
  const snails = covered(board);
  const wrong = cells.flatMap((is, square) => ((is === FULL && !goal[square]) || (is === PIN && goal[square]) ? [square] : []));
  if (wrong.length) {
    const row = Math.floor(wrong[0] / side);
    const here = wrong.filter((square) => Math.floor(square / side) === row);
    return [
      { say: `Look at row ${row + 1} again.`, lit: row },
      { say: 'As it is, the numbers can’t all come true.', lit: row },
      { say: `${counted(here.length, 'square')} there would rather be free.`, lit: row, move: [EMPTY, ...here] },
    ];
  }
  const steps = clues.flatMap((clue, line) => {
    const squares = lineOf(board, line);
    const met = isLineRight(board, line);
    if (snails.includes(line)) return [];
    const { ways, sure } = sureOf(clue, squares);
    const become = (is: number) => sure.flatMap((to, n) => (to === is && squares[n] !== is ? [squareAt(side, line, n)] : []));
    const [full, free] = [become(FULL), become(PIN)];
    // Full squares are what one looks for.
    return full.length || free.length ? [{ line, clue, ways, met, full, free, gain: 4 * full.length + free.length }] : [];
  });
  const best = steps.sort((a, b) => b.gain - a.gain)[0];
  if (!best) return [];
  const { line, clue, ways, met, full, free } = best;
  const numbers = listed(clue);
  const why = met
    ? clue[0]
      ? `Its ${numbers} ${clue.length > 1 ? 'are' : 'is'} there already.`
      : 'A nought means that nothing is there.'
    : ways === 1
      ? `Its ${numbers} ${clue.length > 1 ? 'fit' : 'fits'} in one way only.`
      : full.length
        ? `Wherever its ${numbers} may lie, some squares are always full.`
        : `Some squares are out of reach of its ${numbers}.`;
  return [
    { say: `Look at ${nameOf(side, line)}.`, lit: line },
    { say: why, lit: line },
    full.length
      ? { say: `So ${counted(full.length, 'square')} must be full.`, lit: line, move: [FULL, ...full] }
      : { say: `So ${counted(free.length, 'square')} must stay free.`, lit: line, move: [PIN, ...free] },
  ];
}

/** The nth board of a day; `found` says who lives in the long picture by now. */
export function startFor(kind: Kind, n: number, day: string, found: readonly number[]): Start {
  const find = findFor(kind, n, day, found);
  if (kind === 'plain') return { find, snails: [] };
  return kind === 'snails'
    ? { find, snails: snailsOn(find, `${day} ${n}`) }
    : { find, snails: wayOver(find, `${day} ${n}`), wanders: true };
}

export const NONOGRAM: PuzzleRules<Kind, Start, Move, Board, number> = {
  kinds: KINDS,
  kindAfter: (kind) => KINDS[(KINDS.indexOf(kind) + 1) % KINDS.length],
  daily: true,
  make: (kind, n, day) => startFor(kind, n, day, []),
  begin({ find, snails, wanders }) {
    if (!FINDS[find] || !Array.isArray(snails)) return;
    const side = FINDS[find].rows.length;
    return { find, snails, wanders, side, clues: cluesOf(find), goal: goalOf(find), cells: Array<number>(side * side).fill(EMPTY) };
  },
  after(board, [is, ...squares]) {
    const changed = squares.filter((square) => board.cells[square] !== undefined && board.cells[square] !== is);
    if (!changed.length || ![EMPTY, FULL, PIN].includes(is)) return;
    const cells = [...board.cells];
    for (const square of changed) cells[square] = is;
    return { ...board, cells };
  },
  isDone: isRight,
  hints: (past) => hintsFor(past[past.length - 1]),
  tell(before, [is, ...squares], after) {
    if (isRight(after)) return `It is ${FINDS[after.find].name}.`;
    const what = `${counted(squares.length, 'square')} ${is === FULL ? 'full' : is === PIN ? 'with a pin' : 'free'}.`;
    const met = after.clues.flatMap((clue, line) =>
      isMet(after, line, clue) && !isMet(before, line, clue) ? [nameOf(after.side, line)] : [],
    );
    return met.length ? `${what} The numbers of ${met.join(' and ')} are met.` : what;
  },
  fresh: 'A new board.',
};

/** Whether so many squares lie together as a line wants. */
export function isMet(board: Board, line: number, clue = board.clues[line]) {
  const runs = lineOf(board, line)
    .map((is) => (is === FULL ? 'x' : ' '))
    .join('')
    .split(/ +/)
    .filter(Boolean)
    .map(({ length }) => length);
  return (runs.length ? runs : [0]).join() === clue.join();
}

/** What a screen reader says of a line's numbers. */
export function describeLine(board: Board, line: number) {
  const name = nameOf(board.side, line);
  const start = name[0].toUpperCase() + name.slice(1);
  const met = isMet(board, line);
  if (covered(board).includes(line)) return `${start}: a snail sits on its numbers.`;
  return `${start}: ${board.clues[line].join(', ')}.${met ? ' Met.' : ''}`;
}
