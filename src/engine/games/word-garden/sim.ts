import { approach, swing, turnBetween } from '@/kit/numbers/motion';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { CLOSED, type Garden, toFlower } from './garden';
import { FALLS, tug } from './hands';
import { wayOf } from './sheet';

/** Quicker than this, a finger slips off a closed petal: in its own reach a second. */
const SLIPS = 5;
/** So many seconds a plucked petal takes to the ground. */
const SAILS = 1.6;

function stepLettered(world: Garden, dt: number) {
  'worklet';
  const { finger, lettered, path } = world;
  const at = finger && finger.does !== 'pulls' && finger.does !== 'reads' ? toFlower(world, finger.x, finger.y) : undefined;
  const far = at ? Math.hypot(at.x, at.y) : 0;
  let moves = false;
  for (let n = 0; n < lettered.length; n++) {
    const petal = lettered[n];
    if (petal.off > 0 && petal.off < 1) {
      // It sails down to the bed.
      petal.off = Math.min(1, petal.off + (world.places.still ? 9 : dt) / SAILS);
      moves = true;
    }
    const aside = at ? turnBetween(wayOf(2 * n), Math.atan2(at.y, at.x)) : 9;
    const under = far > 22 && far < 112 && Math.abs(aside) < 0.64;
    // A wet one hangs down, whichever way it grows.
    const heavy = petal.wet ? -0.34 * Math.cos(wayOf(2 * n)) : 0;
    let [curl, bend] = [petal.closed ? CLOSED : petal.wet ? 0.62 : -0.1 * world.wide, petal.closed ? 0.5 : -heavy];
    if (under && petal.closed) {
      // Drawn outwards it unrolls; a hasty hand slips off, and it trembles.
      if ((finger?.speed ?? 0) < SLIPS) curl = CLOSED * (1 - smoothstep(26, 92, far));
      else petal.bend.speed += 40 * dt * Math.sign(aside);
      bend = 0.5 * aside;
      if (petal.curl.at < 0.45) {
        petal.closed = false;
        world.events.push({ what: 'opened', kept: { shut: lettered.map((_, k) => k).filter((k) => lettered[k].closed) } });
      }
    } else if (under) {
      curl = -0.85 * smoothstep(20, 70, far);
      bend = 0.75 * aside;
    } else if (path.includes(n)) curl = -0.22;
    // A finger holds a petal; without one it swings for a while.
    const held = under ? 0.75 : 0.16;
    if (swing(petal.curl, curl, dt, under ? 20 : 13, under ? 0.8 : 0.3)) moves = true;
    if (swing(petal.bend, bend, dt, under ? 24 : 12, held)) moves = true;
    petal.bend.at = clamp(petal.bend.at, -0.8, 0.8);
    petal.dusted = approach(petal.dusted, path.includes(n) ? 1 : 0, dt, 0.09);
    if (petal.dusted !== (path.includes(n) ? 1 : 0)) moves = true;
  }
  return moves;
}

function stepWorded(world: Garden, dt: number) {
  'worklet';
  let moves = false;
  for (const petal of world.worded) {
    if (swing(petal.out, 1, dt, 4.6, 0.62)) moves = true;
    if (swing(petal.curl, -0.16 * world.wide, dt, 10, 0.2)) moves = true;
    if (swing(petal.bend, 0, dt, 9, 0.14)) moves = true;
    petal.bend.at = clamp(petal.bend.at, -0.7, 0.7);
    const says = petal.out.at > 0.8 ? Math.min(petal.word.length, petal.says + 9 * dt) : petal.says;
    if (says !== petal.says) moves = true;
    petal.says = says;
  }
  return moves;
}

function stepGrains(world: Garden, dt: number) {
  'worklet';
  const { grains, worded } = world;
  for (let n = grains.length - 1; n >= 0; n--) {
    const grain = grains[n];
    if (grain.to === -1) continue;
    grain.age += dt;
    if (grain.age < 0) continue;
    if (grain.to === FALLS) {
      grain.vy += 420 * dt;
      grain.vx *= Math.exp(-1.2 * dt);
    } else {
      const way = wayOf(worded[grain.to].direction);
      const pull = 1 - Math.exp(-9 * dt);
      grain.vx = lerp(grain.vx, 5 * (74 * Math.cos(way) - grain.x), pull);
      grain.vy = lerp(grain.vy, 5 * (74 * Math.sin(way) - grain.y), pull);
    }
    grain.x += grain.vx * dt;
    grain.y += grain.vy * dt;
    if (grain.age > 0.95) grains.splice(n, 1);
  }
  return grains.some(({ to }) => to !== -1);
}

