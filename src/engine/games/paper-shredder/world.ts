import type { SkImage } from '@shopify/react-native-skia';
import type { Busy, Room } from '../../shared/stage/room';

/** All in points from the middle of the slot, y down. */
export const SHEET = { wide: 224, high: 268 };
export const STRIPS = 16;
/** Where the strips come out, and the inside of the box. */
export const BOX = { top: 94, floor: 262, half: 106 };
/** Between two knots of a strip. */
export const KNOT = 14;
export const KNOTS = 21;
export const FULL = 7;
/** So much higher the strips lie with each sheet. */
export const LAYER = 19;
/** The head can be pressed down so far. */
export const TRAVEL = 104;
/** The sheet stands so far in the slot, and so far above it while one writes on it. */
export const STANDS = 5;
export const LIFTED = -14;

export type Place = { x: number; y: number; scale: number };

/** The slot is in the middle: the sheet above it, the box below. */
export function placeShredder({ width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>): Place {
  const free = bottom - top;
  const scale = Math.min(width / 412, free / 640, 1.6);
  return { x: width / 2, y: top + free / 2 - 36 * scale, scale };
}

export const busyOn = ({ y, scale }: Place): Busy => ({ top: y - 290 * scale, bottom: y + 340 * scale });

/** How many sheets lie in the box, and how many boxes have become new paper. Of the words nothing is ever kept. */
export const FIRST = { sheets: 0, boxes: 0 };
export type Kept = typeof FIRST;

export type ShredderEvent =
  | {
      what:
        | 'tapped'
        | 'aside'
        | 'pushed'
        | 'grip'
        | 'free'
        | 'chokes'
        | 'askew'
        | 'spits'
        | 'tight'
        | 'coughs'
        | 'dark'
        | 'through'
        | 'pressed'
        | 'new';
    }
  | { what: 'stroke'; line: Point[] }
  | { what: 'runs'; pace: number; strain: number }
  | { what: 'mouse'; does: Mouse['does'] }
  | { what: 'kept'; kept: Kept };

export type Point = { x: number; y: number };

/** She lives in the strips. `x` is a place on the floor of the box, `since` says for how long she has been at it. */
export type Mouse = { does: 'away' | 'peeks' | 'tugs' | 'sleeps' | 'leaves' | 'watches' | 'goes'; x: number; since: number };

export type Hand = {
  id: number;
  x: number;
  y: number;
  on: 'sheet' | 'head' | 'pen';
  fromX: number;
  fromY: number;
  since: number;
  far: number;
};

export type World = {
  place: Place;
  still: boolean;
  seed: number;
  /** Of a step that is not full yet, in seconds. */
  over: number;
  /** The sheet with its words: nothing else has them. Without one it is blank. */
  page: SkImage | null;
  /** Whether somebody writes on it, and what the finger has scrawled since. */
  writing: boolean;
  ink: Point[][];
  /** How much of the sheet is below the slot, how much of it has been cut, and whether the rollers hold it. */
  down: number;
  cut: number;
  gripped: boolean;
  /** Points a second. Its sound follows this: it sinks while the motor strains. */
  motor: number;
  strain: number;
  /** Whether it has choked on this sheet, or has had other trouble: not yet, still, or over; and how often it was pushed at all the same. */
  choked: 'no' | 'yes' | 'over';
  pushes: number;
  /** For how many seconds a sheet that went in askew has been straight. */
  straight: number;
  hand?: Hand;
  /** Nobody holds it any more, or ever did: the sheet goes in, or the head goes down, by itself. */
  alone: boolean;
  /** Somebody has tapped where the next sheet will stand. */
  asked: boolean;
  /** Pushed faster than it goes in, the sheet arches. */
  bow: number;
  lean: number;
  leanPace: number;
  /** The knots of each strip, the one that came out first first. */
  x: number[];
  y: number[];
  lastX: number[];
  lastY: number[];
  knots: number;
  /** Seconds since the last strip came free. */
  loose: number;
  /** How many sheets lie in the box, and how far they are in view: the newest sinks in. */
  sheets: number;
  pile: number;
  boxes: number;
  /** The head, from 0, up, to 1, down. */
  press: number;
  /** Seconds of the pressing that turns all strips to paper; 0 is none. */
  making: number;
  mouse: Mouse;
  time: number;
  idle: number;
  /** Seconds until the motor is heard again. */
  hush: number;
  events: ShredderEvent[];
};

/** In the first box, and in later ones, turn about. */
const TRICKS = [
  ['none', 'askew', 'none', 'chokes', 'spits', 'dark'],
  ['snatches', 'none', 'spits', 'dark', 'askew', 'chokes'],
  ['askew', 'snatches', 'chokes', 'none', 'dark', 'spits'],
] as const;

/**
 * What happens with a sheet, so that the hand has something else to do: the rollers draw it in askew, choke on it, spit it out, snatch
 * it, or have no current; and the last one has to be pushed into a box that is nearly full.
 */
export function trickOf({ sheets, boxes }: Kept) {
  'worklet';
  if (sheets >= FULL - 1) return 'tight';
  return TRICKS[boxes === 0 ? 0 : 1 + ((boxes - 1) % 2)][sheets];
}

/** How high the strips lie in the box. */
export const heapOf = ({ pile, press }: Pick<World, 'pile' | 'press'>) => {
  'worklet';
  return Math.min(BOX.floor - BOX.top - 14, LAYER * pile + (pile > 0 ? 8 : 0)) * (1 - 0.72 * press);
};

export const isFull = ({ sheets, making }: Pick<World, 'sheets' | 'making'>) => {
  'worklet';
  return sheets >= FULL && making === 0;
};

export function newWorld({ sheets: there, boxes }: Kept, place: Place, still: boolean): World {
  // a box that was left when more went into it is full
  const sheets = Math.min(FULL, there);
  const room = () => new Array<number>(STRIPS * KNOTS).fill(0);
  const full = sheets >= FULL;
  return {
    place,
    still,
    seed: 7 + sheets,
    over: 0,
    page: null,
    writing: false,
    ink: [],
    down: full ? SHEET.high : STANDS,
    cut: 0,
    gripped: false,
    motor: 0,
    strain: 0,
    choked: 'no',
    pushes: 0,
    straight: 0,
    alone: false,
    asked: false,
    bow: 0,
    lean: 0,
    leanPace: 0,
    x: room(),
    y: room(),
    lastX: room(),
    lastY: room(),
    knots: 0,
    loose: -1,
    sheets: Math.min(FULL, sheets),
    pile: Math.min(FULL, sheets),
    boxes,
    press: 0,
    making: 0,
    mouse: { does: sheets > 2 ? 'sleeps' : 'away', x: 62, since: 9 },
    time: 0,
    idle: 0,
    hush: 0,
    events: [],
  };
}
