import { CELLS, WAY_OUT } from './looks';

export type Kind = 'red' | 'wood' | 'ice' | 'marble' | 'nail';
/**
 * A block reaches from one cell to the right or down, and moves along that line; one of ice only stops where something stops it.
 * A marble is one cell long and goes both ways.
 */
export type Piece = { kind: Kind; long: number; upright: boolean };
/** Where each piece is: the number of its upper left cell, counted in rows. */
export type Places = readonly number[];
export type Box = { pieces: readonly Piece[]; start: Places; least: number };

/** Where the red block goes when it leaves the box. */
export const OUT = CELLS * CELLS;

/** A piece, and the cell to which it is pushed. */
export type Move = readonly [piece: number, to: number];

const KINDS: Record<string, Kind> = { R: 'red', o: 'marble', '#': 'nail' };

/** Six lines of six letters, the same letter for the same piece, a small one for ice; then the fewest moves that it needs. Nothing if it is no box. */
export function readBox(text: string): Box | undefined {
  const least = Number(text.slice(OUT));
  if (text.length <= OUT || !(least > 0)) return;
  const pieces: Piece[] = [];
  const start: number[] = [];
  for (let at = 0; at < OUT; at++) {
    const letter = text[at];
    const before = (at % CELLS && text[at - 1] === letter) || text[at - CELLS] === letter;
    if (letter === '.' || before) continue;
    const kind = KINDS[letter] ?? (letter > 'Z' ? 'ice' : 'wood');
    const isBlock = kind === 'wood' || kind === 'ice';
    const upright = isBlock && text[at + CELLS] === letter && at + CELLS < OUT;
    let long = 1;
    while (
      kind !== 'marble' &&
      kind !== 'nail' &&
      text[at + long * (upright ? CELLS : 1)] === letter &&
      (upright || (at % CELLS) + long < CELLS)
    )
      long++;
    if (isBlock && long < 2) return;
    pieces.push({ kind, long, upright });
    start.push(at);
  }
  const red = pieces.findIndex(({ kind }) => kind === 'red');
  return start[red] === WAY_OUT * CELLS && pieces[red].long === 2 ? { pieces, start, least } : undefined;
}

/** Which piece lies in each cell, or -1. */
export function gridOf(pieces: readonly Piece[], at: Places) {
  const grid = new Array<number>(OUT).fill(-1);
  for (let n = 0; n < pieces.length; n++) {
    const step = pieces[n].upright ? CELLS : 1;
    for (let k = 0; k < pieces[n].long; k++) grid[at[n] + k * step] = n;
  }
  return grid;
}

/** How many cells are free before a piece and behind it, along its line or, for a marble, the other one. */
export function roomFor({ long }: Piece, at: number, grid: readonly number[], upright: boolean) {
  const step = upright ? CELLS : 1;
  const place = upright ? Math.floor(at / CELLS) : at % CELLS;
  let before = 0;
  while (before < place && grid[at - (before + 1) * step] < 0) before++;
  let behind = 0;
  while (place + long + behind < CELLS && grid[at + (long + behind) * step] < 0) behind++;
  return { before, behind, step };
}

const BOTH = [false, true] as const;
const ONE = { true: [true], false: [false] } as const;
/** The lines along which a piece moves: whether they are upright. */
export const linesOf = ({ kind, upright }: Piece): readonly boolean[] =>
  kind === 'nail' ? [] : kind === 'marble' ? BOTH : ONE[`${upright}`];

/** Whether a piece gets there in one go, and along which line: an upright one or not. */
export function lineTo(pieces: readonly Piece[], at: Places, [n, to]: Move): 'up' | 'flat' | undefined {
  const piece = pieces[n];
  if (!piece || to === at[n]) return;
  const grid = gridOf(pieces, at);
  for (const upright of linesOf(piece)) {
    const { before, behind, step } = roomFor(piece, at[n], grid, upright);
    const leaves = piece.kind === 'red' && (at[n] % CELLS) + piece.long + behind === CELLS;
    const by = to === OUT ? (leaves ? 0 : Number.NaN) : (to - at[n]) / step;
    const stops = piece.kind !== 'ice' || by === -before || by === behind;
    if (Number.isInteger(by) && by >= -before && by <= behind && stops) return upright ? 'up' : 'flat';
  }
}

/** All that can be done: each piece to each free cell on its lines, ice to their ends. */
export function movesOf(pieces: readonly Piece[], at: Places): Move[] {
  const grid = gridOf(pieces, at);
  const moves: Move[] = [];
  for (let n = 0; n < pieces.length; n++) {
    for (const upright of linesOf(pieces[n])) {
      const { before, behind, step } = roomFor(pieces[n], at[n], grid, upright);
      const ends = pieces[n].kind === 'ice' ? Math.max(1, before + behind) : 1;
      for (let by = -before; by <= behind; by += ends) if (by) moves.push([n, at[n] + by * step]);
    }
  }
  return moves;
}

/** What one push does for whoever has no finger on the piece: one cell, with ice as far as it slides, and at the gap the red block leaves. */
export function pushesOf(piece: Piece, at: number, grid: readonly number[]) {
  const leaves = piece.kind === 'red' && (at % CELLS) + piece.long === CELLS;
  return linesOf(piece).flatMap((upright) => {
    const { before, behind, step } = roomFor(piece, at, grid, upright);
    const by = (free: number) => step * (piece.kind === 'ice' ? free : 1);
    const back = before > 0 ? [{ way: upright ? 'up' : 'left', to: at - by(before) }] : [];
    const on = behind > 0 ? [{ way: upright ? 'down' : 'right', to: at + by(behind) }] : [];
    return [...back, ...on, ...(leaves ? [{ way: 'out', to: OUT }] : [])];
  });
}

export const pushed = (at: Places, [n, to]: Move): Places => at.map((cell, i) => (i === n ? to : cell));
