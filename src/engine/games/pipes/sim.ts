import type { SkPicture } from '@shopify/react-native-skia';
import { approach, type Swing, swing, towards } from '@/kit/numbers/motion';
import { clamp, rand } from '@/kit/numbers/random';
import { type Board, beyond, harbourOf, isEnd, type Kind, likesHot, STEPS, turned } from './board';
import { middleOf, type Places } from './places';

export type Pipe = {
  /** Where it opens to once it has come round. */
  sides: number;
  /** How far it is from there, in quarter turns to the right. */
  turn: Swing;
  /** How much water stands in it, how warm that is, and from which pipe it comes: itself at the tap, -1 where none does. */
  wet: number;
  warm: number;
  from: number;
  /** From how many taps, and how many pipes it is from the nearest. */
  taps: number;
  far: number;
  /** Verdigris, from 1 to 0. */
  stuck: number;
  /** What drinks here, or -1, and how full it is. */
  thirsty: number;
  full: number;
  rise: Swing;
};
/** A drop hangs for a moment, and then falls. */
export type Drop = { x: number; y: number; vx: number; vy: number; hangs: number; size: number; flake: boolean };
/** It spurts when it has just opened, and then drips. */
type Leak = { pipe: number; side: number; wait: number; age: number };
type Ring = { x: number; age: number };
/** A paper boat or a frog in the pipes: on its way from one to the next, as a share. */
export type Boat = { at: number; from: number; share: number; home: boolean };
type Grip = {
  finger: number;
  pipe: number;
  x: number;
  y: number;
  from: number;
  angle: number;
  turns: boolean;
  far: number;
  way: number;
  seconds: number;
};

/** `at` is from left to right, from 0 to 1. */
export type PipesEvent =
  /** A hand has turned a pipe, or worked it free. */
  | { what: 'turned'; pipe: number; quarters: number }
  | { what: 'freed'; pipe: number }
  | {
      what:
        | 'turns'
        | 'clacks'
        | 'rattles'
        | 'strains'
        | 'loosens'
        | 'free'
        | 'reached'
        | 'full'
        | 'shudders'
        | 'drip'
        | 'hiss'
        | 'tap'
        | 'bumps'
        | 'lands'
        | 'floats'
        | 'quiet'
        | 'note';
      at: number;
      pipe: number;
      /** How far from the tap: the longer, the deeper. */
      far: number;
    };
type Told = Exclude<PipesEvent, { what: 'turned' | 'freed' }>['what'];

export type World = {
  place: Places;
  kind: Kind;
  columns: number;
  rows: number;
  taps: readonly number[];
  pipes: Pipe[];
  drops: Drop[];
  leaks: Leak[];
  rings: Ring[];
  grips: Grip[];
  boat?: Boat;
  /** It floats in the gutter, or lies there on its side. */
  afloat: Swing;
  /** An end that sounds, and for how long already; and how many have. */
  played: { pipe: number; age: number };
  /** After so long without a hand even leaks hold their breath: a phone has to rest. */
  awake: number;
  /** How far the tap's wheel has been turned by a hand, in radians. */
  wheel: Swing;
  /** Water in the gutter, from 0 to 1, and how quiet it has become. */
  spilt: number;
  hush: number;
  seconds: number;
  seed: number;
  /** Something has come round or gone off: the water must look for its way again. */
  changed: boolean;
  left: number;
  /** Pipes that lie still are recorded once. */
  drawn?: { state: number; picture: SkPicture };
  still: boolean;
  events: PipesEvent[];
};

const STEP = 1 / 120;
const GRAVITY = 900;
const AWAKE = 45;
/** So much water lifts a paper boat. */
const FLOATS = 0.16;
const MOST_DROPS = 90;
/** Within so many quarter turns a joint is tight. */
const TIGHT = 0.09;

