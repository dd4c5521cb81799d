import { clamp } from '@/kit/numbers/random';
import { areaOf, type Grip, stepSoft } from '../../shared/soft/soft';
import { type Cube, FARTHEST, MOST, ROOM, type World, wantedFor } from './cubes';
import { stepDrops } from './drops';
import { addCube, arrives, hopBack, land, nearestTurn, sling, steer } from './flights';

/** Points a second: slower than the first, they may hop back; than the second, they stand. */
const SLOW = 46;
const STILL = 5;
/** Seconds without any movement, after which they stand. */
const CALM = 0.3;
/** What is left of its size when a cube slips out. */
const CRUSHED = 0.4;
/** How soon two that sit on each other move alike, a second. */
const CLING = 18;

/** A kind hand: what lies almost straight on another one comes to rest there, instead of creeping off. */
function steady(cube: Cube, below: Cube | undefined, dt: number) {
  'worklet';
  const { x, y, half, vx, vy, spin } = cube;
  const gap = below ? below.y - below.half - half - y : -half - y;
  const aside = below ? x - below.x : x;
  const bound = below ? below.half : half;
  if (cube.flight || Math.abs(gap) > 0.5 * half + 8 || Math.abs(aside) > bound) return;
  // It sticks where it lands, and does not bounce off.
  const calm = below ? -CLING * (vy - below.vy) * dt : 0;
  for (const point of cube.points) point.vy += calm;
  if (Math.abs(vx - (below?.vx ?? 0)) + Math.abs(vy - (below?.vy ?? 0)) > 300) return;
  const tilt = nearestTurn(cube) - (below ? 0.5 * nearestTurn(below) : 0);
  if (Math.abs(tilt) > 0.5) return;
  const turn = (-220 * tilt - 16 * spin) * dt;
  const slack = 0.1 * bound;
  const push = (-60 * (aside - clamp(aside, -slack, slack)) - 9 * (vx - (below?.vx ?? 0))) * dt;
  for (const point of cube.points) {
    point.vx += push - turn * (point.y - y);
    point.vy += turn * (point.x - x);
  }
}

/** The light inside hangs on a soft spring: it stays behind when the cube starts, and swings on when it stops. */
function swingLight(cube: Cube, dt: number) {
  'worklet';
  cube.lagX -= (0.55 * (cube.x - cube.wasX)) / cube.half;
  cube.lagY -= (0.55 * (cube.y - cube.wasY)) / cube.half;
  cube.wasX = cube.x;
  cube.wasY = cube.y;
  cube.lagVx += (-70 * cube.lagX - 3.2 * cube.lagVx) * dt;
  cube.lagVy += (-70 * cube.lagY - 3.2 * cube.lagVy) * dt;
  cube.lagX = clamp(cube.lagX + cube.lagVx * dt, -0.5, 0.5);
  cube.lagY = clamp(cube.lagY + cube.lagVy * dt, -0.5, 0.5);
}

/** How deep a cube is squashed, from 0 to almost 1, wherever it is pressed. */
export function squash({ points, half, y }: Cube) {
  'worklet';
  let low = y;
  for (const point of points) low = Math.max(low, point.y);
  return 1 - (low - y) / half;
}

function hold(world: World, dt: number) {
  'worklet';
  const grips: Grip[] = [];
  for (const finger of world.fingers) {
    const { grip, cube } = finger;
    // Who rests on it presses ever deeper; who pulls, pulls.
    const deep = finger.moved > 16 ? 0 : 1.15 * cube.half;
    finger.press += (deep - finger.press) * (1 - Math.exp(-dt / 0.3));
    grip.x = finger.x + finger.gripX;
    grip.y = Math.min(finger.y + finger.gripY + finger.press, -0.1 * cube.half);
    grips.push(grip);
  }
  return grips;
}

/** What others crush against the wall slips out in front of them, before it is flat. */
function slipOut({ cubes, fingers, sling }: World) {
  'worklet';
  for (const cube of cubes) {
    if (cube.alone || cube.rank === 0 || cube.rank === sling?.from || fingers.some((finger) => finger.cube === cube)) continue;
    if (areaOf(cube.points) < CRUSHED * cube.size) cube.alone = true;
  }
}

