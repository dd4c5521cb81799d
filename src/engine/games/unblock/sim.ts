import { approach } from '@/kit/numbers/motion';
import { clamp, hash01 } from '@/kit/numbers/random';
import { alongOf, type Block, cellOf, type Grip, lay, originOf, restingPlace, roomOf, SLIPS, speedOf } from './blocks';
import { DRAWER, EDGE, type Fallen, falling, freePlace, lying, poke, stepDrawer } from './drawer';
import { type Kept, nailsOf, type Table } from './game';
import { CELLS, LEAN, PITCH, type Place } from './looks';
import { dozes, frighten, type Louse, newLouse, stepLouse } from './louse';
import { type Kind, OUT } from './rules';

/** What is heard of a piece. */
export type Matter = 'wood' | 'glass' | 'ice';

const matterOf = (kind: Kind | undefined): Matter => {
  'worklet';
  return kind === 'marble' ? 'glass' : kind === 'ice' ? 'ice' : 'wood';
};

export type UnblockEvent =
  /** Something slides, in cells a second. */
  | { what: 'rub'; speed: number; of: Matter }
  /** From 0, barely heard, to 1. */
  | { what: 'knock'; hard: number; of: Matter }
  /** A hand has decided where a piece goes. */
  | { what: 'push'; n: number; to: number }
  | { what: 'out' | 'in' | 'drop' | 'nail' | 'curl' }
  /** The red block lies in the drawer, and so does all that it has met there. */
  | { what: 'stands'; drawer: Kept[] };

/** Wood dust that a knock throws up, in cells. */
export type Mote = { x: number; y: number; z: number; vx: number; vy: number; vz: number; age: number };

export type Unblock = {
  place: Place;
  still: boolean;
  /** The boxes of a night, from left to right; the red block is in the one that is `box`. */
  boxes: Block[][];
  box: number;
  red: Block;
  held?: Grip;
  /** A finger that came too early, while the red block was on its way. */
  early?: { finger: number; x: number; y: number };
  /** Seconds since the red block got loose; it is on its way to the next box, or to the drawer. */
  leaving: number;
  /** Where the window stands, in cells from the first box. */
  view: number;
  drawer: Fallen[];
  /** How far the drawer is open, from 0 to 1. */
  open: number;
  /** Whether the ending has been told. */
  stood: boolean;
  /** Nails in the red block, and seconds until the last one is driven in. */
  nails: number;
  driven: number;
  louse: Louse;
  /** Of which piece a hint speaks. */
  lit: number;
  shake: number;
  shakeSpeed: number;
  motes: Mote[];
  events: UnblockEvent[];
};

const DRAWER_VIEW = DRAWER.x + DRAWER.width / 2 - CELLS / 2;
/** Where the woodlouse stays behind, on the near wall of the drawer. */
const RIM = [DRAWER.x + 0.2, DRAWER.x + DRAWER.width - 1.6] as const;

const redOf = (blocks: readonly Block[]) => blocks.find(({ kind }) => kind === 'red') as Block;

const boxesOf = ({ boxes, box, at }: Table) => boxes.map((one, n) => lay(one, n === box ? at : one.start, n < box));

/** A night as it was left: in the middle, or with the red block in the drawer. */
export function newUnblock(place: Place, table: Table, kept: readonly Kept[], still: boolean): Unblock {
  const boxes = boxesOf(table);
  const last = boxes.length - 1;
  const done = table.box > last;
  return {
    place,
    still,
    boxes,
    box: table.box,
    red: redOf(done ? lay(table.boxes[last], table.boxes[last].start) : boxes[table.box]),
    leaving: -1,
    view: done ? last * PITCH + DRAWER_VIEW : table.box * PITCH,
    drawer: kept.map(lying),
    open: done ? 1 : 0,
    stood: done,
    nails: nailsOf(table),
    driven: 0,
    louse: newLouse(done ? RIM[1] : 1.2),
    lit: -1,
    shake: 0,
    shakeSpeed: 0,
    motes: [],
    events: [],
  };
}

