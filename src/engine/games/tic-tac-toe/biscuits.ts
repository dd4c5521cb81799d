import { clamp, hash01 } from '@/kit/numbers/random';
import type { TeaEvent } from './events';
import { FIELD, SIPS } from './sheet';

/** Measures are in squares of the table, counted from the far left corner of the board; a field is `FIELD` of them wide. */
export type Spot = { x: number; z: number };
/** A biscuit, or a lump of sugar. */
export type Thing = Spot & {
  /** From 0 to 8, or -1 beside the board. */
  field: number;
  home: Spot;
  h: number;
  vx: number;
  vz: number;
  vh: number;
  /** It rattles to rest like a coin: how far it leans, and which way. */
  lean: number;
  way: number;
  how: 'lies' | 'held' | 'goes' | 'falls' | 'hops' | 'sinks' | 'eaten';
  /** Seconds since a hop or a dip began; less than nothing while it waits for its turn. */
  t: number;
  from: Spot;
};
/** 0 are crossed sticks, 1 rings. */
export type Biscuit = Thing & { side: 0 | 1 };
export type Crumb = Spot & { h: number; vx: number; vz: number; vh: number; size: number };

export type Biscuits = {
  all: Biscuit[];
  /** For each side, the oldest first. */
  laid: [number[], number[]];
  sugar: Thing[];
  held: number;
  hand: Spot;
  /** The one that leaves next, and for how many more seconds it trembles: then it only stands on its edge. */
  trembles: number;
  shivers: number;
  crumbs: Crumb[];
  cup: Spot;
  /** How far the cup is lifted to your mouth, how far it shall be, and how many sips are gone. */
  lift: number;
  lifted: number;
  sips: number;
  drunk: boolean;
  /** Whether a sip is due. */
  thirsty: boolean;
  /** Seconds since something fell into the tea. */
  plop: number;
  age: number;
  still: boolean;
  events: TeaEvent[];
};

const GRAVITY = 34;
const HANGS = 0.85;
const HOP = 0.62;
/** It floats a moment before it sinks. */
const DIP = 0.8;
const CRUMBS = 72;
const SHIVERS = 1.7;

export const middleOf = (field: number): Spot => {
  'worklet';
  return { x: ((field % 3) + 0.5) * FIELD, z: (Math.floor(field / 3) + 0.5) * FIELD };
};

/** `homes` are the six places beside the board, three for each side. */
export function newBiscuits(homes: readonly Spot[], cup: Spot, still = false): Biscuits {
  const all = homes.map((home, n): Biscuit => {
    const rest = { field: -1, h: 0, vx: 0, vz: 0, vh: 0, lean: 0, way: n, t: 0 };
    return { ...home, ...rest, side: n < 3 ? 0 : 1, home, how: 'lies', from: home };
  });
  const tea = { cup, lift: 0, lifted: 0, sips: 0, drunk: false, thirsty: false, plop: 9 };
  return {
    all,
    laid: [[], []],
    held: -1,
    hand: { x: 0, z: 0 },
    trembles: -1,
    shivers: 0,
    sugar: [],
    crumbs: [],
    ...tea,
    age: 0,
    still,
    events: [],
  };
}

/** Who is next; with three on the board it is the oldest. */
export function nextOf({ all, laid }: Biscuits, side: 0 | 1) {
  'worklet';
  return laid[side].length > 2 ? laid[side][0] : all.findIndex((one) => one.side === side && one.field < 0 && one.how === 'lies');
}

/** It is this side's turn: the oldest trembles if it has to leave. */
export function warn(world: Biscuits, side: 0 | 1) {
  'worklet';
  world.trembles = world.laid[side].length > 2 ? world.laid[side][0] : -1;
  world.shivers = world.still || world.trembles < 0 ? 0 : SHIVERS;
}

/** Touch the board: the next biscuit comes, and hangs above the finger. */
export function reach(world: Biscuits, side: 0 | 1, x: number, z: number) {
  'worklet';
  const next = nextOf(world, side);
  if (next < 0) return -1;
  const one = world.all[next];
  world.held = next;
  world.hand = { x, z };
  world.trembles = -1;
  one.how = 'held';
  world.events.push({ what: 'lifts', side });
  return next;
}

export function lead(world: Biscuits, x: number, z: number) {
  'worklet';
  world.hand = { x, z };
}

