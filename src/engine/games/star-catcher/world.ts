import type { Swing } from '@/kit/numbers/motion';
import { hash01 } from '@/kit/numbers/random';
import { type Ball, type Heap, newHeap } from '../../shared/balls/balls';
import { RIM } from './looks';
import { type Drop, type Kind, kindOf, nightOf } from './night';
import { groundAt, type Place } from './place';

/** So many stars are seen in the basket; older ones lie below. */
export const SEEN = 13;
const FLOWERS = 15;
/** Seconds after which all have their place in the sky. */
export const RISEN = 8;

export type Star = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** How fast it falls in the end. */
  speed: number;
  size: number;
  note: number;
  seed: number;
  age: number;
  /** How far from the middle of the cloud it lies on it, and whether it does. */
  lies: boolean;
  aside: number;
  last: boolean;
  /** It comes to the basket, wherever that is. */
  homes: boolean;
  /** Which way it flies across the sky, how often it has turned back, and how long the basket ran along beneath it. */
  flies: number;
  turns: number;
  charm: number;
};
export type Caught = Ball & { size: number; note: number; seed: number };
/** On its way back into the sky, or there; `bright` while it sounds. */
export type Rising = {
  x: number;
  y: number;
  toX: number;
  toY: number;
  age: number;
  size: number;
  seed: number;
  note: number;
  bright: number;
};
export type Flower = { x: number; y: number; size: number; lit: number; wants: number; seed: number };
export type Cloud = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  homeX: number;
  homeY: number;
  wide: number;
  finger: number;
  atX: number;
  atY: number;
  dip: Swing;
};
/** The horn of the moon, and the basket that hangs from it. */
export type Moon = { x: number; y: number; long: number; angle: number; speed: number; pushed: boolean };
type Hand = { finger: number; x: number; fromX: number; off: number };

/** Where the game goes on: `missed` are the flowers that opened, `large` whether the large star is in. */
export type Kept = {
  seed: number;
  night: number;
  notes: number[];
  missed: number[];
  row: number;
  large: boolean;
  phase: 'falls' | 'full' | 'sky';
  /** The day on which the last tune went up, and its notes, if they still hang there. */
  day: string;
  tune: number[];
};
export const FIRST: Kept = { seed: 4, night: 0, notes: [], missed: [], row: 0, large: false, phase: 'falls', day: '', tune: [] };

/** `high` is the step on the scale, `row` how many were caught without a miss. */
export type StarEvent = {
  what:
    | 'caught'
    | 'missed'
    | 'rim'
    | 'hops'
    | 'cloud'
    | 'slips'
    | 'flies'
    | 'charm'
    | 'falls'
    | 'wish'
    | 'last'
    | 'rises'
    | 'sky'
    | 'tune'
    | 'rings'
    | 'waits';
  high: number;
  row: number;
  kept?: Partial<Kept>;
};

export type World = {
  place: Place;
  kind: Kind;
  drops: readonly Drop[];
  next: number;
  seconds: number;
  /** The time of the night, which waits for those who are away. */
  clock: number;
  /** How far the evening has gone, from 0 to 1. */
  late: number;
  /** For so long no hand was there, and nothing was caught. */
  idle: number;
  /** Somebody calls the stars one by one, without a finger. */
  calls: boolean;
  left: number;
  stars: Star[];
  /** `y` is the height of its foot, `turn` how it hangs. */
  basket: { x: number; y: number; vx: number; turn: number; lean: Swing; dip: Swing; glow: number; hopped: number };
  heap: Heap<Caught>;
  notes: number[];
  missed: number[];
  large: boolean;
  row: number;
  hand?: Hand;
  flowers: Flower[];
  cloud?: Cloud;
  moon?: Moon;
  /** The last star is in: now the basket can be tipped. */
  full: boolean;
  tip: Swing;
  /** Somebody tips it without a finger. */
  tips: boolean;
  pours: number;
  poured: number;
  rising: Rising[];
  /** How long they stand in the sky, and how many have sounded. */
  stands: number;
  sung: number;
  events: StarEvent[];
};

/** Where a star stands in the sky: from left to right as it was heard, high notes above. The large one is the first. */
export function skyPlace({ width, top, ground, radius }: Place, notes: readonly number[], n: number) {
  'worklet';
  const high = ground - 2 * radius - top;
  if (n === 0) return { x: width / 2, y: top + 0.14 * high };
  const all = notes.length;
  const rows = Math.ceil(all / 12);
  const row = Math.floor((n - 1) / 12);
  const inRow = Math.min(12, all - 12 * row);
  return {
    x: width * (0.09 + (0.82 * (((n - 1) % 12) + 0.5)) / Math.max(4, inRow)),
    y: top + high * (0.3 + (0.58 * (row + 0.5)) / rows) - 0.011 * high * (notes[n - 1] - 4),
  };
}

