import { clamp, rand, smoothstep } from '@/kit/numbers/random';
import { MURALS } from './murals';
import type { Place } from './place';

/** Each wall asks for something else: see `words.ts`. On the last one hangs what was painted before. */
export const WALLS = ['plain', 'inside', 'cactus', 'long', 'pegs', 'ceiling'] as const;
const PAINTED = WALLS.length - 1;

export function kindOf(round: number) {
  'worklet';
  return WALLS[round % WALLS.length];
}

/** There is one drawing more than there are walls to paint: when they come again, each finds another one. */
export function muralOf(round: number) {
  'worklet';
  return (PAINTED * Math.floor(round / WALLS.length) + Math.min(PAINTED - 1, round % WALLS.length)) % MURALS.length;
}

/** Cells of the wall, to know where it is still white. */
export const GRID = { across: 10, down: 16 };
export const STEP = 1 / 120;
/** Radii of those that rise, and what one blown up by hand needs before it can be tied. */
const SMALL = 27;
export const BIG = 56;
export const TIED = 34;
export const MOST_AIR = 74;
/** How thick a long one is, and how long. */
export const THIN = 13;
export const LONG = 200;
const MOST_DOGS = 3;

export type Balloon = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  radius: number;
  ink: number;
  /** How it hangs, and what that is pulled by. */
  lean: number;
  leaning: number;
  /** Squeezed from above or from the side, from -1 to 1. */
  squash: number;
  squashing: number;
  /** Where it waits. */
  toX: number;
  toY: number;
  own: number;
  does: 'rises' | 'grows' | 'flies' | 'sighs' | 'holds' | 'tired';
  age: number;
  /** The colour of a second one inside. */
  inside?: number;
  /** Where a long one has been twisted, from 0 to 1. */
  twists?: number[];
  /** Nobody has tied it: only a peg keeps its air in. */
  pegged?: boolean;
  /** It has been here since yesterday, and has all colours in it. */
  old?: boolean;
  /** Where its string is tied to the picture, from -1 to 1. */
  tie?: number;
};

/** A cloud of powder on its way to the wall. */
export type Puff = { x: number; y: number; vx: number; vy: number; size: number; ink: number; age: number; turn: number };
/** A skin that has just burst, from where it was touched. */
export type Skin = { x: number; y: number; radius: number; ink: number; from: number; age: number };
/** What is left of one: it falls, and lies on the floor. */
export type Rag = { x: number; y: number; vx: number; vy: number; turn: number; ink: number; size: number };
/** Folded from a long one. It trots over the wall, and then sits in front of it. */
export type Dog = { x: number; y: number; ink: number; way: 1 | -1; age: number; gone: number; sits: boolean; glad: number };
/** The last picture, up at the ceiling, and how it hangs. */
export type Hung = { y: number; vy: number; tilt: number; tilting: number; nailed: boolean; askew: number };

export type BalloonEvent =
  | { what: 'burst'; size: number; tight: number }
  | { what: 'sigh' | 'blubber' | 'blows'; size: number }
  | { what: 'tied' | 'shied' | 'unpegged' | 'squeak' | 'paw' | 'patted' | 'young' | 'creak' | 'nailed' | 'askew' | 'full' }
  | { what: 'changed' | 'dog'; kept: Partial<Kept> };

/** A finished wall: which drawing, and its powder, written small. */
export type Picture = { mural: number; powder: string };

/** `marks` are numbers, six for each dab of powder: where, how large, how turned, which colour, how thick. */
export type Kept = { round: number; marks: number[]; done: boolean; album: Picture[]; dogs: number[]; day: string };
export const FIRST: Kept = { round: 0, marks: [], done: false, album: [], dogs: [], day: '' };
export const MARK = 6;
/** From here on colours are those of paws: first paper, which shows where they were in powder, then the six again. */
export const PAW = 6;

export type World = {
  place: Place;
  still: boolean;
  seed: number;
  round: number;
  marks: number[];
  cells: number[];
  balloons: Balloon[];
  puffs: Puff[];
  skins: Skin[];
  rags: Rag[];
  dogs: Dog[];
  seconds: number;
  idle: number;
  due: number;
  next: number;
  risen: number;
  finger: number;
  fingerX: number;
  fingerY: number;
  swipeX: number;
  swipeY: number;
  /** Powder has been laid that is not kept yet. */
  fresh: boolean;
  blown?: Balloon;
  /** Somebody with spines, carried through the air. */
  cactus: { x: number; y: number; vx: number; lean: number; held: boolean };
  hung: Hung;
  /** Seconds of the salute at the end, in which the last ones go where it is still white, and burst. */
  salute: number;
  again: number;
  /** One has stepped back: the wall is a picture with a frame. */
  back: number;
  done: boolean;
  events: BalloonEvent[];
};

