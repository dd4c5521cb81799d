import { clamp } from '@/kit/numbers/random';
import { maybeShimmers } from '../../shared/rest/shimmer';
import { callCat, layDown, strokeCat, walk } from './cat';
import { breathe, fromMouth } from './crumbs';
import { addLane, bareSpots, GRID, LANE, strokedShare, toneAt, toneOver } from './lanes';
import { MOUTH } from './looks';
import { dropToy, meetToy, stepToy } from './toys';
import { cardOf, FEW, HALF, type Kept, keepCarpet, laneX, newWorld, type Place, pullOut, type World } from './world';

/** It is made so that a hand which means a straight line gets one: so much of what goes to the side is lost. */
const GRIP = 0.45;
const STEADY = 0.1;
const STRAIGHT = 0.16;
/** Steeper than this it does not roll, but is carried over. */
const ASIDE = 1.7;
/** That goes as far as to the next lane: whoever goes on to the side wants a lane there, and sooner where it was just set down. */
const CARRIED = MOUTH + 25;
const SET_DOWN = 20;
/** In the air it turns by a radian in so many points. */
const SWINGS = 14;
/** So near a new lane closes up to its neighbour. */
const DOCKS = 15;
/** It has closed up after so many points. */
const DOCKED = 40;
/** At the carpet's side its mouth ends where the carpet does. */
const EDGE = MOUTH / 2;
const ACROSS = Math.PI / 2;
/** So far to the side of its middle a touch is meant for another lane, and so far before the finger it then stands. */
const BESIDE = 0.6 * MOUTH;
const AHEAD = 46;
/** Within so much of the carpet's near end it goes three times as far as the hand: a thumb need not leave the screen to reach it. */
const NEAR_END = 90;
const OUTRUNS = 3;
/** So long is a lane that is pushed in earnest. */
const LONG = 200;
/** The motor runs on for so many seconds after the last movement. */
const RUNS_ON = 1.1;

export function openCarpet(kept: Kept, place: Place) {
  const world = newWorld(kept, place);
  if (kept.phase !== 'asleep') return world;
  world.phase = 'cat';
  callCat(world);
  layDown(world);
  world.events = [];
  return world;
}

/** At the side its mouth ends where the carpet does; `over` is how far it may reach beyond. */
function inside(x: number, turn: number, over = 0) {
  'worklet';
  const most = HALF.width - Math.max(1, EDGE * Math.cos(turn)) + over;
  return clamp(x, -most, most);
}

/** A hand beside the machine wants it there: it is carried over, and stands before the finger, in sight. */
function carryTo(world: World, x: number, y: number) {
  'worklet';
  const { head, place } = world;
  const [fromX, fromY] = [head.x, head.y];
  const beyond = Math.max(0, y - AHEAD - HALF.height + NEAR_END);
  head.x = inside(x, head.turn);
  head.y = clamp(y - AHEAD + (OUTRUNS - 1) * beyond, 1 - HALF.height, HALF.height - 1);
  head.tips = 1;
  if (place.still) return;
  head.lagX += fromX - head.x;
  head.lagY += fromY - head.y;
}

/** It stands so far beside the hand's own lane from now on. */
function standBeside({ head, place }: World, beside: number) {
  'worklet';
  const by = beside - head.beside;
  head.beside = beside;
  head.x += by;
  if (!place.still) head.lagX -= by;
}

/**
 * Drawn back over the lane that was just pushed, it keeps to one half of it: the other half stays pale, and there are stripes. It goes to
 * the side where the pile is untouched, or at least dark. A chessboard needs whole lanes.
 */
function besideFor({ pile, head, hand, day }: World) {
  'worklet';
  const { lanes } = pile;
  const at = lanes.length - LANE;
  if (!hand.down || at < 0 || lanes[at + 6] < 0 || cardOf(day) === 'chessboard') return 0;
  const [fromY, x, toY] = [lanes[at + 1], lanes[at + 3], lanes[at + 4]];
  if (fromY - toY < LONG || Math.abs(lanes[at + 5]) > 0.02 || Math.abs(head.x - x) > DOCKS) return 0;
  let [best, beside] = [9, 0];
  for (const side of [1, -1]) {
    // beyond the carpet there is nothing to spoil: so the last stripe is as wide as the others
    const beyond = Math.abs(x + (side * MOUTH) / 2) > HALF.width - EDGE + 1;
    const tone = toneOver(pile, x + 0.75 * side * MOUTH, (fromY + toY) / 2);
    const costs = beyond ? 0.5 : tone === 0 ? 0 : tone < 0 ? 1 : 2;
    if (costs >= best) continue;
    best = costs;
    beside = (side * MOUTH) / 2;
  }
  return beside;
}

