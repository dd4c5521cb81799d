import type { Swing } from '@/kit/numbers/motion';
import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { HOLLOWS } from './hollows';
import { BOARD } from './looks';
import type { Kind, Table } from './rules';

/** In points: the board's middle, and from one hollow to the next. */
export type Place = Room & { x: number; y: number; unit: number; toolsTop: number };

/** Where the tea is, seen from the middle of the board. */
export const CUP_AT = { x: 3.24, y: -5.42 };
/** What a flight leads to, if not to a hollow. */
export const GROOVE = -1;
export const TEA = -2;

export type Marble = {
  rosy: boolean;
  gold: boolean;
  /** In a hollow, in the hand, on its way through the air, in the groove, or in the tea. */
  where: 'hollow' | 'held' | 'flies' | 'groove' | 'tea';
  hollow: number;
  x: number;
  y: number;
  /** Above the place where it rests. */
  up: number;
  /** It rocks in its hollow. */
  rockX: Swing;
  rockY: Swing;
  /** The axis of its ring. */
  axis: [x: number, y: number, z: number];
  /** In the groove: where, and how fast, in radians. */
  angle: number;
  speed: number;
  /** Where it has hardly moved from, and for how many seconds: then it lies. */
  lay: number;
  lies: number;
  /** By a hand: the gate takes nobody who only runs his lap. */
  thrown: boolean;
  /** Seconds before it leaves, from where it flies to where, how long and how high, and how often it has bounced. */
  flight?: {
    wait: number;
    x: number;
    y: number;
    toX: number;
    toY: number;
    far: number;
    seconds: number;
    high: number;
    hollow: number;
    bounces: number;
  };
};

export type PegEvent =
  | { what: 'touch' | 'strains' | 'rolls back' | 'last' | 'tips' | 'over' | 'gate' | 'plops' | 'ratchet' }
  /** Chosen by a tap; without a hollow none is any more. */
  | { what: 'picked'; hollow?: number }
  | { what: 'turned'; way: 1 | -1 }
  /** Glass on glass, or on wood: so hard, from 0 to 1. */
  | { what: 'clacks' | 'knocks'; hard: number }
  | { what: 'hops'; from: number; to: number };

export type Board = {
  place: Place;
  still: boolean;
  kind: Kind;
  marbles: Marble[];
  /** The hollow of a marble that was chosen by a tap. */
  picked: number;
  hand?: {
    finger: number;
    /** Which marble, or none: then the board is tipped, or its middle turned. */
    marble: number;
    /** How far it has turned the middle, in quarters, and where the finger was then. */
    turns?: number;
    angle: number;
    fromX: number;
    fromY: number;
    x: number;
    y: number;
    wasX: number;
    wasY: number;
    speedX: number;
    speedY: number;
    /** The hollow that it goes over, to where, and how far: 1 is right above. */
    over: number;
    to: number;
    far: number;
    strained: boolean;
  };
  /** How far the middle is from where it rests, in quarters to the right, and how many it has made. */
  disc: Swing;
  quarters: number;
  /** How far the board is tipped, to the right and towards us. */
  tiltX: Swing;
  tiltY: Swing;
  /** Nobody can get it down to one any more: the rosy one knows, from 0 to 1. */
  dull: number;
  lost: boolean;
  /** Seconds since one was left, and since the board was tipped over. */
  last?: number;
  tipped?: number;
  /** Since one fell into the tea, or since all were home. */
  ends?: number;
  seconds: number;
  due: number;
  events: PegEvent[];
};

/** Above the board there is room for a cup of tea. */
const CUP_HIGH = 1.5;

export function placeBoard(room: Room): Place {
  const { width, top, bottom } = room;
  const toolsTop = bottom - TOOLS;
  const high = 2 * BOARD.radius + 0.4;
  const unit = Math.min((width - 8) / (2 * BOARD.radius), (toolsTop - top - 6) / (high + CUP_HIGH), 66);
  const spare = toolsTop - top - (high + CUP_HIGH) * unit;
  return { ...room, x: width / 2, y: top + 0.55 * spare + (CUP_HIGH + BOARD.radius) * unit, unit, toolsTop };
}

const newMarble = (hollow: number, n: number): Marble => {
  const { x, y } = HOLLOWS[hollow];
  const [turn, lean] = [2.4 * n + 0.7, 0.5 + 1.1 * Math.abs(Math.sin(5.1 * n))];
  const calm = () => ({ at: 0, speed: 0 });
  return {
    rosy: false,
    gold: false,
    where: 'hollow',
    hollow,
    x,
    y,
    up: 0,
    rockX: calm(),
    rockY: calm(),
    axis: [Math.cos(turn) * Math.sin(lean), Math.sin(turn) * Math.sin(lean), Math.cos(lean)],
    angle: 0,
    speed: 0,
    lay: 0,
    lies: 0,
    thrown: false,
  };
};

/** Marbles as they lie on a table, the others side by side in the groove; so many of all wear a gold ring. */
export function newBoard({ kind, on, rosy, waiting }: Table, gold: number, place: Place, still: boolean): Board {
  const marbles = on.map((hollow, n) => ({ ...newMarble(hollow, n), rosy: hollow === rosy }));
  for (let n = 0; n < waiting; n++) {
    // around the lowest place
    const angle = Math.PI / 2 + (n % 2 ? 1 : -1) * Math.ceil(n / 2) * 0.202;
    const [x, y] = [BOARD.groove * Math.cos(angle), BOARD.groove * Math.sin(angle)];
    marbles.push({ ...newMarble(0, n + 40), rosy: rosy < 0 && !n, where: 'groove', hollow: -1, angle, x, y });
  }
  for (const one of marbles.filter(({ rosy }) => !rosy).slice(0, gold)) one.gold = true;
  const calm = () => ({ at: 0, speed: 0 });
  return {
    place,
    still,
    kind,
    marbles,
    picked: -1,
    disc: calm(),
    quarters: 0,
    tiltX: calm(),
    tiltY: calm(),
    dull: 0,
    lost: false,
    seconds: 0,
    due: 0,
    events: [],
  };
}