export function newWorld(board: Board, place: Places, spilt: number, done: boolean, still = false): World {
  const { kind, columns, rows, taps } = board;
  const pipes = board.sides.map(
    (sides, n): Pipe => ({
      ...{ sides, turn: { at: 0, speed: 0 }, wet: taps.includes(n) ? 1 : 0, warm: n === taps[1] ? 1 : 0, from: -1, taps: 0, far: 0 },
      ...{ stuck: board.stuck.includes(n) ? 1 : 0, thirsty: board.drinks[n], full: 0, rise: { at: 0, speed: 0 } },
    }),
  );
  const world: World = {
    ...{ place, kind, columns, rows, taps, pipes, drops: [], leaks: [], rings: [], grips: [] },
    boat: harbourOf(kind) >= 0 ? { at: taps[0], from: taps[0], share: 1, home: false } : undefined,
    ...{ afloat: { at: spilt > FLOATS ? 1 : 0, speed: 0 }, played: { pipe: -1, age: 9 }, awake: AWAKE, wheel: { at: 0, speed: 0 } },
    ...{ spilt, hush: 0, seconds: 0, seed: 1 + board.sides.length, changed: true, left: 0, still, events: [] },
  };
  if (!done) return world;
  findWay(world);
  world.changed = false;
  for (const pipe of pipes) {
    Object.assign(pipe, { wet: 1, warm: pipe.taps === 2 ? 1 : 0, full: pipe.thirsty < 0 ? 0 : 1 });
    pipe.rise.at = pipe.full;
  }
  if (world.boat) {
    const tub = pipes.findIndex(({ thirsty }) => thirsty === harbourOf(kind));
    world.boat = { at: tub, from: tub, share: 1, home: true };
  }
  world.hush = 1;
  return world;
}

function tell(world: World, what: Told, pipe: number) {
  'worklet';
  world.events.push({ what, pipe, far: world.pipes[pipe].far, at: (pipe % world.columns) / Math.max(1, world.columns - 1) });
}

function shed(world: World, x: number, y: number, vx: number, vy: number, size: number, hangs = 0, flake = false) {
  'worklet';
  if (world.drops.length >= MOST_DROPS) return;
  world.drops.push({ x, y, vx, vy, hangs, size, flake });
}

/** Water goes wherever pipes meet, and drips from each of their ends that meets none. */
function findWay(world: World) {
  'worklet';
  const { pipes, taps, columns, rows } = world;
  const before = world.leaks;
  world.leaks = [];
  for (const pipe of pipes) {
    pipe.from = -1;
    pipe.taps = 0;
  }
  for (let tap = 0; tap < taps.length; tap++) {
    const bit = 1 << tap;
    const reached = [taps[tap]];
    pipes[taps[tap]].taps |= bit;
    pipes[taps[tap]].from = taps[tap];
    pipes[taps[tap]].far = 0;
    for (let n = 0; n < reached.length; n++) {
      const at = reached[n];
      const pipe = pipes[at];
      const tight = Math.abs(pipe.turn.at) < TIGHT;
      for (const step of STEPS) {
        if (!(pipe.sides & step.side)) continue;
        const next = beyond(columns, rows, at, step);
        const other = next < 0 ? undefined : pipes[next];
        if (tight && other && other.sides & step.back && Math.abs(other.turn.at) < TIGHT) {
          if (other.taps & bit) continue;
          other.taps |= bit;
          if (other.from < 0) {
            other.from = at;
            other.far = pipe.far + 1;
          }
          reached.push(next);
        } else if (!world.leaks.some(({ pipe, side }) => pipe === at && side === step.side)) {
          const old = before.find(({ pipe, side }) => pipe === at && side === step.side);
          world.leaks.push(old ?? { pipe: at, side: step.side, wait: 0, age: 0 });
        }
      }
    }
  }
}

