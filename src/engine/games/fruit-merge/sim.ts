import { approach } from '@/kit/numbers/motion';
import { clamp, hash01 } from '@/kit/numbers/random';
import { isCalm, stepHeap, stir } from '../../shared/balls/balls';
import { BOWL, holdAt, reachOf } from './bowl';
import { type Fruit, KINDS, newFruit, PUMPKIN } from './fruits';
import { BOILING } from './jars';
import { countOrder, fetchNext, keptOf, spanFor, type World, weigh } from './world';

/** Seconds. */
export const FETCH = 0.32;
const GROW = 0.24;
export const PLOP = 0.55;
/** Until then the first pictures are drawn, also when nothing moves. */
export const WARM = 0.2;
const BETWEEN = 0.15;
const BRIM = 3;
const WEIGHING = { up: 0.45, down: 0.62, read: 2.2 };
const CURRANTS = 9;
const SPLASHES = [
  [-60, 10],
  [50, -30],
  [10, 40],
];

function letGo(world: World) {
  'worklet';
  const { hand, heap } = world;
  heap.balls.push(newFruit(hand.kind, hand.to, holdAt(hand.kind), 0.5 * (hash01(world.drops) - 0.5)));
  world.events.push({ what: 'drop' });
  world.drops++;
  hand.drop = false;
  fetchNext(world);
  stir(heap);
  world.changed = true;
}

function moveHand(world: World, dt: number) {
  'worklet';
  const { hand, next, does } = world;
  hand.since += dt;
  next.since += dt;
  const reach = reachOf(hand.kind);
  hand.to = clamp(hand.to, -reach, reach);
  hand.x = Math.abs(hand.to - hand.x) < 0.5 ? hand.to : approach(hand.x, hand.to, dt, 0.035);
  const there = hand.x === hand.to;
  if (hand.drop && does === 'plays' && hand.since > FETCH && Math.abs(hand.to - hand.x) < 3) letGo(world);
  if (!there || hand.since < FETCH || next.since < FETCH || hand.drop) world.busy = true;
}

/** Two pumpkins leave a pot of soup, a handful of currants, and a great deal of room. */
function burst(world: World, x: number, y: number) {
  'worklet';
  const { heap } = world;
  for (let n = 0; n < CURRANTS; n++) {
    const turn = 2.4 * n;
    const far = 16 * Math.sqrt(n);
    const currant = newFruit(0, clamp(x + far * Math.cos(turn), -150, 150), Math.min(-14, y + far * Math.sin(turn)), turn);
    currant.vx = 5 * far * Math.cos(turn);
    currant.vy = 5 * far * Math.sin(turn) - 260;
    currant.age = -0.05 * n; // not all at once
    currant.landed = true;
    heap.balls.push(currant);
  }
  for (const [dx, dy] of SPLASHES) {
    world.plops.push({ kind: PUMPKIN, x: x + dx, y: y + dy, ax: x, ay: y, bx: x, by: y, age: -0.04 });
  }
  world.pots++;
  world.potAge = 0;
  world.events.push({ what: 'burst' });
}

function join(world: World, a: Fruit, b: Fruit) {
  'worklet';
  const { heap } = world;
  const { kind } = a;
  const x = (a.x + b.x) / 2;
  const y = (a.y + b.y) / 2;
  heap.balls = heap.balls.filter((one) => one !== a && one !== b);
  world.plops.push({ kind, x, y, ax: a.x, ay: a.y, bx: b.x, by: b.y, age: 0 });
  world.row = world.rowAge < 0.8 ? world.row + 1 : 0;
  world.rowAge = 0;
  world.wait = BETWEEN;
  if (kind === PUMPKIN) burst(world, x, y);
  else {
    const grown = newFruit(kind + 1, x, y, a.y > b.y ? a.turn : b.turn, 1.08 * KINDS[kind].radius);
    grown.vx = (a.vx + b.vx) / 2;
    grown.vy = (a.vy + b.vy) / 2;
    grown.landed = true;
    heap.balls.push(grown);
    const first = kind + 1 > world.grown;
    if (first) {
      world.grown = kind + 1;
      world.grownFor = 0;
    }
    world.events.push({ what: 'plop', kind: kind + 1, row: world.row, first });
    countOrder(world, kind + 1);
  }
  stir(heap);
  world.changed = true;
}

