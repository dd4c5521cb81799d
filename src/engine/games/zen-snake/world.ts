import type { SkVertices } from '@shopify/react-native-skia';
import { rand, type Seeded } from '@/kit/numbers/random';
import { type Body, bodyAlong, FINGER, placeOn, RADIUS, STEP, STRIPE, sideFrom } from './body';
import { type Curling, curl, middleOfAll, type Place, spiral, startCurling } from './coil';
import { BUSHES, type Bush, type Garden, middleOf, plant, roomAt } from './garden';

export const KINDS = 5;
export const APPLE = 11;

export type Apple = Place & {
  kind: number;
  age: number;
  /** How far the body lies round it, 1 for a ring. */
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
export type Kept = {
  round: number;
  longest: number;
  snake?: KeptSnake;
  /** The stripes of those that went to sleep before, the newest first. */
  sleepers: number[][];
};
export const FIRST: Kept = { round: 0, longest: 0, sleepers: [] };
/** A garden has beds for so many, and nobody sleeps there with fewer stripes. */
const BEDS = 3;
const GROWN = 4;

export type SnakeEvent =
  | { what: 'bite'; worth: number }
  | { what: 'stripe' | 'hum' | 'murmur' | 'land'; kind: number }
  | { what: 'ring' | 'lick' | 'stir' | 'rustle' | 'tired' | 'longest' | 'glide' }
  | { what: 'wake'; sleepers: number }
  /** All stripes have had their note. */
  | { what: 'sung'; stripes: number; longest: number }
  | { what: 'asleep'; stripes: number; longest: number }
  | { what: 'changed'; kept: Kept };

/** What is seen of a snake. */
export type Drawn = Pick<World, 'body' | 'bands' | 'lumps' | 'lit' | 'sleep' | 'gape' | 'tongue' | 'gaze'>;

/** A snake that still sleeps from another day, with what is drawn of it. */
export type Sleeper = Drawn & {
  bed: Bush;
  /** How large it is drawn, so that it fits into its bed. */
  size: number;
  /** Seconds since something brushed against it, and how many notes it has murmured since. */
  stirred: number;
  murmured: number;
  mesh?: { skin: SkVertices; gloss: SkVertices };
};

type Finger = { id: number; x: number; y: number; fromX: number; fromY: number; dragged: boolean };

export type World = Seeded & {
  garden: Garden;
  round: number;
  longest: number;
  /** The longest before this one. */
  before: number;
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
  sung: boolean;
  /** Which stripe is lit, counted from the tail. */
  lit: number;
  /** From 0 to 1: the evening when it sleeps, the night between two snakes. */
  dusk: number;
  night: number;
  nightfall: boolean;
  gape: number;
  sleep: number;
  tongue: number;
  /** The tongue is out for an apple that lay there; 1 when it is in the mouth. */
  lick?: { apple: Apple; x: number; y: number; t: number };
  /** How far hedges have turned it away from where it shall go. */
  turned: number;
  /** The stripes of those before, and who of them lies in this garden. */
  past: number[][];
  sleepers: Sleeper[];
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
  world.sung = false;
  world.sleep = 0;
  world.dusk = 0;
  world.lick = undefined;
  world.turned = 0;
  world.body = wakingBody(world.garden, FINGER);
  world.course = courseOf(world.body);
  for (let i = 0; i < 2; i++) dropApple(world, 2);
}

export function keptOf(world: World): Kept {
  'worklet';
  const { garden, body, round, longest, past } = world;
  const way: number[] = [];
  for (let s = 0; s <= body.length + 2 * STEP; s += STEP) {
    const { x, y } = placeOn(body, s);
    way.push(Math.round(10 * x), Math.round(10 * y));
  }
  const stripes = [...world.bands.map(({ kind }) => kind), ...world.lumps.map(({ kind }) => kind)];
  const asleep = world.phase !== 'waiting' && world.phase !== 'gliding';
  const apples = world.apples.map(({ x, y, kind }) => ({ x, y, kind }));
  return {
    round,
    longest,
    snake: { width: garden.width, height: garden.height, way, course: world.course, stripes, apples, asleep },
    sleepers: past,
  };
}

export function tellKept(world: World) {
  'worklet';
  world.unkept = 0;
  world.events.push({ what: 'changed', kept: keptOf(world) });
}

/** Rolls up those who sleep here, each in its bed. */
export function layDown({ bushes }: Garden, sleepers: readonly number[][]): Sleeper[] {
  'worklet';
  const lying: Sleeper[] = [];
  for (const bed of bushes) {
    const stripes = bed.bed === undefined ? undefined : sleepers[bed.bed];
    if (!stripes) continue;
    const bands = stripes.map((kind) => ({ kind, grown: 1 }));
    const length = lengthWith(bands);
    const places = spiral(length, bed.x < 170 ? 1 : -1).slice(0, Math.ceil(length / STEP) + 2);
    const middle = middleOfAll(places);
    let far = 0;
    for (const place of places) {
      place.x -= middle.x;
      place.y -= middle.y;
      far = Math.max(far, Math.hypot(place.x, place.y));
    }
    const size = Math.min(0.9, BUSHES[bed.size] / (far + 0.8 * RADIUS));
    const awake = { lit: -1, sleep: 1, gape: 0, tongue: 0, gaze: { x: 0, y: 0 }, stirred: 99, murmured: 5 };
    lying.push({ bed, size, body: bodyAlong(places, length), bands, lumps: [], ...awake });
  }
  return lying;
}

/** Frees what was drawn of them. */
export function freeSleepers({ sleepers }: Pick<World, 'sleepers'>) {
  'worklet';
  for (const { mesh } of sleepers) {
    mesh?.skin.dispose();
    mesh?.gloss.dispose();
  }
}

/** The next garden. Who has gone to sleep stays, and the oldest moves on. */
export function moveOn(world: World) {
  'worklet';
  const { bands, garden, past } = world;
  world.round++;
  if (bands.length >= GROWN) world.past = [bands.map(({ kind }) => kind), ...past].slice(0, BEDS);
  freeSleepers(world);
  garden.bushes = plant(garden, world.round, world.past.length);
  world.sleepers = layDown(garden, world.past);
  newSnake(world);
}

export function newWorld(garden: Garden, kept: Kept, seed: number, still: boolean): World {
  const world: World = {
    seed,
    garden,
    round: kept.round,
    longest: kept.longest,
    before: 0,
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
    sung: false,
    lit: -1,
    dusk: 0,
    night: 0,
    nightfall: false,
    gape: 0,
    sleep: 0,
    tongue: 0,
    turned: 0,
    past: kept.sleepers,
    sleepers: layDown(garden, kept.sleepers),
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
    world.sung = counted;
    world.since = 10;
    world.sleep = 1;
    world.dusk = 1;
  }
  return world;
}
