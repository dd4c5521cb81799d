import { hash01 } from '@/kit/numbers/random';
import { type Breath, breathe, type Crumb, crumble, newBreath, stepCrumbs } from './breath';
import type { Places } from './places';
import { type Cube, callCubes, newPyramid, shiningAt, stepCubes } from './pyramid';
import { type Cells, isStuck, SIDE, smallest, type Way } from './rules';

export type Block = {
  /** Its number is 2 to the power of this. */
  power: number;
  cell: number;
  /** Where it is, in cells, and where its slide began. */
  x: number;
  y: number;
  fromX: number;
  fromY: number;
  /** Seconds since it came out of the board. */
  age: number;
  /** Seconds since something pressed it, how strongly, and to which wall; a finger presses it down. */
  rung: number;
  force: number;
  onto: Way | 'floor';
  /** How far a breath has lifted it, from 0 to 1. */
  lifted: number;
  /** How much of it the breath has carried off; less than 0 is still to come. Nothing unless it is blown away. */
  gone?: number;
};

/** What the player's step looks like. */
type Slid = { how: 'slide'; way: Way; to: readonly number[]; cells: Cells; tallest: number };
export type Change =
  | Slid
  /** A swipe that moves nothing. */
  | { how: 'refuse' }
  | { how: 'blow'; cells: Cells }
  /** A new game: all is blown away. */
  | { how: 'sweep'; cells: Cells; tallest: number }
  /** Something is taken back: a slide, if it is known where the blocks had gone. */
  | { how: 'back'; cells: Cells; tallest: number; to?: readonly number[] }
  /** A breath without a finger begins, or ends. */
  | { how: 'breathe' };

export type World2048Event =
  | { what: 'swipe'; way: Way }
  | { what: 'touch' | 'refuse' | 'stop' | 'hum' | 'born' }
  | { what: 'knead' | 'land' | 'ring'; power: number }
  | { what: 'breath'; on: boolean }
  | { what: 'blow'; longer: boolean }
  | { what: 'crumble'; power: number };

export type World = {
  places: Places;
  /** For people who want no motion. */
  still: boolean;
  cells: Cells;
  blocks: Block[];
  /** Slides that wait for their turn. */
  queue: Slid[];
  now?: Slid;
  /** From 0 to 1 while blocks slide. */
  sliding: number;
  /** What the newest finger does. */
  hand: { id: number; x: number; y: number; fromX: number; fromY: number; held: number; does: 'wait' | 'pull' | 'breathe' | 'nothing' };
  fingers: number;
  /** How far the blocks that can follow the finger lean towards it, from 0 to 1. */
  lean: { way: Way; by: number; follow: readonly number[] };
  breath: Breath;
  crumbs: Crumb[];
  pyramid: Cube[];
  /** How many of its blocks shine: those of whole storeys. */
  lit: number;
  /** Whether nothing slides any more, and for how many seconds the smallest blocks have asked for a breath. */
  stuck: boolean;
  asks: number;
  events: World2048Event[];
};

const SLIDE_SECONDS = 0.12;
/** A finger that rests for so long begins a breath. */
const HOLD_SECONDS = 0.42;
export const BORN_SECONDS = 0.17;
/** How far two blocks that become one press each other. */
export const KNEADED = 0.26;

function newBlock(power: number, cell: number, age: number): Block {
  'worklet';
  const [x, y] = [cell % SIDE, Math.floor(cell / SIDE)];
  return { power, cell, x, y, fromX: x, fromY: y, age, rung: 9, force: 0, onto: 'floor', lifted: 0 };
}

export function newWorld(places: Places, cells: Cells, tallest: number, still: boolean): World {
  return {
    places,
    still,
    cells,
    blocks: cells.flatMap((power, cell) => (power ? [newBlock(power, cell, 9)] : [])),
    queue: [],
    sliding: 1,
    hand: { id: -1, x: 0, y: 0, fromX: 0, fromY: 0, held: 0, does: 'nothing' },
    fingers: 0,
    lean: { way: 'left', by: 0, follow: [] },
    breath: newBreath(),
    crumbs: [],
    pyramid: newPyramid(tallest),
    lit: shiningAt(tallest),
    stuck: isStuck(cells),
    asks: 0,
    events: [],
  };
}