const ballOf = (place: Place, n: number, note: number, size: number): Caught => ({
  x: (((n * 7) % 5) - 2) * 0.26 * place.radius,
  y: -place.radius * (0.5 + 0.1 * n),
  radius: 0.215 * place.radius * (size > 1 ? 2.1 : 1),
  vx: 0,
  vy: 0,
  turn: 6 * hash01(n),
  spin: 0,
  size,
  note,
  seed: hash01(n + 9),
});

export function newWorld(kept: Kept, place: Place): World {
  const { night, seed, notes, missed, large, phase, tune, row } = kept;
  const { width, top, bottom, radius } = place;
  const high = bottom - top;
  const kind = kindOf(night);
  const drops = nightOf(seed, night, tune);
  const wall = (side: number) => {
    const long = Math.hypot(1, 0.2);
    return { nx: side / long, ny: 0.2 / long, far: (0.8 * radius) / long + (0.2 * RIM.floor * radius) / long };
  };
  const full = phase !== 'falls';
  const sky = phase === 'sky';
  // those that were in the air come once more
  const next = full ? drops.length : Math.min(drops.length - 1, notes.length + missed.length + (large ? 1 : 0));
  const clock = full ? drops[drops.length - 1].at : next ? drops[next].at - 0.8 : 0;
  const balls = sky ? [] : notes.slice(large ? 2 - SEEN : 1 - SEEN).map((note, n) => ballOf(place, n, note, 1));
  if (large && !sky) balls.push(ballOf(place, balls.length, 0, kind === 'lamp' ? 1.8 : 2.2));
  const moon =
    kind === 'moon'
      ? { x: width / 2, y: top + 0.17 * high, long: place.ground - 1.1 * radius - top - 0.17 * high, angle: 0, speed: 0, pushed: false }
      : undefined;
  const flowers = Array.from({ length: FLOWERS }, (_, n) => {
    const x = width * ((n + 0.2 + 0.6 * hash01(n + 3)) / FLOWERS);
    const lit = missed.includes(n) ? 1 : 0;
    return {
      x,
      y: groundAt(place, x) - radius * (0.06 + 0.4 * hash01(n + 40)),
      size: 0.7 + 0.5 * hash01(n + 70),
      lit,
      wants: lit,
      seed: hash01(n),
    };
  });
  return {
    place,
    kind,
    drops,
    next,
    seconds: 0,
    clock,
    late: clock / drops[drops.length - 1].at,
    idle: 0,
    calls: false,
    left: 0,
    stars: [],
    basket: {
      x: width / 2,
      y: moon ? moon.y + moon.long : place.ground,
      vx: 0,
      turn: 0,
      lean: { at: 0, speed: 0 },
      dip: { at: 0, speed: 0 },
      glow: 0,
      hopped: 9,
    },
    heap: newHeap<Caught>(balls, [wall(-1), wall(1), { nx: 0, ny: 1, far: RIM.floor * radius }], { gravity: 520, grip: 0.3, bounce: 0.34 }),
    notes: [...notes],
    missed: [...missed],
    large,
    row,
    flowers,
    cloud:
      kind === 'cloud' || kind === 'both'
        ? {
            x: 0.46 * width,
            y: top + 0.34 * high,
            vx: 0,
            vy: 0,
            homeX: 0.46 * width,
            homeY: top + 0.34 * high,
            wide: 1.55 * radius,
            finger: -1,
            atX: 0,
            atY: 0,
            dip: { at: 0, speed: 0 },
          }
        : undefined,
    moon,
    full,
    tip: { at: 0, speed: 0 },
    tips: false,
    pours: 0,
    poured: sky ? notes.length + 1 : 0,
    rising: sky
      ? [0, ...notes].map((note, n) => {
          const { x, y } = skyPlace(place, notes, n);
          return { x, y, toX: x, toY: y, age: 99, size: n ? 1 : 2.2, seed: hash01(n + 11), note, bright: 0 };
        })
      : [],
    stands: sky ? 99 : 0,
    sung: sky ? notes.length + 1 : 0,
    events: [],
  };
}
