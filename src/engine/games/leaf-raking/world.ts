import { hash01, type Seeded } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { strew } from './flight';
import { countOf, homeOf, type Kind, kindOf, LEAVES, lies, PUP_SEAT, type Spot, seedOf, spotIn, treeOf } from './gardens';
import { COLS, heightFor, liesFlat, measure, pile, ROWS } from './heap';
import { LAWN, LEAF } from './looks';

export const TINES = 11;
/** Where leaves hang in the shadow of the tree. */
export const CLUMPS: readonly Spot[] = [
  { x: -112, y: -112 },
  { x: -36, y: -128 },
  { x: 44, y: -118 },
  { x: 104, y: -84 },
  { x: 40, y: -44 },
  { x: -36, y: -42 },
  { x: -92, y: -18 },
];

export type Place = Room & { x: number; y: number; scale: number };
export type Phase = 'raking' | 'runs' | 'flies';

/** `lies` has a number for each leaf on the ground, from the place that `packed` gives it; `seen` a bit for each thing that was found. */
export const FIRST = { round: 0, lies: [] as number[], seen: 0, nuts: 0, herd: 0, day: '' };
export type Kept = typeof FIRST;

export type LeafEvent =
  | { what: 'rustle'; much: number; pace: number; wet: boolean }
  | { what: 'found'; thing: Thing; kept: Pick<Kept, 'seen'> }
  | { what: 'lies'; share: number; kept: Pick<Kept, 'lies'> }
  | { what: 'leaps'; wet: boolean; kept: Pick<Kept, 'round' | 'lies' | 'seen'> }
  | { what: 'shaken'; count: number }
  | { what: 'thrown'; speed: number }
  | { what: 'peeps'; wet: boolean }
  | { what: 'runs' | 'landed' | 'bounced' | 'breeze' | 'hang' | 'bare' | 'ball' | 'stroked' | 'fetched' | 'pup' | 'moves' | 'buried' };

export type Thing = 'chestnut' | 'glove';
type Find = Spot & { thing: Thing; turn: number; seen: boolean };
export type Does = 'sits' | 'lies' | 'runs' | 'leaps' | 'peeps' | 'trots';
export type Dog = Spot & { up: number; face: 1 | -1; does: Does };

export type World = Seeded & {
  place: Place;
  round: number;
  kind: Kind;
  /** Which tree has shed them; in the air they become those of the next garden. */
  tree: number;
  phase: Phase;
  since: number;
  time: number;
  rest: number;
  /** So many leaves lie there. */
  count: number;
  /** `fingerX` is where it is, `x` what the rake does for it. Without a touch in this visit nobody leaps. */
  hand: {
    id?: number;
    down: boolean;
    holds?: 'branch' | 'ball';
    x: number;
    y: number;
    fingerX: number;
    fingerY: number;
    away: number;
    played: boolean;
  };
  /** `turn` is where its handle points, `lift` is 0 on the ground, and with it is seen to come from `fromX`, `fromY` beside; its tines give way one by one. */
  rake: { x: number; y: number; fromX: number; fromY: number; vx: number; vy: number; turn: number; lift: number; bend: Float32Array };
  x: Float32Array;
  y: Float32Array;
  vx: Float32Array;
  vy: Float32Array;
  /** How high it lies in the heap, as a share of it, and in points; how high it flies. */
  layer: Float32Array;
  z: Float32Array;
  up: Float32Array;
  rises: Float32Array;
  turn: Float32Array;
  tumble: Float32Array;
  colour: Uint8Array;
  /** Where a leap carries them. */
  toX: Float32Array;
  toY: Float32Array;
  fromX: Float32Array;
  fromY: Float32Array;
  heights: Float32Array;
  blurred: Float32Array;
  /** Its middle, how high it is, and how many leaves lie in it, from 0 to 1. */
  heap: { x: number; y: number; high: number; share: number };
  /** `wag` grows with the heap; `errand` is what he is up to on his own, and `waits` for how long he has lain under the leaves. */
  dog: Dog & { wag: number; errand?: 'ball' | 'back' | 'home' | 'heap'; waits: number };
  pup: Dog & { since: number; leaps: number };
  ball: Spot & { vx: number; vy: number; there: boolean; seen: boolean; backX: number; backY: number; turn: number };
  /** The shadow of the tree: how many leaves hang in each of its clumps, and how far the one that is held is pulled. */
  crown: { hangs: number[]; clump: number; x: number; y: number; vx: number; vy: number; pulled: number };
  finds: Find[];
  /** How fast the water turns, and how far it has. */
  water: { spin: number; turned: number };
  /** How many steps there were: what need not be known in each is reckoned in some. */
  tick: number;
  /** What the rake may meet in this step. */
  near: Int16Array;
  /** Seconds in which things still settle. */
  stirred: number;
  /** Whether something lies elsewhere than was kept. */
  changed: boolean;
  events: LeafEvent[];
};

