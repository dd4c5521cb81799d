/*
 * Turns touches, and the deeds offered to a screen reader, into changes of the World that is
 * passed in. One finger leads: touchDown stores it in `world.finger`, touchMove follows it, and
 * touchUp lets it go and decides what becomes of the balloon in `world.blown`. A finger that comes
 * down is tried against its targets in a fixed order, and a new balloon begins only when none of
 * them answers. What happened goes out through `world.events`.
 */
import { rand } from '@/kit/numbers/random';
import { balloonAt, burst, letFly } from './bursts';
import { pullOn, pushPicture } from './ceiling';
import { longAt, stroked, twist } from './dogs';
import { type Balloon, BIG, type Dog, inkAt, kindOf, newBalloon, TIED, type World } from './world';

function onKnot({ x, y, radius, lean }: Balloon, px: number, py: number) {
  'worklet';
  // The knot lies 1.4 radii below the middle and swings with the lean: at radius 40 and lean 0 it
  // is 56 under it. Touches less than 20 away count.
  const [kx, ky] = [x - 1.4 * radius * Math.sin(lean), y + 1.4 * radius * Math.cos(lean)];
  return Math.hypot(px - kx, py - ky) < 20;
}

/** What a finger does to a balloon depends on the wall. */
function prick(world: World, balloon: Balloon, x: number, y: number) {
  'worklet';
  const kind = kindOf(world.round);
  if (balloon.does === 'sighs') return;
  if (kind === 'cactus' && !balloon.old) {
    // Soft fingers: it gives way, and slips off to the side.
    balloon.squashing += 9;
    // The push grows with the distance from the middle: touched 10 to the left of it, a balloon
    // gains 50 to the right.
    balloon.vx += 5 * (balloon.x - x);
    balloon.vy += 5 * (balloon.y - y);
    // and the cactus says who could
    if (!world.still && !world.cactus.held) {
      world.cactus.y -= 34;
      world.cactus.vx = 0;
      world.cactus.lean = balloon.x < world.cactus.x ? -0.3 : 0.3;
    }
    world.events.push({ what: 'shied' });
  } else if (kind !== 'pegs' || balloon.old) burst(world, balloon, x, y);
  else if (balloon.pegged) {
    letFly(world, balloon);
    world.events.push({ what: 'unpegged' });
  }
}

export function touchUp(world: World, finger: number) {
  'worklet';
  if (finger !== world.finger) return;
  const { blown, cactus } = world;
  world.finger = -1;
  cactus.held = false;
  if (!blown) return;
  world.blown = undefined;
  blown.age = 0;
  // An old one that is still too small becomes 'tired' instead of flying off, so that touchDown
  // can take it up again.
  if (blown.old && blown.radius < TIED) {
    blown.does = 'tired';
    return;
  }
  if (blown.radius < TIED) return letFly(world, blown);
  blown.does = 'rises';
  blown.toX = blown.x;
  // It is sent 60 up, but not over the top edge: with the top at 104, a radius of 50 and y at 190,
  // the goal is 154 and not 130.
  blown.toY = Math.max(world.place.top + blown.radius, blown.y - 60);
  world.events.push({ what: blown.old ? 'young' : 'tied' });
}

function dogAt({ dogs }: World, x: number, y: number) {
  'worklet';
  return dogs.find((one) => Math.hypot(one.x - x, one.y - y) < 44);
}

function pat(world: World, dog: Dog) {
  'worklet';
  dog.glad = 1;
  world.events.push({ what: 'patted' });
}

/** A finished picture swings on its nail, and a dog likes to be patted. */
function touchFinished(world: World, x: number, y: number) {
  'worklet';
  const { place, hung, round, still } = world;
  const dog = dogAt(world, x, y);
  if (dog) return pat(world, dog);
  if (kindOf(round) === 'ceiling' || y < place.top || y > place.top + place.high) return;
  world.idle = 0;
  if (!still) hung.tilting += x < place.width / 2 ? 0.35 : -0.35;
  world.events.push({ what: 'creak' });
}

/** A finger is wider than its middle. */
const THUMB = 14;

