import type { Swing } from '@/kit/numbers/motion';
import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { type Home, isOn } from './pile';
import { countPile, type Pile, type Table as Rules } from './rules';

/** In points: a tile's side, the middle of the pile, the first place on the shelf, and the dog's own unit. */
export type Place = Room & {
  side: number;
  x: number;
  y: number;
  shelf: { x: number; y: number; pitch: number };
  unit: number;
  toolsTop: number;
};

export type Tile = Home & {
  kind: number;
  where: 'pile' | 'held' | 'flies' | 'shelf' | 'leaves' | 'gone' | 'fur';
  /** The middle of its face in points, and how high it is above what it lies on, in sides. */
  px: Swing;
  py: Swing;
  up: Swing;
  tilt: Swing;
  /** Another one lies on it. */
  covered: boolean;
  /** It lies on something that you want: from 1 to 0. */
  tells: number;
  /** Its flight: from where, how far, for how long, how high, and whether back to the pile. */
  flight?: { x: number; y: number; far: number; seconds: number; high: number; spin: number; to: 'shelf' | 'pile' | 'slips' | 'away' };
};

export type Dog = {
  /** Where he is in his breath, and for how many more seconds one looks. */
  breath: number;
  watched: number;
  ears: Swing;
  /** A kick of his leg, which shakes the pile. */
  kick: Swing;
  /** Seconds since he woke up. */
  wakes?: number;
  /** Somebody strokes him: from 0 to 1. */
  bliss: number;
  /** His paw lies on a tile, until it slides off: from 0 to 1. */
  paw?: { tile: number; off: number; presses: Swing };
  pat: Swing;
  /** For so many more seconds he runs in his dream. */
  runs: number;
};

export type TableEvent =
  | {
      what:
        | 'lifted'
        | 'covered'
        | 'held'
        | 'full'
        | 'stirs'
        | 'strokes'
        | 'lets go'
        | 'wakes'
        | 'shakes'
        | 'tossed'
        | 'awake'
        | 'pat'
        | 'hiccup'
        | 'calm'
        | 'leaves';
    }
  /** From the pile to the shelf, or back. */
  | { what: 'takes' | 'back'; tile: number }
  /** A tile lies on the shelf: softly, if the hand was slow. */
  | { what: 'lands'; nth: number; hard: number }
  | { what: 'clicks'; kind: number };

export type Table = {
  place: Place;
  still: boolean;
  tiles: Tile[];
  /** Tells which tiles are in the pile: with another number, others are covered. */
  piled: number;
  /** Which tiles are on the shelf, from left to right. */
  shelf: number[];
  /** Three alike that will leave as soon as all lie there. */
  leaving: (readonly number[])[];
  /** Three alike, and for how many seconds they have leant together. */
  trio?: { tiles: number[]; since: number };
  hand?: { finger: number; tile: number; fromX: number; fromY: number; x: number; y: number; since: number };
  how: Pile;
  dog: Dog;
  /** The one who got up too soon; under the pile there is still a small one. */
  first?: Dog;
  /** Seconds until the next hiccup; none comes once a warm hand has helped. */
  hiccup: number;
  warm: number;
  /** What he dreams of, and how long ago the last of it came. */
  dream: number[];
  dreamt: number;
  /** Those that he will kick off the pile. */
  kicks: readonly number[];
  seconds: number;
  due: number;
  events: TableEvent[];
};

export function placeTable(room: Room): Place {
  const { width, top } = room;
  const toolsTop = room.bottom - TOOLS;
  const side = Math.min((width - 8) / 7.55, (toolsTop - top) / 8.6, 66);
  const shelf = toolsTop - 0.66 * side;
  return {
    ...room,
    side,
    x: width / 2,
    y: (top + shelf - 0.5 * side) / 2 + 0.1 * side,
    shelf: { x: width / 2 - 3.06 * side, y: shelf, pitch: 1.02 * side },
    unit: 2.2 * side,
    toolsTop,
  };
}

/** Where a tile lies in the pile, in points. Those above lie further up. */
export function homeOf({ side, x, y }: Place, tile: Home) {
  'worklet';
  return { x: x + 0.98 * side * tile.x, y: y + 0.97 * side * tile.y - 0.17 * side * tile.z };
}

/** Looks what lies on what, if the pile has changed. */
export function markCovered(world: Pick<Table, 'tiles' | 'piled'>) {
  'worklet';
  const { tiles } = world;
  let piled = 0;
  for (let n = 0; n < tiles.length; n++) if (tiles[n].where === 'pile') piled += (n + 1) ** 2;
  if (piled === world.piled) return;
  world.piled = piled;
  for (const tile of tiles) tile.covered = tile.where === 'pile' && tiles.some((other) => other.where === 'pile' && isOn(other, tile));
}

export const newDog = (): Dog => {
  'worklet';
  const calm = () => ({ at: 0, speed: 0 });
  return { breath: 0, watched: 30, ears: calm(), kick: calm(), pat: calm(), bliss: 0, runs: 0 };
};

/** How much of the pile is gone when he gets up far too soon. */
export const TOO_SOON = 0.5;
/** Seconds between two hiccups. */
export const HICCUPS = 9;

export function newTable(rules: Rules, place: Place, still: boolean): Table {
  const { homes, kinds, missing, at, where, shelf, how, calm } = rules;
  const tileAt = (home: Home, kind: number, where: Tile['where']): Tile => {
    const { x, y } = homeOf(place, home);
    const at = (value: number) => ({ at: value, speed: 0 });
    return { ...home, kind, where, px: at(x), py: at(y), up: at(0), tilt: at(0), covered: false, tells: 0 };
  };
  const tiles = homes.map((_, n) => tileAt(homes[at[n]], kinds[n], where[n]));
  tiles.push(tileAt({ x: 0, y: 0, z: 0 }, missing, 'fur'));
  shelf.forEach((n, nth) => {
    tiles[n].px.at = place.shelf.x + nth * place.shelf.pitch;
    tiles[n].py.at = place.shelf.y;
  });
  const dog = newDog();
  const guarded = homes.findIndex(({ x, y }) => x > -2 && x < -1 && y > 2);
  if (how === 'paw') dog.paw = { tile: guarded, off: where[guarded] === 'pile' ? 0 : 1, presses: { at: 0, speed: 0 } };
  const pile = { tiles, piled: 0 };
  markCovered(pile);
  const gone = how === 'two' && countPile(rules) < TOO_SOON * homes.length;
  return {
    ...pile,
    place,
    still,
    how,
    shelf: [...shelf],
    leaving: [],
    dog,
    first: gone ? { ...newDog(), wakes: 20 } : undefined,
    hiccup: how === 'hiccups' && !calm ? HICCUPS : -1,
    warm: 0,
    dream: how === 'dreams' ? [...new Set(kinds.filter((_, n) => where[n] === 'gone'))] : [],
    dreamt: 9,
    kicks: [],
    seconds: 0,
    due: 0,
    events: [],
  };
}

/** Whoever lies under the pile now: a small one, if the first is up. */
export function bedOf({ place, first }: Table): Place {
  'worklet';
  return first ? { ...place, unit: 0.6 * place.unit } : place;
}