function drip(world: World, dt: number) {
  'worklet';
  const { pipes, leaks, place } = world;
  if (world.awake === 0) return;
  const air = world.kind === 'air';
  for (const leak of leaks) {
    const pipe = pipes[leak.pipe];
    if (pipe.wet < 0.9) continue;
    leak.age += dt;
    leak.wait -= dt;
    if (leak.wait > 0) continue;
    const fresh = leak.age < 0.3;
    leak.wait = fresh ? 0.035 : 0.85 + 0.9 * rand(world);
    const { x, y } = middleOf(world.place, world.columns, leak.pipe);
    const step = STEPS[leak.side === 1 ? 0 : leak.side === 2 ? 1 : leak.side === 4 ? 2 : 3];
    const angle = (pipe.turn.at * Math.PI) / 2;
    const [dx, dy] = [step.dx * Math.cos(angle) - step.dy * Math.sin(angle), step.dx * Math.sin(angle) + step.dy * Math.cos(angle)];
    const reach = 0.5 * place.cell;
    if (air) {
      // it hisses, and one feels it rather than sees it
      leak.wait = 0.16 + 0.1 * rand(world);
      if (world.drops.length < 60) shed(world, x + dx * reach, y + dy * reach, dx * 90, dy * 90, 0.7 + 0.5 * rand(world), -0.5);
      if (fresh || rand(world) < 0.16) tell(world, 'hiss', leak.pipe);
      continue;
    }
    const push = fresh ? 150 + 90 * rand(world) : 16;
    const low = dy > 0.5 || fresh ? 0 : 0.17 * place.cell;
    shed(
      world,
      x + dx * reach + (fresh ? 6 : 3) * (rand(world) - 0.5),
      y + dy * reach + low,
      dx * push,
      dy * push * (dy < 0 ? 1.4 : 1),
      (fresh ? 0.55 : 1) * (0.8 + 0.4 * rand(world)),
      fresh ? 0 : 0.4,
    );
  }
}

/** Where the water in the gutter stands. */
export function surfaceOf({ place: { gutter }, spilt }: World) {
  'worklet';
  return gutter.y + gutter.height * (0.56 - 0.32 * spilt);
}

function fall(world: World, dt: number) {
  'worklet';
  const { drops, place } = world;
  const { gutter } = place;
  const surface = surfaceOf(world);
  for (let n = drops.length - 1; n >= 0; n--) {
    const drop = drops[n];
    if (drop.hangs > 0) {
      drop.hangs -= dt;
      continue;
    }
    if (drop.hangs < 0) {
      // a breath of air
      drop.hangs += dt;
      drop.x += drop.vx * dt;
      drop.y += (drop.vy - 30) * dt;
      if (drop.hangs < 0) continue;
      drops[n] = drops[drops.length - 1];
      drops.pop();
      continue;
    }
    drop.vy += GRAVITY * dt;
    drop.vx *= 1 - 0.6 * dt;
    drop.x = clamp(drop.x + drop.vx * dt, gutter.x + 8, gutter.x + gutter.width - 8);
    drop.y += drop.vy * dt;
    if (drop.y < surface) continue;
    if (!drop.flake) {
      const was = world.spilt;
      world.spilt += (1 - world.spilt) * 0.006 * drop.size;
      if (was <= FLOATS && world.spilt > FLOATS) tell(world, 'floats', Math.floor(0.76 * world.columns));
      if (drop.size > 0.7) tell(world, 'drip', Math.round(((drop.x - gutter.x) / gutter.width) * (world.columns - 1)));
      world.rings.push({ x: drop.x, age: 0 });
      if (world.rings.length > 14) world.rings.shift();
    }
    drops[n] = drops[drops.length - 1];
    drops.pop();
  }
  for (const ring of world.rings) ring.age += dt;
  if (world.rings[0]?.age > 1.2) world.rings.shift();
}

/** Whether it is the water that somebody likes: where two taps meet, nobody does. */
export function suits({ taps }: Pick<World, 'taps'>, pipe: Pipe) {
  'worklet';
  return taps.length === 1 || pipe.taps === (likesHot(pipe.thirsty) ? 2 : 1);
}

