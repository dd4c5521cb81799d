import { approach } from '@/kit/numbers/motion';
import { clamp, hash01, lerp, rand, smoothstep } from '@/kit/numbers/random';
import type { Wet } from '../../shared/jet/film';
import { cut } from '../../shared/jet/grime';
import { packGrime, unpackGrime } from '../../shared/jet/keep';
import { newRunoff, pour, type Runoff, stepRunoff } from '../../shared/jet/runoff';
import { newSpray, type Spray, splash, stepSpray } from '../../shared/jet/spray';
import { maybeShimmers, shimmerAfter } from '../../shared/rest/shimmer';
import { type Coat, type Kind, look, newCoat, rub } from '../../shared/wiping/coat';
import { type Bead, newBeads, pushBeads, stepBeads } from './beads';
import { type CarKind, carAt } from './cars';
import type { Place } from './room';
import { type Shape, shapeOf, steepAt } from './shape';
import { CAR } from './shipped';
import { fling, lather, newSuds, packSuds, push, rinse, type Suds, snowOn, stepSuds, unpackSuds } from './suds';
import { dragFloor, letGo, newTurn, stepTurn, type Turn, turning } from './turn';

/** What lies on the paint: mud, dust or wax, and how far the mud is soaked. */
export const MUD = 0;
export const DUST = 1;
export const SOAKED = 2;
const KINDS: readonly Kind[] = [MUD, DUST, SOAKED];

const CELL = 4;
const POOL = 10;
const HOSE = 21;
const SPONGE = 27;
const CLOTH = 30;
/** A bare finger writes in the foam. */
const FINGER = 11;
/** The hand's thing works so far above the finger, where it can be seen. */
const ABOVE = { foam: 40, sponge: 14, hose: 40, cloth: 14, finger: 0 };
/** Foam soaks mud half, a sponge the rest of the way. */
const DAMP = 150;
const WAX = 210;

export type Tool = keyof typeof ABOVE;
/** What a side asks for. Its tool then comes by itself; any other may be taken as well. */
export type Task = 'foam' | 'sponge' | 'hose' | 'cloth' | 'shines';
const TASKS: readonly Task[] = ['foam', 'sponge', 'hose', 'cloth', 'shines'];

/** One of the four sides. */
export type Side = {
  n: number;
  shape: Shape;
  coat: Coat;
  /** 1 for each cell of the coat that lies on the car. */
  on: Uint8Array;
  runoff: Runoff;
  task: Task;
  /** As it is kept, empty while nobody has touched it: only the side that is worked on is packed anew. */
  packed: string;
  /** Shares of the side: muddy, dusty, without any foam, and not yet rubbed. Some rows are counted in each frame. */
  left: { mud: number; dust: number; dry: number; raw: number };
  count: { row: number; all: number; mud: number; dust: number; dry: number; raw: number };
  /** The rest runs off by itself; then wax is laid on. */
  follows?: 'clean' | 'wax';
  /** Frames in which nothing more had to go. */
  steady: number;
  /** Which quarter of its rows goes on next. */
  sweep: number;
  beads: Bead[];
  /** How much it shines, from 0 to 1. */
  shine: number;
};

/** A runnel of clean water that draws its own way through soaked mud. */
type Runner = { x: number; y: number; half: number; pace: number; bend: number };

export type Kept = { round: number; side: number; tool: Tool; sides: { task: Task; coat: string }[]; suds: string };
export const FIRST: Kept = { round: 0, side: 0, tool: 'foam', sides: [], suds: '' };

export type CarEvent =
  | { what: 'work'; tool: Tool; pace: number; tears: number }
  | { what: 'take'; tool: Tool }
  | { what: 'task'; task: Task; sides: number }
  | { what: 'turn'; pace: number }
  | { what: 'side'; task: Task }
  | { what: 'stands' | 'joined' | 'blink' | 'drives' | 'gone' }
  | { what: 'kept'; kept: Partial<Kept> };

