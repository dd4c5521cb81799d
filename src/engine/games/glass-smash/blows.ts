/*
 * Turns a finger's blow or swipe into damage, all of it kept in the `world` object passed along. A
 * hammer blow goes through `raise`, then `land`, which calls `strike`; there the kind of pane
 * decides whether the glass holds, rings, turns to dice or cracks. Pieces that come loose are
 * handed to `letGo` and taken out of `world.standing`, and `world.stands` goes up when that list
 * is replaced. `world.blow` has to be set before pieces are let go, because `letGo` pushes them
 * away from it.
 */
import { clamp, rand } from '@/kit/numbers/random';
import { cutAlong, dice, star } from './cracks';
import { hop, letGo } from './fall';
import { startle } from './fly';
import { kindOf, outlineOf, paneOf, WIDE } from './panes';
import { holds, type Shape } from './shapes';
import { airAt, type Finger, placed, type Shard, type World } from './world';

export const isGlass = (world: World, x: number, y: number) => {
  'worklet';
  return world.standing.some((shard) => holds(placed(shard), x, y));
};

/** Where a blow lands: one beside the glass is meant for the nearest piece. */
export function aim(world: World, x: number, y: number) {
  'worklet';
  // With nothing standing the place comes back unchanged, so `standing[0]` below exists.
  const { standing } = world;
  if (!standing.length || isGlass(world, x, y)) return { x, y };
  let to = standing[0];
  const far = (shard: Shard) => (shard.x - x) ** 2 + (shard.y - y) ** 2;
  for (const shard of standing) if (far(shard) < far(to)) to = shard;
  const outline = placed(to);
  // Walks from the finger towards the piece in tenths and takes the first place inside, so the
  // blow lands on the side that faces the finger. From x = 100 towards a piece at 0 that reaches
  // out to 55, it tries 90, 80, 70 and 60, then returns 50.
  for (let part = 0.1; part < 1; part += 0.1) {
    const at = { x: x + part * (to.x - x), y: y + part * (to.y - y) };
    if (holds(outline, at.x, at.y)) return at;
  }
  return { x: to.x, y: to.y };
}

/** Nearly gone is gone: nobody has to hunt for the last splinters. */
export function finish(world: World, part: number) {
  'worklet';
  // `part` is a share of the whole pane's area: with a whole of 10000 and a part of 0.2, 2000 left
  // standing falls and 2100 stays.
  const left = world.standing.reduce((sum, { area }) => sum + area, 0);
  if (left > part * world.whole) return;
  for (const shard of world.standing) letGo(world, shard, 0.25 + 0.2 * rand(world), 60);
  world.standing = [];
  world.marks = [];
  world.stands++;
}

/** It swings more and more, and keeps some of it. */
export function sing(world: World, much: number) {
  'worklet';
  // Blows add up until the tone reaches 1. At full force `strike` adds 0.45, so from zero the
  // third blow shatters it (0.45, 0.9, 1.35).
  world.tone += much;
  if (world.tone < 1) return;
  world.tone = 0;
  world.events.push({ what: 'crack', size: 1 });
  world.blow = { x: 0, y: -0.6 * world.high, since: 0, force: 1 };
  // Keeps the pieces as they were before the stars, because `star` drops tiny parts and may return
  // an empty list; then the old pieces fall instead.
  const { standing, high } = world;
  const far = 0.3 * WIDE;
  // from the middle and from both sides, all at once
  for (const [x, y] of [
    [0, -0.6 * high],
    [-far, -0.5 * high],
    [far, -0.7 * high],
  ]) {
    world.standing = star(world, x, y, 0.6, 220);
  }
  const pieces = world.standing.length ? world.standing : standing;
  world.standing = [];
  // A push of 300 stays below the 330 that `letGo` asks for before a piece may leap.
  for (const shard of pieces) letGo(world, shard, 0.12 * rand(world), 300);
  world.stands++;
  startle(world, 0, -0.6 * high);
}

/** So long a cut has to be. */
const CUT = 50;

