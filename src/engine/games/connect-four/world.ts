import { clamp, hash01 } from '@/kit/numbers/random';
import type { Side } from '../../shared/rival/rules';
import { clatter, type Loose, scatter, stacked } from './hail';
import { HOLDS, isOffered, meetPaw, stepPaw } from './paw';
import { columnX, knobAt, type Places, rowY } from './places';
import { ring } from './ring';
import { CELLS, COLUMNS, ROWS, SWEET } from './rules';

export type Disc = Loose & {
  /** Where it stands in the board or is to fall; -1 is nowhere. */
  cell: number;
};

type Drop = {
  side: Side;
  column: number;
  row: number;
  /** Those that ring when it has landed. */
  four: readonly number[];
  slip?: number;
};
/** Whose disc comes next, and whether a paw holds it; nobody's when a game is over. */
export type Turn = { side: Side | -1; paw: boolean };
export type Change =
  | { how: 'drop'; drop: Drop; turn: Turn }
  /** `sweets` are the cells in which chocolate lies before the first move. */
  | { how: 'turn'; turn: Turn; guest: number; sweets?: readonly number[] }
  /** The board as it is to be. */
  | { how: 'set'; cells: readonly number[]; four: readonly number[]; slip?: number; turn: Turn; guest: number }
  /** Where a disc will fall that has been heard; -1 is nowhere. */
  | { how: 'wait'; cell: number }
  /** The bar, without a finger. */
  | { how: 'pull' }
  /** A high five, without one. */
  | { how: 'clap' }
  /** Whoever sits opposite has waited for long. */
  | { how: 'bored' };

export type FourEvent =
  | { what: 'drop'; column: number }
  | { what: 'clack'; row: number; speed: number }
  | { what: 'clatter'; speed: number }
  | { what: 'ring'; n: number }
  | { what: 'lift' | 'slide' | 'click' | 'pull' | 'nudge' | 'refuse' | 'shake' | 'landed' | 'rung' | 'pat' | 'claw' | 'eaten' }
  | { what: 'notch'; n: number };

export type World = {
  places: Places;
  /** For people who want no motion. */
  still: boolean;
  /** All that there are, the farthest first. */
  discs: Disc[];
  drops: { drop: Drop; turn: Turn }[];
  /** Where chocolate has still to be put. */
  sweets: readonly number[];
  /** The cell for which a disc has been heard, and waits; or -1. */
  heard: number;
  turn: Turn;
  /** Whose arm it is: of the dog, the cat or the owl; -1 is a friend. */
  guest: number;
  /** Over which column the disc waits. */
  column: number;
  /** The finger that holds it. */
  hand: { id: number; x: number; y: number };
  /**
   * How long it has held its disc; how long it has been held up to be shaken after a game, whether that has been done, and since when; and since when
   * somebody who waits for you does as they do then, which is never if it is less than 0.
   */
  paw: {
    up: number;
    x: number;
    aim: number;
    wait: number;
    looks: number;
    held: number;
    offered: number;
    shaken: boolean;
    clap: number;
    bored: number;
  };
  bar: { at: number; id: number; from: number; opened: number; does: 'rest' | 'held' | 'runs' | 'returns' | 'nudged' };
  /** The four that won, and the disc with which the other side lost. */
  four: { cells: readonly number[]; slip?: number; age: number };
  /** Seconds since something fell out of the board. */
  hail: number;
  seed: number;
  events: FourEvent[];
};

const GRAVITY = 52;

/** How high the lowest point of a disc is above the table when it stands in a row. */
function heightAt(places: Places, row: number) {
  'worklet';
  return places.ground - rowY(places, row) - places.radius;
}

function newDisc(side: Disc['side'], cell: number): Disc {
  'worklet';
  return { side, cell, how: 'lies', x: 0, z: 0, h: 0, vx: 0, vz: 0, vh: 0, age: 9, turn: 0, spin: 0, from: { x: 0, z: 0, h: 0 }, way: 1 };
}

