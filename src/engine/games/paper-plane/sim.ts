import { clamp, lerp } from '@/kit/numbers/random';
import { angleOf, fly, NOSE, type Plane, stalled, tugAt, WINGS } from './air';
import { stepFold } from './fold';
import { HOUSES } from './houses';
import { steerBy } from './pilot';
import { heightAt, lotAt, lotOf, placeAt, roofAt, roomOf, WINDOWS, windAt } from './town';
import { AHEAD, FLAT, HOME_EYE, onSill, type Phase, SILL, type World } from './world';

const BELLY = 0.18;
const GROUND = 0.2;

export const SETTLES = 0.75;
const ARRIVES = 0.9;
export const FADES = 0.4;
/** Whoever finds a plane has come up by then. */
export const FOUND = 1.9;

export function enter(world: World, phase: Phase) {
  'worklet';
  world.phase = phase;
  world.since = 0;
}

/** Where somebody in the lit room holds out their hands. */
function handsAt(lit: number) {
  'worklet';
  const { x, floor } = roomOf(lit);
  return { x: x + 1.6, y: floor + 1.5 };
}

function land(world: World, window: boolean) {
  'worklet';
  const metres = Math.max(0, Math.round(world.plane.x));
  world.window = window;
  world.finder = window ? undefined : world.plane.y < 1 ? 'child' : 'cat';
  world.best = Math.max(world.best, metres);
  enter(world, 'landed');
  world.events.push({ what: 'landed', metres, window, finder: world.finder });
}

function touch(world: World, phase: Phase, hard: number) {
  'worklet';
  enter(world, phase);
  world.finger = undefined;
  world.events.push({ what: 'touch', hard });
}

/** Looks whether it has come to a window, a wall, a roof or the street. */
function meet(world: World) {
  'worklet';
  const { plane, lit } = world;
  const noseX = plane.x + NOSE * Math.cos(plane.pitch);
  const noseY = plane.y + NOSE * Math.sin(plane.pitch);
  const room = roomOf(lit);
  if (noseX > room.x && plane.x < room.x + 1 && noseY > room.floor - 0.25 && noseY < room.ceiling + 0.3) {
    world.from = { x: plane.x, y: plane.y, pitch: plane.pitch };
    world.finger = undefined;
    enter(world, 'arriving');
    return world.events.push({ what: 'arrive' });
  }
  const pace = Math.hypot(plane.vx, plane.vy);
  if (plane.x < -1.2 && plane.y < 15) {
    plane.vx = 0.7;
    return touch(world, 'falling', pace);
  }
  if (plane.y < GROUND + BELLY) return touch(world, 'sliding', pace);
  const lot = lotAt(noseX);
  const house = lot < 0 ? undefined : placeAt(lot, lit);
  if (house && noseX > house.x && noseX < house.x + 1.1 && noseY < HOUSES[house.design].outline[1][1] - house.sunk - 0.35) {
    plane.x = Math.min(plane.x, house.x - NOSE + 0.2);
    plane.vx = -0.5;
    return touch(world, 'falling', pace);
  }
  const under = lotAt(plane.x);
  if (under < 0) return;
  const below = placeAt(under, lit);
  if (plane.y - BELLY < roofAt(below, plane.x) || (house && noseY < roofAt(house, noseX))) touch(world, 'sliding', pace);
}

/** An open window draws in a little of the evening air, and what comes with it; the first ones a little more. */
function drawIn(plane: Plane, lit: number, reached: number, dt: number) {
  'worklet';
  const { x, floor, ceiling } = roomOf(lit);
  const wide = reached === 0 ? 3 : reached === 1 ? 1.4 : 0.7;
  const left = x - plane.x;
  if (left < 0 || left > 5 + 2 * wide || plane.y < floor - wide || plane.y > ceiling + wide) return;
  const wanted = (1.1 * ((floor + ceiling) / 2 - plane.y) * Math.max(2, plane.vx)) / (left + 1.5);
  plane.vy += (wanted - plane.vy) * (1 - Math.exp(-dt * (1 + 1.6 * wide)));
}

