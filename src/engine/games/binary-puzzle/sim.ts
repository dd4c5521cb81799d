import { type Swing, swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { crooked } from './game';
import { type Cells, NONE } from './maker';
import type { Places } from './places';
import { NOUGHT } from './sheet';

type Cell = {
  is: number;
  given: boolean;
  /** It is pressed in: 1 is its own size. */
  size: Swing;
  /** In degrees: what is against the rules sits crooked. */
  tilt: Swing;
  bent: boolean;
};

/** It leans towards whatever there is more of, in degrees. */
type Beam = { lean: Swing; aim: number; full: boolean; level: boolean };

/** A one that climbs onto a nought, and rides away on it. */
export type Rider = {
  one: number;
  nought: number;
  wait: number;
  age: number;
  way: number;
  /** Somebody always does it another way: sleeps too long, or sets off in the wrong direction. */
  trick: 'none' | 'sleeps' | 'errs';
  bumps: number;
};

export type BinaryEvent =
  { what: 'laid'; cells: number[]; is: number } | { what: 'press' | 'held' | 'creak' | 'level' | 'hop' | 'bump' | 'gone'; n: number };
export type World = {
  places: Places;
  still: boolean;
  given: Cells;
  cells: Cell[];
  /** Of the rows, then of the columns. */
  beams: Beam[];
  hand?: { finger: number; cell: number; is: number; row: boolean; locked: boolean; pressed: number[] };
  /** Where a hint points. */
  lit: readonly number[];
  riders: Rider[];
  /** Of earlier rides. */
  photos: number;
  /** The last tap: a one takes two, and the second may land a little beside. */
  tapped: { cell: number; ago: number };
  /** All have ridden away. */
  empty: boolean;
  /** Then comes a picture of where they are: 1 lies on the board. */
  picture: Swing;
  time: number;
  idle: number;
  events: BinaryEvent[];
};

const TILT = 14;
/** In points: a finger is wider than such a cell. */
export const NARROW = 40;

function weigh(world: World) {
  'worklet';
  const { cells, beams, given, places } = world;
  const { side } = places;
  for (let line = 0; line < 2 * side; line++) {
    let more = 0;
    let laid = 0;
    for (let n = 0; n < side; n++) {
      const { is } = cells[line < side ? line * side + n : n * side + line - side];
      if (is === NONE) continue;
      more += is ? 1 : -1;
      laid++;
    }
    beams[line].aim = 21 * (1 - Math.exp(-0.55 * Math.abs(more))) * Math.sign(more);
    beams[line].full = laid === side;
  }
  const bent = crooked(
    side,
    cells.map(({ is }) => is),
    given,
  );
  for (let n = 0; n < cells.length; n++) cells[n].bent = bent[n];
}

export function newWorld(places: Places, { given, cells }: { given: Cells; cells: Cells }, still: boolean): World {
  const world: World = {
    places,
    still,
    given,
    cells: cells.map((is, n) => ({ is, given: given[n] !== NONE, size: { at: 1, speed: 0 }, tilt: { at: 0, speed: 0 }, bent: false })),
    beams: Array.from({ length: 2 * places.side }, () => ({ lean: { at: 0, speed: 0 }, aim: 0, full: false, level: false })),
    lit: [],
    riders: [],
    photos: 0,
    tapped: { cell: -1, ago: 9 },
    empty: false,
    picture: { at: 0, speed: 0 },
    time: 0,
    idle: 0,
    events: [],
  };
  weigh(world);
  for (const beam of world.beams) {
    beam.lean.at = beam.aim;
    beam.level = beam.full && !beam.aim;
  }
  for (const cell of world.cells) cell.tilt.at = cell.bent ? TILT : 0;
  return world;
}

function press(world: World, cell: number, is: number) {
  'worklet';
  const at = world.cells[cell];
  if (!at || at.given || at.is === is) return false;
  at.is = is;
  at.size.at = is === NONE || world.still ? 1 : 0.45;
  at.size.speed = 0;
  world.events.push({ what: 'press', n: is });
  weigh(world);
  return true;
}

/** What a tap makes of a cell: a nought, then a one, then nothing. */
function after(is: number) {
  'worklet';
  return is === NONE ? 0 : is === 0 ? 1 : NONE;
}

/** For who can't touch it: the next figure. */
export function turn(world: World, cell: number) {
  'worklet';
  world.idle = 0;
  const is = after(world.cells[cell].is);
  if (!world.riders.length && press(world, cell, is)) world.events.push({ what: 'laid', cells: [cell], is });
}

/** Takes over what lies there after a move was taken back. */
export function show(world: World, cells: Cells) {
  'worklet';
  world.idle = 0;
  for (let n = 0; n < cells.length; n++) {
    const cell = world.cells[n];
    if (cell.is === cells[n]) continue;
    cell.is = cells[n];
    cell.size.at = world.still ? 1 : 0.6;
  }
  weigh(world);
}

export function point(world: World, cells: readonly number[]) {
  'worklet';
  world.idle = 0;
  world.lit = cells;
}

const TAPS_AGAIN = 0.5;

/** The cell that a finger means: on a small phone they are narrower than it. */
function meant({ places, cells, tapped }: World, px: number, py: number) {
  'worklet';
  const { side, cell } = places;
  const [x, y] = [(px - places.x) / cell, (py - places.y) / cell];
  const [column, row] = [Math.floor(x), Math.floor(y)];
  if (tapped.ago < TAPS_AGAIN && Math.hypot(x - (tapped.cell % side) - 0.5, y - Math.floor(tapped.cell / side) - 0.5) < 0.76)
    return tapped.cell;
  if (column < 0 || row < 0 || column >= side || row >= side) return -1;
  const at = row * side + column;
  if (cell >= NARROW || !cells[at].given) return at;
  // What is given can't be meant by who touches its rim.
  const [right, down] = [x - column - 0.5, y - row - 0.5];
  const level = Math.abs(right) > Math.abs(down);
  if (Math.abs(level ? right : down) < 0.28) return at;
  const [nextColumn, nextRow] = level ? [column + Math.sign(right), row] : [column, row + Math.sign(down)];
  const next = nextRow * side + nextColumn;
  return nextColumn < 0 || nextRow < 0 || nextColumn >= side || nextRow >= side || cells[next].given ? at : next;
}

export function touch(world: World, finger: number, x: number, y: number) {
  'worklet';
  world.idle = 0;
  const { places, cells, riders } = world;
  // Whoever taps while they ride hurries them on.
  for (const rider of riders) rider.wait = Math.min(rider.wait, 0.2);
  if (world.empty && !world.still) {
    // The picture rocks, and those in it hop.
    world.picture.speed = 2.2;
    world.events.push({ what: 'bump', n: Math.floor(y / places.cell) });
  }
  if (riders.length || world.empty || world.hand) return;
  const cell = meant(world, x, y);
  if (cell < 0) return;
  world.tapped = { cell, ago: 0 };
  const { given, is: was } = cells[cell];
  const is = given ? was : after(was);
  if (given) {
    world.events.push({ what: 'held', n: was });
    if (!world.still) cells[cell].size.speed = -3;
  }
  world.hand = { finger, cell, is, row: true, locked: false, pressed: press(world, cell, is) ? [cell] : [] };
}

/** Painting keeps to the row or column in which it began; what is given, or laid already, it passes over. */
export function paint(world: World, finger: number, px: number, py: number) {
  'worklet';
  const { hand, places, cells } = world;
  if (hand?.finger !== finger) return;
  const { side, cell: size } = places;
  const [column, row] = [Math.floor((px - places.x) / size), Math.floor((py - places.y) / size)];
  const [x, y] = [hand.cell % side, Math.floor(hand.cell / side)];
  if (!hand.locked) {
    if (column === x && row === y) return;
    hand.locked = true;
    hand.row = Math.abs(column - x) >= Math.abs(row - y);
  }
  world.idle = 0;
  const [from, to] = hand.row ? [x, clamp(column, 0, side - 1)] : [y, clamp(row, 0, side - 1)];
  const step = to > from ? 1 : -1;
  for (let n = from; n !== to + step; n += step) {
    const cell = hand.row ? y * side + n : n * side + x;
    if ((hand.is === NONE || cells[cell].is === NONE) && press(world, cell, hand.is)) hand.pressed.push(cell);
  }
}

export function leave(world: World, finger: number) {
  'worklet';
  const { hand } = world;
  if (hand?.finger !== finger) return;
  world.hand = undefined;
  world.idle = 0;
  if (hand.pressed.length) world.events.push({ what: 'laid', cells: hand.pressed, is: hand.is });
}

/** The board is silent: each one takes the nearest nought of its row, and nobody is left over. `n` says who does it another way. */
export function rideAway(world: World, n: number) {
  'worklet';
  const { places, cells, still } = world;
  const { side } = places;
  world.idle = 0;
  world.lit = [];
  if (still) {
    world.empty = true;
    world.events.push({ what: 'gone', n: 0 });
    return;
  }
  for (let row = 0; row < side; row++) {
    const ones: number[] = [];
    const noughts: number[] = [];
    for (let at = row * side; at < (row + 1) * side; at++) (cells[at].is ? ones : noughts).push(at);
    const way = row % 2 ? -1 : 1;
    for (let at = 0; at < ones.length; at++) {
      // Who stands nearest to the way out goes first.
      const order = way > 0 ? ones.length - 1 - at : at;
      const wait = 0.25 + (1.8 * row + 2.5 * order) / side; // a larger board is left as quickly
      world.riders.push({ one: ones[at], nought: noughts[at], wait, age: 0, way, trick: 'none', bumps: 0 });
    }
  }
  const other = world.riders[(7 * n + 4) % world.riders.length];
  other.trick = n % 2 ? 'errs' : 'sleeps';
  // It goes last, so that it can be seen.
  other.wait = 3.1 + (n % 2 ? 0.8 : 1.6);
}

/** How long it takes to climb up. */
export const CLIMB = 0.62;
const ERRS = 1.5;

/** How far a rider has come, in cells. */
export function farOf({ age, trick }: Rider) {
  'worklet';
  const riding = Math.max(0, age - CLIMB - 0.12);
  if (trick === 'sleeps') return 2.6 * riding * riding + 1.5 * riding; // it has to catch up
  if (trick !== 'errs') return 0.9 * riding * riding + 0.5 * riding;
  const right = Math.max(0, riding - ERRS);
  return riding < ERRS ? -1.1 * Math.sin((Math.PI * riding) / ERRS) : 1.2 * right * right + 1.6 * right;
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  const { cells, beams, riders, still, places, events } = world;
  world.time += dt;
  world.idle += dt;
  world.tapped.ago += dt;
  let moves = false;
  if (still) world.picture.at = world.empty ? 1 : 0;
  else if (world.empty && (world.picture.at !== 1 || world.picture.speed) && swing(world.picture, 1, dt, 9, 0.5)) moves = true;
  for (const { size, tilt, bent } of cells) {
    const aim = bent ? TILT : 0;
    if (still) tilt.at = aim;
    if ((size.at !== 1 || size.speed) && swing(size, 1, dt, 25, 0.46)) moves = true;
    if (tilt.at !== aim && swing(tilt, aim, dt, 15, 0.4)) moves = true;
  }
  for (let n = 0; n < beams.length; n++) {
    const beam = beams[n];
    if (still) beam.lean.at = beam.aim;
    if (beam.lean.at !== beam.aim || beam.lean.speed) {
      const before = beam.lean.speed;
      if (swing(beam.lean, beam.aim, dt, 7.9, 0.24)) moves = true;
      if (before * beam.lean.speed < 0 && Math.abs(beam.lean.at - beam.aim) > 2.4) events.push({ what: 'creak', n });
    }
    const level = beam.full && beam.lean.at === 0;
    if (level && !beam.level) events.push({ what: 'level', n });
    beam.level = level;
  }
  if (moves) world.idle = 0;
  if (!riders.length) return;
  world.idle = 0;
  let out = true;
  for (const rider of riders) {
    if (rider.wait > 0) {
      rider.wait -= dt;
      if (rider.wait <= 0) events.push({ what: 'hop', n: rider.one });
    } else rider.age += dt;
    const far = farOf(rider);
    if (rider.wait > 0 || far < places.side + 2) out = false;
    // A nought is no good wheel: it bumps twice in each turn.
    const bumps = Math.floor(Math.abs(far) / (Math.PI * NOUGHT.rx));
    if (bumps !== rider.bumps && far < places.side) events.push({ what: 'bump', n: rider.one });
    rider.bumps = bumps;
  }
  if (!out) return;
  world.riders = [];
  world.empty = true;
  events.push({ what: 'gone', n: 0 });
}

export function resting({ idle, riders, hand }: World) {
  'worklet';
  return !riders.length && !hand && idle > 0.2;
}
