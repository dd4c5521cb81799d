import { approach } from '@/kit/numbers/motion';
import { clamp, rand } from '@/kit/numbers/random';
import { rub } from '../../shared/wiping/coat';
import { GUESTS } from './guests';
import { insetAt } from './places';
import { drink, frozenAt, PATIENCE, run } from './running';
import { enoughFor, type KeptDrop, LEAF, NOTHING, PETAL, SILL, weatherOf } from './showers';
import {
  CLEAR,
  type Drop,
  type Finger,
  freePlace,
  freeze,
  grease,
  ICE,
  newDrop,
  type Paw,
  type Pool,
  RACE_AT,
  type Rain,
  restingPaw,
  SUNNY,
  wet,
} from './world';

/** Steps a second. */
const PACE = 60;
/** So many drops hang on the glass before the rain rests. */
const MOST = 120;
/** Lines of the mist that close a little in each step. */
const LINES = 6;
/** How far above a finger hangs what it leads, so that it is seen. */
const ABOVE = 34;
/** Seconds until a pool has dried. */
export const DRY = 24;
/** Without a hand it goes on raining for so long. */
const RAINS_ON = 40;
/** From one gust to the next. */
const GUST = 7;
/** How near the cat must come, and how high she reaches, as a share of the glass. */
const PATS = 15;
const HIGHEST = 0.24;

/** A drop under a finger comes along, a little behind, and hangs over its tip. On bare glass the finger wipes, and warms the ice. */
function lead(rain: Rain, finger: Finger, dt: number) {
  'worklet';
  const { pane, mist, events } = rain;
  const { drop: held, toX, toY } = finger;
  const [dx, dy] = [toX - finger.x, toY - finger.y];
  const moved = Math.sqrt(dx * dx + dy * dy);
  const along = { x1: finger.x, y1: finger.y, x2: toX, y2: toY };
  const ice = rub(mist, ICE, along, 17, 0, 0.14);
  if (held) {
    finger.lift += (ABOVE - finger.lift) * (1 - Math.exp(-dt / 0.3));
    const way = 1 - Math.exp(-dt / 0.055);
    const { x, y } = held;
    const up = clamp(toY - finger.lift, held.size + 4, pane.height - held.size - 8);
    const inset = insetAt(pane, up) + held.size + 1;
    held.x += (clamp(toX, inset, pane.width - inset) - x) * way;
    held.y += (up - y) * way;
    held.vx = (held.x - x) / dt;
    held.vy = (held.y - y) / dt;
    held.led = true;
    if (Math.abs(held.vx) + Math.abs(held.vy) > 8) {
      rub(mist, CLEAR, { x1: x, y1: y, x2: held.x, y2: held.y }, Math.max(5, 0.8 * held.size), 255, 0.8);
    }
  } else {
    if (moved > 0 || finger.wiped === 0) finger.wiped += rub(mist, CLEAR, along, 12, 255, 0.9);
    const [left, top] = [Math.round((1000 * toX) / pane.width), Math.round((1000 * toY) / pane.height)];
    const { line } = finger;
    const far = line.length ? Math.abs(line[line.length - 2] - left) + Math.abs(line[line.length - 1] - top) : 99;
    if (finger.writes && far > 25 && line.length < 120) line.push(left, top);
  }
  finger.heard += held ? 0 : moved;
  if (finger.heard > 46 || ice > 2.5) {
    finger.heard = 0;
    events.push({ what: ice > 1 ? 'ice' : 'wipe', size: Math.min(1, moved / dt / 900) });
  }
  finger.x = toX;
  finger.y = toY;
}

/** On the sill it runs together with what lies there. */
function land(rain: Rain, { x, size }: Drop) {
  'worklet';
  const pool: Pool = { x, size, age: 0 };
  for (const other of rain.pools) {
    if (Math.abs(other.x - pool.x) > 1.95 * (other.size + pool.size)) continue;
    const area = other.size ** 2 + pool.size ** 2;
    pool.x += ((other.x - pool.x) * other.size ** 2) / area;
    pool.size = Math.min(0.16 * rain.pane.width, Math.sqrt(area));
    pool.age = 0.3;
    other.age = DRY;
  }
  rain.pools.push(pool);
}

/** The large drops, as they are kept. */
export function keptDrops({ drops, pane }: Rain): KeptDrop[] {
  'worklet';
  const large = drops.filter(({ size, carries }) => size > 5 || (size > 0 && carries !== NOTHING));
  return large.slice(-50).map(({ x, y, size, carries, drunk }) => {
    'worklet';
    const share = (part: number) => {
      'worklet';
      return Math.round(1e4 * part) / 1e4;
    };
    return [share(x / pane.width), share(y / pane.height), share(size / pane.width), carries, drunk];
  });
}

