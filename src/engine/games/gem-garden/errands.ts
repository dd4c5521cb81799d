import { approach, swing } from '@/kit/numbers/motion';
import { clamp, rand } from '@/kit/numbers/random';
import { COLUMNS, KINDS, ROWS } from './looks';
import { columnOf, rowOf } from './rules';
import { type Errand, type Garden, isEarth } from './world';

/** Quicker than this, a finger slips off the weed: in places a second. */
const SLIPS = 9;
const MOST_DROPS = 60;
/** So many seconds a seed is in the air. */
export const SEED_FLIES = 0.8;
/** How far it soaks in, in places. */
const ROUND = [
  [0, 0],
  [-0.8, 0],
  [0.8, 0],
  [0, -0.6],
  [0, 0.6],
] as const;
/** So far water falls, in points. */
const FALLS = 71;

/** The place under a point of the window, or -1. */
function cellUnder({ place }: Garden, px: number, py: number) {
  'worklet';
  const [column, row] = [Math.floor((px - place.x) / place.cell), Math.floor((py - place.y) / place.cell)];
  return column >= 0 && column < COLUMNS && row >= 0 && row < ROWS ? row * COLUMNS + column : -1;
}

/** Where the weed can be taken: at its tip, or where it has been pulled out so far. */
export function tipOf({ weed, torn, place }: Garden) {
  'worklet';
  const cell = weed[Math.max(0, Math.ceil(weed.length - torn) - 1)];
  return { x: place.x + (columnOf(cell) + 0.5) * place.cell, y: place.y + (rowOf(cell) + 0.5) * place.cell };
}

/** A seed of yesterday falls, and something is up already. */
function shakeOut(world: Garden, x: number, y: number) {
  'worklet';
  const cell = cellUnder(world, x, y);
  const { errand, plants, events } = world;
  if (!errand || cell < 0 || cell === errand.last || world.seeds <= 0) return;
  errand.last = cell;
  if (plants[cell] || !isEarth(world, cell)) return;
  plants[cell] = { kind: Math.floor(KINDS * rand(world)), size: 0, open: { at: 0, speed: 0 }, pressed: 0 };
  world.seeds--;
  events.push({ what: 'sown' });
}

/** Whether a finger takes something up that is no stone. */
export function takeUp(world: Garden, finger: number, x: number, y: number) {
  'worklet';
  const { place, can, full, weed, thrown, seeds } = world;
  const { size } = place.can;
  const begin = (does: Errand['does']) => {
    'worklet';
    world.errand = { finger, does, x, y, wasX: x, wasY: y, speed: 0, last: -1 };
    return true;
  };
  if (Math.abs(x - place.can.x - can.x.at) < 0.5 * size && Math.abs(y - place.can.y + 0.28 * size - can.y.at) < 0.5 * size)
    return begin('waters');
  const { hive } = place;
  if (Math.abs(x - hive.x) < 0.45 * hive.size && Math.abs(y - hive.y + 0.3 * hive.size) < 0.45 * hive.size) {
    if (!world.memories.length) {
      world.events.push({ what: 'hums' });
      return false;
    }
    // one garden at each touch, and the newest again after the oldest
    world.recalled = (world.recalled + 1) % world.memories.length;
    world.events.push({ what: 'recalls' });
    return begin('recalls');
  }
  if (full !== undefined) return false;
  if (weed.length && !thrown) {
    const tip = tipOf(world);
    if (Math.hypot(x - tip.x, y - tip.y) < 0.75 * place.cell) return begin('weeds');
  }
  if (seeds > 0 && cellUnder(world, x, y) >= 0) {
    begin('sows');
    shakeOut(world, x, y);
    return true;
  }
  return false;
}

export function carry(world: Garden, x: number, y: number) {
  'worklet';
  const { errand, place, weed } = world;
  if (!errand) return;
  const far = Math.hypot(x - errand.x, y - errand.y);
  errand.x = x;
  errand.y = y;
  if (errand.does === 'sows') shakeOut(world, x, y);
  if (errand.does !== 'weeds') return;
  // slowly, it comes; in haste, the hand slips off
  if (errand.speed > SLIPS) {
    world.torn = Math.max(0, world.torn - 1.5);
    world.errand = undefined;
    world.events.push({ what: 'slips' });
    return;
  }
  const before = world.torn;
  world.torn = Math.min(weed.length, world.torn + (0.8 * far) / place.cell);
  if (Math.floor(before) !== Math.floor(world.torn)) world.events.push({ what: 'tears' });
}

/** All of it is out, with its root: also without a hand. */
export function pullOut(world: Garden) {
  'worklet';
  world.torn = world.weed.length;
  world.thrown = 0.001;
  world.unsure = true;
  world.events.push({ what: 'weeded' });
}