function stand(places: Places, disc: Disc, cell: number) {
  'worklet';
  disc.cell = cell;
  disc.how = 'stands';
  disc.x = columnX(places, Math.floor(cell / ROWS));
  disc.z = 0;
  disc.h = heightAt(places, cell % ROWS);
  disc.age = 0;
  disc.turn = 14 * (hash01(cell) - 0.5);
}

/** The farthest first, and what lies on others after them: from one frame to the next little changes. */
function sort(discs: Disc[]) {
  'worklet';
  for (let n = 1; n < discs.length; n++) {
    const disc = discs[n];
    let at = n;
    for (; at > 0 && discs[at - 1].z + 0.1 * discs[at - 1].h > disc.z + 0.1 * disc.h; at--) discs[at] = discs[at - 1];
    discs[at] = disc;
  }
}

export function newWorld(
  places: Places,
  cells: readonly number[],
  turn: Turn,
  guest: number,
  four: readonly number[],
  still: boolean,
  slip?: number,
): World {
  const discs = Array.from({ length: CELLS }, (_, n) => newDisc((n % 2) as Side, -1));
  for (const side of cells) if (side === SWEET) discs.push(newDisc(SWEET, -1));
  cells.forEach((side, cell) => {
    const disc = side < 0 ? undefined : discs.find((one) => one.side === side && one.cell < 0);
    if (disc) stand(places, disc, cell);
  });
  stacked(
    places,
    discs.filter(({ cell }) => cell < 0),
  );
  sort(discs);
  return {
    places,
    still,
    discs,
    drops: [],
    sweets: [],
    heard: -1,
    turn,
    guest,
    column: 3,
    hand: { id: -1, x: 0, y: 0 },
    paw: { up: 0, x: columnX(places, 3), aim: 3, wait: 0, looks: 0, held: 0, offered: 0, shaken: false, clap: 9, bored: -1 },
    bar: { at: 0, id: -1, from: 0, opened: 0, does: 'rest' },
    four: { cells: four, slip, age: four.length ? 99 : 0 },
    hail: 9,
    seed: 1,
    events: [],
  };
}

/** The disc that waits above the board, or is on its way there. */
export function waiting(world: World) {
  'worklet';
  for (const disc of world.discs) if (disc.cell < 0 && (disc.how === 'comes' || disc.how === 'hovers')) return disc;
}

/** Takes a disc from the table: those on top first. */
function lift(world: World, side: Disc['side'], cell = -1, wait = 0) {
  'worklet';
  let best: Disc | undefined;
  for (const disc of world.discs) {
    if (disc.side !== side || disc.how !== 'lies') continue;
    if (!best || disc.h > best.h + 1 || (disc.h > best.h - 1 && disc.z > best.z)) best = disc;
  }
  if (!best) for (const disc of world.discs) if (disc.side === side && disc.how === 'loose') best = disc;
  if (!best) return;
  best.how = 'comes';
  best.cell = cell;
  best.from = { x: best.x, z: best.z, h: best.h };
  best.way = world.still ? 1 : -wait;
  if (cell < 0) world.events.push({ what: 'lift' });
}

/** Lets a disc go that is no longer wanted: it is thrown onto the table. */
function letGo(world: World, disc: Disc) {
  'worklet';
  disc.cell = -1;
  scatter(world, disc);
  world.hail = 0;
}

/** Chocolate may have been eaten meanwhile: then there is more. */
function bring(world: World, side: Disc['side'], cell: number, wait: number) {
  'worklet';
  const { discs, places } = world;
  if (side === SWEET && !discs.some((disc) => disc.side === SWEET && (disc.how === 'lies' || disc.how === 'loose'))) {
    const more = newDisc(SWEET, -1);
    [more.x, more.z] = [places.width + 2 * places.radius, places.radius];
    discs.push(more);
  }
  lift(world, side, cell, wait);
}

