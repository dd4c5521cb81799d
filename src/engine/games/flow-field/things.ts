import { approach } from '@/kit/numbers/motion';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { type Clay, paintAt, pour, riseAt, TICK, threadAt } from './clay';
import { INKS, SHEET, STONES } from './looks';

/** What lies on a sheet. Threads make way for it, as water does for a pile. */
export type Thing = {
  kind: 'stone' | 'snail' | 'seed' | 'marble';
  /** Which stone it is; of a seed, the colour of the thread that found it, or -1. */
  look: number;
  x: number;
  y: number;
  /** Where it is pulled to. */
  toX: number;
  toY: number;
  radius: number;
  /** Points a second. */
  speedX: number;
  speedY: number;
  /** Where the snail looks, and how far the marble has turned, in radians. */
  way: number;
  /** From 0 to 1: a seed's flower, or what is out of the shell. */
  open: number;
  /** How large its flower will be. */
  size: number;
  /** Seconds that the snail still walks, or sleeps if they are below 0; and whether it has walked at all. */
  wakes: number;
  walked: boolean;
};

const thing = (kind: Thing['kind'], look: number, x: number, y: number, radius: number): Thing => ({
  kind,
  look,
  x,
  y,
  toX: x,
  toY: y,
  radius,
  speedX: 0,
  speedY: 0,
  way: -0.6,
  open: 0,
  size: 0,
  wakes: -0.6,
  walked: false,
});

export const SEED = 13;
/** Half as wide as the smallest and the largest flower, and how far the paint for that one has come. */
const FLOWER = [22, 44];
const FAR = 260;
export const MARBLE = 17;
export const SHELL = 28;

/** Each sheet asks for something else: to comb around things, to lead paint to seeds, to comb a marble's way. */
export const sheetKind = (round: number) => (['snail', 'seeds', 'marble'] as const)[((round % 3) + 3) % 3];

/** What lies there at first, with places as shares of the sheet. */
const LAID: Record<ReturnType<typeof sheetKind>, readonly (readonly [Thing['kind'], number, number, number, number])[]> = {
  snail: [
    ['stone', 0, 0.28, 0.2, STONES[0].radius],
    ['stone', 1, 0.74, 0.46, STONES[1].radius],
    ['snail', 0, 0.33, 0.78, SHELL],
  ],
  seeds: [
    ['seed', -1, 0.2, 0.17, SEED],
    ['seed', -1, 0.76, 0.3, SEED],
    ['stone', 2, 0.3, 0.47, STONES[2].radius],
    ['seed', -1, 0.8, 0.63, SEED],
    ['seed', -1, 0.26, 0.84, SEED],
  ],
  marble: [
    ['stone', 1, 0.3, 0.3, STONES[1].radius],
    ['stone', 0, 0.72, 0.68, STONES[0].radius],
    ['marble', 0, 0.7, 0.22, MARBLE],
  ],
};

export type Ground = { top: number; bottom: number; wide: number };

export const layThings = (round: number, { top, bottom, wide }: Ground): Thing[] =>
  LAID[sheetKind(round)].map(([kind, look, x, y, radius]) => {
    const left = Math.floor(round / 3) % 2 ? 1 - x : x;
    return thing(kind, look, left * wide, top + y * (bottom - top), radius);
  });

/** A thing as numbers to keep, in shares of the sheet, and back. */
export const written = ({ look, x, y, size }: Thing) => {
  'worklet';
  const part = (value: number) => Math.round(1000 * value) / 1000;
  return [part(x / SHEET.width), part(y / SHEET.height), look, Math.round(size)];
};

export function readThing(laid: Thing, [x, y, look, size]: readonly number[]): Thing {
  const [left, down] = [x * SHEET.width, y * SHEET.height];
  const flowers = laid.kind === 'seed' && look >= 0;
  return { ...laid, x: left, y: down, toX: left, toY: down, look, size, open: flowers ? 1 : 0, radius: flowers ? size : laid.radius };
}

const WALKS = 16;
const SLEEPS = 7;
const CRAWL = 15;