/** A place in the window, in cells of the box in which the red block is. */
function inBox({ place, view, box }: Unblock, x: number, y: number) {
  'worklet';
  return [(x - place.x) / place.cell + view - box * PITCH, (y - place.y) / place.cell] as const;
}

/** The block under a finger. One sees its top, which lies further up than its foot; beside a block the nearest one is meant. */
function blockAt({ boxes, box }: Unblock, x: number, y: number) {
  'worklet';
  let best: Block | undefined;
  let least = 0.34;
  for (const block of boxes[box]) {
    const wide = block.upright ? 1 : block.long;
    const deep = block.upright ? block.long : 1;
    const far = Math.max(block.x - x, x - block.x - wide, block.y - y - LEAN, y + LEAN - block.y - deep, 0);
    if (far < least) {
      least = far;
      best = block;
    }
  }
  return best;
}

export function take(world: Unblock, finger: number, x: number, y: number) {
  'worklet';
  if (world.held) return;
  if (world.box >= world.boxes.length) {
    const [cx, cy] = inBox(world, x, y);
    poke(world.drawer, cx + PITCH, cy + 0.42 * 0.33);
    return;
  }
  if (world.leaving >= 0) {
    world.early = { finger, x, y };
    return;
  }
  const [cx, cy] = inBox(world, x, y);
  const block = blockAt(world, cx, cy);
  if (!block) return;
  if (block.kind === 'nail') {
    // It stands fast, and says so.
    world.events.push({ what: 'nail' });
    block.joltSpeed += 1.2;
    return;
  }
  block.thrown = false;
  world.held = { finger, block, x: cx - block.x, y: cy - block.y, toX: cx, toY: cy };
}

export function drag(world: Unblock, finger: number, x: number, y: number) {
  'worklet';
  const { held, early } = world;
  if (early?.finger === finger) {
    early.x = x;
    early.y = y;
  }
  if (held?.finger !== finger) return;
  const [cx, cy] = inBox(world, x, y);
  held.toX = cx;
  held.toY = cy;
}

/** The red block is through the gap far enough: nobody can hold it any more. */
function setFree(world: Unblock) {
  'worklet';
  const { red } = world;
  world.leaving = 0;
  world.held = undefined;
  red.home = CELLS;
  red.thrown = false;
  red.speed = clamp(red.speed, 6.5, 11);
  world.events.push({ what: 'out' });
}

/** Decides where a block goes, and tells the puzzle. */
function settle(world: Unblock, block: Block, home: number) {
  'worklet';
  if (home === CELLS) {
    world.events.push({ what: 'push', n: block.n, to: OUT });
    return setFree(world);
  }
  block.home = home;
  const to = cellOf(block);
  if (to === block.cell) return;
  block.cell = to;
  world.events.push({ what: 'push', n: block.n, to });
}

export function release(world: Unblock, finger: number) {
  'worklet';
  if (world.early?.finger === finger) world.early = undefined;
  if (world.held?.finger !== finger) return;
  const { block } = world.held;
  world.held = undefined;
  const home = restingPlace(world.boxes[world.box], block);
  // Ice that was only nudged has nothing to slide against.
  block.thrown = block.kind !== 'ice' || home !== block.home;
  settle(world, block, home);
}

/** Lets the pieces go where they lie in the puzzle: after a move without a hand, or one that was taken back. */
export function follow(world: Unblock, table: Table, laid: Block[][]) {
  'worklet';
  const { boxes, box } = world;
  if (table.box > box) {
    // The puzzle is ahead while the red block is on its way.
    if (world.leaving < 0) setFree(world);
    return;
  }
  if (table.box < box || world.leaving >= 0) {
    world.held = undefined;
    world.leaving = -1;
    world.box = table.box;
    for (let n = table.box; n < boxes.length; n++) boxes[n] = laid[n];
    for (const block of boxes[table.box]) if (block.kind === 'red') world.red = block;
    return;
  }
  for (const block of boxes[box]) {
    const to = table.at[block.n];
    if (block.cell === to) continue;
    const x = to % CELLS;
    const y = Math.floor(to / CELLS);
    if (block.kind === 'marble') block.upright = x === Math.round(block.x);
    if (world.held?.block === block) world.held = undefined;
    if (block.upright) block.x = x;
    else block.y = y;
    block.cell = to;
    block.home = block.upright ? y : x;
    block.thrown = false;
  }
}