export function touchDown(world: World, finger: number, x: number, y: number) {
  'worklet';
  if (world.done) {
    touchFinished(world, x, y);
    return;
  }
  if (world.salute > 0) {
    // Nobody has to wait for the last ones.
    const last = balloonAt(world, x, y);
    if (last) burst(world, last, x, y);
    return;
  }
  if (world.finger >= 0 && finger !== world.finger) {
    // The other fingers only burst what they meet.
    const met = balloonAt(world, x, y);
    // The one being blown up is left out, or a second finger could burst it under the first.
    if (met && met !== world.blown) prick(world, met, x, y);
    return;
  }
  // The same finger may come down again without having been lifted. Its breath is ended first, or
  // `world.blown` could be overwritten and that balloon left at 'grows'.
  touchUp(world, finger);
  world.finger = finger;
  world.fingerX = x;
  world.fingerY = y;
  world.swipeX = 0;
  world.swipeY = 0;
  world.idle = 0;
  const { cactus, place, round, balloons } = world;
  const kind = kindOf(round);
  if (kind === 'cactus' && Math.hypot(x - cactus.x, y - cactus.y + 46) < 74) {
    cactus.held = true;
    return;
  }
  const tired = balloons.find((one) => one.does === 'tired' && Math.hypot(one.x - x, one.y - y) < 44);
  if (tired) {
    tired.does = 'grows';
    world.blown = tired;
    return;
  }
  // One right under the finger goes before a neighbour that is only within THUMB.
  const touched = balloonAt(world, x, y, 0) ?? balloonAt(world, x, y, THUMB);
  const dog = touched ? undefined : dogAt(world, x, y);
  if (dog) return pat(world, dog);
  // Asked before `touched` is pricked, since a finger on the knot may also be within reach of a
  // balloon: the knot wins, and nothing bursts.
  const knotted = kind === 'pegs' ? undefined : balloons.find((one) => one.does === 'rises' && !one.twists && onKnot(one, x, y));
  if (knotted) {
    knotted.does = 'sighs';
    knotted.age = 0;
    world.events.push({ what: 'sigh', size: knotted.radius / BIG });
    return;
  }
  if (touched) return prick(world, touched, x, y);
  const long = longAt(world, x, y);
  if (long) {
    // Held tightly it squeaks, and waits for the stroke.
    long.squashing += 5;
    world.events.push({ what: 'shied' });
    return;
  }
  if (kind === 'ceiling') {
    pushPicture(world, x, y);
    return;
  }
  // One that flies is led by the finger.
  if (y >= place.floor || y < place.top || (kind === 'pegs' && balloons.some(({ does }) => does === 'flies'))) return;
  world.blown = newBalloon(x, y, 5, inkAt(world, x, y), rand(world), 'grows');
  // The same object is now in `balloons` and in `world.blown`, so dropBreath has to take it out of
  // both.
  balloons.push(world.blown);
}

/** Who moves on at once has not been blowing: it is a swipe. */
function dropBreath(world: World) {
  'worklet';
  const { blown, fingerX, fingerY } = world;
  // What stays: an old one, a breath of more than 0.3, and one whose finger is still within 14 of
  // the balloon's goal.
  if (!blown || blown.old || blown.age > 0.3 || Math.hypot(fingerX - blown.toX, fingerY - blown.toY) < 14) return;
  world.balloons = world.balloons.filter((one) => one !== blown);
  world.blown = undefined;
}

export function touchMove(world: World, finger: number, x: number, y: number) {
  'worklet';
  if (finger !== world.finger) return;
  const { cactus, fingerX, fingerY } = world;
  // Smoothed over the last moves: at a steady 5 points a move it settles at 300, where the 120
  // added equals the 0.4 that is lost.
  world.swipeX = 0.6 * world.swipeX + 24 * (x - fingerX);
  world.swipeY = 0.6 * world.swipeY + 24 * (y - fingerY);
  world.fingerX = x;
  world.fingerY = y;
  const kind = kindOf(world.round);
  // Has to come after the finger's new place is stored, which it reads, and before `world.blown`
  // is checked, so that this same move can already twist or burst.
  dropBreath(world);
  if (world.blown || cactus.held || kind === 'cactus' || kind === 'pegs') return;
  stroked(world, fingerX, fingerY, x, y);
  const touched = balloonAt(world, x, y, 0);
  if (touched && touched.does !== 'sighs' && touched.does !== 'tired') burst(world, touched, x, y);
}

/** For who doesn't see them: the next one bursts, or is twisted, or bursts on the side that pulls more. */
export function burstNext(world: World) {
  'worklet';
  if (world.salute > 0 || world.done) return;
  world.idle = 0;
  const { balloons, round, hung } = world;
  if (kindOf(round) === 'ceiling' && balloons.length === 0) {
    // The exact middle is within reach for pushPicture, and a picture on its nail is put straight
    // by it.
    pushPicture(world, world.place.width / 2, hung.y);
    return;
  }
  const long = balloons.find(({ twists, does }) => twists && does === 'rises');
  // twist takes the free place nearest to this number, so calling again and again ends in a dog.
  if (long) return twist(world, long, rand(world));
  const side = pullOn(world) > 0 ? 1 : -1;
  let best: Balloon | undefined;
  for (const one of balloons) {
    if (one.does !== 'rises' && one.does !== 'holds') continue;
    // it has to be where it belongs
    if (one.tie === undefined && Math.hypot(one.x - one.toX, one.y - one.toY) > 50) continue;
    // Compared by the pull on the heavier side: with `side` at 1, a tie of 2 beats one of -1. No
    // tie counts as 0, and among equals the first one stays.
    if (!best || side * (one.tie ?? 0) > side * (best.tie ?? 0)) best = one;
  }
  if (!best) return;
  if (best.pegged) letFly(world, best);
  else burst(world, best, best.x, best.y + 10);
}

/** Without a bang: its knot is opened. */
export function sighNext(world: World) {
  'worklet';
  // Long ones are passed over, as they are in touchDown when it looks for a knot.
  const one = world.balloons.find(({ does, twists }) => does === 'rises' && !twists);
  if (!one || world.salute > 0) return;
  one.does = 'sighs';
  one.age = 0;
  world.events.push({ what: 'sigh', size: one.radius / BIG });
}
