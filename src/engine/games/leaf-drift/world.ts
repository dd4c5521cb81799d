import type { Swing } from '@/kit/numbers/motion';
import { clamp, lerp } from '@/kit/numbers/random';
import type { Answer } from './answers';
import { type Forest, newForest, type Place, type Twig, WIDE } from './forest';
import type { Spot } from './looks';
import type { Air, Leaf, Puff } from './wind';

/** What falls, and what is in its way: each of the first six falls asks for something else. */
export type Kind = 'leaf' | 'web' | 'seed' | 'pair' | 'webs' | 'dew';
const KINDS: readonly Kind[] = ['leaf', 'web', 'seed', 'pair', 'webs', 'dew'];
export const kindOf = (round: number) => KINDS[round < KINDS.length ? round : 1 + ((round - 1) % (KINDS.length - 1))];
const WEBS: Partial<Record<Kind, number>> = { web: 2, webs: 4 };
/** A little more than a minute. */
const DEEP = 6800;

/** Where the game goes on. `before` are the places that were found before this fall, `used` is where the leaf of another day has stayed. */
export type Kept = {
  seed: number;
  round: number;
  does: 'hangs' | 'falls' | 'lies';
  x: number;
  y: number;
  spent: number[];
  spot: number;
  found: Spot[];
  before: Spot[];
  day: string;
  used: Spot | '';
};
export const FIRST: Kept = { seed: 9, round: 0, does: 'hangs', x: 0, y: 0, spent: [], spot: -1, found: [], before: [], day: '', used: '' };

/** Where a finger is in the window, where it was a step ago, and how fast it goes in the forest's units. */
type Hand = { finger: number; x: number; y: number; atX: number; atY: number; vx: number; vy: number; holds: boolean };
export type LeafEvent = {
  what:
    | 'breeze'
    | 'strains'
    | 'lets go'
    | 'turns over'
    | 'sways'
    | 'twig'
    | 'web'
    | 'flies'
    | 'dances'
    | 'spills'
    | 'drips'
    | 'way'
    | 'ground'
    | 'lands'
    | 'stands';
  strong: number;
  /** Where it came to lie, and whether nobody had been there. */
  spot?: Spot | '';
  fresh?: boolean;
  /** Whether it brought its drop of dew. */
  dew?: boolean;
  kept?: Partial<Kept>;
};

export type World = {
  place: Place;
  kind: Kind;
  forest: Forest;
  seconds: number;
  left: number;
  leaf: Leaf;
  puffs: Puff[];
  /** Where it was asked for last. */
  air: Air;
  /** `touched` is seconds since the leaf lay on it, `free` for how many more it lets the leaf pass. */
  twigs: (Twig & { bend: Swing; touched: number; free: number })[];
  /** How far the web in which it sticks is drawn out, and which one that is. */
  web: { which: number; x: Swing; y: Swing; spent: number[] };
  trail: { x: number; y: number; at: number }[];
  camera: { x: number; y: number };
  hand?: Hand;
  /** A second leaf that let go at the same moment, and for how long they have danced. */
  mate?: Leaf;
  danced: number;
  /** A drop of dew that rolls about in the leaf. */
  dew?: { at: number; speed: number; there: boolean };
  /** Which way it swings. */
  way: boolean;
  /** The depth at which it was kept last. */
  told: number;
  found: readonly Spot[];
  used: Spot | '';
  /** On what it has come to lie: its place in the forest's list, or -1 for the ground. */
  spot: number;
  answer: Answer;
  events: LeafEvent[];
};

/** So high the ground is seen: words stand on it. */
export const GROUND = 116;

export function goalOf({ forest, place, leaf }: World) {
  'worklet';
  const { view } = place;
  const low = forest.deep - (view.bottom - GROUND);
  const free = Math.max(0, (WIDE - view.width) / 2);
  return { x: clamp(leaf.x, -free, free), y: Math.min(low, leaf.y - lerp(view.top, view.bottom, 0.34)) };
}

const leafAt = (x: number, y: number): Leaf => ({
  x,
  y,
  vx: 0,
  vy: 0,
  turn: 0.3,
  spin: 0,
  heads: 0.2,
  whirl: 0,
  curl: { at: 0.2, speed: 0 },
  does: 'hangs',
  since: 0,
});

/** The forest of a fall: below is the place that is in use since yesterday, or the dog for the first time, and then what was not found yet. */
export function forestOf({ seed, round, used, before }: Kept) {
  return newForest(seed + 31 * round, DEEP, WEBS[kindOf(round)], used ? [used] : round ? [] : ['dog'], before);
}

export function newWorld(kept: Kept, place: Place): World {
  const { round, does, found, spent, used, spot } = kept;
  const kind = kindOf(round);
  const forest = forestOf(kept);
  const [first] = forest.twigs;
  const hangs = leafAt(first.x + first.way * first.long, first.y + 34);
  // it is found where it was, a little higher; what lies has long been there
  const leaf =
    does === 'hangs' ? hangs : { ...hangs, x: kept.x, y: kept.y, does, since: does === 'lies' ? 30 : 0, turn: does === 'lies' ? 0 : 0.3 };
  const world: World = {
    place,
    kind,
    forest,
    seconds: 0,
    left: 0,
    leaf,
    puffs: [],
    air: { x: 0, y: 0, strong: 0, rough: 0 },
    twigs: forest.twigs.map((twig) => ({ ...twig, bend: { at: 0, speed: 0 }, touched: 9, free: 0 })),
    web: { which: -1, x: { at: 0, speed: 0 }, y: { at: 0, speed: 0 }, spent: [...spent] },
    trail: [],
    camera: { x: 0, y: 0 },
    mate: kind === 'pair' ? { ...leafAt(leaf.x + 62, leaf.y), does, since: leaf.since, heads: 0.9 } : undefined,
    danced: 0,
    dew: kind === 'dew' ? { at: 0, speed: 0, there: true } : undefined,
    way: false,
    told: leaf.y,
    found,
    used,
    spot,
    answer: { x: 0, y: 0, turn: 0, flat: 0, leafX: 0, leafY: 0, leafTurn: 0 },
    events: [],
  };
  world.camera = goalOf(world);
  return world;
}

/** Where a place of the window is in the forest. */
export function toForest({ place, camera }: World, x: number, y: number) {
  'worklet';
  return { x: (x - place.width / 2) / place.scale + camera.x, y: y / place.scale + camera.y };
}