export const layNight = boxesOf;

export function light(world: Unblock, piece: number) {
  'worklet';
  world.lit = piece;
}

/** A box was left without a move too many: a brass nail is driven into the red block on its way. */
export function driveNail(world: Unblock, nails: number) {
  'worklet';
  world.driven = nails > world.nails && !world.still ? 0.42 : 0;
  if (nails > world.nails && world.still) world.events.push({ what: 'nail' });
  world.nails = nails;
}

function puff(world: Unblock, x: number, y: number, hard: number, across: boolean) {
  'worklet';
  const count = Math.round(9 * hard);
  for (let n = 0; n < count && world.motes.length < 60; n++) {
    const chance = hash01(13.7 * n + x + 3 * y + world.motes.length);
    const side = 2 * hash01(chance + n) - 1;
    world.motes.push({
      x: across ? x : x + 0.45 * side,
      y: across ? y + 0.45 * side : y,
      z: 0.5 + 0.2 * chance,
      vx: (across ? 0.5 : 0.9) * side * hard,
      vy: (across ? 0.9 : 0.5) * (chance - 0.5) * hard,
      vz: (0.8 + 1.8 * chance) * hard,
      age: -0.25 * hash01(n + 5 * chance),
    });
  }
}

const STARTLES = 0.14;

function knock(world: Unblock, block: Block, speed: number, other: Block | undefined, end: number) {
  'worklet';
  const hard = clamp((Math.abs(speed) - 0.5) / 15, 0, 1);
  if (hard <= 0) return;
  const own = matterOf(block.kind);
  const of = own === 'wood' ? matterOf(other?.kind) : own;
  world.events.push({ what: 'knock', hard, of });
  if (hard > STARTLES && frighten(world.louse)) world.events.push({ what: 'curl' });
  if (world.still) return;
  if (other) other.joltSpeed += (other.upright === block.upright ? 1 : 0.55) * speed * 0.2;
  world.shakeSpeed += speed * (other ? 0.12 : 0.3) * (block.upright ? 0.6 : 1);
  if (hard > 0.12 && of !== 'glass')
    puff(world, block.upright ? block.x + 0.5 : end, block.upright ? end : block.y + 0.5, hard, !block.upright);
}

/** A marble in a hand turns into the other line where that leads on. */
function turnCorner(world: Unblock, { block, x, y, toX, toY }: Grip) {
  'worklet';
  const along = alongOf(block);
  const nearest = Math.round(along);
  const left = block.upright ? toY - y - along : toX - x - along;
  const aside = block.upright ? toX - x - block.x : toY - y - block.y;
  if (Math.abs(aside) < 0.4 || Math.abs(aside) < Math.abs(left) || Math.abs(along - nearest) > 0.2) return;
  const before = block.home;
  block.home = nearest;
  block.upright = !block.upright;
  const other = Math.round(alongOf(block));
  block.home = other;
  const { low, high } = roomOf(world.boxes[world.box], block);
  if (aside > 0 ? high < other + 0.5 : low > other - 0.5) {
    block.upright = !block.upright;
    block.home = before;
    return;
  }
  if (block.upright) block.x = nearest;
  else block.y = nearest;
  block.speed = 0;
  const to = cellOf(block);
  if (to === block.cell) return;
  block.cell = to;
  world.events.push({ what: 'push', n: block.n, to });
}

