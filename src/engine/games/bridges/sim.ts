import type { SkPicture } from '@shopify/react-native-skia';
import { approach, type Swing, swing, towards } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import type { Kind, Places } from './board';
import { type Mail, nextPlanks, type Table } from './game';
import { tourOf } from './tour';

export type Isle = {
  /** Where it floats, in columns and rows, and where it belongs. */
  x: number;
  y: number;
  home: { x: number; y: number };
  moored: boolean;
  /** How fast it drifts, in cells a second, and how far since its last wave. */
  drift: { x: number; y: number; far: number };
  wants: number;
  has: number;
  lamp: number;
  /** It dips when planks land on it, and shakes its head when they are too many. */
  dip: Swing;
  shake: Swing;
  letter: Swing;
  posted: boolean;
};
export type Bridge = {
  a: number;
  b: number;
  planks: number;
  /** For how long each lane has been there, and how quickly it was laid. */
  ages: [number, number];
  quick: number;
  /** From 0, one lane in the middle, to 1, two side by side. */
  apart: number;
};
/** A plank that has gone into the water. */
export type Adrift = { x: number; y: number; vx: number; vy: number; age: number; turn: number; down: boolean; kind: number };
export type Ring = { x: number; y: number; age: number; size: number };
type Grip = {
  finger: number;
  x: number;
  y: number;
  /** Where the stroke begins and leads to, as isles, or -1. */
  from: number;
  to: number;
  /** How far it has come, from 0 to 1, and what is in the way, or -1. */
  far: number;
  laid: number;
  bridge: number;
  blocked: boolean;
  pulls: boolean;
  seconds: number;
};
/** Planks that reach from one isle to the middle of the deep water. They hold for a moment. */
export type Half = { from: number; to: number; age: number };
/** A pool as one sees it on a stamp. */
export type Stamp = Pick<Mail, 'isles' | 'bridges'>;

/** `high` is from the lower end of the pool up, from 0 to 1. */
export type BridgesEvent =
  /** A hand has changed what lies between two isles. */
  | { what: 'laid'; from: number; to: number }
  | {
      what:
        | 'plank'
        | 'joined'
        | 'half'
        | 'taken up'
        | 'blocked'
        | 'splash'
        | 'lamp'
        | 'too many'
        | 'moored'
        | 'all lit'
        | 'rattle'
        | 'letter'
        | 'waits'
        | 'for you'
        | 'stands'
        | 'reads'
        | 'sealed'
        | 'opened';
      high: number;
      isle: number;
    };
type Told = Exclude<BridgesEvent, { what: 'laid' }>['what'];

export type World = {
  place: Places;
  kind: Kind;
  columns: number;
  rows: number;
  /** The row of the deep water, or -1. */
  channel: number;
  halves: Half[];
  /** The isle that wants no bridge, or -1. */
  nought: number;
  /** For how long a loose isle has been on its way to the ring where the finger was let go; -1 if it is not. */
  homing: number;
  isles: Isle[];
  /** From the furthest isle to the nearest, as they are drawn. */
  order: number[];
  bridges: Bridge[];
  adrift: Adrift[];
  rings: Ring[];
  grips: Grip[];
  /** The postwoman's way from isle to isle, and how far she is on it; -1 before she comes. */
  tour: number[];
  ridden: number;
  pace: number;
  /** Whoever taps meanwhile is in a hurry, and so is she. */
  hurry: boolean;
  /** The last letter comes to whoever plays, and then waits at the rim. */
  yours: number;
  shown: number;
  tucked: number;
  /** For how long she has been at the last isle, where one without a bridge still has to come to her; -1 if she is not. */
  waits: number;
  stamp?: Stamp;
  /** The isle whose letter is read, and for how long. */
  reads: number;
  read: number;
  /** Whoever tries the sealed one only makes it rustle. */
  sealed: Swing;
  /** Yesterday's letter lies on the pool; from 0 on it is opened, in seconds. */
  mail: boolean;
  opened: number;
  seconds: number;
  left: number;
  /** Bridges that lie still are recorded once. */
  drawn?: { state: number; picture: SkPicture };
  still: boolean;
  events: BridgesEvent[];
};

