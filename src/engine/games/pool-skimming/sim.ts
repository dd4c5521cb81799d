import { clamp, smoothstep } from '@/kit/numbers/random';
import { COMES, drip, FLOATS, moveBee, moveFrog, swim } from './company';
import { DOZES, fall, float, part, RING, roll, windAt } from './leafing';
import type { Place } from './places';
import { moveWaves, press } from './waves';
import { type Kept, keepPool, newWorld, type World } from './world';

/** All moves in steps of this length, so that it is the same water on each phone. */
const STEP = 1 / 60;
/** The ring stands so far before the finger, once it is led. */
const AHEAD = 44;
const LEFT_AFTER = 3.5;
export const STANDS = 6;
/** How far a leaf on the floor rises with each lift above it: all of the way is 1. */
const DRAWS_UP = 0.65;
/** Seconds in clear water until a gust goes through the heap. */
const GUST = 0.7;

function aim({ net, place }: World) {
  'worklet';
  const { pool } = place;
  net.toX = clamp(net.fingerX, pool.x + RING * 0.6, pool.x + pool.width - RING * 0.6);
  net.toY = clamp(net.fingerY - net.ahead, pool.y + RING * 0.6, pool.y + pool.height - RING * 0.6);
}

const inReach = ({ pool }: Place, x: number, y: number) => {
  'worklet';
  return x > pool.x - 40 && x < pool.x + pool.width + 40 && y > pool.y - 40 && y < pool.y + pool.height + 90;
};

/** Seconds until leaves that were tossed up lie again. */
export const TOSS = 1.5;
const onHeap = ({ place: { heap }, leaves, heaped }: World, x: number, y: number) => {
  'worklet';
  return Math.abs(x - heap.x) < 68 && Math.abs(y - heap.y) < 30 && (heaped.length > 0 || leaves.some(({ where }) => where === 'heap'));
};

function toss(world: World) {
  'worklet';
  if (world.still || world.tossed < 0.5 * TOSS) return;
  world.tossed = 0;
  world.events.push({ what: 'heap', count: 4 });
}

/** The finger calls the net, and leads it through the water. */
export function touchPool(world: World, id: number, x: number, y: number) {
  'worklet';
  const { net, place } = world;
  world.idle = 0;
  // A tap hurries who comes to swim.
  if (world.clear >= 0 && world.clear < COMES) world.clear = COMES;
  if (net.id !== undefined || !inReach(place, x, y)) return;
  if (onHeap(world, x, y)) {
    toss(world);
    // In clear water there is nothing for the net.
    if (world.clear >= 0) return;
  }
  net.id = id;
  net.fingerX = x;
  net.fingerY = y;
  net.ahead = 0;
  net.scoops = 0;
  net.shoves = false;
  net.comes = net.high > 0.4;
  net.down = true;
  aim(world);
}

export function movePool(world: World, id: number, x: number, y: number) {
  'worklet';
  const { net } = world;
  if (net.id !== id) return;
  net.ahead = Math.min(AHEAD, net.ahead + 0.6 * Math.hypot(x - net.fingerX, y - net.fingerY));
  net.fingerX = x;
  net.fingerY = y;
  aim(world);
}

/** Lifts the net, with all that lies in its ring. */
function lift(world: World) {
  'worklet';
  const { net, leaves, place, waves } = world;
  net.down = false;
  net.drips = 1.7;
  const [x, y] = [net.x - place.pool.x, net.y - place.pool.y];
  let count = 0;
  let torn = false;
  let sunk = false;
  for (const leaf of leaves) {
    if (leaf.where !== 'water' || Math.hypot(leaf.x - x, leaf.y - y) > RING - 2) continue;
    // Water goes up with the net, and draws up what lies below it: patience works, too.
    if (leaf.deep > 0) {
      leaf.deep = Math.max(0, leaf.deep - DRAWS_UP);
      if (leaf.deep > 0) sunk = true;
      else world.events.push({ what: 'rises' });
      continue;
    }
    // A net that is torn up lets the water take them back.
    if (net.speed > 620) {
      torn = true;
      continue;
    }
    leaf.where = 'net';
    leaf.dx = 0.8 * (leaf.x - x);
    leaf.dy = 0.8 * (leaf.y - y);
    leaf.away = 0;
    count++;
  }
  press(waves, x, y, RING + 12, 0.5);
  if (torn || (count === 0 && net.shoves)) world.events.push({ what: 'torn' });
  else if (sunk && count === 0) world.events.push({ what: 'sunk' });
  const most = count > world.most;
  if (most) world.most = count;
  world.events.push({ what: 'lift', count, most, kept: keepPool(world) });
}