export type World = {
  kind: CarKind;
  place: Place;
  still: boolean;
  sides: Side[];
  side: Side;
  suds: Suds;
  spray: Spray;
  runners: Runner[];
  tool: Tool;
  /** The tool has come by itself, and the hand has not used it yet. */
  given: boolean;
  /** Seconds for which the gate still snows foam, or rinses. */
  gate: number;
  turn: Turn;
  /** The finger that works, in the car's own points, and the one that turns the floor, in the window's. */
  hand?: { id: number; x: number; y: number };
  floor?: { id: number; x: number; moved: number };
  at: { x: number; y: number };
  /** How much of the tool can be seen, and how strong its jet is. */
  held: number;
  jet: number;
  tears: number;
  tilt: { x: number; y: number };
  /** Where the light is mirrored: it follows the hand, or the phone. */
  sway: { x: number; y: number };
  /** Seconds since it drove in, and since it says thanks. */
  came: number;
  thanks: number;
  time: number;
  idle: number;
  untold: number;
  unkept: number;
  stale: boolean;
  seed: number;
  wet?: Wet;
  events: CarEvent[];
};

/** Seconds of thanks: the lamps blink, it drives out, and is gone. */
export const BLINKS = 1.9;
export const LEAVES = 4.4;
export const GONE = 6.2;
const ARRIVES = 1.1;
/** So long the last side is looked at. */
const LOOKED_AT = 2.6;
const KEEP_EVERY = 4;
/** Seconds in which the gate goes over a side. */
const PASSES = 2.6;

const shiningOf = (sides: readonly Side[]) => {
  'worklet';
  let shining = 0;
  for (const { task } of sides) if (task === 'shines') shining++;
  return shining;
};

/**
 * Once a side shines, the gate wakes up: it snows foam on the next ones. Once two do, it rinses as well, and on the last one its foam is
 * so strong that no sponge is needed: each side asks for one thing less.
 */
const gateFor = (side: Side, sides: readonly Side[]) => {
  'worklet';
  const shining = shiningOf(sides);
  return (side.task === 'foam' && shining > 0) || (side.task === 'hose' && shining > 1) ? PASSES : 0;
};

const soaksTo = (sides: readonly Side[]) => {
  'worklet';
  return shiningOf(sides) > 2 ? 255 : DAMP;
};

/** How far down the car the gate has come. */
export const gateLine = ({ gate }: World) => {
  'worklet';
  return lerp(CAR.floor + 10, 60, gate / PASSES);
};
const TELL_EVERY = 0.09;

/** What happens so much in a sixtieth of a second, in another time. */
function per(share: number, dt: number) {
  'worklet';
  return 1 - (1 - share) ** (60 * dt);
}

/** Blots of a size, each somewhere in its own square: how near the next one is at a place, up to 1 in its middle. */
function blots(size: number, seed: number) {
  const [cols, rows] = [Math.ceil(CAR.width / size) + 2, Math.ceil(CAR.height / size) + 2];
  const all = Float32Array.from({ length: 3 * cols * rows }, (_, n) => {
    const [at, kind] = [Math.floor(n / 3), n % 3];
    const chance = hash01(seed + at + 0.37 * kind);
    if (kind === 2) return size * (0.35 + 0.4 * chance);
    return size * ((kind ? Math.floor(at / cols) : at % cols) - 1 + chance);
  });
  return (x: number, y: number) => {
    const first = 3 * (Math.floor(y / size) * cols + Math.floor(x / size));
    let most = 0;
    for (let row = 0; row < 3; row++) {
      for (let at = first + 3 * row * cols; at < first + 3 * row * cols + 9; at += 3) {
        const [dx, dy] = [all[at] - x, all[at + 1] - y];
        most = Math.max(most, 1 - Math.sqrt(dx * dx + dy * dy) / all[at + 2]);
      }
    }
    return most;
  };
}