/** Two alike that touch, or nearly. */
function findTwo(world: World) {
  'worklet';
  for (const { a, b } of world.heap.touches) {
    const one = a as Fruit;
    const two = b as Fruit | undefined;
    if (!two || one.kind !== two.kind || one.age < 0.1 || two.age < 0.1) continue;
    const gap = one.radius + two.radius + 1.5;
    if ((one.x - two.x) ** 2 + (one.y - two.y) ** 2 < gap * gap) return join(world, one, two);
  }
}

function settle(world: World, dt: number) {
  'worklet';
  const { heap } = world;
  let hardest = 0;
  let heavy = 0;
  const wasCalm = isCalm(heap);
  stepHeap(heap, dt);
  if (!wasCalm) {
    for (const { a, b, press, met } of heap.touches) {
      if (press === 0) continue;
      const one = a as Fruit;
      const two = (b ?? a) as Fruit;
      one.landed = true;
      two.landed = true;
      if (met < 90) continue;
      one.squash = Math.min(0.09, Math.max(one.squash, met / 9000));
      two.squash = Math.min(0.09, Math.max(two.squash, met / 9000));
      const kind = Math.min(one.kind, two.kind);
      if (met * KINDS[kind].radius <= hardest * KINDS[heavy].radius) continue;
      hardest = met;
      heavy = kind;
    }
  }
  if (hardest > 0) {
    world.events.push({ what: 'hit', kind: heavy, speed: hardest });
    if (!world.still) world.swing += (hardest / 900) * (KINDS[heavy].radius / 30) ** 2;
  }
  for (const fruit of heap.balls) {
    fruit.age += dt;
    const full = KINDS[fruit.kind].radius;
    const t = clamp(fruit.age / GROW, 0, 1);
    fruit.radius = fruit.from + (full - fruit.from) * t * (2 - t);
    fruit.squash = fruit.squash < 0.002 ? 0 : fruit.squash * Math.exp(-9 * dt);
  }
  if (!isCalm(heap)) world.busy = true;
  else if (!wasCalm) world.changed = true;
}

/** The bowl is full once fruit has stood above its rim for so long. */
function watchBrim(world: World, dt: number) {
  'worklet';
  let longest = 0;
  for (const fruit of world.heap.balls) {
    const above = fruit.landed && fruit.y < BOWL.rim;
    fruit.over = above ? fruit.over + dt : 0;
    longest = Math.max(longest, fruit.over);
  }
  if (longest > 0.5 && world.brim === 0) world.events.push({ what: 'brim' });
  world.brim = longest > 0.5 ? Math.min(1, longest / BRIM) : 0;
  if (longest > 0) world.busy = true;
  if (longest < BRIM) return;
  world.does = 'weighs';
  world.since = 0;
  world.brim = 0;
  world.hand.finger = undefined;
  world.hand.drop = false;
}

function weighBowl(world: World, dt: number) {
  'worklet';
  const before = world.since - dt;
  const { up, down, read } = WEIGHING;
  world.busy = true;
  if (!world.still) {
    const t = world.since < up ? world.since / up : Math.max(0, 1 - (world.since - up) / (down - up));
    world.lift = 20 * t * t * (3 - 2 * t);
  }
  if (before < down && world.since >= down) {
    world.events.push({ what: 'down' });
    for (const fruit of world.heap.balls) fruit.squash = world.still ? 0 : 0.05;
  }
  if (world.since < read || (!isCalm(world.heap) && world.since < 4 * read)) return;
  world.changed = true;
  if (!world.heap.balls.some(({ y }) => y < BOWL.rim)) {
    // Some have found their like at the last moment.
    world.does = 'plays';
    world.hand.since = 0;
    world.next.since = 0;
    world.events.push({ what: 'room' });
    return;
  }
  world.does = 'full';
  world.bowls++;
  world.events.push({ what: 'weighed', kilos: world.kilos, before: world.best });
  world.best = Math.max(world.best, world.kilos);
}