/** One that races hangs at the top of the pane, on its own side. */
function setOut(rain: Rain, carries: number) {
  'worklet';
  const { pane } = rain;
  const x = pane.width / 2 + (carries === PETAL ? -0.17 : 0.17) * pane.width;
  const y = 0.24 * pane.width;
  rain.drops = rain.drops.filter(
    (one) => one.carries !== NOTHING || Math.hypot(one.x - x, one.y - y) > 17 + one.size || rain.fingers.some(({ drop }) => drop === one),
  );
  rain.drops.push({ ...newDrop(x, y, 17), carries, waits: PATIENCE });
}

/** Two set out side by side. */
export function startRace(rain: Rain) {
  'worklet';
  for (const carries of [PETAL, LEAF]) setOut(rain, carries);
  rain.events.push({ what: 'race', kept: { drops: keptDrops(rain) } });
}

function arrive(rain: Rain, one: Drop) {
  'worklet';
  rain.events.push({ what: 'sill', drunk: one.drunk, led: one.led, size: one.size });
  land(rain, one);
  one.size = 0;
  if (one.carries === NOTHING || rain.sun !== undefined) return;
  const { carries } = one;
  const [petal, leaf] = rain.down;
  rain.down = carries === PETAL ? [petal + 1, leaf] : [petal, leaf + 1];
  rain.sill = [...rain.sill, carries].slice(-SILL);
  const { sill, down } = rain;
  if (down[carries] < enoughFor(rain.weather)) {
    // the other one is still on its way, and so keeps its lead
    setOut(rain, carries);
    rain.events.push({ what: 'down', carries, kept: { sill, down, drops: keptDrops(rain) } });
    return;
  }
  rain.sun = 0;
  rain.events.push({ what: 'won', carries, kept: { clear: true, sill, down, drops: [] } }, { what: 'sun' });
}

/** She wants what moves. A drop that a finger leads is better than one that runs by itself. */
function chase(rain: Rain, paw: Paw, dt: number) {
  'worklet';
  const { pane, fingers, drops } = rain;
  paw.rests -= dt;
  const lure = fingers.find(({ drop }) => drop && drop.y > HIGHEST * pane.height && Math.abs(drop.vx) + Math.abs(drop.vy) > 12)?.drop;
  let prey = lure;
  for (const one of drops) {
    if (!lure && one.carries !== NOTHING && one.y > HIGHEST * pane.height && one.y > (prey?.y ?? 0)) prey = one;
  }
  const hunts = paw.rests < 0 && rain.sun === undefined && prey;
  const home = restingPaw(pane);
  // She comes from the side, so that one sees what she is after.
  const to = hunts && prey ? { x: prey.x + 4, y: prey.y + 10 } : home;
  const pull = hunts ? 30 : 14;
  paw.vx += (pull * (to.x - paw.x) - 8 * paw.vx) * dt;
  paw.vy += (pull * (to.y - paw.y) - 8 * paw.vy) * dt;
  paw.x += clamp(paw.vx, -420, 420) * dt;
  paw.y += clamp(paw.vy, -420, 420) * dt;
  if (!hunts || !prey || Math.hypot(to.x - paw.x, to.y - paw.y) > PATS) return;
  paw.rests = (lure ? 5 : 3.2) + 1.5 * paw.pats++;
  rain.events.push({ what: 'paw' });
  rub(rain.mist, CLEAR, { x1: paw.x, y1: paw.y, x2: paw.x, y2: paw.y + 8 }, 26, 255, 1);
  if (lure) {
    const finger = fingers.find(({ drop }) => drop === lure);
    if (finger) finger.drop = undefined;
    lure.size = 0;
  } else {
    prey.runs = false;
    prey.vy = 0;
    prey.waits = -2.4;
  }
}

/** It goes on raining, and the mist comes back line by line, but not where fingers have been. */
function mistOver(rain: Rain) {
  'worklet';
  const { mist } = rain;
  const { cells, cols } = mist;
  const from = 4 * cols * rain.line;
  const to = Math.min(cells.length, from + 4 * cols * LINES);
  const step = rain.time < 0 ? 26 : 2;
  for (let at = from; at < to; at += 4) {
    const left = cells[at] - cells[at + 2];
    if (left <= 0) continue;
    cells[at] -= Math.min(left, step);
    rain.closes = true;
  }
  rain.line += LINES;
  if (to < cells.length) return;
  rain.line = 0;
  if (!rain.closes) rain.line = -1;
  rain.closes = false;
}

/** The sun dries the glass from above. */
function clearUp({ mist }: Rain, sun: number) {
  'worklet';
  const { cells, cols, rows } = mist;
  const front = (sun / SUNNY) * 1.5 * rows;
  const from = Math.max(0, Math.floor(front - 0.45 * rows));
  const to = Math.min(rows, Math.floor(front));
  for (let at = 4 * cols * from; at < 4 * cols * to; at += 4) {
    if (cells[at] < 255) cells[at] = Math.min(255, cells[at] + 6);
    if (cells[at + 1] > 0) cells[at + 1] = Math.max(0, cells[at + 1] - 6);
  }
}

