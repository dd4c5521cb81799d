import { approach, swing, towards } from '@/kit/numbers/motion';
import { type Cradles, ENOUGH, freeFrom, freeTo, KINDS, type Kind, MOST, type Progress } from './cradle';
import { runAlong, sendAway, waitFor } from './endless';
import { letGo, stick, TAKES } from './letGo';
import { BALLS, MAGNET } from './looks';
import { athome, fadeOf, hangStill, MINUTE, nearlyStill, phaseOf, silent, swingOn, swingRow, wideOf } from './swinging';

/** A blow that is softer than this is a friendly one. */
const GENTLE = 0.48;
/** Knocks after which there is a beak, and what a lamp takes of one clack. */
const HATCHES = 12;
const LIGHT = 0.3;
/** The top of the middle ball. */
const SEAT = [0, -108] as const;
/** Clacks of the four that are left, until that has been seen. */
const FOUR = 5;

function finish(world: Cradles) {
  'worklet';
  world.done = true;
}

function reachMagnet(world: Cradles) {
  'worklet';
  const { swings, at, held } = world;
  const half = phaseOf(world, 0);
  const home = athome(half);
  const many = home ? swings.lefts : swings.rights;
  const turn = Math.floor(half + 0.5);
  if (held === BALLS || many === 0 || at[held] > -TAKES || turn === world.took) return;
  world.took = turn;
  stick(world);
  const free = BALLS - world.held;
  const left = Math.min(many - 1, free);
  if (left === 0) {
    hangStill(world);
    world.events.push({ what: 'rest', kept: { swings: null } });
    return;
  }
  world.swings = home ? { ...swings, lefts: left } : { ...swings, rights: left };
}

/** Putty swallows a clack, and takes all of them along. */
function blow(world: Cradles, half: number, hard: number) {
  'worklet';
  const { events, squash } = world;
  squash.speed += 9 * hard;
  const wide = 0.62 * wideOf(world);
  const right = athome(half) ? world.swings.right > world.swings.left : world.swings.left > world.swings.right;
  if (hard > 0.12) world.blows++;
  const { blows } = world;
  events.push({ what: 'blow', blows, hard, kept: { blows, swings: null } });
  const free = freeTo(world);
  // they are at the bottom of their swing, on their way to the side to which the blow went
  swingOn(world, 0, wide, 0, free, right ? -0.5 : 0.5, 3.2);
}

function light(world: Cradles, hard: number) {
  'worklet';
  const { swings, lit, events } = world;
  const many = Math.max(swings.lefts, swings.rights);
  const moved = Math.min(BALLS, 2 * many);
  const next = lit.map((glow, n) => (n < many || n >= BALLS - many ? Math.min(1, glow + (LIGHT * hard) / moved) : glow));
  next.forEach((glow, ball) => {
    if (glow === 1 && lit[ball] < 1) events.push({ what: 'glows', ball, kept: { lit: next } });
  });
  world.lit = next;
  if (world.done || next.some((glow) => glow < 1)) return;
  finish(world);
  events.push({ what: 'alight', kept: { lit: next, done: true } });
}

/** What each cradle makes of a clack. */
function struck(world: Cradles, half: number, hard: number) {
  'worklet';
  const { kind, events, done } = world;
  world.clacks++;
  if (kind === 'putty' && world.blows < ENOUGH) return blow(world, half, hard);
  if (kind === 'putty' && !done && world.clacks >= FOUR) {
    finish(world);
    events.push({ what: 'four', kept: { done: true } });
  }
  if (kind === 'lamps') light(world, hard);
  if (kind !== 'egg') return;
  const away = athome(half) === world.swings.right > world.swings.left;
  if (!away) return;
  if (hard < GENTLE) {
    world.ducked = false;
    world.reply = 0.26;
  } else if (!done) {
    world.tremble = 0.7;
    if (world.ducked) return;
    world.ducked = true;
    events.push({ what: 'ducks' });
  }
}

/** Somebody in the egg has heard it, and answers. */
function answer(world: Cradles, dt: number) {
  'worklet';
  if (world.reply === 0) return;
  world.reply = Math.max(0, world.reply - dt);
  if (world.reply > 0) return;
  world.tremble = 1;
  if (world.done) {
    world.events.push({ what: 'peep' });
    world.peeps = 0.35;
    return;
  }
  const knocks = ++world.knocks;
  world.events.push({ what: 'knock', knocks, kept: { knocks } });
  if (knocks < HATCHES) return;
  finish(world);
  world.peeps = 0.8;
  world.events.push({ what: 'beak', kept: { done: true } });
}

