import { approach, swing } from '@/kit/numbers/motion';
import { clamp, hash01, rand } from '@/kit/numbers/random';
import { sendBees, stepBee } from './bees';
import { busyWith, stepErrands } from './errands';
import { FEW, follow, isPath, promise, SHIMMERS, slide, swap, trySwap } from './hands';
import { COLUMNS, KINDS, ROWS } from './looks';
import { columnOf, groupsOf, rowOf, swapsIn } from './rules';
import { type Garden, isEarth, isGrown, isTied, keptOf, kindsIn, leftIn, newStone, type Stone, thrives } from './world';

const STEP = 1 / 120;
/** Seconds that a stone rings, and then until the earth has closed over it. */
export const RINGS = 0.5;
export const SINKS = 0.42;
/** What has come up may be looked at, before the next stones lie down on it. */
const LOOKED_AT = 0.4;
const GRAVITY = 34;
/** So many seconds after the last earth was covered, the garden has been seen. */
const STANDS = 5;

/** The bare place that is nearest, and that no seed is on its way to. */
function nearestBare(world: Garden, from: number) {
  'worklet';
  const { plants, seedlings } = world;
  let [best, nearest] = [-1, 99];
  for (let cell = 0; cell < plants.length; cell++) {
    if (plants[cell] || !isEarth(world, cell) || seedlings.some(({ to }) => to === cell)) continue;
    const far = Math.hypot(columnOf(cell) - columnOf(from), rowOf(cell) - rowOf(from));
    if (far < nearest) [best, nearest] = [cell, far];
  }
  return best;
}

/** A bush drops a seed beside it, a little tree all round; and where hardly any earth is bare, any flower may throw one there. */
function sow(world: Garden, from: number, kind: number, size: number) {
  'worklet';
  const { plants, seedlings } = world;
  let left = size === 2 ? 8 : size;
  for (let cell = 0; cell < plants.length && left > 0; cell++) {
    const isBeside = Math.max(Math.abs(columnOf(cell) - columnOf(from)), Math.abs(rowOf(cell) - rowOf(from))) === 1;
    if (!isBeside || plants[cell] || !isEarth(world, cell)) continue;
    plants[cell] = { kind, size: 0, open: { at: 0, speed: 0 }, pressed: 0 };
    left--;
  }
  const bare = plants.filter((plant, cell) => !plant && isEarth(world, cell)).length;
  const to = bare <= FEW && rand(world) < 0.6 ? nearestBare(world, from) : -1;
  if (to >= 0) seedlings.push({ from, to, kind, age: 0 });
}

function ring(world: Garden, stone: Stone, cell: number, dt: number) {
  'worklet';
  const { stones, plants, events, full } = world;
  const before = stone.rings ?? 0;
  const now = before + dt;
  stone.rings = now;
  if (before < 0 && now >= 0) {
    stone.tilt.speed += 8;
    events.push({ what: 'rings', kind: stone.kind, nth: columnOf(cell) + rowOf(cell), chain: world.chain });
  }
  const opens = RINGS + 0.7 * SINKS;
  if (before < opens && now >= opens && isEarth(world, cell)) {
    const old = plants[cell];
    if (full === undefined) {
      plants[cell] = { kind: stone.kind, size: stone.leaves, open: { at: 0, speed: 0 }, pressed: 0 };
      sow(world, cell, stone.kind, stone.leaves);
      events.push({ what: 'grows', kind: stone.kind, size: stone.leaves });
    } else if (old) old.open.speed += 3;
  }
  if (now > RINGS + SINKS) stones[cell] = undefined;
}

/** Most stones just lie there. */
function lies({ falling, rings, x, y, tilt }: Stone) {
  'worklet';
  return !falling && rings === undefined && !x.at && !x.speed && !y.at && !y.speed && !tilt.at && !tilt.speed;
}

function stepStone(world: Garden, stone: Stone, cell: number, dt: number) {
  'worklet';
  const { hand, events } = world;
  swing(stone.tilt, 0, dt, 26, 0.16);
  if (stone.rings !== undefined) ring(world, stone, cell, dt);
  if (stone.falling) {
    stone.y.speed += GRAVITY * dt;
    stone.y.at += stone.y.speed * dt;
    if (stone.y.at < 0) return;
    stone.y.at = 0;
    if (stone.y.speed > 3) {
      stone.tilt.speed += 0.5 * stone.y.speed * (hash01(cell + stone.kind) - 0.5);
      events.push({ what: 'lands' });
    }
    stone.falling = stone.y.speed > 3;
    stone.y.speed *= stone.falling ? -0.2 : 0;
    return;
  }
  const row = rowOf(cell);
  const isHeld = hand && (cell === hand.cell || cell === hand.other || (hand.across && rowOf(hand.cell) === row && isPath(world, cell)));
  if (isHeld) return;
  swing(stone.x, 0, dt, 24, 0.72);
  swing(stone.y, 0, dt, 24, 0.72);
}

