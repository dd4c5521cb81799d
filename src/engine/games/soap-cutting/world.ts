import { BAR, COLUMNS, type Curl, newHeights, soapLeft } from './bar';

export type SoapEvent =
  | { what: 'bite' | 'bump' | 'torn' | 'shelved' | 'stands' | 'free' | 'through' }
  /** So much soap is gone that what is inside can be pulled out, and somebody does. */
  | { what: 'loose' | 'pulled' }
  /** Pressed down, the knife has met what the soap hides. */
  | { what: 'inside' }
  | { what: 'crackle'; thick: number; speed: number }
  | { what: 'land'; size: number }
  /** A curl from end to end. */
  | { what: 'whole'; thick: number }
  | { what: 'changed'; kept: KeptSoap }
  /** In the middle of a stroke: a game may close then, but there is nothing to say about it yet. */
  | { what: 'changing'; now: KeptSoap };

/** `bar` counts them from 0; `curls` lie in the dish and `slits` go down into the bar, each as a row of numbers. Without heights the bar is whole. */
export type KeptSoap = { bar: number; heights: number[]; curls: number[][]; slits?: number[][]; finest?: { bar: number; curl: number[] } };

/** The thinnest whole curl so far, and the bar that it came from. It lies in front, and stays when that bar is done. */
export type Finest = { bar: number; curl: Curl };
export const HONOUR = { x: BAR.long / 2 + 6, y: -116 };

export const NEW_SOAP: KeptSoap = { bar: 0, heights: [], curls: [] };

export type Finger = {
  id: number;
  x: number;
  y: number;
  /** Where the next cut would begin. */
  from: number;
  speed: number;
  /** It came down over the bar at this height: from there it may press the knife into the soap. */
  above?: number;
  /** The furthest that it went with this cut. */
  far: number;
  /** After a cut that has ended the hand may go on; only on its way back it cuts again, as thick as before. */
  spent?: { way: -1 | 1; thick: number };
};

/** Where the bar stands in the window. */
export type Place = { x: number; y: number; scale: number };

export type Cut = {
  way: -1 | 1;
  /** Where the hand is. The knife follows as fast as the soap lets it. */
  to: number;
  level: number;
  thick: number;
  whole: boolean;
  strain: number;
  crackled: number;
  /** The hand has let go; the knife still arrives. */
  loose: boolean;
};

/** A cut straight down, the height that it reaches, and how far apart the halves have moved since it went through, from 0 to 1. */
export type Slit = { column: number; level: number; apart: number };

/** `arriving` a new bar comes; `freeing` the last soap falls away; `free` waits for a touch; `shelving` carries the thing to its place. */
export type Phase = 'arriving' | 'cutting' | 'freeing' | 'free' | 'shelving';

/** They lie in the dish until the bar is done. */
export type Crumb = { x: number; y: number; vx: number; vy: number; restY: number };

/** Places are in points from the lower left corner of the bar's front, up; times in seconds. */
export type Soap = {
  place: Place;
  bar: number;
  phase: Phase;
  /** Seconds since it began. */
  since: number;
  heights: number[];
  /** Pieces of the bar that look different now. */
  stale: boolean[];
  curls: Curl[];
  curl?: Curl;
  finest?: Finest;
  crumbs: Crumb[];
  /** How many were cut, so that no two fall alike. */
  cuts: number;
  knife: { x: number; y: number; lift: number; way: -1 | 1 };
  finger?: Finger;
  /** What the next cut takes off. It can be seen on the bar until the knife moves. */
  aim?: number;
  cut?: Cut;
  slits: Slit[];
  /** The one in which the knife is. */
  slit?: Slit;
  /** Seconds without a hand, and since somebody last tugged at what is inside. */
  idle: number;
  tugged: number;
  loose: boolean;
  /** Seconds since bubbles rose around what has come free. */
  bubbling: number;
  still: boolean;
  busy: boolean;
  events: SoapEvent[];
};