/** Lumps of sugar drop onto their fields, or lie there. */
export function sweeten(world: Biscuits, fields: readonly number[], drop: boolean) {
  'worklet';
  world.sugar = fields.map((field, n): Thing => {
    const { x, z } = middleOf(field);
    const how = drop && !world.still ? 'falls' : 'lies';
    return {
      x,
      z,
      field,
      home: { x, z },
      from: { x, z },
      h: how === 'falls' ? 2 + 1.1 * n : 0,
      vx: 0,
      vz: 0,
      vh: 0,
      lean: 0,
      way: n,
      how,
      t: 0,
    };
  });
}

/** What sugar there is hops into the tea. True as long as some is on its way. */
export function stirIn(world: Biscuits) {
  'worklet';
  let nth = 0;
  for (const lump of world.sugar) {
    if (lump.how !== 'lies') continue;
    if (world.still) lump.how = 'eaten';
    else [lump.how, lump.t, lump.from] = ['hops', -0.16 * nth++, { x: lump.x, z: lump.z }];
  }
  return world.sugar.some(({ how }) => how === 'hops' || how === 'falls');
}

/** The field under the hand, or -1 beside the board and over a field that is taken. */
export function fieldAt({ all, held, hand, sugar }: Biscuits) {
  'worklet';
  const [column, row] = [Math.floor(hand.x / FIELD), Math.floor(hand.z / FIELD)];
  if (column < 0 || column > 2 || row < 0 || row > 2) return -1;
  const field = 3 * row + column;
  if (sugar.some((lump) => lump.field === field && (lump.how === 'lies' || lump.how === 'falls'))) return -1;
  return all.some((one, n) => n !== held && one.field === field) ? -1 : field;
}

/** Lets it fall into the field under the hand, and gives that field; otherwise it goes back to where it lay, and that is -1. A tap is `reach` and this at once. */
export function letGo(world: Biscuits) {
  'worklet';
  const one = world.all[world.held];
  if (!one) return -1;
  const field = fieldAt(world);
  const row = world.laid[one.side];
  const moved = field >= 0 && field !== one.field;
  if (moved) {
    if (one.field >= 0) row.splice(row.indexOf(world.held), 1);
    row.push(world.held);
    one.field = field;
  }
  one.how = 'goes';
  world.held = -1;
  return moved ? field : -1;
}

/** Three in a line, and they hop into the tea one after the other. */
export function dunk(world: Biscuits, side: 0 | 1) {
  'worklet';
  world.trembles = -1;
  [...world.laid[side]]
    .sort((a, b) => world.all[a].field - world.all[b].field)
    .forEach((n, turn) => {
      const one = world.all[n];
      [one.how, one.t, one.from] = ['hops', -0.3 * turn - 0.15, { x: one.x, z: one.z }];
    });
}

/** Fresh biscuits for the next game. */
export function serve(world: Biscuits) {
  'worklet';
  world.laid = [[], []];
  for (const one of world.all) {
    if (one.how === 'eaten') [one.x, one.z, one.h] = [one.home.x, one.home.z, 1.6];
    [one.field, one.how] = [-1, 'goes'];
  }
}

function crumble(world: Biscuits, one: Thing, speed: number) {
  'worklet';
  const count = world.still ? 3 : Math.round(clamp(0.8 * speed, 3, 9));
  for (let n = 0; n < count; n++) {
    const dice = hash01(31 * world.age + 7 * n + one.x);
    const round = 6.3 * hash01(13 * dice + n);
    const out = (0.4 + 0.9 * dice) * (0.35 + 0.12 * speed);
    if (world.crumbs.length >= CRUMBS) world.crumbs.shift();
    const [c, s] = [Math.cos(round), Math.sin(round)];
    world.crumbs.push({
      x: one.x + 0.46 * c,
      z: one.z + 0.46 * s,
      h: 0.05,
      vx: out * c,
      vz: out * s,
      vh: 1.2 + 2.6 * dice,
      size: 0.5 + 0.7 * hash01(dice),
    });
  }
}