/** Mud has splashed up from the wheels: how much, for each cell on the car. */
function soil(coat: Coat, on: Uint8Array, mud: number, mirrored: boolean) {
  const [large, middle, small] = [blots(46, 1), blots(21, 500), blots(11, 900)];
  for (let n = 0; n < on.length; n++) {
    if (!on[n]) continue;
    const [right, y] = [((n % coat.cols) + 0.5) * coat.cell, (Math.floor(n / coat.cols) + 0.5) * coat.cell];
    const x = mirrored ? CAR.width - right : right;
    // Towards the front the car comes nearer, and its foot lies lower.
    const low = (y - 176 - 0.18 * x) / 60;
    const much = clamp(low, -0.75, 0.6) + 0.62 * large(x, y) + 0.5 * middle(x, y) + 0.3 * small(x, y) - 0.86 + mud;
    coat.cells[4 * n + MUD] = 255 * clamp(0.5 + 1.1 * (much - 0.42), 0, 1);
  }
}

/** The other side of the car has the same mud, mirrored: who could see both at once? */
function mirrorSoil({ cols, rows, cells }: Coat, from: Coat) {
  for (let row = 0; row < rows; row++) {
    for (let col = 0; col < cols; col++) cells[4 * (row * cols + col) + MUD] = from.cells[4 * (row * cols + cols - 1 - col) + MUD];
  }
}

function newSide(n: number, kind: CarKind, kept: Kept['sides'][number] | undefined, twin?: Side): Side {
  const { width, height } = CAR;
  const mirrored = n % 2 === 1;
  const shape = shapeOf(n < 2 ? 'front' : 'back', mirrored);
  const coat = newCoat(width, height, Math.round(width / CELL), [0, 255, 0]);
  const on = new Uint8Array(coat.cols * coat.rows);
  for (let at = 0; at < on.length; at++) {
    on[at] = steepAt(shape, ((at % coat.cols) + 0.5) * coat.cell, (Math.floor(at / coat.cols) + 0.5) * coat.cell) === 255 ? 0 : 1;
  }
  const known = kept !== undefined && TASKS.includes(kept.task) && unpackGrime(coat, kept.coat, KINDS);
  if (!known) {
    if (twin) mirrorSoil(coat, twin.coat);
    else soil(coat, on, kind.mud, mirrored);
    for (const line of n < 2 ? kind.written : []) {
      for (let p = 1; p < line.length; p++) {
        const [[x1, y1], [x2, y2]] = [line[p - 1], line[p]];
        const way = mirrored ? { x1: width - x1, y1, x2: width - x2, y2 } : { x1, y1, x2, y2 };
        cut(coat, DUST, way, 3, 1);
      }
    }
  }
  const task = known ? kept.task : 'foam';
  return {
    n,
    shape,
    coat,
    on,
    runoff: newRunoff(width, height, POOL, (x, y) => (steepAt(shape, x, y) === 255 ? -1 : 1 - steepAt(shape, x, y) / 300)),
    task,
    packed: known ? kept.coat : '',
    left: { mud: 1, dust: 1, dry: 1, raw: 1 },
    count: { row: 0, all: 0, mud: 0, dust: 0, dry: 0, raw: 0 },
    follows: undefined,
    steady: 0,
    sweep: 0,
    beads: task === 'shines' ? newBeads(shape) : [],
    shine: task === 'shines' ? 1 : 0,
  };
}

