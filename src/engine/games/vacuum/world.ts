import { clamp, hash01, rng, type Seeded } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { type Carpet, newCarpet } from './carpet';
import { openPile, type Pile, pruneLanes, roundLanes, type Seen } from './lanes';
import { CARPET, FEET } from './looks';

export const HALF = { width: CARPET.width / 2, height: CARPET.height / 2 };

/** Kinds of bits: five of biscuits, then what else lies about. Her hair clings: the first stroke only rolls it up. */
export const [THREAD, HAIR, TUFT, EARTH, LEAF] = [5, 6, 7, 8, 9];
export const KINDS = 10;

/** A bit on the carpet; `high` is how far above it. `rolled` is the way in which a tuft was rolled up. */
export type Crumb = {
  x: number;
  y: number;
  high: number;
  vx: number;
  vy: number;
  up: number;
  kind: number;
  turn: number;
  size: number;
  rolled: number;
};

/** What was left lying about, and what she wants. */
export type Toy = {
  kind: 'sock' | 'wool';
  x: number;
  y: number;
  vx: number;
  vy: number;
  turn: number;
  rolled: number;
  at: 'carpet' | 'mouth' | 'paw' | 'gone';
};

export type Kept = {
  day: number;
  phase: 'cleaning' | 'asleep';
  lanes: number[];
  /** Of the day before, as far as feet have left them, and where she slept then. */
  before: number[];
  bed: number[];
  /** Where she sleeps now. */
  sleeps: number[];
  /** Four numbers for each crumb; nothing on a new day. */
  crumbs: number[] | null;
  /** Where it stands, and its dents. */
  chair: number[];
  /** Where it lies, and whether she has it. */
  toy: number[];
};
export const FIRST: Kept = { day: 0, phase: 'cleaning', lanes: [], before: [], bed: [], sleeps: [], crumbs: null, chair: [], toy: [] };

export type CarpetEvent =
  | { what: 'hum'; purr: number; load: number }
  | {
      what: 'crumb' | 'hair' | 'bump' | 'turned' | 'stuck' | 'freed' | 'rolls' | 'touched' | 'took' | 'step' | 'purr' | 'shy';
      strength: number;
      kind?: number;
    }
  | { what: 'clean'; seen: Seen; toy?: Toy['kind']; carried: boolean; sealed: boolean }
  | { what: 'asleep' }
  | { what: 'left'; crumbs: number }
  | { what: 'keep'; save: Partial<Kept>; seen: boolean };

export type Place = { x: number; y: number; scale: number; still: boolean };

export type World = Seeded & {
  place: Place;
  day: number;
  time: number;
  since: number;
  phase: 'cleaning' | 'cat';
  hand: { id: number; down: boolean; x: number; y: number; idle: number; moved: number };
  /** A lane that it runs by itself, for those who do not see it. */
  runs: { x: number; way: number; there: boolean } | undefined;
  /**
   * The middle of its mouth, and where it heads: 0 is away from you. `aimX` and `aimY` are where the hand has lately gone; `tips` is 1
   * while it is carried over to the side, and `lift` follows that. A straight lane keeps to `dock`, and begins at `fromY` once
   * it has closed up. `carried` is how much further the hand may carry it to the side; then it `swings` round into the hand's line.
   */
  head: {
    x: number;
    y: number;
    turn: number;
    way: number;
    speed: number;
    purr: number;
    on: number;
    aimX: number;
    aimY: number;
    fresh: boolean;
    dock: number;
    docks: boolean;
    fromY: number;
    tips: number;
    carried: number;
    swings: boolean;
    lift: number;
    /** How far it is still seen from where it is carried to. */
    lagX: number;
    lagY: number;
    /** How far it keeps to the side of the hand's own lane. */
    beside: number;
  };
  pile: Pile;
  crumbs: Crumb[];
  /** The last that were taken in, whirling in the cup: seconds, and their kinds. */
  cup: { kind: number; age: number }[];
  chair?: { x: number; y: number; vx: number; vy: number; stood: boolean; dents: { x: number; y: number }[] };
  toy?: Toy;
  /** Hers, at the edge on `side`; `out` is how far it reaches in. */
  paw: { side: number; y: number; out: number; taps: number };
  cat: { side: number; x: number; y: number; toX: number; gone: number; frame: number; stepped: number; breath: number; purrs: number };
  seen: Seen | undefined;
  sealed: boolean;
  asleep: boolean;
  /** Where the pile was never stroked, once the hand rests. */
  bare: { x: number; y: number }[];
  untold: number;
  unkept: number;
  /** How it is seen: pictures of the thread that draws. */
  carpet: Carpet;
  events: CarpetEvent[];
};