/** In its own lane the vacuum goes by as much as the hand does, from wherever that is. */
export function touchCarpet(world: World, id: number, x: number, y: number) {
  'worklet';
  const { hand, head, place, phase, asleep } = world;
  if (phase === 'cat') {
    if (asleep) strokeCat(world, (x - place.x) / place.scale, (y - place.y) / place.scale);
    return;
  }
  if (hand.down) return;
  world.runs = undefined;
  // what was rolled up is taken by the way back, or by any other stroke
  for (const crumb of world.crumbs) crumb.rolled = 0;
  hand.id = id;
  hand.down = true;
  hand.x = x;
  hand.y = y;
  hand.moved = 0;
  // awake at once: on a slow phone a quick stroke is over before the motor would be
  head.on = Math.max(head.on, 0.45);
  head.fresh = true;
  head.docks = false;
  head.aimX = 0;
  head.aimY = 0;
  head.carried = CARRIED;
  standBeside(world, 0);
  const [u, v] = [(x - place.x) / place.scale, (y - place.y) / place.scale];
  const lies = Math.abs(head.turn) > 1;
  if (phase !== 'cleaning' || (Math.abs(u - head.x) <= BESIDE && !(lies && Math.abs(v - AHEAD - head.y) > BESIDE))) return;
  head.carried = SET_DOWN;
  carryTo(world, u, v);
}

export function leaveCarpet(world: World, id: number) {
  'worklet';
  const { hand } = world;
  if (!hand.down || hand.id !== id) return;
  hand.down = false;
  hand.idle = 0;
  world.head.swings = false;
  dropToy(world);
  if (world.phase === 'cleaning') keepCarpet(world, true);
}

/** The chair gives way; where it stood, its feet have left their dents. */
function push(world: World) {
  'worklet';
  const { chair, head } = world;
  if (!chair) return;
  const { side, front, cos, sin } = fromMouth(world, chair.x, chair.y);
  if (Math.abs(side) > MOUTH / 2 + 34 || Math.abs(front) > 42) return;
  if (Math.hypot(chair.vx, chair.vy) < 8) world.events.push({ what: 'bump', strength: Math.min(1, 0.2 + head.purr) });
  pullOut(world);
  // to the side where there is room
  const aside = Math.sign(side || 1);
  const at = chair.x + aside * 90 * cos;
  const to = at > HALF.width - 20 ? -1 : at < 20 - HALF.width ? 1 : aside;
  chair.vx += 46 * to * cos + 16 * sin * Math.sign(front);
  chair.vy += 46 * to * sin - 16 * cos * Math.sign(front);
}

/** One pass brushes dents out. */
function brushOut(world: World) {
  'worklet';
  const dents = world.chair?.dents ?? [];
  for (let i = dents.length - 1; i >= 0; i--) {
    const { side, front } = fromMouth(world, dents[i].x, dents[i].y);
    if (Math.abs(side) < MOUTH / 2 - 4 && Math.abs(front) < 10) dents.splice(i, 1);
  }
}

/** A lane begins where its neighbour ends, or where the carpet does, if the hand is near enough. */
function dockAt({ pile, head }: World) {
  'worklet';
  const { lanes } = pile;
  const end = HALF.width - EDGE;
  const docks = [end, -end];
  for (let at = 0; at < lanes.length; at += LANE) {
    if (Math.abs(lanes[at + 5]) > 0.02 || Math.abs(lanes[at + 4] - lanes[at + 1]) < 40) continue;
    docks.push(lanes[at + 3] - MOUTH, lanes[at + 3], lanes[at + 3] + MOUTH);
  }
  let [near, dock] = [DOCKS, head.x];
  for (const x of docks) {
    if (Math.abs(x - head.x) >= near || Math.abs(x) > end + 0.1) continue;
    near = Math.abs(x - head.x);
    dock = x;
  }
  return dock;
}