/** The fruit goes into the kitchen, one after the other, from the top. */
function emptyBowl(world: World) {
  'worklet';
  const { heap } = world;
  world.busy = true;
  const due = Math.floor(world.since / world.wait);
  while (world.row < due && heap.balls.length > 0) {
    const top = heap.balls.reduce((highest, one) => (one.y < highest.y ? one : highest));
    heap.balls = heap.balls.filter((one) => one !== top);
    const { kind, x, y } = top;
    world.plops.push({ kind, x, y, ax: x, ay: y, bx: x, by: y, age: 0 });
    world.events.push({ what: 'pop', kind, n: world.row++ });
  }
  if (heap.balls.length > 0) return;
  world.does = 'boils';
  world.since = 0;
  world.pots = 0;
  world.events.push({ what: 'pour' });
}

/** Jam, and then an empty bowl. */
function boilJam(world: World, dt: number) {
  'worklet';
  world.busy = true;
  const { closed, there } = BOILING;
  if (world.since >= closed && world.since - dt < closed) world.events.push({ what: 'closed' });
  if (world.since < there) return;
  world.does = 'plays';
  world.row = 0;
  world.wait = 0;
  world.drops = 0;
  world.made = 0;
  stir(world.heap);
  fetchNext(world);
  world.changed = true;
}

function swayBowl({ sway, heap }: World, dt: number) {
  'worklet';
  const before = sway.v;
  const to = sway.finger === undefined ? 0 : 15 * Math.tanh((sway.to - sway.from) / 34);
  for (let part = 0; part < 4; part++) {
    sway.v += ((to - sway.x) * 700 - 26 * sway.v) * (dt / 4);
    sway.x += sway.v * (dt / 4);
  }
  if (Math.abs(sway.v) < 0.5 && Math.abs(to - sway.x) < 0.05) {
    sway.x = to;
    sway.v = 0;
    return false;
  }
  // What lies in the bowl stays behind.
  const jolt = before - sway.v;
  if (Math.abs(jolt) > 1) stir(heap);
  for (const fruit of heap.balls) fruit.vx += 0.8 * jolt;
  return true;
}

function moveNeedle(world: World, dt: number) {
  'worklet';
  const lifted = world.does === 'weighs' && world.since < WEIGHING.down;
  const kilos = weigh(world);
  if (kilos !== world.kilos) world.events.push({ what: 'weight', kilos });
  world.kilos = kilos;
  const target = lifted && !world.still ? 0 : world.kilos;
  const span = spanFor(world.kilos, world.best);
  world.span = approach(world.span, span, dt, 0.3);
  if (world.still) {
    world.shown = target;
    world.swing = 0;
    world.span = span;
    return;
  }
  for (let part = 0; part < 4; part++) {
    world.swing += ((target - world.shown) * 160 - 11 * world.swing) * (dt / 4);
    world.shown += world.swing * (dt / 4);
  }
  if (Math.abs(world.swing) < 0.01 && Math.abs(target - world.shown) < 0.004 && Math.abs(span - world.span) < 0.01) {
    world.shown = target;
    world.swing = 0;
    world.span = span;
  } else world.busy = true;
}

export function stepBowl(world: World, dt: number) {
  'worklet';
  world.busy = false;
  world.since += dt;
  world.seconds += dt;
  world.rowAge += dt;
  world.potAge += dt;
  world.grownFor += dt;
  world.madeFor += dt;
  if (world.potAge < 1 || world.madeFor < 1 || world.grownFor < 1 || world.seconds < WARM) world.busy = true;
  moveHand(world, dt);
  if (swayBowl(world, dt)) world.busy = true;
  settle(world, dt);
  for (const plop of world.plops) plop.age += dt;
  if (world.plops.length > 0) {
    world.plops = world.plops.filter(({ age }) => age < PLOP);
    world.busy = true;
  }
  if (world.does === 'plays' || world.does === 'weighs') {
    world.wait = Math.max(0, world.wait - dt);
    if (world.wait === 0) findTwo(world);
  }
  if (world.does === 'plays') watchBrim(world, dt);
  else if (world.does === 'weighs') weighBowl(world, dt);
  else if (world.does === 'empties') emptyBowl(world);
  else if (world.does === 'boils') boilJam(world, dt);
  moveNeedle(world, dt);
  if (!world.changed) return;
  world.changed = false;
  world.events.push({ what: 'changed', kept: keptOf(world) });
}

export function resting({ busy, hand, sway }: World) {
  'worklet';
  return !busy && hand.finger === undefined && sway.finger === undefined;
}
