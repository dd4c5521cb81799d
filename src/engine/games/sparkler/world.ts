import { lerp, type Seeded } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { POT, WICK } from './looks';

export type Place = Room & {
  /** How large all of it is. */
  scale: number;
  /** The line between sky and lake, and where he stands on it. */
  shore: number;
  himX: number;
  /** The middle of the jetty's edge. */
  x: number;
  y: number;
};

export function placeSparkler(room: Room): Place {
  const { width, top, bottom } = room;
  const high = bottom - top;
  const scale = Math.min(width / 412, Math.max(0.8, high / 640));
  return { ...room, scale, shore: top + 0.56 * high, himX: 0.66 * width, x: width / 2, y: bottom - 62 * scale };
}

/** Seconds that a sparkler burns, that a line stands, and until he begins to write it. */
export const BURNS = 50;
export const STANDS = 3.2;
export const LATER = 4;
/** How small he is over there. */
export const SMALL = 0.26;
/** Points from one piece of a line to the next. */
export const APART = 6.5;
/** From the hand to the tip of a new one. */
export const REACH = 96;

/** A piece of light that stays in the air: where, which way, and when it was written. */
export type Piece = { x: number; y: number; turn: number; born: number; kind: number };
export type Spark = { x: number; y: number; vx: number; vy: number; age: number; lasts: number; star: boolean; size: number; turn: number };
export type Lantern = { x: number; y: number; glow: number; lit: boolean; gone: number; warm: number };

export type SparklerEvent =
  /** The tip reddens in the flame, catches, hisses on, has burned down, and a spark jumps to the next one. */
  | { what: 'smoulder' | 'catch' | 'leaps' }
  /** It fizzes on; how fast the hand is, from 0 to 1. */
  | { what: 'burns'; hard: number }
  | { what: 'lantern'; lit: number }
  /** Somebody has written, and let go. */
  | { what: 'written' }
  /** The butterfly of both hands sets off; a fish comes up, goes through the ring, and is back. */
  | { what: 'flies' | 'splash' | 'through' }
  /** He has rowed over, and has got his fire. */
  | { what: 'comes' }
  | { what: 'gives'; kept: Partial<Kept> }
  /** The candle is out; then his, too, and the lamp in the hut is lit. */
  | { what: 'pinched' }
  | { what: 'burnt' | 'night'; kept: Partial<Kept> };

/** `gave`: he has got his fire tonight. */
export type Kept = { burned: number; evening: number; over: boolean; day: string; gave: boolean };
export const FIRST: Kept = { burned: 0, evening: 0, over: false, day: '', gave: false };

/** Each evening something else comes over the lake: see `words.ts`. */
export const EVENINGS = ['first', 'lanterns', 'mist', 'turns', 'fish', 'guest'] as const;

export function kindOf(evening: number) {
  'worklet';
  return EVENINGS[evening % EVENINGS.length];
}

/** Seconds that a line hangs in mist. */
const HANGS = 60;

/** He writes, you write, he answers; after your third stroke it has wings. */
export type Turns = {
  his: number;
  mine: number;
  /** Where your stroke began, by the number of its first piece. */
  from: number;
  /** What he is going to write, and how far he is. */
  way: Piece[];
  at: number;
  wait: number;
  /** From 0 to 1 it is on its way over the lake; less than nothing before. */
  gone: number;
};

/** `t` goes from 0, out of the water, to 1, back into it. */
export type Fish = { x: number; y: number; water: number; side: number; t: number; size: number };

/** He comes in a boat: `way` is how near he is. */
export type Boat = { way: number; lit: boolean; warm: number; stays: number };

