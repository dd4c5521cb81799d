import { approach, turnBetween } from '@/kit/numbers/motion';
import { clamp, rand, smoothstep } from '@/kit/numbers/random';
import { maybeShimmers, shimmerAfter } from '../../shared/rest/shimmer';
import { flutter } from './fledgling';
import { SHAPES } from './shapes';
import { FALLEN, look, NEVER, seatOf, type World } from './world';
import { train } from './young';

const STEP = 1 / 60;
/** The blades are so far above the finger, so long to both sides of their middle, and cut what is so near. */
export const ABOVE = 66;
const LONG = 34;
const REACH = 15;
/** Points from one snip to the next. */
const SNIP = 15;
/** Above so many points a second, shears that find no shoots bite into the bush. */
const HURRY = 620;
const GROWS_AFTER = 1.6;
const GROWS = 1.4;
/** Once so little is left on a side, the rest falls by itself. */
const REST = 0.05;
const TURNS = 1.7;
const SHOWS = 3.6;
const FILLS = 3;
/** So often a long stroke is kept, in steps. */
const KEEPS = 150;
/** From here on one is shown where something is left. */
const FEW = 0.22;
/** So near to a tree on the shelf a finger trims it. */
const SMALL_WIDE = 26;
const SMALL_HIGH = 78;
export const LEAVES = 1.5;

export function move({ hand, place }: World, id: number, x: number, y: number) {
  'worklet';
  if (hand.id !== id) return;
  hand.x = (x - place.x) / place.scale;
  hand.y = (y - place.y) / place.scale - ABOVE;
}

/** It tumbles down along the bush, and stays where it comes to lie. */
function dropFrom(world: World, x: number, y: number, kind: number) {
  'worklet';
  const { fallen } = world;
  const at = 8 * world.nextFallen;
  world.nextFallen = (world.nextFallen + 1) % FALLEN;
  const out = x / 90;
  fallen[at] = x + 8 * out;
  fallen[at + 1] = y - 6;
  fallen[at + 2] = 34 * out + 56 * (rand(world) - 0.5);
  fallen[at + 3] = -60 - 90 * rand(world);
  fallen[at + 4] = 6.3 * rand(world);
  fallen[at + 5] = 9 * (rand(world) - 0.5);
  fallen[at + 6] = -16 + 54 * rand(world) ** 1.4;
  fallen[at + 7] = kind;
}

function drop(world: World, i: number, kind: number) {
  'worklet';
  world.changed = true;
  dropFrom(world, world.sx[i], world.sy[i], kind);
}

export function down(world: World, id: number, x: number, y: number) {
  'worklet';
  const { hand, place, wild, shelf } = world;
  if (hand.down) return;
  const [px, py] = [(x - place.x) / place.scale, (y - place.y) / place.scale];
  for (let nth = 0; nth < wild.length; nth++) {
    if (!wild[nth] || Math.abs(px - seatOf(nth)) > SMALL_WIDE || py > shelf + 12 || py < shelf - SMALL_HIGH) continue;
    wild[nth] = false;
    world.stirred = 0.5;
    for (let n = 0; n < 9; n++) dropFrom(world, px + 30 * (rand(world) - 0.5), shelf - 50 * rand(world), 1 + (n % 3));
    world.events.push({ what: 'neat', nth });
    return;
  }
  hand.id = id;
  hand.down = true;
  hand.away = 0;
  move(world, id, x, y);
}

/** What is cut is where it goes on the next time. */
function note(world: World) {
  'worklet';
  const { lumps, count, size, holds, kind, phase, nest, bird } = world;
  if (!world.changed || (phase !== 'front' && phase !== 'back')) return;
  world.changed = false;
  let cut = '';
  if (kind === 'young') for (let n = 0; n < holds.length; n++) cut += holds[n] > 0 ? '1' : '0';
  else for (let i = lumps; i < count; i++) cut += size[i] === 0 ? '1' : '0';
  world.events.push({ what: 'cut', kept: { phase, cut, met: nest.seen || bird.does === 'home' } });
}

export function up(world: World, id: number) {
  'worklet';
  const { hand } = world;
  if (hand.id !== id) return;
  hand.down = false;
  hand.away = 0;
  note(world);
}

