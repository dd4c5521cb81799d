import type { Place } from './carry';
import { LED, placeAt } from './hands';
import { holdPaw, leavePaw, shakePaw } from './paw';
import { type BoardWorld, comeDown, pickUp, putBack } from './play';
import { leaveThread, pullThread, takeThread, threadY } from './thread';

/** Where things wait that are not on the board yet: on your side, out of sight. */
export const STOCK: Place = { x: 4, z: 14 };

/** What is led hangs so far above the finger, in points: on a board with small squares, too. */
const ABOVE = 42;
/** So far in front of the board one finds them. */
const FETCHED = 5;

export const isInStock = ({ home }: { home: Place }) => {
  'worklet';
  return home.z === STOCK.z;
};

/** The place in reach over which something is held, or nothing. */
export function aimOf({ reach, hand }: Pick<BoardWorld, 'reach' | 'hand'>) {
  'worklet';
  let best: Place | undefined;
  let near = 0.66;
  for (const place of reach) {
    const far = Math.max(Math.abs(place.x - hand.x), Math.abs(place.z - hand.z));
    if (far < near) [best, near] = [place, far];
  }
  return best;
}

/** Whoever sits opposite has his own things with him: the next one lies on his paw already. */
export function bring({ show, held, path, paw, things }: BoardWorld) {
  'worklet';
  if (!show?.paw || path.length || held >= 0) return;
  const thing = things[show.way.thing];
  // Nobody sees it behind the table: why wait for it there?
  paw.z = Math.max(paw.z, 0.88 * paw.away.z);
  [thing.x, thing.z] = [paw.x, paw.z];
}

/** Stands for a thing in `stuck`: somebody set one before the other had made a move. */
export const EARLY = -2;

/**
 * A stone that is set can't be put elsewhere, so none waits for a move that nobody has seen yet: whoever is too quick is told. For `down`,
 * before `patient`.
 */
export function isTooEarly(world: BoardWorld, x: number, y: number) {
  'worklet';
  const { now, show, places } = world;
  if (now.over || (!now.thinks && !show?.paw)) return false;
  const { x: column, z } = placeAt(world, x, y);
  if (column < 0 || z < 0 || column > places.columns || z > places.rows) return false;
  world.events.push({ what: 'stuck', thing: EARLY });
  return true;
}

function down(world: BoardWorld, id: number, x: number, y: number) {
  'worklet';
  const { paw, thread, finger, now, places, things, held } = world;
  if (finger.id >= 0) return;
  const at = placeAt(world, x, y);
  world.bored = -1;
  world.finger = { id, at, from: at, moved: false, fresh: true };
  if (holdPaw(paw, at.x, at.z)) return;
  if (Math.abs(y - threadY(places)) < 24 && thread.moves && held < 0) {
    takeThread(thread, x, places);
    return;
  }
  const { columns, rows, frame } = places;
  // From your side of the table, where they wait, they can be fetched as well.
  const beside = at.x < -frame || at.x > columns + frame || at.z < -frame || at.z > rows + FETCHED;
  if (held >= 0 || beside || !now.ways.length) return;
  const { thing } = now.ways[0];
  const one = things[thing];
  [one.x, one.z, one.h] = [at.x, at.z, 1];
  pickUp(world, thing);
}

function move(world: BoardWorld, id: number, x: number, y: number) {
  'worklet';
  const { paw, thread, finger, held, going, show, places } = world;
  if (finger.id !== id) return;
  const at = placeAt(world, x, y);
  if (paw.grip) return shakePaw(paw, at.x, at.z);
  if (thread.grip) return pullThread(thread, x);
  if (held < 0 || going.length || show) return;
  const far = Math.hypot(at.x - finger.at.x, at.z - finger.at.z);
  if (far > LED) finger.moved = true;
  if (finger.moved) world.hand = { x: at.x, z: at.z - (ABOVE / places.unit) * Math.min(1, far) };
}

function up(world: BoardWorld, id: number, _x: number, _y: number) {
  'worklet';
  const { paw, thread, finger, held, going, show } = world;
  if (finger.id !== id) return;
  world.finger.id = -1;
  if (paw.grip) return leavePaw(paw);
  if (thread.grip) {
    world.events.push({ what: 'pulled', move: leaveThread(thread) });
    return;
  }
  if (held < 0 || going.length || show) return;
  const near = aimOf(world);
  if (near) {
    comeDown(world, near);
    return;
  }
  // Whoever leaves the board has changed their mind; else this place can't be taken, and `stuck` is who lies there.
  const { columns, rows } = world.places;
  const { x, z } = world.hand;
  putBack(world);
  if (x > 0 && z > 0 && x < columns && z < rows) {
    const there = world.things.findIndex(({ home }) => Math.abs(home.x - x) < 0.5 && Math.abs(home.z - z) < 0.5);
    world.events.push({ what: 'stuck', thing: there < 0 ? held : there });
  }
}

/** The hands of a board on which things are set: the next one comes to wherever one touches. For `patient`. */
export const SETTING = { down, move, up };