const STEP = 1 / 120;
/** No round takes the postwoman longer, in seconds. */
const RIDES = 5;
/** So long the postwoman rings for an isle without a bridge, in seconds. */
const PATIENCE = 8;
/** So long a letter is seen to open, in seconds. */
export const OPENS = 2.2;
/** So long a neighbour's letter is held up, in seconds. */
export const READS = 3.4;
/** Where the letter waits that is opened tomorrow. */
export function rimOf({ pool }: Places) {
  'worklet';
  return { x: pool.x + pool.width - 40, y: pool.y + pool.height + 1 };
}
/** Planks to a cell. */
export const PITCH = 5.3;

function sortIsles(isles: readonly { y: number }[]) {
  'worklet';
  return isles.map((_, n) => n).sort((a, b) => isles[a].y - isles[b].y || a - b);
}

function stampOf(isles: readonly Isle[], bridges: readonly Bridge[]): Stamp {
  'worklet';
  return { isles: isles.map(({ home }) => [home.x, home.y] as const), bridges: bridges.map(({ a, b, planks }) => [a, b, planks] as const) };
}

const quiet = (): Swing => ({ at: 0, speed: 0 });

/** The pool as it was left. `mail` is a letter that has waited until today. */
export function newWorld(place: Places, table: Table, done: boolean, mail?: Mail, still = false): World {
  const { kind, columns, rows, isles, loose, moored, ways, planks, channel = -1 } = table;
  const nought = isles.findIndex(([, , wants]) => !wants);
  const bridges = ways.flatMap(({ a, b }, n): Bridge[] =>
    planks[n] ? [{ a, b, planks: planks[n], ages: [9, 9], quick: 0, apart: planks[n] - 1 }] : [],
  );
  const now = isles.map(([x, y, wants], n): Isle => {
    const adrift = n === loose?.[0] && !moored;
    const has = bridges.reduce((all, { a, b, planks }) => (a === n || b === n ? all + planks : all), 0);
    const at = adrift ? { x: loose[1], y: loose[2] } : { x, y };
    return {
      ...{ ...at, home: { x, y }, moored: !adrift && n !== nought, drift: { x: 0, y: 0, far: 0 }, wants, has, lamp: has === wants ? 1 : 0 },
      ...{ dip: quiet(), shake: quiet(), letter: { at: done ? 1 : 0, speed: 0 }, posted: done },
    };
  });
  const tour = done ? tourOf({ isles: now, bridges }) : [];
  return {
    ...{ place, kind, columns, rows, channel, halves: [], nought, homing: -1, bridges, adrift: [], rings: [], grips: [], isles: now },
    ...{ tour, ridden: done ? tour.length - 1 : -1, pace: 1, hurry: false, yours: done ? 1 : 0, shown: 0, tucked: done ? 1 : 0, waits: -1 },
    ...{ stamp: mail ?? (done ? stampOf(now, bridges) : undefined), mail: mail !== undefined, opened: -1 },
    ...{ reads: -1, read: READS, sealed: quiet() },
    ...{ seconds: 0, left: 0, still, events: [], order: sortIsles(now) },
  };
}

function tell(world: World, what: Told, isle: number) {
  'worklet';
  world.events.push({ what, isle, high: isle < 0 ? 0.5 : 1 - world.isles[isle].y / Math.max(1, world.rows - 1) });
}

function splash(world: World, x: number, y: number, size: number) {
  'worklet';
  world.rings.push({ x, y, age: 0, size });
  if (world.rings.length > 26) world.rings.shift();
}

