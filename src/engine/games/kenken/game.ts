/*
 * Turns a made puzzle into a table that can be played, and hands the shared puzzle code its rules
 * for moves, hints, the end and the spoken words. `begin` turns down a puzzle that fails
 * `isSound`, and lists the ways of each cage once, so that hints can sift them later. `soFar`
 * judges one cage by the numbers laid in it, and `describe`, `tell` and `allMet` rest on it.
 */
import { counted } from '@/kit/numbers/counted';
import { hashSeed, rng } from '@/kit/numbers/random';
import { isLatin, numbersOf } from '../../shared/latin/square';
import { after, crooked, isSolved, type Laid, type Move, placeOf } from '../../shared/latin/table';
import type { PuzzleRules } from '../../shared/puzzle/rules';
import { hintsFor, type Lit } from './hint';
import { type Cage, GRADES, type Grade, makePuzzle, type Puzzle, type Reckoned, waysOf } from './maker';
import { isOpen, reckon, signOf } from './reckon';

export type Table = Laid & Reckoned;

/** Birds that sang last on boards of other days: each is the colour of its lid. They stay and listen. */
export type Own = { guests: readonly number[] };
export const NOBODY: Own = { guests: [] };
const MOST_GUESTS = 5;

const isSound = ({ side, cages, solution }: Puzzle) =>
  isLatin(solution, side) &&
  cages.flatMap(({ cells }) => cells).length === side * side &&
  cages.every(({ cells, target, sign }) => {
    const numbers = cells.map((cell) => solution[cell]);
    return (sign === '?' ? signOf(numbers, target) : reckon(sign, numbers) === target) && waysOf({ cells, target, sign }, side).length;
  });

/** What the numbers of a cage make so far, and by which sign: none yet where it is left out. */
function soFar({ cells, target, sign }: Cage, laid: readonly number[]) {
  const numbers = cells.map((cell) => laid[cell]).filter(Boolean);
  const full = numbers.length === cells.length;
  // A left-out sign is looked for only in a full cage, because some of the numbers could hit the
  // target by chance.
  const found = sign === '?' ? (full ? signOf(numbers, target) : undefined) : sign;
  const sum = found === undefined || isOpen(found, full) ? undefined : reckon(found, numbers);
  return { full, sum, met: full && sum === target, sign: found };
}

export const allMet = ({ cages, cells }: Table) => cages.every((cage) => soFar(cage, cells).met);

const SAID: Record<string, string> = {
  '+': 'by adding',
  '−': 'by taking away',
  '×': 'by multiplying',
  '÷': 'by dividing',
  '?': 'with its sign left out',
};

/** What a screen reader says of a cell. */
export function describe(table: Table, cell: number, bent = crooked(table)[cell]) {
  const { side, cells, notes, cages } = table;
  const at = cages.findIndex((cage) => cage.cells.includes(cell));
  const cage = cages[at];
  const notedHere = numbersOf(notes[cell]);
  const holds = cells[cell] || (notedHere.length ? `empty, noted ${notedHere.join(', ')}` : 'empty');
  const twice = bent ? ', twice in its row or column' : '';
  const makes = `cage ${at + 1}, ${counted(cage.cells.length, 'cell')}, makes ${cage.target}`;
  const bird = soFar(cage, cells).met ? '. Its bird looks out' : '';
  return `${placeOf(side, cell)}: ${holds}${twice}; ${makes}${cage.sign && ` ${SAID[cage.sign]}`}${bird}`;
}

function tell(before: Table, [how, cell, number]: Move, now: Table) {
  if (how === 'note') return `Note ${number}.`;
  if (isSolved(now)) return `${number} put in. All sums and all rows are right. The birds fly up and sing.`;
  const says = number ? `${number} put in.` : 'Taken out.';
  const cage = now.cages.find(({ cells }) => cells.includes(cell)) as Cage;
  const { met, sum } = soFar(cage, now.cells);
  // The cage is judged before and after the move, so the bird is spoken of only when it comes or
  // goes, not at each number.
  const was = soFar(cage, before.cells).met;
  const bird = met && !was ? ` It makes ${cage.target}: a bird looks out.` : was && !met ? ' The bird is gone.' : '';
  if (!now.cells.includes(0)) {
    const why = allMet(now) ? 'something is twice in a row or column' : 'a bird is missing';
    return `${says}${bird} The board is full, but ${why}.`;
  }
  return says + (bird || (sum ? ` ${sum} of ${cage.target} so far.` : ''));
}

export const KENKEN: PuzzleRules<Grade, Puzzle, Move, Table, Lit> = {
  kinds: GRADES,
  // Wraps round: after the last grade, (3 + 1) % 4 is 0, the first one. An unknown kind has index
  // -1 and lands there too.
  kindAfter: (kind) => GRADES[(GRADES.indexOf(kind) + 1) % GRADES.length],
  daily: true,
  slow: true,
  // The same day, grade and count give the same seed and so the same board. A change to this text
  // changes the boards.
  make: (grade, n, day) => makePuzzle(rng(hashSeed(`${day}:${grade}:${n}`)), grade),
  begin(puzzle) {
    const { side, cages, solution } = puzzle;
    // The side is tested before `isSound`, which tries numbers up to the side in the cells of a
    // cage and would take very long on a huge one.
    if (!(side >= 4 && side <= 6) || !isSound(puzzle)) return;
    // One array of zeros serves as `given`, `cells` and `notes`, so a move must copy it and never
    // write into it.
    const none = solution.map(() => 0);
    return { side, solution, given: none, cells: none, notes: none, cages, ways: cages.map((cage) => waysOf(cage, side)) };
  },
  after,
  isDone: isSolved,
  hints: (past) => hintsFor(past[past.length - 1]),
  tell,
  fresh: 'A new board.',
};

/** Who sang longest stays, and listens to the next ones. */
export function stay({ guests }: Own, { cages }: Table, tints: readonly number[]): Own {
  // The highest target wins, and a tie keeps the earlier cage: targets 12, 30, 30 give cage 1.
  const longest = cages.reduce((best, { target }, cage) => (target > cages[best].target ? cage : best), 0);
  return { guests: [...guests, tints[longest]].slice(-MOST_GUESTS) };
}
