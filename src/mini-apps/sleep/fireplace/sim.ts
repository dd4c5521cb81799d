import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';

// A log fire that burns down, in points of the scene and seconds.

type Random = () => number;

export type FireLayout = {
  W: number;
  H: number;
  /** Every fixed length is multiplied by it. */
  s: number;
  /** The opening of the firebox. */
  fbX: number;
  fbW: number;
  fbTop: number;
  fbBot: number;
  /** What the lowest logs rest on. */
  grate: number;
  beamTop: number;
  beamH: number;
  logLen: number;
  logD: number;
};

export type FireLog = {
  slot: number;
  /** Wood left, from 1 to 0. */
  burn: number;
  /** How far it has caught, from 0 to 1. */
  ignite: number;
  /** Of its middle. */
  y: number;
  vy: number;
  landed: boolean;
  /** Shake left from a poke. */
  jig: number;
  /** Its look. */
  seed: number;
};

export type FireSpark = { x: number; y: number; vx: number; vy: number; age: number; life: number; size: number };

export type FireState = {
  t: number;
  heat: number;
  /** A short burst of flame. */
  flare: number;
  /** Where it is, from 0 to 1 across the firebox. */
  pokeX: number;
  embers: number;
  /** The oldest first, as are the sparks. */
  logs: FireLog[];
  sparks: FireSpark[];
  /** Until the next spark leaves the embers. */
  emberT: number;
  /** The level and the number of logs that the screen knows of, as one number. */
  q: number;
  n: number;
  /** One bit for each candle that is lit. */
  candles: number;
};

export function makeLayout(W: number, H: number): FireLayout {
  'worklet';
  const s = clamp(Math.min(W / 390, H / 640), 0.8, 1.3);
  const fbW = 0.82 * W;
  const fbTop = 0.27 * H;
  const fbBot = 0.77 * H;
  return {
    ...{ W, H, s, fbW, fbTop, fbBot },
    fbX: 0.09 * W,
    grate: fbBot - 16 * s,
    beamTop: fbTop - 50 * s,
    beamH: 26 * s,
    logLen: 0.46 * fbW,
    logD: 26 * s,
  };
}

/** Where a log can lie: x as a part of the firebox, height in layers, and its turn in degrees. */
export const SLOTS = [
  [0.33, 0, -5],
  [0.67, 0, 6],
  [0.5, 0.15, 1],
  [0.42, 0.95, 12],
  [0.6, 0.9, -10],
  [0.51, 1.8, 3],
] as const;

/** The first so many slots lie on the grate; the others lie on logs. */
export const BOTTOM_SLOTS = 3;

export const MOST_SPARKS = 180;

export function restY({ grate, logD }: FireLayout, slot: number) {
  'worklet';
  return grate - 0.5 * logD - SLOTS[slot][1] * 0.85 * logD;
}

const slotX = ({ fbX, fbW }: FireLayout, slot: number) => {
  'worklet';
  return fbX + SLOTS[slot][0] * fbW;
};

/** The lowest place without a log, or -1. */
export function freeSlot(logs: readonly FireLog[]) {
  'worklet';
  return SLOTS.findIndex((_, slot) => !logs.some((log) => log.slot === slot));
}

export function newFire(L: FireLayout): FireState {
  const logs = [0.85, 0.75, 0.65].map((burn, slot) => ({
    ...{ slot, burn, ignite: 1, y: restY(L, slot), vy: 0, landed: true, jig: 0 },
    seed: 3 + 7 * slot,
  }));
  return { t: 0, heat: 0.6, flare: 0, pokeX: 0.5, embers: 0.6, logs, sparks: [], emberT: 0, q: -1, n: 3, candles: 7 };
}

export function addSparks(f: FireState, x: number, y: number, n: number, power: number, random: Random = Math.random) {
  'worklet';
  for (let i = 0; i < n; i++) {
    if (f.sparks.length >= MOST_SPARKS) f.sparks.shift();
    const angle = -Math.PI / 2 + (random() - 0.5) * 1.9;
    const speed = (60 + 180 * random()) * power;
    f.sparks.push({
      x: x + (random() - 0.5) * 16,
      y,
      vx: speed * Math.cos(angle),
      vy: speed * Math.sin(angle),
      age: 0,
      life: 0.8 + 1.6 * random(),
      size: 0.8 + 1.8 * random(),
    });
  }
}