function stepThing(world: Biscuits, one: Thing & { side?: 0 | 1 }, dt: number) {
  'worklet';
  if (one.how === 'hops' || one.how === 'sinks') {
    one.t += dt;
    if (one.t < 0) return;
    if (one.how === 'hops') {
      const t = Math.min(1, one.t / HOP);
      one.x = one.from.x + (world.cup.x - one.from.x) * t;
      one.z = one.from.z + (world.cup.z - one.from.z) * t;
      one.h = 7.2 * t * (1 - t) + 0.5 * t;
      [one.lean, one.way] = [0.2 * Math.min(1, 5 * t), one.way + 9 * dt];
      if (t < 1) return;
      [one.how, one.t, world.plop] = ['sinks', 0, 0];
      world.events.push({ what: 'plop', n: world.all.indexOf(one as Biscuit) });
    } else if (one.t > DIP) one.how = 'eaten';
    return;
  }
  if (one.how === 'eaten') return;
  const to = one.how === 'held' ? world.hand : one.field < 0 ? one.home : middleOf(one.field);
  if (one.how === 'held' || one.how === 'goes') {
    // A hand that hurries is followed late, and then it swings.
    const [firm, slow] = one.how === 'held' ? [420, 30] : [300, 24];
    one.vx += (firm * (to.x - one.x) - slow * one.vx) * dt;
    one.vz += (firm * (to.z - one.z) - slow * one.vz) * dt;
    one.vh += (260 * (HANGS - one.h) - 26 * one.vh) * dt;
    const speed = Math.hypot(one.vx, one.vz);
    one.lean += (clamp(0.028 * speed, 0, 0.24) - one.lean) * Math.min(1, 14 * dt);
    if (speed > 0.6) one.way = Math.atan2(one.vz, one.vx);
    if (one.how === 'goes' && Math.hypot(to.x - one.x, to.z - one.z) < 0.16) [one.how, one.vh] = ['falls', Math.min(0, one.vh)];
  } else if (one.how === 'falls') {
    one.vh -= GRAVITY * dt;
    one.x += (to.x - one.x) * Math.min(1, 16 * dt);
    one.z += (to.z - one.z) * Math.min(1, 16 * dt);
  } else {
    // Round and round, faster the flatter it lies.
    if (one.lean > 0) one.way += (3.2 / Math.sqrt(one.lean + 0.01)) * dt;
    one.lean = one.lean < 0.012 ? 0 : one.lean * (1 - 3.3 * dt);
    one.x += (to.x - one.x) * Math.min(1, 20 * dt);
    one.z += (to.z - one.z) * Math.min(1, 20 * dt);
    return;
  }
  if (one.how !== 'falls') {
    one.x += one.vx * dt;
    one.z += one.vz * dt;
  }
  one.h += one.vh * dt;
  if (one.how !== 'falls' || one.h > 0) return;
  const speed = -one.vh;
  one.h = 0;
  world.events.push({ what: 'knock', speed, side: one.side });
  if (speed > 4 && one.side !== undefined) crumble(world, one, speed);
  if (speed > 4 && !world.still) {
    one.vh = 0.24 * speed;
    one.lean = Math.max(one.lean, 0.2);
    return;
  }
  [one.how, one.vh, one.vx, one.vz] = ['lies', 0, 0, 0];
  one.lean = world.still ? 0 : Math.max(0.16, one.lean);
}

export function stepBiscuits(world: Biscuits, dt: number) {
  'worklet';
  const span = Math.min(dt, 0.05);
  world.age += span;
  world.plop += span;
  world.shivers = Math.max(0, world.shivers - span);
  const steps = Math.max(1, Math.round(span * 120));
  for (let step = 0; step < steps; step++) {
    for (const one of world.all) stepThing(world, one, span / steps);
    for (const lump of world.sugar) stepThing(world, lump, span / steps);
  }
  for (const crumb of world.crumbs) {
    if (!crumb.h && !crumb.vh) continue;
    crumb.vh -= GRAVITY * span;
    crumb.h += crumb.vh * span;
    crumb.x += crumb.vx * span;
    crumb.z += crumb.vz * span;
    if (crumb.h > 0) continue;
    [crumb.h, crumb.vh] = [0, crumb.vh < -2 ? -0.3 * crumb.vh : 0];
    crumb.vx *= 0.4;
    crumb.vz *= 0.4;
  }
  world.lift += (world.lifted - world.lift) * Math.min(1, 7 * span);
  if (world.lift < 0.3) world.drunk = false;
  if (world.lift < 0.93 || world.drunk || !world.thirsty || world.sips >= SIPS) return;
  world.thirsty = false;
  world.drunk = true;
  world.sips++;
  world.events.push({ what: 'sip', left: SIPS - world.sips });
}

/** Whether nothing moves any more. */
export function isQuiet({ all, sugar, shivers, crumbs, lift, lifted, plop }: Biscuits) {
  'worklet';
  const lies = ({ how, lean }: Thing) => how === 'eaten' || (how === 'lies' && !lean);
  const still = all.every(lies) && sugar.every(lies);
  return still && !shivers && plop > 1 && Math.abs(lift - lifted) < 0.002 && crumbs.every(({ h, vh }) => !h && !vh);
}
