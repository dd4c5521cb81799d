import { hash01 } from '@/kit/numbers/random';
import { beyond, type Place } from './places';
import { type GuestName, type Pool, poolAt } from './pools';
import { newWaves, type Waves } from './waves';

export type Leaf = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  turn: number;
  spin: number;
  size: number;
  kind: number;
  /** On its way down from the tree, on or under the water, in the lifted net, or heaped at the edge. */
  where: 'air' | 'water' | 'net' | 'heap';
  /** From 1, on the floor, to 0. */
  deep: number;
  /** Where it lies in the net, and how far it has flown to the heap or fallen from the tree; below 0, the seconds until it falls. */
  dx: number;
  dy: number;
  away: number;
};

/** A wet bee rides on a leaf, dries on the warm edge, and flies. `since` counts the seconds of each. */
export type Bee = { state: 'leaf' | 'net' | 'edge' | 'flying' | 'gone'; since: number; x: number; y: number; turn: number };

/** He sits on a leaf, and moves to another one when it goes; `leap` runs from 0 to 1. */
export type Frog = { leaf: number; x: number; y: number; fromX: number; fromY: number; leap: number; turn: number; ashore: boolean };

export type Ball = { x: number; y: number; vx: number; vy: number; turn: number };

export type PoolEvent =
  | { what: 'rush'; pace: number }
  | { what: 'drop' | 'dries' | 'flies' | 'croak' | 'lands' | 'wind' | 'stroke' | 'bump' | 'torn' | 'stands' }
  | { what: 'heap'; count: number }
  | { what: 'rises' | 'sunk' | 'left' | 'alights' }
  | { what: 'lift'; count: number; most: boolean; kept: Partial<Kept> }
  | { what: 'kept'; kept: Partial<Kept> }
  | { what: 'clear'; guest: GuestName; kept: Partial<Kept> };

/** Where a leaf floats in hundredths of the pool, and how deep, or -1 if it is yet to fall; nothing, if it is out. */
export type Lie = readonly [x: number, y: number, deep: number] | 0;
/** `most` leaves in one lift, in all pools. */
export const FIRST = { round: 0, lies: [] as Lie[], bee: true, clear: false, most: 0 };
export type Kept = typeof FIRST;

export type World = {
  place: Place;
  pool: Pool;
  still: boolean;
  waves: Waves;
  leaves: Leaf[];
  bee?: Bee;
  frog?: Frog;
  ball?: Ball;
  net: {
    id?: number;
    x: number;
    y: number;
    toX: number;
    toY: number;
    /** How far the ring is ahead of the finger: at first it comes to where one touches, then it makes room to see. */
    ahead: number;
    fingerX: number;
    fingerY: number;
    vx: number;
    vy: number;
    speed: number;
    /** 0 in the water, 1 above it. */
    high: number;
    down: boolean;
    /** It was so quick that it has pushed leaves away. */
    shoves: boolean;
    /** On its way through the air to a finger. */
    comes: boolean;
    waits: number;
    /** After a tap it stays in the water for so long. */
    scoops: number;
    drips: number;
  };
  most: number;
  /** What lies heaped from the pools before, and seconds since somebody ran a hand through it. */
  heaped: Leaf[];
  tossed: number;
  /** Seconds since the water is clear; below 0 it is not. */
  clear: number;
  /** Where the guest swims, in the pool. */
  guest: { x: number; y: number; turn: number; beat: number };
  idle: number;
  time: number;
  /** Seconds that are not lived yet. */
  owed: number;
  seed: number;
  events: PoolEvent[];
};

export const BEE_LEAF = 2;
const FROG_LEAF = 4;

const CLING = 7;
const ballAt = ({ pool }: Place) => [0.5 * pool.width, 0.36 * pool.height] as const;

