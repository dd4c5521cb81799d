import { rand, type Seeded } from '@/kit/numbers/random';
import { type Body, bodyAlong, FINGER, placeOn, STEP, STRIPE, sideFrom } from './body';
import { type Curling, curl, type Place, spiral, startCurling } from './coil';
import { type Garden, middleOf, roomAt } from './garden';

export const KINDS = 5;
export const APPLE = 11;

export type Apple = Place & {
  kind: number;
  age: number /** How far the body lies round it, 1 for a ring. */;
  round: number;
  ringed: boolean;
};
/** An apple that wanders down the body. */
export type Lump = { at: number; kind: number };
/** A stripe, and how much of it has grown. */
export type Band = { kind: number; grown: number };
export type Phase = 'waiting' | 'gliding' | 'tired' | 'curling' | 'asleep';

export type KeptSnake = {
  width: number;
  height: number;
  /** Its way, x and y in turn, in tenths. */
  way: number[];
  course: number;
  stripes: number[];
  apples: { x: number; y: number; kind: number }[];
  asleep: boolean;
};
export type Kept = { round: number; longest: number; snake?: KeptSnake };
export const FIRST: Kept = { round: 0, longest: 0 };

export type SnakeEvent =
  | { what: 'bite'; worth: number }
  | { what: 'stripe' | 'hum' | 'land'; kind: number }
  | { what: 'ring' | 'rustle' | 'tired' | 'longest' | 'wake' | 'glide' }
  | { what: 'asleep'; stripes: number; longest: number }
  | { what: 'changed'; kept: Kept };

type Finger = { id: number; x: number; y: number; fromX: number; fromY: number; dragged: boolean };

export type World = Seeded & {
  garden: Garden;
  round: number;
  longest: number;
  phase: Phase;
  /** Seconds in this phase. */
  since: number;
  body: Body;
  course: number;
  bend: number;
  pace: number;
  travelled: number;
  fending: number;
  /** Between two hedges, where it gets no further. */
  caught: boolean;
  finger?: Finger;
  want?: number;
  aim?: Place;
  /** It finds its own way to an apple, for somebody who does not see the garden. */
  led: boolean;
  untouched: number;
  apples: Apple[];
  lumps: Lump[];
  bands: Band[];
  curling?: Curling;
  hummed: number;
  /** Which stripe is lit, counted from the tail. */
  lit: number;
  /** From 0 to 1: the evening when it sleeps, the night between two snakes. */
  dusk: number;
  night: number;
  nightfall: boolean;
  gape: number;
  sleep: number;
  tongue: number;
  gaze: Place;
  unkept: number;
  still: boolean;
  events: SnakeEvent[];
};

export const stripesOf = ({ bands, lumps }: Pick<World, 'bands' | 'lumps'>) => {
  'worklet';
  return bands.length + lumps.length;
};

export const lengthWith = (bands: Band[]) => {
  'worklet';
  let grown = 0;
  for (const band of bands) grown += band.grown;
  return FINGER + STRIPE * grown;
};

export function dropApple(world: World, age: number) {
  'worklet';
  const { garden, body, apples } = world;
  let best: Place = middleOf(garden);
  let most = -1e9;
  for (let attempt = 0; attempt < 30; attempt++) {
    const x = garden.left + 30 + rand(world) * (garden.right - garden.left - 60);
    const y = garden.top + 30 + rand(world) * (garden.bottom - garden.top - 60);
    // There should be room for a ring round it.
    let score = Math.min(roomAt(garden, x, y), 74) + Math.min(sideFrom(body, x, y), 40);
    score += 0.5 * Math.min(Math.hypot(x - body.x, y - body.y), 130);
    for (const other of apples) score += 0.5 * Math.min(Math.hypot(x - other.x, y - other.y), 130);
    score += 20 * rand(world);
    if (score <= most) continue;
    most = score;
    best = { x, y };
  }
  let kind = Math.floor(rand(world) * KINDS);
  if (apples.some((other) => other.kind === kind)) kind = (kind + 1 + Math.floor(rand(world) * (KINDS - 1))) % KINDS;
  apples.push({ ...best, kind, age, round: 0, ringed: false });
}

