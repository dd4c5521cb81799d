import type { Hint } from '../../shared/puzzle/rules';
import type { Table } from './game';
import { CELLS } from './looks';
import { type Move, OUT, type Piece, type Places } from './rules';
import { wayOut } from './solver';

/** The piece of which a hint speaks. */
export type Lit = number;

const SAID = { red: 'The red block', ice: 'The ice', marble: 'The marble', nail: 'The nail', wood: '' } as const;

/** A piece with its place, as one would say it. */
export function nameOf(pieces: readonly Piece[], at: Places, n: number) {
  const { kind, long, upright } = pieces[n];
  const row = Math.floor(at[n] / CELLS) + 1;
  const column = (at[n] % CELLS) + 1;
  const size = kind === 'wood' ? `${long === 3 ? 'Long' : 'Short'} block` : SAID[kind];
  if (kind === 'marble' || kind === 'nail') return `${size}, row ${row}, column ${column}`;
  return upright
    ? `${size}, column ${column}, rows ${row} to ${row + long - 1}`
    : `${size}, row ${row}, columns ${column} to ${column + long - 1}`;
}

const lower = (words: string) => words[0].toLowerCase() + words.slice(1);
/** The same in the middle of a sentence, by its line alone. */
function short(pieces: readonly Piece[], at: Places, n: number) {
  const { kind, long, upright } = pieces[n];
  if (kind !== 'wood') return lower(SAID[kind]);
  const size = long === 3 ? 'long' : 'short';
  return `the ${size} block in ${upright ? `column ${(at[n] % CELLS) + 1}` : `row ${Math.floor(at[n] / CELLS) + 1}`}`;
}

const wayOf = (from: number, to: number) => {
  const [dx, dy] = [(to % CELLS) - (from % CELLS), Math.floor(to / CELLS) - Math.floor(from / CELLS)];
  return `${dx < 0 ? 'left' : dx > 0 ? 'right' : dy < 0 ? 'up' : 'down'} by ${Math.abs(dx || dy)}`;
};

/** All cells over which a piece goes. */
function swept({ long, upright, kind }: Piece, from: number, to: number) {
  const end = to === OUT ? from + CELLS - 1 - (from % CELLS) : to;
  const flat = Math.floor(from / CELLS) === Math.floor(end / CELLS);
  const step = (kind === 'marble' ? !flat : upright) ? CELLS : 1;
  const cells: number[] = [];
  for (let cell = Math.min(from, end); cell <= Math.max(from, end) + (to === OUT ? 0 : (long - 1) * step); cell += step) cells.push(cell);
  return cells;
}

/** For whom the first piece of a way makes room: whoever later goes where it lay. */
function whyFirst(pieces: readonly Piece[], start: Places, way: readonly Move[]) {
  const [first, to] = way[0];
  const left = swept(pieces[first], start[first], start[first]);
  const taken = new Set(swept(pieces[first], to, to));
  const at = [...start];
  for (const [n, goal] of way) {
    if (n !== first && swept(pieces[n], at[n], goal).some((cell) => left.includes(cell) && !taken.has(cell))) return n;
    at[n] = goal;
  }
}

/** Where to look, then why, then what: the first move of the shortest way from here. */
export function* hintsFor(past: readonly Table[]): Generator<undefined, readonly Hint<Move, Lit>[]> {
  const { boxes, box, at } = past[past.length - 1];
  const { pieces } = boxes[box];
  const way = yield* wayOut(boxes[box], at);
  if (!way) return [];
  const move = way[0];
  const [n, to] = move;
  if (to === OUT) return [{ say: 'The way is free. Push the red block out.', lit: n, move }];
  const who = whyFirst(pieces, at, way);
  const name = short(pieces, at, n);
  return [
    { say: `Look at ${name}.`, lit: n },
    { say: who === undefined ? 'It has to go round.' : `It is in the way of ${short(pieces, at, who)}.`, lit: who ?? n },
    { say: `Push it ${wayOf(at[n], to)}.`, lit: n, move },
  ];
}