export type Lake = Seeded & {
  place: Place;
  evening: number;
  burned: number;
  finger: number;
  /** Whether the wire has come to the hand: on its way there it writes nothing. */
  writes: boolean;
  toX: number;
  toY: number;
  /** The hand's end of the wire, and how the wire leans from straight up. */
  x: number;
  y: number;
  vx: number;
  vy: number;
  lean: number;
  state: 'cold' | 'burning' | 'spent';
  heat: number;
  burn: number;
  /** The tip a moment ago: between the two lies what was written. */
  tipX: number;
  tipY: number;
  pieces: Piece[];
  written: number;
  sparks: Spark[];
  due: number;
  sparksDue: number;
  seconds: number;
  /** The last spark on its way to the next sparkler, from 0 to 1; none is -1. */
  leap: number;
  leapX: number;
  leapY: number;
  /** How bright his is, and where its tip was last. */
  his: number;
  hisX: number;
  hisY: number;
  lanterns: Lantern[];
  /** Seconds that a line stands tonight. */
  stands: number;
  turns: Turns;
  fishes: Fish[];
  rings: number;
  ringed: number;
  boat: Boat;
  /** Beside his light there is a smaller one. */
  child: boolean;
  /** Seconds since a finger was there. */
  idle: number;
  /** A hand that nobody sees, and where it goes: x and y by turns. */
  led: number[];
  leading: number;
  /** Somebody said good night: then no next one is lit. */
  ends: boolean;
  /** Seconds since the candle was put out. */
  dark: number;
  hut: number;
  said: boolean;
  events: SparklerEvent[];
};

export function newLake({ burned, evening, over }: Kept, place: Place, still = false): Lake {
  const kind = kindOf(evening);
  const [x, y] = [place.x + (POT.x + 10) * place.scale, place.y + POT.y * place.scale];
  return {
    seed: 7 + burned,
    place: { ...place, still: still || place.still },
    evening,
    burned,
    finger: -1,
    writes: false,
    toX: x,
    toY: y,
    x,
    y,
    vx: 0,
    vy: 0,
    lean: 0.2,
    state: over ? 'spent' : 'cold',
    heat: 0,
    burn: over ? 1 : 0,
    tipX: x,
    tipY: y - REACH,
    pieces: [],
    written: 0,
    sparks: [],
    due: 0,
    sparksDue: 0,
    seconds: 0,
    leap: -1,
    leapX: 0,
    leapY: 0,
    his: 0,
    hisX: 0,
    hisY: 0,
    lanterns:
      kind === 'lanterns'
        ? [0.19, 0.42, 0.62].map((at, i) => ({
            x: at * place.width,
            y: lerp(place.shore, place.y, [0.62, 0.4, 0.68][i]),
            glow: 0,
            lit: false,
            gone: 0,
            warm: 0,
          }))
        : [],
    stands: kind === 'mist' ? HANGS : kind === 'turns' ? 900 : STANDS,
    turns: { his: 0, mine: 0, from: 0, way: [], at: 0, wait: 0, gone: -1 },
    fishes: [],
    rings: 0,
    ringed: 0,
    boat: { way: 0, lit: false, warm: 0, stays: 0 },
    child: false,
    idle: 0,
    led: [],
    leading: 0,
    ends: over,
    dark: over ? 9 : 0,
    hut: over ? 1 : 0,
    said: over,
    events: [],
  };
}

/** The burning end: the wire gets no shorter, but what burns on it does. */
export function tipOf({ x, y, lean, burn, place }: Pick<Lake, 'x' | 'y' | 'lean' | 'burn' | 'place'>) {
  'worklet';
  const far = (REACH - 58 * burn) * place.scale;
  return { x: x + far * Math.sin(lean), y: y - far * Math.cos(lean) };
}

export function wickOf({ x, y, scale }: Place) {
  'worklet';
  return { x: x + WICK.x * scale, y: y + (WICK.y - 12) * scale };
}

/** Where he writes what stands at a place here, a little crooked. */
export function overThere({ himX, shore, width, scale }: Place, x: number, y: number, seconds: number) {
  'worklet';
  const [u, v] = [(x - width / 2) * SMALL, (y - shore) * SMALL];
  const tremble = Math.sin(0.09 * x + 3 * seconds) + Math.sin(0.07 * y + 1.7 * seconds);
  return { x: himX + 0.99 * u - 0.1 * v + 0.5 * tremble, y: shore - 26 * scale + 0.98 * v + 0.07 * u + 0.5 * tremble };
}