/** Two that were thrown into each other would never come apart by themselves. */
function tangled(cubes: readonly Cube[]) {
  'worklet';
  for (const one of cubes) {
    for (const other of cubes) {
      if (one.rank >= other.rank || one.alone || other.alone) continue;
      const reach = 0.72 * one.half + 0.3 * other.half;
      if (Math.abs(one.x - other.x) < reach && Math.abs(one.y - other.y) < reach) return true;
    }
  }
  return false;
}

function count(world: World) {
  'worklet';
  const { turns, fell, kept, cubes, still } = world;
  const wanted = wantedFor(still ? 0 : kept.taste);
  const clean = cubes.length === MOST && !fell && turns >= wanted;
  world.kept = { ...kept, best: Math.max(kept.best, turns), leaps: kept.leaps + 1, taste: kept.taste + (clean ? 1 : 0) };
  if (clean) world.tasting = 0;
  world.turns = 0;
  world.events.push({ what: 'changed', kept: world.kept }, { what: 'landed', turns, before: kept.best, fell, clean, wanted });
}

/** A high leap is seen from further away, so that it stays in the picture. */
function stepBack(world: World, dt: number) {
  'worklet';
  const { cubes, place, still, zoom } = world;
  if (!cubes.some(({ flight }) => flight)) world.reach = 0;
  const to = still ? 1 : clamp(place.ceiling / Math.max(1, world.reach), FARTHEST, 1);
  const slow = to < zoom ? 0.2 : 0.5;
  world.zoom = Math.abs(to - zoom) < 0.001 ? to : zoom + (to - zoom) * (1 - Math.exp(-dt / slow));
}

/** What comes of it when they are slow, and when they stand. */
function settle(world: World, dt: number) {
  'worklet';
  const { cubes, fingers } = world;
  let fastest = 0;
  let swinging = 0;
  for (const { points, lagX, lagY } of cubes) {
    swinging = Math.max(swinging, Math.abs(lagX) + Math.abs(lagY));
    for (const { vx, vy } of points) fastest = Math.max(fastest, Math.abs(vx), Math.abs(vy));
  }
  const free = fingers.length === 0 && !world.sling && !cubes.some(({ flight }) => flight);
  world.age = free ? world.age + dt : 0;
  const tired = 1 + Math.max(0, world.age - 1.5) ** 2;
  world.slow = free && fastest < SLOW * tired ? world.slow + dt : 0;
  const before = world.calm;
  world.calm = free && fastest < STILL * tired && swinging < 0.02 * tired ? world.calm + dt : 0;
  if (world.calm >= CALM && before < CALM) world.events.push({ what: 'calm' });
  if (world.slow < 0.35 && !(world.age > 0.8 && tangled(cubes))) return;
  if (hopBack(world)) {
    world.slow = 0;
    return;
  }
  if (world.slow < 0.9) return;
  if (world.turns > 0) count(world);
  world.fell = false;
  world.slings = 0;
  if (world.played && cubes.length < MOST) addCube(world);
}

/** Whether nothing moves that could be seen. */
export function resting({ calm, tasting, fingers, zoom, drops }: World) {
  'worklet';
  return calm >= CALM && tasting > 2 && drops.length === 0 && fingers.length === 0 && zoom === 1;
}

function live(world: World, seconds: number) {
  'worklet';
  const { cubes } = world;
  const dt = stepSoft(cubes, hold(world, seconds), ROOM, seconds);
  slipOut(world);
  if (world.sling) {
    const { from, lean, depth } = world.sling;
    world.sling.since += dt;
    if (world.sling.since > 0.16 || squash(cubes[from]) < 0.06) {
      world.sling = undefined;
      sling(world, from, lean, depth);
    }
  }
  for (const cube of cubes) {
    if (cube.flight) {
      steer(world, cube, dt);
      if (arrives(world, cube, dt)) land(world, cube);
    }
    steady(cube, cubes[cube.rank - 1], dt);
    swingLight(cube, dt);
    if (cube.met > 60) world.events.push({ what: 'slap', half: cube.half, speed: cube.met });
  }
  stepBack(world, dt);
  world.tasting += dt;
  stepDrops(world, dt);
  settle(world, dt);
  return dt;
}

/** However long a frame takes, the hand that steadies them comes often enough. */
export function stepJelly(world: World, dt: number) {
  'worklet';
  if (resting(world)) return;
  world.due = Math.min(world.due + dt, 0.05);
  const parts = Math.ceil(world.due / 0.018);
  const part = world.due / Math.max(1, parts);
  for (let n = 0; n < parts; n++) world.due -= live(world, part);
}