function tumble(world: World, dt: number) {
  'worklet';
  const { fallen } = world;
  for (let at = 0; at < fallen.length; at += 8) {
    if (fallen[at + 7] === 0 || fallen[at + 5] === 0) continue;
    world.stirred = Math.max(world.stirred, 0.1);
    fallen[at + 3] = Math.min(300, fallen[at + 3] + 620 * dt);
    fallen[at] += fallen[at + 2] * dt;
    fallen[at + 1] += fallen[at + 3] * dt;
    fallen[at + 4] += fallen[at + 5] * dt;
    // on its way it rolls off other tufts
    if (fallen[at + 3] > 190 && fallen[at + 1] < -90 && rand(world) < 0.09) {
      fallen[at + 3] *= -0.22;
      fallen[at + 2] += 60 * (rand(world) - 0.5) + 0.12 * fallen[at];
    }
    // what lies farther out lies on the table, below
    const ground = fallen[at + 6] + (Math.abs(fallen[at]) > 132 ? 22 : 0);
    if (fallen[at + 1] < ground) continue;
    fallen[at + 1] = ground;
    fallen[at + 3] *= -0.28;
    fallen[at + 2] *= 0.5;
    fallen[at + 5] *= 0.5;
    if (Math.abs(fallen[at + 3]) > 26) continue;
    fallen[at + 5] = 0;
  }
}

/** How far a place is from the blades. */
function farOf({ x, y, turn }: World['shears'], px: number, py: number) {
  'worklet';
  const [dx, dy] = [Math.sin(turn), -Math.cos(turn)];
  const along = clamp((px - x) * dx + (py - y) * dy, -LONG, LONG);
  return Math.hypot(px - x - along * dx, py - y - along * dy);
}

function snip(world: World) {
  'worklet';
  const { shears, lumps, count, sx, sy, sz, size, wait, nest, events, lathe } = world;
  // as it turns, what sticks out comes to the blades
  const reach = lathe ? 1.5 * REACH : REACH;
  let cut = 0;
  for (let i = lumps; i < count; i++) {
    if (size[i] === 0 || sz[i] < -26 || i === nest.at || farOf(shears, sx[i], sy[i]) > reach) continue;
    size[i] = 0;
    cut++;
    drop(world, i, 1 + (i % 3));
  }
  events.push({ what: 'snip', cut, pace: Math.min(1, shears.pace / 900) });
  if (cut || shears.pace < HURRY) return;
  let bites = 0;
  for (let i = 0; i < lumps && bites < 6; i++) {
    if (size[i] < 1 || sz[i] < 0 || farOf(shears, sx[i], sy[i]) > 11) continue;
    size[i] = 0;
    wait[i] = GROWS_AFTER + 0.6 * rand(world);
    bites++;
    drop(world, i, 4);
  }
  if (bites) events.push({ what: 'bite' });
}

/** Blades lie along the bush, and their handles come from below. */
function layAlong({ shears, shape }: World, dt: number) {
  'worklet';
  let [near, out] = [9e9, 0];
  for (const [x, y, , rx, ry] of SHAPES[shape]) {
    const [dx, dy] = [(shears.x - x) / rx, (shears.y - y) / ry];
    const far = Math.hypot(dx, dy);
    if (far > near) continue;
    near = far;
    out = Math.atan2(dy / ry, dx / rx);
  }
  // in the middle they point up; at the edge along it
  const along = out > -Math.PI / 2 && out < Math.PI / 2 ? out : out + Math.PI;
  const goal = clamp(turnBetween(0, along) * smoothstep(0.35, 0.95, near), -1.45, 1.3);
  shears.turn += turnBetween(shears.turn, goal) * (1 - Math.exp(-dt / 0.11));
}