export function cut(world: World, { fromX, fromY, x, y }: Pick<Finger, 'fromX' | 'fromY' | 'x' | 'y'>) {
  'worklet';
  const [dx, dy] = [x - fromX, y - fromY];
  const long = Math.sqrt(dx * dx + dy * dy);
  if (long < CUT) return;
  // `cutAlong` returns false and leaves the standing pieces alone unless it gets parts on both
  // sides. The second try keeps the direction but runs through the largest piece; with nothing
  // standing, `most` is undefined and the swipe does nothing.
  if (!cutAlong(world, fromX, fromY, dx, dy)) {
    // a line that passes by is meant for the largest piece
    let most = world.standing[0];
    for (const shard of world.standing) if (shard.area > most.area) most = shard;
    if (!most || !cutAlong(world, most.x, most.y, dx, dy)) return;
  }
  // a bruise falls with its piece
  world.marks = world.marks.filter((mark) => isGlass(world, mark.x, mark.y));
  // A swipe of 150 gives 0.5; the shortest that counts, 50, would give 0.17 and is raised to 0.3.
  world.events.push({ what: 'cuts', size: clamp(long / 300, 0.3, 1) });
  startle(world, (fromX + x) / 2, (fromY + y) / 2);
  finish(world, 0.2);
}

/** The rim, for a thumb. */
const RIM = 30;

/** How far a place is from the rim of the glass, inwards. */
function rimAt(shape: Shape, x: number, y: number) {
  'worklet';
  // Takes the smallest signed distance to the lines through the edges. It is positive inside only
  // if the corners run clockwise on screen, with y growing downwards: for the edge from (0, -100)
  // to (100, -100), the point (50, -60) gives about 40. The added 0.01 keeps an edge of no length
  // from dividing by zero.
  let least = 1e9;
  for (let i = 0; i < shape.length; i += 2) {
    const ex = shape[(i + 2) % shape.length] - shape[i];
    const ey = shape[(i + 3) % shape.length] - shape[i + 1];
    const long = Math.sqrt(ex * ex + ey * ey) + 0.01;
    least = Math.min(least, (ex * (y - shape[i + 1]) - ey * (x - shape[i])) / long);
  }
  return least;
}

function bruise(world: World, x: number, y: number, force: number) {
  'worklet';
  world.marks.push({ x, y, turn: 360 * rand(world), size: 0.7 + 0.6 * force });
  // Keeps the newest 14 marks.
  if (world.marks.length > 14) world.marks.shift();
  world.due = 0.5;
}

/** Whoever goes on striking where a glass is strong gets through as well. */
const STUBBORN = 5;