export function newWorld(kept: Kept, place: Place): World {
  const kind = carAt(kept.round);
  const fresh = kept.sides.length === 0;
  const [front, back] = [0, 2].map((n) => newSide(n, kind, kept.sides[n]));
  const sides = [
    front,
    newSide(1, kind, kept.sides[1], fresh ? front : undefined),
    back,
    newSide(3, kind, kept.sides[3], fresh ? back : undefined),
  ];
  const n = sides[kept.side] ? kept.side : 0;
  const suds = newSuds();
  const done = sides.every(({ task }) => task === 'shines');
  if (kept.suds) unpackSuds(suds, kept.suds);
  else if (kind.snow && kept.sides.length === 0) snowOn(suds, sides[0].shape);
  return {
    kind,
    place,
    still: place.still,
    sides,
    side: sides[n],
    suds,
    spray: newSpray(),
    runners: [],
    tool: kept.sides.length === 0 && kind.snow ? 'finger' : kept.tool in ABOVE ? kept.tool : 'foam',
    given: true,
    gate: gateFor(sides[n], sides),
    turn: newTurn(n),
    hand: undefined,
    floor: undefined,
    at: { x: CAR.width / 2, y: CAR.height / 2 },
    held: 0,
    jet: 0,
    tears: 0,
    tilt: { x: 0, y: 0 },
    sway: { x: 0, y: 0 },
    came: kept.round === 0 || kept.sides.length > 0 || place.still ? ARRIVES : 0,
    thanks: done ? GONE : 0,
    time: 0,
    idle: 0,
    untold: 0,
    unkept: 0,
    stale: true,
    seed: 3,
    wet: undefined,
    events: [],
  };
}

/** How far it still has to drive in, from 1 to 0. */
export const arriving = ({ came }: World) => {
  'worklet';
  return (1 - clamp(came / ARRIVES, 0, 1)) ** 2;
};

export function keepCar(world: World) {
  'worklet';
  world.unkept = 0;
  const { side, sides, suds, tool } = world;
  side.packed = packGrime(side.coat, KINDS);
  const kept = sides.map(({ task, packed }) => ({ task, coat: packed }));
  world.events.push({ what: 'kept', kept: { side: side.n, tool, sides: kept, suds: packSuds(suds) } });
}

export function takeTool(world: World, tool: Tool) {
  'worklet';
  world.tool = tool;
  world.events.push({ what: 'take', tool });
}

/** Below this line, in the car's points, the hand is on the floor; and below the shelf's in the window's, among the tools. */
const FLOOR = CAR.floor + 38;
const WHEEL = 26;
const SHELF = 46;
const SHELVED: readonly Tool[] = ['foam', 'sponge', 'hose'];

/**
 * A finger works on the car, turns the floor, or takes a tool. In foam, whoever takes the one that they work with puts it back, and writes
 * with a bare hand.
 */
export function touchCar(world: World, id: number, x: number, y: number) {
  'worklet';
  const { place, side, hand, floor, tool, thanks, given, suds } = world;
  world.idle = 0;
  if (hand || floor || thanks > 0) return;
  const [u, v] = [(x - place.x) / place.scale, (y - place.y) / place.scale];
  if (y > place.tools[0].y - SHELF) {
    if (side.task === 'cloth' || side.task === 'shines') return;
    for (let n = 0; n < SHELVED.length; n++) {
      if (Math.abs(place.tools[n].x - x) >= 62) continue;
      const back = SHELVED[n] === tool && !given && suds.lumps.length > 0;
      takeTool(world, back ? 'finger' : SHELVED[n]);
    }
    return;
  }
  // Just below a wheel the hand still works on the wheel.
  const onWheel = v < FLOOR + WHEEL && steepAt(side.shape, u, v - ABOVE[tool]) !== 255;
  if (v > FLOOR && !onWheel) {
    world.floor = { id, x, moved: 0 };
    return;
  }
  world.hand = { id, x: u, y: v - ABOVE[tool] };
  world.at.x = world.hand.x;
  world.at.y = world.hand.y;
}

export function moveCar(world: World, id: number, x: number, y: number) {
  'worklet';
  const { place, hand, floor, tool } = world;
  if (floor?.id === id) {
    floor.moved += (x - floor.x) / place.scale;
    floor.x = x;
  }
  if (hand?.id !== id) return;
  hand.x = (x - place.x) / place.scale;
  hand.y = (y - place.y) / place.scale - ABOVE[tool];
}

