import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { EMPTY, FULL, PIN, squareAt } from './clues';
import { type Places, reachOf } from './places';
import { FRIEZE } from './sheet';
import type { Lodger } from './village';

// The board in squares: 0, 0 is the upper left corner of what is filled in; the clues lie above and to the left of it.

export type Square = {
  is: number;
  /** 0 sits, 1 is still in the air. */
  height: number;
  speed: number;
  /** Teeth of a zip come from both sides in turn. */
  turn: number;
  /** Pushed aside by a neighbour that comes in. */
  x: number;
  y: number;
  vx: number;
  vy: number;
};

export type BoardEvent =
  /** `n` is how many were there before in this stroke, or of the lines that are met. */
  | { what: 'click' | 'out' | 'pin' | 'met' | 'snail' | 'melt' | 'splash' | 'hop' | 'home' | 'greet'; n: number }
  /** What a hand has done. */
  | { what: 'stroke'; is: number; squares: number[] };

type Hand = {
  id: number;
  x: number;
  y: number;
  column: number;
  row: number;
  /** What the stroke makes of the squares that are `from`. */
  is: number;
  from: number;
  across: boolean;
  locked: boolean;
  /** It was drawn back to where it began: now it may begin in another row. */
  back: boolean;
  moved: boolean;
  squares: number[];
  was: number;
  /** It pulls the long picture. */
  pulls: boolean;
};

/** What a board brings; the rest of its world is the same for all. */
export type Setup = {
  side: number;
  clues: readonly (readonly number[])[];
  goal: readonly boolean[];
  cells: readonly number[];
  snails: readonly number[];
  /** Only one of the snails is there at a time. */
  wanders?: boolean;
  lodgers: readonly Lodger[];
  home: { x: number; swims: boolean };
  done: boolean;
};

export type World = Omit<Setup, 'cells' | 'done'> & {
  places: Places;
  still: boolean;
  squares: Square[];
  hand?: Hand;
  /** Seconds since the last square was right; before, it is less than nothing. */
  done: number;
  /** Someone can't wait for the end. */
  hurries: boolean;
  /** How much of each clue is left to do, rows first: 1 is fresh, 0 pale. */
  fresh: number[];
  /** What each clue is on its way to. */
  met: boolean[];
  /** How far each snail has crept away. */
  crept: number[];
  /** The line that a hint means, or the one that is best to begin with; -1 is none. */
  lit: number;
  glow: number;
  /** Seconds since each lodger began to hop; before, it waits for its turn. From `HOP` on it stands. */
  hops: number[];
  /** What the left edge of the screen shows of the long picture, and how far it was pulled since. */
  view: number;
  pulled: number;
  time: number;
  /** Seconds without a hand: then the waves come to rest. */
  idle: number;
  events: BoardEvent[];
};

/** In seconds: when the corners run, when it leaves the board, when it has arrived, and when it has found its place. */
export const HOURS = { melt: 0.35, run: 1.5, lift: 2.1, land: 3.5, home: 7.2 };
const HOPS = 9;

/** How far each part of the end has come, from 0 to 1. */
export function endOf({ done }: Pick<World, 'done'>) {
  'worklet';
  return {
    melt: smoothstep(HOURS.melt, HOURS.run, done),
    lift: smoothstep(HOURS.lift, HOURS.land, done),
    sail: smoothstep(HOURS.land - 0.1, HOURS.home, done),
  };
}

/** What the left edge of the screen shows of the long picture. */
export function viewOf(world: World) {
  'worklet';
  const reach = reachOf(world.places);
  const most = FRIEZE.width - reach;
  const home = clamp(world.home.x - 0.45 * reach, 0, most);
  return clamp(lerp(world.view, home, endOf(world).sail) + world.pulled, 0, most);
}

/** In the end one steps closer; `around` is what stays where it is on the screen. */
export function closerOf(world: World) {
  'worklet';
  const most = FRIEZE.width - reachOf(world.places);
  return { larger: 1 + 0.5 * endOf(world).sail, around: (world.places.width * viewOf(world)) / most };
}

