import type { Waiting } from '../../shared/rest/patient';
import { COLUMNS, ROWS } from './looks';
import type { Place } from './place';
import { FULL, type Row, type Stage } from './rules';

// Places are in distances between two dots, from the middle of the slab: x to the right, y down.

export type Dot = {
  kind: number;
  /** How far above its hollow, and how fast it goes down. */
  above: number;
  speed: number;
  /** It is pressed, or hops: 0 at rest. */
  hop: number;
  hopping: number;
  /** Seconds until the thread has left it, once it was pulled. */
  going?: number;
  /** Turns into another kind: from 0 to 1. */
  rolling?: { to: number; at: number };
};

/** A piece of thread between two dots: how far its middle hangs aside, and how fast it swings. */
export type String = { bend: number; speed: number };

/** What was pulled off the slab, point by point. The last one is at the needle. */
export type Rope = {
  kind: number;
  x: number[];
  y: number[];
  wasX: number[];
  wasY: number[];
  pins: { point: number; cell: number }[];
  all: number;
  since: number;
  /** So many rows are knitted of it. */
  rows: number;
  /** The needles have its end. */
  caught?: boolean;
};

export type Event =
  /** The thread reached its nth dot, let go of it, or closed. */
  | { what: 'linked' | 'unlinked' | 'looped'; nth: number }
  /** A dot left its hollow. */
  | { what: 'pop'; nth: number }
  | { what: 'stitch' | 'row' | 'fallen' | 'wrapped' | 'left' | 'roll' | 'comes' | 'looks' }
  /** A button fell out of the slab. */
  | { what: 'button' | 'poked' }
  /** The finger has let go of these. */
  | { what: 'drawn'; cells: number[] };

export type World = {
  place: Place;
  /** For people who want no motion. */
  still: boolean;
  /** What follows from a stroke, one after the other. */
  queue: Stage[];
  /** Which finger draws. */
  hand?: number;
  waiting?: Waiting;
  /** Where a finger on the scarf was last. */
  brush?: number;
  /** Seconds since a finger was at whoever wears it. */
  poked?: number;
  /** So many scarves were knitted before: who comes depends on it. */
  round: number;
  /** Of the next scarf, while the last one still walks off. */
  next: number;
  /** A loop that could be closed glints when nobody does anything, until somebody has closed one. */
  loop?: readonly number[];
  idle: number;
  /** A button on its way to the scarf: from 0 to 1. */
  button?: { x: number; at: number };
  dots: (Dot | undefined)[];
  chain: number[];
  looped: boolean;
  strings: String[];
  finger?: { x: number; y: number };
  rope?: Rope;
  rows: Row[];
  /** Rows that are not whole yet, the one that is being knitted among them; and how far that is: from 0 to 1. */
  coming: number;
  knitted: number;
  /** What the needles are doing: a full turn for each stitch. */
  needles: number;
  /** The scarf swings: to the side, and how fast. */
  sway: number;
  swaying: number;
  /** Seconds since it looked round the corner, long before its scarf is done. */
  looks?: number;
  /** The colour for which it waits there. */
  likes?: number;
  /** Seconds since the visitor came, if there is one. */
  visit?: number;
  /** Seconds since it turned to go. */
  leaving?: number;
  seconds: number;
  events: Event[];
};

export type { Row };
export { FULL };
/** Each row of a scarf has so many stitches. */
export const STITCHES = 15;

export const newWorld = (kinds: readonly number[], place: Place, still: boolean, round = 0): World => ({
  place,
  still,
  round,
  next: round,
  queue: [],
  idle: 0,
  dots: kinds.map((kind) => ({ kind, above: 0, speed: 0, hop: 0, hopping: 0 })),
  chain: [],
  looped: false,
  strings: [],
  rows: [],
  coming: 0,
  knitted: 0,
  needles: 0,
  sway: 0,
  swaying: 0,
  seconds: 0,
  events: [],
});

export const xOf = (cell: number) => {
  'worklet';
  return (cell % COLUMNS) - (COLUMNS - 1) / 2;
};
export const yOf = (cell: number) => {
  'worklet';
  return Math.floor(cell / COLUMNS) - (ROWS - 1) / 2;
};
