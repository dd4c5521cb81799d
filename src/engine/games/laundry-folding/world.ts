import type { Crease, Point } from '../../shared/folding/layers';
import { newCloth, type Sheet } from '../../shared/folding/sheet';
import { LOADS, outlineOf, sheetOutline, type Weave } from './pieces';
import type { Places } from './places';
import { newSocks, type Sock } from './socks';

/** Seconds in which a piece comes out of the basket, and goes onto the pile; then how long a finished one still lies there. */
export const COMING = 0.55;
export const GOING = 0.6;
export const LYING = 0.5;
/** Seconds in which the cat looks over the pile, has climbed it, has turned twice, has put on what fits it, and sleeps. */
export const CAT = { peeps: 0.5, climbs: 2.1, turns: 3, lies: 6.2, wears: 7.6, sleeps: 16 };
/** Seconds that it purrs when it is stroked. */
export const PURR = 9;
/** Seconds in which the pile is carried away. */
export const CARRYING = 0.9;

type Phase = 'comes' | 'lies' | 'goes' | 'cat' | 'away';

/** What is kept: which basket, which piece, what is done, and how the piece lies. */
export type Kept = {
  basket: number;
  /** Which washing it holds. */
  load: number;
  piece: number;
  /** For each piece that is done, how many layers it has; none for what lies beside the pile. */
  stack: number[];
  creases: [nx: number, ny: number, far: number][];
  /** How far the fitted sheet has become a ball. */
  ball: number;
  /** The socks that have found their twin. */
  paired: number[];
};

export const NEW_LAUNDRY: Kept = { basket: 0, load: 0, piece: 0, stack: [], creases: [], ball: 0, paired: [] };

export const nextBasket = (basket: number): Kept => ({ ...NEW_LAUNDRY, basket: basket + 1, load: (basket + 1) % LOADS.length });

/** `loose` is what is small already, though its edges lie apart. */
export type News = { kept: Kept; layers: number; done: boolean; loose: boolean };

export type LaundryEvent =
  | { what: 'comes' | 'open' | 'back' | 'meet' | 'spring' | 'climb' | 'turn' | 'asleep' | 'purr' | 'pat' | 'carry' | 'gone' | 'sock' }
  | { what: 'take' | 'flop'; layers: number }
  | { what: 'piled'; soft: boolean }
  | { what: 'pair' | 'lost' | 'worn' }
  | ({ what: 'changed' } & News);

export type World = Omit<Kept, 'creases' | 'paired'> & {
  places: Places;
  still: boolean;
  phase: Phase;
  /** Seconds since the phase began. */
  since: number;
  sheet: Sheet;
  socks: Sock[];
  /** A sock in the hand, and where it is held. */
  sock?: { one: Sock; dx: number; dy: number; from: Point };
  /** A sock that was tapped: it stays lifted, and a tap on its twin pairs them. */
  chosen?: Sock;
  hand?: number;
  /** Where the sheet is moved to, so that it lies in the middle. */
  shift: Point;
  /** What one sees of the ball: it takes a moment. */
  rounder: number;
  /** Seconds that the finished piece has lain there; none if there is still something to do. */
  ready?: number;
  /** From 0 to 1: how far the lost sock has come from its cover to its twin. */
  found: number;
  /** From 1 to 0 after a hand has patted the pile, or something fell on it. */
  pressed: number;
  purrs: number;
  /** How many of the first folds of a weave have been drawn where nobody sees them. */
  rehearsed: Partial<Record<Weave, number>>;
  events: LaundryEvent[];
};

/** The piece that is to be folded, as it lies flat or as it was left. */
export function layOut({ load, piece }: Pick<Kept, 'load' | 'piece'>, ball: number, creases: readonly Crease[]) {
  'worklet';
  const one = LOADS[load][piece];
  if (!one || one.what === 'socks') return newCloth([-1, -1, 1, -1, 1, 1, -1, 1]);
  return newCloth(one.what === 'sheet' ? sheetOutline(one, ball) : outlineOf(one), creases);
}

export function newLaundry(kept: Kept, places: Places, still: boolean): World {
  const { basket, load, piece, stack, ball } = kept;
  const one = LOADS[load][piece];
  const creases = kept.creases.map(([nx, ny, far]) => ({ nx, ny, far }));
  return {
    basket,
    load,
    piece,
    stack: [...stack],
    ball,
    places,
    still,
    phase: !one ? 'cat' : still || piece || creases.length ? 'lies' : 'comes',
    since: one ? 0 : CAT.sleeps,
    sheet: layOut(kept, ball, creases),
    socks: one?.what === 'socks' ? newSocks(one, kept.paired) : [],
    shift: { x: 0, y: 0 },
    rounder: ball,
    found: piece > LOADS[load].findIndex((other) => other.what !== 'socks' && other.odd === 'full') || creases.length > 0 ? 1 : 0,
    pressed: 0,
    purrs: 0,
    rehearsed: {},
    events: [],
  };
}