const CALM_AFTER = 14;
/** Seconds that a hop takes. */
export const HOP = 0.5;

export function newWorld(setup: Setup, places: Places, still: boolean): World {
  const { cells, done, ...board } = setup;
  const square = (is: number): Square => ({ is, height: 0, speed: 0, turn: 0, x: 0, y: 0, vx: 0, vy: 0 });
  const reach = reachOf(places);
  const world: World = {
    ...board,
    places,
    still,
    squares: cells.map(square),
    done: done ? HOURS.home : -1,
    hurries: false,
    fresh: [],
    met: [],
    crept: [],
    lit: -1,
    glow: 0,
    hops: board.lodgers.map(() => HOP),
    // The newest are in sight, and room for the next one.
    view: clamp(setup.home.x - 0.3 * reach, 0, FRIEZE.width - reach),
    pulled: 0,
    time: 4,
    idle: 0,
    events: [],
  };
  world.met = board.clues.map((_, line) => isMet(world, line));
  world.fresh = world.met.map((met) => (met ? 0 : 1));
  world.crept = board.snails.map((_, n) => Number(!isAsleep(world, n)));
  return world;
}

/** Whether so many squares lie together as the numbers of a line say. */
function isMet({ side, squares, clues }: World, line: number) {
  'worklet';
  const clue = clues[line];
  let [run, at] = [0, 0];
  for (let n = 0; n <= side; n++) {
    if (n < side && squares[squareAt(side, line, n)].is === FULL) run++;
    else if (run) {
      if (clue[at++] !== run) return false;
      run = 0;
    }
  }
  return at === clue.length || (at === 0 && clue[0] === 0);
}

function isRight({ side, squares, goal }: World, line: number) {
  'worklet';
  for (let n = 0; n < side; n++) {
    const square = squareAt(side, line, n);
    if ((squares[square].is === FULL) !== goal[square]) return false;
  }
  return true;
}

/** Whether the nth snail lies on her numbers: as long as her line is not right, and nobody before her is awake. */
function isAsleep(world: World, n: number) {
  'worklet';
  const { snails, wanders } = world;
  for (let before = 0; wanders && before < n; before++) if (!isRight(world, snails[before])) return false;
  return !isRight(world, snails[n]);
}

function lookAgain(world: World, line: number) {
  'worklet';
  const met = isMet(world, line);
  if (met === world.met[line]) return;
  world.met[line] = met;
  if (!met) return;
  let count = 0;
  for (const one of world.met) if (one) count++;
  world.events.push({ what: 'met', n: count });
}

/** How strongly a neighbour is pushed, and how high a square comes from. */
const PUSH = 2.6;

function set(world: World, column: number, row: number, is: number, across: boolean, n: number) {
  'worklet';
  const { side, squares, events } = world;
  const square = squares[row * side + column];
  square.is = is;
  events.push({ what: is === FULL ? 'click' : is === PIN ? 'pin' : 'out', n });
  if (is !== EMPTY && !world.still) {
    square.height = 1;
    square.speed = -4;
    square.turn = (n % 2 ? 1 : -1) * 0.24;
    // Who sits already makes room, and comes back.
    for (const s of [-1, 1]) {
      const [c, r] = across ? [column + s, row] : [column, row + s];
      const beside = c >= 0 && r >= 0 && c < side && r < side ? squares[r * side + c] : undefined;
      if (beside?.is !== FULL) continue;
      if (across) beside.vx += PUSH * s;
      else beside.vy += PUSH * s;
    }
  }
  lookAgain(world, row);
  lookAgain(world, side + column);
}

/** The last square sits: the corners melt, and it sets out. */
function finishIfRight(world: World) {
  'worklet';
  if (world.done >= 0) return false;
  for (let row = 0; row < world.side; row++) if (!isRight(world, row)) return false;
  world.done = 0;
  world.view = viewOf(world);
  world.pulled = 0;
  world.lit = -1;
  world.events.push({ what: 'melt', n: 0 });
  return true;
}

