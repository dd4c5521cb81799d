import { clamp, hash01 } from '@/kit/numbers/random';
import { HOLLOWS } from '../../shared/boards/grids';
import { nextHollow } from './board';

/** A seed in a hollow, in the hand, or between them. All measures are in rows of the board. */
export type Seed = {
  tree: number;
  hollow: number;
  x: number;
  z: number;
  h: number;
  vx: number;
  vz: number;
  vh: number;
  how: 'lies' | 'held' | 'falls' | 'flies';
  /** For so many seconds it waits before it flies. */
  wait: number;
};

/** A seed has come down, as one of a handful or after a flight. */
export type SowEvent = { what: 'seed'; hollow: number; speed: number; flew: boolean };

export type Sowing = {
  seeds: Seed[];
  /** Those in the hand; the first one falls next. */
  hand: number[];
  /** Whose hand it is: it passes by the other's store. */
  side: 0 | 1;
  /** The finger, and whether it is there. */
  finger: { x: number; z: number; on: boolean };
  /** The hollow over which the hand was last, how far it is on its way to the next, and how far the finger leads it. */
  at: number;
  way: number;
  lead: number;
  /** The hollow whose seeds are lifted a little, by somebody who has not decided yet; or -1. */
  raised: number;
  /** Hollows a second, when it sows by itself. */
  pace: number;
  /** Where the handful is. */
  x: number;
  z: number;
  /** Seconds since a seed has visibly moved. */
  rests: number;
  still: boolean;
  events: SowEvent[];
};

/** How high a handful is carried. */
const HIGH = 0.85;
const RAISED = 0.34;
/** How wide a seed is, as others feel it. */
const WIDE = 0.36;
const GRAVITY = 34;
/** So many lie side by side before the next lie on them. */
const layerOf = (hollow: number) => {
  'worklet';
  return HOLLOWS[hollow].long > 0.5 ? 16 : 7;
};

export const treeOf = (seed: number) => {
  const chance = hash01(7 * seed + 3);
  return chance < 0.55 ? 0 : chance < 0.87 ? 1 : 2;
};

/** `at` says in which hollow each seed lies. They lie there as if they had always done. */
export function newSowing(at: readonly number[], still: boolean): Sowing {
  const seeds = at.map((hollow, n): Seed => {
    const { x, y, long } = HOLLOWS[hollow];
    const nth = at.slice(0, n).filter((one) => one === hollow).length;
    const [round, out] = [2.4 * nth + hollow, 0.16 + 0.03 * (nth % layerOf(hollow))];
    const place = { x: x + (out + 0.7 * long) * Math.cos(round), z: y + out * Math.sin(round) };
    return { tree: treeOf(n), hollow, ...place, h: 0, vx: 0, vz: 0, vh: 0, how: 'lies', wait: 0 };
  });
  const finger = { x: 0, z: 0, on: false };
  const sowing: Sowing = {
    seeds,
    hand: [],
    side: 0,
    finger,
    at: 0,
    way: 0,
    lead: 0,
    raised: -1,
    pace: 5,
    x: 0,
    z: 0,
    rests: 0,
    still,
    events: [],
  };
  for (let n = 0; n < 60; n++) stepSowing(sowing, 1 / 60);
  return { ...sowing, rests: 1, events: [] };
}

export function hollowAt(x: number, z: number) {
  'worklet';
  return HOLLOWS.findIndex((hollow) => Math.abs(x - hollow.x) < hollow.long + hollow.r + 0.1 && Math.abs(z - hollow.y) < 0.5);
}

/** Where the last of its seeds would fall, or -1. */
export function endOf({ seeds }: Pick<Sowing, 'seeds'>, hollow: number, side: 0 | 1) {
  'worklet';
  let end = hollow;
  for (const seed of seeds) if (seed.hollow === hollow) end = nextHollow(end, side);
  return end === hollow && !seeds.some((seed) => seed.hollow === hollow) ? -1 : end;
}

/** Takes all seeds of a hollow; they sow themselves unless a finger leads them. */
export function scoop(sowing: Sowing, hollow: number, side: 0 | 1, pace: number) {
  'worklet';
  sowing.hand = [];
  sowing.rests = 0;
  sowing.side = side;
  sowing.pace = pace;
  sowing.seeds.forEach((seed, n) => {
    if (seed.hollow !== hollow) return;
    seed.how = 'held';
    sowing.hand.push(n);
  });
  sowing.finger.on = false;
  // It is lifted before it goes on.
  [sowing.at, sowing.way, sowing.lead] = [hollow, sowing.still ? 0 : -0.7, 0];
  [sowing.x, sowing.z] = [HOLLOWS[hollow].x, HOLLOWS[hollow].y];
}