/** The next isle that way, or -1: also while the one that belongs there drifts elsewhere. */
function nextIsle({ isles }: World, from: number, dx: number, dy: number) {
  'worklet';
  let [best, near] = [-1, 99];
  const { x, y } = isles[from];
  for (let n = 0; n < isles.length; n++) {
    const { home, wants } = isles[n];
    if (n === from || !wants) continue;
    const along = (home.x - x) * dx + (home.y - y) * dy;
    const aside = Math.abs((home.x - x) * dy) + Math.abs((home.y - y) * dx);
    if (aside > 0.01 || along <= 0 || along >= near) continue;
    [best, near] = [n, along];
  }
  return best >= 0 && isles[best].moored ? best : -1;
}

/** A bridge that lies across the way from one isle to another, or -1; and where, as a share of the way. */
function crossing({ isles, bridges }: World, a: number, b: number) {
  'worklet';
  const flat = isles[a].y === isles[b].y;
  for (let n = 0; n < bridges.length; n++) {
    const bridge = bridges[n];
    if (!bridge.planks) continue;
    const [c, d] = [isles[bridge.a], isles[bridge.b]];
    if ((c.y === d.y) === flat) continue;
    const [along, level] = flat ? [c.x, isles[a].y] : [c.y, isles[a].x];
    const [from, to] = flat ? [isles[a].x, isles[b].x] : [isles[a].y, isles[b].y];
    const [low, high] = flat ? [c.y, d.y] : [c.x, d.x];
    const share = (along - from) / (to - from);
    if (share > 0.01 && share < 0.99 && level > low && level < high) return { bridge: n, share };
  }
  return { bridge: -1, share: 1 };
}

function bridgeOf({ bridges }: World, a: number, b: number) {
  'worklet';
  return bridges.findIndex((one) => (one.a === a && one.b === b) || (one.a === b && one.b === a));
}

function recount(world: World) {
  'worklet';
  const before = world.isles.map(({ has }) => has);
  for (const isle of world.isles) isle.has = 0;
  for (const { a, b, planks } of world.bridges) {
    world.isles[a].has += planks;
    world.isles[b].has += planks;
  }
  world.isles.forEach((isle, n) => {
    if (isle.has === before[n]) return;
    if (isle.has === isle.wants) tell(world, 'lamp', n);
    if (isle.has <= isle.wants || isle.has < before[n]) return;
    isle.shake.speed += 34;
    tell(world, 'too many', n);
  });
  if (world.ridden >= 0 || world.isles.some(({ has, wants, moored }) => has !== wants || (!moored && wants > 0))) return;
  const tour = tourOf(world);
  if (tour.length === 0) return;
  let legs = 0;
  for (let n = 1; n < tour.length; n++) {
    const [a, b] = [world.isles[tour[n - 1]], world.isles[tour[n]]];
    legs += Math.sqrt(Math.abs(a.x - b.x) + Math.abs(a.y - b.y));
  }
  // a long round is ridden faster
  world.pace = Math.max(2, legs / RIDES);
  world.tour = tour;
  world.ridden = 0;
  tell(world, 'all lit', tour[0]);
}

/** What was laid and does not hold falls into the water, and drifts away. */
function drop(world: World, a: number, b: number, from: number, to: number, most: number) {
  'worklet';
  const { isles } = world;
  const [ax, ay, bx, by] = [isles[a].x, isles[a].y, isles[b].x, isles[b].y];
  const long = Math.abs(bx - ax) + Math.abs(by - ay);
  const count = Math.min(most, Math.max(1, Math.round((to - from) * long * PITCH)));
  const down = ax === bx;
  for (let n = 0; n < count; n++) {
    const share = from + ((n + 0.5) / count) * (to - from);
    const side = n % 2 ? 1 : -1;
    if (world.adrift.length >= 40) world.adrift.shift();
    const [x, y] = [ax + (bx - ax) * share, ay + (by - ay) * share];
    world.adrift.push({
      x,
      y,
      vx: down ? 0.5 * side : 0.07 * side,
      vy: down ? 0.07 * side : 0.5 * side,
      age: -0.03 * n,
      turn: 0.2 * side,
      down,
      kind: n % 3,
    });
    if (n % 3 === 0) splash(world, x, y, 0.22);
  }
  tell(world, 'splash', a);
}