function tellStroke(world: World) {
  'worklet';
  const { hand } = world;
  if (hand?.squares.length) world.events.push({ what: 'stroke', is: hand.is, squares: hand.squares });
  world.hand = undefined;
}

/** A hand makes something of a square, if it is one of those that its stroke changes. */
function stroke(world: World, hand: Hand, column: number, row: number) {
  'worklet';
  const square = row * world.side + column;
  if (world.done >= 0 || world.squares[square].is !== hand.from) return;
  set(world, column, row, hand.is, hand.across, hand.squares.length);
  hand.squares.push(square);
  if (finishIfRight(world)) tellStroke(world);
}

/** The stroke goes only as far as the finger: what was drawn beyond it is taken back. */
function drawBack(world: World, hand: Hand, last: number) {
  'worklet';
  const { side } = world;
  const begin = hand.across ? hand.column : hand.row;
  const kept: number[] = [];
  for (const square of hand.squares) {
    const [column, row] = [square % side, Math.floor(square / side)];
    const at = (hand.across ? column : row) - begin;
    if (at * (last - begin) >= 0 && Math.abs(at) <= Math.abs(last - begin)) kept.push(square);
    else set(world, column, row, hand.from, hand.across, kept.length);
  }
  hand.squares = kept;
}

/** A square so small is hidden by the finger, and is shown above it. */
export const SMALL = 26;
/** A thumb comes down a little lower than it seems to whoever looks. */
const LOWER = 3;
const lowerOf = ({ cell }: Places) => {
  'worklet';
  return cell < SMALL ? LOWER : 0;
};

export function touchBoard(world: World, id: number, px: number, py: number) {
  'worklet';
  world.idle = 0;
  if (world.hand) return;
  const { side, squares, places } = world;
  const [x, y] = [(px - places.x) / places.cell, (py - lowerOf(places) - places.y) / places.cell];
  const hand: Hand = {
    id,
    x: px,
    y: py,
    column: -1,
    row: -1,
    is: FULL,
    from: EMPTY,
    across: true,
    locked: false,
    back: false,
    moved: false,
    squares: [],
    was: EMPTY,
    pulls: true,
  };
  if (world.done >= 0) {
    if (world.done < HOURS.home) world.hurries = true;
    else world.hand = hand;
    return;
  }
  if (py > places.frieze.y) {
    world.hand = hand;
    return;
  }
  // A finger at the rim means the square beside it.
  if (x < -0.3 || y < -0.3 || x > side + 0.3 || y > side + 0.3) return;
  const [column, row] = [clamp(Math.floor(x), 0, side - 1), clamp(Math.floor(y), 0, side - 1)];
  const { is } = squares[row * side + column];
  // A stroke takes along what it began on: pins from a pin. From a full square it clears.
  world.hand = {
    ...hand,
    x: clamp(x, 0, side - 0.01),
    y: clamp(y, 0, side - 0.01),
    column,
    row,
    is: is === EMPTY ? FULL : is === PIN ? PIN : EMPTY,
    from: is === FULL ? FULL : EMPTY,
    was: is,
    pulls: false,
  };
  if (is === EMPTY) stroke(world, world.hand, column, row);
}

/** The square that a finger is about, and how many lie together there. */
export function underFinger({ hand, side, squares }: World) {
  'worklet';
  if (!hand || hand.pulls) return;
  const column = hand.locked && hand.across ? clamp(Math.floor(hand.x), 0, side - 1) : hand.column;
  const row = hand.locked && !hand.across ? clamp(Math.floor(hand.y), 0, side - 1) : hand.row;
  const line = hand.across ? row : side + column;
  const at = hand.across ? column : row;
  let together = 0;
  for (let n = at; n >= 0 && squares[squareAt(side, line, n)].is === FULL; n--) together++;
  for (let n = at + 1; together && n < side && squares[squareAt(side, line, n)].is === FULL; n++) together++;
  return { column, row, together };
}

