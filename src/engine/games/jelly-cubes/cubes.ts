import { clamp } from '@/kit/numbers/random';
import { type Grip, newSoft, type SoftBody } from '../../shared/soft/soft';
import type { Room } from '../../shared/stage/room';
import type { Drop } from './drops';

/** Half the edges of the seven, the biggest first. The world is measured so that its floor is at 0 and its middle too. */
export const HALVES = [78, 52, 37, 27, 19.5, 14.5, 11];
export const MOST = HALVES.length;
/** As wide as the narrowest phone shows it. */
export const ROOM = { half: 188, gravity: 1500 };

/** Where the world's middle and floor are on the screen, and how large it is there. `ceiling` is the height that can be seen. */
export type Place = { x: number; y: number; scale: number; ceiling: number };

/** So far one steps back at most. */
export const FARTHEST = 0.76;

export type Flight = {
  /** Seconds that are left. */
  left: number;
  /** Somersaults that it is turning, if it was slung, and how many of them are done. */
  turns: number;
  done: number;
  /** How far it has turned, in radians. */
  turned: number;
  /** How far beside the middle of the one below it will land. */
  aside: number;
};

export type Cube = SoftBody & {
  half: number;
  /** Its place in the tower, from below. */
  rank: number;
  flight?: Flight;
  /** How far the light inside hangs behind, in half edges, and how fast it moves. */
  lagX: number;
  lagY: number;
  lagVx: number;
  lagVy: number;
  /** Where it was a frame ago: the light follows from that. */
  wasX: number;
  wasY: number;
};

export type Finger = {
  id: number;
  x: number;
  y: number;
  /** What it holds, and from where the hold is seen from the finger. */
  cube: Cube;
  grip: Grip;
  gripX: number;
  gripY: number;
  /** How far it has pressed by staying, in points, and how far it has moved. */
  press: number;
  moved: number;
};

/** What is kept: how many stand, the taste of them, the most somersaults in one leap, and how often they were slung. */
export type Kept = { cubes: number; taste: number; best: number; leaps: number };
export const FIRST: Kept = { cubes: 2, taste: 0, best: 0, leaps: 0 };

/** So many somersaults in one leap, of all seven and without one that falls off, change their taste. */
export function wantedFor(taste: number) {
  'worklet';
  return Math.min(15, 6 + Math.round(1.3 * taste));
}

export type JellyEvent =
  | { what: 'poke'; half: number }
  | { what: 'let-go'; half: number; depth: number }
  | { what: 'slung'; cubes: number; power: number }
  | { what: 'slap'; half: number; speed: number }
  | { what: 'hop'; half: number }
  /** A somersault is done, the `nth` of this leap. */
  | { what: 'turn'; nth: number }
  | { what: 'knock' }
  | { what: 'calm' }
  /** They stand again after a leap: `clean` if it was good enough for another taste, for which so many turns were `wanted`. */
  | { what: 'landed'; turns: number; before: number; fell: boolean; clean: boolean; wanted: number }
  | { what: 'more'; cubes: number }
  | { what: 'changed'; kept: Kept };

export type World = {
  place: Place;
  /** For whoever wants less motion. */
  still: boolean;
  cubes: Cube[];
  fingers: Finger[];
  kept: Kept;
  /** How often they were slung since the tower last stood, with how many somersaults, and whether one of them fell off. */
  slings: number;
  turns: number;
  fell: boolean;
  /** What was pressed and let go a moment ago, and will sling what sits on it. */
  sling?: { from: number; lean: number; depth: number; since: number };
  /** Whether it was touched since the last cube came. */
  played: boolean;
  /** Seconds that are still to be lived. */
  due: number;
  /** Seconds since they were touched or set out: they get tired, so that all comes to rest. */
  age: number;
  /** Seconds for which they have been slow, and still. */
  slow: number;
  calm: number;
  /** How high the leap goes that is on its way, and how far one steps back to see all of it: 1 is close. */
  reach: number;
  zoom: number;
  /** Seconds since the taste changed: the colour rises from the floor. */
  tasting: number;
  /** What each somersault has flung at the wall. */
  drops: Drop[];
  seed: number;
  events: JellyEvent[];
};

/** The 16 points of a square, clockwise from its upper left corner. */
const SQUARE = Array.from({ length: 16 }, (_, i) => {
  const along = (i % 4) / 2 - 1;
  return [[along, -1] as const, [1, along] as const, [-along, 1] as const, [-1, -along] as const][Math.floor(i / 4)];
});

/** Small ones are firmer and sooner calm, or those above would squash them. */
export function newCube(rank: number, x: number, y: number, still = false): Cube {
  'worklet';
  const half = HALVES[rank];
  const firm = clamp(70 / half, 1, 4);
  const homes = SQUARE.map(([u, v]) => [u * half, v * half] as const);
  const light = { lagX: 0, lagY: 0, lagVx: 0, lagVy: 0, wasX: x, wasY: y };
  return { ...newSoft(homes, x, y, 820 * firm, (still ? 12 : 2.5) * Math.sqrt(firm)), half, rank, ...light };
}

/** How high the middle of a cube is when the tower stands. */
export function restY(rank: number) {
  'worklet';
  let y = -HALVES[rank];
  for (let below = 0; below < rank; below++) y -= 2 * HALVES[below];
  return y;
}

/** Lets a new tower stand as it will after a while: each cube a little squashed by those above it. */
function squashAll(cubes: readonly Cube[]) {
  let floor = 0;
  for (const cube of cubes) {
    const { half, rank, points } = cube;
    const above = cubes.slice(rank + 1).reduce((sum, other) => sum + other.half ** 2, 0);
    const load = 0.5 + above / half ** 2;
    const high = 1 - 0.0435 * load;
    cube.y = floor - half * high;
    cube.wasY = cube.y;
    for (const point of points) {
      point.x = point.homeX * (1 + 0.019 * load);
      point.y = cube.y + point.homeY * high;
    }
    floor -= 2 * half * high;
  }
}

export function newWorld(kept: Kept, place: Place, still: boolean, seed = 1): World {
  const cubes = HALVES.slice(0, clamp(Math.round(kept.cubes), 2, MOST)).map((_, rank) => newCube(rank, 0, restY(rank), still));
  const calm = { slings: 0, turns: 0, fell: false, played: false, due: 0, age: 0, slow: 0, calm: 0, reach: 0, zoom: 1, tasting: 9 };
  squashAll(cubes);
  return { place, still, cubes, fingers: [], kept, ...calm, drops: [], seed, events: [] };
}

/** The dish stands at the lower end of the window, as wide as that, and the tower fits below the bar. */
export function placeJelly({ width, top, bottom }: Room): Place {
  const scale = Math.min(width / 390, (bottom - top) / 740);
  const y = bottom - 146 * scale;
  return { x: width / 2, y, scale, ceiling: (y - top) / scale };
}