/** Seconds from the beak until somebody sits on the rail. */
const HOP = 4.4;

function hop(world: Cradles, dt: number) {
  'worklet';
  if (world.kind !== 'egg' || !world.done || world.hops === 1) return;
  world.hops = Math.min(1, world.hops + dt / HOP);
  if (world.hops === 1) world.events.push({ what: 'hop' });
}

function clack(world: Cradles, row: number, before: number) {
  'worklet';
  const { events, flash, swings } = world;
  const half = phaseOf(world, row);
  if (Math.floor(before + 0.5) === Math.floor(half + 0.5) || silent(world)) return;
  const hard = Math.min(1, (Math.hypot(swings.left, swings.right) * fadeOf(world)) / 0.55);
  if (hard < 0.02) return;
  flash[row] = hard;
  if (world.kind !== 'putty' || world.blows >= ENOUGH) events.push({ what: 'clack', row, hard });
  if (world.kind === 'endless') return sendAway(world, hard);
  if (row === 0) struck(world, half, hard);
}

/** While a hand holds some of them, the others hang down. */
function follow(world: Cradles, dt: number) {
  'worklet';
  const { at, hands, rows, kind, swings, runs } = world;
  const { left, right, lefts, rights } = swings;
  world.moves = false;
  const [from, to] = [freeFrom(world), freeTo(world)];
  for (let row = 0; row < (kind === 'rows' ? rows : 1); row++) {
    // those behind come along a little later
    const soft = hands.length ? 0.02 + 0.016 * row : 0.09;
    for (let n = 0; n < to; n++) {
      const place = row * BALLS + n;
      let wish = 0;
      if (n < from) wish = -MAGNET.angle;
      else if (n < from + lefts) wish = -left;
      else if (n >= to - rights) wish = right;
      for (const run of runs) wish += 0.05 * run.way * run.hard * Math.exp(-(((n - run.at) / 0.9) ** 2));
      at[place] = approach(at[place], wish, dt, n < from ? 0.03 : soft);
      if (at[place] !== wish) world.moves = true;
    }
  }
}

/** The old one slides away, and the next one comes. */
function change(world: Cradles, dt: number) {
  'worklet';
  const { next, place } = world;
  if (next) {
    world.aside = place.still ? -1.1 : world.aside - dt * (0.5 - 5 * world.aside);
    if (world.aside > -1.1) return;
    Object.assign(world, next);
    world.next = undefined;
    world.aside = place.still ? 0 : 1.1;
    world.shown = next.kind === 'rows' ? next.rows : 1;
    world.done = false;
    world.fell = 0;
    world.fall = 0;
    world.runs = [];
    world.away = 0;
    world.back = 0;
    world.clacks = 0;
    world.hops = 0;
    world.at = world.at.map(() => 0);
    hangStill(world);
    return;
  }
  if (world.aside === 0) return;
  world.aside = approach(world.aside, 0, dt, 0.22);
  if (Math.abs(world.aside) < 0.002) world.aside = 0;
  if (world.aside === 0) world.events.push({ what: 'stands' });
}

export function bring(world: Cradles, round: number, fresh: Progress) {
  'worklet';
  hangStill(world);
  world.hands = [];
  world.next = { ...fresh, kind: KINDS[round % KINDS.length] as Kind };
}

/** A last clack of yesterday has come home: the outer ball lifts by itself, and falls. */
export function comeHome(world: Cradles) {
  'worklet';
  if (world.since < 0 && world.hands.length === 0) world.lifts = 1e-6;
}

const LIFTED = 0.62;

function lift(world: Cradles, dt: number) {
  'worklet';
  if (world.lifts === 0) return;
  world.lifts += dt;
  const far = 0.2 * Math.sin((Math.min(1, world.lifts / LIFTED) * Math.PI) / 2);
  world.swings = { left: far, right: 0, lefts: 1, rights: 0, phase: 0 };
  world.moves = true;
  if (world.lifts < LIFTED) return;
  world.lifts = 0;
  swingOn(world, far, 0, 1, 0, 0);
  world.events.push({ what: 'go', balls: 1 });
}

