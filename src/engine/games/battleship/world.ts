import { hash01 } from '@/kit/numbers/random';
import { patient, type Waiting } from '../../shared/rest/patient';
import { cellAt, type Places } from './room';
import { ALL, DUCK, type Fleet, SIDE, type Throw } from './rules';
import {
  carryShip,
  fillTub,
  fleetOf,
  gone,
  layBare,
  layShip,
  newTub,
  PADDLES,
  press,
  pullPlug,
  RISES,
  type SeaEvent,
  shipAt,
  stepWaters,
  throwCork,
  type Waters,
  WHISTLES,
  wave,
} from './sim';

/** How a game stands between two moves, as far as it can be seen and touched. */
export type Standing = {
  /** The tub next door is 0, yours is 1; what is not hidden yet is nowhere. */
  fleets: readonly [Fleet | undefined, Fleet | undefined];
  open: readonly [readonly boolean[], readonly boolean[]];
  floats: readonly [readonly number[], readonly number[]];
  /** Whether you still push your ships about. */
  hiding: boolean;
  /** Whether a cork may fly, and whether somebody else has to make up their mind. */
  yours: boolean;
  thinks: boolean;
  over: boolean;
  pulled: boolean;
  /** The dog, the cat or the owl. */
  guest: number;
  /** Which of the lost things lies on the ground. */
  lost: number;
};

export type Change =
  | { how: 'throw'; thrown: Throw; next: Standing }
  /** Somebody has hidden all they have; yours is the tub 1. */
  | { how: 'hidden'; tub: 0 | 1; next: Standing }
  | { how: 'stand'; next: Standing }
  /** Somebody touches a cell of the large tub without a finger. */
  | { how: 'touch'; cell: number }
  | { how: 'hide' | 'pull' | 'bored' };

export type BathEvent =
  | SeaEvent
  /** A hand wants to throw there, or has hidden its fleet, or has pushed something about. */
  | { what: 'throws'; cell: number }
  | { what: 'hides' | 'plans'; fleet: Fleet }
  | { what: 'press' | 'stuck' | 'turns' | 'rummage' | 'closes' | 'pulls' | 'settled' | 'flies' | 'pushes' | 'pat' };

export type Bath = Waters & {
  places: Places;
  now: Standing;
  next?: Standing;
  /** Whose tub lies in the large place, at which hands work. */
  large: 0 | 1;
  /** Seconds until what was done has been seen. */
  wait: number;
  /** Seconds for which somebody has been hiding things in the large tub, or -1. */
  rummages: number;
  /** Where the arm of whoever sits opposite is. */
  arm: { x: number; y: number; seen: boolean };
  finger: { id: number; tub: -1 | 0 | 1; x: number; y: number; moved: boolean; pulls: boolean };
  /** What is being pushed through the foam, where it was taken, and what somebody without a finger has taken; or -1. */
  ship: number;
  off: { x: number; y: number };
  taken: number;
  /** Where the lost thing lies on the ground, in cells. */
  lies: { x: number; y: number };
  /** The plug was tapped, and comes up by itself. */
  lifts: boolean;
  bored: number;
  waiting?: Waiting;
  events: BathEvent[];
};

/** How long foam takes to close over a fleet, and somebody to hide his. */
const CLOSES = 0.8;
const RUMMAGES = 1.5;
/** So far the ring of the plug sticks out, once it may be pulled. */
const RING = 0.16;

const fleetLong = (n: number) => {
  'worklet';
  return n < 1 ? 4 : n < 3 ? 3 : n < DUCK ? 2 : 1;
};

function floatCorks(world: Waters, floats: Standing['floats']) {
  'worklet';
  const kept = world.corks.filter(({ to, col, row, does }) => does === 'floats' && floats[to].includes(row * SIDE + col));
  for (const to of [0, 1] as const) {
    for (const cell of floats[to]) {
      const [col, row] = [cell % SIDE, Math.floor(cell / SIDE)];
      if (kept.some((cork) => cork.to === to && cork.col === col && cork.row === row)) continue;
      kept.push({ to, col, row, age: 9, long: 0, opens: [], does: 'floats' });
    }
  }
  world.corks = kept;
}

const CORNERS = [2.3, 2.6, 5.7, 2.6, 5.7, 5.5, 2.3, 5.5] as const;

/** Where there is most room for it between what has not been found. */
function roomFor(tub: Waters['tubs'][0]) {
  'worklet';
  let best = -1;
  let place = { x: CORNERS[0] as number, y: CORNERS[1] as number };
  for (let corner = 0; corner < 8; corner += 2) {
    const [x, y] = [CORNERS[corner], CORNERS[corner + 1]];
    let near = 9;
    tub.ships.forEach(({ col, row, along, found }, n) => {
      if (found >= 0 && n !== DUCK) return;
      for (let k = 0; k < fleetLong(n); k++)
        near = Math.min(near, Math.hypot(col + 0.5 + (along ? 0 : k) - x, row + 0.5 + (along ? k : 0) - y));
    });
    if (near > best) [best, place] = [near, { x, y }];
  }
  return place;
}