function stepBlock(world: Unblock, block: Block, dt: number) {
  'worklet';
  const grip = world.held?.block === block ? world.held : undefined;
  if (grip && block.kind === 'marble') turnCorner(world, grip);
  let at = alongOf(block);
  if (!grip && !block.speed && at === block.home) return;
  const { low, high, before, behind } = roomOf(world.boxes[world.box], block);
  const hand = grip && (block.upright ? grip.toY - grip.y : grip.toX - grip.x);
  let speed = speedOf(block, hand, low, high, dt);
  if (!grip && (world.still || (Math.abs(block.home - at) < 0.004 && Math.abs(speed) < 0.1))) {
    at = block.home;
    speed = 0;
  }
  const was = at;
  at += speed * dt;
  if (at < low || at > high) {
    const end = at < low ? low : high;
    // What lies against something already makes no sound when it is pushed on.
    if (Math.abs(was - end) > 0.004) knock(world, block, speed, at < low ? before : behind, at < low ? low : high + block.long);
    speed = grip ? 0 : -clamp(0.16 * speed, -1.5, 1.5);
    block.thrown = false;
    at = end;
  }
  block.speed = speed;
  if (block.upright) {
    block.rolledY += at - block.y;
    block.y = at;
  } else {
    block.rolledX += at - block.x;
    block.x = at;
  }
  if (grip && block.kind === 'ice' && Math.abs(at - originOf(block)) > SLIPS) release(world, grip.finger);
  if (block.kind === 'red' && block.x > CELLS - 1.15 && world.leaving < 0) settle(world, block, CELLS);
}

/** It slides over the table and into the next box, where it is in the way again; or over the edge. */
function stepLeaving(world: Unblock, dt: number) {
  'worklet';
  const { red, boxes, box, still } = world;
  world.leaving += dt;
  const next = boxes[box + 1];
  if (next) {
    const stop = PITCH;
    const left = stop - red.x;
    // As fast as it must be to come to rest there, and a little more: it is heard.
    red.speed = Math.min(Math.max(red.speed, 6.5), Math.sqrt(30 * Math.max(0, left)) + 2.4);
    red.x += red.speed * dt;
    if (red.x < stop && !still) return;
    const hit = red.speed;
    world.box++;
    boxes[box] = boxes[box].filter((block) => block !== red);
    for (const block of next) if (block.kind === 'red') world.red = block;
    world.leaving = -1;
    world.events.push({ what: 'in' });
    const { behind, high } = roomOf(next, world.red);
    knock(world, world.red, 2 * hit, behind, high + 2);
    return;
  }
  if (red.x > EDGE - 0.9 || still) {
    // It is over the edge, and now belongs to the drawer.
    boxes[box] = boxes[box].filter((block) => block !== red);
    world.drawer.push(
      still ? lying({ ...freePlace(world.drawer), nails: world.nails }) : falling(red.x + 1, red.y + 0.5, 4.8, world.nails),
    );
    world.box++;
    world.leaving = -1;
    // The woodlouse stays on the edge.
    world.louse.at = still ? RIM[1] : RIM[0];
    world.louse.speed = 2.6;
    frighten(world.louse);
    world.events.push({ what: 'drop' });
    return;
  }
  red.speed = Math.max(4.2, red.speed - 9 * dt);
  red.x += red.speed * dt;
}

function stepMotes({ motes }: Unblock, dt: number) {
  'worklet';
  for (const mote of motes) {
    mote.age += dt;
    if (mote.age < 0) continue;
    mote.vx *= 1 - 3 * dt;
    mote.vy *= 1 - 3 * dt;
    mote.vz = mote.vz * (1 - 4 * dt) - 1.1 * dt;
    mote.x += mote.vx * dt;
    mote.y += mote.vy * dt;
    mote.z = Math.max(0, mote.z + mote.vz * dt);
  }
  if (motes.length && motes[0].age > 1.1) motes.shift();
}