function fill(world: World, dt: number) {
  'worklet';
  const { pipes, boat } = world;
  let all = world.leaks.length === 0 && world.grips.length === 0 && (!boat || boat.home);
  for (let n = 0; n < pipes.length; n++) {
    const pipe = pipes[n];
    const fed = pipe.from >= 0 && (pipe.from === n || pipes[pipe.from].wet > 0.8);
    const before = pipe.wet;
    pipe.wet = towards(pipe.wet, fed ? 1 : 0, dt * (fed ? 8 : 2.2));
    pipe.warm = approach(pipe.warm, pipe.taps === 3 ? 0.5 : pipe.taps === 2 ? 1 : 0, dt, 0.3);
    if (before < 0.5 && pipe.wet >= 0.5) tell(world, 'reached', n);
    if (pipe.wet < 1 || pipe.taps === 3) all = false;
    if (pipe.thirsty < 0) continue;
    const likes = pipe.wet > 0.9 && suits(world, pipe);
    if (before <= 0.9 && pipe.wet > 0.9 && !likes) {
      // not like this
      pipe.rise.speed -= 5;
      tell(world, 'shudders', n);
    }
    // what has drunk keeps most of it
    const was = pipe.full;
    pipe.full = towards(pipe.full, likes ? 1 : 0, dt * (likes ? 0.9 : 0.12));
    if (was < 1 && pipe.full === 1) tell(world, 'full', n);
    if (pipe.full < 1) all = false;
    // the frog is still on his way
    const out = world.kind === 'many' && boat && !boat.home && pipe.thirsty === harbourOf(world.kind);
    swing(pipe.rise, out ? 0 : pipe.full, dt, 9, 0.35);
  }
  const quiet = all && world.drops.length === 0;
  if (quiet && world.hush === 0) tell(world, 'quiet', world.taps[0]);
  world.hush = towards(world.hush, quiet ? 1 : 0, dt * (quiet ? 0.5 : 2));
}

/** Where the boat goes next from a pipe: towards the tub if there is a way, else wherever the water does. */
function nextFor({ pipes, kind }: World, { at, from }: Boat) {
  'worklet';
  const tub = pipes.findIndex(({ thirsty }) => thirsty === harbourOf(kind));
  if (at === tub) return -1;
  if (pipes[tub].from >= 0) {
    for (let up = tub; up !== pipes[up].from; up = pipes[up].from) if (pipes[up].from === at) return up;
    return pipes[at].from;
  }
  let on = -1;
  for (let n = 0; n < pipes.length; n++) {
    if (n !== from && n !== at && pipes[n].from === at && pipes[n].thirsty < 0 && pipes[n].wet > 0.9) on = n;
  }
  return on;
}

function sail(world: World, dt: number) {
  'worklet';
  const { boat, pipes } = world;
  if (!boat || boat.home) return;
  if (boat.share < 1) {
    const before = boat.share;
    // a joint that opens holds it up
    if (pipes[boat.at].wet < 0.5 || pipes[boat.at].turn.at !== 0) return;
    // when all is tight nobody waits for long
    boat.share = Math.min(1, before + (world.leaks.length ? 2.1 : 6) * dt);
    if (before < 0.5 && boat.share >= 0.5) tell(world, 'bumps', boat.at);
    return;
  }
  if (pipes[boat.at].thirsty === harbourOf(world.kind)) {
    boat.home = true;
    return tell(world, 'lands', boat.at);
  }
  const next = pipes[boat.at].from < 0 ? -1 : nextFor(world, boat);
  if (next < 0 || next === boat.at) return;
  world.boat = { at: next, from: boat.at, share: 0, home: false };
}

function turn(world: World, dt: number) {
  'worklet';
  world.pipes.forEach((pipe, n) => {
    const { turn } = pipe;
    const grip = world.grips.find((one) => one.pipe === n && one.turns);
    const loose = Math.abs(turn.at) > TIGHT;
    if (grip) turn.at = approach(turn.at, grip.angle, dt, pipe.stuck ? 0.03 : 0.045);
    else if (turn.at !== 0 || turn.speed !== 0) swing(turn, 0, dt, 30, pipe.stuck ? 0.3 : 0.62);
    const now = Math.abs(turn.at) > TIGHT;
    if (loose === now) return;
    world.changed = true;
    if (!now && !grip) tell(world, 'clacks', n);
  });
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  world.seconds += dt;
  world.left = Math.min(world.left + dt, 0.1);
  for (; world.left >= STEP; world.left -= STEP) {
    for (const grip of world.grips) grip.seconds += STEP;
    turn(world, STEP);
    if (world.changed) findWay(world);
    world.changed = false;
    sail(world, STEP);
    world.awake = Math.max(0, world.awake - STEP);
    world.played.age = Math.min(9, world.played.age + STEP);
    swing(world.afloat, world.spilt > FLOATS ? 1 : 0, STEP, 6, 0.3);
    drip(world, STEP);
    fall(world, STEP);
    // last, as only it knows whether all is quiet
    fill(world, STEP);
    swing(world.wheel, 0, STEP, 7, 0.4);
  }
}