/** Stones come down where some have gone, and new ones roll in over the rim. */
function fillUp(world: Garden) {
  'worklet';
  const { stones, pond } = world;
  for (let column = 0; column < COLUMNS; column++) {
    // on a pond nothing stays: what falls there skips on to the next place
    const cells: number[] = [];
    for (let row = ROWS - 1; row >= 0; row--) if (!pond.includes(row * COLUMNS + column)) cells.push(row * COLUMNS + column);
    let free = 0;
    for (const cell of cells) {
      const stone = stones[cell];
      if (!stone) continue;
      const to = cells[free++];
      if (to === cell) continue;
      stone.y.at -= rowOf(to) - rowOf(cell);
      stone.falling = true;
      stones[to] = stone;
      stones[cell] = undefined;
    }
    for (let n = free; n < cells.length; n++) {
      const above = rowOf(cells[n]) + 0.6 + 0.9 * (n - free) + 0.3 * rand(world);
      stones[cells[n]] = newStone(Math.floor(KINDS * rand(world)), above);
    }
  }
  world.unsure = true;
}

/** Whether a hand finds anything to swap. On a path it would slide the whole row. */
export function swapsOf(world: Garden, changed?: number[]) {
  'worklet';
  const kinds = changed ?? kindsIn(world);
  const tied = world.weed.filter((cell) => isTied(world, cell));
  return swapsIn(kinds, world.pond, tied).filter(({ one, other }) => rowOf(one) !== rowOf(other) || !isPath(world, one));
}

function canGoOn(world: Garden, kinds: number[]) {
  'worklet';
  return swapsOf(world, kinds).length > 0;
}

/** With no swap left a breeze mixes the stones, until there is one. */
function mixUp(world: Garden) {
  'worklet';
  const { stones, events } = world;
  events.push({ what: 'slides' });
  for (let tries = 0; tries < 200; tries++) {
    for (let cell = stones.length - 1; cell > 0; cell--) {
      const other = Math.floor((cell + 1) * rand(world));
      const [a, b] = [stones[cell], stones[other]];
      if (!a || !b || a === b) continue;
      const [dx, dy] = [columnOf(other) - columnOf(cell), rowOf(other) - rowOf(cell)];
      a.x.at -= dx;
      a.y.at -= dy;
      b.x.at += dx;
      b.y.at += dy;
      stones[cell] = b;
      stones[other] = a;
    }
    const kinds = kindsIn(world);
    if (canGoOn(world, kinds) && !groupsOf(kinds).length) return;
  }
}

/** The two shake their heads, and go back. */
function refuse(world: Garden) {
  'worklet';
  const { tried, stones, events } = world;
  if (!tried) return;
  if ('row' in tried) slide(world, tried.row, -tried.by);
  else {
    swap(world, tried.one, tried.other);
    for (const cell of [tried.one, tried.other]) {
      const stone = stones[cell];
      if (stone) stone.tilt.speed += 13;
    }
  }
  world.tried = undefined;
  events.push({ what: 'refused' });
}

/** No earth is bare, none of it dry, and nothing tied. */
function finishWhenFull(world: Garden) {
  'worklet';
  const { stones } = world;
  if (world.full === undefined && !world.unsure && isGrown(world)) {
    world.full = 0;
    world.hand = undefined;
    world.errand = undefined;
    world.events.push({ what: 'full', kept: { ...keptOf(world), full: true } });
    // from the middle outwards every stone becomes the heart of its flower
    stones.forEach((stone, cell) => {
      if (stone) stone.rings = -0.5 - 0.16 * Math.hypot(columnOf(cell) - (COLUMNS - 1) / 2, rowOf(cell) - (ROWS - 1) / 2);
    });
    if (!world.still) sendBees(world);
  }
}