/** How many hollows further on its way the hand is meant to go, for a finger at this place; -1 if it is nowhere on it. */
export function stepsTo({ at, side, hand }: Pick<Sowing, 'at' | 'side' | 'hand'>, x: number, z: number) {
  'worklet';
  let [best, steps, next] = [0.9, -1, at];
  for (let n = 0; n <= Math.min(6, hand.length); n++) {
    const { x: hx, y, long } = HOLLOWS[next];
    const far = Math.hypot(Math.max(0, Math.abs(x - hx) - long), z - y);
    if (far < best) [best, steps] = [far, n];
    next = nextHollow(next, side);
  }
  return steps;
}

/** Leads the hand round the board. Where the finger takes a short cut, the hand still passes each hollow. */
export function leadTo(sowing: Sowing, x: number, z: number) {
  'worklet';
  sowing.finger.x = x;
  sowing.finger.z = z;
  sowing.finger.on = true;
  sowing.lead = Math.max(sowing.lead, stepsTo(sowing, x, z));
}

/** Sends seeds to where they belong, in an arc, one after the other. */
export function sendSeeds(sowing: Sowing, to: readonly { kind: number }[], apart: number) {
  'worklet';
  sowing.hand = [];
  sowing.finger.on = false;
  sowing.rests = 0;
  let nth = 0;
  for (let n = 0; n < sowing.seeds.length; n++) {
    const seed = sowing.seeds[n];
    if (seed.hollow === to[n].kind && seed.how !== 'held') continue;
    seed.hollow = to[n].kind;
    seed.how = 'flies';
    seed.wait = apart * nth++;
    [seed.vx, seed.vz, seed.vh] = [0, 0, 0];
  }
  return nth;
}

/** Whether any seed is on its way. */
export function isSowing({ seeds, hand }: Sowing) {
  'worklet';
  return hand.length > 0 || seeds.some(({ how }) => how === 'falls' || how === 'flies');
}

function dropSeed(sowing: Sowing) {
  'worklet';
  const seed = sowing.seeds[sowing.hand.shift() ?? 0];
  const { x, y } = HOLLOWS[sowing.at];
  seed.how = 'falls';
  seed.hollow = sowing.at;
  seed.vh = -1;
  const [right, down] = [hash01(sowing.hand.length + 3 * sowing.at) - 0.5, hash01(sowing.hand.length + 7 * sowing.at) - 0.5];
  // It keeps some of the hand's speed, and its hollow catches it.
  if (!sowing.still) [seed.vx, seed.vz] = [4 * (x + 0.5 * right - seed.x), 4 * (y + 0.4 * down - seed.z)];
  else [seed.x, seed.z, seed.h] = [x + 0.5 * right, y + 0.4 * down, 0];
}

function stepHand(sowing: Sowing, dt: number) {
  'worklet';
  const { hand, finger, at, side } = sowing;
  if (!hand.length) return;
  if (!finger.on) sowing.lead = Math.max(sowing.lead, 1);
  if (sowing.lead > 0 || sowing.way < 0) {
    sowing.way += (finger.on ? 6 + 6 * sowing.lead : sowing.pace) * dt;
    if (sowing.lead <= 0) sowing.way = Math.min(0, sowing.way);
    if (sowing.way >= 1) {
      sowing.at = nextHollow(at, side);
      sowing.way = 0;
      sowing.lead--;
      dropSeed(sowing);
    }
  }
  const [from, to] = [HOLLOWS[sowing.at], HOLLOWS[nextHollow(sowing.at, side)]];
  const way = Math.max(0, sowing.way);
  const t = way * way * (3 - 2 * way);
  // Between two hollows it leans towards the finger.
  const drawn = finger.on ? 0.25 : 0;
  const [x, z] = [from.x + (to.x - from.x) * t, from.y + (to.y - from.y) * t];
  sowing.x = x + clamp(drawn * (finger.x - x), -0.4, 0.4);
  sowing.z = z + clamp(drawn * (finger.z - z), -0.4, 0.4);
}

/** Seconds that a seed flies. */
const FLIGHT = 0.46;