/** Lays all as the game has it. */
function stand(world: Bath, next: Standing) {
  'worklet';
  const { tubs } = world;
  world.now = next;
  world.next = undefined;
  world.large = next.hiding ? 1 : 0;
  [world.wait, world.rummages, world.bored, world.taken, world.ship] = [0, -1, -1, -1, -1];
  tubs[1].covered = false;
  for (const side of [0, 1] as const) fillTub(tubs[side], next.fleets[side], next.open[side], side === 1);
  floatCorks(world, next.floats);
  if (next.over) world.lies = roomFor(tubs[0]);
  tubs[0].pulled = next.pulled;
  tubs[0].plug = next.pulled ? 1 : next.over ? RING : 0;
  world.lifts &&= next.over && !next.pulled;
}

export function newBath(places: Places, now: Standing, still: boolean): Bath {
  const world: Bath = {
    tubs: [newTub(), newTub()],
    corks: [],
    flecks: [],
    age: 0,
    still,
    places,
    now,
    large: 0,
    wait: 0,
    rummages: -1,
    arm: { x: places.area.width / 2, y: -200, seen: false },
    finger: { id: -1, tub: -1, x: 0, y: 0, moved: false, pulls: false },
    ship: -1,
    off: { x: 0, y: 0 },
    taken: -1,
    lies: { x: 2, y: 2 },
    lifts: false,
    bored: -1,
    events: [],
  };
  stand(world, now);
  for (const tub of world.tubs) for (let n = 0; n < ALL; n++) tub.gap[n] = tub.open[n] ? 1 : tub.bare[n];
  if (now.pulled) world.tubs[0].drained = 1;
  return world;
}

/** Somebody else has to move, or what was done has still to be seen. */
export function isBusy({ now, next }: Bath) {
  'worklet';
  return now.thinks || next !== undefined;
}

/** A tap turns a ship about its middle; where there is no room, it finds some. */
function turnShip(world: Bath, n: number) {
  'worklet';
  const [, tub] = world.tubs;
  const ship = tub.ships[n];
  if (!ship || n === DUCK) return;
  const [wide, high] = ship.along ? [1, 0] : [0, 1];
  const half = (fleetLong(n) - 1) / 2;
  carryShip(tub, n, ship.col + 0.5 + (high ? half : 0), ship.row + 0.5 + (wide ? half : 0), !ship.along);
  layShip(tub, n);
  world.events.push({ what: 'turns' }, { what: 'plans', fleet: fleetOf(tub) });
}

/** Without a finger: a ship is taken and turned, and set down at another cell; or a cork is thrown. */
function touchCell(world: Bath, cell: number) {
  'worklet';
  const { now, tubs, events, taken } = world;
  if (isBusy(world) || now.over) return;
  if (!now.hiding) {
    events.push(tubs[0].open[cell] ? { what: 'stuck' } : { what: 'throws', cell });
    return;
  }
  const [col, row] = [cell % SIDE, Math.floor(cell / SIDE)];
  const here = shipAt(tubs[1], col, row);
  if (taken < 0 || here === taken) {
    world.taken = here;
    if (taken >= 0) turnShip(world, taken);
    return;
  }
  [tubs[1].ships[taken].col, tubs[1].ships[taken].row] = [col, row];
  layShip(tubs[1], taken);
  world.taken = -1;
  events.push({ what: 'plans', fleet: fleetOf(tubs[1]) });
}

/** What somebody else does, or the game itself. */
export function takeBath(world: Bath, change: Change) {
  'worklet';
  const { tubs, now, events, still } = world;
  if (change.how === 'stand') stand(world, change.next);
  else if (change.how === 'throw') {
    if (world.next) stand(world, world.next);
    const { side, cell, opens, found, hit } = change.thrown;
    const to = side ? 1 : 0;
    throwCork(world, to, cell, opens);
    events.push({ what: 'flies' });
    world.next = change.next;
    const last = change.next.over ? PADDLES - 0.5 : 0;
    world.wait = still ? 0.15 : 0.3 + (found.length ? RISES + 0.5 * WHISTLES + last : hit === DUCK ? 0.9 : 0);
    world.bored = -1;
  } else if (change.how === 'hidden') {
    if (world.next) stand(world, world.next);
    world.next = change.next;
    if (change.tub) {
      tubs[1].covered = true;
      layBare(tubs[1]);
      tubs[1].awake = 3;
      if (!still) wave(tubs[1], 4, 4, 1.6);
      events.push({ what: 'closes' });
      world.wait = still ? 0.1 : CLOSES;
    } else {
      world.rummages = still ? -1 : 0;
      world.wait = still ? 0.1 : RUMMAGES;
    }
  } else if (change.how === 'touch') touchCell(world, change.cell);
  else if (change.how === 'hide') {
    if (now.hiding && !isBusy(world)) events.push({ what: 'hides', fleet: fleetOf(tubs[1]) });
  } else if (change.how === 'pull') {
    // The last ship may still be on its way.
    const { over, pulled } = world.next ?? now;
    if (over && !pulled) world.lifts = true;
  } else if (now.yours && !isBusy(world)) world.bored = 0;
}