/** Four chestnuts in each garden with grass, and what somebody has lost there. */
export function findsOf(round: number, seen: number): Find[] {
  'worklet';
  const kind = kindOf(round);
  if (kind === 'pond' || kind === 'shadow') return [];
  const chance = { seed: seedOf(round) + 5 };
  const found: Find[] = [];
  const things: Thing[] = ['chestnut', 'chestnut', 'chestnut', 'chestnut'];
  if (kind === 'lawn' || kind === 'pup') things.push('glove');
  for (let n = 0; n < things.length; n++) {
    const { x, y } = spotIn(chance, kind, 20);
    found.push({ x, y, thing: things[n], turn: 6.3 * hash01(n + round), seen: (seen & (1 << n)) !== 0 });
  }
  return found;
}

/** Where the ball lies under the leaves of the second garden. */
export function ballOf(kind: Kind): World['ball'] {
  'worklet';
  return { x: 34, y: 62, vx: 0, vy: 0, there: kind === 'ball', seen: false, backX: 34, backY: 62, turn: 0.4 };
}

export function crownOf(kind: Kind, left: number): World['crown'] {
  'worklet';
  const hangs: number[] = [];
  for (let n = 0; n < CLUMPS.length; n++) {
    hangs.push(kind === 'shadow' ? Math.floor((left + n) / CLUMPS.length) : 0);
  }
  return { hangs, clump: -1, x: 0, y: 0, vx: 0, vy: 0, pulled: 0 };
}

export function hangingIn({ crown }: World) {
  'worklet';
  let sum = 0;
  for (const hangs of crown.hangs) sum += hangs;
  return sum;
}

const WIDE = 1000;
export const packed = (x: number, y: number) => {
  'worklet';
  return Math.round(x + 200) * WIDE + Math.round(y + 300);
};

/** A garden as it was left, or with all its leaves strewn about. */
export function openGarden({ round: known, lies: kept, seen }: Kept, place: Place): World {
  const round = Number.isInteger(known) && known > 0 ? known : 0;
  const kind = kindOf(round);
  const numbers = () => new Float32Array(LEAVES);
  const all = countOf(kind);
  const left = Array.isArray(kept) ? kept.filter((one) => Number.isInteger(one) && one > 0 && one < 400 * WIDE).slice(0, all) : [];
  // only under the tree that holds its leaves there may be fewer
  const fresh = kind !== 'shadow' && left.length < all;
  const count = fresh ? all : left.length;
  const home = homeOf(kind);
  const world: World = {
    seed: seedOf(round),
    place,
    round,
    kind,
    tree: treeOf(round),
    phase: 'raking',
    since: 0,
    time: 0,
    rest: 0,
    count,
    hand: { down: false, x: 0, y: 0, fingerX: 0, fingerY: 0, away: 0, played: false },
    rake: { x: -70, y: LAWN.height / 2 - 96, fromX: 0, fromY: 0, vx: 0, vy: 0, turn: 1.25, lift: 0, bend: new Float32Array(TINES) },
    x: numbers(),
    y: numbers(),
    vx: numbers(),
    vy: numbers(),
    layer: numbers(),
    z: numbers(),
    up: numbers(),
    rises: numbers(),
    turn: numbers(),
    tumble: numbers(),
    colour: new Uint8Array(LEAVES),
    toX: numbers(),
    toY: numbers(),
    fromX: numbers(),
    fromY: numbers(),
    heights: new Float32Array(COLS * ROWS),
    blurred: new Float32Array(COLS * ROWS),
    heap: { x: 0, y: 0, high: 0, share: 0 },
    dog: { ...home, up: 0, face: -1, does: kind === 'bed' ? 'lies' : 'sits', wag: 0, waits: 0 },
    pup: { ...PUP_SEAT, up: 0, face: -1, does: 'sits', since: 0, leaps: 0 },
    ball: ballOf(kind),
    crown: crownOf(kind, all - count),
    finds: findsOf(round, seen),
    water: { spin: 0, turned: 0 },
    tick: 0,
    near: new Int16Array(LEAVES),
    stirred: 1,
    changed: false,
    events: [],
  };
  strew(world, round);
  for (let i = 0; i < LEAVES; i++) {
    const [x, y] = fresh || i >= count ? [0, 900] : [Math.floor(left[i] / WIDE) - 200, (left[i] % WIDE) - 300];
    const there = lies(kind === 'pond', 0.97 * x, 0.97 * y);
    world.x[i] = there ? x : world.toX[i];
    world.y[i] = there ? y : world.toY[i];
    world.layer[i] = hash01(i + 0.7);
    world.turn[i] = 6.3 * hash01(i + 0.3);
    world.tumble[i] = liesFlat(i);
    world.colour[i] = Math.floor(LEAF.colours * hash01(i + 0.1));
  }
  pile(world);
  measure(world);
  for (let i = 0; i < count; i++) world.z[i] = heightFor(world, i);
  return world;
}

export function placeLeaves(room: Room): Place {
  const { width, height, top } = room;
  const [from, to] = [Math.max(top, 100), height - 90];
  const scale = Math.max(0.1, Math.min((width - 18) / LAWN.width, (to - from - 14) / LAWN.height, 2));
  return { ...room, x: width / 2, y: (from + to) / 2, scale };
}
