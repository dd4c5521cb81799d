import type { Place, Thing } from '../../shared/boards/carry';
import { isInStock } from '../../shared/boards/setting';
import type { Face } from './turnOver';

/** Where the pale and the dark one grow, side by side; the paw needs the room beside them. */
const PLACES = [
  { x: 1.5, z: 7.2 },
  { x: 2.9, z: 7.2 },
] as const;
/** How thick a disc is. */
const THICK = 0.175;
/** So long a full board is looked at. */
const LOOK = 0.9;
const FLIGHT = 0.42;

type Climb = { rank: number; from: Place };
export type Towers = {
  /** Seconds since they began to grow, or -1. */
  age: number;
  /** Somebody who taps wants to know. */
  hurry: boolean;
  /** Whether all discs lie in them. */
  stand: boolean;
  /** Each disc's place in its tower, and where it came from. */
  climbs: Climb[];
  most: number;
  /** From 0 to 1: how long the last ones keep one waiting. Where it isn't close, nobody needs to wait. */
  close: number;
  down: number;
};
export type TowerEvent = { what: 'stack'; side: number; n: number; last: boolean } | { what: 'counted'; pale: number; dark: number };

/** A disc of a tower lies there for the board, too. */
function put(thing: Thing, side: number, rank: number) {
  'worklet';
  [thing.how, thing.lean, thing.spin, thing.vh, thing.vx, thing.vz] = ['lies', 1.5, 0, 0, 0, 0];
  [thing.x, thing.z, thing.h] = [PLACES[side].x, PLACES[side].z, rank * THICK];
}

export function towersOf(things: Thing[], over: boolean): Towers {
  const towers: Towers = { age: -1, hurry: false, stand: over, climbs: [], most: 0, close: 1, down: 0 };
  if (!over) return towers;
  towers.age = 99;
  const ranks = [0, 0];
  for (const thing of things) if (!isInStock(thing)) put(thing, thing.kind, ranks[thing.kind]++);
  return towers;
}

export function leaveBoard(towers: Towers) {
  'worklet';
  [towers.age, towers.stand, towers.hurry] = [-1, false, false];
}

/** When the next one goes; the last few take their time, for only they tell. */
function leavesAt(rank: number, { most, close }: Towers) {
  'worklet';
  const late = Math.max(0, rank - most + 6);
  return LOOK + 0.075 * rank + 0.09 * close * late * late;
}

/** All leave the board, a pale and a dark one by turns, for two towers. */
export function countOn(
  towers: Towers,
  things: Thing[],
  faces: readonly Face[],
  stands: readonly Place[],
  dt: number,
  still: boolean,
  events: TowerEvent[],
) {
  'worklet';
  if (towers.stand) return;
  if (towers.age < 0) {
    for (let n = 0; n < things.length; n++) {
      const { how, x, z, h } = things[n];
      if (how !== 'stands' || h > 0 || Math.abs(x - stands[n].x) + Math.abs(z - stands[n].z) > 0.1) return;
    }
    const ranks = [0, 0];
    towers.climbs = things.map(({ x, z }) => ({ rank: -1, from: { x, z } }));
    // Those that lie where the towers will stand make room first.
    const far = (n: number) => Math.hypot(things[n].x - PLACES[faces[n].side].x, 0.5 * (things[n].z - 7.2));
    const order = things.map((_, n) => n).sort((a, b) => far(a) - far(b));
    for (const n of order) if (!isInStock(things[n])) towers.climbs[n].rank = ranks[faces[n].side]++;
    towers.most = Math.max(ranks[0], ranks[1]) - 1;
    towers.close = Math.abs(ranks[0] - ranks[1]) > 8 ? 0.12 : 1;
    towers.age = 0;
    towers.down = 0;
  }
  const before = towers.age;
  towers.age += still ? 99 : (towers.hurry ? 4 : 1) * dt;
  const ranks = [0, 0];
  let left = 0;
  for (let n = 0; n < things.length; n++) {
    const { rank, from } = towers.climbs[n];
    if (rank < 0) continue;
    const { side } = faces[n];
    ranks[side]++;
    const since = towers.age - leavesAt(rank, towers);
    if (since < 0) {
      left++;
      continue;
    }
    if (before - leavesAt(rank, towers) >= FLIGHT) continue;
    const gone = Math.min(1, since / FLIGHT);
    const thing = things[n];
    put(thing, side, rank);
    if (gone < 1) {
      left++;
      const t = gone * gone * (3 - 2 * gone);
      thing.x = from.x + (thing.x - from.x) * t;
      thing.z = from.z + (thing.z - from.z) * t;
      thing.h = thing.h * t + (1.2 + 0.25 * rank * THICK) * 4 * gone * (1 - gone) * (1 - 0.6 * t);
    } else events.push({ what: 'stack', side, n: rank, last: rank > towers.most - 6 });
  }
  if (left) return;
  towers.stand = true;
  events.push({ what: 'counted', pale: ranks[0], dark: ranks[1] });
}
