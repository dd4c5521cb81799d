import { type Colour, mix } from '@/kit/numbers/colour';
import { clamp, rand } from '@/kit/numbers/random';
import { outlineOf, paneOf, WIDE } from './panes';
import type { Place } from './room';
import { areaOf, clip, middleOf, type Shape } from './shapes';

/** A piece: its corners lie around its middle. */
export type Shard = {
  shape: Shape;
  /** For whoever draws it: see `inwardsOf`. */
  inwards: number[];
  x: number;
  y: number;
  area: number;
  /** Which of the world's colours it has. */
  ink: number;
  /** How it reflects the room, a little unlike its neighbours. */
  lean: number;
  cracked: boolean;
  /** Seconds until it lets go. */
  wait: number;
  vx: number;
  vy: number;
  turn: number;
  spin: number;
  /** Turned away from the eye: 0 is upright, a quarter turn is seen from its edge. */
  tilt: number;
  roll: number;
  /** Where on the plate it comes to lie: down the screen is nearer. */
  near: number;
  /** Some fly towards the eye: how much larger they get, for how long, and since when. */
  leap: number;
  flight: number;
  age: number;
};

/** `size` from 0 to 1 is for loudness and depth. */
export type GlassEvent =
  | { what: 'whoosh' | 'crack' | 'holds' | 'sings' | 'rubs' | 'cuts' | 'dice' | 'ring' | 'thud' | 'buzz'; size: number }
  /** Something has gone, or come: told in words, too. */
  | { what: 'fallen'; left: number }
  | { what: 'layer' | 'free' | 'breath' | 'warms' | 'melt' }
  | { what: 'heap'; round: number }
  | { what: 'new'; round: number }
  | { what: 'kept'; kept: Kept };

export type Hammer = {
  x: number;
  y: number;
  /** 0 at its place, 1 in the hand. */
  held: number;
  /** How far it is drawn back. */
  back: number;
  phase: 'resting' | 'raised' | 'striking' | 'leaving';
  force: number;
  since: number;
  /** Its handle points to the middle of the window: 1 to the right. */
  side: number;
};

/** A finger on the glass: from where, and how far it has come. */
export type Finger = { id: number; fromX: number; fromY: number; x: number; y: number; since: number; far: number };

/** She sits on what is cool and whole, and is gone before anything happens to her. */
export type Fly = { x: number; y: number; toX: number; toY: number; way: number; turn: number; at: 'away' | 'inside' | 'here' };

/** Where it goes on. Pieces are numbers in a row: see `packed`. */
export const FIRST = {
  round: 0,
  seed: 11,
  /** Of the room it was kept in: another may be lower. */
  high: 0,
  holds: 0,
  /** Whether the second of two panes stands there. */
  second: false,
  inks: [] as Colour[],
  /** The colours of the last ten. */
  broken: [] as Colour[],
  standing: [] as number[],
  lying: [] as number[],
  /** So many of those that lie, the last ones, still fell. */
  falling: 0,
  /** Whether the heap runs together by itself. */
  melts: false,
  marks: [] as number[],
  fly: 'away' as Fly['at'],
};
export type Kept = typeof FIRST;

export type World = {
  place: Place;
  still: boolean;
  seed: number;
  round: number;
  high: number;
  whole: number;
  /** How much of it still stands, from 0 to 1. */
  part: number;
  /** Of a step that is not full yet, in seconds; and of a hard blow, in which time stands. */
  over: number;
  stop: number;
  standing: Shard[];
  flying: Shard[];
  lying: Shard[];
  heap: number[];
  fingers: Finger[];
  hammer: Hammer;
  blow: { x: number; y: number; since: number; force: number };
  /** Blows that it still withstands, and what they left on it. */
  holds: number;
  /** Blows that it has had: each makes the next one reach further, or wears a glass down that wants something else. */
  worn: number;
  marks: { x: number; y: number; turn: number; size: number }[];
  second: boolean;
  /** How far the second pane has come forward, from 0 to 1. */
  forward: number;
  /** How much it sings; at 1 it bursts. */
  tone: number;
  /** Seconds since the sound of a landing: a heap of dice is one sound. */
  hush: number;
  /** Changes with `standing`, and with `lying`. */
  stands: number;
  lies: number;
  /** The last `stands` whose pieces were weighed and kept: a finger breaks glass between two steps, too. */
  weighed: number;
  /** So many of those that lie have found their place in the heap. */
  settled: number;
  /** Whether the heap only hops. */
  hops: boolean;
  /** Seconds until what is no longer held gives way. */
  sag: number;
  /** The finger's warmth on the heap; from 1 on it goes by itself, at 3 the next glass stands. */
  heat: number;
  /** Of new glass, while it cools. */
  warmth: number;
  warming: boolean;
  /** Of the pieces, by their number; the first is the glass itself. */
  inks: Colour[];
  broken: Colour[];
  dust: { x: number; y: number; vx: number; vy: number; age: number }[];
  fly: Fly;
  /** Air that rises, in seconds; -1 while it is enclosed, or where there is none. */
  breath: number;
  idle: number;
  due: number;
  events: GlassEvent[];
};

