import { isCalm } from '../../shared/balls/balls';
import { IDLE } from './sim';
import { strum } from './sky';
import { RISEN, type World } from './world';

function down(world: World, finger: number, x: number, y: number) {
  'worklet';
  const { cloud, place, basket } = world;
  world.idle = 0;
  world.calls = false;
  if (strum(world, x, y)) return;
  if (cloud && !world.full && Math.abs(x - cloud.x) < 1.1 * cloud.wide && Math.abs(y - cloud.y) < 0.8 * cloud.wide) {
    cloud.finger = finger;
    cloud.atX = cloud.x;
    cloud.atY = cloud.y;
    cloud.dip.speed += 120;
    return;
  }
  if (world.hand) return;
  // who takes hold of the basket keeps hold of it there; from elsewhere it comes to the finger
  const off = basket.x - x;
  world.hand = { finger, x, fromX: x, off: Math.abs(off) < 1.2 * place.radius ? off : 0 };
}

function move(world: World, finger: number, x: number, y: number) {
  'worklet';
  const { cloud, hand } = world;
  strum(world, x, y);
  if (cloud?.finger === finger) {
    cloud.atX = x;
    cloud.atY = y;
  }
  if (hand?.finger === finger) hand.x = x;
}

function up(world: World, finger: number, _x: number, _y: number) {
  'worklet';
  if (world.cloud?.finger === finger) world.cloud.finger = -1;
  if (world.hand?.finger === finger) world.hand = undefined;
}

function resting({ full, poured, notes, rising, heap, hand, tip, idle, stars, moon, basket, late, stands, sung }: World) {
  'worklet';
  if (hand || tip.at || !isCalm(heap) || idle < IDLE) return false;
  if (full) return late === 1 && (poured === 0 || (stands > RISEN && sung > notes.length && rising.every(({ bright }) => !bright)));
  return stars.every(({ lies }) => lies) && Math.abs(basket.vx) < 1 && !moon?.speed;
}

export const HANDS = { down, move, up, resting };

/** For those who play without a finger: the next star comes to the basket, and no other one falls meanwhile. */
export function callStar(world: World) {
  'worklet';
  const { stars, drops, next, full } = world;
  world.idle = 0;
  if (full) return;
  world.calls = true;
  let waits = true;
  for (const star of stars) {
    if (star.homes) continue;
    star.homes = true;
    star.lies = false;
    star.flies = 0;
    waits = false;
  }
  if (waits && next < drops.length) world.clock = Math.max(world.clock, drops[next].at);
}

export function tipOut(world: World) {
  'worklet';
  world.idle = 0;
  if (world.full) world.tips = true;
}

/** The next night comes to the same meadow: what was lit goes out slowly, and the sky grows light again. */
export function beginNight(world: World, next: World) {
  'worklet';
  const { flowers, late, seconds, events } = world;
  for (let n = 0; n < flowers.length; n++) next.flowers[n].lit = flowers[n].lit;
  Object.assign(world, next, { hand: undefined, cloud: next.cloud, moon: next.moon, late, seconds, events });
}