function stepSeed(sowing: Sowing, seed: Seed, n: number, dt: number) {
  'worklet';
  const { x, y, long, r } = HOLLOWS[seed.hollow];
  if (seed.how === 'held') {
    if (sowing.still) return;
    // A loose handful: each follows in its own time.
    const rank = sowing.hand.indexOf(n);
    const round = 2.4 * rank;
    const out = 0.17 * Math.sqrt(rank);
    const firm = Math.max(90, 220 - 9 * rank);
    const drag = 1.5 * Math.sqrt(firm);
    seed.vx += (firm * (sowing.x + out * Math.cos(round) - seed.x) - drag * seed.vx) * dt;
    seed.vz += (firm * (sowing.z + out * Math.sin(round) - seed.z) - drag * seed.vz) * dt;
    seed.vh += (firm * (HIGH + 0.1 * (rank % 3) - seed.h) - drag * seed.vh) * dt;
  } else if (seed.how === 'flies') {
    if (seed.wait > 0) {
      seed.wait -= dt;
      return;
    }
    if (!seed.vh) {
      const to = { x: x + 1.5 * long * (hash01(3 * n) - 0.5), z: y + 0.3 * (hash01(5 * n) - 0.5) };
      if (sowing.still) [seed.x, seed.z, seed.h] = [to.x, to.z, 0];
      else [seed.vx, seed.vz] = [(to.x - seed.x) / FLIGHT, (to.z - seed.z) / FLIGHT];
      seed.vh = sowing.still ? -1 : 0.5 * GRAVITY * FLIGHT;
    }
    seed.vh -= GRAVITY * dt;
  } else {
    const off = seed.x - x;
    const [dx, dz] = [off - clamp(off, -long, long), seed.z - y];
    // The walls send it back to the floor.
    const far = Math.hypot(dx, dz);
    const wall = r - 0.2;
    // However many there are, none is pushed over the edge.
    if (seed.how === 'lies' && far > r - 0.04) {
      seed.x -= dx * (1 - (r - 0.04) / far);
      seed.z -= dz * (1 - (r - 0.04) / far);
    }
    const pull = far > wall && (seed.how === 'lies' || seed.h < 0.25) ? 170 * (1 - wall / far) : 5;
    seed.vx -= pull * dx * dt;
    seed.vz -= pull * dz * dt;
    const drag = Math.exp(-(seed.how === 'falls' ? 1 : 7) * dt);
    seed.vx *= drag;
    seed.vz *= drag;
    if (seed.how === 'falls') seed.vh -= GRAVITY * dt;
  }
  seed.x += seed.vx * dt;
  seed.z += seed.vz * dt;
  seed.h += seed.vh * dt;
}

/** Seeds in one hollow make room for each other; who finds none lies on top. */
function settle({ seeds, events, still, raised }: Sowing, here: readonly number[], hollow: number, dt: number) {
  'worklet';
  const layer = layerOf(hollow);
  const soft = Math.min(1, 60 * dt);
  for (let n = 0; n < here.length; n++) {
    const seed = seeds[here[n]];
    const storey = Math.floor(n / layer);
    const floor = 0.13 * storey;
    if ((seed.how === 'falls' || (seed.how === 'flies' && seed.vh < 0)) && seed.h <= floor) {
      events.push({ what: 'seed', hollow, speed: -seed.vh, flew: seed.how === 'flies' });
      seed.how = 'lies';
      seed.vx *= 0.3;
      seed.vz *= 0.3;
      // Those beside it give way.
      if (!still)
        for (const other of here)
          if (seeds[other] !== seed) seeds[other].vx += (2 / (3 + here.length)) * Math.sign(seeds[other].x - seed.x);
    }
    if (seed.how === 'lies') {
      seed.h += (floor + (hollow === raised ? RAISED : 0) - seed.h) * 0.3 * soft;
      seed.vh = 0;
    } else if (seed.how === 'flies') continue;
    for (let m = n + 1; m < here.length && Math.floor(m / layer) === storey; m++) {
      const other = seeds[here[m]];
      if (other.how !== 'lies' && other.h > 0.3 + floor) continue;
      const [dx, dz] = [other.x - seed.x || 0.01, other.z - seed.z];
      const far = Math.hypot(dx, 1.15 * dz);
      if (far >= WIDE) continue;
      const push = (0.2 * soft * (WIDE - far)) / (far + 0.02);
      seed.x -= dx * push;
      seed.z -= dz * push;
      other.x += dx * push;
      other.z += dz * push;
    }
  }
}

/** Slower than this, nobody sees it: rows a second. */
const SEEN = 0.09;

export function stepSowing(sowing: Sowing, dt: number) {
  'worklet';
  if (!sowing.hand.length && sowing.rests > 0.3) return;
  const { seeds } = sowing;
  const before = seeds.map(({ x, z }) => x + 3 * z);
  const steps = Math.max(1, Math.round(Math.min(dt, 0.05) * 120));
  const part = Math.min(dt, 0.05) / steps;
  for (let step = 0; step < steps; step++) {
    stepHand(sowing, part);
    const here: number[][] = HOLLOWS.map(() => []);
    for (let n = 0; n < seeds.length; n++) {
      stepSeed(sowing, seeds[n], n, part);
      if (seeds[n].how !== 'held') here[seeds[n].hollow].push(n);
    }
    for (let hollow = 0; hollow < here.length; hollow++) settle(sowing, here[hollow], hollow, part);
  }
  const moved = seeds.some(({ x, z, how }, n) => how !== 'lies' || Math.abs(x + 3 * z - before[n]) > SEEN * dt);
  sowing.rests = moved ? 0 : sowing.rests + dt;
}
