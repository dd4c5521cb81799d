import { rub, settleCoat } from '../../shared/wiping/coat';
import { outside, type Place } from './places';
import { breathe, creep, run, wipe } from './steam';
import { type Line, packLine } from './strokes';
import { type Finger, FOG, FULL, type Kept, MARKS, MEMORY, type Other, REACH, TRACE, WATER, type World } from './world';

/** So much of the glass has to be clear; its corners never are. */
const CLEAR = 0.62;
/** The hand has rested for so long that somebody else may draw. */
const RESTS = 1.3;
/** Nobody has drawn anything for so long. */
const WAITS = 7;
const MOST_ANSWERS = 6;
const MOST_TRAILS = 70;
const PACE = 330;
export const STANDS = 2.6;

/** How much of the glass is clear, from 0 to 1. */
export const clearOf = ({ coat }: World) => {
  'worklet';
  return 1 - coat.sums[FOG] / (FULL * coat.cols * coat.rows);
};

function keepNow({ trails, place }: World): Partial<Kept> {
  'worklet';
  return { now: trails.map(({ line, by }) => MARKS[by] + packLine(line, place.glass.width)) };
}

/** The drawing is over: the glass keeps it in mind. */
function remembered(world: World): Partial<Kept> {
  'worklet';
  const drawn = world.trails.filter(({ by }) => by !== 'hand').map(({ line, by }) => MARKS[by] + packLine(line, world.place.glass.width));
  if (drawn.length) world.past = [drawn, ...world.past].slice(0, MEMORY);
  world.trails = [];
  world.answered = 0;
  world.answers = 0;
  return { now: [], past: world.past };
}

const newFinger = (x: number, y: number): Finger => {
  'worklet';
  return { x, y, still: 0, speed: 0, travel: 0 };
};

const atBrush = ({ cup, glass }: Place, x: number, y: number) => {
  'worklet';
  const [dx, dy] = [x - cup.x - 14 * cup.scale, y - cup.y + 66 * cup.scale];
  return Math.abs(dx) < 40 && Math.abs(dy) < 90 * cup.scale && (x > glass.x + glass.width - 6 || y > glass.y + glass.height);
};

/** On the glass, in the middle of all fingers. */
const palmOf = ({ hands, place }: World) => {
  'worklet';
  let [x, y] = [-place.glass.x, -place.glass.y];
  for (const hand of hands) {
    x += hand.x / hands.length;
    y += hand.y / hands.length;
  }
  return { x, y };
};

export function touchMirror(world: World, id: number, x: number, y: number) {
  'worklet';
  const { place, hands, coat, other } = world;
  world.idle = 0;
  if (hands.length === 0 && atBrush(place, x, y)) {
    world.holds = id;
    return;
  }
  if (hands.length > 4) return;
  hands.push({ id, x, y });
  // Whoever drew there stops when one touches the glass.
  if (other?.answer) world.events.push({ what: 'caught' });
  world.other = undefined;
  const [px, py] = [x - place.glass.x, y - place.glass.y];
  if (hands.length > 1) {
    world.wide = true;
    world.line = [];
    const palm = palmOf(world);
    world.finger = newFinger(palm.x, palm.y);
    return;
  }
  world.wide = false;
  world.turns = 0;
  world.finger = newFinger(px, py);
  world.line = [px, py];
  if (world.clear >= 0 || outside(place, px, py) > 0) return;
  const dot = { x1: px, y1: py, x2: px, y2: py };
  rub(coat, FOG, dot, REACH.finger - 1, 20, 0.85);
  rub(coat, TRACE, dot, REACH.finger - 1, 255, 0.8);
  world.stale = true;
}

/** One that rubs to and fro, far and fast, wipes with the whole hand. */
function turnsBack(world: World, dx: number, dy: number, speed: number) {
  'worklet';
  const { way } = world;
  way.x += dx;
  way.y += dy;
  const long = Math.hypot(way.x, way.y);
  if (long < 70) {
    if (way.x * dx + way.y * dy < 0) {
      way.x = dx;
      way.y = dy;
    }
    return;
  }
  if ((way.x * dx + way.y * dy) / (long * (Math.hypot(dx, dy) || 1)) > -0.2) return;
  way.x = dx;
  way.y = dy;
  if (speed > 420) world.turns++;
  if (world.turns < 3) return;
  world.wide = true;
  world.line = [];
}

