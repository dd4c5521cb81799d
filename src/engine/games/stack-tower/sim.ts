import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { letGo } from './pieces';
import { farScale, LIFT, SIDE, townScale } from './places';
import { comesAlongU, dropOf, FOOT, FULL, land, type Slab } from './rules';
import { movesIn } from './tenants';
import { givePicture, TOWN_SIZE, tallestOf, type World } from './world';

/** A lower tower is not ended by a slab that misses: nobody wants to be sent away at once. */
const LOW = 5;
/** So many that missed are kept. The lawn is full then. */
const LITTERED = 12;

/** How far a slab swings out, and how long it takes from there to the middle: always the same, on any height. */
export const REACH = 132;
export const BEAT = 1.35;
/** How straight its way is: 0 is a pendulum's, 1 that of a shuttle. */
const STRAIGHT = 0.97;
/** How high it hangs above its place, and how long it falls. */
export const GAP = 25;
const FALLS = 0.1;
/** A new slab can't be dropped at once, so that a double tap drops one. */
const READY = 0.3;
/** After so many seconds without a tap the slab hangs still. */
const DOZES = 45;
/** So long there is something to see in the town. */
const RESTS = 14;

/** What the view does when a slab has missed: it waits for the flag, glides down, looks at the heap, and steps back. */
const FLAG = 0.45;
const LOOKS = 1.7;
const HEAP_SECONDS = 1;
const STEPS = 1.5;
/** From this rise on the tower fills the sky on the way down. */
const TALL = 5;
const BEGINS = 0.95;

const glideTime = (rise: number) => {
  'worklet';
  return rise > 0 ? clamp(0.8 + 0.06 * rise, 1, 5) : 0;
};

/** Where the slab hangs, seen from the middle of its place. */
export function offAt(swing: number) {
  'worklet';
  return (-REACH * Math.asin(STRAIGHT * Math.cos(swing))) / Math.asin(STRAIGHT);
}

/** The slab that swings or falls. */
export function hanging({ slabs, off }: World): Slab {
  'worklet';
  const below = slabs[slabs.length - 1];
  return comesAlongU(slabs.length) ? { ...below, u: below.u + off } : { ...below, v: below.v + off };
}

export function hangsAt({ does, since }: World) {
  'worklet';
  return does === 'falls' ? GAP * (1 - Math.min(1, since / FALLS) ** 2) : GAP;
}

function enter(world: World, does: World['does']) {
  'worklet';
  world.does = does;
  world.since = 0;
}

function nextSlab(world: World) {
  'worklet';
  enter(world, 'swings');
  world.swing = 0;
  world.off = offAt(0);
}

const asideOf = ({ u, v }: Slab) => {
  'worklet';
  return (u - v) * SIDE;
};

/** How large it sounds: 1 for a whole slab. */
const sizeOf = ({ wide, deep }: Slab) => {
  'worklet';
  return Math.sqrt(wide * deep) / FULL;
};

function climbPast(world: World) {
  'worklet';
  const count = world.slabs.length - 1;
  for (const tower of world.town) {
    if (tower.slabs !== count - 1 || tower.passed < 9) continue;
    tower.passed = 0;
    world.events.push({ what: 'pass', tower: tower.plot });
  }
}

function settle(world: World) {
  'worklet';
  const { slabs, events, pieces } = world;
  const number = slabs.length;
  const drop = dropOf(world.off);
  const landing = land(slabs[number - 1], number, drop / 10, world.streak);
  if (landing.how === 'miss') {
    pieces.push(letGo({ piece: landing.piece, side: landing.side, number }, pieces));
    world.streak = 0;
    if (number <= LOW) {
      if (pieces.length < LITTERED) events.push({ what: 'drop', drop, slabs: number - 1 });
      events.push({ what: 'spared' });
      return nextSlab(world);
    }
    enter(world, 'ends');
    world.from = world.rise;
    world.smaller = townScale(world.places, tallestOf(world.town, number - 1), world.town.length);
    events.push({ what: 'lost', drop, slabs: number - 1 });
    return;
  }
  slabs.push(landing.slab);
  events.push({ what: 'drop', drop, slabs: number });
  events.push({ what: 'knock', size: sizeOf(landing.slab) });
  if (landing.how === 'exact') {
    world.streak++;
    events.push({ what: 'exact', streak: world.streak, grown: landing.grown });
    world.rings.push({ age: 0, slab: number, strong: landing.grown });
  } else {
    world.streak = 0;
    const piece = letGo({ piece: landing.piece, side: landing.side, number }, pieces);
    pieces.push(piece);
    events.push({ what: 'break', size: sizeOf(piece) });
  }
  climbPast(world);
  const tenant = movesIn(number, world.built);
  if (tenant) {
    world.tenants.push(tenant);
    events.push({ what: 'moved', kind: tenant.kind });
  }
  nextSlab(world);
}

function fallOn(world: World, dt: number) {
  'worklet';
  for (const piece of world.pieces) {
    if (piece.down) continue;
    piece.age += dt;
    if (piece.age < piece.takes) continue;
    piece.down = true;
    world.events.push({ what: 'thud', size: sizeOf(piece), height: piece.number });
  }
}

