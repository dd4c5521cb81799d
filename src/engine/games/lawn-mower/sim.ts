import { turnBetween } from '@/kit/numbers/motion';
import { clamp, lerp, rand, smoothstep } from '@/kit/numbers/random';
import { maybeShimmers, shimmerAfter } from '../../shared/rest/shimmer';
import { stroll, trot } from './guests';
import { CUT, LAWN } from './looks';
import { closeGaps, roll, wind } from './rows';
import { BITS, COLS, DOWN, MOWN, NEST, packed, ROWS, STANDS, STAYS, TUFTS, type World } from './world';

/** Everything moves in steps of this length, at any number of frames a second. */
const STEP = 1 / 120;
/** Points a second. Above the second one it misses some of the grass. */
const WALK = 92;
const HURRY = 112;
/** Its smallest curve brings it back right beside its last row. */
const CURVE = CUT - 2;
/** The mower is led from so far above the finger, where one sees it, and by its nose. */
const ABOVE = 40;
const NOSE = 22;
/** It goes on to where a finger was for so many seconds at most, should something be in its way. */
const GOES = 12;
/** How near its middle comes to the edges. */
const [WIDE, HIGH] = [LAWN.width / 2 - 13, LAWN.height / 2 - 9];
/** Over the last points of the lawn it comes down to the finger, which need not leave the grass to mow them. */
const NEARS = 130;
/** So much a row takes of the one beside it. */
const OVERLAP = 4;
/** Around the post: each turn makes the rope shorter by a row. */
const POST = (2 * CUT - OVERLAP) / (2 * Math.PI);
/** The first turn goes along the edge, and so near it comes to the post. */
const FIRST = 2 * Math.PI;
const NEAREST = 27;
/** Once so little is left, the rest follows. */
const REST = 0.05;
/** From here on it can be seen where something is left. */
const FEW = 0.2;
/** A place of its path is kept for so many points, and all of them so often, in steps. */
const MARKS = 7;
const KEEPS = 480;
const MOST = 4000;
const RISES = 4.6;

export function move({ hand, place }: World, id: number, x: number, y: number) {
  'worklet';
  if (hand.id !== id) return;
  hand.x = (x - place.x) / place.scale;
  const at = (y - place.y) / place.scale;
  const edge = LAWN.height / 2;
  hand.y = at - lerp(ABOVE, -NOSE, smoothstep(edge - NEARS, edge - 8, at));
}

export function down(world: World, id: number, x: number, y: number) {
  'worklet';
  if (world.hand.down) return;
  world.hand.id = id;
  world.hand.down = true;
  move(world, id, x, y);
}

/** Keeps the way that the mower went. */
function note(world: World) {
  'worklet';
  if (!world.marked || world.phase !== 'mowing') return;
  world.marked = false;
  world.events.push({ what: 'path', kept: { path: world.path.slice() } });
}

export function up(world: World, id: number) {
  'worklet';
  const { hand } = world;
  if (hand.id !== id) return;
  hand.down = false;
  hand.away = 0;
  // a rope decides for itself
  hand.goes = world.phase === 'mowing' && !world.rope;
  hand.x = clamp(hand.x, -WIDE, WIDE);
  hand.y = clamp(hand.y, -HIGH, HIGH);
  note(world);
}

function mark(world: World) {
  'worklet';
  const { path, mower, last } = world;
  if (path.length >= MOST || Math.hypot(mower.x - last.x, mower.y - last.y) < MARKS) return;
  last.x = mower.x;
  last.y = mower.y;
  path.push(packed(mower));
  world.marked = true;
}

function isMown({ mown }: World, x: number, y: number) {
  'worklet';
  const col = Math.floor((x + LAWN.width / 2) / LAWN.cell);
  const row = Math.floor((y + LAWN.height / 2) / LAWN.cell);
  return col < 0 || row < 0 || col >= LAWN.cols || row >= LAWN.rows ? -1 : mown[row * LAWN.cols + col];
}