/** Brings a bridge to so many planks. */
function change(world: World, a: number, b: number, planks: number, quick: number) {
  'worklet';
  let n = bridgeOf(world, a, b);
  if (n < 0) n = world.bridges.push({ a, b, planks: 0, ages: [9, 9], quick: 0, apart: 0 }) - 1;
  const bridge = world.bridges[n];
  if (bridge.planks === planks) return;
  if (planks < bridge.planks) {
    drop(world, a, b, 0.1, 0.9, 8 * (bridge.planks - planks));
    tell(world, 'taken up', a);
  } else {
    for (let lane = bridge.planks; lane < planks; lane++) bridge.ages[lane] = 0;
    bridge.quick = quick;
    tell(world, 'joined', b);
  }
  bridge.planks = planks;
  world.isles[a].dip.speed += 7;
  world.isles[b].dip.speed += 10;
}

function lay(world: World, from: number, to: number, seconds: number) {
  'worklet';
  const [a, b] = world.isles[from].x + world.isles[from].y < world.isles[to].x + world.isles[to].y ? [from, to] : [to, from];
  const planks = world.bridges[bridgeOf(world, a, b)]?.planks ?? 0;
  // another finger may have been quicker
  if (!planks && crossing(world, a, b).bridge >= 0) return drop(world, a, b, 0.1, 0.9, 14);
  change(world, a, b, nextPlanks(world.kind, planks), seconds < 0.35 ? 1 : 0);
  recount(world);
  world.events.push({ what: 'laid', from, to });
}

/** Whether the next stroke takes planks away. */
export function lifts({ kind }: Pick<World, 'kind'>, planks: number) {
  'worklet';
  return nextPlanks(kind, planks) < planks;
}

function isDeep({ isles, channel }: World, from: number, to: number) {
  'worklet';
  return channel >= 0 && (isles[from].y - channel) * (isles[to].y - channel) < 0;
}

/** Over deep water, planks from both isles have to meet before those from the first have slipped. */
function meet(world: World, dt: number) {
  'worklet';
  const { halves, grips } = world;
  for (const half of halves) half.age += dt;
  for (const grip of grips) {
    const { from, to } = grip;
    if (to < 0 || grip.laid < 0.46 || !isDeep(world, from, to)) continue;
    if (lifts(world, world.bridges[bridgeOf(world, from, to)]?.planks ?? 0)) continue;
    const other = grips.find((one) => one.from === to && one.to === from && one.laid >= 0.46);
    const half = halves.findIndex((one) => one.from === to && one.to === from);
    if (!other && half < 0) continue;
    if (half >= 0) halves.splice(half, 1);
    for (const one of other ? [grip, other] : [grip]) {
      one.from = -1;
      one.to = -1;
      one.laid = 0;
      one.blocked = true;
    }
    lay(world, from, to, 0);
    return;
  }
  for (let n = halves.length - 1; n >= 0; n--) {
    const { from, to, age } = halves[n];
    if (age < 3.4) continue;
    halves.splice(n, 1);
    const long = Math.abs(world.isles[to].x - world.isles[from].x) + Math.abs(world.isles[to].y - world.isles[from].y);
    drop(world, from, to, 0.35 / long, 0.5, 8);
  }
}

/** Brings the pool to how it is by the rules, after a step back or a move without a hand. */
export function show(
  world: World,
  ways: readonly { a: number; b: number }[],
  planks: readonly number[],
  moored: boolean,
  loose?: Table['loose'],
) {
  'worklet';
  for (let n = 0; n < ways.length; n++) {
    if (planks[n] || bridgeOf(world, ways[n].a, ways[n].b) >= 0) change(world, ways[n].a, ways[n].b, planks[n], 1);
  }
  const isle = loose && world.isles[loose[0]];
  if (isle && isle.moored !== moored) {
    isle.moored = moored;
    [isle.x, isle.y] = moored ? [isle.home.x, isle.home.y] : [loose[1], loose[2]];
    [isle.drift.x, isle.drift.y] = [0, 0];
    isle.dip.speed += 8;
    splash(world, isle.x, isle.y, 1.1);
  }
  world.order = sortIsles(world.isles);
  recount(world);
}