/** The window goes along with the red block. */
function stepView(world: Unblock, dt: number) {
  'worklet';
  const { box, boxes, red, leaving, still } = world;
  const last = boxes.length - 1;
  const way = box < last ? PITCH : DRAWER_VIEW;
  const along = leaving >= 0 ? clamp(1.25 * (red.x - 2.6), 0, way) : 0;
  const goal = box > last ? last * PITCH + DRAWER_VIEW : box * PITCH + along;
  world.view = still ? goal : approach(world.view, goal, dt, 0.11);
}

/** Moves nothing on that could be seen. */
export function resting(world: Unblock) {
  'worklet';
  const { held, leaving, motes, shake, shakeSpeed, boxes, box, drawer, louse, driven, view, stood } = world;
  if (held || leaving >= 0 || driven > 0 || motes.length || !dozes(louse)) return false;
  if (Math.abs(shake) + Math.abs(shakeSpeed) > 0.002) return false;
  if (box >= boxes.length) return stood && drawer.every(({ asleep }) => asleep);
  for (const block of boxes[box]) if (block.speed || block.jolt || block.joltSpeed || alongOf(block) !== block.home) return false;
  return view === box * PITCH;
}

/** Knocks are short, so that it takes small steps; all phones the same ones. */
const STEP = 1 / 120;

export function stepUnblock(world: Unblock, dt: number) {
  'worklet';
  const { boxes, louse } = world;
  const steps = Math.max(1, Math.round(dt / STEP));
  const step = dt / steps;
  let rub = 0;
  let of: Matter = 'wood';
  for (let part = 0; part < steps; part++) {
    const { red, box } = world;
    const was = red.speed;
    if (world.leaving >= 0) stepLeaving(world, step);
    else if (boxes[box]) for (const block of boxes[box]) stepBlock(world, block, step);
    const hard = world.box >= boxes.length ? stepDrawer(world.drawer, step) : 0;
    if (hard > 0) world.events.push({ what: 'knock', hard, of: 'wood' });
    if (boxes[box]) {
      for (const block of boxes[box]) {
        if (Math.abs(block.speed) > rub) {
          rub = Math.abs(block.speed);
          of = matterOf(block.kind);
        }
        if (!block.jolt && !block.joltSpeed) continue;
        block.joltSpeed += (-1500 * block.jolt - 34 * block.joltSpeed) * step;
        block.jolt += block.joltSpeed * step;
        if (Math.abs(block.jolt) + Math.abs(block.joltSpeed) < 0.002) block.jolt = block.joltSpeed = 0;
      }
    }
    world.shakeSpeed += (-900 * world.shake - 26 * world.shakeSpeed) * step;
    world.shake += world.shakeSpeed * step;
    // Where the window has moved on to the drawer, the woodlouse is left behind.
    if (world.box < boxes.length) stepLouse(louse, world.red.speed - (red === world.red ? was : 5), step, world.still);
    else stepLouse(louse, 0, step, world.still, RIM);
    if (world.driven > 0) {
      world.driven = Math.max(0, world.driven - step);
      if (!world.driven) world.events.push({ what: 'nail' });
    }
    stepMotes(world, step);
    stepView(world, step);
  }
  if (rub > 0.3) world.events.push({ what: 'rub', speed: rub, of });
  if (world.box >= boxes.length || (world.leaving >= 0 && !boxes[world.box + 1]))
    world.open = world.still ? 1 : Math.min(1, world.open + 3.4 * dt);
  const { early } = world;
  if (early && world.leaving < 0 && Math.abs(world.view - world.box * PITCH) < 0.05) {
    world.early = undefined;
    take(world, early.finger, early.x, early.y);
  }
  if (world.stood || world.box < boxes.length || !world.drawer.every(({ asleep }) => asleep)) return;
  world.stood = true;
  const drawer: Kept[] = [];
  for (const { x, y, turn, nails } of world.drawer) drawer.push({ x, y, turn, nails });
  world.events.push({ what: 'stands', drawer });
}