function carry(world: World, dt: number) {
  'worklet';
  const { hand, shears, phase, nest, lathe, kind, events, sx, sy, sz } = world;
  const works = (phase === 'front' || phase === 'back') && kind !== 'young';
  const guest = kind === 'fledgling' && flutter(world, dt);
  shears.out = approach(shears.out, works ? 0 : 1, dt, 0.25);
  if (!hand.down || !works) {
    shears.pace = 0;
    shears.held = approach(shears.held, 0, dt, 0.1);
    shears.open = approach(shears.open, 0.45, dt, 0.12);
    if (lathe) world.spin = approach(world.spin, 0, dt, 0.35);
    return;
  }
  world.stirred = 0.4;
  const soon = 1 - Math.exp(-dt / 0.03);
  const [dx, dy] = [(hand.x - shears.x) * soon, (hand.y - shears.y) * soon];
  shears.x += dx;
  shears.y += dy;
  const far = Math.hypot(dx, dy);
  shears.pace += (far / dt - shears.pace) * (1 - Math.exp(-dt / 0.06));
  layAlong(world, dt);
  if (lathe) world.spin = approach(world.spin, 2.1, dt, 0.5);
  // near the nest, and on clay, they do not close
  const bird = nest.at >= 0 && sz[nest.at] > 10 && farOf(shears, sx[nest.at], sy[nest.at]) < 30;
  const clay = shears.y > -84 && Math.abs(shears.x) < 62;
  if (bird && !nest.seen) {
    nest.seen = true;
    nest.since = 0;
    world.size[nest.at] = 0;
    drop(world, nest.at, 1);
    events.push({ what: 'nest' });
  }
  if (bird) nest.since = Math.min(nest.since, 1.2);
  const held = bird || clay || guest ? 1 : 0;
  if (clay && shears.held < 0.1) events.push({ what: 'clink' });
  shears.held += (held - shears.held) * Math.min(1, 14 * dt);
  if (shears.held > 0.4) {
    shears.open = 0.62 + (guest ? 0 : 0.1 * Math.sin(34 * world.time));
    return;
  }
  const before = Math.floor(shears.beat);
  shears.beat += lathe ? 5.5 * dt + far / 60 : far / SNIP;
  shears.open = 0.08 + 0.92 * Math.abs(Math.sin(Math.PI * shears.beat));
  if (Math.floor(shears.beat) > before) snip(world);
}

function grow(world: World, dt: number) {
  'worklet';
  const { lumps, count, size, wait, bend, shears, hand, sx, sy, sz, events, nest, time, place } = world;
  const glints = !hand.down && world.left < FEW * world.all ? shimmerAfter(hand.away, place.still) : 0;
  let grown = false;
  for (let i = 0; i < lumps; i++) {
    if (size[i] === 1 || wait[i] >= NEVER) continue;
    world.stirred = Math.max(world.stirred, 0.2);
    wait[i] -= dt;
    if (wait[i] > 0) continue;
    size[i] = Math.min(1, size[i] + dt / GROWS);
    if (size[i] === 1) grown = true;
  }
  if (grown && world.kind !== 'young') events.push({ what: 'grown' });
  // shoots lean away from the steel, and nod when it has passed
  for (let i = lumps; i < count; i++) {
    if (size[i] === 0) continue;
    const far =
      hand.down && sz[i] > -30 && Math.abs(sx[i] - shears.x) < 75 && Math.abs(sy[i] - shears.y) < 75 ? farOf(shears, sx[i], sy[i]) : 99;
    const nods = glints && sz[i] > -10 ? 0.3 * glints * Math.sin(5 * time + 0.06 * sx[i]) : 0;
    const want = far < 40 ? (1 - far / 40) * 0.7 * (sx[i] < shears.x ? -1 : 1) : nods;
    bend[i] += (want - bend[i]) * Math.min(1, 12 * dt);
    if (Math.abs(bend[i]) < 0.004) bend[i] = 0;
    else world.stirred = Math.max(world.stirred, 0.1);
  }
  if (!nest.seen) return;
  nest.since += dt;
  const peeps = nest.since < 3.4 ? 1 : 0.42;
  if (nest.peeps !== peeps) world.stirred = Math.max(world.stirred, 0.1);
  nest.peeps = approach(nest.peeps, peeps, dt, 0.16);
  if (nest.since < 3.5) world.stirred = Math.max(world.stirred, 0.1);
}

/** How many shoots of this side still stand. */
function weigh(world: World) {
  'worklet';
  const { lumps, count, size, sz, nest, lathe } = world;
  let [left, all] = [0, 0];
  for (let i = lumps; i < count; i++) {
    if ((!lathe && sz[i] < -10) || i === nest.at) continue;
    all++;
    if (size[i] > 0) left++;
  }
  world.left = left;
  world.all = all;
}

function enter(world: World, phase: World['phase']) {
  'worklet';
  world.phase = phase;
  world.since = 0;
}

