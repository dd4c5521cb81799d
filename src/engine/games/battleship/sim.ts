import { clamp, smoothstep } from '@/kit/numbers/random';
import { ALL, DUCK, type Fleet, SIDE } from './rules';
import { FLEET } from './sheet';

/** How long each of them is, and last the duck, in cells. */
export const LONG: readonly number[] = [...FLEET, 1];
/** Seconds that a found ship takes to come up, to whistle, and to paddle to the soap dish. */
export const RISES = 0.8;
export const WHISTLES = 0.9;
export const PADDLES = 1.9;
/** Seconds in which the water runs out. */
const DRAINS = 3;
/** How fast a wave runs through foam, in cells a second. */
const SPEED = 7;
/** Foam swings for so long after it was touched, in seconds. */
const AWAKE = 3;

export type Ship = {
  col: number;
  row: number;
  along: boolean;
  /** Where it glides to, once it is let go. */
  home?: { col: number; row: number };
  hits: number;
  /** Seconds since it was found, or -1. */
  found: number;
};
type Wave = { x: number; y: number; age: number; strength: number };
/** A tub of foam: one heap for each cell, which leans aside and swings back. */
export type Tub = {
  ships: Ship[];
  open: boolean[];
  /** Your own ships lie bare: how much foam is gone before any cork comes. While they are being hidden, it covers them, too. */
  bare: number[];
  covered: boolean;
  /** For each cell: how far its foam has gone, where it lies now, and how fast it moves. */
  gap: number[];
  x: number[];
  y: number[];
  vx: number[];
  vy: number[];
  waves: Wave[];
  /** Seconds until all is at rest again. */
  awake: number;
  /** The finger on the foam. */
  finger: { x: number; y: number; deep: number; down: boolean };
  /** How far the plug is up, and how much water has gone. */
  plug: number;
  pulled: boolean;
  drained: number;
  turn: number;
  events: SeaEvent[];
};
export type SeaEvent =
  /** A cork came down: on water, on tin, or on the duck. */
  | { what: 'plop' | 'tonk' | 'quack'; to: 0 | 1; cell: number }
  /** A ship has come up, and whistles; the longer, the deeper. */
  | { what: 'whistle'; to: 0 | 1; long: number }
  | { what: 'docks'; long: number }
  | { what: 'gurgle'; much: number }
  | { what: 'drained' };
export type Cork = {
  to: 0 | 1;
  col: number;
  row: number;
  age: number;
  long: number;
  /** The cells that it opens. */
  opens: readonly number[];
  does: 'flies' | 'floats' | 'returns' | 'gone';
};
export type Fleck = { tub: 0 | 1; x: number; y: number; z: number; vx: number; vy: number; vz: number; size: number };
export type Waters = { tubs: [Tub, Tub]; corks: Cork[]; flecks: Fleck[]; age: number; still: boolean };

function lies({ along, col: c, row: r }: Omit<Ship, 'hits' | 'found'>, long: number, col: number, row: number) {
  'worklet';
  const far = along ? row - r : col - c;
  return (along ? col === c : row === r) && far >= 0 && far < long;
}

export const newTub = (): Tub => ({
  ships: [],
  bare: Array.from({ length: ALL }, () => 0),
  covered: false,
  open: Array.from({ length: ALL }, () => false),
  gap: Array.from({ length: ALL }, () => 0),
  x: Array.from({ length: ALL }, () => 0),
  y: Array.from({ length: ALL }, () => 0),
  vx: Array.from({ length: ALL }, () => 0),
  vy: Array.from({ length: ALL }, () => 0),
  waves: [],
  awake: AWAKE,
  finger: { x: 0, y: 0, deep: 0, down: false },
  plug: 0,
  pulled: false,
  drained: 0,
  turn: 0,
  events: [],
});

/** Long ago: whoever was found then lies on the soap already. */
const LONG_AGO = 99;

/** Foam makes room for your own ships, also between two cells. */
export function layBare(tub: Tub) {
  'worklet';
  const { bare, ships } = tub;
  tub.awake = AWAKE;
  for (let n = 0; n < ALL; n++) {
    const [col, row] = [n % SIDE, Math.floor(n / SIDE)];
    let most = 0;
    for (let k = 0; k < ships.length; k++) {
      const { along, col: c, row: r } = ships[k];
      const [wide, high] = along ? [1, LONG[k]] : [LONG[k], 1];
      const across = clamp(Math.min(col + 1, c + wide) - Math.max(col, c), 0, 1);
      most = Math.max(most, across * clamp(Math.min(row + 1, r + high) - Math.max(row, r), 0, 1));
    }
    bare[n] = tub.covered ? 0 : 0.94 * most;
  }
}