/** How far a block leans, in cells. */
function leaning({ lean }: World, cell: number) {
  'worklet';
  return 0.13 * lean.by * (lean.follow[cell] >= 0 && lean.follow[cell] !== cell ? 1 : 0.16);
}

export const RIGHT: Record<Way, number> = { left: -1, right: 1, up: 0, down: 0 };
export const DOWN: Record<Way, number> = { left: 0, right: 0, up: -1, down: 1 };

/** Where a block is to be seen, in cells. */
export function seenAt(world: World, { x, y, cell }: Block) {
  'worklet';
  const lean = world.lean.by ? leaning(world, cell) : 0;
  return { x: x + RIGHT[world.lean.way] * lean, y: y + DOWN[world.lean.way] * lean };
}

export function press(block: Block, force: number, onto: Block['onto']) {
  'worklet';
  block.rung = 0;
  block.force = force;
  block.onto = onto;
}

function begin(world: World, next: Slid) {
  'worklet';
  for (const block of world.blocks) {
    if (block.gone !== undefined) continue;
    const { x, y } = seenAt(world, block);
    block.fromX = x;
    block.fromY = y;
    block.cell = next.to[block.cell];
  }
  world.lean.by = 0;
  world.now = next;
  world.sliding = 0;
}

/** Blocks have arrived: those that met become one, and a new one comes out of the board. */
function arrive(world: World, { way, cells, tallest }: Slid) {
  'worklet';
  const kept: Block[] = [];
  const at: (Block | undefined)[] = [];
  for (const block of world.blocks) {
    const other = block.gone === undefined ? at[block.cell] : undefined;
    if (other) {
      other.power++;
      press(other, KNEADED, way);
      world.events.push({ what: 'knead', power: other.power });
      continue;
    }
    if (block.gone === undefined) {
      at[block.cell] = block;
      if (Math.abs(block.fromX - block.x) + Math.abs(block.fromY - block.y) > 0.3) press(block, 0.07, way);
    }
    kept.push(block);
  }
  for (let cell = 0; cell < cells.length; cell++) {
    if (cells[cell] && !at[cell]) kept.push(newBlock(cells[cell], cell, 0));
  }
  world.blocks = kept;
  world.now = undefined;
  world.events.push({ what: 'stop' });
  callCubes(world, tallest);
}

/** Blocks that are no longer on the board crumble, from the top row down. */
function blowAway(world: World, cells: Cells, all: boolean) {
  'worklet';
  for (const block of world.blocks) {
    if (block.gone !== undefined || (!all && cells[block.cell] === block.power)) continue;
    block.gone = -0.35 * (block.y / SIDE) - 0.25 * hash01(block.cell);
  }
  for (let cell = 0; cell < cells.length; cell++) {
    const there = world.blocks.some((block) => block.cell === cell && block.gone === undefined);
    if (cells[cell] && !there) world.blocks.push(newBlock(cells[cell], cell, -0.5));
  }
}

function goBack(world: World, cells: Cells, tallest: number, to?: readonly number[]) {
  'worklet';
  world.blocks = cells.flatMap((power, cell) => {
    if (!power) return [];
    const same = world.blocks.find((block) => block.cell === cell && block.power === power && block.gone === undefined);
    if (!to) return [same ?? newBlock(power, cell, 0.05)];
    const block = newBlock(power, cell, 9);
    block.x = block.fromX = to[cell] % SIDE;
    block.y = block.fromY = Math.floor(to[cell] / SIDE);
    return [block];
  });
  if (!to) return callCubes(world, tallest);
  world.now = { how: 'slide', way: world.lean.way, to, cells, tallest };
  world.sliding = 0;
}

export function endBreath(world: World) {
  'worklet';
  const { breath, hand } = world;
  if (breath.on) world.events.push({ what: 'breath', on: false });
  breath.on = false;
  breath.alone = false;
  if (hand.does === 'breathe') hand.does = 'nothing';
}