/** It wakes when it is quiet and paint has come near, goes for a walk, and sleeps again. */
export function tickSnail(snail: Thing, clay: Clay, ground: Ground, quiet: number) {
  'worklet';
  const { wakes } = snail;
  if (wakes <= 0) {
    const wet = paintAt(clay, snail.x, snail.y) > 0.5;
    snail.wakes = quiet > 1.6 && wet ? Math.min(0, wakes + TICK) : Math.min(wakes, -0.6);
    if (snail.wakes === 0) snail.wakes = WALKS;
    snail.open = approach(snail.open, 0, TICK, 0.25);
    return;
  }
  snail.wakes = Math.max(0, wakes - TICK);
  if (snail.wakes === 0) {
    snail.wakes = -SLEEPS;
    snail.walked = true;
  }
  snail.open = approach(snail.open, 1, TICK, 0.6);
  if (snail.open < 0.8) return;
  const rim = 70;
  const toMiddle = Math.atan2((ground.top + ground.bottom) / 2 - snail.y, ground.wide / 2 - snail.x);
  const [dx, dy] = [Math.min(snail.x, ground.wide - snail.x), Math.min(snail.y - ground.top, ground.bottom - snail.y)];
  const home = smoothstep(rim, 0.4 * rim, Math.min(dx, dy));
  snail.way += TICK * (0.42 * Math.sin(0.6 * wakes) + 2 * home * Math.sin(toMiddle - snail.way));
  const speed = CRAWL * (0.75 + 0.25 * Math.sin(5 * wakes)) * TICK;
  snail.toX += speed * Math.cos(snail.way);
  snail.toY += speed * Math.sin(snail.way);
}

/** Touched, it draws in its horns. */
export function tuck(snail: Thing) {
  'worklet';
  snail.wakes = -SLEEPS;
}

/**
 * A seed drinks the paint that comes, and its flower takes the colour of the thread that brought it. The longer the way from where it was
 * poured, the larger it grows. Says whether it just woke.
 */
export function tickSeed(seed: Thing, clay: Clay, poured: readonly (readonly [number, number])[]) {
  'worklet';
  const woke = seed.look < 0 && paintAt(clay, seed.x, seed.y) > 0.7;
  if (woke) {
    const count = INKS.length;
    seed.look = ((threadAt(clay, seed.x, seed.y) % count) + count) % count;
    let nearest = FAR;
    for (const [x, y] of poured) nearest = Math.min(nearest, Math.hypot(x - seed.x, y - seed.y));
    seed.size = lerp(FLOWER[0], FLOWER[1], nearest / FAR);
  }
  if (seed.look >= 0) {
    seed.open = approach(seed.open, 1, TICK, 0.9);
    seed.radius = lerp(SEED, seed.size, smoothstep(0, 0.9, seed.open));
  }
  return woke;
}

const SLOWEST = 16;
const FASTEST = 520;

/** It rolls along the threads, wherever they were combed to, and is dipped in paint. Says how hard it hit the edge. */
export function tickMarble(marble: Thing, clay: Clay, things: readonly Thing[], ground: Ground) {
  'worklet';
  let speed = Math.hypot(marble.speedX, marble.speedY);
  if (speed < SLOWEST) {
    marble.speedX = 0;
    marble.speedY = 0;
    return 0;
  }
  const [rx, ry] = riseAt(clay, marble.x, marble.y);
  const steep = Math.hypot(rx, ry) || 1;
  // the groove between two threads leads it, the sooner the slower it is
  const along = (marble.speedX * -ry + marble.speedY * rx) / steep;
  const leads = 1 - Math.exp((-TICK * 2200) / (speed + 60));
  const side = along < 0 ? -1 : 1;
  marble.speedX += leads * ((side * speed * -ry) / steep - marble.speedX);
  marble.speedY += leads * ((side * speed * rx) / steep - marble.speedY);
  const after = Math.hypot(marble.speedX, marble.speedY) || 1;
  speed = Math.min(FASTEST, speed) * Math.exp(-0.16 * TICK) - 4 * TICK;
  marble.speedX *= speed / after;
  marble.speedY *= speed / after;
  marble.toX += marble.speedX * TICK;
  marble.toY += marble.speedY * TICK;
  marble.way += (speed * TICK) / marble.radius;
  let hit = 0;
  for (const other of things) {
    if (other === marble) continue;
    const [dx, dy] = [marble.toX - other.x, marble.toY - other.y];
    const far = Math.hypot(dx, dy) || 1;
    const near = other.radius + marble.radius + 3 - far;
    if (near <= 0) continue;
    const into = -(marble.speedX * dx + marble.speedY * dy) / far;
    marble.toX += (near * dx) / far;
    marble.toY += (near * dy) / far;
    if (into <= 0) continue;
    marble.speedX += (1.2 * into * dx) / far;
    marble.speedY += (1.2 * into * dy) / far;
    hit = Math.max(hit, into > 60 ? into : 0);
  }
  const [left, right] = [marble.radius, ground.wide - marble.radius];
  const [up, down] = [ground.top + marble.radius, ground.bottom - marble.radius];
  if (marble.toX < left || marble.toX > right) {
    hit = Math.max(hit, Math.abs(marble.speedX));
    marble.speedX *= -0.9;
  }
  if (marble.toY < up || marble.toY > down) {
    hit = Math.max(hit, Math.abs(marble.speedY));
    marble.speedY *= -0.9;
  }
  marble.toX = clamp(marble.toX, left, right);
  marble.toY = clamp(marble.toY, up, down);
  pour(clay, marble.toX, marble.toY, 15, 0.3);
  return hit;
}
