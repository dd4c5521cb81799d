import { rand } from '@/kit/numbers/random';
import { stir } from '../../shared/balls/balls';
import { ACROSS, beside, homeX, homeY } from './ceiling';
import type { Hung, World } from './world';

/** How firmly glass holds on to glass, and to its hook. Where much hangs by little, it sinks a little. */
const HOLDS = 1500;
const WEIGHT = 260;
/** Glass on glass takes the edge off a push, the air the rest of it. */
const RUBS = 5;
const AIR = 1.1;
/** Small ones behind the stone: they have fallen back into the room. */
export const SMALL = 0.56;

/** Pulls every bubble back to its neighbours, so that a touch runs through all of them. Tells how fast the quickest is. */
export function swingAll({ hung }: World, dt: number) {
  'worklet';
  let most = 0;
  for (let cell = 0; cell < hung.length; cell++) {
    const one = hung[cell];
    if (!one) continue;
    let ax = -AIR * one.vx;
    let ay = WEIGHT - AIR * one.vy;
    if (cell < ACROSS) {
      // A hook lets it swing to the side, and hardly down.
      ax -= 0.8 * HOLDS * one.x + RUBS * one.vx;
      ay -= 2.2 * HOLDS * one.y + RUBS * one.vy;
    }
    for (let way = 0; way < 6; way++) {
      const next = beside(cell, way);
      const other = next < 0 ? undefined : hung[next];
      if (!other) continue;
      ax += HOLDS * (other.x - one.x) + RUBS * (other.vx - one.vx);
      ay += HOLDS * (other.y - one.y) + RUBS * (other.vy - one.vy);
    }
    one.vx += ax * dt;
    one.vy += ay * dt;
  }
  for (const one of hung) {
    if (!one) continue;
    one.x += one.vx * dt;
    one.y += one.vy * dt;
    most = Math.max(most, Math.abs(one.vx), Math.abs(one.vy));
  }
  return most;
}

/** All that hold together from one cell on, and how many steps each is away; only of one colour, if it is given. */
export function together({ hung }: World, from: number[], colour?: number) {
  'worklet';
  const steps: number[] = hung.map(() => -1);
  const list = from.filter((cell) => hung[cell]);
  for (const cell of list) steps[cell] = 0;
  for (let n = 0; n < list.length; n++) {
    for (let way = 0; way < 6; way++) {
      const next = beside(list[n], way);
      const other = next < 0 ? undefined : hung[next];
      if (!other || steps[next] >= 0 || (colour !== undefined && other.colour !== colour)) continue;
      steps[next] = steps[list[n]] + 1;
      list.push(next);
    }
  }
  return { list, steps };
}

export function dropOne(world: World, colour: number, x: number, y: number, vx: number, vy: number) {
  'worklet';
  const { heap, place } = world;
  // None lies on the very top of the stone: it would wait there for long.
  const aside = Math.abs(x - place.width / 2) < 3 ? 3 : 0;
  heap.balls.push({ x: x + aside, y, vx, vy, radius: 0.96 * place.radius, turn: 0, spin: 0, colour, to: 0, light: 0 });
  stir(heap);
}

/** The next ball is of a colour that still hangs there. */
export function refill(world: World) {
  'worklet';
  const { queue, hung, kind } = world;
  if (kind === 'hang') return;
  const colours: number[] = [];
  for (const one of hung) if (one && one.fuse < 0) colours.push(one.colour);
  while (queue.length < 3 && colours.length) queue.push(colours[Math.floor(colours.length * rand(world))]);
}

/** A ball that fits nothing any more is changed for another. */
function freshen(world: World) {
  'worklet';
  const { queue, hung, kind } = world;
  if (kind === 'hang' || hung.every((one) => !one)) return;
  const useful = queue.filter((colour) => hung.some((one) => one?.colour === colour));
  if (useful.length === queue.length) return;
  if (useful[0] !== queue[0]) world.loaded = 0;
  world.queue = useful;
  refill(world);
}

/** Another chandelier is blown below the rod, row by row. */
export function lower(world: World, hung: World['hung'], queue: number[]) {
  'worklet';
  world.hung = hung;
  world.queue = queue;
  world.told = false;
  hung.forEach((one, cell) => {
    if (!one) return;
    one.y = -0.6 * world.place.radius;
    one.grown = -2 * 2 ** Math.floor(cell / ACROSS);
  });
  world.events.push({ what: 'comes' });
}

/** What hangs on nothing comes down. */
export function letFall(world: World) {
  'worklet';
  const { hung, place, events } = world;
  const { steps } = together(
    world,
    Array.from({ length: ACROSS }, (_, cell) => cell),
  );
  let count = 0;
  // The last one or two let go by themselves: nobody has to wait for their colour.
  const lonely = world.kind !== 'hang' && steps.filter((step) => step >= 0).length < 3;
  hung.forEach((one, cell) => {
    if (!one || (steps[cell] >= 0 && !lonely) || one.fuse >= 0) return;
    dropOne(world, one.colour, homeX(place, cell) + one.x, homeY(place, cell) + one.y, one.vx, Math.min(one.vy, 60));
    hung[cell] = undefined;
    count++;
  });
  if (count) events.push({ what: 'fell', count });
  freshen(world);
  if (world.bare < 0 && world.kind !== 'hang' && hung.every((one) => !one)) {
    if (world.comes > 0) return;
    if (world.more.length) {
      world.comes = 1.4;
      return;
    }
    world.bare = 0;
    events.push({ what: 'bare' });
  }
}

