/*
 * Carries loose pieces from the pane through the air into a heap on the plate. `letGo` gives a
 * piece its delay, speed and landing depth `near`; `fly` moves the pieces by `dt` and hands those
 * that arrive to `land`, which breaks large ones again or lays them down. `world.heap` holds a
 * height for each column: `lie` raises it, and `hop` lowers it as it sends pieces back into the
 * air.
 */
import { clamp, rand } from '@/kit/numbers/random';
import { clip, middleOf } from './shapes';
import { COLUMN, MOST, newShard, PLATE, type Shard, type World } from './world';

const GRAVITY = 1700;
/** Larger pieces, in square points, break again where they land. */
const BREAKS = 1900;
/** Seconds between two sounds of pieces that come down. */
const HUSH = 0.045;

/** How far the plate reaches to a side, there. */
const sideAt = (near: number) => {
  'worklet';
  // Half the width of an ellipse: 0.6 of `deep` away from the middle it gives 0.8 of `wide`, and
  // beyond the edge 0.
  return Math.sqrt(Math.max(0, 1 - ((near - PLATE.y) / PLATE.deep) ** 2)) * PLATE.wide;
};

/** A piece loses its hold after `wait` seconds, and is pushed away from the blow. */
export function letGo(world: World, shard: Shard, wait: number, push: number) {
  'worklet';
  // Only adds the piece to `world.flying`; taking it out of `world.standing` is up to the caller.
  const { blow } = world;
  const dx = shard.x - blow.x;
  const dy = shard.y - blow.y;
  // The 20 avoids dividing by zero for a piece right at the blow, and softens the push near it.
  const far = Math.sqrt(dx * dx + dy * dy) + 20;
  const near = PLATE.y + (rand(world) * 1.5 - 0.6) * PLATE.deep * 0.8;
  const side = Math.max(20, sideAt(near) - 50);
  // Time to fall that far from rest: 850 takes one second. The least drop of 20 keeps it above
  // zero, since the speeds below divide by it.
  const seconds = Math.sqrt((2 * Math.max(20, near - shard.y)) / GRAVITY);
  const aside = (push * dx) / far + (rand(world) - 0.5) * 120;
  shard.wait = wait;
  // most of it ends up in a heap in the middle
  shard.vx = clamp(aside - (0.3 * shard.x) / seconds, (-side - shard.x) / seconds, (side - shard.x) / seconds);
  shard.vy = (0.5 * push * dy) / far - 40 * rand(world);
  // Small pieces spin faster: an area of 1600 gives 1, and 100 or less gives the limit of 2.
  const small = clamp(40 / Math.sqrt(shard.area), 0.25, 2);
  shard.spin = (rand(world) - 0.5) * 5 * small;
  shard.roll = (1.2 + 3 * rand(world)) * (0.6 + small);
  shard.near = near;
  shard.flight = seconds;
  shard.age = 0;
  // a hard blow throws some of it at the one who struck
  const throws = push > 330 && shard.area < 5000 && seconds > 0.35;
  // Needs a push above 330, which `strike` gives only when its force is more than a third.
  shard.leap = throws && rand(world) < 0.3 ? 0.6 + 1.4 * rand(world) : 0;
  world.flying.push(shard);
}

/** A piece that breaks again where it lands. */
function burst(world: World, shard: Shard) {
  'worklet';
  const at = middleOf(shard.shape);
  const count = shard.area > 5000 ? 5 : 3;
  const first = rand(world) * 6;
  for (let i = 0; i < count; i++) {
    const a = first + (i / count) * 2 * Math.PI;
    const b = first + ((i + 1) / count) * 2 * Math.PI;
    // The same pair of half planes as in `star`; with three parts or more each wedge is narrower
    // than half a turn.
    const shape = clip(clip(shard.shape, at.x, at.y, -Math.sin(a), Math.cos(a)), at.x, at.y, Math.sin(b), -Math.cos(b));
    if (!shape.length) continue;
    const part = newShard(shape, shard.ink, Math.floor(rand(world) * 1e9), true);
    // Still measured from the old piece, so the offset is turned with it before it is added to its
    // place.
    const [dx, dy] = [part.x, part.y];
    part.x = shard.x + dx * Math.cos(shard.turn) - dy * Math.sin(shard.turn);
    part.y = Math.min(shard.near - 2, shard.y + 0.3 * dy);
    part.turn = shard.turn;
    part.tilt = shard.tilt;
    const near = 0.7 * shard.near + 0.3 * PLATE.y + (rand(world) - 0.4) * 40;
    part.near = clamp(near, PLATE.y - 0.6 * PLATE.deep, PLATE.y + 0.8 * PLATE.deep);
    const side = Math.max(10, sideAt(part.near) - 18);
    part.vy = -90 - 190 * rand(world);
    // Bounded so that a quarter of a second of flight ends on the plate. A part at x = 100 where
    // the side is 80 must move inwards, at -80 or faster.
    part.vx = clamp(dx * 2 - 1.3 * part.x + (rand(world) - 0.5) * 200, (-side - part.x) / 0.25, (side - part.x) / 0.25);
    part.spin = (rand(world) - 0.5) * 9;
    part.roll = 3 + 5 * rand(world);
    world.flying.push(part);
  }
}