type Day = { chair: boolean; mess: 'biscuits' | 'earth'; toy?: Toy['kind'] };
const DAYS: readonly Day[] = [
  { chair: true, mess: 'biscuits' },
  { chair: false, mess: 'biscuits', toy: 'sock' },
  { chair: true, mess: 'earth', toy: 'wool' },
];
export const dayOf = (day: number): Day =>
  DAYS[day] ?? {
    chair: hash01(day) < 0.6,
    mess: hash01(day + 0.5) < 0.5 ? 'earth' : 'biscuits',
    toy: day % 2 ? 'wool' : 'sock',
  };

export const CARDS = ['lanes', 'rays', 'diamonds', 'chessboard'] as const;
export const cardOf = (day: number) => {
  'worklet';
  return CARDS[day % CARDS.length];
};

const crumbOf = (x: number, y: number, kind: number, size: number, turn: number): Crumb => {
  'worklet';
  return { x, y, high: 0, vx: 0, vy: 0, up: 0, kind, turn, size, rolled: 0 };
};

export function dropCrumb(crumbs: Crumb[], x: number, y: number, kind: number, size: number, turn: number) {
  'worklet';
  crumbs.push(crumbOf(clamp(x, 10 - HALF.width, HALF.width - 10), clamp(y, 10 - HALF.height, HALF.height - 10), kind, size, turn));
}

/** So many bits lie about in the morning. */
export const MOST = 110;
/** When so few are left, they call. */
export const FEW = 20;

function messOf(day: number, bed: readonly number[]) {
  const draw = rng(day + 1);
  const { mess } = dayOf(day);
  const crumbs: Crumb[] = [];
  const [bedX = 0, bedY = 26] = bed;
  // she has slept here, and one sees it
  for (let i = 0; day > 0 && i < 26; i++) {
    const [far, way] = [46 * Math.sqrt(draw()), 6.28 * draw()];
    dropCrumb(crumbs, bedX + far * Math.cos(way), bedY - 16 + 0.7 * far * Math.sin(way), HAIR, 0.8 + 0.5 * draw(), 6.28 * draw());
  }
  // a plant fell over; or somebody had a biscuit here, and there
  const spots = mess === 'earth' ? [[-96, -190]] : Array.from({ length: day ? 3 : 5 }, () => [(draw() - 0.5) * 270, (draw() - 0.5) * 400]);
  for (let i = 0; crumbs.length < MOST; i++) {
    const far = mess === 'earth' ? 190 * draw() ** 1.7 : i % 6 ? 4 + 66 * draw() ** 1.5 : 400 * draw();
    const way = 2 * Math.PI * draw();
    const x = spots[i % spots.length][0] + far * Math.cos(way);
    const y = spots[i % spots.length][1] + far * Math.sin(way);
    const kind = mess === 'earth' ? (draw() < 0.13 ? LEAF : EARTH) : Math.floor(5 * draw() ** 1.3);
    const [turn, size] = [6.28 * draw(), 0.6 + 0.7 * draw() ** 2];
    if (Math.abs(x) > HALF.width - 12 || y < 12 - HALF.height || y > HALF.height - 110) continue;
    crumbs.push(crumbOf(x, y, kind, size, turn));
  }
  return crumbs;
}

const numbers = (list: unknown, least: number): number[] | undefined =>
  Array.isArray(list) && list.length >= least && list.every((one) => Number.isFinite(one) && Math.abs(one) < 1000) ? list : undefined;

export const PER_CRUMB = 4;
function crumbsFrom(list: readonly number[]) {
  const crumbs: Crumb[] = [];
  for (let at = 0; at + PER_CRUMB <= list.length; at += PER_CRUMB) {
    const [x, y, kind, size] = list.slice(at, at + PER_CRUMB);
    const rolled = kind >= 100 ? 1 : kind < 0 ? -1 : 0;
    const own = kind >= 100 ? kind - 100 : kind < 0 ? -kind : kind;
    if (own < KINDS) crumbs.push({ ...crumbOf(x, y, own, clamp(size, 0.4, 2), 6.28 * hash01(x + 7 * y)), rolled });
  }
  return crumbs;
}

export const laneX = (lane: number) => {
  'worklet';
  return (lane - 1.5) * 85;
};

