import { hashSeed } from '@/kit/numbers/random';
import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';
import { CUTS } from './cut';
import { SCENES, type SceneName } from './scenes';

export const SIZES = ['twelve', 'twentyFour', 'fortyEight', 'ninetySix'] as const;
export type Size = (typeof SIZES)[number];

/** How the pieces lie in the box: as they are, half of them on their faces, or turned as they fell. */
export const TWISTS = ['open', 'faces', 'turned'] as const;
export type Twist = (typeof TWISTS)[number];

export type Box = { scene: SceneName; columns: number; rows: number; seed: number; twist: Twist };
/** A piece, with all that it holds to, now holds to another one; to the tray, if that is -1. */
export type Move = readonly [piece: number, to: number];
/** By piece: which clump it belongs to, named after its first piece. `TRAY` is the one in the tray. */
export type Table = Box & { clumps: readonly number[] };
export const TRAY = -1;

/** Where loose pieces lie, five numbers each: the first piece of a clump, its place in shares of the table, quarter turns, and 1 if on its face. */
export type Own = { seed: number; loose: readonly number[] };
export const NOTHING: Own = { seed: -1, loose: [] };

type Grid = Pick<Box, 'columns' | 'rows'>;
export const sidesOf = ({ columns, rows }: Grid, piece: number) => {
  const [column, row] = [piece % columns, Math.floor(piece / columns)];
  return Number(column === 0) + Number(row === 0) + Number(column === columns - 1) + Number(row === rows - 1);
};
const besides = ({ columns }: Grid, a: number, b: number) =>
  Math.abs((a % columns) - (b % columns)) + Math.abs(Math.floor(a / columns) - Math.floor(b / columns)) === 1;

/** Whether a piece could be laid into the tray now: it has a straight side, or a neighbour that lies there. */
export const canLie = (table: Table, piece: number) =>
  table.clumps[piece] !== TRAY &&
  (sidesOf(table, piece) > 0 || table.clumps.some((clump, other) => clump === TRAY && besides(table, piece, other)));

const leftOf = ({ clumps }: Table) => clumps.filter((clump) => clump !== TRAY).length;

const placeIn = ({ columns }: Grid, piece: number) => `row ${Math.floor(piece / columns) + 1}, column ${(piece % columns) + 1}`;
const kindOf = (table: Grid, piece: number) => ['inner piece', 'edge piece', 'corner'][sidesOf(table, piece)];

/** What a screen reader says of a loose piece. */
export const describe = (table: Table, piece: number) =>
  `${kindOf(table, piece)[0].toUpperCase()}${kindOf(table, piece).slice(1)} for ${placeIn(table, piece)}${canLie(table, piece) ? '' : ', nothing holds it yet'}`;

export type Lit = { piece: number; place?: number };

/** Corners first, then edges, then what already has most neighbours. */
function nextOf(table: Table) {
  const worth = (piece: number) =>
    10 * sidesOf(table, piece) + table.clumps.filter((clump, other) => clump === TRAY && besides(table, piece, other)).length;
  const open = table.clumps.flatMap((_, piece) => (canLie(table, piece) ? [piece] : []));
  return open.sort((a, b) => worth(b) - worth(a))[0];
}

function hintsFor(past: readonly Table[]): readonly Hint<Move, Lit>[] {
  const table = past[past.length - 1];
  const piece = nextOf(table);
  const neighbours = table.clumps.filter((clump, other) => clump === TRAY && besides(table, piece, other)).length;
  const look = ['Look at this piece.', 'This one has a straight side.', 'This one has two straight sides.'][sidesOf(table, piece)];
  const why = neighbours
    ? `${neighbours === 1 ? 'One neighbour lies' : `${neighbours} neighbours lie`} here already.`
    : sidesOf(table, piece) === 2
      ? 'So it is a corner: this one.'
      : 'So it belongs to the frame, here.';
  return [
    { say: look, lit: { piece } },
    { say: why, lit: { piece, place: piece }, move: [piece, TRAY] },
  ];
}

export const JIGSAW: PuzzleRules<Size, Box, Move, Table, Lit> = {
  kinds: SIZES,
  kindAfter: (size, n) => (size === 'twelve' && n > 0 ? 'twentyFour' : size),
  make(size, n) {
    const at = SIZES.indexOf(size);
    const [columns, rows] = CUTS[at];
    const seed = hashSeed(`jigsaw:${size}:${n}`) % 9973;
    // So that the third box of somebody new is the first with turned pieces.
    const twist = TWISTS[(n + (at ? 2 : 0)) % TWISTS.length];
    return { scene: SCENES[(n + 12 * at) % SCENES.length], columns, rows, seed, twist };
  },
  begin(box) {
    const { columns, rows, scene, twist, seed } = box;
    const sound = CUTS.some(([x, y]) => x === columns && y === rows) && SCENES.includes(scene) && TWISTS.includes(twist) && seed >= 0;
    return sound ? { ...box, clumps: Array.from({ length: columns * rows }, (_, piece) => piece) } : undefined;
  },
  after(table, [piece, to]) {
    const { clumps } = table;
    const from = clumps[piece];
    const into = to === TRAY ? TRAY : clumps[to];
    if (from === undefined || into === undefined || from === TRAY || from === into) return;
    const moved = clumps.flatMap((clump, one) => (clump === from ? [one] : []));
    const holds = (one: number) =>
      (into === TRAY && sidesOf(table, one) > 0) || clumps.some((clump, other) => clump === into && besides(table, one, other));
    if (!moved.some(holds)) return;
    const name = into === TRAY ? TRAY : Math.min(from, into);
    return { ...table, clumps: clumps.map((clump) => (clump === from || clump === into ? name : clump)) };
  },
  isDone: ({ clumps }) => clumps.every((clump) => clump === TRAY),
  hints: hintsFor,
  tell(before, [piece], after) {
    const left = leftOf(after);
    if (!left) return 'The picture is whole. The rain stops, and the grey cat lies down below it.';
    const laid = after.clumps[piece] === TRAY;
    const open = ({ clumps }: Table) => clumps.some((clump, one) => clump !== TRAY && sidesOf(before, one) > 0);
    if (open(before) && !open(after)) return `The frame is closed. ${left} left for the middle.`;
    return `${laid ? `Laid at ${placeIn(before, piece)}` : 'Two hold together'}. ${left} ${left === 1 ? 'piece' : 'pieces'} left.`;
  },
  fresh: 'A new picture.',
};
