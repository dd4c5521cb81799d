import { clamp, lerp, rand, smoothstep } from '@/kit/numbers/random';
import { look, mostOf, rub, settleCoat } from '../../shared/wiping/coat';
import { swim } from './fish';
import { COMES, live, lives, thereOf } from './guests';
import { BOWL, SAND, SURFACE } from './looks';
import { letGo, peel, sandAt, sink } from './skins';
import { ALGAE, COLS, type Hand, keepTank, MUD, newFish, type World } from './world';

const REACH = 25;
/** The rest comes away by itself. */
const ENOUGH = 0.13;
/** Between two rubs of a hard spot, in points. */
const RUB = 34;
/** Seconds until all that happens after the last green has been seen. */
const STANDS = 4.8;
/** Seconds without a hand until one is told what is left, and until all in the bowl doze off. */
const ASKS = 3.5;
/** The pipe comes sooner: a sponge can do nothing for the sand. */
const PIPES = 0.7;
const DOZES = 18;
const DAYS_SECONDS = 3.2;

/** With only sand left, the pipe comes down by itself: where its mouth is, and how far it has come, from 0 to 1. */
export function waitingPipe({ hand, left, idle, clear, still }: World) {
  'worklet';
  if (hand || !left?.sand || clear > 0) return;
  const come = still ? 1 : smoothstep(PIPES, PIPES + 1.4, idle);
  return { x: left.x, y: left.y - 12 - 150 * (1 - come), come };
}

/** How far the pipe leans, to go out through the middle of the opening. */
export const leanOf = (x: number, y: number) => {
  'worklet';
  return Math.atan2(0.5 * x, y + 130);
};

export function touchTank(world: World, id: number, px: number, py: number) {
  'worklet';
  if (world.hand) return;
  const { place, life, clear } = world;
  const waiting = waitingPipe(world);
  world.idle = 0;
  world.left = undefined;
  // A tap hurries what one waits for.
  if (world.days < 1) world.days = 1;
  if (clear > 0 && clear < COMES[1]) world.clear = COMES[1];
  const x = (px - place.x) / place.scale;
  const y = (py - place.y) / place.scale;
  const snail = lives(world, 'snail') && thereOf(world, 'snail') === 1 && Math.hypot(x - life.snail.x, y - life.snail.y) < 28;
  const sandy = y > SAND.y - 14 && y < BOWL && Math.abs(x) < SAND.rx + 20;
  const taken = waiting && y < waiting.y + 20 && Math.abs(x - waiting.x + (waiting.y - y) * Math.tan(leanOf(waiting.x, waiting.y))) < 26;
  const tool: Hand['tool'] = snail ? 'snail' : sandy || taken ? 'pipe' : 'sponge';
  if (snail) world.events.push({ what: 'hides' });
  else if (tool === 'sponge' && clear === 0) {
    // A tap is a dab.
    const gone = rub(world.coat, ALGAE, { x1: x + BOWL, y1: y + BOWL, x2: x + BOWL, y2: y + BOWL }, REACH, 0, 0.5);
    if (gone > 1) world.events.push({ what: 'rub', pace: 200, clean: 1 - world.coat.sums[ALGAE] / world.grown });
  }
  world.hand = { id, tool, x, y, toX: x, toY: y, travel: 0, vx: 0, vy: 0 };
}

export function moveTank({ hand, place }: World, id: number, px: number, py: number) {
  'worklet';
  if (hand?.id !== id) return;
  hand.toX = (px - place.x) / place.scale;
  hand.toY = (py - place.y) / place.scale;
}

export function leaveTank(world: World, id: number) {
  'worklet';
  const { hand, life } = world;
  if (hand?.id !== id) return;
  if (hand.tool === 'snail' && world.clear === 0) {
    life.snail.hungry = 14;
    world.events.push({ what: 'grazes' });
  }
  world.hand = undefined;
  world.idle = 0;
  letGo(world);
  if (world.clear === 0) world.events.push({ what: 'kept', kept: keepTank(world) });
}

/** Sand whirls up in the pipe and falls back clean; what is dirty goes on. */
function suck(world: World, hand: Hand, gone: number) {
  'worklet';
  const { grains, find, coat } = world;
  for (let n = 0; n < 2 && grains.length < 70; n++) {
    const dirty = gone > 0.2 && rand(world) < 0.6;
    const at = (rand(world) - 0.5) * 24;
    grains.push({ x: hand.x + at, y: hand.y + 6, vx: -at, vy: -90 - 120 * rand(world), size: 0.8 + 1.5 * rand(world), dirty, up: true });
  }
  if (find && !find.found && Math.abs(find.x - hand.x) < 26) {
    const cell = (at: number) => Math.floor(((at + BOWL) / (2 * BOWL)) * COLS);
    if (look(coat, cell(find.x), cell(find.y - 10), MUD) < 60) {
      find.found = true;
      find.up = 1;
      world.events.push({ what: 'rattle' }, { what: 'found', thing: find.thing });
    }
  }
  if (hand.travel < 40) return;
  hand.travel = 0;
  world.events.push({ what: 'suck', dirty: gone > 0.2 });
}