function live(rain: Rain) {
  'worklet';
  const dt = 1 / PACE;
  const { pane, fingers, sun, events, paw } = rain;
  const touched = fingers.length > 0;
  rain.quiet = touched ? 0 : rain.quiet + dt;
  const raining = sun === undefined && rain.quiet < RAINS_ON;
  if (sun !== undefined) {
    if (sun < SUNNY) {
      rain.sun = Math.min(SUNNY, sun + dt);
      clearUp(rain, sun);
    }
  } else if (touched || rain.time !== 0) {
    const before = rain.time;
    rain.time += dt;
    if (before < 0 && rain.time >= 0) rain.time = 0;
    else if (before < RACE_AT && rain.time >= RACE_AT) startRace(rain);
  }
  // a gust comes, and goes, and the next one is from the other side
  const gust = rain.weather === 'gusts' && raining && rain.time > 0 ? (rain.time % GUST) / GUST : 0;
  const blows = gust > 0.5 ? Math.sin(2 * Math.PI * (gust - 0.5)) * (Math.floor(rain.time / GUST) % 2 ? -1 : 1) : 0;
  if (Math.abs(rain.wind) < 0.1 && Math.abs(blows) >= 0.1 && gust < 0.75) events.push({ what: 'gust' });
  rain.wind = blows;
  rain.cold = approach(rain.cold, 1, dt, 1);
  const who = rain.shower % GUESTS.length;
  rain.there = approach(rain.there, rain.guest === who && rain.time >= 0 ? 1 : 0, dt, 0.5);
  if (rain.there === 0) rain.guest = who;

  for (const finger of fingers) lead(rain, finger, dt);
  if (paw) chase(rain, paw, dt);
  const { drops } = rain;
  const count = drops.length; // beads come behind them
  for (let n = 0; n < count; n++) {
    const one = drops[n];
    if (one.size === 0) continue;
    one.age += dt;
    // the damp air feeds what hangs there
    if (raining && one.size > 4 && one.size < 17) one.size += 0.11 * dt;
    const held = touched && fingers.some((finger) => finger.drop === one);
    if (!held && one.size > 9) run(rain, one, dt);
    else if (!held && one.vx + one.vy !== 0) one.vx = one.vy = 0;
    const speed = Math.sqrt(one.vx * one.vx + one.vy * one.vy);
    if (held || speed > 4 || one.carries !== NOTHING) drink(rain, one);
    const long = Math.min(1, speed / 210);
    one.long = Math.abs(long - one.long) < 0.002 ? long : one.long + (long - one.long) * 0.13;
    if (one.y >= pane.height - 0.6 * one.size) arrive(rain, one);
  }
  rain.drops = rain.drops.filter(({ size }) => size > 0);
  for (const pool of rain.pools) pool.age += dt;
  rain.pools = rain.pools.filter(({ age }) => age < DRY);
  if (sun !== undefined) return;
  rain.next -= dt;
  if (raining && rain.next < 0 && rain.drops.length < MOST) {
    const size = 1.4 + 4.6 * rand(rain) ** 3;
    const place = freePlace(rain, size);
    if (place && !frozenAt(rain, place.x, place.y)) rain.drops.push(newDrop(place.x, place.y, size));
    rain.next = 0.12 + 0.3 * rand(rain);
  }
  if (rain.line >= 0) mistOver(rain);
}

export function stepRain(rain: Rain, seconds: number) {
  'worklet';
  rain.due = Math.min(rain.due + seconds * PACE, 3);
  for (; rain.due >= 1; rain.due--) live(rain);
}

/** After a while without a hand the rain stops, and so does everything else. */
export function resting({ fingers, sun, quiet, drops, pools, paw, line, pane, there, guest, shower }: Rain) {
  'worklet';
  if (fingers.length || pools.length || there < 1 || guest !== shower % GUESTS.length) return false;
  if (sun === undefined ? quiet < RAINS_ON || line >= 0 : sun < SUNNY) return false;
  if (paw && paw.y < pane.height + 60) return false;
  return drops.every(({ runs, vy, carries, long }) => !runs && Math.abs(vy) < 0.5 && carries === NOTHING && long < 0.01);
}

/** The next shower: mist and ice come back, and somebody else will stand in the garden. */
export function rainAgain(rain: Rain) {
  'worklet';
  rain.shower++;
  rain.weather = weatherOf(rain.shower);
  rain.sun = undefined;
  rain.down = [0, 0];
  rain.time = -3; // so long the mist takes to come
  rain.quiet = 0;
  rain.line = 0;
  rain.closes = true;
  rain.paw = rain.weather === 'cat' ? restingPaw(rain.pane) : undefined;
  for (const line of rain.lines) grease(rain, line);
  if (rain.weather === 'frost') {
    freeze(rain);
    rain.cold = 0;
  }
  rain.drops = rain.drops.filter(({ carries }) => carries === NOTHING);
  wet(rain, 90);
}