/** The flag, the way down, the heap, the town. */
function lookBack(world: World) {
  'worklet';
  const { since, from, places } = world;
  if (since >= FLAG && world.flag === 0) world.events.push({ what: 'flag' });
  world.flag = smoothstep(FLAG, FLAG + 0.8, since);
  const lands = LOOKS + glideTime(from);
  if (places.still) {
    // Without a ride: the other view is simply there.
    if (since >= LOOKS + 0.6) {
      world.rise = 0;
      world.back = 1;
    }
  } else {
    if (from > TALL && world.rise === from && since > LOOKS) world.events.push({ what: 'ride' });
    world.rise = from * (1 - smoothstep(LOOKS, lands, since));
    world.back = smoothstep(lands + HEAP_SECONDS, lands + HEAP_SECONDS + STEPS, since);
  }
  if (world.back < 1) return;
  world.flag = 1;
  enter(world, 'town');
  world.events.push({ what: 'town' });
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  world.seconds += dt;
  world.since += world.does === 'ends' && world.idle < 0 ? 4 * dt : dt;
  for (const ring of world.rings) ring.age += dt;
  if (world.rings.length && world.rings[0].age > 1) world.rings.shift();
  for (const tower of world.town) tower.passed += dt;
  for (const tenant of world.tenants) tenant.age += dt;
  fallOn(world, dt);

  if (world.does === 'swings') {
    world.idle += dt;
    const before = world.off;
    world.swing += (dt * Math.PI) / 2 / BEAT;
    world.off = offAt(world.swing);
    if (before < 0 !== world.off < 0) world.events.push({ what: 'tick' });
    const turns = Math.floor(world.swing / Math.PI) > Math.floor((world.swing - (dt * Math.PI) / 2 / BEAT) / Math.PI);
    if (world.idle > DOZES && turns) enter(world, 'dozes');
  }
  if (world.does === 'falls' && world.since >= FALLS) settle(world);
  if (world.does === 'ends') lookBack(world);
  if (world.does === 'begins') {
    world.back = world.places.still ? 0 : 1 - smoothstep(0, BEGINS, world.since);
    if (world.since >= BEGINS) nextSlab(world);
  }

  const leave = (world.does === 'town' && world.since > RESTS - 3) || world.idle > DOZES - 3;
  world.birds = clamp(world.birds + (leave ? -dt / 2 : dt), 0, 1);
  const follows = 1 - Math.exp(-5 * dt);
  if (world.does === 'swings' || world.does === 'falls') world.rise = lerp(world.rise, Math.max(0, world.slabs.length - 1 - LIFT), follows);
  const wanted =
    world.rise > 0.5 || world.does === 'swings' ? asideOf(world.slabs[world.slabs.length - 1]) * Math.min(1, world.rise / 8) : 0;
  world.aside = lerp(world.aside, wanted, follows);
}

function begin(world: World) {
  'worklet';
  const slabs = world.slabs.length - 1;
  for (const tower of world.town) tower.plot++;
  world.town.unshift({ slabs, built: world.built, plot: 0, passed: 9 });
  while (world.town.length > TOWN_SIZE) givePicture(world, world.town.pop()?.built ?? 0);
  world.small = farScale(world.places, tallestOf(world.town, 0), world.town.length);
  world.built++;
  world.slabs = [FOOT];
  world.pieces = [];
  // What was recorded shows the old tower.
  for (const storey of world.drawn) if (storey) storey.slabs = -1;
  for (const side of world.heap) if (side) side.pieces = -1;
  world.rings = [];
  world.tenants = [];
  world.streak = 0;
  world.flag = 0;
  world.aside = 0;
  enter(world, 'begins');
  world.events.push({ what: 'begin' });
}

/** The one thing to do: it drops the slab, and in the town it begins the next tower. */
export function tap(world: World) {
  'worklet';
  world.idle = world.does === 'ends' && world.since > 0.9 ? -1 : 0; // who has seen enough is taken to the town at once
  if (world.does === 'town' && world.since > 0.35) begin(world);
  else if (world.does === 'dozes') enter(world, 'swings');
  else if (world.does === 'swings' && world.since >= READY) enter(world, 'falls');
}

/** How much of the usual lateness is learned from each press. */
const LEARNS = 0.5;

/**
 * The same for those who play by ear, from tick to tick: the slab falls where it was when they meant to press. A screen reader passes
 * their press on late, always by about as much.
 */
export function tapByEar(world: World) {
  'worklet';
  if (world.does === 'swings' && world.since >= READY) {
    const beats = world.swing / (Math.PI / 2);
    const off = (beats - 2 * Math.floor(beats / 2) - 1) * BEAT; // seconds from the nearest tick
    const meant = off - world.late;
    world.late += LEARNS * meant;
    const way = Math.floor(beats / 2) % 2 ? -1 : 1;
    world.off = way * offAt(((clamp(meant / BEAT, -1, 1) + 1) * Math.PI) / 2);
  }
  tap(world);
}

/** Whether nothing moves any more. */
export function resting({ does, since, pieces, town, rings }: World) {
  'worklet';
  if (does !== 'dozes' && (does !== 'town' || since < RESTS)) return false;
  return !rings.length && pieces.every((piece) => piece.down) && town.every((tower) => tower.passed > 2);
}