export function putDown(world: Garden) {
  'worklet';
  const { errand, weed, torn, full } = world;
  world.errand = undefined;
  if (full !== undefined) return;
  if (errand?.does === 'waters' || errand?.does === 'sows') world.unsure = true;
  if (errand?.does !== 'weeds' || torn < weed.length) return;
  world.dropped = { x: errand.x, y: errand.y };
  pullOut(world);
}

/** Water falls on a place, and what grows there opens. */
export function water(world: Garden, cell: number) {
  'worklet';
  const plant = world.plants[cell];
  if (plant && world.wet[cell]) plant.open.speed -= 0.5;
  world.wet[cell] = true;
}

function pour(world: Garden, dt: number) {
  'worklet';
  const { errand, place, can, drops, events } = world;
  const { size } = place.can;
  const holds = errand?.does === 'waters' ? errand : undefined;
  // over the bed its rose hangs above the finger, and the water falls there: so it gets into every corner
  const rim = place.y - 0.3 * place.cell;
  const near = holds ? clamp((holds.y - rim) / (0.5 * place.cell) + 1, 0, 1) : 0;
  const over = holds !== undefined && near === 1 && holds.y < place.y + (ROWS + 0.4) * place.cell;
  const a = swing(can.x, holds ? holds.x - place.can.x + near * (0.46 * size + 10) : 0, dt, holds ? 30 : 9, 0.8);
  const b = swing(can.y, holds ? holds.y - place.can.y + 0.2 * size - near * (0.08 * size + FALLS) : 0, dt, holds ? 30 : 9, 0.8);
  const c = swing(can.lean, over ? 1 : 0, dt, 9, 0.6);
  if (over && can.lean.at > 0.6 && drops.length < MOST_DROPS) {
    const wide = 0.16 * size;
    for (let n = 0; n < 2; n++)
      drops.push({
        x: place.can.x + can.x.at - 0.46 * size + wide * (rand(world) - 0.5),
        y: place.can.y + can.y.at - 0.12 * size + 6 * rand(world),
        vx: -30 + 60 * (rand(world) - 0.5),
        age: 0,
      });
    if (Math.floor(3 * world.seconds) !== Math.floor(3 * (world.seconds - dt))) events.push({ what: 'pours' });
  }
  for (let n = drops.length - 1; n >= 0; n--) {
    const drop = drops[n];
    drop.age += dt;
    drop.x += drop.vx * dt;
    drop.y += (90 + 700 * drop.age) * dt;
    if (drop.age < 0.34) continue;
    // it soaks in round about
    for (const [dx, dy] of ROUND) {
      const cell = cellUnder(world, drop.x + dx * place.cell, drop.y + dy * place.cell);
      if (cell >= 0) water(world, cell);
    }
    drops.splice(n, 1);
    // the last drops fall after the can was let go of
    if (!drops.length && world.full === undefined) world.unsure = true;
  }
  return a || b || c || drops.length > 0;
}

/** What is held, poured, thrown away, and the rings on the pond. */
export function stepErrands(world: Garden, dt: number) {
  'worklet';
  const { errand, place, ripples, stones, pond } = world;
  if (errand) {
    const way = Math.hypot(errand.x - errand.wasX, errand.y - errand.wasY) / place.cell;
    errand.speed = approach(errand.speed, way / Math.max(dt, 0.001), dt, 0.06);
    [errand.wasX, errand.wasY] = [errand.x, errand.y];
  }
  world.carries = pour(world, dt);
  if (world.thrown > 0 && world.thrown < 1) world.thrown = clamp(world.thrown + dt / 1.8, 0, 1);
  const { seedlings, plants } = world;
  for (let n = seedlings.length - 1; n >= 0; n--) {
    const { to, kind } = seedlings[n];
    seedlings[n].age += dt;
    if (seedlings[n].age < SEED_FLIES) continue;
    plants[to] ??= { kind, size: 0, open: { at: 0, speed: 0 }, pressed: 0 };
    seedlings.splice(n, 1);
    world.unsure = true;
    world.events.push({ what: 'sown' });
  }
  for (const ripple of ripples) ripple.age += dt;
  if (ripples.length && ripples[0].age > 1.1) ripples.shift();
  if (!pond.length) return;
  // a stone that crosses the water touches it here and there
  stones.forEach((stone, cell) => {
    if (!stone || stone.falling) return;
    const [x, y] = [columnOf(cell) + stone.x.at, rowOf(cell) + stone.y.at];
    const under = Math.round(y) * COLUMNS + Math.round(x);
    if (!pond.includes(under) || ripples.some((ripple) => ripple.age < 0.4 && Math.hypot(ripple.x - x, ripple.y - y) < 0.8)) return;
    ripples.push({ x, y, age: 0 });
    world.events.push({ what: 'skips' });
  });
}

export function busyWith({ errand, carries, thrown, ripples, seedlings }: Garden) {
  'worklet';
  return errand !== undefined || carries || (thrown > 0 && thrown < 1) || ripples.length > 0 || seedlings.length > 0;
}
