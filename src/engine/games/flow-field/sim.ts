import type { SkImage } from '@shopify/react-native-skia';
import { record } from '@/kit/canvas/still';
import { towards } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import type { FieldArt } from './art';
import { copyOf, fullness, pour, TICK, tickClay } from './clay';
import { drawField } from './draw';
import { combOn, pourAt } from './hands';
import type { Sheet } from './kept';
import { tickMarble, tickSeed, tickSnail, written } from './things';
import type { World } from './world';

/** A finger that stays for so long pours. */
const STAYS = 0.28;
/** So full a sheet sets when it was left alone for so many seconds, and rolls up in so many. */
const FULL = 0.985;
/** From here on a sheet looks full: paint finds the last gaps so many times as quickly, and nobody has to hunt for them. */
const NEARLY = 0.8;
const HURRY = 9;
const LEFT_ALONE = 4;
const ROLLS_UP = 5;
/** So long its flowers and its guests need, in seconds. */
const STANDS = 3;
/** Seconds in which a new sheet comes. */
const COMES = 0.7;
/** Seconds between two words to the ear, and until paint that runs by itself is kept. */
const TELLS = 0.1;
const KEEPS = 3;

export function sheetNow({ round, clay, below, sunk, strokes, things, full, set }: World): Sheet {
  'worklet';
  return {
    round,
    full,
    set,
    level: clay.level.slice(),
    paint: clay.paint.slice(),
    below: sunk && !set ? copyOf(below) : undefined,
    strokes: set ? [] : strokes.map((stroke) => ({ ...stroke, points: stroke.points.slice() })),
    things: things.map(written),
  };
}

/** Seconds after the very first stroke until paint comes by itself, and shows what combing is for. */
const WELLS = 0.5;
/** On later sheets it comes to those who have combed so often and never poured. */
const WAITS = 5;
const isThirsty = ({ round, full, poured, strokes, hands }: World) => {
  'worklet';
  return full === 0 && poured.length === 0 && strokes.length >= (round === 0 ? 1 : WAITS) && hands.length === 0;
};

function well(world: World) {
  'worklet';
  const { points } = world.strokes[world.strokes.length - 1];
  const middle = 2 * Math.floor(points.length / 4);
  pour(world.clay, points[middle], points[middle + 1], 44);
  pourAt(world, points[middle], points[middle + 1]);
  world.events.push({ what: 'wells' });
  world.unkept ||= 1;
}

function tickHands(world: World) {
  'worklet';
  for (const hand of world.hands) {
    const before = hand.rested;
    hand.rested += TICK;
    if (hand.thing || hand.rested < STAYS) continue;
    if (before < STAYS) pourAt(world, hand.x, hand.y);
    pour(world.clay, hand.x, hand.y, 14 + 9 * Math.min(6, hand.rested - STAYS), 5 * TICK);
  }
}

/** Things follow the hand, and push each other aside. */
function tickThings(world: World) {
  'worklet';
  const { things, hands, clay, events } = world;
  const { ground } = world.place;
  let moving = false;
  for (const thing of things) {
    const held = hands.some((hand) => hand.thing === thing);
    if (thing.kind === 'snail') {
      const slept = thing.wakes <= 0;
      tickSnail(thing, clay, ground, world.quiet);
      if (slept && thing.wakes > 0) events.push({ what: 'woke' });
      if (thing.wakes <= 0 || thing.open < 0.8) world.foot = undefined;
      else {
        world.foot ??= { x: thing.x, y: thing.y };
        if (Math.hypot(thing.x - world.foot.x, thing.y - world.foot.y) > 9) combOn(world, world.foot, thing.x, thing.y, true);
      }
    } else if (thing.kind === 'seed' && tickSeed(thing, clay, world.poured)) {
      const high = 1 - (thing.y - ground.top) / (ground.bottom - ground.top);
      events.push({ what: 'flowers', ink: thing.look, high, size: thing.size });
      world.unkept ||= 0.7;
    } else if (thing.kind === 'marble' && !held) {
      const hit = tickMarble(thing, clay, things, ground);
      if (hit > 0) events.push({ what: 'knocks', force: clamp(hit / 500, 0.1, 1), glass: true });
      if (thing.speedX || thing.speedY) moving = true;
    }
    const rim = 0.6 * thing.radius;
    thing.toX = clamp(thing.toX, rim, ground.wide - rim);
    thing.toY = clamp(thing.toY, ground.top + thing.radius, ground.bottom - rim);
    const part = thing.kind === 'marble' ? 0.7 : 0.2;
    thing.x += (thing.toX - thing.x) * part;
    thing.y += (thing.toY - thing.y) * part;
    if (Math.abs(thing.toX - thing.x) + Math.abs(thing.toY - thing.y) > 0.2) moving = true;
    if (thing.kind === 'seed' && thing.look >= 0 && thing.open < 1) moving = true;
  }
  for (const one of things) {
    if (one.kind === 'marble') continue;
    for (const other of things) {
      if (other === one || other.kind === 'marble' || hands.some((hand) => hand.thing === other)) continue;
      const [dx, dy] = [other.toX - one.toX, other.toY - one.toY];
      const far = Math.hypot(dx, dy) || 1;
      const near = one.radius + other.radius + 10 - far;
      if (near <= 0.5) continue;
      other.toX += (0.5 * near * dx) / far;
      other.toY += (0.5 * near * dy) / far;
      moving = true;
    }
  }
  return moving;
}