/** Somebody eats the chocolate that lies on the table. */
export function eat(world: World, disc: Disc) {
  'worklet';
  world.discs = world.discs.filter((one) => one !== disc);
  world.hail = 0;
  world.events.push({ what: 'eaten' });
}

export function take(world: World, change: Change) {
  'worklet';
  if (change.how === 'drop') {
    world.drops.push(change);
    return;
  }
  if (change.how === 'wait') {
    world.heard = change.cell;
    return;
  }
  if (change.how === 'pull') {
    if (world.bar.does === 'rest' || world.bar.does === 'nudged') world.bar.does = 'runs';
    return;
  }
  if (change.how === 'clap') {
    if (isOffered(world)) meetPaw(world);
    return;
  }
  if (change.how === 'bored') {
    if (!world.turn.paw && world.turn.side === 0 && world.hand.id < 0) world.paw.bored = 0;
    return;
  }
  world.turn = change.turn;
  world.guest = change.guest;
  if (change.how === 'turn') {
    world.sweets = change.sweets ?? [];
    return;
  }
  world.sweets = [];
  const { cells, four, slip, turn } = change;
  world.drops = [];
  world.paw.shaken = false;
  if (world.bar.does !== 'rest') world.bar.does = 'returns';
  world.four = { cells: four, slip, age: four.length ? -9 : 0 }; // it rings when the discs are back
  const there = new Set<number>();
  for (const disc of world.discs) {
    if (disc.cell >= 0 && disc.how !== 'loose') {
      if (cells[disc.cell] === disc.side) there.add(disc.cell);
      else {
        disc.how = 'rises';
        disc.vh = 0;
      }
    } else if ((disc.how === 'comes' || disc.how === 'hovers') && disc.side !== turn.side) letGo(world, disc);
  }
  let n = 0;
  for (let row = 0; row < ROWS; row++) {
    for (let column = 0; column < COLUMNS; column++) {
      const cell = column * ROWS + row;
      if (cells[cell] >= 0 && !there.has(cell)) bring(world, cells[cell] as Disc['side'], cell, 0.05 * n++);
    }
  }
}

/** Opens the board from below, column by column, as far as the bar has come. */
export function openTo(world: World, at: number) {
  'worklet';
  const { bar, places } = world;
  bar.at = Math.max(bar.at, at);
  const { x } = knobAt(places, bar.at);
  while (bar.opened < COLUMNS && (columnX(places, bar.opened) < x - 0.1 * places.pitch || bar.at >= 1)) {
    if (bar.opened === 0) {
      world.paw.shaken = false;
      world.events.push({ what: 'pull' });
      world.drops = [];
      world.turn = { side: -1, paw: false };
      world.four = { cells: [], age: 0 };
      const held = waiting(world);
      if (held) letGo(world, held);
    }
    world.events.push({ what: 'notch', n: bar.opened });
    for (const disc of world.discs) {
      if (disc.cell < 0 || Math.floor(disc.cell / ROWS) !== bar.opened) continue;
      disc.how = 'loose';
      disc.vh = disc.vx = disc.vz = 0;
      disc.age = -1;
      disc.cell = -1;
    }
    bar.opened++;
    world.hail = 0;
  }
}

function stepBar(world: World, dt: number) {
  'worklet';
  const { bar } = world;
  if (bar.does === 'runs') {
    openTo(world, Math.min(1, bar.at + dt / 0.9));
    if (bar.at >= 1 && world.hail > 0.7) bar.does = 'returns';
  }
  if (bar.does === 'nudged') {
    bar.at = Math.min(0.07, bar.at + 0.6 * dt);
    if (bar.at === 0.07) bar.does = 'returns';
  }
  if (bar.does === 'returns') {
    bar.at = Math.max(0, bar.at - 2.4 * dt);
    if (bar.at > 0) return;
    bar.does = 'rest';
    bar.opened = 0;
  }
}