function strike(world: World, x: number, y: number, force: number) {
  'worklet';
  const { tough } = paneOf(world.round);
  const kind = kindOf(world);
  // With no glass left the blow goes to the heap, and it rings only if something there hopped.
  if (!world.standing.length) {
    world.hops = hop(world, x, y, force);
    if (world.hops) world.events.push({ what: 'ring', size: 0.2 + 0.3 * force });
    return;
  }
  // Wear widens the reach by 7% a step, up to 14 steps. At force 0.5 and toughness 1 it is 154 on
  // fresh glass and about 262 after ten steps.
  const reach = ((66 + 176 * force) * (1 + 0.07 * Math.min(14, world.worn))) / tough;
  const hit = isGlass(world, x, y);
  if (!hit && !world.standing.some((shard) => Math.abs(shard.x - x) + Math.abs(shard.y - y) < 46)) return;
  world.blow = { x, y, since: 0, force };
  if (force > 0.6 && !world.still) world.stop = 0.07;
  startle(world, x, y);

  if (kind === 'singing') {
    world.events.push({ what: 'sings', size: force });
    return sing(world, 0.2 + 0.25 * force);
  }
  if (kind === 'edge') {
    // Only a hit more than `RIM` inwards holds, and only until the wear reaches `STUBBORN`. A blow
    // just beside the glass is no hit, so it makes dice at once.
    if (hit && rimAt(outlineOf(world.round, world.high), x, y) > RIM && world.worn < STUBBORN) {
      world.worn++;
      world.events.push({ what: 'holds', size: force });
      return;
    }
    world.events.push({ what: 'dice', size: 1 });
    return dice(world, x, y);
  }
  if (kind === 'cut' && world.worn < STUBBORN) {
    world.worn++;
    world.events.push({ what: 'holds', size: force });
    return bruise(world, x, y, force);
  }

  world.worn++;
  world.events.push({ what: 'crack', size: 0.4 + 0.6 * force });
  if (!world.still) {
    for (let i = 0; i < 14 + 14 * force; i++) {
      const turn = rand(world) * 6.28;
      const pace = (60 + 300 * rand(world)) * (0.7 + force);
      world.dust.push({ x, y, vx: Math.cos(turn) * pace, vy: Math.sin(turn) * pace - 80, age: 0 });
    }
  }
  // The pane takes blows until `holds` is used up: from 1, a blow of 0.5 leaves 0.05 and a bruise,
  // and the next one breaks through.
  if (world.holds > 0) {
    world.holds -= 0.6 + 0.7 * force;
    if (world.holds > 0) return bruise(world, x, y, force);
  }
  // what was loose already falls, the nearest first
  const left = world.standing.reduce((sum, { area }) => sum + area, 0);
  const last = left < 0.16 * world.whole;
  // Chosen before `star` runs, so cracks made by this very blow don't fall yet. Once less than 16%
  // of the pane stands, everything counts as loose.
  const falls = (shard: Shard) => last || (shard.cracked && (shard.x - x) ** 2 + (shard.y - y) ** 2 < (0.75 * reach) ** 2);
  const loose = world.standing.filter(falls);
  world.standing = world.standing.filter((shard) => !falls(shard));
  for (const shard of loose) {
    letGo(world, shard, Math.sqrt((shard.x - x) ** 2 + (shard.y - y) ** 2) / 1500, 190 + 420 * force);
  }
  if (world.standing.length) {
    world.standing = star(world, x, y, force, reach);
    // the cracks find the bruises, and run on from there
    for (const mark of world.marks.slice(-4)) world.standing = star(world, mark.x, mark.y, 0, 0.5 * reach);
    // Only the last four bruises are cracked open, but all of them are cleared.
    world.marks = [];
    const hole = 15 + 26 * force;
    const punched = (shard: Shard) => (shard.x - x) ** 2 + (shard.y - y) ** 2 < hole ** 2 && shard.area < 2200;
    // `letGo` changes neither place nor area, so `punched` answers the same in the filter below
    // and no piece both stands and flies.
    for (const shard of world.standing) if (punched(shard)) letGo(world, shard, 0, 240 + 380 * force);
    world.standing = world.standing.filter((shard) => !punched(shard));
    world.sag = 0.15;
  }
  world.stands++;
  // A negative `breath` means it hasn't begun; setting it to 0 keeps later blows from sending the
  // event again.
  if (kind === 'breath' && world.breath < 0) {
    const air = airAt(world.high);
    if (!isGlass(world, air.x, air.y) || world.standing.length > 30) {
      world.breath = 0;
      world.events.push({ what: 'breath' });
    }
  }
}

export function raise(world: World, x: number, y: number) {
  'worklet';
  // Leaves `hammer.force` as it is, though `land` strikes with it.
  const { hammer } = world;
  hammer.x = x;
  hammer.y = y;
  hammer.since = 0;
  hammer.back = 0.25;
  hammer.phase = 'raised';
  hammer.side = x > -10 ? -1 : 1;
}

/** The hammer meets the glass. */
export function land(world: World) {
  'worklet';
  const { hammer } = world;
  // no two places break alike
  world.seed += Math.floor(Math.abs(31 * hammer.x + 17 * hammer.y));
  // Comes after the seed has moved, since the cracks draw their chance from it: a hammer at (10,
  // -20) adds 30.
  strike(world, hammer.x, hammer.y, hammer.force);
  hammer.phase = 'leaving';
  hammer.since = 0;
}