/** An isle without its ropes: heavy, held back by the water, and drawn home once it is near. */
function float(world: World, n: number, grip: Grip | undefined, dt: number) {
  'worklet';
  const { place, isles } = world;
  const isle = isles[n];
  const { drift, home } = isle;
  if (grip) {
    drift.x += (clamp((grip.x - place.x) / place.cell - isle.x, -1.2, 1.2) * 16 - 3 * drift.x) * dt;
    drift.y += (clamp((grip.y - place.y) / place.cell - isle.y, -1.2, 1.2) * 16 - 3 * drift.y) * dt;
  }
  const [hx, hy] = [home.x - isle.x, home.y - isle.y];
  if (grip) world.homing = -1;
  else if (world.homing >= 0) {
    world.homing += dt;
    drift.x += (clamp(hx, -1, 1) * 14 - 3 * drift.x) * dt;
    drift.y += (clamp(hy, -1, 1) * 14 - 3 * drift.y) * dt;
  }
  const away = Math.hypot(hx, hy);
  // one that wants no bridge has a long rope, and comes home by itself
  const roams = n === world.nought;
  const called = roams && world.waits > PATIENCE && !isle.posted ? isles[world.tour[world.tour.length - 1]] : undefined;
  if (called && !grip) {
    // nobody brings it, so it comes by itself
    drift.x += (2 * (called.x - isle.x) - 2 * drift.x) * dt;
    drift.y += (2 * (called.y - isle.y) - 2 * drift.y) * dt;
  } else if (roams ? !grip && away > 0 : away < 0.75) {
    const pull = roams ? Math.min(14, 3 / Math.max(0.1, away)) : 14;
    drift.x += (pull * hx - 3 * drift.x) * dt;
    drift.y += (pull * hy - 3 * drift.y) * dt;
  }
  drift.x *= 1 - 1.1 * dt;
  drift.y *= 1 - 1.1 * dt;
  isle.x = clamp(isle.x + drift.x * dt, 0, world.columns - 1);
  isle.y = clamp(isle.y + drift.y * dt, 0, world.rows - 1);
  for (let k = 0; k < isles.length; k++) {
    const [dx, dy] = [isle.x - isles[k].x, isle.y - isles[k].y];
    const far = Math.hypot(dx, dy);
    if (k === n || far > 1.02 || far === 0) continue;
    if ((roams || world.homing > 1.4) && !grip) continue; // on its own way it finds a gap
    // they bump softly, and lie still side by side
    if (Math.hypot(drift.x, drift.y) > 0.02) isles[k].dip.speed += 20 * (1.02 - far);
    isle.x += (dx / far) * (1.02 - far);
    isle.y += (dy / far) * (1.02 - far);
    drift.x *= 0.97;
    drift.y *= 0.97;
  }
  const speed = Math.hypot(drift.x, drift.y);
  drift.far += speed * dt;
  if (speed > 0.01) world.order = sortIsles(isles);
  else if (!grip) [drift.x, drift.y] = [0, 0];
  if (drift.far > 0.5) {
    drift.far = 0;
    splash(world, isle.x, isle.y + 0.1, 0.85);
  }
  if (away > 0.05 || speed > 0.5 || (roams && (grip || called || speed + away === 0))) return;
  isle.moored = !roams;
  world.homing = -1;
  drift.x = 0;
  drift.y = 0;
  [isle.x, isle.y] = [home.x, home.y];
  isle.dip.speed += 8;
  splash(world, home.x, home.y, 1.1);
  tell(world, 'moored', n);
}