function newLeaf(place: Place, pool: Pool, round: number, n: number): Leaf {
  const chance = (m: number) => hash01(m + 31.7 * round);
  const { width, height } = place.pool;
  let [x, y] = [width / 2, height / 2];
  for (let tries = 0; tries < 12; tries++) {
    x = 34 + (width - 68) * chance(3 * n + 1 + 0.37 * tries);
    y = 34 + (height - 68) * ((n + chance(3 * n + 2 + 0.53 * tries)) / pool.leaves);
    if (beyond(place, x, y) < -24) break;
  }
  // Where there is a ball, some have found it already.
  if (pool.ball && n < CLING) {
    const [ballX, ballY] = ballAt(place);
    [x, y] = [ballX + 42 * Math.cos((6.28 * n) / CLING), ballY + 42 * Math.sin((6.28 * n) / CLING)];
  }
  return {
    ...{ x, y, vx: 0, vy: 0, dx: 0, dy: 0, away: 0, spin: 0 },
    turn: 6.28 * chance(n + 0.3),
    size: 0.85 + 0.4 * chance(n + 0.6),
    kind: Math.floor(6 * chance(n + 0.9)),
    ...(n < (pool.falls ?? 0) ? { where: 'air', away: -2.4 * (n + 1) } : { where: 'water' }),
    deep: n >= pool.leaves - (pool.sunk ?? 0) ? 1 : 0,
  };
}

/** So many more lie in the heap with each pool, until it is as high as it may be. */
const [HEAPS, HIGHEST] = [5, 45];
const heapBefore = (place: Place, round: number) =>
  Array.from({ length: Math.min(HIGHEST, HEAPS * round) }, (_, n) => newLeaf(place, poolAt(round), 0.5, n));

const within = (value: unknown, most: number) => Math.min(most, Math.max(0, Number(value) || 0));

export function newWorld(kept: Kept, place: Place): World {
  const round = within(kept.round, 1e6);
  const pool = poolAt(round);
  const { width, height } = place.pool;
  const lies = Array.isArray(kept.lies) ? kept.lies : [];
  const leaves = Array.from({ length: pool.leaves }, (_, n): Leaf => {
    const leaf = newLeaf(place, pool, round, n);
    const lie = lies[n];
    if (kept.clear || lie === 0) return { ...leaf, where: 'heap', away: 1 };
    if (!Array.isArray(lie)) return leaf;
    if (leaf.where === 'air' && lie[2] === -1) return leaf;
    return {
      ...leaf,
      where: 'water',
      away: 0,
      x: (within(lie[0], 100) / 100) * width,
      y: (within(lie[1], 100) / 100) * height,
      deep: within(lie[2], 1),
    };
  });
  const { home } = place;
  const on = leaves[FROG_LEAF];
  const [ballX, ballY] = ballAt(place);
  return {
    place,
    pool,
    still: place.still,
    waves: newWaves(width, height),
    leaves,
    bee: pool.bee && kept.bee && leaves[BEE_LEAF].where === 'water' ? { state: 'leaf', since: 0, x: 0, y: 0, turn: 0.6 } : undefined,
    frog: pool.frog ? { leaf: FROG_LEAF, x: on.x, y: on.y, fromX: on.x, fromY: on.y, leap: 1, turn: 0, ashore: kept.clear } : undefined,
    ball: pool.ball ? { x: ballX, y: ballY, vx: 0, vy: 0, turn: 0 } : undefined,
    net: {
      ...home,
      ...{ toX: home.x, toY: home.y, ahead: 0, fingerX: 0, fingerY: 0, vx: 0, vy: 0, speed: 0, high: 1, drips: 0, scoops: 0, waits: 0 },
      ...{ down: false, comes: false, shoves: false },
    },
    most: within(kept.most, 99),
    heaped: heapBefore(place, round),
    tossed: 9,
    clear: kept.clear ? 12 : -1,
    guest: { x: width * 0.8, y: -60, turn: Math.PI, beat: 0 },
    ...{ idle: 0, time: 0, owed: 0 },
    seed: 5 + round,
    events: [],
  };
}

/** Where it goes on the next time. Leaves in the net count as lifted. */
export function keepPool({ leaves, place, bee, most }: World): Partial<Kept> {
  'worklet';
  const { width, height } = place.pool;
  const lies = leaves.map(
    ({ where, x, y, deep }): Lie =>
      where === 'air'
        ? [0, 0, -1]
        : where === 'water'
          ? [Math.round((100 * x) / width), Math.round((100 * y) / height), Math.round(deep)]
          : 0,
  );
  return { lies, bee: bee?.state === 'leaf', most };
}
