import { clamp, lerp, rand } from '@/kit/numbers/random';
import { type Cube, type Flight, HALVES, MOST, newCube, ROOM, restY, type World } from './cubes';
import { fling } from './drops';

/** Seconds from one landing to the next. */
const LATER = 0.08;
/** With each so many leaps without a rest one more cube comes. */
const JOINS = 3;
/** So shortly before it lands a cube has no time to turn over once more. */
const SOON = 0.25;
/** How fast a cube that is knocked in the air is squeezed, in half edges a second. */
const KNOCK = 7;

/** How far it is turned from lying on one of its sides. */
export function nearestTurn({ cos, sin }: Cube) {
  'worklet';
  const angle = Math.atan2(sin, cos);
  return angle - (Math.PI / 2) * Math.round((2 * angle) / Math.PI);
}

/** Sends a cube up so that it comes down after some seconds, upright, so far aside of the one below it. It touches nothing on its way. */
function fly(cube: Cube, aside: number, y: number, seconds: number, turns: number, counts: boolean) {
  'worklet';
  const { gravity } = ROOM;
  const vy = (y - cube.y) / seconds - (gravity * seconds) / 2;
  const spin = (2 * Math.PI * turns - nearestTurn(cube)) / seconds;
  for (const point of cube.points) {
    // it keeps its wobble
    point.vx -= (spin - cube.spin) * (point.y - cube.y);
    point.vy += vy - cube.vy + (spin - cube.spin) * (point.x - cube.x);
  }
  cube.alone = true;
  cube.flight = { left: seconds, turns: counts ? Math.abs(turns) : 0, done: 0, turned: 0, aside };
}

/** Also while all of them are squashed. */
function sitsOn({ x, y, half, flight }: Cube, below: Cube, reach = 1.5) {
  'worklet';
  return !flight && Math.abs(x - below.x) < below.half + 0.3 * half && y < below.y && y > below.y - reach * (half + below.half);
}

export function inPlace({ cubes }: World, rank: number) {
  'worklet';
  const { x, y, half, flight, alone } = cubes[rank];
  if (flight || alone) return false;
  if (rank === 0) return Math.abs(x) < 0.4 * half && Math.abs(y + half) < 0.4 * half;
  const below = cubes[rank - 1];
  return Math.abs(x - below.x) < below.half && Math.abs(y - below.y + below.half + half) < 0.45 * half + 0.3 * below.half;
}

/** The next smaller one comes from above: it falls, unless it has to land later. */
export function addCube(world: World, seconds = 0) {
  'worklet';
  const { cubes, place, still } = world;
  const rank = cubes.length;
  const cube = newCube(rank, 6 * (rand(world) - 0.5), -place.ceiling - 90, still);
  cubes.push(cube);
  fly(cube, 0, restY(rank), Math.max(seconds, Math.sqrt((2 * (restY(rank) - cube.y)) / ROOM.gravity)), 0, false);
  world.played = false;
  world.kept = { ...world.kept, cubes: cubes.length };
  world.events.push({ what: 'more', cubes: cubes.length }, { what: 'changed', kept: world.kept });
}

/** Everything that sits on the one that was pressed flies up, turns over, and comes down on its place, or beside it. */
export function sling(world: World, from: number, lean: number, depth: number) {
  'worklet';
  const { cubes, fingers, place, still } = world;
  const power = clamp((depth - 0.25) / 0.25, 0, 1);
  const aside = Math.abs(lean);
  const way = aside > 0.12 ? Math.sign(lean) : rand(world) < 0.5 ? -1 : 1;
  let riders = 0;
  for (let rank = from + 1; rank < cubes.length && sitsOn(cubes[rank], cubes[rank - 1]); rank++) riders++;
  const strays = cubes.slice(from + riders + 1).filter((one) => !one.flight && !fingers.some(({ cube }) => cube === one));
  if (riders + strays.length === 0 || power < 0.1) return;
  if (world.slings > 0 && strays.length > 0) world.fell = true; // from now on it is only for fun
  // The taller the tower, the less room is left above it.
  const top = -restY(from + riders);
  const rise = Math.min(lerp(40, still ? 200 : 430, power), Math.max(150, place.ceiling - top + 70));
  const seconds = 2 * Math.sqrt((2 * rise) / ROOM.gravity);
  for (let n = 1; n <= riders; n++) {
    const cube = cubes[from + n];
    const below = HALVES[from + n - 1];
    const off = Math.max(0, aside - 0.35) * 0.5 + (rand(world) - 0.5) * (0.1 + 1.1 * aside * aside * power + 0.3 * world.slings);
    const turns = Math.min(still ? 1 : 9, Math.round(power * (0.75 + 1.9 * aside) * (1 + 0.09 * n)));
    fly(cube, way * off * below, restY(from + n), seconds + LATER * (n - 1), way * turns, !world.fell);
  }
  // What lies beside the tower is swept along, and finds its place again.
  for (const cube of strays) {
    fly(cube, 0, restY(cube.rank), seconds + LATER * (cube.rank - from), still ? 0 : way, false);
    world.events.push({ what: 'hop', half: cube.half });
  }
  const last = seconds + LATER * (riders - 1);
  world.reach = top + 1.4 * HALVES[from + riders] + (ROOM.gravity * last * last) / 8;
  world.slings++; // whoever slings them again before they stand finds them ever harder to catch
  // Who plays on and on never sees them stand: the next one joins them in the air.
  if (world.slings % JOINS === 0 && cubes.length < MOST) addCube(world, seconds + LATER * (cubes.length - from));
  world.events.push({ what: 'slung', cubes: riders, power });
}