/** The side that it has been turned to. What foam was left falls off. */
function enterSide(world: World) {
  'worklet';
  const { turn, sides, side, suds, spray } = world;
  const next = sides[((turn.side % 4) + 4) % 4];
  if (next === side) return;
  keepCar(world);
  fling(suds, turn.pace || 2, 1);
  spray.drops.length = 0;
  world.runners.length = 0;
  world.side = next;
  world.stale = true;
  world.tool = next.task === 'shines' ? 'finger' : next.task;
  world.given = true;
  world.gate = gateFor(next, sides);
  world.events.push({ what: 'side', task: next.task }, { what: 'take', tool: world.tool });
  keepCar(world);
}

export function leaveCar(world: World, id: number) {
  'worklet';
  if (world.floor?.id === id) {
    world.floor = undefined;
    letGo(world.turn);
    enterSide(world);
  }
  if (world.hand?.id !== id) return;
  world.hand = undefined;
  keepCar(world);
}

/** Without a finger: a quarter of a turn. */
export function turnCar(world: World) {
  'worklet';
  if (world.thanks > 0) return;
  world.turn.side++;
  enterSide(world);
}

/** For who can't see where mud lies: the side goes on to what it asks for next. */
export function helpCar(world: World) {
  'worklet';
  const { side } = world;
  world.idle = 0;
  if (side.follows || side.task === 'shines') return;
  world.gate = 0;
  side.follows = 'clean';
}

function spongeOver(world: World, x1: number, y1: number, long: number) {
  'worklet';
  const { side, suds, at } = world;
  const { coat } = side;
  const way = { x1, y1, x2: at.x, y2: at.y };
  if (long < 0.2) return;
  // Without foam it only smears.
  const wet = look(coat, Math.floor(at.x / coat.cell), Math.floor(at.y / coat.cell), SOAKED) / 255;
  const taken = cut(coat, MUD, way, SPONGE, clamp(0.004 * long * (0.2 + wet), 0, 0.2));
  rub(coat, SOAKED, way, SPONGE, 255, 1 - Math.exp(-0.03 * long * (0.4 + wet)));
  push(suds, way, SPONGE - 6, clamp(taken * 0.004, 0, 0.05));
  world.tears = clamp(taken / 12, 0, 1);
  world.stale = true;
}

function hoseOver(world: World, x1: number, y1: number, dt: number) {
  'worklet';
  const { side, suds, at, runners, spray, still } = world;
  const { coat, runoff, shape } = side;
  const way = { x1, y1, x2: at.x, y2: at.y };
  const soaked = look(coat, Math.floor(at.x / coat.cell), Math.floor(at.y / coat.cell), SOAKED) / 255;
  const taken = cut(coat, MUD, way, HOSE, per(lerp(0.035, 0.4, soaked * soaked), dt));
  cut(coat, DUST, way, HOSE + 5, per(0.35, dt));
  rinse(suds, at.x, at.y, HOSE, dt);
  const meets = steepAt(shape, at.x, at.y) !== 255;
  if (meets) {
    for (const aside of [-10, 10]) pour(runoff, at.x + aside, at.y + 6, 5 * dt, 0.05 * taken);
    if (runners.length < 14 && rand(world) < 11 * dt) {
      runners.push({
        x: at.x + 34 * (rand(world) - 0.5),
        y: at.y + 8,
        half: 2.2 + 3.4 * rand(world),
        pace: 90 + 130 * rand(world),
        bend: rand(world),
      });
    }
  }
  world.tears = lerp(world.tears, clamp(taken / 8, 0, 1), per(0.3, dt));
  if (meets && !still) splash(spray, at.x, at.y, HOSE * 0.7, dt, 0);
  world.stale = true;
}