/** The disc above the board follows the finger, or the paw. */
function stepWaiting(world: World, disc: Disc, dt: number) {
  'worklet';
  const { places, paw, hand, turn, still } = world;
  const next = world.drops[0]?.drop;
  const column = next ? next.column : world.column;
  const middle = columnX(places, column);
  const aim = turn.paw
    ? paw.x
    : hand.id >= 0 && !next
      ? middle + 0.22 * (clamp((hand.x - middle) / places.pitch, -1, 1) * places.pitch)
      : middle;
  if (disc.how === 'comes') return aim;
  disc.x += (aim - disc.x) * (still || turn.paw ? 1 : 1 - Math.exp(-30 * dt));
  if (Math.abs(aim - disc.x) < 0.4) disc.x = aim;
  if (!next || Math.abs(disc.x - columnX(places, next.column)) > 0.05 * places.pitch || (turn.paw && paw.held < HOLDS)) return aim;
  const { turn: after } = world.drops[0];
  world.drops.shift();
  disc.how = 'falls';
  disc.cell = next.column * ROWS + next.row;
  disc.x = columnX(places, next.column);
  disc.vh = 0;
  world.four = { cells: next.four, slip: next.slip, age: -9 };
  world.turn = after;
  return aim;
}

function fly(world: World, disc: Disc, x: number, dt: number) {
  'worklet';
  disc.way = Math.min(1, disc.way + dt / 0.3);
  if (disc.way < 0) return;
  const { from } = disc;
  const [w, end] = [disc.way, heightAt(world.places, ROWS)];
  const ease = 1 - (1 - w) * (1 - w);
  disc.x = from.x + (x - from.x) * ease;
  disc.z = from.z * Math.max(0, 1 - 1.35 * ease);
  disc.h = from.h + (end - from.h) * ease + 0.75 * world.places.pitch * Math.sin(Math.PI * w) * w;
  disc.age = 9 * Math.max(0, 1 - 2.2 * w);
  disc.turn *= 1 - w;
  if (w < 1) return;
  disc.age = 0;
  disc.vh = 0;
  disc.how = disc.cell < 0 ? 'hovers' : 'falls';
}

function fall(world: World, disc: Disc, dt: number) {
  'worklet';
  const { places, events, four } = world;
  const row = disc.cell % ROWS;
  const floor = heightAt(places, row);
  disc.vh -= GRAVITY * places.pitch * dt;
  disc.h += disc.vh * dt;
  if (disc.h > floor && !world.still) return;
  disc.h = floor;
  const speed = -disc.vh / places.pitch;
  if (speed > 2) events.push({ what: 'clack', row, speed });
  disc.vh = -0.3 * disc.vh;
  if (speed > 5 && !world.still) return;
  stand(places, disc, disc.cell);
  if (four.age >= 0 || world.drops.length) return;
  four.age = 0;
  if (!four.cells.length) events.push({ what: 'landed' });
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  const { discs, places, turn, bar } = world;
  if (world.hail < 9) world.hail += dt;
  stepBar(world, dt);
  let disc = waiting(world);
  if (world.sweets.length && bar.at === 0 && bar.does === 'rest') {
    for (const cell of world.sweets) bring(world, SWEET, cell, 0);
    world.sweets = [];
  }
  if (!disc && turn.side >= 0 && bar.at === 0 && bar.does === 'rest') {
    lift(world, turn.side as Side);
    disc = waiting(world);
  }
  stepPaw(world, disc, dt);
  const above = disc ? stepWaiting(world, disc, dt) : 0;
  for (const one of discs) {
    if (one.how === 'comes') fly(world, one, one.cell < 0 ? above : columnX(places, Math.floor(one.cell / ROWS)), dt);
    else if (one.how === 'falls') fall(world, one, dt);
    else if (one.how === 'rises') {
      one.vh = Math.min(22 * places.pitch, one.vh + 90 * places.pitch * dt);
      one.h += one.vh * dt;
      if (one.h > heightAt(places, ROWS) || world.still) letGo(world, one);
    }
  }
  clatter(world, dt);
  sort(discs);
  ring(world, dt);
}