export function leavePool(world: World, id: number) {
  'worklet';
  const { net } = world;
  if (net.id !== id) return;
  net.id = undefined;
  world.idle = 0;
  // A tap is a wish, too: the net goes there, dips, and comes up.
  if (net.comes || net.high > 0.3) net.scoops = 0.5;
  else lift(world);
}

/** For those who play without a finger: it scoops where the most leaves are. */
export function helpPool(world: World) {
  'worklet';
  const { net, leaves, place } = world;
  if (net.id !== undefined || net.scoops > 0) return;
  world.idle = 0;
  let best = -1;
  let most = 0;
  for (let n = 0; n < leaves.length; n++) {
    const { x, y, where } = leaves[n];
    if (where !== 'water') continue;
    let near = 0;
    for (const other of leaves) if (other.where === 'water' && Math.hypot(other.x - x, other.y - y) < RING) near++;
    if (near > most) {
      most = near;
      best = n;
    }
  }
  if (best < 0) return;
  const { x, y } = leaves[best];
  // What has sunk comes up with it.
  for (const leaf of leaves) if (Math.hypot(leaf.x - x, leaf.y - y) < RING) leaf.deep = 0;
  net.fingerX = place.pool.x + x;
  net.fingerY = place.pool.y + y;
  net.ahead = 0;
  net.comes = true;
  net.down = true;
  net.scoops = 0.5;
  aim(world);
}

function moveNet(world: World, dt: number) {
  'worklet';
  const { net, place, waves } = world;
  const { pool, home } = place;
  // Empty, the net goes back to its place.
  const idle = !net.down && net.drips <= 0.05;
  if (idle) {
    net.toX = home.x;
    net.toY = home.y;
  }
  const ease = Math.min(1, (idle ? 5 : 16) * dt);
  const [dx, dy] = [(net.toX - net.x) * ease, (net.toY - net.y) * ease];
  net.vx += (dx / dt - net.vx) * Math.min(1, 14 * dt);
  net.vy += (dy / dt - net.vy) * Math.min(1, 14 * dt);
  net.speed = Math.hypot(net.vx, net.vy);
  net.x += dx;
  net.y += dy;
  // It sets down where it is called to; a finger that hurries on does not wait for that.
  net.waits = net.comes ? net.waits + dt : 0;
  if (net.comes && (net.waits > 0.45 || Math.hypot(net.toX - net.x, net.toY - net.y) < 5)) net.comes = false;
  const dips = net.down && !net.comes;
  net.high += ((dips ? 0 : 1) - net.high) * Math.min(1, (dips ? 10 : 5) * dt);
  if (net.scoops > 0 && dips) {
    net.scoops -= dt;
    if (net.scoops <= 0) lift(world);
  }
  if (!net.down || net.high > 0.4 || net.speed < 12) return;
  // Before the ring water heaps up, behind it it sinks.
  const [x, y] = [net.x - pool.x, net.y - pool.y];
  const [ux, uy] = [net.vx / net.speed, net.vy / net.speed];
  const force = 0.0000036 * Math.min(net.speed, 800) ** 2 + 0.0003 * net.speed;
  press(waves, x + ux * RING, y + uy * RING, 26, force);
  press(waves, x - ux * RING * 0.8, y - uy * RING * 0.8, 26, -force);
}

