import type { Room } from '../../shared/stage/room';
import { kindOf } from './evenings';
import { FRAME } from './looks';
import { above, newSand, type Sand, sort, unpackSand } from './sand';

export type Place = Room & {
  scale: number;
  /** The middle of the glass when it stands, and that of the table's upper side. */
  x: number;
  y: number;
  table: number;
};

export function placeGlass(room: Room): Place {
  const { width, top, bottom } = room;
  const high = bottom - top;
  const scale = Math.min((width + 24) / (2 * FRAME.high), (high - 66) / (2 * FRAME.high + 44), 1.12);
  const table = Math.min(bottom - 64 * scale, top + 0.5 * high + FRAME.high * scale + 18 * scale);
  return { ...room, scale, x: width / 2, y: table - (FRAME.high - 7) * scale, table };
}

export type GlassEvent =
  /** It stands again, on its other end or the same; `rest` are the seconds that it will run. */
  | { what: 'stands'; over: boolean; rest: number; kept: Partial<Kept> }
  /** So that it can go on from here. */
  | { what: 'runs'; rest: number; kept: Partial<Kept> }
  | { what: 'tick'; minutes: number; rest: number; kept: Partial<Kept> }
  /** One of the last ten has landed; `left` are still to come. */
  | { what: 'grain'; left: number }
  | { what: 'chink'; side: number }
  | { what: 'slump'; grains: number }
  | { what: 'strewn'; high: number }
  | { what: 'lifted' | 'stuck' | 'rattle' | 'freed' | 'lid' | 'flips' | 'leans' }
  | { what: 'done'; kept: Partial<Kept> };

export type Kept = {
  minutes: number;
  /** How many times all has run. */
  evening: number;
  sand: string;
  over: boolean;
  /** Whether sand falls up. */
  up: boolean;
  /** When it lay so, if it was running; else 0. */
  at: number;
  /** When all had run for the last time. */
  day: string;
};
export const FIRST: Kept = { minutes: 1, evening: 0, sand: '', over: false, up: false, at: 0, day: '' };

type Grain = { y: number; speed: number; grain: number; left: number };
/** On its way from a hand into the open glass, from its middle. */
type Strewn = { x: number; y: number; speed: number; grain: number };
/** A snail's shell in the sand: above the neck it lies hidden, and one day in it. */
export type Shell = {
  at: 'hidden' | 'neck' | 'falls' | 'lies';
  hold: number;
  /** Seconds since it last said that it is stuck. */
  stuck: number;
  y: number;
  speed: number;
  turn: number;
};

export type Hourglass = {
  place: Place;
  evening: number;
  sand: Sand;
  /** How many grains there are, and are still above the neck. */
  all: number;
  left: number;
  minutes: number;
  dial: number;
  dialAim: number;
  /** How it is turned, in radians clockwise, how fast, and where to; and how it stood when a hand took it. */
  turn: number;
  spin: number;
  aim: number;
  from: number;
  over: boolean;
  /** Whether sand falls up, and whether the phone itself is on its head. */
  up: boolean;
  head: boolean;
  stands: boolean;
  finger: number;
  dialFinger: number;
  dialX: number;
  dialWent: number;
  fingerX: number;
  fingerY: number;
  /** How far the finger has gone, and for how long: a tap is neither. */
  went: number;
  since: number;
  /** Sand still moves. */
  loose: boolean;
  flow: number;
  falling: Grain[];
  /** A side that gives way, and for how many more rounds. */
  slide: number;
  slides: number;
  slid: number;
  /** For how many rounds more the hill comes to rest. */
  calm: number;
  /** How many grains more its slopes will bear. */
  holds: number;
  shell?: Shell;
  shook: number;
  /** How far the lid is off, the finger above it, and what falls from it. Grains that were strewn cost no time. */
  lid: number;
  strews: number;
  strewn: Strewn[];
  guests: number;
  /** How far the stream leans aside, towards a finger that rubs the glass. */
  lean: number;
  leanAim: number;
  rubs: number;
  /** How dark the room is. */
  night: number;
  /** Small steps that lead up the hill. */
  steps: boolean;
  dawn: number;
  /** Where the sun comes up, from the middle. */
  valley: number;
  /** Whether any has run since it was opened, and whether all has. */
  ran: boolean;
  done: boolean;
  due: number;
  rounds: number;
  seconds: number;
  /** What the clock said, and how many seconds had gone here. */
  clock?: { now: number; seconds: number };
  kept: number;
  events: GlassEvent[];
};

/** Where things fall, seen from the glass: 1 towards its lower end as it was made. */
export const downOf = ({ over, up, head }: Pick<Hourglass, 'over' | 'up' | 'head'>) => {
  'worklet';
  return (over !== up) === head ? 1 : -1;
};

export const newShell = (): Shell => {
  'worklet';
  return { at: 'hidden', hold: 1, stuck: 0, y: 0, speed: 0, turn: 0 };
};

export function newHourglass({ minutes, evening, sand: kept, over, up }: Kept, place: Place, still = false): Hourglass {
  const sand = kept ? unpackSand(kept, 11 + evening) : newSand(11 + evening);
  const turn = over ? Math.PI : 0;
  const down = downOf({ over, up, head: false });
  const left = above(sand, down);
  sort(sand, down);
  return {
    place: { ...place, still: still || place.still },
    evening,
    sand,
    all: sand.cells.filter(Boolean).length,
    left,
    minutes,
    dial: minutes - 1,
    dialAim: minutes - 1,
    turn,
    spin: 0,
    aim: turn,
    from: turn,
    over,
    up,
    head: false,
    stands: true,
    finger: -1,
    dialFinger: -1,
    dialX: 0,
    dialWent: 0,
    fingerX: 0,
    fingerY: 0,
    went: 0,
    since: 0,
    loose: false,
    flow: 0,
    falling: [],
    slide: 0,
    slides: 0,
    slid: 0,
    calm: 0,
    holds: 70,
    shell: kindOf(evening) === 'shell' ? newShell() : undefined,
    shook: 0,
    lid: 0,
    strews: -1,
    strewn: [],
    guests: 0,
    lean: 0,
    leanAim: 0,
    rubs: -1,
    night: kindOf(evening) === 'dark' && left > 0 ? 1 : 0,
    steps: false,
    valley: 25,
    dawn: left === 0 && evening > 0 ? 1 : 0,
    ran: left === 0 && evening > 0,
    done: left === 0,
    due: 0,
    rounds: 0,
    seconds: 0,
    kept: -9,
    events: [],
  };
}