/** What a quick hand has swapped meanwhile has its turn. */
function goOn(world: Garden) {
  'worklet';
  const { waiting } = world;
  world.waiting = undefined;
  if (waiting && world.full === undefined) trySwap(world, waiting.one, waiting.other);
}

function settle(world: Garden) {
  'worklet';
  const { tried, stones } = world;
  world.unsure = false;
  const moved = tried && 'one' in tried ? [tried.one, tried.other] : [];
  const groups = groupsOf(kindsIn(world), moved);
  if (groups.length) {
    // what a quick hand swaps meanwhile begins a chain of its own
    world.chain = tried ? 1 : world.chain + 1;
    world.tried = undefined;
    for (const { cells, heart } of groups) {
      if (world.hand && cells.includes(world.hand.cell)) world.hand = undefined;
      cells.forEach((cell, nth) => {
        const stone = stones[cell];
        if (!stone) return;
        stone.rings = -0.075 * nth - 0.001;
        stone.leaves = cell === heart ? clamp(cells.length - 3, 0, 2) : 0;
      });
    }
    // Whoever leaves now finds this swap done.
    world.events.push({ what: 'swapped', kept: keptOf(world) });
    return goOn(world);
  }
  refuse(world);
  // Others may have rolled in between the two, and back they ring.
  if (groupsOf(kindsIn(world)).length) {
    world.unsure = true;
    return;
  }
  if (!canGoOn(world, kindsIn(world))) mixUp(world);
  world.events.push({ what: 'settled', chain: world.chain, kept: keptOf(world) });
  world.chain = 0;
  finishWhenFull(world);
  goOn(world);
}

function isCalm({ falling, rings, x, y }: Stone) {
  'worklet';
  return !falling && rings === undefined && Math.abs(x.at) + Math.abs(y.at) < 0.04;
}

function stepOnce(world: Garden, dt: number) {
  'worklet';
  const { stones, plants, hand, pond } = world;
  if (hand) follow(world, hand, dt);
  let gaps = 0;
  let busy = 0;
  for (let cell = 0; cell < stones.length; cell++) {
    const stone = stones[cell];
    const plant = plants[cell];
    if (stone && !lies(stone)) stepStone(world, stone, cell, dt);
    if (plant) {
      swing(plant.open, thrives(world, cell) ? 1 : 0.46, dt, 15, 0.34);
      const weighs = stone && !(stone.y.at < -0.4) && (stone.rings ?? 0) < RINGS;
      plant.pressed = approach(plant.pressed, weighs ? 1 : 0, dt, weighs ? 0.05 : 0.16);
    }
    const held = hand && (cell === hand.cell || cell === hand.other || (hand.across && rowOf(hand.cell) === rowOf(cell)));
    if (pond.includes(cell)) continue;
    if (!stone) gaps++;
    else if (!held && !isCalm(stone)) busy++;
  }
  if (world.full !== undefined) {
    const before = world.full;
    world.full += dt;
    if (before < STANDS && world.full >= STANDS) world.events.push({ what: 'stands' });
    for (const bee of world.bees) stepBee(world, bee, dt);
    return;
  }
  const rings = stones.some((stone) => stone?.rings !== undefined);
  world.bare = gaps && !rings ? world.bare + dt : 0;
  if (world.bare > LOOKED_AT) fillUp(world);
  else if (world.unsure && !busy && !gaps) settle(world);
}

export function stepGarden(world: Garden, dt: number) {
  'worklet';
  world.seconds += dt;
  world.idle += dt;
  world.due = Math.min(world.due + dt, 0.1);
  for (; world.due >= STEP; world.due -= STEP) stepOnce(world, STEP);
  promise(world, dt);
  stepErrands(world, dt);
}

export function resting(world: Garden) {
  'worklet';
  const { hand, unsure, stones, plants, bees, full, pond, shown } = world;
  if (hand || unsure || shown.length || busyWith(world) || (full !== undefined && (full < STANDS + 0.1 || bees.some(({ home }) => !home))))
    return false;
  const still = stones.every(
    (stone) => !stone || (isCalm(stone) && stone.tilt.speed === 0 && stone.x.speed === 0 && stone.y.speed === 0 && stone.glow === 0),
  );
  return (
    still &&
    (full !== undefined || world.idle > SHIMMERS.until || leftIn(world).length > FEW) &&
    (full !== undefined || stones.every((stone, cell) => stone || pond.includes(cell))) &&
    plants.every((plant) => !plant || plant.open.speed === 0)
  );
}