function ride(world: World, dt: number) {
  'worklet';
  const { tour, isles, nought } = world;
  if (world.ridden < 0 || world.tucked === 1) return;
  const last = tour.length - 1;
  const before = Math.floor(world.ridden);
  if (world.ridden < last) {
    const [a, b] = [isles[tour[before]], isles[tour[before + 1]]];
    const long = Math.max(1, Math.abs(a.x - b.x) + Math.abs(a.y - b.y));
    const rode = world.ridden;
    world.ridden = Math.min(last, rode + (dt * world.pace * (world.hurry ? 3 : 1)) / Math.sqrt(long));
    if (Math.floor(6 * world.ridden) !== Math.floor(6 * rode)) tell(world, 'rattle', tour[before]);
  }
  const at = tour[Math.floor(world.ridden + 0.0001)];
  if (!isles[at].posted) {
    isles[at].posted = true;
    isles[at].dip.speed += 5;
    tell(world, 'letter', at);
  }
  if (world.ridden < last) return;
  if (nought >= 0 && !isles[nought].posted) {
    // there is post for it, too, but no bridge
    if (world.waits < 0) tell(world, 'waits', nought);
    world.waits = Math.max(0, world.waits) + dt;
    if (Math.hypot(isles[nought].x - isles[at].x, isles[nought].y - isles[at].y) > 1.25) return;
    isles[nought].posted = true;
    isles[nought].dip.speed += 5;
    tell(world, 'letter', nought);
  }
  if (world.yours === 0) {
    world.stamp = stampOf(isles, world.bridges);
    tell(world, 'for you', at);
  }
  const was = world.yours;
  // it is looked at for a moment, and then put aside
  world.yours = towards(was, 1, dt / 1.4);
  if (world.yours < 1) return;
  if (was < 1) {
    world.shown = 1.5;
    tell(world, 'stands', at);
  }
  world.shown -= dt;
  if (world.shown > 0) return;
  world.tucked = towards(world.tucked, 1, dt / 0.8);
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  world.seconds += dt;
  world.left = Math.min(world.left + dt, 0.1);
  for (; world.left >= STEP; world.left -= STEP) {
    for (const grip of world.grips) {
      grip.seconds += STEP;
      if (grip.to >= 0) {
        const before = grip.laid;
        grip.laid = towards(grip.laid, grip.far, STEP * 7);
        if (Math.floor(before * 9) !== Math.floor(grip.laid * 9)) tell(world, 'plank', grip.from);
      }
    }
    for (let n = 0; n < world.isles.length; n++) {
      const isle = world.isles[n];
      if (!isle.moored)
        float(
          world,
          n,
          world.grips.find(({ pulls, from }) => pulls && from === n),
          STEP,
        );
      isle.lamp = approach(isle.lamp, isle.has === isle.wants ? 1 : 0, STEP, 0.12);
      swing(isle.dip, 0, STEP, 11, 0.22);
      swing(isle.shake, 0, STEP, 24, 0.16);
      if (isle.posted) swing(isle.letter, 1, STEP, 14, 0.35);
    }
    for (const bridge of world.bridges) {
      bridge.ages[0] = Math.min(9, bridge.ages[0] + STEP);
      bridge.ages[1] = Math.min(9, bridge.ages[1] + STEP);
      bridge.apart = approach(bridge.apart, bridge.planks === 2 ? 1 : 0, STEP, 0.07);
    }
    for (const plank of world.adrift) {
      plank.age += STEP;
      if (plank.age < 0) continue;
      plank.x += plank.vx * STEP;
      plank.y += plank.vy * STEP;
      plank.vx *= 1 - 1.3 * STEP;
      plank.vy *= 1 - 1.3 * STEP;
      plank.turn += 0.9 * STEP * Math.sign(plank.turn);
    }
    if (world.adrift[0]?.age > 1.7) world.adrift.shift();
    for (const ring of world.rings) ring.age += STEP;
    if (world.rings[0]?.age > 1.3) world.rings.shift();
    if (world.channel >= 0) meet(world, STEP);
    world.read = Math.min(READS, world.read + STEP);
    swing(world.sealed, 0, STEP, 22, 0.2);
    if (world.opened >= 0) world.opened = Math.min(OPENS, world.opened + STEP);
    ride(world, STEP);
  }
}