export function take(world: World, change: Change) {
  'worklet';
  if (change.how === 'refuse') {
    world.asks = 0;
    world.lean.by = -0.5 * world.lean.by;
    world.events.push({ what: 'refuse' });
    return;
  }
  if (change.how === 'breathe') {
    if (world.breath.on) endBreath(world);
    else world.breath.alone = true;
    return;
  }
  world.cells = change.cells;
  world.stuck = isStuck(change.cells);
  world.asks = 0;
  if (change.how === 'slide') {
    world.queue.push(change);
    return;
  }
  // What still slides has to be there before anything else happens.
  while (world.now || world.queue.length) {
    const next = world.now ?? (world.queue.shift() as Slid);
    if (next !== world.now) begin(world, next);
    for (const block of world.blocks) {
      block.x = block.cell % SIDE;
      block.y = Math.floor(block.cell / SIDE);
    }
    arrive(world, next);
    world.sliding = 1;
  }
  if (change.how === 'back') return goBack(world, change.cells, change.tallest, change.to);
  blowAway(world, change.cells, change.how === 'sweep');
  if (change.how === 'sweep') callCubes(world, change.tallest, true);
}

function lift(block: Block, to: number, dt: number) {
  'worklet';
  if (block.lifted === to) return;
  block.lifted += (to - block.lifted) * (1 - Math.exp(-(to > block.lifted ? 20 : 7) * dt));
  if (Math.abs(block.lifted - to) < 0.01) block.lifted = to;
}

/** A full board asks for a breath so long, in waves. */
export const ASKS = 7;

/** On a full board the smallest blocks tremble by themselves, and at once when a finger comes: they can't wait to be blown away. */
function ask(world: World, dt: number) {
  'worklet';
  const { stuck, breath, queue, now, hand } = world;
  if (!stuck || now || queue.length || breath.on) return 0;
  breath.power = smallest(world.cells);
  if (hand.does === 'wait') return 0.4;
  if (world.asks >= ASKS) return 0;
  world.asks += dt;
  const since = world.asks - 0.5;
  return since > 0 && world.asks < ASKS ? 0.42 * Math.sin(Math.PI * (since / 2.2 - Math.floor(since / 2.2))) : 0;
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  const { hand, lean, blocks, events, still } = world;
  if (hand.does === 'wait') {
    hand.held += dt;
    if (hand.held > HOLD_SECONDS) hand.does = 'breathe';
  }
  if (hand.does === 'breathe') {
    // A swipe is quick; whoever holds on may drift.
    hand.fromX += (hand.x - hand.fromX) * Math.min(1, 4 * dt);
    hand.fromY += (hand.y - hand.fromY) * Math.min(1, 4 * dt);
  }
  if (hand.does === 'nothing' && lean.by && !world.queue.length) {
    lean.by *= Math.exp(-16 * dt);
    if (Math.abs(lean.by) < 0.02) lean.by = 0;
  }
  if (breathe(world, hand.does === 'breathe', dt)) endBreath(world);

  if (!world.now && world.queue.length) begin(world, world.queue.shift() as Slid);
  const { now } = world;
  if (now) {
    world.sliding = Math.min(1, world.sliding + dt / SLIDE_SECONDS);
    const way = 1 - (1 - world.sliding) ** 2;
    for (const block of blocks) {
      if (block.gone !== undefined) continue;
      block.x = block.fromX + ((block.cell % SIDE) - block.fromX) * way;
      block.y = block.fromY + (Math.floor(block.cell / SIDE) - block.fromY) * way;
    }
    if (world.sliding === 1) arrive(world, now);
  }

  const asked = ask(world, dt);
  for (const block of world.blocks) {
    if (block.age <= 0 && block.age + dt > 0) events.push({ what: 'born' });
    if (block.age < 9) block.age += dt;
    if (block.rung < 9) block.rung += still ? 9 : dt;
    if (block.gone === undefined) lift(block, block.power === world.breath.power ? Math.max(asked, world.breath.strength) : 0, dt);
  }
  crumble(world, dt);
  stepCrumbs(world, dt);
  stepCubes(world, dt);
}