export const PLATE = { x: 0, y: 30, wide: 192, deep: 50 };
export const COLUMN = 16;
export const MOST = 230;
/** The first round in which the fly comes back. */
const FLY_BACK = 3;

export const newShard = (shape: Shape, ink: number, seed: number, cracked: boolean): Shard => {
  'worklet';
  const { x, y } = middleOf(shape);
  const chance = { seed };
  return {
    shape: shape.map((at, i) => at - (i % 2 ? y : x)),
    inwards: [],
    x,
    y,
    area: areaOf(shape),
    ink,
    lean: cracked ? rand(chance) * 2 - 1 : 0,
    cracked,
    wait: -1,
    vx: 0,
    vy: 0,
    turn: 0,
    spin: 0,
    tilt: 0,
    roll: 0,
    near: 0,
    leap: 0,
    flight: 1,
    age: 0,
  };
};

export const placed = ({ shape, x, y }: Shard) => {
  'worklet';
  return shape.map((at, i) => at + (i % 2 ? y : x));
};

/** Where the air is enclosed. */
export const airAt = (high: number) => {
  'worklet';
  return { x: 34, y: -0.56 * high, r: 17 };
};

/** Ten colours, put together with straight seams: whoever broke them finds them again. */
function patchwork(world: World, outline: Shape) {
  'worklet';
  const { high, inks } = world;
  let parts: { shape: Shape; ink: number }[] = [{ shape: outline, ink: 0 }];
  const seams = [
    [0.28, 0.2],
    [0.52, -0.24],
    [0.76, 0.16],
  ];
  for (const [at, lean] of seams) {
    parts = parts.flatMap(({ shape, ink }) => {
      const y = -at * high;
      return [clip(shape, 0, y, lean, 1), clip(shape, 0, y, -lean, -1)].flatMap((part) => (part.length ? [{ shape: part, ink }] : []));
    });
  }
  const cells: { shape: Shape; ink: number }[] = [];
  parts.forEach(({ shape }, row) => {
    const first = (row % 2 ? -0.2 : -0.12) * WIDE;
    const left = clip(shape, first, -high / 2, -1, 0.12);
    const rest = clip(shape, first, -high / 2, 1, -0.12);
    const middle = clip(rest, first + 0.32 * WIDE, -high / 2, -1, -0.14);
    const right = clip(rest, first + 0.32 * WIDE, -high / 2, 1, 0.14);
    for (const cell of [left, middle, right]) if (cell.length) cells.push({ shape: cell, ink: (3 * cells.length) % inks.length });
  });
  return cells.map(({ shape, ink }, i) => ({ ...newShard(shape, ink, i + 1, false), lean: 0.3 * Math.sin(5 * i) }));
}

/** Puts the next glass up, whole. */
export function setUp(world: World) {
  'worklet';
  const { kind, holds, behind } = paneOf(world.round);
  const outline = outlineOf(world.round, world.high);
  const whole = newShard(outline, world.second ? 1 : 0, 1, false);
  world.whole = whole.area;
  world.part = 1;
  world.standing = kind === 'all' ? patchwork(world, outline) : [whole];
  world.holds = world.second ? 0 : holds;
  world.worn = 0;
  world.marks = [];
  world.tone = 0;
  world.breath = -1;
  world.stands++;
  if (behind && !world.second) world.fly = { x: -52, y: -0.4 * world.high, toX: 0, toY: 0, way: 1, turn: -30, at: 'inside' };
}

/** It keeps a third of the last colour, and stays clear: two colours together would go grey. */
function blend(next: Colour, last: Colour): Colour {
  'worklet';
  const mixed = mix(next, last, 0.33);
  const grey = (mixed[0] + mixed[1] + mixed[2]) / 3;
  const clear = Math.max(1, 112 / (Math.max(...mixed) - Math.min(...mixed) + 1));
  const part = (channel: number) => Math.round(clamp(grey + Math.min(3, clear) * (channel - grey), 60, 255));
  return [part(mixed[0]), part(mixed[1]), part(mixed[2])];
}

/** A place for the fly to sit on. */
export function perchOn(world: World, n: number) {
  'worklet';
  const places = [
    [-150, PLATE.y + 22],
    [104, -0.72 * world.high],
    [150, PLATE.y + 14],
    [-96, -0.52 * world.high],
    [60, PLATE.y + 44],
    [-70, -0.84 * world.high],
  ];
  const [toX, toY] = places[n % places.length];
  return { toX, toY };
}

/** The heap has become the next glass. */
export function nextGlass(world: World) {
  'worklet';
  const last = world.inks[0];
  world.round++;
  world.second = false;
  world.forward = 0;
  const { kind, colour, behind } = paneOf(world.round);
  if (kind === 'all') world.inks = [...world.broken];
  else world.inks = behind ? [blend(colour, last), behind] : [blend(colour, last)];
  if (kind === 'all') world.broken = [];
  else world.broken = [...world.broken.slice(-9), world.inks[0]];
  world.lying = [];
  world.settled = 0;
  world.heap.fill(0);
  world.lies++;
  setUp(world);
  if (world.fly.at !== 'inside') {
    const back = world.round >= FLY_BACK;
    world.fly = { ...world.fly, ...perchOn(world, world.round), way: back && !world.still ? 0 : 1, at: back ? 'here' : 'away' };
  }
}

