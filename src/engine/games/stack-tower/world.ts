import type { SkPicture } from '@shopify/react-native-skia';
import type { Still } from '@/kit/canvas/still';
import { heapOf, type Piece } from './pieces';
import { farScale, LIFT, type Places, townScale } from './places';
import { build, type Drops, type Slab } from './rules';
import { type Tenant, tenantsOf } from './tenants';

/** What the game goes on with. */
export type Kept = {
  /** The tower that is being built, or stands finished. */
  drops: number[];
  done: boolean;
  /** The last towers before it, the newest first. */
  town: { drops: number[]; built: number }[];
  best: number;
  /** How many towers there were before this one: each begins with another colour. */
  built: number;
};

export const NEW_TOWN: Kept = { drops: [], done: false, town: [], best: 0, built: 0 };
export const TOWN_SIZE = 12;

export const addDrop = (kept: Kept, drop: number): Kept => ({ ...kept, drops: [...kept.drops, drop] });

/** The last slab has missed. */
export const finish = (kept: Kept, drop: number, slabs: number): Kept => ({
  ...addDrop(kept, drop),
  done: true,
  best: Math.max(kept.best, slabs),
});

export const startNext = ({ drops, built, town, best }: Kept): Kept => ({
  drops: [],
  done: false,
  town: [{ drops, built }, ...town].slice(0, TOWN_SIZE),
  best,
  built: built + 1,
});

/** What is said of a tower; `before` is the tallest one that stood before it. */
export function stateOf({ drops, done, best }: Kept, before = best) {
  const { slabs, streak } = build(drops);
  return { slabs: slabs.length - 1, streak, done, best, before };
}
export type State = ReturnType<typeof stateOf>;

export type StackEvent =
  | { what: 'drop'; drop: number; slabs: number }
  | { what: 'exact'; streak: number; grown: boolean }
  | { what: 'knock'; size: number }
  | { what: 'break'; size: number }
  | { what: 'thud'; size: number; height: number }
  | { what: 'pass'; tower: number }
  /** Somebody has moved in. */
  | { what: 'moved'; kind: Tenant['kind'] }
  /** A slab has missed, and the tower is still so low that the next one comes all the same. */
  | { what: 'spared' }
  | { what: 'lost'; drop: number; slabs: number }
  | { what: 'flag' }
  /** The view glides down a tall tower. */
  | { what: 'ride' }
  | { what: 'tick' }
  | { what: 'town' }
  | { what: 'begin' };

/** A tower of the town. It wanders to its plot when a new one comes. */
export type Neighbour = { slabs: number; built: number; plot: number; passed: number };

export type World = {
  places: Places;
  slabs: Slab[];
  /** How many towers there were before. */
  built: number;
  streak: number;
  /** `dozes`: nobody has tapped for a while, and the slab hangs still. `falls`: it was let go. `ends`: a slab has missed. */
  does: 'swings' | 'dozes' | 'falls' | 'ends' | 'town' | 'begins';
  /** Seconds since it began to do that. */
  since: number;
  /** Where the slab is on its way to and fro, in radians. */
  swing: number;
  off: number;
  idle: number;
  /** How late those press who play by ear, in seconds. */
  late: number;
  /** How many slabs the view has climbed, how far it has followed the tower aside, and how far it has stepped back, from 0 to 1. */
  rise: number;
  aside: number;
  back: number;
  /** Where the view was when the last slab missed. */
  from: number;
  pieces: Piece[];
  town: Neighbour[];
  /** The finished towers as they stand in the town, by how many there were before each. */
  pictures: Record<number, Still | undefined>;
  /** The size of the town, from the tower and once the view has stepped back. */
  small: number;
  smaller: number;
  tenants: Tenant[];
  rings: { age: number; slab: number; strong: boolean }[];
  flag: number;
  /** How much of the swallows is to be seen: they have flown on before everything comes to rest. */
  birds: number;
  seconds: number;
  /** The tower without its fine light, for a picture that is painted by the processor. */
  plain?: SkPicture;
  /** Pictures of ten slabs each, and how many of them they show. */
  drawn: ({ picture: SkPicture; slabs: number } | undefined)[];
  heap: ({ picture: SkPicture; pieces: number } | undefined)[];
  events: StackEvent[];
};

/** A low town is not drawn larger than one of this height. */
const LOW = 16;

export function tallestOf(town: readonly Neighbour[], own: number) {
  'worklet';
  return town.reduce((most, { slabs }) => Math.max(most, slabs), Math.max(LOW, own));
}

export const slabsIn = (drops: Drops) => build(drops).slabs.length - 1;

/** Its pictures come later: they take a moment. */
export function newWorld(kept: Kept, places: Places): World {
  const { slabs, streak, broken } = build(kept.drops);
  const town = kept.town.map(({ drops, built: which }, plot): Neighbour => ({ slabs: slabsIn(drops), built: which, plot, passed: 9 }));
  const tallest = tallestOf(town, kept.done ? slabs.length - 1 : 0);
  const count = slabs.length - 1;
  return {
    places,
    slabs,
    built: kept.built,
    streak,
    does: kept.done ? 'town' : 'swings',
    since: 0,
    swing: 0,
    off: 0,
    idle: 0,
    late: 0,
    rise: kept.done ? 0 : Math.max(0, count - LIFT),
    aside: 0,
    back: kept.done ? 1 : 0,
    from: 0,
    pieces: heapOf(broken),
    town,
    pictures: {},
    small: farScale(places, tallest, town.length),
    smaller: townScale(places, tallest, town.length),
    tenants: tenantsOf(count, kept.built),
    rings: [],
    flag: kept.done ? 1 : 0,
    birds: 1,
    seconds: 0,
    drawn: [],
    heap: [],
    events: [],
  };
}

/** Colours run on from slab to slab; the first tower begins with coral. */
export function hueOf(built: number) {
  'worklet';
  return (built * 8.7) % 28.8;
}

/** Gives a finished tower its picture, or another one. */
export function givePicture({ pictures }: World, built: number, picture?: Still) {
  'worklet';
  pictures[built]?.image.dispose();
  pictures[built] = picture;
}