function work(world: World, hand: Hand, dt: number) {
  'worklet';
  const { coat, spots } = world;
  const near = 1 - Math.exp(-34 * dt);
  const x = lerp(hand.x, hand.toX, near);
  const y = lerp(hand.y, hand.toY, near);
  const way = { x1: hand.x + BOWL, y1: hand.y + BOWL, x2: x + BOWL, y2: y + BOWL };
  const far = Math.hypot(x - hand.x, y - hand.y);
  hand.vx = (x - hand.x) / dt;
  hand.vy = (y - hand.y) / dt;
  hand.x = x;
  hand.y = y;
  hand.travel += far;
  if (hand.tool === 'snail') return;
  if (hand.tool === 'pipe') {
    const strength = 1 - Math.exp(-(far + 60 * dt) / 26);
    // what has grown before the sand goes the same way
    if (y > SAND.y - 20) rub(coat, ALGAE, way, 30, 0, strength);
    return suck(world, hand, rub(coat, MUD, way, 26, 0, strength));
  }
  if (far < 0.1) return;
  for (const spot of spots) if (spot.holds > 0 && Math.hypot(spot.x - x, spot.y - y) < 20 + spot.size) spot.rubbed += far;
  peel(world, x, y, far / dt, rub(coat, ALGAE, way, REACH, 0, 1 - Math.exp(-far / 44)));
  if (hand.travel < 60 || world.events.length > 8) return;
  hand.travel = 0;
  if (Math.hypot(x, y) < BOWL) world.events.push({ what: 'rub', pace: far / dt, clean: 1 - coat.sums[ALGAE] / world.grown });
}

/** Hard spots loosen with each rub, then sink like coins. */
function loosen(world: World, dt: number) {
  'worklet';
  for (const spot of world.spots) {
    if (spot.holds > 0) {
      if (spot.rubbed < RUB) continue;
      spot.rubbed = 0;
      spot.holds--;
      world.events.push({ what: spot.holds ? 'tick' : 'off' });
      continue;
    }
    if (spot.lies > 4) continue;
    const floor = sandAt(spot.x) + 4;
    if (spot.y < floor) {
      spot.sinks += dt;
      spot.y = Math.min(floor, spot.y + (30 + 60 * Math.min(1, spot.sinks)) * dt);
      spot.x += 26 * Math.cos(5 * spot.sinks) * dt;
      if (spot.y === floor) world.events.push({ what: 'clink' });
    } else spot.lies += dt;
  }
}

function moveGrains(world: World, dt: number) {
  'worklet';
  const { grains, bubbles, hand, find } = world;
  for (const grain of grains) {
    if (grain.up && hand?.tool === 'pipe') {
      const middle = hand.x * (1 - (0.5 * (hand.y - grain.y)) / (hand.y + 130));
      grain.vx = (grain.vx + (middle - grain.x) * 30 * dt) * Math.exp(-5 * dt);
      grain.vy += (grain.dirty ? -120 : 190 * grain.size) * dt;
    } else {
      grain.up = false;
      grain.vy = (grain.vy + 160 * dt) * Math.exp(-2 * dt);
    }
    grain.x += grain.vx * dt;
    grain.y += grain.vy * dt;
  }
  if (grains.length) world.grains = grains.filter(({ x, y }) => y > -150 && y < sandAt(x) + 8);
  if (find && find.up > 0) {
    find.up = Math.max(0, find.up - dt / 1.1);
    if (find.up === 0) world.events.push({ what: 'clink' });
  }

  // air from the plants
  if (bubbles.length < 7 && rand(world) < 1.1 * dt) bubbles.push({ x: -78 + 30 * rand(world), y: 70, size: 1.5 + 2.6 * rand(world) });
  for (const bubble of bubbles) {
    bubble.y -= (26 + 7 * bubble.size) * dt;
    bubble.x += 9 * Math.sin(3 * world.time + 4 * bubble.size) * dt;
  }
  if (bubbles.some(({ y }) => y < SURFACE.y + 6)) world.bubbles = bubbles.filter(({ y }) => y >= SURFACE.y + 6);
}