function burst(world: World, one: Hung, cell: number) {
  'worklet';
  const { place, hung, pops, events } = world;
  const [x, y] = [homeX(place, cell) + one.x, homeY(place, cell) + one.y];
  pops.push({ x, y, size: place.radius, colour: one.colour, age: 0, seed: cell + 7 * world.seconds });
  hung[cell] = undefined;
  events.push({ what: 'burst', colour: one.colour, high: 1 - (y - place.ceiling) / (place.floor - place.ceiling) });
  for (let way = 0; way < 6; way++) {
    const next = beside(cell, way);
    const other = next < 0 ? undefined : hung[next];
    if (!other) continue;
    const [dx, dy] = [homeX(place, next) - x, homeY(place, next) - y];
    const far = Math.hypot(dx, dy) || 1;
    other.vx += (70 * dx) / far;
    other.vy += (70 * dy) / far;
    other.rings = Math.max(other.rings, 0.5);
  }
}

/** Bubbles swell a little, and burst one after the other, away from where they were touched. */
export function burnFuses(world: World, dt: number) {
  'worklet';
  const { hung } = world;
  let burning = false;
  let gone = false;
  hung.forEach((one, cell) => {
    if (!one) return;
    one.grown += (1 - one.grown) * (1 - Math.exp(-dt / 0.07));
    // Those that somebody has hung go on shining.
    one.rings *= world.kind === 'hang' && world.bare >= 0 && one.rings < 2 ? 1 : Math.exp(-dt / 0.35);
    if (one.fuse < 0) return;
    one.fuse -= dt;
    if (one.fuse > 0) {
      burning = true;
      return;
    }
    burst(world, one, cell);
    gone = true;
  });
  if (gone && !burning) letFall(world);
}

const [BLUE, PINK, GREEN, ORANGE, YELLOW] = [0, 1, 2, 3, 4];

/** Soft glass: where yellow meets blue both turn green, and with pink orange. */
function mix(world: World, cell: number) {
  'worklet';
  const { hung, events } = world;
  const one = hung[cell];
  if (world.kind !== 'soft' || !one) return;
  for (let way = 0; way < 6; way++) {
    const next = beside(cell, way);
    const other = next < 0 ? undefined : hung[next];
    if (!other || (one.colour !== YELLOW && other.colour !== YELLOW)) continue;
    const partner = one.colour === YELLOW ? other.colour : one.colour;
    const mixed = partner === BLUE ? GREEN : partner === PINK ? ORANGE : -1;
    if (mixed < 0) continue;
    one.colour = mixed;
    other.colour = mixed;
    one.rings = 2;
    other.rings = 2;
    events.push({ what: 'mixes' });
    const { list, steps } = together(world, [cell], mixed);
    if (list.length > 2) {
      for (const alike of list) {
        const burning = hung[alike];
        if (burning) burning.fuse = 0.45 + 0.075 * steps[alike];
      }
    }
    return;
  }
}

/** A new bubble takes the free place nearest to where it is, and brings its push along. */
export function nestle(world: World, colour: number, x: number, y: number, vx: number, vy: number) {
  'worklet';
  const { hung, place, events } = world;
  let best = -1;
  let least = 1e9;
  for (let cell = 0; cell < hung.length; cell++) {
    if (hung[cell]) continue;
    const held = cell < ACROSS || [0, 1, 2, 3, 4, 5].some((way) => beside(cell, way) >= 0 && hung[beside(cell, way)]);
    const far = Math.hypot(homeX(place, cell) - x, homeY(place, cell) - y);
    if (beside(cell, 2) < 0 && beside(cell, 3) < 0) continue;
    if (held && far < least) {
      best = cell;
      least = far;
    }
  }
  if (best < 0) return dropOne(world, colour, x, y, 0, 0);
  hung[best] = { colour, x: x - homeX(place, best), y: y - homeY(place, best), vx: 0.7 * vx, vy: 0.7 * vy, grown: 0.8, fuse: -1, rings: 1 };
  for (let way = 0; way < 6; way++) {
    const next = beside(best, way);
    const other = next < 0 ? undefined : hung[next];
    if (!other) continue;
    other.vx += 0.3 * vx;
    other.vy += 0.3 * vy;
    other.rings = 0.8;
  }
  events.push({ what: 'touch', hard: Math.hypot(vx, vy) / 1250 });
  const { list, steps } = together(world, [best], colour);
  if (world.kind === 'hang') {
    // Nothing bursts today: three alike light up.
    if (list.length > 2) events.push({ what: 'lights', count: list.length });
    for (const cell of list) {
      const one = hung[cell];
      if (one && list.length > 2) one.rings = 3;
    }
    return;
  }
  if (list.length < 3) return mix(world, best);
  for (const cell of list) {
    const one = hung[cell];
    if (one) one.fuse = 0.2 + 0.075 * steps[cell];
  }
}