function pipeAt({ place, columns, rows }: World, x: number, y: number) {
  'worklet';
  const [column, row] = [Math.floor((x - place.x) / place.cell), Math.floor((y - place.y) / place.cell)];
  return column < 0 || row < 0 || column >= columns || row >= rows ? -1 : row * columns + column;
}

function isTightNow({ leaks, pipes }: World) {
  'worklet';
  return leaks.length === 0 && pipes.every(({ wet }) => wet === 1);
}

/** When all is quiet, each end of the air is a pipe of an organ; whoever has drunk says thank you. */
export function play(world: World, pipe: number) {
  'worklet';
  const one = world.pipes[pipe];
  if (world.kind !== 'air') {
    if (one.thirsty < 0) return;
    one.rise.speed += 4;
    return tell(world, 'full', pipe);
  }
  if (!isEnd(one.sides) || world.taps.includes(pipe)) return;
  world.played = { pipe, age: 0 };
  tell(world, 'note', pipe);
}

export function touch(world: World, finger: number, x: number, y: number) {
  'worklet';
  world.awake = AWAKE;
  const pipe = pipeAt(world, x, y);
  if (pipe < 0) return;
  if (world.hush > 0 && isTightNow(world)) return play(world, pipe);
  const { turn } = world.pipes[pipe];
  world.grips.push({ finger, pipe, x, y, from: 0, angle: turn.at, turns: false, far: 0, way: 0, seconds: 0 });
}

/** Verdigris gives way a little at each change of direction, and crumbles. */
function wriggle(world: World, grip: Grip, to: number) {
  'worklet';
  const pipe = world.pipes[grip.pipe];
  const most = 0.05 + 0.2 * (1 - pipe.stuck);
  const next = clamp(to, -most, most);
  const way = Math.sign(next - grip.angle);
  grip.far = way === grip.way || way === 0 ? grip.far + Math.abs(next - grip.angle) : 0;
  if (way !== 0 && way !== grip.way) {
    grip.way = way;
    // what is nearly free is free
    pipe.stuck = pipe.stuck < 0.3 ? 0 : pipe.stuck - 0.13;
    const { x, y } = middleOf(world.place, world.columns, grip.pipe);
    for (let n = 0; n < 4; n++) {
      const side = rand(world) - 0.5;
      shed(
        world,
        x + 0.8 * side * world.place.cell,
        y + 0.3 * (rand(world) - 0.5) * world.place.cell,
        60 * side,
        -50 * rand(world),
        0.6 + 0.7 * rand(world),
        0,
        true,
      );
    }
    tell(world, pipe.stuck ? 'loosens' : 'free', grip.pipe);
    if (!pipe.stuck) world.events.push({ what: 'freed', pipe: grip.pipe });
  }
  grip.angle = next;
}

/** Around its middle a finger turns a pipe; one that rushes over many of them only makes them rattle. */
export function drag(world: World, finger: number, x: number, y: number) {
  'worklet';
  const grip = world.grips.find((one) => one.finger === finger);
  if (!grip) return;
  const { cell } = world.place;
  const at = middleOf(world.place, world.columns, grip.pipe);
  const over = pipeAt(world, x, y);
  if (!grip.turns && over >= 0 && over !== grip.pipe && grip.seconds < 0.25) {
    const pipe = world.pipes[over];
    pipe.turn.speed += (x > grip.x ? 1 : -1) * (2.4 + 2 * rand(world));
    const { x: px, y: py } = middleOf(world.place, world.columns, over);
    if (pipe.wet > 0.5) shed(world, px, py + 0.2 * cell, 60 * (rand(world) - 0.5), -60, 0.6);
    tell(world, 'rattles', over);
    Object.assign(grip, { pipe: over, x, y, seconds: 0, from: 1 });
    return;
  }
  if (!grip.turns) {
    // whoever rushes off does not mean to turn it
    if (grip.from || grip.seconds < 0.09 || Math.hypot(x - grip.x, y - grip.y) < 7) return;
    grip.turns = true;
    grip.from = Math.atan2(grip.y - at.y, grip.x - at.x) - (grip.angle * Math.PI) / 2;
    tell(world, 'turns', grip.pipe);
  }
  // near the middle a small way would be a large turn
  const far = Math.hypot(x - at.x, y - at.y);
  if (far < 0.12 * cell) return;
  const whole = Math.atan2(y - at.y, x - at.x) - grip.from;
  const quarters = (2 * whole) / Math.PI;
  const to = quarters - 4 * Math.round((quarters - grip.angle) / 4);
  if (world.pipes[grip.pipe].stuck) wriggle(world, grip, to);
  else grip.angle = to;
}

