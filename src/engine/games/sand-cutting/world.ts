import { isLike, within } from '@/kit/memory/likeness';
import { type Castle, castleOf, crestOf } from './castles';
import { type Crab, newCrab } from './crab';
import { block, HEAP, type Heap, heapFrom, keepHeap } from './heap';
import type { Place } from './room';

/** A part of the castle that was cut off from the rest, between two places along it. */
export type Piece = {
  id: number;
  from: number;
  to: number;
  /** How far it was pushed aside. */
  aside: number;
  /** For how long nothing has held it, in seconds; and to which side it gives way. */
  alone: number;
  way: -1 | 0 | 1;
  lean: number;
  spin: number;
};

/** A broken piece on its way down. `lo` and `hi` are where it was in the castle. */
export type Lump = {
  lo: [number, number, number];
  hi: [number, number, number];
  /** How far its middle has moved, and how it is turned. */
  x: number;
  y: number;
  z: number;
  turn: number;
  vx: number;
  vy: number;
  vz: number;
  spin: number;
  /** What is left of it, from 1 to 0, once it has landed. */
  left: number;
  landed: boolean;
};

export type Grain = { x: number; y: number; z: number; vx: number; vy: number; vz: number; tone: number };

/** A finger that waits until the blade is free, or a place where it shall cut by itself. */
export type Wish = {
  finger: number;
  /** Along the castle as it was when nothing had been moved apart. */
  x: number;
  y: number;
  left: boolean;
};

/** `to` and `toX` are where the hand wants it. */
export type Blade = {
  x: number;
  y: number;
  to: number;
  toX: number;
  finger?: number;
  /** Seconds since the finger came. */
  held: number;
  /** It has come to its place above the castle, and goes down there. */
  set: boolean;
  through: boolean;
  /** How long and how hard it has been leant on in a wet layer, in points times seconds. */
  pressed: number;
  /** The hand was quick and has left: the blade still does what was meant. */
  loose: boolean;
};

/** Where it goes on the next time. A piece is where it begins and ends along the castle, and how far it was pushed aside. */
export type Kept = {
  castle: number;
  pieces: (readonly [from: number, to: number, aside: number])[];
  heap: string;
  /** The heap that this castle was made of: it has left its colours outside. */
  made: string;
  /** Where the crab is at home. */
  crab: number;
};

export type SandEvent =
  | {
      what: 'crunch';
      speed: number;
      /** From 0 at the ground to 1. */
      high: number;
    }
  | { what: 'touches' | 'through' | 'plate' | 'heap' | 'mould' | 'pat' | 'lifts' | 'runs' | 'climbs' | 'waits' }
  /** A finger has left the heap before the mould was down; what the castle hides is seen, cut through its middle. */
  | { what: 'early' | 'middle' }
  /** A wet layer has held the blade up, and lets it through. */
  | { what: 'gives' }
  /** `row` counts slices that go one after the other. */
  | { what: 'cracks'; row: number; size: number }
  | { what: 'thud'; size: number; row: number }
  | { what: 'stands' | 'rests'; kept: Kept };

export type Sand = {
  place: Place;
  still: boolean;
  /** Which castle it is, from 0. */
  n: number;
  castle: Castle;
  made: string;
  pieces: Piece[];
  lumps: Lump[];
  grains: Grain[];
  heap: Heap;
  blade: Blade;
  wishes: Wish[];
  /** What the last cut still moves apart: which piece, to which side, and how far. */
  parts?: { id: number; way: -1 | 1; left: number };
  crab: Crab;
  /** How far the mould has come, from 0 to 3: down over the heap, a pat, and up again. */
  mould: number;
  packing: boolean;
  /** From 0, while something stands, to 1: the blade has gone, and the mould looks in. */
  over: number;
  /** Slices that have gone one after the other, and seconds since the last. */
  row: number;
  since: number;
  /** Something has changed that is still to be kept. */
  fresh: boolean;
  /** Sand has slipped since something was kept. */
  slipped: boolean;
  seed: number;
  ids: number;
  due: number;
  events: SandEvent[];
};

/** Where the blade's edge waits, above the battlements. */
export const WAIT = 28;

export function wallOf(castle: Castle): [number, number, number] {
  'worklet';
  return [-castle.long, castle.long, 0];
}

export const FIRST: Kept = { castle: 0, pieces: [wallOf(castleOf(0))], heap: '', made: '', crab: -52 };

export function blockHeap({ heap, pieces, castle }: Sand) {
  'worklet';
  const stands = pieces.map(({ from, to, aside }) => ({ from: from + aside, to: to + aside }));
  block(heap, stands, castle.deep);
}

export function sandOf({ castle: n, pieces, heap, made, crab }: Kept, place: Place, still: boolean, seed = n + 1): Sand {
  'worklet';
  const castle = castleOf(n);
  const top = crestOf(castle) + WAIT;
  const sand: Sand = {
    place,
    still,
    n,
    castle,
    made,
    pieces: pieces.map(([from, to, aside], i) => ({ id: i + 1, from, to, aside, alone: 0, way: 0, lean: 0, spin: 0 })),
    lumps: [],
    grains: [],
    heap: heapFrom(heap),
    blade: { x: 0, y: top, to: top, toX: 0, finger: undefined, held: 0, set: false, through: false, pressed: 0, loose: false },
    wishes: [],
    parts: undefined,
    crab: newCrab(crab),
    mould: 0,
    packing: false,
    over: pieces.length ? 0 : 1,
    row: 0,
    since: 0,
    fresh: false,
    slipped: false,
    seed,
    ids: pieces.length,
    due: 0,
    events: [],
  };
  blockHeap(sand);
  Object.assign(sand.heap, { from: HEAP.rows, to: -1 }); // it had come to rest
  return sand;
}

const isPiece = (piece: unknown) => Array.isArray(piece) && piece.length === 3 && piece.every(Number.isFinite);
const LIKE = { castle: within(0, 1e6), pieces: [isPiece], heap: '', made: '', crab: within(-200, 200) };

/** What was kept by something broken begins anew. */
export const newSand = (kept: Kept, place: Place, still: boolean) => sandOf(isLike(kept, LIKE) ? kept : FIRST, place, still);

export function keptOf({ n, made, pieces, heap, crab }: Sand): Kept {
  'worklet';
  return {
    castle: n,
    pieces: pieces.map(({ from, to, aside }) => [Math.round(from), Math.round(to), Math.round(aside)] as const),
    heap: keepHeap(heap),
    made,
    crab: Math.round(crab.x),
  };
}