/** Puts everything into a tub as a game has it. What lies there already stays as it is. */
export function fillTub(tub: Tub, fleet: Fleet | undefined, open: readonly boolean[], own: boolean) {
  'worklet';
  tub.awake = AWAKE;
  tub.open = [...open];
  const before = tub.ships;
  tub.ships = (fleet ?? []).map((place, n): Ship => {
    const bow = n === DUCK ? place : place >> 1;
    const along = n !== DUCK && (place & 1) === 1;
    const [col, row] = [bow % SIDE, Math.floor(bow / SIDE)];
    let hits = 0;
    for (let k = 0; k < LONG[n]; k++) if (open[bow + k * (along ? SIDE : 1)]) hits++;
    const found = hits < LONG[n] ? -1 : before[n]?.found >= 0 ? before[n].found : LONG_AGO;
    return { col, row, along, hits, found };
  });
  if (own) layBare(tub);
  else for (let n = 0; n < ALL; n++) tub.bare[n] = 0;
}

/** Where all that is in a tub lies. */
export function fleetOf({ ships }: Tub): Fleet {
  'worklet';
  return ships.map(({ col, row, along, home }, n) => {
    const bow = Math.round(home?.row ?? row) * SIDE + Math.round(home?.col ?? col);
    return n === DUCK ? bow : 2 * bow + (along ? 1 : 0);
  });
}

/** A finger pushes one of your ships through the foam: its middle comes to a place in cells. */
export function carryShip(tub: Tub, n: number, x: number, y: number, along = tub.ships[n].along) {
  'worklet';
  const ship = tub.ships[n];
  const [wide, high] = along ? [1, LONG[n]] : [LONG[n], 1];
  ship.along = along;
  ship.col = clamp(x - wide / 2, 0, SIDE - wide);
  ship.row = clamp(y - high / 2, 0, SIDE - high);
  layBare(tub);
}

/** It glides to the nearest cells where nobody else is. */
export function layShip(tub: Tub, n: number) {
  'worklet';
  const ship = tub.ships[n];
  const [wide, high] = ship.along ? [1, LONG[n]] : [LONG[n], 1];
  let best = Number.POSITIVE_INFINITY;
  for (let place = 0; place < ALL; place++) {
    const [col, row] = [place % SIDE, Math.floor(place / SIDE)];
    if (col + wide > SIDE || row + high > SIDE) continue;
    const far = (col - ship.col) ** 2 + (row - ship.row) ** 2;
    if (far >= best) continue;
    const meets = tub.ships.some((other, m) => {
      const at = other.home ?? other;
      const [w, h] = other.along ? [1, LONG[m]] : [LONG[m], 1];
      return m !== n && col < at.col + w && at.col < col + wide && row < at.row + h && at.row < row + high;
    });
    if (meets) continue;
    best = far;
    ship.home = { col, row };
  }
  tub.awake = AWAKE;
}

/** The ship that lies at a place, or -1. */
export function shipAt({ ships }: Tub, col: number, row: number) {
  'worklet';
  for (let n = 0; n < ships.length; n++) if (lies(ships[n], LONG[n], col, row)) return n;
  return -1;
}

/** A finger presses the foam, at a place in cells: it gives way around it. */
export function press(tub: Tub, x: number, y: number) {
  'worklet';
  const { finger } = tub;
  finger.x = x;
  finger.y = y;
  finger.down = true;
  tub.awake = AWAKE;
}

/** A cork flies to a cell; it opens that one, and more if it startles somebody. */
export function throwCork({ corks, still }: Waters, to: 0 | 1, cell: number, opens: readonly number[]) {
  'worklet';
  const [col, row] = [cell % SIDE, Math.floor(cell / SIDE)];
  corks.push({ to, col, row, age: 0, long: still ? 0 : 0.48 + 0.022 * (SIDE - row), opens, does: 'flies' });
}

/** The ring is pulled up, from 0 to 1: then the plug gives, and the water goes. */
export function pullPlug(tub: Tub, much: number) {
  'worklet';
  tub.plug = Math.max(tub.plug, clamp(much, 0, 1));
  if (tub.plug === 1) tub.pulled = true;
}