export function moveMirror(world: World, id: number, x: number, y: number) {
  'worklet';
  const { hands, finger, line } = world;
  const hand = hands.find((one) => one.id === id);
  if (!hand || !finger) return;
  hand.x = x;
  hand.y = y;
  world.idle = 0;
  const { x: px, y: py } = palmOf(world);
  if (!world.wide) turnsBack(world, px - finger.x, py - finger.y, finger.speed);
  wipe(world, finger, px, py, world.wide ? 'hand' : 'finger');
  const last = line.length - 2;
  if (last < 0 || Math.hypot(px - line[last], py - line[last + 1]) > (world.wide ? 16 : 6)) line.push(px, py);
}

export function leaveMirror(world: World, id: number) {
  'worklet';
  const { hands, line, wide, place, finger } = world;
  // A finger that only breathed has drawn nothing.
  const breathed = line.length === 2 && finger !== undefined && finger.still > 0.6;
  if (world.holds === id) world.holds = undefined;
  if (!hands.some((one) => one.id === id)) return;
  world.hands = hands.filter((one) => one.id !== id);
  world.idle = 0;
  if (world.hands.length) {
    // The other finger of a pair draws nothing on its own.
    world.hands = [];
  }
  world.finger = undefined;
  world.line = [];
  if (world.clear >= 0 || line.length === 0 || breathed || outside(place, line[0], line[1]) > 20) return;
  if (line.length === 2) line.push(line[0] + 1, line[1] + 1);
  if (world.trails.length < MOST_TRAILS) world.trails.push({ line, by: wide ? 'hand' : 'finger' });
  if (wide) world.answered = world.trails.length;
  world.events.push({ what: 'kept', kept: keepNow(world) });
}

/** Lines that draw themselves: `answer` says whose they are. */
export function drawBy(world: World, lines: Line[], answer?: Other['answer']) {
  'worklet';
  if (world.hands.length || world.clear >= 0 || lines.length === 0) return;
  world.idle = 0;
  world.other = { lines, at: 0, point: 0, waits: 0, answer };
}

function drawOn(world: World, other: Other, dt: number) {
  'worklet';
  if (other.waits > 0) {
    other.waits -= dt;
    return;
  }
  const line = other.lines[other.at];
  const by = other.answer ? 'other' : 'finger';
  other.finger ??= newFinger(line[0], line[1]);
  const { finger } = other;
  let way = (world.still ? 40 : 1) * PACE * dt;
  while (way > 0 && other.point < line.length - 2) {
    const [x, y] = [line[other.point + 2], line[other.point + 3]];
    const far = Math.hypot(x - finger.x, y - finger.y);
    if (far > way) {
      wipe(world, finger, finger.x + ((x - finger.x) * way) / far, finger.y + ((y - finger.y) * way) / far, by);
      return;
    }
    way -= far;
    wipe(world, finger, x, y, by);
    finger.x = x;
    finger.y = y;
    other.point += 2;
  }
  if (other.point < line.length - 2) return;
  world.trails.push({ line, by });
  other.at++;
  other.point = 0;
  other.waits = 0.16;
  other.finger = undefined;
  if (other.at < other.lines.length) return;
  world.other = undefined;
  world.idle = 0;
  if (other.answer) {
    world.answered = world.trails.length;
    world.events.push({ what: 'answer', answer: other.answer });
  }
  world.events.push({ what: 'kept', kept: keepNow(world) });
}

/** All of it is clear, and one sees who sits in the tub. */
function finish(world: World) {
  'worklet';
  world.clear = 0;
  world.other = undefined;
  world.drips = [];
  world.events.push({ what: 'clear', kept: { ...remembered(world), clear: true } });
}

/** Hot water runs, and somebody else gets into the tub. */
export function runHot(world: World, round: number) {
  'worklet';
  world.hot = 2.6;
  world.clear = -1;
  world.next = round;
  world.idle = 0;
  world.calm = 0;
  world.beads = [];
}

