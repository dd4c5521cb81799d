import { clamp, hash01 } from '@/kit/numbers/random';
import type { Lit } from './game';
import { FRAME, SPOUT } from './looks';
import type { Moth } from './moth';
import type { Place } from './place';
import type { Pressed } from './rules';

// Places are in cells from the middle of the 64: x to the right, z towards us, as they lie on the board.

/** Each cell of a piece from its middle, and its wax. */
export type Piece = { cells: (readonly [x: number, z: number])[]; wax: number; flower?: number };

export type Lying = Piece & {
  x: number;
  z: number;
  vx: number;
  vz: number;
  /** Degrees it swings by, and how fast. */
  swing: number;
  turning: number;
  size: number;
  /** How high it hangs over the board, from 0 to 1. */
  up: number;
  /** Where it lies in the tray, and how large it is there. */
  home: { x: number; z: number; size: number };
};

export type Block = {
  wax: number;
  flower?: boolean;
  /** Another one lies under it. */
  thick?: boolean;
  /** How high over its cell, in cells, and how fast it rises. */
  lift: number;
  speed: number;
  /** Seconds since it began to melt; less than nothing before its turn, undefined if it does not. */
  melting?: number;
  /** Its wax has begun to run. */
  poured?: boolean;
  /** How warm a finger has made it, from 0 to 1. */
  warm?: number;
};

/** A bead of molten wax: how far it has run along its way. */
export type Bead = { wax: number; way: Way; at: number; speed: number; size: number; age: number };
export type Way = { x: number[]; z: number[]; upTo: number[] };
export type Drop = { wax: number; fallen: number; speed: number };

/** What a finger does: it carries a piece, warms a block, or is at the flame. */
export type Hand = {
  id: number;
  x: number;
  y: number;
  fromX: number;
  fromY: number;
  seconds: number;
  on: 'piece' | 'block' | 'flame';
  cell: number;
};

/** A line that melts: the nth of its melt, and seconds until it glows. */
export type Melting = { cells: number[]; way: Way; places: number[]; nth: number; waits: number };

export type Event =
  /** A piece sat down, so hard from 0 to 1. */
  | { what: 'knock'; hard: number }
  | { what: 'lifted' | 'home' | 'lit' | 'blown' | 'flutter' }
  /** The nth line of a melt begins to glow. */
  | { what: 'glow'; nth: number }
  /** A piece sat down on these cells. */
  | { what: 'laid'; which: number; cells: number[] }
  | { what: 'tapped'; which: number }
  /** A finger has warmed a block for long enough. */
  | { what: 'soft'; cell: number }
  /** A drop fell into the candle. */
  | { what: 'drop'; wax: number };

export type World = {
  place: Place;
  /** For people who want no motion. */
  still: boolean;
  board: (Block | undefined)[];
  /** What melts has left the board: another piece may sit down there. */
  molten: (Block | undefined)[];
  tray: (Lying | undefined)[];
  held?: { which: number; x: number; z: number };
  hand?: Hand;
  moth: Moth;
  /** What a hint means, with the moth on it: cells for a piece of this wax, or a block that is in the way. */
  meant?: Lit;
  melting: Melting[];
  beads: Bead[];
  drops: Drop[];
  /** What hangs on the lip, from 0 to 1. */
  hanging: number;
  hangingWax: number;
  /** The wax of each layer, from below; and of those that the melted lines will make. */
  candle: number[];
  layers: readonly number[];
  /** It will have so many; and the one after it, while it is taken away. */
  tall: number;
  next: number;
  pressed: readonly Pressed[];
  /** Drops that wait to be a layer. */
  pool: number[];
  /** Seconds since the last drop fell in. */
  ripple: number;
  /** From 0 to 1. */
  flame: number;
  lit: boolean;
  /** Seconds since the finished candle was taken away. */
  away?: number;
  /** Seconds since it was blown out. */
  smoke?: number;
  seconds: number;
  events: Event[];
};

export const BEADS = 3;
export const DROPS_IN_LAYER = 8 * BEADS;

export const middleOf = (cell: number) => {
  'worklet';
  return { x: (cell % 8) - 3.5, z: Math.floor(cell / 8) - 3.5 };
};

function wayThrough(points: readonly (readonly [number, number])[]): Way {
  'worklet';
  const way: Way = { x: [], z: [], upTo: [] };
  let far = 0;
  points.forEach(([x, z], n) => {
    if (n) far += Math.abs(x - points[n - 1][0]) + Math.abs(z - points[n - 1][1]);
    way.x.push(x);
    way.z.push(z);
    way.upTo.push(far);
  });
  return way;
}

/** From a row or a column along the gutter to the hole in the frame. */
export function wayOf(cells: readonly number[]): Way {
  'worklet';
  const first = middleOf(cells[0]);
  const row = cells.length < 2 || cells[1] - cells[0] === 1;
  const { gutter } = FRAME;
  if (row) {
    return wayThrough([
      [first.x, first.z],
      [gutter, first.z],
      [gutter, gutter],
      [SPOUT.x, gutter],
      [SPOUT.x, SPOUT.lip - 0.2],
    ]);
  }
  return wayThrough([
    [first.x, first.z],
    [first.x, gutter],
    [SPOUT.x, gutter],
    [SPOUT.x, SPOUT.lip - 0.2],
  ]);
}

export function placeOn(way: Way, at: number, out: { x: number; z: number }) {
  'worklet';
  let n = 1;
  while (n < way.upTo.length - 1 && at > way.upTo[n]) n++;
  const part = clamp((at - way.upTo[n - 1]) / (way.upTo[n] - way.upTo[n - 1] || 1), 0, 1);
  out.x = way.x[n - 1] + (way.x[n] - way.x[n - 1]) * part;
  out.z = way.z[n - 1] + (way.z[n] - way.z[n - 1]) * part;
}

/** Beads are not all the same. */
export const unlike = (n: number) => {
  'worklet';
  return 0.86 + 0.28 * hash01(n);
};