export function wave(tub: Tub, x: number, y: number, strength: number) {
  'worklet';
  const { waves } = tub;
  if (waves.length > 3) waves.shift();
  waves.push({ x, y, age: 0, strength });
  tub.awake = AWAKE;
}

function land(world: Waters, cork: Cork) {
  'worklet';
  const { to, col, row, opens } = cork;
  const tub = world.tubs[to];
  const [x, y] = [col + 0.5, row + 0.5];
  const cell = row * SIDE + col;
  const hit = shipAt(tub, col, row);
  const tin = hit >= 0 && hit !== DUCK;
  cork.does = tin ? 'returns' : hit === DUCK ? 'gone' : 'floats';
  cork.age = 0;
  tub.events.push({ what: tin ? 'tonk' : hit === DUCK ? 'quack' : 'plop', to, cell });
  if (!world.still) {
    wave(tub, x, y, tin ? 0.7 : hit === DUCK ? 2.2 : 1.2);
    const many = tin ? 6 : hit === DUCK ? 24 : 11;
    for (let n = 0; n < many && world.flecks.length < 60; n++) {
      const angle = n * 2.4 + col;
      const quick = (hit === DUCK ? 1.8 : 0.7) + 0.25 * ((n * 7) % 5);
      const size = 0.06 + 0.03 * (n % 4);
      world.flecks.push({ tub: to, x, y, z: 0.1, vx: quick * Math.cos(angle), vy: quick * Math.sin(angle), vz: 2.6 + 0.5 * (n % 4), size });
    }
  }
  for (const one of opens) {
    if (tub.open[one]) continue;
    tub.open[one] = true;
    const ship = tub.ships[shipAt(tub, one % SIDE, Math.floor(one / SIDE))];
    if (!ship) continue;
    ship.hits += 1;
    const long = LONG[tub.ships.indexOf(ship)];
    if (ship.hits !== long) continue;
    ship.found = world.still ? LONG_AGO : 0;
    if (world.still && long > 1) tub.events.push({ what: 'whistle', to, long });
  }
}

/** The whistle blows the foam off the water all along a ship. */
function blowOff(tub: Tub, { along, col, row }: Ship, long: number) {
  'worklet';
  const [wide, high] = along ? [1, long] : [long, 1];
  for (let n = 0; n < ALL; n++) {
    const [c, r] = [n % SIDE, Math.floor(n / SIDE)];
    const [dx, dy] = [Math.max(col - c, c - col - wide + 1, 0), Math.max(row - r, r - row - high + 1, 0)];
    if (dx + dy === 1 && shipAt(tub, c, r) < 0) tub.open[n] = true;
  }
  wave(tub, col + wide / 2, row + high / 2, 2);
}

/** What happens when a found ship has been under way for so long. */
function follow(tub: Tub, n: number, to: 0 | 1, dt: number) {
  'worklet';
  const ship = tub.ships[n];
  const before = ship.found;
  ship.found += dt;
  const passes = (at: number) => before < at && ship.found >= at;
  if (n === DUCK) return;
  if (passes(0.7 * RISES)) {
    tub.events.push({ what: 'whistle', to, long: LONG[n] });
    blowOff(tub, ship, LONG[n]);
  }
  if (passes(RISES + WHISTLES + PADDLES)) tub.events.push({ what: 'docks', long: LONG[n] });
}

/** Those that were let go glide into their cells. */
function glide(tub: Tub, dt: number) {
  'worklet';
  let moved = false;
  for (const ship of tub.ships) {
    const { home } = ship;
    if (!home) continue;
    moved = true;
    const part = Math.min(1, 11 * dt);
    ship.col += part * (home.col - ship.col);
    ship.row += part * (home.row - ship.row);
    if (Math.abs(home.col - ship.col) + Math.abs(home.row - ship.row) > 0.01) continue;
    [ship.col, ship.row, ship.home] = [home.col, home.row, undefined];
  }
  if (moved) layBare(tub);
}