function run({ runners, side: { coat, shape, runoff } }: World, dt: number) {
  'worklet';
  let kept = 0;
  for (const runner of runners) {
    const { x, y, half, bend } = runner;
    const holds = look(coat, Math.floor(x / coat.cell), Math.floor((y + 5) / coat.cell), MUD) / 255;
    // Mud holds it up; it goes around the thickest.
    runner.y += runner.pace * (1 - 0.72 * holds) * dt;
    runner.x += 26 * Math.sin(0.09 * y + 6.28 * bend) * dt;
    const way = { x1: x, y1: y, x2: runner.x, y2: runner.y };
    cut(coat, MUD, way, half, per(0.5, dt));
    cut(coat, DUST, way, half + 1.5, per(0.5, dt));
    pour(runoff, runner.x, runner.y, 0.5 * dt, 0.35 * holds * dt);
    runner.half -= 0.5 * dt;
    if (runner.half > 1.2 && steepAt(shape, runner.x, runner.y) !== 255) runners[kept++] = runner;
  }
  runners.length = kept;
}

const SNOW_LEFT = 40;
const HOSED = 25;

/** Rows that are counted in a frame. */
const ROWS = 10;

/** How much is left of each kind, a few rows at a time. */
function survey({ coat, on, count, left }: Side) {
  'worklet';
  const { cols, rows, cells } = coat;
  const to = Math.min(rows, count.row + ROWS);
  for (let n = count.row * cols; n < to * cols; n++) {
    if (!on[n]) continue;
    const [mud, soaked] = [cells[4 * n], cells[4 * n + SOAKED]];
    count.all++;
    count.mud += mud;
    count.dust += cells[4 * n + DUST];
    if (soaked < 70) count.dry++;
    if (soaked < 200) count.raw++;
  }
  count.row = to;
  if (to < rows) return;
  left.mud = count.mud / (255 * count.all);
  left.dust = count.dust / (255 * count.all);
  left.dry = count.dry / count.all;
  left.raw = count.raw / count.all;
  count.row = count.all = count.mud = count.dust = count.dry = count.raw = 0;
}

/** So little of mud and dust, and of wax, runs off or shines by itself. */
const CLEAN = 0.055;
const RUBBED = 0.2 * (WAX / 255);

/** Brings a kind nearer to an amount on all of the side, a quarter of its rows in each frame. Says whether it is there. */
function settleSide({ coat, on, sweep }: Side, kind: Kind, amount: number, dt: number) {
  'worklet';
  const { cols, rows, cells } = coat;
  const most = Math.ceil(1300 * dt);
  let there = true;
  for (let row = sweep; row < rows; row += 4) {
    for (let n = row * cols; n < (row + 1) * cols; n++) {
      const at = 4 * n + kind;
      const off = (on[n] ? amount : 0) - cells[at];
      if (off === 0) continue;
      cells[at] += clamp(off, -most, most);
      there = false;
    }
  }
  return there;
}

function go(world: World, task: Task) {
  'worklet';
  const { side, sides } = world;
  side.task = task;
  world.events.push({ what: 'task', task, sides: shiningOf(sides) });
  takeTool(world, task === 'shines' ? 'finger' : task);
  world.given = true;
  world.gate = gateFor(side, sides);
  if (task === 'shines') side.beads = newBeads(side.shape);
  keepCar(world);
}

/** The side asks for the next tool once the hand has left it; what little is left then follows by itself. */
function follow(world: World, dt: number) {
  'worklet';
  const { side, suds, hand } = world;
  const { task, left } = side;
  survey(side);
  if (side.follows) {
    world.stale = true;
    side.sweep = (side.sweep + 1) % 4;
    if (side.follows === 'clean') {
      const bare = [settleSide(side, MUD, 0, dt), settleSide(side, DUST, 0, dt), settleSide(side, SOAKED, 0, dt)];
      for (const lump of suds.lumps) lump.full *= Math.exp(-5 * dt);
      side.steady = bare.includes(false) ? 0 : side.steady + 1;
      if (side.steady < 4) return;
      side.steady = 0;
      side.follows = task === 'cloth' ? undefined : 'wax';
      if (task === 'cloth') go(world, 'shines');
    } else {
      side.steady = settleSide(side, DUST, WAX, dt) ? side.steady + 1 : 0;
      if (side.steady < 4) return;
      side.steady = 0;
      side.follows = undefined;
      left.dust = 1;
      go(world, 'cloth');
    }
    return;
  }
  if (hand || task === 'shines' || world.gate > 0) return;
  // Enough snow is off.
  if (world.kind.snow && world.tool === 'finger' && task === 'foam' && suds.lumps.length < SNOW_LEFT) takeTool(world, 'foam');
  if (task === 'cloth') {
    if (left.dust < RUBBED) side.follows = 'clean';
  } else if (left.mud + left.dust < CLEAN) side.follows = 'clean';
  else if (task === 'foam' && left.dry < 0.3) go(world, left.raw < 0.36 ? 'hose' : 'sponge');
  // Whoever has hosed the foam off already goes on so.
  else if (task === 'sponge' && (left.raw < 0.36 || (world.tool === 'hose' && suds.lumps.length < HOSED))) go(world, 'hose');
}

