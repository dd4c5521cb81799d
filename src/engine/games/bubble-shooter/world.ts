import { type Ball, type Heap, newHeap } from '../../shared/balls/balls';
import type { Place } from './ceiling';
import type { Chandelier, Kind } from './chandeliers';

/** A bubble of the chandelier: how far it is from where it hangs, in points. */
export type Hung = {
  colour: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** It is a fifth smaller when it comes. */
  grown: number;
  /** Seconds until it bursts. */
  fuse: number;
  /** It rings, and gleams, from 1 down to 0. */
  rings: number;
};
/** One that has come down. `light` is for the end, when it hangs as a lamp. */
export type Fallen = Ball & { colour: number; to: number; light: number };
export type Pop = { x: number; y: number; size: number; colour: number; age: number; seed: number };
/** A large bubble of soap: it takes in what it meets, and carries it down. */
export type Soap = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  size: number;
  wobble: number;
  phase: 'blown' | 'rises' | 'sinks';
  load: { colour: number; x: number; y: number }[];
};

export type BubbleEvent =
  | { what: 'shot' | 'touch'; hard: number }
  | { what: 'burst' | 'chime'; colour: number; high: number }
  | { what: 'fell'; count: number }
  | { what: 'refuse' | 'swap' | 'blown' | 'taken' | 'soapburst' }
  | { what: 'bare' | 'stands' | 'comes' | 'clean' | 'mixes' }
  /** Three alike that light up, where one hangs them. */
  | { what: 'lights'; count: number }
  | { what: 'rests'; kept: Partial<Kept> };

/** When the lamps of the end hang, and can be looked at. */
export const LAMPS = 5.8;

export type World = {
  place: Place;
  hung: (Hung | undefined)[];
  flying?: { colour: number; x: number; y: number; vx: number; vy: number };
  pops: Pop[];
  heap: Heap<Fallen>;
  soap?: Soap;
  /** Those that come down from the rod after this one. */
  more: { hung: World['hung']; queue: number[] }[];
  /** Seconds until the next of them comes. */
  comes: number;
  /** The ball to be shot and those after it. */
  queue: number[];
  kind: Kind;
  /** In this round one blows soap instead of shooting. */
  blows: boolean;
  /** What lies on the ball that rolled away yesterday, from 1 to 0. */
  dust: number;
  /** Whether what hangs now was told to be kept. */
  told: boolean;
  /** Seconds since a ball flew or burst: what hangs may still swing. */
  steady: number;
  seed: number;
  finger?: { id: number; x: number; y: number; fromX: number; fromY: number; since: number; pace: number; moved: number };
  /** Where the ball looks, in radians from straight up; `sure` is how clearly the way is seen, from 0 to 1. */
  aim: { turn: number; sure: number };
  /** How the ball sits in its ring: it leans after the finger, and rolls back. */
  seat: { x: number; vx: number; y: number; vy: number };
  /** From 1 to 0 while two balls change places. */
  swap: number;
  /** A new ball rolls up, from 0 to 1. */
  loaded: number;
  /** Seconds since the ceiling became bare; less than nothing before. */
  bare: number;
  seconds: number;
  due: number;
  calm: number;
  events: BubbleEvent[];
};

export const FIRST = {
  /** How many chandeliers came before. */
  nth: 0,
  kind: 'glass' as Kind,
  /** By cell, from 0; less than 0 where nothing hangs. Nothing at all is a new one. */
  hanging: [] as number[],
  queue: [] as number[],
  /** How many more come down from the rod in this round. */
  more: 0,
  /** The colours of those that came down. */
  fallen: [] as number[],
  over: false,
  /** What somebody has hung, for the next time. */
  mine: [] as number[],
  most: 0,
  day: '',
};
export type Kept = typeof FIRST;

export const hungFrom = (hanging: readonly number[]): World['hung'] =>
  hanging.map((colour) => (colour < 0 ? undefined : { colour, x: 0, y: 0, vx: 0, vy: 0, grown: 1, fuse: -1, rings: 0 }));

const still = { vx: 0, vy: 0, turn: 0, spin: 0, colour: -1, to: 0, light: 0 };

export function newWorld(
  [{ kind, hanging, queue }, ...more]: Chandelier[],
  { fallen, over, nth }: Kept,
  dust: number,
  place: Place,
): World {
  const { stone, floor, width, radius } = place;
  const walls = [
    { nx: -1, ny: 0, far: -4 },
    { nx: 1, ny: 0, far: width - 4 },
    { nx: 0, ny: 1, far: floor },
  ];
  // They lie on the floor again, on both sides of the stone.
  const balls = fallen.map((colour, n): Fallen => {
    const [side, column, row] = [n % 2, Math.floor(n / 2) % 5, Math.floor(n / 10)];
    const x = 0.6 * radius * (1 + 2 * column + (row % 2));
    return { ...still, colour, x: side ? width - x : x, y: floor - 0.6 * radius * (1 + 1.75 * row), radius: 0.56 * radius };
  });
  return {
    place,
    kind,
    hung: hungFrom(hanging),
    more: more.map((one) => ({ hung: hungFrom(one.hanging), queue: [...one.queue] })),
    comes: 0,
    pops: [],
    heap: newHeap<Fallen>([{ ...stone, ...still }, ...balls], walls, { gravity: 900, bounce: 0.5, grip: 0.1 }),
    queue: [...queue],
    blows: kind === 'soap',
    dust,
    told: true,
    steady: 0,
    seed: nth + 3,
    aim: { turn: 0, sure: 0 },
    seat: { x: 0, vx: 0, y: 0, vy: 0 },
    swap: 0,
    loaded: 1,
    bare: over ? (kind === 'hang' ? LAMPS : 1.49) : -1,
    seconds: 0,
    due: 0,
    calm: 0,
    events: [],
  };
}