/** Round and round the lamps, until they hang still: then it sits down on the middle one. */
function flutter(world: Cradles, dt: number) {
  'worklet';
  const { moth, kind, done, since, seconds } = world;
  if (kind !== 'lamps' || !done) {
    moth.in = 0;
    moth.x = 260;
    moth.y = -340;
    moth.sits = false;
    return;
  }
  moth.in = 1;
  const down = since < 0 && world.hands.length === 0;
  const [x, y] = down ? SEAT : [125 * Math.sin(1.3 * seconds) + 22 * Math.sin(5.1 * seconds), -150 + 62 * Math.sin(2.1 * seconds)];
  moth.x = approach(moth.x, x, dt, 0.35);
  moth.y = approach(moth.y, y, dt, 0.35);
  moth.sits = down && moth.x === x && moth.y === y;
}

function sinkPutty(world: Cradles, dt: number) {
  'worklet';
  if (world.kind !== 'putty' || world.blows < ENOUGH || world.fell >= 1) return;
  world.fall += 9 * dt;
  world.fell = Math.min(1, world.fell + world.fall * dt);
  if (world.fell < 1) return;
  world.squash.speed = 14;
  world.events.push({ what: 'plop' });
}

/** Two hands never let go at once: the ball that hangs in the air for a moment is not seen. */
function slip(world: Cradles, dt: number) {
  'worklet';
  world.slips = Math.max(0, world.slips - dt);
  if (world.slips > 0) return;
  world.hands = [];
  letGo(world, 0);
}

/** Another one looks out behind the first, once that has been swinging for a while. */
function shownOf({ kind, rows, clacks }: Cradles) {
  'worklet';
  if (kind !== 'rows') return 1;
  return rows === 1 && clacks >= 8 ? 1.3 : rows;
}

export function resting(world: Cradles) {
  'worklet';
  const { since, moves, shown, lean, pull, flash, aside, next, runs, back, dusk, lifts, squash, tremble, reply, kind, done } = world;
  if (since >= 0 || moves || next || aside !== 0 || runs.length > 0 || back > 0 || lifts > 0 || reply > 0 || tremble > 0) return false;
  if (kind === 'lamps' && done && !world.moth.sits) return false;
  if (kind === 'egg' && done && world.hops < 1) return false;
  if (kind === 'putty' && world.blows >= ENOUGH && world.fell < 1) return false;
  if (dusk !== (kind === 'lamps' ? 1 : 0) || shown !== shownOf(world)) return false;
  return lean.speed === 0 && pull.speed === 0 && squash.speed === 0 && world.peeps === 0 && flash.every((light) => light === 0);
}

export function stepCradles(world: Cradles, dt: number) {
  'worklet';
  if (resting(world)) return;
  const { hands, flash, events, lean, pull, kind } = world;
  world.seconds += dt;
  world.shown = approach(world.shown, shownOf(world), dt, 0.35);
  world.dusk = approach(world.dusk, kind === 'lamps' ? 1 : 0, dt, 0.7);
  world.tremble = towards(world.tremble, 0, 3.4 * dt);
  world.peeps = towards(world.peeps, 0, dt);
  for (let row = 0; row < MOST; row++) flash[row] = approach(flash[row], 0, dt, 0.06);
  const pulling = hands.find(({ pulls }) => pulls);
  const drawing = hands.find(({ pulls }) => !pulls);
  swing(lean, drawing?.pulled ?? 0, dt, 26, 0.35);
  swing(pull, pulling?.pulled ?? 0, dt, 18, 0.6);
  swing(world.squash, 0, dt, 22, 0.5);
  if (world.slips > 0) slip(world, dt);
  for (const hand of hands) hand.speed = approach(hand.speed, 0, dt, 0.1);
  change(world, dt);
  lift(world, dt);
  sinkPutty(world, dt);
  flutter(world, dt);
  answer(world, dt);
  hop(world, dt);
  if (kind === 'endless') {
    runAlong(world, dt);
    waitFor(world, dt);
  }
  if (world.since < 0) return follow(world, dt);

  const rows = kind === 'rows' ? world.rows : 1;
  const before: number[] = [];
  for (let row = 0; row < rows; row++) before.push(phaseOf(world, row));
  world.since += dt;
  if (world.met === 0 && world.since >= MINUTE) {
    // a swing of its own for each, and now the same for all
    world.met = 1e-9;
    if (rows > 1) {
      finish(world);
      events.push({ what: 'meet', kept: { done: true } });
    }
  }
  if (world.met > 0) world.met += dt;
  for (let row = 0; row < rows && world.since >= 0; row++) {
    clack(world, row, before[row]);
    if (world.since >= 0) swingRow(world, row, dt);
  }
  if (kind === 'magnet' && world.since >= 0) reachMagnet(world);
  if (world.since < 0 || !nearlyStill(world)) return;
  hangStill(world);
  events.push({ what: 'rest', kept: { swings: null } });
}
