import { strew } from './fall';
import { HOME, LIT } from './house';
import { type Net, newNet } from './net';
import { BRICK, type Place, SIDES, WIDTH } from './place';
import type { Kind, Wall } from './walls';

export type Brick = {
  /** Where it belongs, and where it is now. */
  home: { x: number; y: number };
  x: number;
  y: number;
  lean: number;
  row: number;
  hue: number;
  /** In which of two ways it breaks. */
  way: number;
  cord: number;
  /** Its number in the wall. */
  n: number;
  /** The keystone holds for so many more blows; it is pushed out a little by each. */
  holds: number;
  /** How much it trembles, from 0 to 1. */
  ring: number;
  /** Seconds since it was struck; none if it still stands. */
  struck?: number;
};
export type Piece = { x: number; y: number; vx: number; vy: number; turn: number; spin: number; hue: number; kind: number };
export type Stone = Omit<Piece, 'kind'> & { shape: number; lies: boolean };
export type Ball = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** What a moving bat gave it: it bends its way, in radians a second. */
  curve: number;
  /** How flat it is, and across which direction. */
  flat: { at: number; speed: number };
  way: number;
  /** Where it has just been, while it bends. */
  trail: { x: number; y: number }[];
};
export type Bat = {
  x: number;
  vx: number;
  /** Where the hand wants it. */
  to: number;
  dip: { at: number; speed: number };
  tilt: { at: number; speed: number };
  finger?: number;
};
/** Bricks on a string. */
export type Cord = { x: number; long: number; lean: number; speed: number; finger?: number; pull: number };

/** A bat on a hinge, for each thumb: 1 is up. */
export type Flip = { x: number; side: number; up: number; speed: number; finger?: number };

export type BrickEvent =
  /** `run` is how many since the bat was touched. */
  | { what: 'strikes'; row: number; run: number }
  | { what: 'cracks'; row: number; kept: { gone: number[] } }
  | { what: 'lands'; row: number }
  | { what: 'run'; run: number }
  /** How hard the bat met it, from 0 to 1. */
  | { what: 'bat' | 'slips' | 'side'; hard: number }
  | { what: 'down'; kept: { over: true } }
  | { what: 'firm' | 'key' | 'falls' | 'net' | 'draws' | 'flips' | 'joins' | 'stands' | 'comes' | 'yours' };

export type World = {
  place: Place;
  kind: Kind;
  bricks: Brick[];
  cords: Cord[];
  ball: Ball;
  bat: Bat;
  net: Net;
  flips: Flip[];
  /** A finger that draws the ball down in the net. */
  sling?: { finger: number; x: number; y: number; fromX: number; fromY: number };
  /** Without a hand the ball waits to be told where to go, from -1 to 1. */
  guided: boolean;
  word?: number;
  /** Bricks that are gone, and how many since the bat was touched. */
  gone: number[];
  run: number;
  pieces: Piece[];
  stones: Stone[];
  /** How high the stones lie, in strips of ten units. */
  heap: number[];
  /**
   * The ball waits on the bat or in the net, is about, falls into the net, is thrown up by it; then the bricks build a house, and it
   * stands, until it gets up again as the next wall.
   */
  phase: 'waits' | 'lies' | 'plays' | 'netted' | 'tossed' | 'builds' | 'stands' | 'rises';
  /** Seconds of this phase, and of all. */
  since: number;
  seconds: number;
  /** What is left of a step. */
  due: number;
  seed: number;
  events: BrickEvent[];
};

export const BALL = 13.5;

export const hasBat = (kind: Kind) => {
  'worklet';
  return kind !== 'sling' && kind !== 'flips';
};

export const FIRST = {
  /** Which wall it is, and which of its bricks are gone. */
  wall: 0,
  gone: [] as number[],
  over: false,
  most: 0,
  day: '',
};
export type Kept = typeof FIRST;

/** All bricks of a wall, in their places. */
export function bricksOf({ kind, rows }: Wall, { roof }: Pick<Place, 'roof'>): Pick<World, 'bricks' | 'cords'> {
  const hangs = kind === 'curtain';
  const bricks: Brick[] = [];
  const columns = Math.max(...rows.slice(1).map((row) => row.length));
  const pitch = (SIDES.right - SIDES.left) / columns;
  const cords: Cord[] = [];
  rows.forEach((row, n) => {
    for (let column = 0; column < row.length; column++) {
      if (row[column] === '.') continue;
      const key = row[column] === 'K';
      const x = SIDES.left + (column + 0.5) * pitch;
      const y = roof + 12 + (n + 0.5) * BRICK.down;
      const way = (column + n) % 2;
      const hue = key ? 4 : Number(row[column]);
      const cord = hangs ? column : -1;
      bricks.push({ home: { x, y }, x, y, lean: 0, row: n, hue, way, cord, n: bricks.length, holds: key ? 3 : 0, ring: 0 });
      if (hangs) cords[column] = { x, long: y - roof, lean: 0, speed: 0, pull: 0 };
    }
  });
  return { bricks, cords };
}

export const newFlips = (): Flip[] => {
  'worklet';
  return [-1, 1].map((side) => ({ x: WIDTH / 2 + 152 * side, side, up: 0, speed: 0 }));
};

export function newWorld({ gone, over, wall: nth }: Kept, wall: Wall, place: Place): World {
  const x = WIDTH / 2;
  const { bricks, cords } = bricksOf(wall, place);
  const left = over ? [] : bricks.filter(({ n }) => !gone.includes(n));
  // A cord is as long as what still hangs on it.
  cords.forEach((cord, n) => {
    cord.long = Math.max(0, ...left.filter((brick) => brick.cord === n).map(({ home }) => home.y - place.roof));
  });
  const { kind } = wall;
  const world: World = {
    place,
    kind,
    bricks: left,
    cords,
    ball: { x, y: place.bat - 24, vx: 0, vy: 0, curve: 0, flat: { at: 0, speed: 0 }, way: 0, trail: [] },
    bat: { x, vx: 0, to: x, dip: { at: 0, speed: 0 }, tilt: { at: 0, speed: 0 } },
    net: newNet(place.net),
    flips: kind === 'flips' ? newFlips() : [],
    guided: false,
    gone: [...gone],
    run: 0,
    pieces: [],
    stones: [],
    heap: Array.from({ length: 42 }, () => 0),
    phase: over ? 'stands' : hasBat(kind) ? 'waits' : 'lies',
    since: 0,
    seconds: 0,
    due: 0,
    seed: 7 + nth,
    events: [],
  };
  if (over) {
    world.since = LIT;
    world.ball.x = HOME.x;
    world.ball.y = place.floor + HOME.y;
  } else {
    for (const brick of bricks) if (gone.includes(brick.n)) strew(world, brick);
  }
  return world;
}