/** Where the arm is to be: behind the rim while somebody waits for his cork, in the foam while he hides things, or away. */
function stepArm(world: Bath, dt: number) {
  'worklet';
  const { arm, places, now, next, rummages, corks, tubs, large, bored, age } = world;
  const { x, y, cell } = places.tubs[0];
  const takes = tubs[1].ships.some((ship, n) => n !== DUCK && gone(ship) > 0.1 && gone(ship) < 1);
  const throws = corks.some(({ to, does, age: flown }) => to === 1 && does === 'flies' && flown < 0.16);
  const waits = now.thinks && !next && large === 0 && !now.hiding && now.fleets[0] !== undefined;
  let [toX, toY] = [x + 4.6 * cell, -170];
  if (rummages >= 0 && large === 0) {
    [toX, toY] = [x + (4 + 2.6 * Math.sin(4.2 * rummages)) * cell, y + (3.2 + 1.7 * Math.cos(6.1 * rummages)) * cell];
  } else if (takes) [toX, toY] = [places.area.width / 2, y - 0.4 * cell];
  else if (throws) toY = y + 1.3 * cell;
  else if (waits) toY = y + 0.1 * cell;
  else if (bored >= 0) toY = y + (Math.sin(11 * bored) > 0 ? 0.5 : -0.2) * cell;
  arm.seen = now.guest >= 0 && (toY > -100 || arm.y > -100);
  const part = world.still ? 1 : 1 - Math.exp(-(throws ? 24 : 8) * dt);
  arm.x += part * (toX - arm.x);
  arm.y += part * (toY - arm.y);
  if (rummages >= 0 && Math.floor(6 * rummages) !== Math.floor(6 * (rummages + dt))) {
    const tub = tubs[0];
    const place = places.tubs[large === 0 ? 0 : 1];
    const [px, py] =
      large === 0 ? [(arm.x - place.x) / place.cell, (arm.y - place.y) / place.cell] : [8 * hash01(age), 8 * hash01(3 * age)];
    wave(tub, Math.min(7.5, Math.max(0.5, px)), Math.min(7.5, Math.max(0.5, py)), 1.1);
    world.events.push({ what: 'rummage' });
  }
}

/** Whoever waits for long pats the foam. */
function fidget(world: Bath, dt: number) {
  'worklet';
  if (world.bored < 0) return;
  const before = world.bored;
  world.bored += dt;
  for (const beat of [0.57, 1.14]) {
    if (before >= beat || world.bored < beat) continue;
    wave(world.tubs[0], 4.6, 0.5, 1.3);
    world.events.push({ what: 'pat' });
  }
  if (world.bored > 1.5) world.bored = -1;
}

function stepBath(world: Bath, dt: number) {
  'worklet';
  const { tubs, corks, events, now } = world;
  if (world.lifts && !world.next) pullPlug(tubs[0], tubs[0].plug + (world.still ? 1 : 1.8 * dt));
  stepWaters(world, dt);
  fidget(world, dt);
  stepArm(world, dt);
  if (world.rummages >= 0) world.rummages += dt;
  for (const tub of tubs) {
    for (const event of tub.events) events.push(event);
    tub.events.length = 0;
  }
  if (tubs[0].pulled && !now.pulled) {
    world.now = { ...now, pulled: true };
    world.lifts = false;
    events.push({ what: 'pulls' });
  }
  if (!world.next || corks.some(({ does }) => does === 'flies')) return;
  world.wait -= dt;
  if (world.wait > 0) return;
  stand(world, world.next);
  events.push({ what: 'settled' });
}

/** The plug's ring, in cells of the large tub. */
const ringAt = ({ tubs }: Bath) => {
  'worklet';
  return { x: 4, y: 4 - 1.6 * tubs[0].plug };
};