function go(world: World, dt: number) {
  'worklet';
  const { phase, since, events, lathe, kind, lumps, count, size, sz, nest, hand } = world;
  if (phase === 'front' || phase === 'back') {
    if (kind === 'young') {
      if (!train(world, dt, ABOVE)) return;
      events.push({ what: 'fills' });
      enter(world, 'fills');
      return;
    }
    if (lathe) world.yaw += world.spin * dt;
    weigh(world);
    if (since < 0.3 || world.left > REST * world.all) return;
    for (let i = lumps; i < count; i++) {
      if (size[i] === 0 || (!lathe && sz[i] < -10) || i === nest.at) continue;
      size[i] = 0;
      drop(world, i, 1 + (i % 3));
    }
    const whole = lathe || phase === 'back';
    world.changed = true;
    events.push({ what: whole ? 'clean' : 'turns' });
    enter(world, whole ? 'shows' : 'turns');
    return;
  }
  if (phase === 'done' || phase === 'away') return;
  world.stirred = 0.5;
  if (phase === 'fills') {
    if (since < FILLS) return;
    events.push({ what: 'clean' });
    enter(world, 'shows');
  } else if (phase === 'turns') {
    world.yaw = Math.PI * smoothstep(0, TURNS, since);
    if (since <= TURNS) return;
    enter(world, 'back');
    world.changed = true;
    note(world);
  } else if (phase === 'shows') {
    // the string drops, and it turns once to be looked at
    world.string = Math.max(world.string, smoothstep(0, 0.8, since));
    const from = kind === 'young' ? 0 : Math.PI;
    if (kind === 'young') world.yaw = 2 * Math.PI * smoothstep(0.5, SHOWS - 0.4, since);
    else if (!lathe) world.yaw = from + Math.PI * smoothstep(0.5, SHOWS - 0.4, since);
    else world.yaw += 2.1 * (1 - smoothstep(0.6, SHOWS - 0.6, since)) * dt;
    if (since <= SHOWS || hand.down) return;
    enter(world, 'done');
    events.push({ what: 'stands' });
  } else if (since > LEAVES) {
    enter(world, 'away');
    events.push({ what: 'shelved' });
  }
}

/** Makes room for the next pot. */
export function shelve(world: World) {
  'worklet';
  if (world.phase !== 'done') return;
  enter(world, 'leaves');
  world.stirred = 0.5;
}

export function step(world: World, dt: number) {
  'worklet';
  for (world.rest += dt; world.rest >= STEP - 1e-6; world.rest -= STEP) {
    world.time += STEP;
    world.since += STEP;
    world.stirred = Math.max(0, world.stirred - STEP);
    if (!world.hand.down) world.hand.away += STEP;
    look(world);
    carry(world, STEP);
    grow(world, STEP);
    tumble(world, STEP);
    go(world, STEP);
    if (++world.tick % KEEPS === 0) note(world);
  }
}

/** For those who play without a finger: the upper half of what is left falls, or holds on to the string. */
export function help(world: World) {
  'worklet';
  const { phase, kind, rim, holds, lumps, count, size, sy, sz, nest, lathe, bird, hand } = world;
  if (phase !== 'front' && phase !== 'back') return;
  hand.away = 0;
  world.stirred = 0.5;
  if (kind === 'young') {
    for (let n = 0, more = rim.length / 3; n < rim.length && more > 0; n++) {
      if (holds[n] > 0) continue;
      holds[n] = 0.01;
      more--;
    }
    world.changed = true;
  } else {
    if (kind === 'fledgling' && bird.does !== 'home') bird.does = 'leaves';
    let [sum, standing] = [0, 0];
    const stands = (i: number) => {
      'worklet';
      return size[i] > 0 && i !== nest.at && (lathe || sz[i] >= -10);
    };
    for (let i = lumps; i < count; i++) {
      if (!stands(i)) continue;
      sum += sy[i];
      standing++;
    }
    for (let i = lumps; i < count; i++) {
      if (!stands(i) || (standing > 40 && sy[i] > sum / standing)) continue;
      size[i] = 0;
      drop(world, i, 1 + (i % 3));
    }
  }
  note(world);
  world.events.push({ what: 'snip', cut: 6, pace: 0.4 });
}

export function resting(world: World) {
  'worklet';
  const { stirred, hand, phase, spin, left, all, bird } = world;
  if (stirred > 0 || hand.down || spin !== 0 || (bird.does !== 'away' && bird.does !== 'home')) return false;
  if (phase === 'done' || phase === 'away') return true;
  return (phase === 'front' || phase === 'back') && !(all > 0 && left < FEW * all && maybeShimmers(hand.away));
}
