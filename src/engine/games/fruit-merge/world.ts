import { rand } from '@/kit/numbers/random';
import { type Heap, isCalm, newHeap } from '../../shared/balls/balls';
import { type Place, WALLS } from './bowl';
import { type Fruit, kilosOf, newFruit, PUMPKIN } from './fruits';
import { boil, JARS, type Jar, orderFor } from './jars';

/** What the game goes on with. */
export type Kept = {
  /** Kind, place and turn of each fruit in the bowl. */
  fruits: number[][];
  /** Whether they lay still. */
  calm: boolean;
  hand: number;
  next: number;
  seed: number;
  /** How many fruits were let go over this bowl. */
  drops: number;
  /** Pots of pumpkin soup: they belong to the bowl, and are weighed with it. */
  pots: number;
  full: boolean;
  /** The heaviest bowl, in kilos. */
  best: number;
  /** How many bowls became full. */
  bowls: number;
  /** The largest kind that was ever grown. */
  grown: number;
  /** How many there were in this bowl of the kind that is ordered. */
  made: number;
  jars: Jar[];
};

export const EMPTY: Kept = {
  fruits: [],
  calm: false,
  hand: 0,
  next: 0,
  seed: 0,
  drops: 0,
  pots: 0,
  full: false,
  best: 0,
  bowls: 0,
  grown: 3,
  made: 0,
  jars: [],
};

export type FruitEvent =
  | { what: 'drop' }
  | { what: 'hit'; kind: number; speed: number }
  /** `row` counts those that follow each other. */
  | { what: 'plop'; kind: number; row: number; first: boolean }
  | { what: 'burst' }
  | { what: 'swap' }
  | { what: 'shake' }
  | { what: 'brim' }
  | { what: 'down' }
  | { what: 'room' }
  /** What was ordered is there. */
  | { what: 'filled' }
  | { what: 'weight'; kilos: number }
  | { what: 'weighed'; kilos: number; before: number }
  | { what: 'pop'; kind: number; n: number }
  | { what: 'pour' | 'closed' }
  | { what: 'changed'; kept: Kept };

/** Two that become one, and their juice. */
export type Plop = { kind: number; x: number; y: number; ax: number; ay: number; bx: number; by: number; age: number };

export type World = {
  place: Place;
  /** For people who want no motion. */
  still: boolean;
  heap: Heap<Fruit>;
  seed: number;
  drops: number;
  bowls: number;
  grown: number;
  /** For how many seconds. */
  grownFor: number;
  /** Of the kind that is ordered, and seconds since the last one. */
  made: number;
  madeFor: number;
  jars: Jar[];
  /** The fruit in the hand: where it is, where the finger wants it, and for how many seconds it has been there. */
  hand: { kind: number; x: number; to: number; since: number; finger?: number; drop: boolean };
  next: { kind: number; since: number };
  plops: Plop[];
  /** Seconds until the next two may become one. */
  wait: number;
  row: number;
  rowAge: number;
  pots: number;
  potAge: number;
  /** `weighs`: the bowl is lifted and put down. `full`: its weight is known. `empties`: the fruit goes into the kitchen. `boils`: it comes back as jam. */
  does: 'plays' | 'weighs' | 'full' | 'empties' | 'boils';
  since: number;
  seconds: number;
  /** How long fruit has stood above the rim, from 0 to 1. */
  brim: number;
  /** The scales: what lies on them, what they show, and how many kilos they have room for. */
  kilos: number;
  shown: number;
  swing: number;
  span: number;
  best: number;
  /** How far the bowl is pushed aside, and lifted. */
  sway: { x: number; v: number; finger?: number; from: number; to: number };
  lift: number;
  changed: boolean;
  busy: boolean;
  events: FruitEvent[];
};

/** The first bowl of all shows by itself how it goes: each fruit finds its like. */
const FIRST = [0, 0, 1, 2, 3];
/** How often each kind comes to the hand. The first bowl gets larger fruit: it is full, and weighed, within a few minutes. */
const OFTEN = [4, 4, 3, 3];
const OFTEN_AT_FIRST = [1, 2, 4, 4, 3];