function moveLeaves(world: World, dt: number) {
  'worklet';
  const { leaves, net, place } = world;
  let left = 0;
  let heaped = 0;
  const bare = !leaves.some(({ where, away }) => where === 'water' || (where === 'air' && away >= 0));
  let called = false;
  for (const leaf of leaves) {
    if (leaf.where === 'air') {
      left++;
      fall(world, leaf, dt, bare && !called);
      called = true;
    } else if (leaf.where === 'water') {
      float(world, leaf, dt);
      left++;
    } else if (leaf.where === 'net') {
      left++;
      // When it has dripped, the net is emptied at the edge.
      if (net.drips < 0.7 || net.down) leaf.away = Math.min(1, leaf.away + 1.9 * dt);
      if (leaf.away <= 0) {
        leaf.x = net.x - place.pool.x + leaf.dx;
        leaf.y = net.y - place.pool.y + leaf.dy;
      }
      if (leaf.away < 1) continue;
      leaf.where = 'heap';
      heaped++;
    }
  }
  part(leaves);
  if (heaped) world.events.push({ what: 'heap', count: heaped });
  if (left || world.clear >= 0) return;
  world.clear = 0;
  world.events.push({ what: 'clear', guest: world.pool.guest, kept: { clear: true, lies: [], most: world.most } });
}

function live(world: World) {
  'worklet';
  const { net, bee, frog, pool, waves, place } = world;
  const before = windAt(world);
  world.time += STEP;
  if (net.id === undefined) world.idle += STEP;
  world.tossed += STEP;
  moveNet(world, STEP);
  drip(world, STEP);
  const wind = windAt(world);
  if (wind > 0 && world.clear < 0) {
    if (before === 0) world.events.push({ what: 'wind' });
    // small waves run before it
    const at = (world.time * 7.3) % 1;
    press(waves, at * place.pool.width, ((world.time * 190) % (place.pool.height + 60)) - 30, 24, 0.35 * wind);
  }
  moveWaves(waves);
  moveLeaves(world, STEP);
  roll(world, STEP);
  if (bee) moveBee(world, bee, STEP);
  if (frog) moveFrog(world, frog, STEP);
  if (world.clear < 0) return;
  const since = world.clear;
  world.clear += STEP;
  // A last gust shows that the heap is there to be played with.
  if (since < GUST && world.clear >= GUST) toss(world);
  swim(world, STEP);
  if (since < STANDS && world.clear >= STANDS) world.events.push({ what: 'stands' });
  if (pool.ball && world.ball && Math.hypot(world.ball.x - world.guest.x, world.ball.y - world.guest.y) < 52) {
    // whoever swims there pushes it along
    world.ball.vx += 160 * Math.sin(world.guest.turn) * STEP * 4;
    world.ball.vy -= 160 * Math.cos(world.guest.turn) * STEP * 4;
  }
}

/** So few that one might look for them. */
export function fewLeft({ leaves }: World) {
  'worklet';
  let left = 0;
  for (const { where } of leaves) if (where === 'water' || where === 'air') left++;
  return left < 4;
}

export function stepPool(world: World, seconds: number) {
  'worklet';
  const { net, idle, clear } = world;
  world.owed = Math.min(world.owed + seconds, 0.12);
  while (world.owed > STEP - 1e-6) {
    world.owed -= STEP;
    live(world);
  }
  if (net.down && net.high < 0.4 && net.speed > 25) world.events.push({ what: 'rush', pace: smoothstep(20, 700, net.speed) });
  if (clear < 0 && idle < LEFT_AFTER && world.idle >= LEFT_AFTER && fewLeft(world)) world.events.push({ what: 'left' });
}

/** The current dies down some time after the last touch; sooner for people who want no motion. */
export function resting({ net, waves, idle, clear, still, bee, leaves, tossed }: World) {
  'worklet';
  if (tossed < TOSS) return false;
  if (net.id !== undefined || net.down || net.drips > 0 || net.speed > 1) return false;
  if (bee && (bee.state === 'edge' || bee.state === 'flying' || bee.state === 'net')) return false;
  if (leaves.some(({ where, away }) => where === 'net' || (where === 'air' && away >= 0))) return false;
  if (still) return idle > 9 && (clear < 0 || clear > STANDS + 1);
  return waves.calm && idle > DOZES[1] && (clear < 0 || clear > FLOATS + 1);
}

/** The pool as it goes on: whoever swam in it still does. */
export function openPool(kept: Kept, place: Place) {
  const world = newWorld(kept, place);
  if (world.clear >= 0) for (let n = 0; n < 2; n++) swim(world, STEP);
  return world;
}
