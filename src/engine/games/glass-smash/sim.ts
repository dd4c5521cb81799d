import { clamp } from '@/kit/numbers/random';
import { maybeShimmers } from '../../shared/rest/shimmer';
import { finish, land } from './blows';
import { dropUnheld } from './cracks';
import { fly } from './fall';
import { freeFly, stepFly } from './fly';
import { paneOf } from './panes';
import { keptOf, nextGlass, setUp, type World } from './world';

/** All moves in steps of this length, however many frames there are. */
const STEP = 1 / 120;
/** Seconds in which the hammer comes down, and until what has changed is kept. */
const FALLS = 0.07;
const KEEPS = 0.5;
/** How much of its warmth the heap loses in a second: so little that a hand which only passes melts it, too, after a while. */
const COOLS = 0.1;

function swing(world: World, dt: number) {
  'worklet';
  const { hammer } = world;
  hammer.since += dt;
  if (hammer.phase === 'raised') {
    hammer.held = Math.min(1, hammer.held + 9 * dt);
    hammer.back = Math.min(1, 0.3 + 0.7 * clamp((hammer.since - 0.1) / 0.9, 0, 1));
  } else if (hammer.phase === 'striking') {
    hammer.held = Math.min(1, hammer.held + 20 * dt);
    hammer.back = Math.max(0, hammer.back - dt / (FALLS * 0.8));
    if (hammer.since >= FALLS) land(world);
  } else if (hammer.phase === 'leaving') {
    hammer.back = 0.22 * Math.sin(Math.min(1, hammer.since / 0.3) * Math.PI);
    if (hammer.since > 0.45) hammer.held = Math.max(0, hammer.held - 3.4 * dt);
    if (hammer.held === 0) hammer.phase = 'resting';
  }
}

function melt(world: World, dt: number) {
  'worklet';
  const before = world.heat;
  if (before >= 1) world.heat += dt / (world.still ? 0.5 : 1.5);
  else if (world.warming && world.fingers.some(({ since }) => since > 0.2)) world.heat += dt / 1.3;
  else world.heat = Math.max(0, before - COOLS * dt);
  if (before === 0 && world.heat > 0) world.events.push({ what: 'warms' });
  if (before < 1 && world.heat >= 1) {
    world.events.push({ what: 'melt' });
    world.due = dt;
  }
  if (world.heat < 3) return;
  world.heat = 0;
  world.warmth = 1;
  world.warming = false;
  world.fingers = [];
  nextGlass(world);
  world.due = KEEPS;
  world.events.push({ what: 'new', round: world.round });
}

/** The first of two panes has gone: the other one comes forward. */
function follow(world: World) {
  'worklet';
  world.second = true;
  world.events.push({ what: 'layer' });
  freeFly(world);
  setUp(world);
}

/** What is nearly gone goes by itself, once nobody strikes it. */
const drips = ({ standing, part }: World) => {
  'worklet';
  return standing.length > 0 && part < 0.16;
};

function live(world: World, dt: number) {
  'worklet';
  world.idle += dt;
  world.hush += dt;
  for (const finger of world.fingers) finger.since += dt;
  if (world.stop > 0) {
    world.stop -= dt;
    return;
  }
  world.blow.since += dt;
  world.warmth = Math.max(0, world.warmth - dt / 1.6);
  swing(world, dt);
  stepFly(world, dt);
  if (world.sag > 0) {
    world.sag -= dt;
    if (world.sag <= 0) dropUnheld(world);
  }
  if (drips(world) && world.idle > 2.5) finish(world, 0.16);
  const falls = world.flying.length > 0;
  fly(world, dt);
  if (world.second && world.forward < 1) world.forward = Math.min(1, world.forward + dt / 0.5);
  if (!world.standing.length && !world.flying.length) {
    if (paneOf(world.round).behind && !world.second) follow(world);
    else {
      if (falls && !world.hops) world.events.push({ what: 'heap', round: world.round });
      melt(world, dt);
    }
  }
  if (falls && !world.flying.length) {
    world.hops = false;
    world.events.push({ what: 'fallen', left: world.standing.length });
    world.due = Math.max(world.due, dt);
  }
  if (world.tone > 0) world.tone = Math.max(0, world.tone - 0.05 * dt);
  if (world.breath >= 0 && world.breath < 2) world.breath += dt;
  for (const grain of world.dust) {
    grain.age += dt;
    grain.vy += 900 * dt;
    grain.x += grain.vx * dt;
    grain.y += grain.vy * dt;
  }
  if (world.dust.length && world.dust[0].age > 0.7) world.dust = world.dust.filter(({ age }) => age < 0.7);
}

export function stepGlass(world: World, dt: number) {
  'worklet';
  const { lies } = world;
  world.over += dt;
  for (; world.over > 0.5 * STEP; world.over -= STEP) live(world, STEP);
  if (world.lies !== lies) world.due = KEEPS;
  if (world.stands !== world.weighed) {
    world.weighed = world.stands;
    world.part = world.standing.reduce((sum, { area }) => sum + area, 0) / world.whole;
    // a blow is kept at once: whoever leaves now finds its pieces falling
    world.due = dt;
  }
  if (world.due <= 0) return;
  world.due -= dt;
  if (world.due <= 0) world.events.push({ what: 'kept', kept: keptOf(world) });
}

/** Nothing stands, and a hand is missing that warms the heap: it shimmers for a while. */
const waits = ({ standing, idle }: World) => {
  'worklet';
  return standing.length === 0 && maybeShimmers(idle);
};

export function resting(world: World) {
  'worklet';
  const { hammer, flying, dust, heat, warmth, warming, tone, due, breath, sag, blow, forward, second } = world;
  if (hammer.phase !== 'resting' || flying.length + dust.length + heat + warmth + tone > 0 || due > 0 || sag > 0) return false;
  if (warming || blow.since < 0.3 || world.fly.way < 1 || (second && forward < 1) || (breath >= 0 && breath < 2)) return false;
  return !waits(world) && !drips(world);
}