function glide(world: World, dt: number) {
  'worklet';
  const { plane, finger, lit, seconds, events, reached } = world;
  const wing = WINGS[world.wing];
  const reach = 0.17 * world.view.width;
  let wanted = 0;
  if (finger) {
    // The finger's middle comes along, so that turning back is felt at once.
    finger.fromY = clamp(finger.fromY, finger.y - reach, finger.y + reach);
    wanted = (finger.fromY - finger.y) / reach;
  } else if (world.pilot) wanted = steerBy(world.pilot, plane, world.wing, lit, world.since);
  world.steer = lerp(world.steer, wanted, 1 - Math.exp(-dt / 0.07));

  const wind = windAt(plane.x, plane.y, seconds, lit);
  fly(plane, wing, wind, clamp(world.steer + tugAt(world.since), -1, 1), dt);
  drawIn(plane, lit, reached, dt);

  const torn = stalled(angleOf(plane, wind)) > 0.35;
  if (torn && !world.torn) events.push({ what: 'stall' });
  world.torn = torn;
  const warm = wind.y > (world.warm ? 0.7 : 1.3);
  if (warm && !world.warm) events.push({ what: 'lift' });
  world.warm = warm;
  const sway = torn ? 0.5 * Math.sin(19 * seconds) : 0.16 * Math.sin(2.3 * seconds) + 0.1 * Math.sin(5.1 * seconds);
  world.roll = lerp(world.roll, sway + 0.12 * wind.y, 1 - Math.exp(-dt / 0.12));

  world.told += dt;
  if (world.told > 0.1) {
    world.told = 0;
    events.push({ what: 'air', pace: Math.hypot(plane.vx, plane.vy) / wing.speed });
  }
  world.kept += dt;
  if (world.kept > 1) {
    world.kept = 0;
    events.push({ what: 'flight', kept: { flight: { ...plane, wing: world.wing } } });
  }
  meet(world);
}

function slide(world: World, dt: number) {
  'worklet';
  const { plane, lit } = world;
  const lot = lotAt(plane.x);
  const house = lot < 0 ? undefined : placeAt(lot, lit);
  const roof = house ? roofAt(house, plane.x) : 0;
  const street = plane.y < 1.2;
  if (!street && roof === 0) return enter(world, 'falling');
  const slope = street || !house ? 0 : Math.atan2(roofAt(house, plane.x + 0.3) - roofAt(house, plane.x - 0.3), 0.6);
  const soft = 1 - Math.exp(-dt / 0.06);
  plane.pitch = lerp(plane.pitch - 2 * Math.PI * Math.round(plane.pitch / (2 * Math.PI)), Math.abs(slope) < 1.2 ? slope : 0, soft);
  plane.y = lerp(plane.y, (street ? GROUND : roof) + BELLY + 0.1, soft);
  world.roll = lerp(world.roll, 0, soft);
  // With its tail in the air, or where it is too steep to lie, it slides on.
  const under = house ? roof - NOSE * Math.tan(slope) - roofAt(house, plane.x - NOSE) : 0;
  const holds = street || (under < 0.6 && Math.abs(slope) < 1.1);
  plane.vx = Math.max(holds ? 0 : 1.5, Math.min(plane.vx, 4) - 8 * dt);
  plane.x += plane.vx * dt;
  if (plane.vx === 0 && world.since > 0.35) land(world, false);
}

/** Down a wall, rocking like a leaf. */
function fall(world: World, dt: number) {
  'worklet';
  const { plane, lit, since } = world;
  plane.vx = lerp(plane.vx, 0, 1 - Math.exp(-dt / 0.4));
  plane.vy = lerp(plane.vy, -3.1 - 0.9 * Math.sin(6 * since), 1 - Math.exp(-dt / 0.25));
  plane.pitch = lerp(plane.pitch, -0.5 + 0.6 * Math.sin(6 * since), 1 - Math.exp(-dt / 0.2));
  world.roll = 0.6 * Math.sin(6 * since + 1);
  plane.x += plane.vx * dt;
  plane.y += plane.vy * dt;
  const roof = heightAt(plane.x, lit);
  const floor = plane.y > roof - 1 ? Math.max(roof, GROUND) : GROUND;
  if (plane.y - BELLY < floor) touch(world, 'sliding', 1);
}