/** How it has to stand for a line that the hand draws, pushed or pulled. */
function standFor(aimX: number, aimY: number) {
  'worklet';
  const way = Math.atan2(aimX, -aimY);
  return Math.abs(way) > ACROSS + 0.3 ? way - 2 * ACROSS * Math.sign(way) : clamp(way, -ACROSS, ACROSS);
}

/** To the side it is tipped on its wheels, and set down again; if the hand goes on across its line, it is turned in the air. */
function tip(world: World, dx: number, dy: number, far: number) {
  'worklet';
  const { head } = world;
  const sideways = Math.abs(head.aimX) > Math.abs(head.aimY);
  if (sideways && head.carried > 0) head.carried -= far;
  else {
    const off = standFor(head.aimX, head.aimY) - head.turn;
    head.turn += clamp(off, -far / SWINGS, far / SWINGS);
    head.swings = Math.abs(off) > 0.1;
  }
  head.tips = 1;
  head.fresh = true;
  head.docks = false;
  head.x = inside(head.x + dx, head.turn);
  head.y = clamp(head.y + dy, 1 - HALF.height, HALF.height - 1);
  push(world);
}

/** It rolls along its own line, and turns into the one that the hand draws: pushed or pulled, whichever is nearer. */
function roll(world: World, dx: number, dy: number) {
  'worklet';
  const { head, pile, toy } = world;
  const far = Math.hypot(dx, dy);
  if (far < 0.01) return;
  const fades = Math.exp(-far / 16);
  head.aimX = head.aimX * fades + dx;
  head.aimY = head.aimY * fades + dy;
  const [cos, sin] = [Math.cos(head.turn), Math.sin(head.turn)];
  if (head.swings || Math.abs(head.aimX * cos + head.aimY * sin) > ASIDE * Math.abs(head.aimX * sin - head.aimY * cos)) {
    tip(world, dx, dy, far);
    return;
  }
  const ahead = dx * sin - dy * cos;
  const way = Math.abs(ahead) < 0.25 * far ? head.way : Math.sign(ahead);
  const turns = way !== head.way;
  if (turns) {
    world.events.push({ what: 'turned', strength: Math.min(1, head.purr) });
    head.aimX = dx;
    head.aimY = dy;
    head.fresh = true;
    head.docks = false;
  }
  head.way = way;
  let to = clamp(Math.atan2(way * head.aimX, -way * head.aimY), -ACROSS, ACROSS);
  if (Math.abs(to) < STRAIGHT) to = 0;
  else if (ACROSS - Math.abs(to) < STRAIGHT && Math.abs(head.turn) > 1) to = ACROSS * Math.sign(head.turn);
  else if (Math.abs(to - head.turn) < STEADY) to = head.turn;
  if (turns) standBeside(world, way < 0 && to === 0 ? besideFor(world) : 0);
  if (head.fresh && !head.docks) {
    head.dock = to === 0 ? dockAt(world) : head.x;
    head.fromY = head.y;
  }
  const from = { x: head.x, y: head.y, turn: head.turn };
  const turn = head.turn + clamp(to - head.turn, -far / 46, far / 46);
  const along = dx * Math.sin(turn) - dy * Math.cos(turn);
  const side = to === 0 ? clamp(head.dock - head.x, -0.4 * far, 0.4 * far) : GRIP * (dx * Math.cos(turn) + dy * Math.sin(turn));
  const x = inside(head.x + along * Math.sin(turn) + side * Math.cos(turn), turn, Math.abs(head.beside));
  const y = clamp(head.y - along * Math.cos(turn) + side * Math.sin(turn), 1 - HALF.height, HALF.height - 1);
  const moved = Math.hypot(x - head.x, y - head.y);
  head.turn = turn;
  head.x = x;
  head.y = y;
  head.tips = 0;
  if (Math.abs(turn) < 1) head.carried = CARRIED;
  if (moved < 0.01) return;
  head.speed += moved;
  // a sock in its mouth lifts the brush
  // a straight lane begins once it has closed up, and then from where the hand began
  head.docks = head.fresh && to === 0 && Math.abs(head.dock - x) + 40 * Math.abs(turn) > 0.4 && Math.abs(y - head.fromY) < DOCKED;
  if (toy?.at !== 'mouth' && !head.docks) {
    const begins = head.fresh && to === 0 && turn === 0;
    addLane(pile, begins ? { x, y: head.fromY, turn } : from, x, y, turn, way, head.fresh);
    brushOut(world);
  }
  if (!head.docks) head.fresh = false;
  push(world);
  meetToy(world);
}