function stepHead(world: Garden, dt: number) {
  'worklet';
  const { finger, places, x, y, turn } = world;
  let [toX, toY, helps] = [0, 0, 0];
  if (finger?.does === 'pulls') {
    // The stem gives a little, and then comes out of the earth.
    const [dx, dy] = [(100 * (finger.x - places.head.x)) / places.reach, (100 * (finger.y - places.head.y)) / places.reach];
    const far = Math.hypot(dx, dy);
    const gives = 46 * (1 - Math.exp(-far / 90));
    if (far > 1) [toX, toY] = [(dx / far) * gives, (dy / far) * gives];
    helps = Math.min(1, far / 120) * (world.rule === 'carrot' ? 0.4 + 0.3 * world.tugs : 0.12);
    if (far > 120) tug(world);
  } else if (finger && finger.does !== 'reads') {
    const at = toFlower(world, finger.x, finger.y);
    const far = Math.hypot(at.x, at.y);
    if (far < 112) [toX, toY] = [0.06 * at.x, 0.06 * at.y];
  }
  const a = swing(x, toX, dt, 9, 0.28);
  const b = swing(y, toY, dt, 11, 0.4);
  const c = swing(turn, 0.0035 * x.at, dt, 13, 0.17);
  // The others in the bed lean over, and pull with you.
  const d = swing(world.lean, helps, dt, 7, 0.3);
  return a || b || c || d;
}

/** So many seconds the way into the bed takes, and the way of the bee. */
const [PLANTS, FLIES] = [1.7, 3.2];
/** A root as long as a word is looked at for longer. */
const SHOWS = 3.4;

export function stepGarden(world: Garden, dt: number) {
  'worklet';
  const { finger, places, worded, events } = world;
  if (finger) {
    const way = Math.hypot(finger.x - finger.lastX, finger.y - finger.lastY) / places.reach;
    finger.speed = approach(finger.speed, way / Math.max(dt, 0.001), dt, 0.06);
    finger.lastX = finger.x;
    finger.lastY = finger.y;
  }
  const wanted = finger?.does === 'reads' && world.reads >= 0 ? 1 : 0;
  const reading = world.near !== wanted;
  world.near = approach(world.near, wanted, dt, 0.13);
  if (world.near === 0) world.reads = -1;
  // Without motion, what takes its time is there at once.
  const late = places.still ? 9 : dt;
  const all = world.rule !== 'fading' && worded.some(({ word, out }) => word.length === world.letters.length && out.at > 0.7);
  if (world.guide >= 0 && world.guided < 1) world.guided = Math.min(1, world.guided + late / FLIES);
  world.wide = approach(world.wide, all ? 1 : 0, dt, 0.5);
  if (all && world.bee < 1) {
    world.bee = Math.min(1, world.bee + late / FLIES);
    if (world.bee === 1) {
      world.y.speed += 50; // she is not heavy, but she is not nothing
      events.push({ what: 'bee' });
    }
  }
  if (world.planted > 0 && world.planted < 1) {
    world.planted = Math.min(1, world.planted + late / (world.rule === 'carrot' ? SHOWS : PLANTS));
    if (world.planted === 1) events.push({ what: 'planted' });
  }
  if (world.planted === 1 && world.sprout < 1) world.sprout = Math.min(1, world.sprout + late / 1.4);
  // Each of them has to have its turn.
  const moves = [stepHead(world, dt), stepLettered(world, dt), stepWorded(world, dt), stepGrains(world, dt)];
  world.moves =
    reading ||
    moves.includes(true) ||
    (all && world.bee < 1) ||
    (world.guide >= 0 && world.guided < 1) ||
    (world.planted > 0 && world.sprout < 1);
}

export function resting({ moves }: Garden) {
  'worklet';
  return !moves;
}
