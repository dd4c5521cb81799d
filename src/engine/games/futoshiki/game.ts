/*
 * Rules for a square town in which no row or column may hold the same height twice and arrows say
 * which neighbour is higher. `begin` turns a made puzzle into the first town or refuses it, and
 * `after` gives the next town for each move. `tell` holds the town before a move against the one
 * after it to find what is worth saying. Throughout, 0 floors means an empty plot.
 */
import { hashSeed, rng } from '@/kit/numbers/random';
import { bit, isLatin } from '../../shared/latin/square';
import { after, isSolved, type Move, placeOf } from '../../shared/latin/table';
import type { PuzzleRules } from '../../shared/puzzle/rules';
import { floorsOf, hintsFor, type Lit, type Town } from './hint';
import { GRADES, type Grade, makePuzzle, type Puzzle } from './maker';

export type { Town } from './hint';

/** Marbles that have come down lie before the town. `roofs` is how many the last one took here; 0 is none yet. `woke` tells whether it met the bird. */
export type Own = { marbles: number; roofs: number; woke: boolean };
export const NO_MARBLES: Own = { marbles: 0, roofs: 0, woke: false };

/**
 * An empty plot in `given` fits any solution. Arrows are held against the solution, so a single
 * one turned round refuses the puzzle.
 */
const isSound = ({ side, given, arrows, solution }: Puzzle) =>
  isLatin(solution, side) &&
  given.length === solution.length &&
  given.every((floors, cell) => !floors || floors === solution[cell]) &&
  arrows.every(([high, low]) => solution[high] > solution[low]);

/**
 * Without `cells[low] > 0` a house of 2 beside an empty plot would count as obeyed, since 2 is
 * more than 0.
 */
const obeyed = (cells: readonly number[], [high, low]: readonly [number, number]) => cells[low] > 0 && cells[high] > cells[low];

/** Heights that stand neither in the row nor in the column of a plot, and were not crossed out there. */
export function leftFor(side: number, cells: readonly number[], at: number, crossed = 0) {
  'worklet';
  const left: number[] = [];
  for (let floors = 1; floors <= side; floors++) {
    // Bit 0 stands for one floor: at `crossed` 5, binary 101, heights 1 and 3 are out from the
    // start.
    let free = !(crossed & (1 << (floors - 1)));
    for (let n = 0; n < side; n++) {
      // One `n` walks both lines: for plot 6 at side 4 the row is 4 to 7 and the column 2, 6, 10,
      // 14. The plot is in both, so its own height is not free either.
      if (cells[Math.floor(at / side) * side + n] === floors || cells[n * side + (at % side)] === floors) free = false;
    }
    if (free) left.push(floors);
  }
  return left;
}

/** What a screen reader says of a plot. */
export function describe({ side, given, cells, arrows, notes }: Town, cell: number, bent: boolean) {
  // Keys are the other plot's number less this one's: at side 4, plot 9 is 4 on from plot 5 and so
  // in front of it.
  const sides = { [-side]: 'behind it', [side]: 'in front of it', [-1]: 'to its left', 1: 'to its right' } as Record<number, string>;
  const than = arrows.flatMap(([high, low]) => {
    if (high === cell) return [`higher than the one ${sides[low - cell]}`];
    return low === cell ? [`lower than the one ${sides[high - cell]}`] : [];
  });
  const stands = cells[cell]
    ? `${floorsOf(cells[cell])}${given[cell] ? ', given' : ''}${bent ? ', does not fit: its row or column has that height already' : ''}`
    : `empty, ${leftFor(side, cells, cell, notes[cell]).join(' or ') || 'no height'} left`;
  return [`${placeOf(side, cell)}: ${stands}`, ...than].join('; ');
}

function tell(before: Town, [how, cell, floors]: Move, now: Town) {
  if (how === 'note') return `${floorsOf(floors)}: ${now.notes[cell] & bit(floors) ? 'crossed out' : 'possible again'}.`;
  if (isSolved(now)) return `${floorsOf(floors)}. The town is finished. Choose a roof for the marble.`;
  const says = floors ? `${floorsOf(floors)}.` : 'Taken down.';
  const mine = now.arrows.filter((arrow) => arrow.includes(cell));
  // Only arrows that this move made true count: going from 2 to 3 beside a 1 says nothing new.
  const lies = mine.filter((arrow) => obeyed(now.cells, arrow) && !obeyed(before.cells, arrow)).length;
  // Both plots must be built, as `obeyed` is also false for an empty one, which contradicts
  // nothing yet.
  const against = mine.some(([high, low]) => now.cells[high] && now.cells[low] && !obeyed(now.cells, [high, low]));
  const arrows = against ? ' An arrow says otherwise.' : lies ? ' An arrow lies down as a chute.' : '';
  return says + arrows + (now.cells.includes(0) ? '' : ' All is built, but something is not right yet.');
}

export const FUTOSHIKI: PuzzleRules<Grade, Puzzle, Move, Town, Lit> = {
  kinds: GRADES,
  // The last grade leads back to the first.
  kindAfter: (kind) => GRADES[(GRADES.indexOf(kind) + 1) % GRADES.length],
  daily: true,
  slow: true,
  make: (grade, n, day) => makePuzzle(rng(hashSeed(`${day}:${grade}:${n}`)), grade),
  begin(puzzle) {
    const { side, given, solution, arrows } = puzzle;
    // `cells` starts as the same array as `given`, so a move must build a new array: writing into
    // this one would change what was given.
    if (side >= 4 && side <= 6 && isSound(puzzle)) return { side, given, solution, arrows, cells: given, notes: given.map(() => 0) };
  },
  after(town, move) {
    // A refused move comes back as undefined and is handed on as it is.
    const now = after(town, move);
    // Here heights are noted that can't be: what the arrows said stays true, whatever is built.
    return now && now !== town && move[0] === 'lay' ? { ...now, notes: town.notes } : now;
  },
  isDone: isSolved,
  hints: (past) => hintsFor(past[past.length - 1]),
  tell,
  fresh: 'A new town.',
};