/** Powder covers what lies in its middle at once, and its edges by and by. */
function cover({ place, cells }: Pick<World, 'place' | 'cells'>, x: number, y: number, size: number, much: number) {
  'worklet';
  const { left, top, wide, high } = place;
  const { across, down } = GRID;
  const [cellX, cellY] = [wide / across, high / down];
  const reach = 0.72 * size;
  for (let row = Math.max(0, Math.floor((y - reach - top) / cellY)); row < down && top + row * cellY < y + reach; row++) {
    for (let column = Math.max(0, Math.floor((x - reach - left) / cellX)); column < across && left + column * cellX < x + reach; column++) {
      const far = Math.hypot(left + (column + 0.5) * cellX - x, top + (row + 0.5) * cellY - y) / reach;
      if (far < 1) cells[row * across + column] += much * (1.1 - far);
    }
  }
}

/** The share of the wall that is no longer white. */
export function covered({ cells }: Pick<World, 'cells'>) {
  'worklet';
  let count = 0;
  for (const cell of cells) if (cell >= 0.5) count++;
  return count / cells.length;
}

/** How much of a wall has colour, by what is kept of it. */
export function colouredBy(marks: readonly number[], place: Place) {
  const wall = { place, cells: Array.from({ length: GRID.across * GRID.down }, () => 0) };
  coverAll(wall, marks);
  return covered(wall);
}

function coverAll(wall: Pick<World, 'place' | 'cells'>, marks: readonly number[]) {
  const { place } = wall;
  for (let n = 0; n < marks.length; n += MARK) {
    const [x, y, size, , ink, much] = marks.slice(n, n + MARK);
    if (ink < PAW) cover(wall, place.left + x * place.wide, place.top + y * place.high, size * place.wide, much);
  }
}

/** What a paw leaves: on white paper the colour that it has brought, in powder the paper. */
export function pawAt({ place, cells }: Pick<World, 'place' | 'cells'>, x: number, y: number, ink: number) {
  'worklet';
  const { across, down } = GRID;
  const column = clamp(Math.floor(((x - place.left) / place.wide) * across), 0, across - 1);
  const row = clamp(Math.floor(((y - place.top) / place.high) * down), 0, down - 1);
  return cells[row * across + column] > 0.5 ? PAW : PAW + 1 + ink;
}

export function dab(world: World, x: number, y: number, size: number, turn: number, ink: number, much: number) {
  'worklet';
  const { place, marks } = world;
  marks.push((x - place.left) / place.wide, (y - place.top) / place.high, size / place.wide, turn, ink, much);
  world.fresh = true;
  if (ink < PAW) cover(world, x, y, size, much);
}

/** The colour that the drawing has at a place. */
export function inkAt({ place, round }: Pick<World, 'place' | 'round'>, x: number, y: number) {
  'worklet';
  const { colours } = MURALS[muralOf(round)];
  const [u, v] = [clamp((x - place.left) / place.wide, 0, 0.99), clamp((y - place.top) / place.high, 0, 0.99)];
  const line = colours[Math.floor(v * colours.length)];
  return Number(line[Math.floor(u * line.length)]);
}

export function newBalloon(x: number, y: number, radius: number, ink: number, own: number, does: Balloon['does']): Balloon {
  'worklet';
  return { x, y, vx: 0, vy: 0, radius, ink, lean: 0, leaning: 0, squash: 0, squashing: 0, toX: x, toY: y, own, does, age: 0 };
}

/** Where the wall lacks colour most, and nobody is on the way to. */
export function whitest(world: World) {
  'worklet';
  const { cells, place, balloons } = world;
  const { across, down } = GRID;
  let [best, least] = [0, 1e9];
  for (let n = 0; n < cells.length; n++) {
    const [x, y] = [
      place.left + ((n % across) + 0.5) * (place.wide / across),
      place.top + (Math.floor(n / across) + 0.5) * (place.high / down),
    ];
    let value = Math.min(cells[n], 1.5) + 0.5 * rand(world);
    for (const one of balloons) value += 1.6 * smoothstep(150, 30, Math.hypot(one.toX - x, one.toY - y));
    if (value >= least) continue;
    least = value;
    best = n;
  }
  return {
    x: place.left + ((best % across) + 0.5) * (place.wide / across),
    y: place.top + (Math.floor(best / across) + 0.5) * (place.high / down),
  };
}