/** The bar is drawn in so many pieces: a knife changes only the one that it is in, and perhaps the next. */
export const PIECES = 11;
export const ARRIVE_SECONDS = 0.5;
export const FREE_SECONDS = 1.1;
export const SHELVE_SECONDS = 0.8;
export const BUBBLE_SECONDS = 5;
/** For so long it wriggles after a tug. */
export const TUGS = 0.6;
/** With so little soap left it can be pulled out. */
const LOOSE = 0.22;
/** The thing inside: half its width, and its top. */
export const THING = { reach: 50, top: 108, size: 112, middle: 54 };

/** How high the thing inside stands above a place. The knife rides over it. */
export function thingTop(x: number) {
  'worklet';
  const off = (x - BAR.long / 2 - 11) / THING.reach;
  return Math.abs(off) >= 1 ? 0 : THING.middle + (THING.top - THING.middle) * Math.sqrt(1 - off * off);
}

/** Whether a cut has gone down to the dish, or to what the soap hides. */
export function isThrough({ column, level }: Pick<Slit, 'column' | 'level'>) {
  'worklet';
  return level < thingTop(column * BAR.step) + 0.1; // kept levels are rounded
}

/** Where the knife waits: over an end of the bar, so far inside it. */
export const WAIT = { inside: 16, lift: 30 };

const round = (value: number) => {
  'worklet';
  return Math.round(10 * value) / 10;
};

const rowOf = ({ thick, way, first, last, level, x, y, turn, fall, flat }: Curl) => {
  'worklet';
  return [thick, way, first, last, level, x, fall?.restY ?? y, turn, flat ? 1 : 0].map(round);
};

const curlOf = ([thick, way, first, last, level, x, y, turn, flat]: number[]): Curl => ({
  thick,
  way: way < 0 ? -1 : 1,
  first,
  last,
  level,
  x,
  y,
  turn,
  flat: flat === 1,
});

export function keptSoap({ bar, phase, heights, curls, curl, slits, finest }: Soap): KeptSoap {
  'worklet';
  const best = finest && { bar: finest.bar, curl: rowOf({ ...finest.curl, ...HONOUR, fall: undefined }) };
  if (phase === 'shelving') return { bar: bar + 1, heights: [], curls: [], slits: [], finest: best };
  const cutting = curl && Math.abs(curl.last - curl.first) > 2 ? [{ ...curl, x: curl.last * BAR.step, y: -50 }] : [];
  return {
    bar,
    heights: heights.map(round),
    curls: [...curls, ...cutting].map(rowOf),
    slits: slits.map(({ column, level }) => [column, round(level)]),
    finest: best,
  };
}

export function newSoap({ bar, heights, curls, slits = [], finest }: KeptSoap, place: Place, still = false): Soap {
  const left = heights.length === COLUMNS + 1 ? [...heights] : newHeights();
  return {
    place,
    bar,
    phase: soapLeft(left) === 0 ? 'free' : 'cutting',
    since: 9,
    heights: left,
    stale: Array(PIECES).fill(true),
    curls: curls.map(curlOf),
    finest: finest && { bar: finest.bar, curl: curlOf(finest.curl) },
    slits: slits.map(([column, level]) => ({ column, level, apart: isThrough({ column, level }) ? 1 : 0 })),
    crumbs: [],
    cuts: curls.length,
    knife: { x: BAR.long - WAIT.inside, y: left[COLUMNS - 4], lift: WAIT.lift, way: -1 },
    idle: 0,
    tugged: TUGS,
    loose: soapLeft(left) <= LOOSE,
    bubbling: BUBBLE_SECONDS,
    still,
    busy: true,
    events: [],
  };
}

export function isLoose({ heights, phase }: Pick<Soap, 'heights' | 'phase'>) {
  'worklet';
  return phase === 'cutting' && soapLeft(heights) <= LOOSE;
}

export function changed(soap: Soap, going = false) {
  'worklet';
  const now = keptSoap(soap);
  soap.events.push(going ? { what: 'changing', now } : { what: 'changed', kept: now });
}
