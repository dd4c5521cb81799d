import { flake } from './breath';
import { middle } from './places';
import type { World } from './world';

/** A twin of the first block of each size: it has jumped off the board, and stands in the pyramid. */
export type Cube = {
  power: number;
  /** Where on the board it jumped off, in cells. */
  x: number;
  y: number;
  /** From 0 to 1 on its way; it stands at 1, and less than 0 is still to come. */
  way: number;
  /** From 0 to 1 while it hops on its place; less than 0 is still to come. */
  hop: number;
  /** Seconds since the wind took it; less than 0 is still to come. */
  gone?: number;
};

/** The pyramid's first block is a 4, its last one a 2048. */
export const FIRST = 2;
const LAST = 11;
/** As soon as a storey is whole, its blocks shine: how many do when the one with this power stands. */
const SHINE = [
  [LAST, 10],
  [10, 9],
  [8, 7],
  [5, 4],
] as const;
/** Seconds from one light to the next. */
const APART = 0.2;
const FLIGHT = 0.6;
const HOP = 0.42;

const stands = (power: number): Cube => {
  'worklet';
  return { power, x: 0, y: 0, way: 1, hop: 1 };
};

export function shiningAt(tallest: number) {
  'worklet';
  for (const [power, count] of SHINE) if (tallest >= power) return count;
  return 0;
}

export const newPyramid = (tallest: number) =>
  Array.from({ length: Math.max(0, Math.min(tallest, LAST) - FIRST + 1) }, (_, n) => stands(FIRST + n));

/** The pyramid gets what it has not had yet, and loses what was taken back. */
export function callCubes(world: World, tallest: number, blown = false) {
  'worklet';
  const { pyramid, blocks, still } = world;
  const top = Math.min(tallest, LAST);
  const stay = pyramid.filter((cube) => cube.gone === undefined && cube.power <= top);
  const leave = pyramid.filter((cube) => cube.gone !== undefined || (blown && cube.power > top));
  for (const cube of leave) cube.gone ??= -0.07 * (LAST + 1 - cube.power);
  world.pyramid = leave.concat(stay);
  let wait = 0;
  for (let power = FIRST + stay.length; power <= top; power++) {
    const block = blocks.find((other) => other.power === power && other.gone === undefined);
    const cube = stands(power);
    if (block && !still) {
      cube.x = block.x;
      cube.y = block.y;
      cube.way = -0.15 - wait++;
    }
    world.pyramid.push(cube);
  }
}

export function cubeAt({ places }: World, cube: Cube) {
  'worklet';
  const home = places.homes[cube.power - FIRST];
  if (cube.way >= 1) return { x: home.x, y: home.y, size: 1 };
  const way = Math.max(0, cube.way);
  const from = middle(places, cube.x, cube.y);
  const high = Math.max(Math.min(from.y, home.y) - 1.3 * places.cube, places.wordsTop + 0.3 * places.cube);
  // Up fast, over the top, and down onto its place.
  const y = (1 - way) * (1 - way) * from.y + 2 * way * (1 - way) * (2 * high - (from.y + home.y) / 2) + way * way * home.y;
  return { x: from.x + (home.x - from.x) * way, y, size: 1 + ((0.9 * places.board.cell) / places.cube) * (1 - way) - (1 - way) };
}

/** A touch lets a block hop, and ring. */
export function touchCube(world: World, x: number, y: number) {
  'worklet';
  const { places, pyramid, events } = world;
  for (const cube of pyramid) {
    const home = places.homes[cube.power - FIRST];
    if (cube.way < 1 || Math.max(Math.abs(x - home.x), Math.abs(y - home.y)) > 0.55 * places.cube) continue;
    cube.hop = 0;
    events.push({ what: 'ring', power: cube.power });
    return true;
  }
  return false;
}

/** One after another hops, from the ground up. */
function cheer({ pyramid, still }: World, rounds: number) {
  'worklet';
  for (const cube of pyramid) cube.hop = still ? 1 : -0.5 - (0.13 * (cube.power - FIRST)) / HOP - (rounds > 1 ? 0.6 : 0);
}

function scatter(world: World, cube: Cube) {
  'worklet';
  const side = world.places.cube;
  const { x, y } = cubeAt(world, cube);
  world.events.push({ what: 'crumble', power: cube.power });
  for (let n = 0; n < 36; n++) flake(world, cube.power, x, y + side * (((n * 0.618) % 1) - 0.5), 1.1 * side, 11 * cube.power + 3.7 * n);
}

export function stepCubes(world: World, dt: number) {
  'worklet';
  let gone = false;
  for (const cube of world.pyramid) {
    if (cube.gone !== undefined) {
      cube.gone += dt;
      if (cube.gone >= 0) {
        gone = true;
        scatter(world, cube);
      }
      continue;
    }
    if (cube.way < 1) {
      cube.way += dt / FLIGHT;
      if (cube.way >= 1) {
        cube.way = 1;
        world.events.push({ what: 'land', power: cube.power });
        if (cube.power === 9 || cube.power === LAST) cheer(world, cube.power === LAST ? 2 : 1);
      }
    }
    if (cube.hop < 1) {
      const before = cube.hop;
      cube.hop = Math.min(1, cube.hop + dt / HOP);
      if (before < 0 && cube.hop >= 0) world.events.push({ what: 'ring', power: cube.power });
    }
  }
  let top = 0;
  for (const cube of world.pyramid) if (cube.gone === undefined && cube.way === 1) top = Math.max(top, cube.power);
  const shine = shiningAt(top);
  if (world.lit !== shine) {
    const before = Math.floor(world.lit);
    world.lit = world.still || shine < world.lit ? shine : Math.min(shine, world.lit + dt / APART);
    if (Math.floor(world.lit) > before) world.events.push({ what: 'ring', power: FIRST + before });
  }
  if (gone) world.pyramid = world.pyramid.filter((cube) => cube.gone === undefined || cube.gone < 0);
}