function arrive(world: World) {
  'worklet';
  const { plane, from, since, lit } = world;
  const t = clamp(since / ARRIVES, 0, 1);
  const soft = 1 - (1 - t) ** 3;
  const hands = handsAt(lit);
  plane.x = lerp(from.x, hands.x, soft);
  plane.y = lerp(from.y, hands.y, soft) + 0.5 * Math.sin(Math.PI * t) * (1 - t);
  plane.pitch = lerp(from.pitch, 0.2, soft);
  world.roll = lerp(world.roll, 0, 0.1);
  if (t === 1) land(world, true);
}

/** The next plane lies on the sill; the view is at home. */
export function goHome(world: World) {
  'worklet';
  if (world.window) {
    world.reached++;
    if (world.reached <= WINDOWS) world.sill ??= 'sealed';
  }
  world.window = false;
  world.finder = undefined;
  world.lit = lotOf(world.reached);
  world.plane = onSill();
  world.steer = 0;
  world.roll = 0;
  world.torn = false;
  world.warm = false;
  world.pilot = undefined;
  world.eye = HOME_EYE;
  world.lift = 0;
  world.zoom = 1;
  world.fold = { ...FLAT };
}

function look(world: World, dt: number) {
  'worklet';
  const { plane, view, phase } = world;
  const close = phase === 'landed' && !view.still ? (world.window ? 1.5 : 1.22) : 1;
  world.zoom = lerp(world.zoom, close, 1 - Math.exp(-dt / 0.6));
  if (phase === 'flying' || phase === 'sliding' || phase === 'falling' || phase === 'arriving' || phase === 'landed') {
    const aside = phase === 'arriving' || (phase === 'landed' && world.window) ? 8 : AHEAD;
    const soft = 1 - Math.exp(-dt / (world.plane.x < 3 ? 0.5 : 0.25));
    world.eye = lerp(world.eye, Math.max(HOME_EYE, plane.x - aside), soft);
    const room = (view.height - view.top - view.bottom) / view.scale - 7;
    world.lift = lerp(world.lift, Math.max(0, plane.y - room), soft);
  }
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  const { phase, plane, finger, view } = world;
  world.since += dt;
  world.opened += dt;
  // What drifts by itself comes to rest when nobody is here.
  const awake = phase === 'flying' ? 1 : clamp(4 - 0.8 * world.since, 0, 1);
  world.seconds += dt * (view.still ? 0 : awake) + (phase === 'flying' && view.still ? dt : 0);
  world.veil = clamp(world.veil + (phase === 'leaving' ? dt : -dt) / FADES, 0, 1);
  if (phase === 'folding' && stepFold(world, dt)) {
    enter(world, 'settling');
    world.events.push({ what: 'folded', kept: { wing: world.wing } });
  }
  if (phase === 'settling' && world.since > SETTLES) enter(world, 'ready');
  if (phase === 'ready') {
    const soft = 1 - Math.exp(-dt / 0.05);
    const dx = finger ? clamp((finger.x - finger.fromX) / view.scale, -1.6, 1.4) : 0;
    const dy = finger ? clamp((finger.fromY - finger.y) / view.scale, -0.3, 1.5) : 0;
    plane.x = lerp(plane.x, SILL.x + 0.7 * dx, soft);
    plane.y = lerp(plane.y, SILL.y + (finger ? 0.35 : 0) + 0.7 * dy, soft);
    plane.pitch = lerp(plane.pitch, finger ? 0.16 : 0.1, soft);
  }
  if (phase === 'flying') glide(world, dt);
  if (phase === 'sliding') slide(world, dt);
  if (phase === 'falling') fall(world, dt);
  if (phase === 'arriving') arrive(world);
  if (phase === 'leaving' && world.since > FADES) {
    goHome(world);
    enter(world, 'ready');
    world.events.push({ what: 'home' });
  }
  look(world, dt);
}

/** Nothing moves any more. */
export function resting({ phase, since, finger, fold }: World) {
  'worklet';
  const waits = phase === 'folding' || phase === 'held' || phase === 'ready' || phase === 'landed';
  return waits && !finger && !fold.going && since > 5;
}