/** Where the edge of the last row crosses the way, so far ahead: to the right of the middle, and on which side it is mown. */
function edgeAhead(world: World, ahead: number) {
  'worklet';
  const { x, y, angle } = world.mower;
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  let [at, side, last] = [0, 0, -2];
  for (let off = -30; off <= 30; off += 3) {
    const now = isMown(world, x + cos * ahead - sin * off, y + sin * ahead + cos * off);
    if (now >= 0 && last >= 0 && now !== last) {
      if (side) return { at: 0, side: 0 };
      at = off - 1.5;
      side = last ? -1 : 1;
    }
    last = now;
  }
  return { at, side };
}

/** Like somebody who looks along the last row: stripes come out straight, although fingers tremble. Says how far to turn. */
function follow(world: World, off: number, dt: number) {
  'worklet';
  const { mower } = world;
  if (Math.abs(off) > 0.45 || mower.pace < 25) return off;
  const near = edgeAhead(world, 14);
  const far = edgeAhead(world, 38);
  if (near.side && near.side === far.side) {
    const want = near.at - near.side * (CUT - OVERLAP);
    if (Math.abs(want) < 13) {
      const aside = clamp(3.2 * want, -26, 26) * dt;
      mower.x -= Math.sin(mower.angle) * aside;
      mower.y += Math.cos(mower.angle) * aside;
      return 0.3 * off + 0.9 * Math.atan2(far.at - near.at, 24);
    }
  }
  // a first row is almost straight by itself
  const straight = turnBetween(mower.angle, (Math.round(mower.angle / (Math.PI / 2)) * Math.PI) / 2);
  return Math.abs(straight) < 0.2 ? 0.45 * off + 0.8 * straight : off;
}

/** Whether somebody small is in the way. */
function blocked({ guest, mower }: World) {
  'worklet';
  if (guest.does === 'gone' || guest.does === 'sleeps') return false;
  const [dx, dy] = [guest.x - mower.x, guest.y - mower.y];
  return Math.hypot(dx, dy) < 56 && dx * Math.cos(mower.angle) + dy * Math.sin(mower.angle) > 0;
}

function steer(world: World, dt: number) {
  'worklet';
  const { mower, hand, phase, rope } = world;
  let [pace, turn] = [0, 0];
  if (hand.goes && (hand.down || phase !== 'mowing' || hand.away > GOES || Math.hypot(hand.x - mower.x, hand.y - mower.y) < NOSE + 2))
    hand.goes = false;
  if ((hand.down || hand.goes) && phase === 'mowing') {
    const [dx, dy] = [hand.x - mower.x, hand.y - mower.y];
    const far = Math.hypot(dx, dy);
    let off = turnBetween(mower.angle, Math.atan2(dy, dx));
    const quick = hand.down ? smoothstep(110, 210, far) : 0;
    pace = clamp(4 * (far - NOSE), 0, lerp(WALK, 1.8 * WALK, quick)) * (1 - 0.22 * mower.load);
    if (far > 14 && Math.abs(off) > 0.9) pace = Math.min(pace, 62);
    if (far > 14 && Math.abs(off) > 1.4) pace = Math.max(pace, 40);
    if (blocked(world)) {
      if (pace > 5 && mower.strain === 0) world.events.push({ what: 'waits' });
      pace = 0;
    }
    if (rope && rope.taut > 0.5) {
      // the rope holds its inner side
      const way =
        Math.atan2(mower.y, mower.x) + (Math.PI / 2) * Math.sign(Math.cos(mower.angle) * -mower.y + Math.sin(mower.angle) * mower.x || 1);
      off = lerp(off, turnBetween(mower.angle, way), 0.85);
    } else if (far > NOSE) off = follow(world, off, dt);
    const most = Math.max(mower.pace / CURVE, far < 46 && Math.abs(off) > 0.8 ? 2.6 : 0.5);
    turn = far > 10 ? clamp(6 * off, -most, most) : 0;
  }
  mower.pace += (pace - mower.pace) * (1 - Math.exp(-dt / 0.14));
  if (mower.pace < 0.3 && pace === 0) mower.pace = 0;
  mower.angle += turn * dt;
  mower.x += Math.cos(mower.angle) * mower.pace * dt;
  mower.y += Math.sin(mower.angle) * mower.pace * dt;
}