function down(world: Bath, id: number, x: number, y: number) {
  'worklet';
  const { finger, places, now, tubs, large, events } = world;
  if (finger.id >= 0) return;
  world.bored = -1;
  const at = cellAt(places.tubs[0], x, y);
  const inside = at.x > -0.3 && at.y > -0.3 && at.x < SIDE + 0.3 && at.y < SIDE + 0.3;
  world.finger = { id, tub: inside ? large : -1, x, y, moved: false, pulls: false };
  if (!inside) {
    // The other tub: who has hidden all taps it; else its foam is there to be pressed.
    const other = cellAt(places.tubs[1], x, y);
    if (other.x < 0 || other.y < 0 || other.x > SIDE || other.y > SIDE) return;
    world.finger.tub = large ? 0 : 1;
    press(tubs[large ? 0 : 1], other.x, other.y);
    events.push({ what: 'press' });
    return;
  }
  if (now.over) {
    const ring = ringAt(world);
    if (!now.pulled && Math.hypot(at.x - ring.x, at.y - ring.y) < 1.5) world.finger.pulls = true;
    return;
  }
  if (now.hiding) {
    const ship = shipAt(tubs[1], Math.floor(at.x), Math.floor(at.y));
    world.ship = ship;
    if (ship >= 0) {
      const { col, row, along } = tubs[1].ships[ship];
      const [wide, high] = along ? [1, fleetLong(ship)] : [fleetLong(ship), 1];
      world.off = { x: col + wide / 2 - at.x, y: row + high / 2 - at.y };
      tubs[1].ships[ship].home = undefined;
    }
  }
  press(tubs[large], at.x, at.y);
  events.push({ what: 'press' });
}

function move(world: Bath, id: number, x: number, y: number) {
  'worklet';
  const { finger, places, tubs, ship, off, events, now } = world;
  if (finger.id !== id || finger.tub < 0) return;
  const { cell } = places.tubs[0];
  const far = Math.hypot(x - finger.x, y - finger.y);
  if (finger.pulls) {
    pullPlug(tubs[0], RING + far / (2.4 * cell));
    return;
  }
  const large = finger.tub === world.large;
  const at = cellAt(places.tubs[large ? 0 : 1], x, y);
  if (far > 0.3 * cell) {
    if (!finger.moved && ship >= 0) events.push({ what: 'pushes' });
    finger.moved = true;
  }
  if (large && now.hiding && ship >= 0) {
    if (finger.moved) carryShip(tubs[1], ship, at.x + off.x, at.y + off.y);
  }
  press(tubs[finger.tub as 0 | 1], at.x, at.y);
}

function up(world: Bath, id: number, _x: number, _y: number) {
  'worklet';
  const { finger, tubs, now, ship, events, large } = world;
  if (finger.id !== id) return;
  world.finger = { ...finger, id: -1 };
  world.ship = -1;
  if (finger.pulls) {
    // A tap, or a weak pull: the chain does the rest.
    world.lifts = true;
    return;
  }
  if (finger.tub < 0) return;
  const tub = tubs[finger.tub as 0 | 1];
  tub.finger.down = false;
  if (now.over) return;
  if (now.hiding) {
    if (finger.tub !== large) events.push({ what: 'hides', fleet: fleetOf(tubs[1]) });
    else if (ship >= 0) {
      if (!finger.moved) return turnShip(world, ship);
      layShip(tubs[1], ship);
      events.push({ what: 'plans', fleet: fleetOf(tubs[1]) });
    }
    return;
  }
  if (finger.tub !== large || !now.yours) return;
  const [col, row] = [Math.floor(tub.finger.x), Math.floor(tub.finger.y)];
  // Whoever leaves the tub has changed their mind.
  if (col < 0 || row < 0 || col >= SIDE || row >= SIDE) return;
  touchCell(world, row * SIDE + col);
}

export function isResting(world: Bath) {
  'worklet';
  const { next, tubs, corks, flecks, arm, finger, lifts, rummages, bored, now } = world;
  if (next || lifts || rummages >= 0 || bored >= 0 || flecks.length || finger.id >= 0 || now.thinks) return false;
  if (arm.seen && arm.y > -160) return false;
  if (corks.some(({ does, age }) => does !== 'floats' || age < 1.5)) return false;
  const still = ({ awake, drained, pulled, ships }: Bath['tubs'][0]) =>
    (awake <= 0 || drained === 1) &&
    (pulled ? drained === 1 : drained === 0) &&
    ships.every(({ home, found }, n) => !home && (found < 0 || found > (n === DUCK ? 2.5 : RISES + WHISTLES + PADDLES)));
  return still(tubs[0]) && still(tubs[1]);
}

const { hands, step } = patient(isBusy, { down, move, up }, stepBath);
export const BATH_HANDS = { ...(hands as Required<typeof hands>), resting: isResting };
export const stepBathHands = step;