/** Turned by so many quarters, it comes round from where it was. */
function come(world: World, n: number, quarters: number) {
  'worklet';
  const pipe = world.pipes[n];
  pipe.sides = turned(pipe.sides, quarters);
  pipe.turn.at -= quarters;
  if (quarters % 4) world.events.push({ what: 'turned', pipe: n, quarters: ((quarters % 4) + 4) % 4 });
}

/** Brings the wall to how it is by the rules, after a step back or a move without a hand. */
export function show(world: World, sides: readonly number[], stuck: readonly number[]) {
  'worklet';
  world.awake = AWAKE;
  for (let n = 0; n < sides.length; n++) {
    const pipe = world.pipes[n];
    pipe.stuck = stuck.includes(n) ? pipe.stuck || 1 : 0;
    if (pipe.sides === sides[n]) continue;
    const quarters = turned(pipe.sides, 1) === sides[n] ? 1 : turned(pipe.sides, 2) === sides[n] ? 2 : -1;
    pipe.sides = sides[n];
    pipe.turn.at -= quarters;
    tell(world, 'turns', n);
  }
  world.changed = true;
}

export function letGo(world: World, finger: number) {
  'worklet';
  const n = world.grips.findIndex((one) => one.finger === finger);
  if (n < 0) return;
  const grip = world.grips[n];
  world.grips.splice(n, 1);
  const pipe = world.pipes[grip.pipe];
  world.changed = true;
  if (grip.turns) {
    if (!pipe.stuck) come(world, grip.pipe, Math.round(pipe.turn.at));
    return;
  }
  if (grip.from) return;
  if (pipe.stuck) {
    pipe.turn.speed += 7;
    const { x, y } = middleOf(world.place, world.columns, grip.pipe);
    for (let k = 0; k < 3; k++) shed(world, x + 30 * (rand(world) - 0.5), y, 50 * (rand(world) - 0.5), -40, 0.7, 0, true);
    tell(world, 'strains', grip.pipe);
    return;
  }
  const tap = world.taps.includes(grip.pipe);
  if (tap) world.wheel.speed += 9;
  come(world, grip.pipe, 1);
  tell(world, tap ? 'tap' : 'turns', grip.pipe);
}

/** Without a leak nothing moves: then it can rest. */
export function resting(world: World) {
  'worklet';
  const { pipes, leaks, drops, rings, wheel, hush, awake, afloat, boat, played } = world;
  if ((leaks.length && awake > 0) || drops.length || rings.length || wheel.speed || afloat.speed || played.age < 2) return false;
  if ((hush > 0 && hush < 1) || (boat && boat.share < 1 && awake > 0)) return false;
  return pipes.every((pipe) => {
    const { turn, rise, full, wet, from, thirsty } = pipe;
    const out = world.kind === 'many' && boat && !boat.home && thirsty === harbourOf(world.kind);
    if (turn.at !== 0 || turn.speed !== 0 || rise.at !== (out ? 0 : full) || wet !== (from < 0 ? 0 : 1)) return false;
    return thirsty < 0 || full === (wet === 1 && suits(world, pipe) ? 1 : 0);
  });
}

/** Frees what drawing has left. */
export function end(world: World) {
  'worklet';
  world.drawn?.picture.dispose();
  world.drawn = undefined;
}