/** At the edge of the lawn, and at the end of its rope, it wants on and trembles. */
function hold(world: World, dt: number) {
  'worklet';
  const { mower, shape, rope, kind } = world;
  let held = 0;
  if (shape === 'long') {
    const [x, y] = [clamp(mower.x, -WIDE, WIDE), clamp(mower.y, -HIGH, HIGH)];
    held = Math.hypot(x - mower.x, y - mower.y) / dt;
    mower.x = x;
    mower.y = y;
  }
  if (kind === 'hen') {
    // around a nest it slides along
    const [dx, dy] = [mower.x - NEST.x, mower.y - NEST.y];
    const far = Math.max(1, Math.hypot(dx, dy));
    const least = NEST.radius + CUT - 5;
    if (far < least) {
      const side = Math.cos(mower.angle) * dy - Math.sin(mower.angle) * dx < 0 ? -1 : 1;
      const slides = (side * 0.6 * mower.pace * dt) / far;
      mower.x = NEST.x + (dx / far) * least + dy * slides;
      mower.y = NEST.y + (dy / far) * least - dx * slides;
    }
  }
  if (rope) {
    const far = Math.hypot(mower.x, mower.y) || 1;
    const free = Math.max(NEAREST, rope.long - POST * Math.max(0, Math.abs(rope.wound) - FIRST));
    const taut = far > free - 0.5 ? 1 : 0;
    if (taut && rope.taut < 0.1 && mower.pace > 10) world.events.push({ what: 'taut' });
    rope.taut += (taut - rope.taut) * Math.min(1, 10 * dt);
    if (far > free || far < NEAREST) {
      const k = (far > free ? free : NEAREST) / far;
      held = Math.max(0, (Math.abs(1 - k) * far) / dt - 30);
      mower.x *= k;
      mower.y *= k;
    }
  }
  const strain = smoothstep(14, 60, held);
  if (strain > 0.5 && mower.strain < 0.1) world.events.push({ what: 'strains' });
  mower.strain += (strain - mower.strain) * Math.min(1, 9 * dt);
  if (mower.strain < 0.004 && strain === 0) mower.strain = 0;
}

/** Cut grass leaves on the right side, in an arc. */
function throwBit(world: World) {
  'worklet';
  const { mower, bits, place } = world;
  if (place.still) return;
  const at = 8 * world.nextBit;
  world.nextBit = (world.nextBit + 1) % BITS;
  const out = mower.angle + Math.PI / 2 + 0.7 * (rand(world) - 0.3);
  const speed = 40 + 70 * rand(world);
  bits[at] = mower.x - Math.sin(mower.angle) * 19;
  bits[at + 1] = mower.y + Math.cos(mower.angle) * 19;
  bits[at + 2] = 5;
  bits[at + 3] = Math.cos(out) * speed;
  bits[at + 4] = Math.sin(out) * speed;
  bits[at + 5] = 50 + 60 * rand(world);
  bits[at + 6] = 6.3 * rand(world);
  bits[at + 7] = 1.1 + 0.8 * rand(world);
}

function fly({ bits }: World, dt: number) {
  'worklet';
  for (let at = 0; at < bits.length; at += 8) {
    if (bits[at + 7] <= 0) continue;
    bits[at + 7] -= dt;
    if (bits[at + 2] <= 0) continue;
    bits[at] += bits[at + 3] * dt;
    bits[at + 1] += bits[at + 4] * dt;
    bits[at + 2] = Math.max(0, bits[at + 2] + bits[at + 5] * dt);
    bits[at + 5] -= 320 * dt;
    bits[at + 6] += 9 * dt;
  }
}

/** In a hurry their clocks fly, with the wind. */
function blow(world: World, i: number) {
  'worklet';
  const { seeds, x, y, blown, place } = world;
  if (blown[i]) return;
  blown[i] = 1;
  world.flown++;
  world.events.push({ what: 'flies' });
  if (place.still) return;
  for (let n = 0; n < 2; n++) {
    const at = 5 * world.nextSeed;
    world.nextSeed = (world.nextSeed + 1) % (seeds.length / 5);
    seeds[at] = x[i] + 12 * (rand(world) - 0.5);
    seeds[at + 1] = y[i];
    seeds[at + 2] = 20;
    seeds[at + 3] = 3.4;
    seeds[at + 4] = rand(world);
  }
}