/** A full sheet may still be combed; left alone for a while it sets, rolls up and stands. */
function tickVase(world: World, dt: number) {
  'worklet';
  if (world.set) {
    world.stood += dt;
    world.turn += world.spin * dt;
    world.spin = towards(world.spin * Math.exp(-0.7 * dt), 0, 0.25 * dt);
    return;
  }
  if (world.vase === 0) {
    if (world.full < FULL || world.hands.length > 0 || world.quiet < LEFT_ALONE) return;
    // nobody is rolled up before the first walk
    if (world.things.some(({ kind, walked }) => kind === 'snail' && !walked)) return;
    world.goes = 'up';
    world.events.push({ what: 'rolls up' });
  }
  const speed = world.goes === 'up' ? 1 : world.goes === 'down' ? -2.5 : 3;
  world.vase = clamp(world.vase + (speed * dt) / ROLLS_UP, 0, 1);
  if (world.vase === 0) {
    world.quiet = 0;
    world.events.push({ what: 'lies' });
  }
  if (world.vase < 1) return;
  world.set = world.today;
  world.strokes = [];
  world.events.push({ what: 'stands', sheet: sheetNow(world) });
}

export function clearAway(world: World) {
  'worklet';
  world.present?.dispose();
  world.present = undefined;
  world.before?.dispose();
  world.before = undefined;
}

/** The next sheet is pushed over what stood there. */
export function lay(world: World, next: World, art: FieldArt | undefined) {
  'worklet';
  const before = art && record((canvas) => drawField(canvas, { ...world, before: undefined }, undefined, art));
  clearAway(world);
  Object.assign(world, next, { foot: undefined, before, comes: before ? 0 : 1, events: world.events });
}

export function takePresent(world: World, image: SkImage) {
  'worklet';
  world.present?.dispose();
  world.present = image;
}

export function turnVase(world: World) {
  'worklet';
  world.spin = 2.4;
  world.events.push({ what: 'turns', speed: 12 });
}

export function stepSheet(world: World, dt: number) {
  'worklet';
  const { clay, events } = world;
  if (world.before) {
    world.comes = Math.min(1, world.comes + dt / COMES);
    if (world.comes === 1) {
      world.before.dispose();
      world.before = undefined;
    }
  }
  const { ground } = world.place;
  world.seconds += dt;
  world.quiet = world.hands.length > 0 ? 0 : world.quiet + dt;
  tickVase(world, dt);
  if (world.vase === 1) return;
  if (world.quiet > WELLS && isThirsty(world)) well(world);
  const { runs } = clay;
  world.left += dt;
  while (world.left >= TICK) {
    world.left -= TICK;
    if (world.vase > 0) continue;
    tickHands(world);
    world.moving = tickThings(world);
    tickClay(clay, world.full > NEARLY ? HURRY : 1);
  }
  if (runs) {
    world.full = fullness(clay, ground.top + 20, ground.bottom - 20, ground.wide);
    world.unkept ||= KEEPS;
  }
  if (world.unkept > 0) {
    world.unkept = Math.max(0, world.unkept - dt);
    if (world.unkept === 0) events.push({ what: 'changed', sheet: sheetNow(world) });
  }
  world.tells -= dt;
  if (world.tells < 0 && (clay.runs || clay.swings)) {
    world.tells = TELLS;
    events.push({ what: 'flows', running: clay.running, swing: clay.swing });
  }
  const marble = world.things.find(({ kind }) => kind === 'marble');
  if (marble && world.tells === TELLS && (marble.speedX || marble.speedY)) {
    events.push({ what: 'rolls', speed: Math.hypot(marble.speedX, marble.speedY) });
  }
}

/** Nothing runs, swings or rolls, and no finger pours. */
export function resting(world: World) {
  'worklet';
  const { clay, vase, set, stood, spin, full, hands, moving, unkept, before } = world;
  if (before) return false;
  if (set) return spin === 0 && stood > STANDS;
  const still = !clay.runs && !clay.swings && !clay.fades && !moving && unkept === 0 && !isThirsty(world);
  return still && vase === 0 && full < FULL && hands.every(({ thing }) => thing);
}
