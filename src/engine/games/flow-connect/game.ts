/*
 * Holds the rules of the puzzle as functions over a table that is never changed in place: a board,
 * the tubes drawn so far and the colours pulled off. A board is checked once at the start, then
 * each move gives a new table, or undefined if it is not allowed. Play has two halves, told apart
 * by isFull: tubes may change until the board is full, and after that they can only be pulled off.
 * Hints and spoken texts are worked out from the same table.
 */
import { hashSeed } from '@/kit/numbers/random';
import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';
import { FIRST } from './first';
import { type Board, GRADES, type Grade, makeBoard, neighbours, type Path } from './maker';
import { RUBBERS } from './rubber';

/**
 * A colour is an index, the same one in ways, tubes, off and RUBBERS.
 */
export type Table = Board & {
  /** The tube of each colour, from the ball where it began; empty if there is none. */
  tubes: readonly Path[];
  /** Colours that were pulled off the full board. */
  off: readonly number[];
};

/** Tubes that have changed, each after its colour; or one is pulled off. */
export type Move = { tubes: readonly (readonly [colour: number, path: Path])[] } | { off: number };
/** Whose balls a hint means. */
/** The balls that are meant, by their cells. */
export type Lit = readonly number[];

export const nameOf = (colour: number) => RUBBERS[colour][0].toLowerCase();
export const ballsOf = ({ ways }: Board) => ways.map((way) => [way[0], way[way.length - 1]] as const);

/**
 * A tube may run from either ball, so way 3 to 9 is joined by a path from 3 to 9 or from 9 to 3.
 */
const joins = (way: Path, path: Path) =>
  path.length > 1 && (path[0] === way[0] ? path[path.length - 1] === way[way.length - 1] : path[path.length - 1] === way[0]);
/**
 * Checks one colour by itself: no cell twice, a start on one of its balls, steps between
 * neighbours, no holes. A ball may only be entered as the last cell, and only if it is the twin.
 * Crossing other tubes is not seen here; after checks that.
 */
const isTube = ({ size, holes, ways }: Board, colour: number, path: Path) => {
  const way = ways[colour];
  const balls = ways.flatMap((one) => [one[0], one[one.length - 1]]);
  return (
    new Set(path).size === path.length &&
    (path[0] === way[0] || path[0] === way[way.length - 1]) &&
    path.every((cell, n) => n === 0 || (neighbours(size, path[n - 1]).includes(cell) && !holes.includes(cell))) &&
    path.slice(1).every((cell, n) => !balls.includes(cell) || (n === path.length - 2 && joins(way, path)))
  );
};

export const isJoined = ({ ways, tubes }: Table, colour: number) => joins(ways[colour], tubes[colour]);
/**
 * Balls count as taken even before a tube starts from them.
 */
export const bareCells = ({ size, holes, tubes, ways }: Table) => {
  const taken = new Set([...holes, ...tubes.flat(), ...ways.flatMap((way) => [way[0], way[way.length - 1]])]);
  return Array.from({ length: size * size }, (_, cell) => cell).filter((cell) => !taken.has(cell));
};
export const isFull = (table: Table) => table.ways.every((_, colour) => isJoined(table, colour)) && !bareCells(table).length;

/**
 * Gives undefined for a refused move and leaves the old table as it was.
 */
function after(table: Table, move: Move): Table | undefined {
  if ('off' in move) {
    const { off } = move;
    if (!isFull(table) || !table.ways[off] || table.off.includes(off)) return;
    // The tubes stay in the table, so it still counts as full and the next colour can be pulled
    // too.
    return { ...table, off: [...table.off, off] };
  }
  if (isFull(table) || !move.tubes.length) return;
  const tubes = [...table.tubes];
  for (const [colour, path] of move.tubes) {
    if (!table.ways[colour] || (path.length && !isTube(table, colour, path))) return;
    tubes[colour] = path;
  }
  // Overlap is checked only when all changes are in, so a tube and the cut that makes room for it
  // can come in one move, in either order.
  const cells = tubes.flat();
  return new Set(cells).size === cells.length ? { ...table, tubes } : undefined;
}

const isWay = (way: Path, path: Path) =>
  path.length === way.length && (path.join() === way.join() || [...path].reverse().join() === way.join());

/** A colour on its right way, and what has to give way for it. */
function layWay(table: Table, colour: number): Move {
  const way = table.ways[colour];
  // Each other tube is cut before its first cell on the way: with 6 on the way, 4, 5, 6, 7 keeps
  // 4, 5. If only the ball would be left, the tube is emptied.
  const cut = table.tubes.flatMap((path, other): [number, Path][] => {
    const at = other === colour ? -1 : path.findIndex((cell) => way.includes(cell));
    return at < 0 ? [] : [[other, at < 2 ? [] : path.slice(0, at)]];
  });
  return { tubes: [...cut, [colour, way]] };
}