const SIDES = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const;

/** The isle below a finger, or -1. */
function isleAt({ isles, place }: World, x: number, y: number) {
  'worklet';
  const [cx, cy] = [(x - place.x) / place.cell, (y - place.y) / place.cell];
  let [best, near] = [-1, 0.56];
  isles.forEach((isle, n) => {
    const far = Math.hypot(isle.x - cx, isle.y - cy);
    if (far < near) [best, near] = [n, far];
  });
  return best;
}

/** For a stroke that begins in the water: the isle behind it, on the nearest line. */
function isleBehind(world: World, x: number, y: number, dx: number, dy: number) {
  'worklet';
  const { place, isles } = world;
  const [cx, cy] = [(x - place.x) / place.cell, (y - place.y) / place.cell];
  let [best, near] = [-1, 99];
  isles.forEach((isle, n) => {
    const along = (cx - isle.x) * dx + (cy - isle.y) * dy;
    const aside = Math.abs((cx - isle.x) * dy) + Math.abs((cy - isle.y) * dx);
    if (!isle.moored || aside > 0.5 || along < 0 || along + 2 * aside >= near) return;
    [best, near] = [n, along + 2 * aside];
  });
  return best;
}

/** Opens the letter that has come overnight. */
export function open(world: World) {
  'worklet';
  if (!world.mail) return;
  world.mail = false;
  world.opened = 0;
  tell(world, 'opened', -1);
}

export function touch(world: World, finger: number, x: number, y: number) {
  'worklet';
  if (world.mail) return open(world);
  const { place, nought } = world;
  if (world.tucked === 1) {
    const rim = rimOf(place);
    if (Math.abs(x - rim.x) < 30 && Math.abs(y - rim.y) < 26) {
      world.sealed.speed += 60;
      return tell(world, 'sealed', -1);
    }
  }
  const from = isleAt(world, x, y);
  const pulls = from >= 0 && !world.isles[from].moored;
  if (world.ridden >= 0 && !(pulls && from === nought)) {
    // who has letters can be asked to read them
    if (world.tucked < 1) world.hurry = true;
    if (from >= 0 && world.isles[from].posted && (world.yours === 1 || world.waits >= 0)) {
      world.isles[from].dip.speed += 5;
      world.reads = from;
      world.read = 0;
      tell(world, 'reads', from);
    }
    return;
  }
  if (from < 0) splash(world, (x - place.x) / place.cell, (y - place.y) / place.cell, 0.5);
  else {
    world.isles[from].dip.speed += 3;
    // rings run where a bridge could go
    for (const [dx, dy] of pulls ? [] : SIDES) {
      if (nextIsle(world, from, dx, dy) >= 0) splash(world, world.isles[from].x + 0.62 * dx, world.isles[from].y + 0.62 * dy, 0.24);
    }
  }
  world.grips.push({ finger, x, y, from, to: -1, far: 0, laid: 0, bridge: -1, blocked: false, pulls, seconds: 0 });
}