/** It finds its place in the heap, or slips down it. */
function lie(world: World, shard: Shard) {
  'worklet';
  const count = world.heap.length;
  let column = clamp(Math.floor((shard.x + PLATE.wide) / COLUMN), 0, count - 1);
  for (let k = 0; k < 4; k++) {
    const lower = world.heap[column - 1] < (world.heap[column + 1] ?? 99) ? column - 1 : column + 1;
    // Slips only to a column at least 5 lower, and never into the outermost ones.
    if (lower < 1 || lower > count - 2 || world.heap[lower] > world.heap[column] - 5) break;
    shard.x += (lower - column) * 9;
    column = lower;
  }
  const reach = shard.shape.reduce((most, at) => Math.max(most, at), 0);
  const side = Math.max(0, sideAt(shard.near) - 6 - 0.8 * reach);
  shard.x = clamp(shard.x, -side, side);
  // Uses the height before this piece is added, so it lies on what was there.
  shard.y = shard.near - world.heap[column];
  // An area of 400 adds 4, and no column grows beyond 54.
  world.heap[column] = Math.min(54, world.heap[column] + 2.2 + 0.09 * Math.sqrt(shard.area));
  shard.tilt = 1.08 + 0.3 * rand(world);
  shard.leap = 0;
  shard.vy = 0;
  world.lying.push(shard);
}

/** The larger pieces break again on the plate. */
function land(world: World, shard: Shard) {
  'worklet';
  const size = clamp(shard.area / 9000, 0, 1);
  // Sounds too close together are dropped, except for pieces with an area above 3150.
  if (world.hush > HUSH || size > 0.35) {
    world.hush = 0;
    world.events.push({ what: size > 0.35 ? 'thud' : 'ring', size });
  }
  // While `fly` runs, `world.flying` holds only what it has kept so far, so this count leaves out
  // pieces not yet handled.
  if (shard.area > BREAKS && world.flying.length + world.lying.length < MOST) burst(world, shard);
  else lie(world, shard);
}

export function fly(world: World, dt: number) {
  'worklet';
  const { flying } = world;
  if (!flying.length) return;
  // A new list, because `land` and `burst` add to it during the loop; fresh parts first move in
  // the next call.
  world.flying = [];
  for (const shard of flying) {
    if (shard.wait > 0 && !world.still) {
      shard.wait -= dt;
      // it sags before it goes
      shard.y += 5 * dt;
      world.flying.push(shard);
      continue;
    }
    shard.age += dt;
    shard.vy += GRAVITY * dt;
    shard.x += shard.vx * dt;
    shard.y += shard.vy * dt;
    shard.turn += shard.spin * dt;
    shard.tilt += shard.roll * dt;
    if (world.still) {
      shard.x *= 0.8;
      land(world, shard);
    } else if (shard.vy > 0 && shard.y > shard.near - 4) land(world, shard);
    else world.flying.push(shard);
  }
  const all = world.flying.length === 0;
  // the far ones lie behind
  if (all) world.lying.sort((one, two) => one.near - two.near);
  // While pieces still fly, the heap is reported once for every 40 or more new ones: after 60, not
  // before 100.
  if (!all && world.lying.length < world.settled + 40) return;
  world.settled = world.lying.length;
  world.lies++;
}

/** A blow on the heap: what lies there hops. */
export function hop(world: World, x: number, y: number, force: number) {
  'worklet';
  const reach = 46 + 50 * force;
  // Depth counts double, so the area is an ellipse half as deep as it is wide.
  const hops = (shard: Shard) => (shard.x - x) ** 2 + 4 * (shard.y - y) ** 2 < reach ** 2;
  // At most 24 pieces hop at one blow.
  let left = 24;
  const stays: Shard[] = [];
  for (const shard of world.lying) {
    if (left === 0 || !hops(shard)) {
      stays.push(shard);
      continue;
    }
    left--;
    shard.wait = 0;
    shard.vy = -(120 + 200 * rand(world)) * (0.7 + 0.7 * force);
    shard.vx = (shard.x - x) * (0.6 + rand(world)) - 0.5 * shard.x;
    shard.spin = (rand(world) - 0.5) * 9;
    shard.roll = 4 * (rand(world) - 0.5);
    const column = clamp(Math.floor((shard.x + PLATE.wide) / COLUMN), 0, world.heap.length - 1);
    // Takes off what `lie` adds for this area, but not below zero.
    world.heap[column] = Math.max(0, world.heap[column] - 2.2 - 0.09 * Math.sqrt(shard.area));
    world.flying.push(shard);
  }
  // Nothing was near, or nothing lies there: the world is unchanged and `strike` stays silent.
  if (stays.length === world.lying.length) return false;
  world.lying = stays;
  world.settled = stays.length;
  world.lies++;
  return true;
}