/** What happens once the last green has gone: somebody moves in. */
function celebrate(world: World, dt: number) {
  'worklet';
  const { clear, life } = world;
  world.clear += dt;
  if (clear < COMES[1] - 0.5 && world.clear >= COMES[1] - 0.5) {
    if (world.cleaned === 3) life.fish.push(newFish('young'));
    if (world.cleaned === 8) life.fish.push(newFish('black'));
    world.events.push({ what: 'plop' });
    for (let n = 0; n < 5; n++) world.bubbles.push({ x: 60 * (rand(world) - 0.5), y: -20 + 40 * rand(world), size: 2 + 4 * rand(world) });
  }
  if (clear < STANDS && world.clear >= STANDS) world.events.push({ what: 'stands' });
}

function finish(world: World) {
  'worklet';
  const { coat, today } = world;
  settleCoat(coat, ALGAE, 0, 0, 0.2);
  settleCoat(coat, MUD, 0, 0, 0.2);
  if (coat.sums[ALGAE] + coat.sums[MUD] > 0) return;
  letGo(world);
  world.clear = 0.01;
  world.cleaned++;
  world.events.push({ what: 'clear', kept: { cleaned: world.cleaned, clear: true, coat: '', spots: '', day: today } });
}

export function stepTank(world: World, seconds: number) {
  'worklet';
  const { coat, skins, hand, life } = world;
  // Long frames are lived in short steps, so that nothing tears.
  const steps = Math.max(1, Math.ceil(seconds / 0.02));
  const dt = seconds / steps;
  if (!hand) {
    const before = world.idle;
    world.idle += seconds;
    const sand = coat.sums[ALGAE] / world.grown < 0.12 && coat.sums[MUD] / world.muddy > 0.2;
    const asks = sand ? PIPES : ASKS;
    if (before < asks && world.idle >= asks && world.clear === 0) {
      const spot = world.spots.find(({ holds }) => holds > 0);
      const at = mostOf(coat, sand ? MUD : ALGAE);
      world.left = coat.sums[ALGAE] / world.grown > 0.6 ? undefined : { x: at.x - BOWL, y: at.y - BOWL, sand };
      if (!sand && spot && coat.sums[ALGAE] / world.grown < 0.12) world.left = { x: spot.x, y: spot.y };
      if (world.left) world.events.push({ what: 'left', sand });
    }
  }
  for (let n = 0; n < steps; n++) {
    world.time += dt;
    if (hand) work(world, hand, dt);
    for (const skin of skins) sink(world, skin, dt);
    for (const fish of life.fish) swim(world, fish, dt);
    live(world, dt);
    loosen(world, dt);
    moveGrains(world, dt);
  }
  if (skins.some(({ left }) => left <= 0.04)) world.skins = skins.filter(({ left }) => left > 0.04);

  world.days = Math.min(1, world.days + seconds / DAYS_SECONDS);
  const left = (1 - world.sand) * (coat.sums[ALGAE] / world.grown) + world.sand * (coat.sums[MUD] / world.muddy);
  world.murk = lerp(world.murk, left * world.green * world.days, 1 - Math.exp(-0.9 * seconds));
  if (world.clear > 0) celebrate(world, seconds);
  else if (left < ENOUGH && !world.spots.some(({ holds }) => holds > 0)) finish(world);
}

/** All in the bowl doze off some time after the last touch; at once for people who want no motion. */
export function resting({ hand, idle, skins, clear, still, days, grains }: World) {
  'worklet';
  if (hand || skins.length || grains.length || days < 1 || (clear > 0 && clear < STANDS + 1)) return false;
  return idle > (still ? 11 : DOZES);
}

/** For those who play without a finger: a wipe where the most is left, or some sand, or a spot. */
export function helpTank(world: World) {
  'worklet';
  const { coat, spots, grown, muddy } = world;
  if (world.clear > 0) return;
  world.idle = 0;
  world.left = undefined;
  const spot = spots.find(({ holds }) => holds > 0);
  const sand = coat.sums[MUD] / muddy > coat.sums[ALGAE] / grown;
  if (spot && coat.sums[ALGAE] / grown < 0.5) {
    spot.holds = 0;
    world.events.push({ what: 'off' });
  } else {
    const kind = sand ? MUD : ALGAE;
    const { x, y } = mostOf(coat, kind);
    const gone = rub(coat, kind, { x1: x - 60, y1: y, x2: x + 60, y2: y }, 62, 0, 1);
    if (sand) world.events.push({ what: 'suck', dirty: true });
    else {
      world.events.push({ what: 'rub', pace: 500, clean: 1 - coat.sums[ALGAE] / grown });
      peel(world, clamp(x - BOWL, -100, 100), y - BOWL, 0, Math.min(200, gone));
      letGo(world);
    }
  }
  world.events.push({ what: 'kept', kept: keepTank(world) });
}