/** All four sides shine: it turns its face to you, blinks, and drives out. */
function thank(world: World, dt: number) {
  'worklet';
  const { side, sides, turn, thanks } = world;
  if (thanks === 0) {
    for (const one of sides) if (one.task !== 'shines') return;
    if (world.hand || world.floor || side.shine < 0.97 || world.idle < LOOKED_AT) return;
    if (side.n > 1) {
      turn.side++;
      enterSide(world);
      world.idle = LOOKED_AT - 1.2;
      return;
    }
  }
  world.thanks = thanks + dt;
  const passes = (moment: number) => {
    'worklet';
    return thanks < moment && world.thanks >= moment;
  };
  if (passes(BLINKS)) world.events.push({ what: 'blink' });
  if (passes(LEAVES)) world.events.push({ what: 'drives' });
  if (passes(GONE)) world.events.push({ what: 'gone' });
}

/** Foam or water falls on all of the side, from the roof to the wheels. */
function passGate(world: World, dt: number) {
  'worklet';
  const { side, sides, suds, spray, still } = world;
  const { coat, shape, runoff, task } = side;
  const rinses = task === 'hose';
  world.gate = Math.max(0, world.gate - dt);
  world.stale = true;
  const y = gateLine(world);
  const way = { x1: 0, y1: y, x2: CAR.width, y2: y };
  if (rinses) {
    const taken = cut(coat, MUD, way, HOSE, per(0.4, dt));
    cut(coat, DUST, way, HOSE + 5, per(0.4, dt));
    for (let x = 20; x < CAR.width; x += 40) {
      rinse(suds, x, y, HOSE, dt);
      if (steepAt(shape, x, y) !== 255) pour(runoff, x, y + 6, 3 * dt, 0.005 * taken);
    }
    const x = CAR.width * rand(world);
    if (!still && steepAt(shape, x, y) !== 255) splash(spray, x, y, HOSE, dt, 0);
  } else {
    for (let n = 0; n < 3; n++) lather(suds, shape, CAR.width * rand(world), y - 20 * rand(world), dt);
    rub(coat, SOAKED, way, 30, soaksTo(sides), per(0.12, dt));
  }
  world.untold += dt;
  if (world.untold < TELL_EVERY) return;
  world.untold = 0;
  world.events.push({ what: 'work', tool: rinses ? 'hose' : 'foam', pace: 0, tears: 0 });
}

function work(world: World, x1: number, y1: number, dt: number) {
  'worklet';
  const { side, at, suds, tool } = world;
  const { coat, shape } = side;
  const way = { x1, y1, x2: at.x, y2: at.y };
  const long = Math.sqrt((at.x - x1) ** 2 + (at.y - y1) ** 2);
  world.given = false;
  if (tool === 'foam') {
    lather(suds, shape, at.x, at.y, dt);
    rub(coat, SOAKED, way, 30, soaksTo(world.sides), per(0.1, dt));
    world.stale = true;
  } else if (tool === 'sponge') spongeOver(world, x1, y1, long);
  else if (tool === 'cloth') {
    const taken = rub(coat, DUST, way, CLOTH, 0, 1 - Math.exp(-0.05 * long));
    world.tears = clamp(taken / 12, 0, 1);
    if (taken > 0) world.stale = true;
  } else if (tool === 'finger') {
    push(suds, way, FINGER, 0);
    pushBeads(side.beads, at.x, at.y, at.x - x1, at.y - y1);
  } else hoseOver(world, x1, y1, dt);
  world.untold += dt;
  if (world.untold < TELL_EVERY) return;
  world.untold = 0;
  world.events.push({ what: 'work', tool, pace: long / dt, tears: world.tears });
}

