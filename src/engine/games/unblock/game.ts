import type { PuzzleRules } from '../../shared/puzzle/rules';
import BOXES from './boxes.json';
import { hintsFor, type Lit, nameOf } from './hint';
import { type Box, lineTo, type Move, OUT, type Places, pushed, readBox } from './rules';

export const GRADES = ['easy', 'steady', 'knotty'] as const;
export type Grade = (typeof GRADES)[number];

/** Eight boxes, each as `readBox` reads it. */
export type Night = readonly string[];

export type Table = {
  boxes: readonly Box[];
  /** The one in which the red block is; after the last one it lies in the drawer. */
  box: number;
  at: Places;
  /** How often another block was pushed in this box, or a marble round a corner. */
  moves: number;
  last: string;
  /** For each box that was left: whether no move was too many. */
  clean: readonly boolean[];
};

/** A red block of an earlier night, as it came to lie in the drawer: `turn` in half rounds, and a nail for each box without a detour. */
export type Kept = { x: number; y: number; turn: number; nails: number };
export type Own = { drawer: readonly Kept[] };
export const EMPTY: Own = { drawer: [] };
/** As many as lie in it side by side. */
export const MOST_KEPT = 8;

function after(table: Table, move: Move): Table | undefined {
  const { boxes, box, at, clean } = table;
  const now = boxes[box];
  const line = now && lineTo(now.pieces, at, move);
  if (!line) return;
  const [n, to] = move;
  // Who pushes on what he has just pushed has not changed his mind.
  const last = `${n}${line}`;
  const moves = table.moves + (last === table.last ? 0 : 1);
  if (to !== OUT) return { ...table, at: pushed(at, move), moves, last };
  return { ...table, box: box + 1, at: boxes[box + 1]?.start ?? [], moves: 0, last: '', clean: [...clean, moves <= now.least] };
}

export const nailsOf = ({ clean }: Table) => clean.filter(Boolean).length;
export const isThrough = ({ boxes, box }: Table) => box === boxes.length;

function tell(before: Table, [n, to]: Move, now: Table) {
  const { pieces } = before.boxes[before.box];
  if (to !== OUT) return `${nameOf(pieces, now.at, n)}.`;
  const clean = now.clean[before.box] ? 'Not a move too many: it gets a brass nail. ' : '';
  if (isThrough(now)) return `The red block leaves the last box. ${clean}It drops into the drawer.`;
  return `The red block is out. ${clean}Now it is in box ${now.box + 1} of ${now.boxes.length}.`;
}

export const UNBLOCK: PuzzleRules<Grade, Night, Move, Table, Lit> = {
  kinds: GRADES,
  // Three nights of one kind are enough to want more.
  kindAfter: (grade, n) => (n % 3 === 2 && GRADES[GRADES.indexOf(grade) + 1]) || grade,
  make: (grade, n) => BOXES[grade][n % BOXES[grade].length],
  begin(night) {
    const boxes = night.map(readBox).filter((box) => box !== undefined);
    if (!boxes.length || boxes.length < night.length) return;
    return { boxes, box: 0, at: boxes[0].start, moves: 0, last: '', clean: [] };
  },
  after,
  isDone: isThrough,
  hints: hintsFor,
  tell,
  fresh: 'New boxes.',
};