export function newWorld(kept: Kept, place: Place): World {
  const day = Number.isInteger(kept.day) && kept.day >= 0 ? kept.day : 0;
  const draw = rng(day + 41);
  const plan = dayOf(day);
  const side = day % 2 ? -1 : 1;
  const chairAt = numbers(kept.chair, 2);
  const toyAt = numbers(kept.toy, 3);
  const crumbs = numbers(kept.crumbs, 0);
  const home: [number, number] = [-70 + 140 * draw(), -150 + 90 * draw()];
  const [chairX, chairY] = chairAt ?? home;
  const dents = (chairAt ?? []).slice(2);
  const [toyX, toyY, taken] = toyAt ?? [-side * (50 + 40 * draw()), -60 + 100 * draw(), 0];
  const world: World = {
    seed: day + 1,
    place,
    day,
    time: 0,
    since: 0,
    phase: 'cleaning',
    hand: { id: 0, down: false, x: 0, y: 0, idle: 0, moved: 9 },
    head: {
      x: 84,
      y: HALF.height - 74,
      turn: -0.12,
      way: 1,
      speed: 0,
      purr: 0,
      on: 0,
      aimX: 0,
      aimY: 0,
      fresh: true,
      dock: 84,
      docks: false,
      fromY: 0,
      tips: 0,
      carried: 0,
      swings: false,
      lift: 0,
      lagX: 0,
      lagY: 0,
      beside: 0,
    },
    pile: openPile(numbers(kept.lanes, 0) ?? []),
    crumbs: crumbs ? crumbsFrom(crumbs) : messOf(day, numbers(kept.bed, 2) ?? []),
    cup: [],
    chair: plan.chair
      ? {
          x: chairX,
          y: chairY,
          vx: 0,
          vy: 0,
          stood: !chairAt,
          dents: dents.length % 2 ? [] : dents.flatMap((x, i) => (i % 2 ? [] : [{ x, y: dents[i + 1] }])),
        }
      : undefined,
    toy: plan.toy && { kind: plan.toy, x: toyX, y: toyY, vx: 0, vy: 0, turn: 0.3, rolled: 0, at: taken ? 'gone' : 'carpet' },
    paw: { side, y: toyY, out: 0, taps: 0 },
    cat: { side, x: 0, y: 0, toX: 0, gone: 0, frame: 0, stepped: 0, breath: 0, purrs: 0 },
    // what the day before left of these has to go
    runs: undefined,
    seen: undefined,
    sealed: false,
    asleep: false,
    bare: [],
    untold: 0,
    unkept: 0,
    carpet: newCarpet(),
    events: [],
  };
  if (world.chair && chairAt) {
    for (const { x, y } of world.chair.dents) world.pile.marks.push({ what: 'dent', x, y, turn: 0, long: 0, way: 0 });
  }
  return world;
}

/** `seen` is for what changes words. */
export function keepCarpet(world: World, seen: boolean) {
  'worklet';
  const { pile, chair, toy, phase } = world;
  pruneLanes(pile);
  const crumbs: number[] = [];
  for (const { x, y, kind, size, rolled } of world.crumbs)
    crumbs.push(Math.round(x), Math.round(y), rolled > 0 ? 100 + kind : rolled < 0 ? -kind : kind, Math.round(10 * size) / 10);
  const stands: number[] = [];
  if (chair && !chair.stood) {
    stands.push(Math.round(chair.x), Math.round(chair.y));
    for (const { x, y } of chair.dents) stands.push(Math.round(x), Math.round(y));
  }
  const lies = toy ? [Math.round(toy.x), Math.round(toy.y), toy.at === 'paw' || toy.at === 'gone' ? 1 : 0] : [];
  const save: Partial<Kept> = {
    phase: phase === 'cat' ? 'asleep' : 'cleaning',
    lanes: roundLanes(pile.lanes),
    crumbs,
    chair: stands,
    toy: lies,
  };
  if (phase === 'cat') save.sleeps = [Math.round(world.cat.toX), Math.round(world.cat.y)];
  world.unkept = 0;
  world.events.push({ what: 'keep', save, seen });
}

/** The chair leaves dents where it stood. */
export function pullOut({ chair, pile }: World) {
  'worklet';
  if (!chair?.stood) return;
  chair.stood = false;
  for (const [fx, fy] of FEET) {
    pile.marks.push({ what: 'dent', x: chair.x + fx, y: chair.y + fy, turn: 0, long: 0, way: 0 });
    chair.dents.push({ x: chair.x + fx, y: chair.y + fy });
  }
}

/** The carpet is as large as the window allows; below it one sees the floor, over which the handle hangs. */
export function placeCarpet({ width, height, top, still }: Room): Place {
  const scale = Math.min((width - 28) / CARPET.width, (height - top - 14 - 0.085 * height) / CARPET.height, 1.9);
  const spare = height - top - CARPET.height * scale - 0.085 * height;
  return { x: width / 2, y: top + 0.3 * Math.min(spare, 90) + (CARPET.height / 2) * scale, scale, still };
}