/** What is drawn steams over as well. */
function forget(world: World) {
  'worklet';
  settleCoat(world.coat, TRACE, 0, 0, 1);
  if (world.clear < 0 && world.trails.length) {
    remembered(world);
    world.other = undefined;
    runHot(world, world.round);
  }
  world.past = [];
  world.held = 0;
  world.holds = undefined;
  world.events.push({ what: 'forgot', kept: { now: [], past: [] } });
}

export function stepMirror(world: World, seconds: number) {
  'worklet';
  const { coat, hands, trails } = world;
  const dt = Math.min(seconds, 0.1);
  world.time += dt;
  if (hands.length === 0) world.idle += dt;
  world.turns = Math.max(0, world.turns - 0.9 * dt);
  if (world.holds !== undefined) {
    world.held += dt / 1.3;
    if (world.held >= 1) forget(world);
  } else world.held = Math.max(0, world.held - 3 * dt);

  const finger = world.blows ?? world.finger;
  if (finger) {
    const before = finger.still;
    finger.still += dt;
    finger.speed *= Math.exp(-6 * dt);
    if (before < 0.35 && finger.still >= 0.35 && !world.wide) world.events.push({ what: 'breath' });
    if (before < 1.5 && finger.still >= 1.5 && !world.wide) world.events.push({ what: 'appears' });
    if (world.blows && finger.still > 2.8) world.blows = undefined;
  }
  const breathing = finger && finger.still > 0.35 && !world.wide;
  world.breath += ((breathing ? 1 : 0) - world.breath) * Math.min(1, 5 * dt);
  if (breathing) breathe(world, finger, dt);
  else if (world.clear < 0) creep(world, dt);
  run(world, dt);
  if (world.other) drawOn(world, world.other, dt);

  if (world.clear >= 0) {
    const since = world.clear;
    world.clear += dt;
    if (coat.sums[FOG] > 0 && !breathing) {
      settleCoat(coat, FOG, 0, 0, 0.16);
      settleCoat(coat, WATER, 0, 0, 0.05);
      world.stale = true;
    }
    if (since < STANDS && world.clear >= STANDS) world.events.push({ what: 'stands' });
    return;
  }
  if (world.hot > 0) {
    world.hot -= dt;
    if (world.hot < 0.6) world.round = world.next;
    return;
  }
  const clear = clearOf(world);
  if (clear > CLEAR) return finish(world);
  if (hands.length || world.other) return;
  // It has steamed over: that drawing belongs to the glass now.
  if (trails.length && clear < 0.012 && world.idle > 4) {
    world.events.push({ what: 'over', kept: remembered(world) });
    return;
  }
  const fresh = trails.slice(world.answered).filter(({ by }) => by !== 'hand');
  const asked = fresh.length > 0 && world.answers < MOST_ANSWERS && world.idle > RESTS;
  const begins = trails.length === 0 && world.round > 0 && world.answers === 0 && world.idle > 0.6 && world.idle < WAITS;
  if (!asked && !begins) return;
  world.answered = trails.length;
  world.answers++;
  const all = trails.filter(({ by }) => by !== 'hand').map(({ line }) => line);
  world.events.push({ what: 'asks', fresh: fresh.map(({ line }) => line), all, seed: world.round + world.answers });
}

export function resting({ hands, holds, held, other, drips, hot, breath, blows, clear, calm, idle }: World) {
  'worklet';
  if (hands.length || holds !== undefined || held > 0 || other || drips.length || hot > 0 || blows || breath > 0.01) return false;
  return clear >= 0 ? clear > 9 : calm > 1.5 && idle > WAITS + 1;
}

/** For those who play without a finger. */
export function helpBreathe(world: World) {
  'worklet';
  const { width, height } = world.place.glass;
  world.idle = 0;
  world.blows = newFinger(0.5 * width, 0.42 * height);
}

export function helpWipe(world: World) {
  'worklet';
  if (world.clear < 0 && world.hot <= 0) finish(world);
}

export const helpForget = forget;