/** A snake that wakes up: its head outside, its tail in the middle of the sand. */
function wakingBody(garden: Garden, length: number) {
  'worklet';
  const { x, y } = middleOf(garden);
  const places = spiral(length, 1, length > 2 * FINGER ? 24 : 40);
  const count = Math.ceil(length / STEP) + 2;
  return bodyAlong(
    places
      .slice(0, count)
      .reverse()
      .map((place) => ({ x: x + place.x, y: y + place.y })),
    length,
  );
}

function courseOf({ xs, ys, x, y }: Body) {
  'worklet';
  const last = xs.length - 1;
  return Math.atan2(y - ys[last - 2], x - xs[last - 2]);
}

/** Another snake, as long as a finger. */
export function newSnake(world: World) {
  'worklet';
  world.phase = 'waiting';
  world.since = 0;
  world.bands = [];
  world.lumps = [];
  world.apples = [];
  world.curling = undefined;
  world.finger = undefined;
  world.want = undefined;
  world.aim = undefined;
  world.led = false;
  world.bend = 0;
  world.pace = 0;
  world.lit = -1;
  world.hummed = 0;
  world.sleep = 0;
  world.dusk = 0;
  world.body = wakingBody(world.garden, FINGER);
  world.course = courseOf(world.body);
  for (let i = 0; i < 2; i++) dropApple(world, 2);
}

export function keptOf(world: World): Kept {
  'worklet';
  const { garden, body, round, longest } = world;
  const way: number[] = [];
  for (let s = 0; s <= body.length + 2 * STEP; s += STEP) {
    const { x, y } = placeOn(body, s);
    way.push(Math.round(10 * x), Math.round(10 * y));
  }
  const stripes = [...world.bands.map(({ kind }) => kind), ...world.lumps.map(({ kind }) => kind)];
  const asleep = world.phase !== 'waiting' && world.phase !== 'gliding';
  const apples = world.apples.map(({ x, y, kind }) => ({ x, y, kind }));
  return { round, longest, snake: { width: garden.width, height: garden.height, way, course: world.course, stripes, apples, asleep } };
}

export function tellKept(world: World) {
  'worklet';
  world.unkept = 0;
  world.events.push({ what: 'changed', kept: keptOf(world) });
}

export function newWorld(garden: Garden, kept: Kept, seed: number, still: boolean): World {
  const world: World = {
    seed,
    garden,
    round: kept.round,
    longest: kept.longest,
    phase: 'waiting',
    since: 0,
    body: wakingBody(garden, FINGER),
    course: 0,
    bend: 0,
    pace: 0,
    travelled: 0,
    fending: 0,
    caught: false,
    led: false,
    untouched: 0,
    apples: [],
    lumps: [],
    bands: [],
    hummed: 0,
    lit: -1,
    dusk: 0,
    night: 0,
    nightfall: false,
    gape: 0,
    sleep: 0,
    tongue: 0,
    gaze: { x: 0, y: 0 },
    unkept: 0,
    still,
    events: [],
  };
  newSnake(world);
  const { snake } = kept;
  if (!snake) return world;
  world.bands = snake.stripes.map((kind) => ({ kind, grown: 1 }));
  const length = lengthWith(world.bands);
  const sameSize = Math.abs(snake.width - garden.width) < 1 && Math.abs(snake.height - garden.height) < 1;
  const places: Place[] = [];
  for (let i = 0; i + 1 < snake.way.length; i += 2) places.push({ x: snake.way[i] / 10, y: snake.way[i + 1] / 10 });
  // In a window of another size it lies rolled up in the middle.
  world.body = sameSize && places.length > 20 ? bodyAlong(places, length) : wakingBody(garden, length);
  world.course = sameSize ? snake.course : courseOf(world.body);
  if (sameSize) world.apples = snake.apples.map((apple) => ({ ...apple, age: 2, round: 0, ringed: false }));
  if (snake.asleep) {
    world.curling = startCurling(world.body, middleOf(garden));
    curl(world.body, world.curling, 1);
    // Left while it rolled up, a longest snake has still to be counted.
    const counted = snake.stripes.length <= kept.longest;
    world.phase = counted ? 'asleep' : 'curling';
    world.hummed = counted ? 1e6 : 0;
    world.since = 10;
    world.sleep = 1;
    world.dusk = 1;
  }
  return world;
}
