import { patient } from '../rest/patient';
import type { Place } from './carry';
import { holdPaw, leavePaw, shakePaw } from './paw';
import { type BoardWorld, comeDown, isBusy, isResting, pickUp, putBack, refuse, stepBoard, stopsAhead, touchPlace } from './play';
import { columnAt, rowAt } from './table';
import { leaveThread, pullThread, takeThread, threadY } from './thread';

/** A finger that has moved so far leads what it holds; else it was a tap. */
export const LED = 0.35;
/** What is led is held so much higher, or the thumb would hide it. */
const ABOVE = 0.45;

export function placeAt({ places }: Pick<BoardWorld, 'places'>, x: number, y: number): Place {
  'worklet';
  const z = rowAt(places, y);
  return { x: columnAt(places, x, z), z };
}

/** The thing whose body is under a finger: what is tall stands in front of what is behind it. */
function bodyAt(world: BoardWorld, { x, z }: Place, wanted: (thing: number) => boolean) {
  'worklet';
  let best = -1;
  let near = 0.72;
  for (let n = 0; n < world.things.length; n++) {
    const { home, how } = world.things[n];
    if (how === 'held' || !wanted(n)) continue;
    const far = Math.hypot(x - home.x, 0.9 * (z - home.z + 0.5 * world.tall));
    if (far < near) [best, near] = [n, far];
  }
  return best;
}

function down(world: BoardWorld, id: number, x: number, y: number) {
  'worklet';
  const { paw, thread, finger, now, places, things, held } = world;
  if (finger.id >= 0) return;
  const at = placeAt(world, x, y);
  world.bored = -1;
  world.finger = { id, at, from: at, moved: false, fresh: false };
  if (holdPaw(paw, at.x, at.z)) return;
  if (Math.abs(y - threadY(places)) < 24 && thread.moves && held < 0) {
    takeThread(thread, x, places);
    return;
  }
  if (held >= 0) {
    // An empty place is the place; somebody who stands there is as tall as he is.
    const stops = stopsAhead(world);
    const free = stops.find((place) => Math.abs(place.x - at.x) < 0.5 && Math.abs(place.z - at.z) < 0.5);
    const taken = bodyAt(world, at, (n) => stops.some((place) => place.x === things[n].home.x && place.z === things[n].home.z));
    if (free ?? things[taken]) {
      touchPlace(world, free ?? things[taken].home);
      return;
    }
  }
  const thing = bodyAt(world, at, (n) => n !== held && now.ways.some((way) => way.thing === n));
  if (thing >= 0) {
    if (held >= 0) putBack(world);
    if (world.held >= 0) return; // it has to hop on
    pickUp(world, thing);
    world.finger.from = { x: things[thing].home.x, z: things[thing].home.z };
    world.finger.fresh = true;
    return;
  }
  if (held >= 0) {
    world.finger.from = { x: things[held].x, z: things[held].z };
    return;
  }
  const other = bodyAt(world, at, () => true);
  if (other >= 0) refuse(world, other);
}

function move(world: BoardWorld, id: number, x: number, y: number) {
  'worklet';
  const { paw, thread, finger, held, places } = world;
  if (finger.id !== id) return;
  const at = placeAt(world, x, y);
  if (paw.grip) return shakePaw(paw, at.x, at.z);
  if (thread.grip) return pullThread(thread, x);
  if (held < 0 || world.going.length || world.show) return;
  const far = Math.hypot(at.x - finger.at.x, at.z - finger.at.z);
  if (far > LED) finger.moved = true;
  if (!finger.moved) return;
  // It comes under the finger on the first square: it is set down where the finger is, whether it was taken by its foot or its head.
  const off = Math.max(0, 1 - far);
  world.above = ABOVE * (1 - off);
  world.hand = {
    x: Math.min(places.columns + 0.6, Math.max(-0.6, at.x + off * (finger.from.x - finger.at.x))),
    z: Math.min(places.rows + 0.6, Math.max(-0.6, at.z + off * (finger.from.z - finger.at.z))),
  };
  // On its way it hops over others, and need not be let go for that.
  const { hand, path, now } = world;
  for (const way of now.ways) {
    const next = way.stops[path.length];
    if (way.thing !== held || way.stops.length <= path.length + 1) continue;
    if (Math.hypot(next.x - hand.x, next.z - hand.z) > 0.42) continue;
    if (world.reach.some((place) => place.x === next.x && place.z === next.z)) return comeDown(world, next);
  }
}

function up(world: BoardWorld, id: number, _x: number, _y: number) {
  'worklet';
  const { paw, thread, finger, held, hand, reach } = world;
  if (finger.id !== id) return;
  world.finger.id = -1;
  if (paw.grip) return leavePaw(paw);
  if (thread.grip) {
    world.events.push({ what: 'pulled', move: leaveThread(thread) });
    return;
  }
  if (held < 0 || world.going.length || world.show) return;
  if (!finger.moved) {
    if (!finger.fresh) putBack(world);
    return;
  }
  let near: Place | undefined;
  let least = 0.75;
  for (const place of reach) {
    const far = Math.hypot(place.x - hand.x, place.z - hand.z);
    if (far < least) [near, least] = [place, far];
  }
  if (near) comeDown(world, near);
  else putBack(world);
}

const { hands, step } = patient(isBusy, { down, move, up }, stepBoard, 'pair');

/** The hands of a board on which things are carried, and its step. A touch that comes while somebody else moves waits for them, and so does the next, which says where to. */
export const HANDS = { ...(hands as Required<typeof hands>), resting: isResting };
export const stepHands = step;