function hintsFor(past: readonly Table[]): readonly Hint<Move, Lit>[] {
  const table = past[past.length - 1];
  const { ways, tubes, size } = table;
  if (isFull(table)) return [{ say: 'Take a ball, and pull it off the board.' }];
  const corners = [0, size - 1, size * (size - 1), size * size - 1];
  const open = ways.map((_, colour) => colour).filter((colour) => !isWay(ways[colour], tubes[colour]));
  // A joined tube on a wrong way comes first, since it looks finished and the player would not
  // doubt it.
  const wrong = open.find((colour) => isJoined(table, colour));
  // one that passes a corner can be found by thinking; else the shortest
  const colour = wrong ?? [...open].sort((a, b) => value(a) - value(b))[0];
  function value(one: number) {
    // Lowest goes first: a way of 12 cells with a corner counts -8 and beats one of 3 cells
    // without.
    return ways[one].length - (ways[one].some((cell) => corners.includes(cell)) ? 20 : 0);
  }
  const lit = ballsOf(table)[colour];
  // Only cells between the balls count, because a ball that sits in a corner makes no tube turn
  // there.
  const round = ways[colour].slice(1, -1).some((cell) => corners.includes(cell));
  const why =
    wrong !== undefined
      ? 'Joined, but not like this: some cell would stay bare.'
      : round
        ? 'A corner is only reached by a tube that turns there. It is this one.'
        : 'Any other way would leave a cell bare.';
  return [
    { say: `Look at the ${nameOf(colour)} balls.`, lit },
    { say: why, lit, move: layWay(table, colour) },
  ];
}

/**
 * Cells are numbered row by row from 0, but spoken from 1: in size 5, cell 7 is row 2, column 3.
 */
export const placeOf = (size: number, cell: number) => `Row ${Math.floor(cell / size) + 1}, column ${(cell % size) + 1}`;

export function describe(table: Table, cell: number) {
  const { size, holes, tubes, off } = table;
  // Colours that are off are passed over, so their cells read as bare. The ball is asked for
  // before the tube, as a tube also covers the cells of its balls.
  const ball = ballsOf(table).findIndex((pair, colour) => pair.includes(cell) && !off.includes(colour));
  const tube = tubes.findIndex((path, colour) => path.includes(cell) && !off.includes(colour));
  const what = holes.includes(cell)
    ? 'a hole'
    : ball >= 0
      ? `${nameOf(ball)} ball${isJoined(table, ball) ? ', joined' : ''}`
      : tube >= 0
        ? `${nameOf(tube)} tube`
        : 'bare';
  return `${placeOf(size, cell)}: ${what}`;
}

function tell(before: Table, move: Move, now: Table) {
  if ('off' in move) {
    const left = now.ways.length - now.off.length;
    return `The ${nameOf(move.off)} tube snaps off. ${left ? `${left} left.` : 'The board is bare. The tubes open their eyes, and go for a walk on it.'}`;
  }
  if (isFull(now)) return 'All pairs are joined, and no cell is bare. Take a ball, and pull.';
  // Only a pair that this move has joined is named, not one that was joined before.
  const joined = now.ways.findIndex((_, colour) => isJoined(now, colour) && !isJoined(before, colour));
  const count = bareCells(now).length;
  const bare = count === 1 ? 'One cell is' : `${count} cells are`;
  const all = now.ways.every((_, colour) => isJoined(now, colour));
  if (all) return `All pairs are joined, but ${bare.toLowerCase()} still bare.`;
  return joined >= 0 ? `The ${nameOf(joined)} balls are joined. ${bare} bare.` : `${bare} bare.`;
}

/** The first board of all is small, and the same for everybody. */
export const FLOW: PuzzleRules<Grade, Board, Move, Table, Lit> = {
  kinds: GRADES,
  // From 'six' on, the grade rises only when n is above 0; the last grade has no next one and
  // stays.
  kindAfter: (kind, n) => (n > 0 || kind === 'five' ? (GRADES[GRADES.indexOf(kind) + 1] ?? kind) : kind),
  *make(kind, n) {
    return (n === 0 && FIRST[kind]) || (yield* makeBoard(kind, hashSeed(`${kind} ${n}`)));
  },
  slow: true,
  begin(board) {
    const { size, holes, ways } = board;
    // The types promise nothing about a board at run time, so its lists are checked first. More
    // colours than RUBBERS would leave some without a name.
    if (!Array.isArray(holes) || !Array.isArray(ways) || ways.length > RUBBERS.length) return;
    const cells = [...holes, ...ways.flat()];
    if (cells.length !== size * size || new Set(cells).size !== cells.length || !ways.every((way, colour) => isTube(board, colour, way)))
      return;
    return { ...board, tubes: ways.map(() => []), off: [] };
  },
  after,
  // Counting is enough, because after refuses a colour that is unknown or already off.
  isDone: ({ ways, off }) => off.length === ways.length,
  hints: hintsFor,
  tell,
  fresh: 'A new board.',
};