function draw(world: Pick<World, 'seed' | 'drops' | 'bowls' | 'grown'>, ahead: number) {
  'worklet';
  const at = world.drops + ahead;
  if (world.bowls === 0 && at < FIRST.length) return FIRST[at];
  const kinds = (world.bowls === 0 ? OFTEN_AT_FIRST : OFTEN).slice(0, world.grown + 1);
  let left = rand(world) * kinds.reduce((sum, often) => sum + often, 0);
  for (let kind = 0; kind < kinds.length; kind++) {
    left -= kinds[kind];
    if (left < 0) return kind;
  }
  return 0;
}

/** The next fruit comes to the hand, and another one beside the scales. */
export function fetchNext(world: World) {
  'worklet';
  world.hand.kind = world.next.kind;
  world.hand.since = 0;
  world.next = { kind: draw(world, 1), since: 0 };
}

export function weigh({ heap, pots }: Pick<World, 'heap' | 'pots'>) {
  'worklet';
  let kilos = 2 * pots * kilosOf(PUMPKIN);
  for (const { kind, landed } of heap.balls) if (landed) kilos += kilosOf(kind);
  return kilos;
}

/** The scales have room for 10, 20, 40 … kilos, always with some left, and show the best bowl. */
export function spanFor(kilos: number, best: number) {
  'worklet';
  let span = 10;
  while (span < 1.05 * Math.max(best, kilos)) span *= 2;
  return span;
}

export function newWorld(kept: Kept, place: Place, still: boolean): World {
  const fruits = kept.fruits.map(([kind, x, y, turn]) => ({ ...newFruit(kind, x, y, turn), age: 9, landed: true }));
  const heap = newHeap(fruits, WALLS, { gravity: 1800, grip: 0.2, bounce: 0.14 });
  if (kept.calm) heap.calm = 9;
  const kilos = weigh({ heap, pots: kept.pots });
  return {
    place,
    still,
    heap,
    seed: kept.seed,
    drops: kept.drops,
    bowls: kept.bowls,
    grown: kept.grown,
    grownFor: 9,
    made: kept.made,
    madeFor: 9,
    jars: kept.jars,
    hand: { kind: kept.hand, x: 0, to: 0, since: 9, drop: false },
    next: { kind: kept.next, since: 9 },
    plops: [],
    wait: 0,
    row: 0,
    rowAge: 9,
    pots: kept.pots,
    potAge: 9,
    does: kept.full ? 'full' : 'plays',
    since: 9,
    seconds: 0,
    brim: 0,
    kilos,
    shown: kilos,
    swing: 0,
    span: spanFor(kilos, kept.best),
    best: kept.best,
    sway: { x: 0, v: 0, from: 0, to: 0 },
    lift: 0,
    changed: false,
    busy: true,
    events: [],
  };
}

export function keptOf({ heap, hand, next, seed, drops, pots, does, best, bowls, grown, made, jars }: World): Kept {
  'worklet';
  const short = (value: number) => {
    'worklet';
    return Math.round(10 * value) / 10;
  };
  const gone = does === 'empties' || does === 'boils';
  return {
    fruits: gone ? [] : heap.balls.map(({ kind, x, y, turn }) => [kind, short(x), short(y), short(turn % (2 * Math.PI))]),
    calm: isCalm(heap),
    hand: hand.kind,
    next: next.kind,
    seed,
    drops: gone ? 0 : drops,
    pots: gone ? 0 : pots,
    full: does === 'full',
    best,
    bowls,
    grown,
    made: gone ? 0 : made,
    jars,
  };
}

/** One more of a kind has grown. */
export function countOrder(world: World, kind: number) {
  'worklet';
  const order = orderFor(world.bowls);
  if (order?.kind !== kind || world.made >= order.count) return;
  world.made++;
  world.madeFor = 0;
  if (world.made === order.count) world.events.push({ what: 'filled' });
}

/** A full bowl is boiled down to a jar. Its order is the one that held while it was filled. */
export function addJar(world: World) {
  'worklet';
  const { heap, pots, bowls, made, jars } = world;
  world.jars = [...jars.slice(1 - JARS), { layers: boil(heap.balls, pots), golden: made === orderFor(bowls - 1)?.count }];
}