/** One comes up, in the colour that the wall lacks, to where it is lacking. */
export function rise(world: World): Balloon {
  'worklet';
  const { place, balloons, round, dogs } = world;
  const { x, y } = whitest(world);
  const own = rand(world);
  const kind = kindOf(round);
  world.risen++;
  const long =
    kind === 'long' && world.risen % 3 === 2 && dogs.length < MOST_DOGS && !balloons.some(({ twists }) => twists) && world.salute === 0;
  const radius = long ? 42 : (SMALL + (BIG - SMALL) * own ** 1.4) * (place.wide / 376);
  const ink = inkAt(world, x, y);
  const from = clamp(x + 80 * (rand(world) - 0.5), radius + 8, place.width - radius - 8);
  const balloon = newBalloon(from, place.height + 1.4 * radius + 40, radius, ink, own, 'rises');
  const side = long ? LONG / 2 + 14 : radius + 8;
  balloon.toX = clamp(x, side, place.width - side);
  balloon.toY = clamp(y, place.top + radius, place.top + place.high - 1.2 * radius);
  if (long) balloon.twists = [];
  else if (kind === 'pegs') balloon.pegged = true;
  else if (kind === 'inside' && world.risen % 2 === 0 && radius > 31) balloon.inside = (ink + 1 + Math.floor(4.9 * rand(world))) % 6;
  balloons.push(balloon);
  return balloon;
}

/** How large a picture is on the last wall, against the sheet that it was. */
export const SMALLER = 0.5;

/** Where the middle of the picture is when so many of nine balloons hold it. */
export function hangsAt({ place }: Pick<World, 'place'>, many: number) {
  'worklet';
  const half = (SMALLER * place.high) / 2;
  const nail = place.floor - 30 - half;
  const up = Math.min(nail - 30, place.top + 150 + half);
  return nail + ((up - nail) * many) / 9;
}

/** Where a dog sits when it has been across the wall. */
export function seatOf({ width, floor }: Place, n: number) {
  'worklet';
  return [width / 2 + [-104, 104, 0][n % 3], floor + [14, 14, 30][n % 3]] as const;
}

export function newWall({ round, marks, done, dogs }: Kept, place: Place, still: boolean): World {
  const world: World = {
    place,
    still,
    seed: 77 + round + marks.length,
    round,
    marks: [...marks],
    cells: Array.from({ length: GRID.across * GRID.down }, () => 0),
    balloons: [],
    puffs: [],
    skins: [],
    rags: [],
    dogs: dogs.map((ink, n) => ({
      x: seatOf(place, n)[0],
      y: seatOf(place, n)[1] - 24,
      ink,
      way: n % 2 ? -1 : 1,
      age: 9,
      gone: 0,
      sits: true,
      glad: 0,
    })),
    seconds: 0,
    idle: 0,
    due: 0,
    next: 0,
    risen: 0,
    finger: -1,
    fingerX: 0,
    fingerY: 0,
    swipeX: 0,
    swipeY: 0,
    fresh: false,
    blown: undefined,
    cactus: { x: place.width / 2, y: place.floor + 6, vx: 0, lean: 0, held: false },
    hung: { y: 0, vy: 0, tilt: 0, tilting: 0, nailed: done, askew: 0 },
    salute: 0,
    again: 0,
    back: done ? 1 : 0,
    done,
    events: [],
  };
  coverAll(world, marks);
  if (kindOf(round) === 'ceiling') {
    world.hung.y = hangsAt(world, done ? 0 : 9);
    if (!done) liftPicture(world);
    return world;
  }
  // Nobody waits for the first ones.
  if (!done)
    for (let n = 0; n < 4; n++) {
      const balloon = rise(world);
      balloon.x = balloon.toX;
      balloon.y = balloon.toY + 50 * n;
    }
  return world;
}

/** Nine balloons have taken it up. */
function liftPicture(world: World) {
  const { place, hung, balloons } = world;
  const top = hung.y - (SMALLER * place.high) / 2;
  for (let n = 0; n < 9; n++) {
    const tie = (n - 4) / 4;
    const size = (30 + 7 * ((n * 5) % 3)) * Math.min(1, place.wide / 376);
    const one = newBalloon(place.width / 2 + tie * 130, top - 60 - 26 * (n % 2), size, (n * 4 + 1) % 6, (n * 0.37) % 1, 'holds');
    one.tie = tie;
    balloons.push(one);
  }
}

/** One has stayed overnight: small, wrinkled, a hand above the floor. */
export function leaveOld(world: World) {
  'worklet';
  if (world.done || world.balloons.some(({ old }) => old)) return;
  const { place } = world;
  const one = newBalloon(place.width - 62, place.floor - 24, 15, 1, 0.6, 'tired');
  one.old = true;
  world.balloons.push(one);
}