/** A stroke keeps to the row or column in which it began, however careless the hand is. */
export function moveOnBoard(world: World, id: number, px: number, py: number) {
  'worklet';
  const { hand, places, side } = world;
  if (hand?.id !== id) return;
  world.idle = 0;
  if (hand.pulls) {
    if (Math.abs(px - hand.x) < 6 && !hand.moved) return;
    hand.moved = true;
    const now = viewOf(world);
    // Beyond its end it does not go on.
    world.pulled += clamp(now + (hand.x - px) / (places.frieze.scale * closerOf(world).larger), 0, FRIEZE.width - reachOf(places)) - now;
    hand.x = px;
    return;
  }
  const [x, y] = [(px - places.x) / places.cell, (py - lowerOf(places) - places.y) / places.cell];
  const [dx, dy] = [Math.abs(x - hand.column - 0.5), Math.abs(y - hand.row - 0.5)];
  if (!hand.locked) {
    if (Math.max(dx, dy) < 0.62) return;
    const across = dx > dy;
    if (hand.back && across !== hand.across) {
      for (const square of hand.squares) set(world, square % side, Math.floor(square / side), hand.from, across, 0);
      hand.squares = [];
      hand.column = clamp(Math.floor(x), 0, side - 1);
      hand.row = clamp(Math.floor(y), 0, side - 1);
      hand.x = x;
      hand.y = y;
      stroke(world, hand, hand.column, hand.row);
      return;
    }
    hand.locked = true;
    hand.across = across;
  }
  if (!hand.moved && hand.is === EMPTY) stroke(world, hand, hand.column, hand.row);
  hand.moved = true;
  hand.x = x;
  hand.y = y;
  const begin = hand.across ? hand.column : hand.row;
  const last = clamp(Math.floor(hand.across ? x : y), 0, side - 1);
  drawBack(world, hand, last);
  const step = last > begin ? 1 : -1;
  for (let n = begin; world.hand; n += step) {
    stroke(world, hand, hand.across ? n : hand.column, hand.across ? hand.row : n);
    if (n === last) break;
  }
  if (last !== begin) hand.back = false;
  else if (!hand.back) {
    hand.back = true;
    hand.locked = false;
  }
}

/** Whoever is touched in the long picture hops. */
function greet(world: World, px: number) {
  'worklet';
  const { lodgers, hops, places, still } = world;
  const { larger, around } = closerOf(world);
  const x = viewOf(world) + (around + (px - around) / larger) / places.frieze.scale;
  let [nearest, least] = [-1, 34];
  for (let n = 0; n < lodgers.length; n++) {
    const far = Math.abs(lodgers[n].x - x);
    if (far >= least) continue;
    nearest = n;
    least = far;
  }
  if (nearest < 0) return;
  if (still) world.events.push({ what: 'greet', n: nearest });
  else hops[nearest] = 0;
}

/** Who only taps a full square turns it into a pin, and a pin into nothing. */
export function leaveBoard(world: World, id: number) {
  'worklet';
  const { hand } = world;
  if (hand?.id !== id) return;
  if (hand.pulls && !hand.moved) greet(world, hand.x);
  if (!hand.pulls && !hand.moved && hand.was !== EMPTY) {
    hand.from = hand.was;
    hand.is = hand.was === FULL ? PIN : EMPTY;
    stroke(world, hand, hand.column, hand.row);
  }
  tellStroke(world);
}

/** What was done without a finger on the board: a step back, a hint, a key. */
export function take(world: World, cells: readonly number[]) {
  'worklet';
  const { side, squares } = world;
  world.hand = undefined;
  world.idle = 0;
  let n = 0;
  for (let square = 0; square < cells.length; square++) {
    if (squares[square].is !== cells[square]) set(world, square % side, Math.floor(square / side), cells[square], true, n++);
  }
  finishIfRight(world);
}

/** Lights the line that a hint means. */
export function light(world: World, line: number) {
  'worklet';
  if (world.lit !== line) world.glow = 0;
  world.lit = line;
  world.idle = 0;
}