export function step(world: World, dt: number) {
  'worklet';
  const { side, at, hand, floor, suds, spray, tool, sway, turn, tilt } = world;
  const { shape, beads } = side;
  world.time += dt;
  world.came += dt;
  world.idle = hand || floor ? 0 : world.idle + dt;
  if (floor) {
    dragFloor(turn, floor.moved, dt);
    if (Math.abs(floor.moved) > 1) world.events.push({ what: 'turn', pace: Math.abs(turn.pace) });
    floor.moved = 0;
  }
  stepTurn(turn, dt);
  if (Math.abs(turn.pace) > 1.6) fling(suds, turn.pace, per(0.14, dt));
  const [x1, y1] = [at.x, at.y];
  world.held = clamp(world.held + (hand ? 10 : -5) * dt, 0, 1);
  if (hand) {
    const share = 1 - Math.exp(-(tool === 'sponge' ? 26 : 34) * dt);
    at.x = lerp(at.x, hand.x, share);
    at.y = lerp(at.y, hand.y, share);
  }
  world.jet = clamp(world.jet + (hand && (tool === 'foam' || tool === 'hose') ? 9 : -8) * dt, 0, 1);
  world.tears *= Math.exp(-6 * dt);
  if (hand && turning(turn) === 0) {
    work(world, x1, y1, dt);
    world.unkept += dt;
    if (world.unkept > KEEP_EVERY) keepCar(world);
  }
  if (world.gate > 0 && turning(turn) === 0) passGate(world, dt);
  if (world.runners.length) {
    run(world, dt);
    world.stale = true;
  }
  // The light wanders over the paint as the hand does.
  sway.x = approach(sway.x, tilt.x + (hand ? (at.x / CAR.width - 0.5) * 0.5 : 0), dt, 0.33);
  sway.y = approach(sway.y, tilt.y, dt, 0.33);
  stepSuds(suds, shape, CAR.floor - 6, dt);
  stepSpray(spray, dt);
  stepRunoff(side.runoff, dt);
  follow(world, dt);
  if (side.task === 'shines') {
    side.shine = approach(side.shine, 1, dt, 0.4);
    if (stepBeads(beads, shape, tilt.x, tilt.y, dt) > 0) world.events.push({ what: 'joined' });
  }
  thank(world, dt);
}

export function leanCar(world: World, x: number, y: number) {
  'worklet';
  world.tilt.x = x;
  world.tilt.y = y;
  world.idle = Math.min(world.idle, 2);
}

/** What is left shimmers after a while. */
export const glintOf = ({ side, idle, still }: World) => {
  'worklet';
  return side.task === 'hose' || side.task === 'cloth' ? smoothstep(0, 1, shimmerAfter(idle, still)) : 0;
};

/** Nothing moves, and no frame is needed until a finger comes. Foam on the car waits as it lies. */
export const resting = ({ hand, floor, held, side, runners, turn, spray, came, idle, thanks, sides, gate }: World) => {
  'worklet';
  if (
    hand ||
    floor ||
    gate > 0 ||
    held > 0 ||
    runners.length > 0 ||
    spray.drops.length > 0 ||
    turn.pace !== 0 ||
    side.follows ||
    came < ARRIVES
  )
    return false;
  if (thanks > 0) return thanks > GONE + 0.5;
  if (side.runoff.moving > 0 || maybeShimmers(idle)) return false;
  for (const one of sides) if (one.task !== 'shines') return true;
  return false;
};