function drift({ seeds, time }: World, dt: number) {
  'worklet';
  for (let at = 0; at < seeds.length; at += 5) {
    if (seeds[at + 3] <= 0) continue;
    const own = seeds[at + 4];
    seeds[at + 3] -= dt;
    seeds[at] += (50 + 90 * own + 20 * Math.sin(2 * time + 6 * own)) * dt;
    seeds[at + 2] += (34 + 20 * Math.sin(3 * time + 9 * own)) * dt;
  }
}

/** What the mower meets bends aside, and falls under its blade. In a hurry some of it is only run down. */
function meet(world: World, dt: number) {
  'worklet';
  const { mower, x, y, state, lean, swing, wait, sways, changes, time, kind, hand, place } = world;
  const { pace } = mower;
  const sheep = kind === 'sheep';
  const glints = world.left < FEW * world.all && !hand.down ? shimmerAfter(hand.away, place.still) : 0;
  let cut = 0;
  const reach = 46;
  const nears = pace > 1 || mower.strain > 0;
  for (let row = 0; row < ROWS; row++) {
    const near = nears && Math.abs(((row + 0.5) / ROWS - 0.5) * LAWN.height - mower.y) < reach;
    if (!near && !sways[row] && !glints) continue;
    let still = true;
    for (let i = row * COLS; i < (row + 1) * COLS; i++) {
      if (state[i] === MOWN) continue;
      const [dx, dy] = [x[i] - mower.x, y[i] - mower.y];
      const far = near && Math.abs(dx) < reach ? Math.hypot(dx, dy) : 99;
      if (far < CUT && state[i] === STANDS && pace > 1) {
        if (kind === 'clocks' && pace > HURRY) blow(world, i);
        if (pace > HURRY && rand(world) < 0.3) {
          state[i] = DOWN;
          wait[i] = 0.9 + 0.8 * rand(world);
          world.events.push({ what: 'missed' });
        } else {
          state[i] = MOWN;
          world.left--;
          cut++;
          if (!sheep) throwBit(world);
          if (!sheep) throwBit(world);
          still = false;
          continue;
        }
      }
      let want = 0;
      if (state[i] === DOWN) {
        want = 1.35 * (i % 2 ? 1 : -1);
        wait[i] -= dt;
        if (wait[i] < 0 && far > 34) state[i] = STANDS;
      } else if (far < reach && far > 0) {
        // a bow wave of grass, which trembles with the motor
        const close = smoothstep(reach, CUT, far);
        want = close * (0.62 * clamp(dx / 14, -1, 1) + 0.08 * Math.sin(70 * time + i)) * Math.min(1, 0.4 + pace / 80);
      }
      if (glints && state[i] === STANDS) want += 0.34 * glints * Math.sin(5 * time + 0.05 * x[i]);
      swing[i] += ((want - lean[i]) * 190 - 13 * swing[i]) * dt;
      lean[i] += swing[i] * dt;
      if (want === 0 && Math.abs(lean[i]) < 0.004 && Math.abs(swing[i]) < 0.05) {
        lean[i] = 0;
        swing[i] = 0;
      } else still = false;
    }
    sways[row] = still ? 0 : 1;
    changes[row]++;
  }
  if (cut) world.events.push(sheep ? { what: 'munch' } : { what: 'cut', much: cut });
  mower.load = clamp(mower.load + (sheep ? 0 : 0.11) * cut - 2.2 * mower.load * dt, 0, 1);
  if (mower.load < 0.003) mower.load = 0;
}

function enter(world: World, phase: World['phase']) {
  'worklet';
  world.phase = phase;
  world.since = 0;
}