export function moveCarpet(world: World, id: number, x: number, y: number) {
  'worklet';
  const { hand, phase, place } = world;
  if (!hand.down || hand.id !== id) return;
  const [dx, dy] = [(x - hand.x) / place.scale, (y - hand.y) / place.scale];
  hand.x = x;
  hand.y = y;
  if (phase !== 'cleaning') return;
  if (Math.abs(dx) + Math.abs(dy) > 0.3) hand.moved = 0;
  const steps = clamp(Math.ceil(Math.hypot(dx, dy) / 3), 1, 30);
  for (let i = 0; i < steps; i++) {
    roll(world, dx / steps, dy / steps);
    for (let more = 1; more < OUTRUNS && world.head.y > HALF.height - NEAR_END; more++) roll(world, 0, dy / steps);
  }
}

/** For those who do not see it: it runs along a lane, the other way than the last time. */
export function runLane(world: World, lane: number) {
  'worklet';
  if (world.phase !== 'cleaning') return;
  const x = laneX(lane);
  const tone = toneAt(world.pile, Math.floor((x + HALF.width) / GRID.cell), Math.floor(GRID.rows / 2));
  world.hand.down = false;
  const { toy } = world;
  if (toy?.kind === 'sock' && (toy.at === 'mouth' || toy.at === 'carpet') && Math.abs(toy.x - x) < MOUTH / 2 + 26) {
    // it would stick in the mouth: so it is laid into the next lane
    Object.assign(toy, { at: 'carpet', x: laneX(lane < 3 ? lane + 1 : lane - 1), vx: 0, vy: 0 });
  }
  world.runs = { x, way: -tone || (world.head.y > 0 ? 1 : -1), there: false };
}

/** And it puts before her what she wants. */
export function bringToy(world: World) {
  'worklet';
  const { toy, paw } = world;
  if (toy?.at !== 'carpet' && toy?.at !== 'mouth') return;
  toy.at = 'carpet';
  toy.x = paw.side * (HALF.width - 60);
  toy.y = paw.y;
}

const PACE = 620;
function runOn(world: World, dt: number) {
  'worklet';
  const { runs, head } = world;
  if (!runs) return;
  world.hand.idle = 0;
  world.hand.moved = 0;
  const end = runs.way > 0 ? 1 - HALF.height : HALF.height - 1;
  if (!runs.there) {
    const near = 1 - Math.exp(-14 * dt);
    const start = runs.way > 0 ? HALF.height - 1 : 1 - HALF.height;
    head.x += (runs.x - head.x) * near;
    head.y += (start - head.y) * near;
    head.turn -= head.turn * near;
    if (Math.abs(runs.x - head.x) + Math.abs(start - head.y) > 1) return;
    Object.assign(head, { x: runs.x, y: start, turn: 0, fresh: true, way: runs.way, aimX: 0, aimY: -runs.way });
    runs.there = true;
    return;
  }
  const far = Math.min(PACE * dt, Math.abs(end - head.y));
  const steps = Math.max(1, Math.ceil(far / 3));
  for (let i = 0; i < steps; i++) roll(world, 0, (-runs.way * far) / steps);
  if (Math.abs(end - head.y) > 0.5) return;
  world.runs = undefined;
  dropToy(world);
  keepCarpet(world, true);
}

function slide(world: World, dt: number) {
  'worklet';
  const { chair } = world;
  if (!chair || (!chair.vx && !chair.vy)) return;
  const drag = Math.exp(-7 * dt);
  chair.vx *= drag;
  chair.vy *= drag;
  if (Math.abs(chair.vx) + Math.abs(chair.vy) < 4) {
    chair.vx = 0;
    chair.vy = 0;
  }
  chair.x = clamp(chair.x + chair.vx * dt, 40 - HALF.width, HALF.width - 40);
  chair.y = clamp(chair.y + chair.vy * dt, 56 - HALF.height, HALF.height - 40);
}