function stepEnd(world: World, dt: number) {
  'worklet';
  const { done: before, events, home, still } = world;
  if (before < 0 || before >= HOURS.home) return;
  world.idle = 0;
  const hops = Math.floor(HOPS * endOf(world).sail);
  world.done = before + dt * (world.hurries ? 3 : 1);
  // Without motion it is there at once, after it has melted.
  if (still && world.done > HOURS.lift) world.done = HOURS.home;
  if (before < HOURS.land && world.done >= HOURS.land) events.push({ what: home.swims ? 'splash' : 'hop', n: 0 });
  const hopped = Math.floor(HOPS * endOf(world).sail);
  if (!home.swims && !still && hopped > hops && hopped < HOPS) events.push({ what: 'hop', n: hopped });
  if (world.done < HOURS.home) return;
  events.push({ what: 'home', n: 0 });
  // All are pleased, the nearest ones first.
  if (!still) for (let n = 0; n < world.hops.length; n++) world.hops[n] = -0.25 - Math.abs(world.lodgers[n].x - home.x) / 500;
}

function stepHops({ hops, events }: World, dt: number) {
  'worklet';
  for (let n = 0; n < hops.length; n++) {
    if (hops[n] >= HOP) continue;
    if (hops[n] <= 0 && hops[n] + dt > 0) events.push({ what: 'greet', n });
    hops[n] += dt;
  }
}

function stepSquare(square: Square, dt: number) {
  'worklet';
  if (square.height !== 0 || square.speed !== 0) {
    // It falls, clicks, and bounces once.
    square.speed -= 95 * dt;
    square.height += square.speed * dt;
    if (square.height <= 0) {
      square.height = 0;
      square.speed = square.speed < -5 ? -0.24 * square.speed : 0;
    }
    if (square.height <= 0.5) square.turn *= 0.72 ** (60 * dt);
  } else if (square.turn) square.turn = Math.abs(square.turn) < 0.01 ? 0 : square.turn * 0.72 ** (60 * dt);
  if (!square.x && !square.y && !square.vx && !square.vy) return;
  square.vx += (-900 * square.x - 26 * square.vx) * dt;
  square.vy += (-900 * square.y - 26 * square.vy) * dt;
  square.x += square.vx * dt;
  square.y += square.vy * dt;
  if (Math.abs(square.x) + Math.abs(square.y) + 0.02 * (Math.abs(square.vx) + Math.abs(square.vy)) >= 0.002) return;
  square.x = 0;
  square.y = 0;
  square.vx = 0;
  square.vy = 0;
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  const { met, fresh, snails, crept, squares, still } = world;
  world.idle += dt;
  // Waves lose heart when nobody is there.
  if (!still) world.time += dt * (1 - smoothstep(CALM_AFTER - 5, CALM_AFTER, world.idle));
  if (world.lit >= 0) world.glow += dt;
  stepEnd(world, dt);
  stepHops(world, dt);
  for (let n = 0; n < fresh.length; n++) fresh[n] = clamp(fresh[n] + (met[n] ? -3 : 3) * dt, 0, 1);
  for (let n = 0; n < snails.length; n++) {
    const there = isAsleep(world, n);
    if (!there && crept[n] === 0) world.events.push({ what: 'snail', n });
    crept[n] = still ? Number(!there) : clamp(crept[n] + ((there ? -1 : 1) * dt) / 2.4, 0, 1);
  }
  // In halves, for springs on a slow phone.
  const steps = Math.max(1, Math.ceil(dt * 70));
  for (const square of squares) for (let n = 0; n < steps; n++) stepSquare(square, dt / steps);
}

export function resting(world: World) {
  'worklet';
  return world.idle > CALM_AFTER || (world.still && world.idle > 1 && (world.done < 0 || world.done >= HOURS.home));
}

/** Two looks, so that a full row is no print. */
export const lookOf = (n: number) => {
  'worklet';
  return hash01(n) > 0.5 ? 1 : 0;
};
