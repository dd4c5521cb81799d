import { counted } from '@/kit/numbers/counted';
import { type MatchRules, type Played, type Side, sideOpposite } from '../../shared/rival/rules';
import { findMove } from './mind';
import { begunOn, gridFor, linesOn, type Paper, type Place, paperFor, stretchOf } from './sheets';

/** A box that is closed, and whether the one before was closed in the same turn. */
export type Closed = Place & { side: Side; goesOn: boolean };
export type Table = {
  paper: Paper;
  drawn: readonly number[];
  closed: readonly Closed[];
  next: Side;
  /** How many boxes the last line has closed: whoever drew it goes on. */
  got: number;
};

/** So many boxes in one go are a gift that one remembers. */
const GIFT = 3;

/** `nth` counts the sheets of a long evening from 0. */
export const begin = (first: Side, nth = 0): Table => ({ paper: paperFor(nth), drawn: begunOn(nth), closed: [], next: first, got: 0 });

export function after(table: Table, line: number): Table | undefined {
  const { paper, closed, next: side, got } = table;
  const n = line - paper.from;
  if (!Number.isInteger(n) || n < 0 || n >= linesOn(paper) || table.drawn.includes(line)) return;
  const { sides, boxes } = gridFor(paper);
  const drawn = [...table.drawn, line];
  const full = boxes[n].filter((box) => sides[box].every((other) => drawn.includes(other + paper.from)));
  const now = full.map((box, nth): Closed => {
    const at = { x: box % paper.columns, z: Math.floor(box / paper.columns) };
    return { ...at, side, goesOn: nth > 0 || got > 0 };
  });
  return { paper, drawn, closed: [...closed, ...now], next: full.length ? side : sideOpposite(side), got: full.length };
}

export const countOf = ({ closed }: Pick<Table, 'closed'>, side: Side) => closed.filter((box) => box.side === side).length;
const isFull = ({ paper: { columns, rows }, closed }: Table) => closed.length === columns * rows;

/** The longest row of boxes that a side has closed in one go. */
export function longestOf({ closed }: Pick<Table, 'closed'>, side: Side) {
  let [longest, row] = [0, 0];
  for (const box of closed) {
    row = box.goesOn ? row + 1 : 1;
    if (box.side === side) longest = Math.max(longest, row);
  }
  return longest;
}

/** Whether a line can be drawn that gives nothing away. */
function hasHarmless({ paper, drawn }: Table) {
  const { sides, boxes } = gridFor(paper);
  const count = (box: number) => sides[box].filter((side) => drawn.includes(side + paper.from)).length;
  return boxes.some((around, n) => !drawn.includes(n + paper.from) && around.every((box) => count(box) < 2));
}

/** Your line after which the other one got most boxes in one go, though there was a harmless one; and how many those were. */
export function findGift({ moves, first, on }: Played<number>) {
  let table = begin(first, on);
  let gift: { line: number; boxes: number } | undefined;
  let [from, had] = [-1, 0];
  for (let n = 0; n < moves.length; n++) {
    const next = after(table, moves[n]);
    if (!next) return;
    const theirs = countOf(next, 1);
    if (table.next === 0 && next.next === 1) [from, had] = [hasHarmless(table) ? n : -1, theirs];
    const boxes = theirs - had;
    if (from >= 0 && boxes >= GIFT && boxes > (gift?.boxes ?? 0)) gift = { line: from, boxes };
    table = next;
  }
  return gift;
}

export const DOTS: MatchRules<number, Table> = {
  begin,
  after,
  turnOf: (table) => (isFull(table) ? undefined : table.next),
  winnerOf(table) {
    const [yours, theirs] = [countOf(table, 0), countOf(table, 1)];
    return yours === theirs ? undefined : yours > theirs ? 0 : 1;
  },
  mind: (who, { table }, random) => findMove(who, table, random),
  tipped: (game) => findGift(game)?.line,
  tell(who, line, table) {
    const { got, paper } = table;
    const drawn = `${who}: ${nameOf(paper, line)}.`;
    if (!got) return drawn;
    const end = isFull(table) ? `The sheet is full, ${countOf(table, 0)} to ${countOf(table, 1)}.` : `${who === 'You' ? 'Go' : 'Goes'} on.`;
    return `${drawn} ${counted(got, 'box', 'boxes')} closed. ${end}`;
  },
  sides: ['Yellow', 'Blue'],
  fresh: 'A new sheet.',
};

const dot = ({ x, z }: Place) => `${'abcdefg'[x]}${z + 1}`;
/** Dots are called by column and row; the far left one is a1. */
export function nameOf(paper: Paper, line: number) {
  const { x, z, down } = stretchOf(paper, line);
  return `${dot({ x, z })} to ${dot(down ? { x, z: z + 1 } : { x: x + 1, z })}`;
}