/** What is left falls from one end to the other; then the view rises. */
function end(world: World) {
  'worklet';
  const { phase, since, state, y, changes, events, place, sways } = world;
  if (phase === 'mowing' && world.left <= REST * world.all) {
    enter(world, 'last');
    world.mower.load = 0;
    closeGaps(world);
    events.push({ what: 'clean', flown: world.flown, kept: { path: world.path.slice() } });
  } else if (phase === 'last') {
    const line = lerp(-LAWN.height / 2, LAWN.height / 2, since / 0.9);
    for (let i = 0; i < TUFTS; i++) {
      if (state[i] === MOWN || state[i] === STAYS || y[i] > line) continue;
      state[i] = MOWN;
      changes[Math.floor(i / COLS)]++;
    }
    if (since <= 1.2) return;
    sways.fill(0);
    enter(world, 'rising');
  } else if (phase === 'rising' && since > (place.still ? 0.5 : RISES)) {
    enter(world, 'done');
    events.push({ what: 'risen' });
  }
}

/** For those who play without a finger: three rows, up and down. */
export function mowRow(world: World) {
  'worklet';
  const { mower, state, x, changes, kind, phase, path } = world;
  if (phase !== 'mowing') return;
  for (let pass = 0; pass < 3; pass++) {
    let left: number = LAWN.width;
    for (let i = 0; i < TUFTS; i++) if (state[i] === STANDS) left = Math.min(left, x[i]);
    if (left === LAWN.width) break;
    const at = Math.min(LAWN.width / 2 - 13, left + CUT - 5);
    const way = pass % 2 ? 1 : -1;
    mower.angle = (way * Math.PI) / 2;
    for (let n = 0; n <= 60; n++) {
      mower.x = at;
      mower.y = way * (8 * n - 240);
      if (kind === 'hen' && Math.hypot(at - NEST.x, mower.y - NEST.y) < NEST.radius + CUT - 5) continue;
      path.push(packed(mower));
      roll(world);
    }
    for (let i = 0; i < TUFTS; i++) {
      if (state[i] !== STANDS || x[i] > at + CUT - 2) continue;
      state[i] = MOWN;
      world.left--;
      changes[Math.floor(i / COLS)]++;
    }
  }
  world.hand.away = 0;
  world.hand.goes = false;
  world.marked = true;
  note(world);
  world.events.push({ what: 'cut', much: 2 });
}

export function step(world: World, dt: number) {
  'worklet';
  const { mower, hand } = world;
  for (world.rest += dt; world.rest >= STEP; world.rest -= STEP) {
    world.time += STEP;
    world.since += STEP;
    const [fromX, fromY] = [mower.x, mower.y];
    steer(world, STEP);
    hold(world, STEP);
    wind(world, fromX, fromY);
    if (!hand.down) hand.away += STEP;
    if (world.phase === 'mowing') {
      mark(world);
      meet(world, STEP);
      if (++world.tick % KEEPS === 0) note(world);
    }
    stroll(world, STEP);
    trot(world, STEP);
    if (world.kind === 'clocks') drift(world, STEP);
    fly(world, STEP);
  }
  if (mower.pace > 0.5) roll(world);
  else if (!hand.down) note(world);
  if (mower.pace > 1 || mower.strain > 0)
    world.events.push({ what: 'runs', pace: mower.pace / WALK, load: mower.load, strain: mower.strain });
  end(world);
}

/** How far the view has risen, from 0 to 1. */
export function riseOf({ phase, since, place }: World) {
  'worklet';
  if (phase === 'done') return 1;
  return phase === 'rising' ? smoothstep(0, 1, since / (place.still ? 0.5 : RISES)) : 0;
}

export function resting(world: World) {
  'worklet';
  const { hand, mower, phase, sways, bits, seeds, guest, chick } = world;
  if (phase === 'last' || phase === 'rising' || hand.goes || mower.pace || mower.strain || mower.load) return false;
  if (guest.does === 'looks' || guest.does === 'walks') return false;
  if (hand.down && phase === 'mowing' && Math.hypot(hand.x - mower.x, hand.y - mower.y) > NOSE + 1) return false;
  if (chick && chick.hops > 0) return false;
  for (let at = 3; at < seeds.length; at += 5) if (seeds[at] > 0) return false;
  if (phase === 'mowing' && world.marked && !hand.down) return false;
  if (phase === 'mowing' && !hand.down && world.path.length > 0 && world.left < FEW * world.all && maybeShimmers(hand.away)) return false;
  for (let row = 0; row < ROWS; row++) if (sways[row]) return false;
  for (let at = 7; at < bits.length; at += 8) if (bits[at] > 0) return false;
  return true;
}