function fall(f: FireState, L: FireLayout, log: FireLog, dt: number, random: Random) {
  'worklet';
  const rest = restY(L, log.slot);
  log.vy += 1400 * L.s * dt;
  log.y += log.vy * dt;
  if (log.y < rest) return;
  log.y = rest;
  if (Math.abs(log.vy) < 90 * L.s) {
    log.landed = true;
    log.vy = 0;
    return;
  }
  log.vy *= -0.28;
  f.flare = Math.min(1.2, f.flare + 0.35);
  addSparks(f, slotX(L, log.slot), rest, 14, 0.9, random);
}

/** The log is gone, and one that lay higher may fall into its place. */
function burnOut(f: FireState, L: FireLayout, index: number, random: Random) {
  'worklet';
  const { slot } = f.logs[index];
  f.logs.splice(index, 1);
  f.embers = Math.min(1, f.embers + 0.3);
  addSparks(f, slotX(L, slot), restY(L, slot), 24, 0.8, random);
  f.flare = Math.min(1.2, f.flare + 0.4);
  if (slot >= BOTTOM_SLOTS) return;
  for (let i = f.logs.length - 1; i >= 0; i--) {
    const log = f.logs[i];
    if (log.slot < BOTTOM_SLOTS) continue;
    log.slot = slot;
    log.landed = false;
    log.vy = 0;
    return;
  }
}

function stepSparks(f: FireState, dt: number) {
  'worklet';
  for (let i = f.sparks.length - 1; i >= 0; i--) {
    const spark = f.sparks[i];
    spark.age += dt;
    if (spark.age > spark.life) {
      f.sparks.splice(i, 1);
      continue;
    }
    spark.vy -= 40 * dt;
    spark.vx += Math.sin(3 * f.t + i) * 30 * dt;
    spark.vx *= 1 - Math.min(1, 0.9 * dt);
    spark.vy *= 1 - Math.min(1, 0.5 * dt);
    spark.x += spark.vx * dt;
    spark.y += spark.vy * dt;
  }
}

/** Moves the fire on by `dt` seconds, in place. */
export function stepFire(f: FireState, L: FireLayout, dt: number, random: Random = Math.random) {
  'worklet';
  f.t += dt;
  let fuel = 0;
  for (let i = f.logs.length - 1; i >= 0; i--) {
    const log = f.logs[i];
    if (!log.landed) {
      fall(f, L, log, dt, random);
      continue;
    }
    const catches = f.heat > 0.05 || f.embers > 0.1 ? 5 : 40;
    log.ignite = Math.min(1, log.ignite + dt / catches);
    log.burn -= (dt / 260) * log.ignite * (0.5 + 0.6 * f.heat);
    log.jig = Math.max(0, log.jig - 3 * dt);
    fuel += clamp(1.4 * log.burn, 0, 1) * log.ignite;
    if (log.burn <= 0) burnOut(f, L, i, random);
  }
  const target = Math.min(1.25, fuel / 2.6 + 0.12 * f.embers);
  f.heat += (target - f.heat) * Math.min(1, 0.35 * dt);
  f.flare = Math.max(0, f.flare - 0.9 * dt);
  f.embers = Math.max(0, f.embers - dt / 420);

  f.emberT -= dt * (0.4 + 9 * f.heat);
  if (f.emberT <= 0 && f.heat > 0.05) {
    f.emberT = 1;
    addSparks(f, L.fbX + L.fbW * (0.3 + 0.4 * random()), L.grate - L.logD, 1, 0.35 + 0.3 * f.heat, random);
  }
  stepSparks(f, dt);
  f.n = f.logs.length;
}

/** When the screen is turned, what lies stays on what it lies on. */
export function settle(f: FireState, { width, height }: PlayArea) {
  'worklet';
  const L = makeLayout(width, height);
  for (const log of f.logs) if (log.landed) log.y = restY(L, log.slot);
}