const fine = (value: number) => {
  'worklet';
  return Math.round(10 * value) / 10;
};

/** For each piece: how many corners, its colour and whether it is cracked, light, place, turn and tilt, and its corners. */
function packed(shards: readonly Shard[]) {
  'worklet';
  const row: number[] = [];
  for (const { shape, ink, cracked, lean, x, y, near, turn, tilt } of shards) {
    row.push(shape.length / 2, 2 * ink + (cracked ? 1 : 0), fine(lean), fine(x), fine(y), fine(near), fine(turn), fine(tilt));
    for (const at of shape) row.push(fine(at));
  }
  return row;
}

function unpacked(row: readonly number[], scale: number) {
  const shards: Shard[] = [];
  for (let at = 0; at < row.length; ) {
    const [count, look, lean, x, y, near, turn, tilt] = row.slice(at, at + 8);
    const corners = row.slice(at + 8, at + 8 + 2 * count);
    if (!(count >= 3) || corners.length < 2 * count) break;
    const shape = corners.map((value, i) => (i % 2 ? value * scale : value));
    shards.push({ ...newShard(shape, look >> 1, 1, look % 2 === 1), shape, lean, x, y: y * scale, near, turn, tilt });
    at += 8 + 2 * count;
  }
  return shards;
}

export function keptOf(world: World): Kept {
  'worklet';
  const { round, seed, high, holds, second, inks, broken, standing, flying, lying, marks, fly } = world;
  const untouched = standing.every(({ cracked }) => !cracked) && flying.length + lying.length === 0;
  return {
    round,
    seed,
    high: Math.round(high),
    holds: fine(holds),
    second,
    inks: [...inks],
    broken: [...broken],
    standing: untouched ? [] : packed(standing),
    lying: packed([...lying, ...flying]),
    falling: flying.length,
    melts: world.heat >= 1,
    marks: marks.flatMap(({ x, y, turn, size }) => [fine(x), fine(y), Math.round(turn), fine(size)]),
    fly: fly.at,
  };
}

export function newWorld(kept: Kept, place: Place, still: boolean): World {
  const round = Math.max(0, Math.floor(kept.round));
  const { high } = place;
  const pane = paneOf(round);
  const inks = kept.inks.length ? kept.inks : pane.behind ? [pane.colour, pane.behind] : [pane.colour];
  const world: World = {
    place,
    still,
    seed: kept.seed,
    round,
    high,
    whole: 0,
    part: 1,
    over: 0,
    stop: 0,
    standing: [],
    flying: [],
    lying: [],
    heap: new Array(Math.ceil((2 * PLATE.wide) / COLUMN)).fill(0),
    fingers: [],
    hammer: { x: 0, y: -high / 2, held: 0, back: 0, phase: 'resting', force: 0, since: 9, side: 1 },
    blow: { x: 0, y: 0, since: 9, force: 0 },
    holds: 0,
    worn: 0,
    marks: [],
    second: kept.second,
    forward: kept.second ? 1 : 0,
    tone: 0,
    hush: 9,
    stands: 0,
    lies: 0,
    weighed: 1,
    settled: 0,
    hops: false,
    sag: 0,
    heat: 0,
    warmth: 0,
    warming: false,
    inks,
    broken: kept.broken.length ? kept.broken : [inks[0]],
    dust: [],
    fly: { x: 0, y: 0, toX: 0, toY: 0, way: 1, turn: 0, at: kept.fly },
    breath: -1,
    idle: 0,
    due: 0,
    events: [],
  };
  setUp(world);
  if (world.fly.at === 'here') {
    const { toX, toY } = perchOn(world, round);
    world.fly = { ...world.fly, x: toX, y: toY, toX, toY };
  }
  if (kept.high <= 0) return world;
  const scale = high / kept.high;
  world.holds = kept.holds;
  for (let i = 0; i + 3 < kept.marks.length; i += 4) {
    const [x, y, turn, size] = kept.marks.slice(i, i + 4);
    world.marks.push({ x, y: y * scale, turn, size });
  }
  const lying = unpacked(kept.lying, 1);
  world.flying = lying.splice(lying.length - kept.falling);
  if (kept.standing.length + kept.lying.length === 0) return world;
  world.standing = unpacked(kept.standing, scale);
  world.part = world.standing.reduce((sum, { area }) => sum + area, 0) / world.whole;
  world.breath = 2;
  // a blow ago: what nothing holds any more has yet to fall
  world.sag = 0.15;
  world.heat = kept.melts ? 1 : 0;
  world.lying = lying;
  world.settled = lying.length;
  for (const { x, area } of lying) {
    const column = clamp(Math.floor((x + PLATE.wide) / COLUMN), 0, world.heap.length - 1);
    world.heap[column] = Math.min(54, world.heap[column] + 2.2 + 0.09 * Math.sqrt(area));
  }
  return world;
}