function stepTub(tub: Tub, to: 0 | 1, dt: number) {
  'worklet';
  const { open, bare, gap, x, y, vx, vy, waves, finger, ships } = tub;
  for (let n = 0; n < ships.length; n++) if (ships[n].found >= 0 && ships[n].found < LONG_AGO) follow(tub, n, to, dt);
  glide(tub, dt);
  if (tub.awake <= 0 && !finger.down && (tub.pulled ? tub.drained === 1 : tub.drained === 0)) return;
  tub.awake -= dt;
  finger.deep += ((finger.down ? 1 : 0) - finger.deep) * Math.min(1, 16 * dt);
  for (const ring of waves) ring.age += dt;
  while (waves.length && waves[0].age > 1.5) waves.shift();
  if (tub.pulled && tub.drained < 1) {
    const before = tub.drained;
    tub.drained = Math.min(1, tub.drained + dt / DRAINS);
    tub.turn += dt * (0.6 + 5.5 * tub.drained);
    if (Math.floor(9 * before) !== Math.floor(9 * tub.drained)) tub.events.push({ what: 'gurgle', much: tub.drained });
    if (tub.drained === 1) tub.events.push({ what: 'drained' });
  } else if (!tub.pulled && tub.drained > 0) {
    // It fills again for the next game.
    tub.drained = Math.max(0, tub.drained - 1.2 * dt);
    tub.turn *= 1 - Math.min(1, 3 * dt);
    if (tub.drained === 0) tub.turn = 0;
  }
  for (let n = 0; n < ALL; n++) {
    const [col, row] = [n % SIDE, Math.floor(n / SIDE)];
    gap[n] += ((open[n] ? 1 : bare[n]) - gap[n]) * Math.min(1, 11 * dt);
    // Foam makes room beside a hole.
    let hx = 0;
    if (col > 0) hx += gap[n - 1];
    if (col < SIDE - 1) hx -= gap[n + 1];
    let hy = 0;
    if (row > 0) hy += gap[n - SIDE];
    if (row < SIDE - 1) hy -= gap[n + SIDE];
    let [ax, ay] = [(0.1 * hx - x[n]) * 130 - vx[n] * 9, (0.1 * hy - y[n]) * 130 - vy[n] * 9];
    const push = (px: number, py: number, strength: number) => {
      const [dx, dy] = [col + 0.5 - px, row + 0.5 - py];
      const far = Math.sqrt(dx * dx + dy * dy) + 0.2;
      ax += (strength * dx) / far;
      ay += (strength * dy) / far;
    };
    for (const { x: wx, y: wy, age, strength } of waves) {
      const far = Math.hypot(col + 0.5 - wx, row + 0.5 - wy);
      const off = Math.abs(far - SPEED * age);
      if (off < 1) push(wx, wy, (46 * strength * (1 - off)) / (1 + 0.4 * far));
    }
    if (finger.deep > 0.01) {
      const far = Math.hypot(col + 0.5 - finger.x, row + 0.5 - finger.y);
      if (far < 2) push(finger.x, finger.y, 58 * finger.deep * (1 - far / 2));
    }
    vx[n] += ax * dt;
    vy[n] += ay * dt;
    x[n] = clamp(x[n] + vx[n] * dt, -0.5, 0.5);
    y[n] = clamp(y[n] + vy[n] * dt, -0.5, 0.5);
  }
}

/** How far a found ship has come up, and how far it is on its way, both from 0 to 1. */
export const risen = ({ found }: Ship) => {
  'worklet';
  return found < 0 ? 0 : smoothstep(0, RISES, found);
};
export const gone = ({ found }: Ship) => {
  'worklet';
  return smoothstep(RISES + WHISTLES, RISES + WHISTLES + PADDLES, found);
};

export function stepWaters(world: Waters, dt: number) {
  'worklet';
  world.age += dt;
  // Foam swings too quickly for long steps.
  const steps = Math.max(1, Math.round(Math.min(dt, 0.05) * 60));
  for (let n = 0; n < steps; n++) {
    stepTub(world.tubs[0], 0, dt / steps);
    stepTub(world.tubs[1], 1, dt / steps);
  }
  for (const cork of world.corks) {
    cork.age += dt;
    if (cork.does === 'flies' && cork.age >= cork.long) land(world, cork);
    else if (cork.does === 'returns' && cork.age > 0.8) cork.does = 'gone';
  }
  if (world.corks.some(({ does }) => does === 'gone')) world.corks = world.corks.filter(({ does }) => does !== 'gone');
  const { flecks } = world;
  let kept = 0;
  for (const fleck of flecks) {
    fleck.vz -= 13 * dt;
    fleck.x += fleck.vx * dt;
    fleck.y += fleck.vy * dt;
    fleck.z += fleck.vz * dt;
    if (fleck.z > 0) flecks[kept++] = fleck;
  }
  flecks.length = kept;
}