function finish(world: World) {
  'worklet';
  const { toy } = world;
  world.phase = 'cat';
  world.since = 0;
  const carried = toy !== undefined && toy.at !== 'carpet';
  callCat(world);
  if (world.seen) world.events.push({ what: 'clean', seen: world.seen, toy: toy?.kind, carried, sealed: world.sealed });
  keepCarpet(world, true);
  if (world.place.still) layDown(world);
}

/** The carpet counts as stroked from here on. */
const ENOUGH = 0.87;

function isClean({ crumbs, chair, pile }: World) {
  'worklet';
  return crumbs.length === 0 && !chair?.dents.length && strokedShare(pile) > ENOUGH;
}

/** A hand that rests is told what is left, once. */
function tellLeft(world: World) {
  'worklet';
  const { hand, crumbs, pile } = world;
  if (hand.idle < 3 || world.untold) return;
  world.untold = 1;
  world.bare = crumbs.length ? [] : bareSpots(pile);
  if (crumbs.length < FEW && pile.lanes.length) world.events.push({ what: 'left', crumbs: crumbs.length });
}

export function stepCarpet(world: World, dt: number) {
  'worklet';
  world.time += dt;
  world.since += dt;
  const { head, cup, hand, toy } = world;
  hand.idle = hand.down ? 0 : hand.idle + dt;
  hand.moved += dt;
  if (hand.idle === 0) {
    world.untold = 0;
    world.bare = [];
  }
  runOn(world, dt);
  const runs = world.phase === 'cleaning' && (hand.down || world.runs !== undefined) && hand.moved < RUNS_ON;
  head.on = clamp(head.on + (runs ? 7 : -4) * dt, 0, 1);
  head.purr += (Math.min(1.4, head.speed / dt / 900) - head.purr) * (1 - Math.exp(-14 * dt));
  if (head.purr < 0.002) head.purr = 0;
  head.lift += (head.tips - head.lift) * (1 - Math.exp(-16 * dt));
  const lags = Math.exp(-19 * dt);
  head.lagX *= lags;
  head.lagY *= lags;
  if (!hand.down) head.tips = 0;
  if (head.on > 0) world.events.push({ what: 'hum', purr: head.purr * head.on + 0.001, load: toy?.at === 'mouth' ? 1 : 0 });
  breathe(world, dt);
  head.speed = 0;
  stepToy(world, dt);
  for (const bit of cup) bit.age += dt;
  slide(world, dt);
  world.unkept += hand.down ? dt : 0;
  if (world.unkept > 1.5 && world.phase === 'cleaning') keepCarpet(world, false);
  if (world.phase === 'cat') {
    // out of her way
    const near = 1 - Math.exp(-2.4 * dt);
    const below = world.cat.y < 50;
    head.x += (104 - head.x) * near;
    head.y += ((below ? HALF.height - 160 : world.cat.y - 250) - head.y) * near;
    head.turn += (-0.16 - head.turn) * near;
    walk(world, dt);
  } else if (hand.idle > 1.2 && isClean(world)) finish(world);
  else tellLeft(world);
}

const still = ({ vx, vy }: { vx: number; vy: number }) => {
  'worklet';
  return vx === 0 && vy === 0;
};

/** Breath of somebody asleep can be seen for so long. */
const BREATHS = 25;

export function resting(world: World) {
  'worklet';
  const { head, hand, toy, chair, crumbs, phase, asleep, cat, since, time } = world;
  if (head.on > 0 || world.runs) return false;
  if (phase === 'cat') return asleep && cat.purrs === 0 && (world.place.still || since > BREATHS);
  if (toy && (!still(toy) || toy.at === 'paw')) return false;
  if (chair && !still(chair)) return false;
  if (time < 0.5 || (toy && time < 14 && !world.place.still)) return false;
  if (crumbs.some((crumb) => !still(crumb) || crumb.high > 0)) return false;
  return hand.down || !maybeShimmers(hand.idle);
}