export function stroke(world: World, finger: number, x: number, y: number) {
  'worklet';
  const grip = world.grips.find((one) => one.finger === finger);
  if (!grip) return;
  if (grip.pulls) {
    grip.x = x;
    grip.y = y;
    return;
  }
  const { place, isles } = world;
  const [mx, my] = [x - grip.x, y - grip.y];
  if (grip.to < 0) {
    if (grip.blocked || Math.hypot(mx, my) < 0.22 * place.cell) return;
    const [dx, dy] = Math.abs(mx) > Math.abs(my) ? [Math.sign(mx), 0] : [0, Math.sign(my)];
    if (grip.from < 0) grip.from = isleBehind(world, grip.x, grip.y, dx, dy);
    if (grip.from < 0) return;
    grip.to = nextIsle(world, grip.from, dx, dy);
    if (grip.to < 0) {
      // nobody lives there: it leans out and comes back
      isles[grip.from].shake.speed += 16;
      tell(world, 'blocked', grip.from);
      grip.from = -1;
      grip.blocked = true;
      return;
    }
    grip.bridge = crossing(world, grip.from, grip.to).bridge;
  }
  const [a, b] = [isles[grip.from], isles[grip.to]];
  const [cx, cy] = [(x - place.x) / place.cell, (y - place.y) / place.cell];
  const long = Math.abs(b.x - a.x) + Math.abs(b.y - a.y);
  const along = ((cx - a.x) * (b.x - a.x) + (cy - a.y) * (b.y - a.y)) / (long * long);
  const there = world.bridges[bridgeOf(world, grip.from, grip.to)]?.planks ?? 0;
  const deep = isDeep(world, grip.from, grip.to) && !lifts(world, there);
  const most = grip.bridge < 0 ? (deep ? 0.5 : 1) : crossing(world, grip.from, grip.to).share - 0.24 / long;
  grip.far = clamp(along, 0, most);
  if (grip.bridge < 0 || grip.blocked || along < most) return;
  // it knocks against the bridge that is there already
  grip.blocked = true;
  const over = world.bridges[grip.bridge];
  over.ages[0] = Math.min(over.ages[0], 0.12);
  if (over.planks > 1) over.ages[1] = 0.12;
  isles[over.a].dip.speed += 4;
  isles[over.b].dip.speed += 4;
  tell(world, 'blocked', grip.from);
}

export function leave(world: World, finger: number) {
  'worklet';
  const n = world.grips.findIndex((one) => one.finger === finger);
  if (n < 0) return;
  const grip = world.grips[n];
  world.grips.splice(n, 1);
  if (grip.pulls && grip.from !== world.nought) {
    // let go on its ring, it comes there by itself
    const { place, isles } = world;
    const { home } = isles[grip.from];
    if (Math.hypot((grip.x - place.x) / place.cell - home.x, (grip.y - place.y) / place.cell - home.y) < 0.8) world.homing = 0;
  }
  if (grip.pulls || grip.from < 0 || grip.to < 0) return;
  const { from, to, far, laid } = grip;
  const there = world.bridges[bridgeOf(world, from, to)]?.planks ?? 0;
  if (grip.bridge < 0 && isDeep(world, from, to) && !lifts(world, there) && far > 0.3) {
    const other = world.halves.findIndex((one) => one.from === to && one.to === from);
    if (other < 0) {
      // it holds for a moment: long enough for the other side
      world.halves = [...world.halves.filter((one) => one.from !== from || one.to !== to), { from, to, age: 0 }];
      return tell(world, 'half', from);
    }
    world.halves.splice(other, 1);
    return lay(world, from, to, 0);
  }
  if (grip.bridge < 0 && far > 0.55) lay(world, from, to, grip.seconds);
  else if (laid > 0.1 && !lifts(world, there)) {
    const { isles } = world;
    const long = Math.abs(isles[to].x - isles[from].x) + Math.abs(isles[to].y - isles[from].y);
    drop(world, from, to, 0.35 / long, Math.max(0.4 / long, laid), 14);
  }
}

export function resting({ isles, bridges, adrift, rings, grips, halves, ridden, tucked, opened, read, sealed }: World) {
  'worklet';
  if (adrift.length || rings.length || grips.length || halves.length || (opened >= 0 && opened < OPENS)) return false;
  if ((ridden >= 0 && tucked < 1) || read < READS || sealed.speed) return false;
  if (bridges.some(({ ages, planks }) => planks > 0 && ages[planks - 1] < 2)) return false;
  return isles.every(
    ({ dip, shake, letter, posted, drift }) => drift.x === 0 && dip.speed === 0 && shake.speed === 0 && (!posted || letter.at === 1),
  );
}

/** Frees what drawing has left. */
export function end(world: World) {
  'worklet';
  world.drawn?.picture.dispose();
  world.drawn = undefined;
}