/** A knock on one that flies turns it over once more before it lands. Too late for that, it only gives way a little. */
export function spinOn({ fell, slings, events }: World, { points, x, y, half, spin }: Cube, flight: Flight) {
  'worklet';
  const late = flight.left < SOON;
  const turn = late ? 0 : ((spin < 0 ? -1 : 1) * 2 * Math.PI) / flight.left;
  for (const point of points) {
    const [u, v] = [point.x - x, point.y - y];
    point.vx += KNOCK * u - turn * v;
    point.vy += turn * u - KNOCK * v;
  }
  if (slings > 0 && !fell && !late) flight.turns++;
  events.push({ what: 'poke', half });
}

/** From the first that is out of its place on, all hop back to theirs. */
export function hopBack(world: World) {
  'worklet';
  const { cubes } = world;
  let first = 0;
  while (first < cubes.length && inPlace(world, first)) first++;
  if (first === cubes.length) return false;
  world.fell = true;
  let last = 0;
  for (let rank = first; rank < cubes.length; rank++) {
    const cube = cubes[rank];
    const y = restY(rank);
    const rise = Math.max(0, cube.y - y) + 60;
    const seconds = Math.sqrt((2 * rise) / ROOM.gravity) + Math.sqrt((2 * (rise - cube.y + y)) / ROOM.gravity);
    last = Math.max(seconds, last + 0.1); // they come down in their order
    fly(cube, 0, y, last, world.still || rank === 0 ? 0 : -Math.sign(cube.x || 1), false);
    world.events.push({ what: 'hop', half: cube.half });
  }
  return true;
}

/** One more is done: it is heard, and flings a drop at the wall behind. */
function somersault(world: World, cube: Cube, flight: Flight) {
  'worklet';
  flight.done++;
  world.events.push({ what: 'turn', nth: fling(world, cube) });
}

/** On its way a cube follows the one that it will land on. */
export function steer(world: World, cube: Cube, dt: number) {
  'worklet';
  const { flight, rank, x, y, vx, spin } = cube;
  if (!flight) return;
  flight.left -= dt;
  flight.turned += Math.abs(spin) * dt;
  if (flight.done < flight.turns && flight.turned > 2 * Math.PI * (flight.done + 1) - 0.3) somersault(world, cube, flight);
  const to = (world.cubes[rank - 1]?.x ?? 0) + flight.aside;
  const change = (to - x) / Math.max(0.05, flight.left) - vx;
  // It comes down on one of its sides, also where it falls a little longer than was thought.
  const turn = flight.left < 0.07 ? -nearestTurn(cube) / 0.05 - spin : 0;
  for (const point of cube.points) {
    point.vx += change - turn * (point.y - y);
    point.vy += turn * (point.x - x);
  }
}

/** Whether a flight ends within this frame: on the one below it, wherever that has got to, or when its time is over. */
export function arrives({ cubes }: World, { flight, rank, x, y, half, vy }: Cube, dt: number) {
  'worklet';
  if (!flight || flight.left > 0.3) return false;
  const below = cubes[rank - 1];
  if (!below || below.flight || Math.abs(x - below.x) > below.half) return flight.left <= 0;
  const fall = vy - below.vy;
  return flight.left < -0.3 || (fall > 0 && y + half + fall * dt > below.y - 0.96 * below.half);
}

/** The end of a flight: a slap that presses it flat for a moment, and does not throw it off again. */
export function land(world: World, cube: Cube) {
  'worklet';
  const { flight, rank, x, y, half, vx, vy, spin } = cube;
  if (!flight) return;
  cube.flight = undefined;
  cube.alone = false;
  const below = world.cubes[rank - 1];
  if (rank > 0 && !sitsOn(cube, below, 2.2)) return;
  world.turns += flight.turns;
  while (flight.done < flight.turns) somersault(world, cube, flight);
  const hit = vy - (below?.vy ?? 0);
  for (const point of cube.points) {
    const u = (point.x - x) / half;
    const v = (point.y - y) / half;
    point.vx += (below?.vx ?? 0) - vx + spin * (point.y - y) + 0.35 * hit * u;
    point.vy += -0.8 * hit - spin * (point.x - x) - 0.42 * hit * v;
  }
  // The one below takes the blow with its upper side.
  const blow = below ? (0.8 * hit * half * half) / (below.half * below.half) : 0;
  for (const point of below?.points ?? []) point.vy += 0.5 * blow * (1 - (point.y - below.y) / below.half);
}
